/*
 * Holds the drawn parts of the flat harbour: backdrop, quay, boats, lighthouse, beam and sparks,
 * with the gradients they share. The parts agree through the constants here, so moving the tower,
 * lamp or horizon moves what hangs on it. Boats and Lighthouse read what the view shows so far,
 * and the state adds only the goals. Paints has to be in the same document, because the others
 * refer to its gradients and clip path by id.
 */
import { range } from '../../../../common/numbers';
import { BOATS, MEDALS } from '../logic';
import type { BeamState } from '../state';
import { type BeamView, MEDAL_LOOK } from '../view';

/** The tower, in the picture's units. */
const TOWER = { x: 132, foot: 492, top: 196, footHalf: 62, topHalf: 40 };
/**
 * Falls inside the lamp's glass, which spans 142 to 188. The halo, the beam's pivot and the
 * sparks' target share it.
 */
const LAMP_Y = 166;
const HORIZON = 292;
/**
 * The vertical steps add up to 0 (-22 -18 -6 +8 -26 +30 -22 +56), so the ridge ends on the horizon
 * and z closes it along that line. A changed step needs another to balance it.
 */
const HILLS = `M-900 ${HORIZON}q180-50 330-22t300-18 330-6 260 8 320-26 300 30 330-22 400 56z`;
/** The tube stands for a little more than the gold goal. More light keeps it full. */
const HEADROOM = 1.08;
/**
 * Places at sea by boat number less one, below the horizon at 292.
 */
const OUT = [
  { x: 452, y: 338 },
  { x: 544, y: 322 },
  { x: 632, y: 340 },
  { x: 722, y: 322 },
  { x: 812, y: 338 },
];
/**
 * A hull reaches 16 below its origin, so at full size it ends at 462, the top edge of the quay.
 */
const HOME_Y = 446;
/**
 * Multiplying and taking the remainder scatters the waves the same way on each load. Wave 1 gets x
 * = 397 - 700 = -303, y = 315 and width 30 + 53 + 3 = 86. Rows lie 9 apart, so y can serve as the
 * key, and the last term makes nearer waves longer.
 */
const WAVES = range(0, 25).map((wave) => ({
  x: ((wave * 397) % 2300) - 700,
  y: HORIZON + 14 + wave * 9,
  width: 30 + ((wave * 53) % 60) + wave * 3,
}));
/**
 * Star 5 gets x = 465 - 800 = -335, y = 495 - 420 = 75 and r = 3. As 613 and 2600 share no factor,
 * no two stars have the same x, which is their key. The highest possible y is 139, well above the
 * horizon.
 */
const STARS = range(0, 40).map((star) => ({
  x: ((star * 613) % 2600) - 800,
  y: ((star * 211) % 560) - 420,
  r: 1 + (star % 3),
}));
/**
 * Small lights between 276 and 288, just above the horizon. 271 and 2000 share no factor, so x is
 * a unique key here too.
 */
const WINDOWS = range(0, 30).map((light) => ({ x: ((light * 271) % 2000) - 600, y: HORIZON - 4 - ((light * 7) % 13) }));

/**
 * Half the tower's width at a height, on a straight line between foot and top: 62 at y 492, 51 at
 * 344 and 40 at 196.
 */
const halfAt = (y: number): number => {
  const share = (TOWER.foot - y) / (TOWER.foot - TOWER.top);
  return TOWER.footHalf + (TOWER.topHalf - TOWER.footHalf) * share;
};

/** Sky, sea and quay, far beyond the picture's edges: every screen shows as much of them as it has room for. */
export const Dusk = () => (
  <g>
    <path fill="url(#bb-sky)" d={`M-3000-2000h7000v${2000 + HORIZON}h-7000z`} />
    {STARS.map(({ x, y, r }) => (
      <circle key={x} cx={x} cy={y} r={r} fill="#fff3df" opacity={0.3 + 0.15 * r} />
    ))}
    <ellipse cx="560" cy={HORIZON} rx="420" ry="150" fill="url(#bb-sun)" />
    <path fill="#43306c" d={HILLS} />
    {WINDOWS.map(({ x, y }) => (
      <rect key={x} x={x} y={y} width="3.5" height="3.5" fill="#ffd98a" opacity=".8" />
    ))}
    <path fill="url(#bb-sea)" d={`M-3000 ${HORIZON}h7000v2400h-7000z`} />
    <ellipse cx="560" cy={HORIZON + 6} rx="330" ry="70" fill="url(#bb-sun)" opacity=".55" />
    <g class="bb-waves">
      {WAVES.map(({ x, y, width }) => (
        <rect key={y} x={x} y={y} width={width} height="3" rx="1.5" fill="#ffc9a0" opacity=".22" />
      ))}
    </g>
  </g>
);

/**
 * The middle course of joints is shifted by 55, half a slab of 110, so that its joints don't line
 * up with those above and below.
 */
export const Quay = () => (
  <g>
    <path fill="#3c3350" d="M-3000 470h7000v2200h-7000z" />
    <path fill="#6b5c78" d="M-3000 462h7000v18h-7000z" />
    <path stroke="#2f2741" stroke-width="3" d="M-3000 520h7000M-3000 580h7000M-3000 640h7000M-3000 700h7000" />
    <path
      stroke="#2f2741"
      stroke-width="3"
      d={range(-8, 16)
        .map((slab) => `M${slab * 110} 480v40M${slab * 110 + 55} 520v60M${slab * 110} 580v60`)
        .join('')}
    />
  </g>
);

/**
 * The outer group sets the place and the inner one bobs; on a single element the animation's
 * transform would replace the place.
 */
function Boat({ boat, home }: { boat: number; home: boolean }) {
  // A boat without an entry in the list falls back to the origin instead of failing.
  const { x, y } = OUT[boat - 1] ?? { x: 0, y: 0 };
  // Boats at home stand 92 apart, from 426 for boat 1 to 794 for boat 5, and at full size; those
  // at sea are drawn at 0.8.
  const place = home ? `translate(${334 + boat * 92}px, ${HOME_Y}px)` : `translate(${x}px, ${y}px) scale(.8)`;
  // A negative delay starts an animation part of the way through, 1.4 s in for boat 2, so the
  // boats don't move in step.
  return (
    <g class={home ? 'bb-boat home' : 'bb-boat'} style={{ transform: place }}>
      <g class="bob" style={{ animationDelay: `${-0.7 * boat}s` }}>
        <circle class="halo" cy="-52" r="44" fill="url(#bb-glow)" />
        <path stroke="#5b3a25" stroke-width="4" d="M0-12v-80" />
        <path fill="#fff4dc" stroke="#ff8a2a" stroke-width="3.5" d="M3-92h56l-11 19 11 19H3z" />
        <text x="25" y="-62">
          {boat}
        </text>
        <rect class="lantern" x="-9" y="-48" width="18" height="22" rx="5" />
        <path fill="#b8432f" d="M-44-14h88q-4 24-20 30h-50q-14-6-18-30z" />
        <path fill="#ffe6bd" d="M-46-18h92v7h-92z" />
      </g>
    </g>
  );
}

/**
 * Boats come home in the order of their numbers: with 2 home, boats 1 and 2 are at the quay.
 */
export const Boats = ({ view }: { view: BeamView }) => (
  <g>
    {range(1, BOATS).map((boat) => (
      <Boat key={boat} boat={boat} home={boat <= view.boats} />
    ))}
  </g>
);

/** Filled with the class's light, up to its next goal and beyond. */
export function Lighthouse({ state, view }: { state: BeamState; view: BeamView }) {
  const { goals } = state;
  const { x, foot, top, footHalf, topHalf } = TOWER;
  const height = foot - top;
  // Turns light into height, for the fill and the goal rings alike. With gold at 24 the full tube
  // is 25.92: 12 light rises about 137 of the 296 units, 24 about 274, and 26 is cut off at 296.
  // Gold must be above 0.
  const up = (light: number) => height * Math.min(1, light / (goals.gold * HEADROOM));
  // The fill is drawn below the foot and pushed up by its height. The clip path sits on the outer
  // group, which doesn't move, so at 0 light nothing of the fill shows and later only the part
  // inside the walls does.
  return (
    <g class="bb-tower">
      <path
        fill="#e9e3ee"
        d={`M${x - footHalf} ${foot}L${x - topHalf} ${top}h${2 * topHalf}L${x + footHalf} ${foot}z`}
      />
      <g clip-path="url(#bb-wall)">
        {[0, 2, 4].map((band) => (
          <rect key={band} x="0" y={top + (band * height) / 5} width="280" height={height / 5} fill="#c9414b" />
        ))}
        <rect x="0" y={top} width="280" height={height} fill="#1b1440" opacity=".52" />
        <g class="fill" style={{ transform: `translateY(${-up(view.total)}px)` }}>
          <rect x="0" y={foot} width="280" height={height} fill="url(#bb-fill)" />
          <rect x="0" y={foot} width="280" height="7" fill="#fffbe6" />
        </g>
        <rect x={x + 8} y={top} width="80" height={height} fill="#120c30" opacity=".18" />
      </g>
      {MEDALS.map((medal) => {
        const { word, color } = MEDAL_LOOK[medal];
        // Uses the same scale as the fill, so the light's surface meets the ring exactly when the
        // goal is reached.
        const y = foot - up(goals[medal]);
        // The tower narrows upwards, so each ring takes the width at its own height and stands out
        // by 6 on both sides.
        const half = halfAt(y) + 6;
        // Compares the light on screen, not the state's total, so a ring waits for the light to
        // arrive. Exactly the goal is enough.
        const lit = view.total >= goals[medal];
        return (
          <g key={medal} class={lit ? 'bb-goal lit' : 'bb-goal'} style={{ '--tint': color }}>
            <rect class="ring" x={x - half} y={y - 5} width={2 * half} height="10" rx="5" />
            <path class="ring" d={`M${x + half} ${y - 2}h14v4h-14z`} />
            <rect class="tag" x={x + half + 12} y={y - 20} width="186" height="40" rx="20" />
            <text x={x + half + 26} y={y + 9}>
              {word.toUpperCase()}
            </text>
            <text class="n" x={x + half + 186} y={y + 9}>
              {goals[medal]}
            </text>
          </g>
        );
      })}
      <path fill="#54476a" d={`M${x - 84} ${foot + 16}l10-26h148l10 26z`} />
      <path fill="#7b6c8a" d={`M${x - 76} ${foot - 12}h152v8h-152z`} />
      <path fill="#2a2250" d={`M${x - 56} ${top - 10}h112v14h-112z`} />
      <circle class="halo" cx={x} cy={LAMP_Y} r="96" fill="url(#bb-glow)" />
      <rect x={x - 30} y={top - 54} width="60" height="46" rx="6" fill="#ffe9a0" />
      <path stroke="#2a2250" stroke-width="4" d={`M${x - 10} ${top - 54}v46M${x + 10} ${top - 54}v46`} />
      <path fill="#c9414b" d={`M${x - 40} ${top - 52}q8-34 40-42 32 8 40 42z`} />
    </g>
  );
}

/** Turns at the lamp, in front of the sky and behind everything else. */
export const Beam = () => (
  <g style={{ transform: `translate(${TOWER.x}px, ${LAMP_Y}px)` }}>
    <g class="bb-beam">
      <path fill="url(#bb-beam)" d="M0 0L2400-330v660z" />
      <path fill="url(#bb-beam)" d="M0 0L2400-130v260z" />
      <path fill="url(#bb-beam)" opacity=".5" d="M0 0L-1600-200v400z" />
    </g>
  </g>
);

/** From the board to the lamp, in the team's colour. */
export const Sparks = ({ view: { bustle } }: { view: BeamView }) => (
  <g key={bustle?.id} style={{ '--x': `${TOWER.x}px`, '--y': `${LAMP_Y}px` }}>
    {range(1, bustle?.sparks ?? 0).map((spark) => (
      <g key={spark} class="bb-spark" style={{ '--n': spark }}>
        <circle r="34" fill="url(#bb-glow)" />
        <path fill={bustle?.color} stroke="#fff" stroke-width="3" d="M0-22l6 16 16 6-16 6-6 16-6-16-16-6 16-6z" />
      </g>
    ))}
  </g>
);

/**
 * A zero x2 makes the linear gradients run downwards. Those in user space are measured in the
 * coordinates of the element they fill: the beam's centre of 0 0 is the lamp only because Beam
 * moves its group there. The clip path repeats the tower's outline from the same constants, which
 * keeps the fill inside the wall.
 */
export const Paints = () => (
  <defs>
    <linearGradient id="bb-sky" gradientUnits="userSpaceOnUse" x2="0" y1="-420" y2={HORIZON}>
      <stop stop-color="#120f33" />
      <stop offset=".5" stop-color="#3b2a70" />
      <stop offset=".8" stop-color="#a8477c" />
      <stop offset="1" stop-color="#ff9a5a" />
    </linearGradient>
    <linearGradient id="bb-sea" gradientUnits="userSpaceOnUse" x2="0" y1={HORIZON} y2="470">
      <stop stop-color="#8d4a7d" />
      <stop offset=".3" stop-color="#44387e" />
      <stop offset="1" stop-color="#1e2358" />
    </linearGradient>
    <radialGradient id="bb-sun">
      <stop stop-color="#ffe2a0" stop-opacity=".95" />
      <stop offset=".35" stop-color="#ffb066" stop-opacity=".5" />
      <stop offset="1" stop-color="#ff8a5a" stop-opacity="0" />
    </radialGradient>
    <radialGradient id="bb-glow">
      <stop stop-color="#ffe9a8" stop-opacity=".95" />
      <stop offset=".35" stop-color="#ffc94f" stop-opacity=".4" />
      <stop offset="1" stop-color="#ffb030" stop-opacity="0" />
    </radialGradient>
    <linearGradient id="bb-fill" x2="0" y2="1">
      <stop stop-color="#ffe27a" />
      <stop offset="1" stop-color="#ff9d1f" />
    </linearGradient>
    <radialGradient id="bb-beam" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="1500">
      <stop stop-color="#fff0b8" stop-opacity=".75" />
      <stop offset=".5" stop-color="#ffdf8c" stop-opacity=".22" />
      <stop offset="1" stop-color="#ffd36b" stop-opacity="0" />
    </radialGradient>
    <clipPath id="bb-wall">
      <path
        d={`M${TOWER.x - TOWER.footHalf} ${TOWER.foot}L${TOWER.x - TOWER.topHalf} ${TOWER.top}h${2 * TOWER.topHalf}L${TOWER.x + TOWER.footHalf} ${TOWER.foot}z`}
      />
    </clipPath>
  </defs>
);
