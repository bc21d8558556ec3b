/*
 * Paints the board as one SVG picture. The landscape, the path and the stones come from constants
 * worked out once when the module loads, and their element is kept from one render to the next.
 * Over them Board draws what the scroll holds at the moment: serpents, envelope, lanterns and
 * fireworks. Stones, ladders and the envelope all take their places from `spot`, so they fit
 * together as long as they share it.
 */
import { useMemo } from 'preact/hooks';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { LADDERS, TEMPLE, type Way } from '../state';
import { type Burst, bodyOf, type Scroll, spot } from './scroll';

/** The seats' colours, which a page's style sheet may set. */
export const COLOURS = ['#e0213f', '#e8b923', '#00c47c', '#3b7be0', '#9b5de5'].map(
  (colour, seat) => `var(--sg-seat-${seat + 1}, ${colour})`,
);

/**
 * Names the light of the picture and is set as a class on the board. Rounds up to 7 are day, 8 to
 * 14 dusk and from 15 on night.
 */
export type Daylight = 'day' | 'dusk' | 'night';
export const daylight = (round: number): Daylight => (round < 8 ? 'day' : round < 15 ? 'dusk' : 'night');

/**
 * Worked out once; both the path and the drawn stones use these points.
 */
const STONES = range(1, TEMPLE).map((stone) => ({ stone, ...spot(stone) }));
/**
 * Starts at a point before stone 1, then runs in straight lines from stone to stone up to the
 * temple.
 */
const PATH = `M96 1078L${STONES.map(({ x, y }) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L')}`;

/**
 * Returns the outline of one mountain range, filled down to the picture's foot. It has 75 points,
 * 20 apart, from x = 0 to 1480. The weights 0.6, 0.28 and 0.12 add up to 1, so no peak rises more
 * than `height` above `base`. With base 470 and height 260, y stays between 210 and about 501.
 */
function ridge(base: number, height: number, pace: number, shift: number): string {
  const tops = range(0, 74).map((step) => {
    const x = 20 * step;
    // The absolute value turns the sine into humps with sharp notches between them. It also keeps
    // the base of the power 1.8 from going negative, which would give NaN and spoil the path.
    const wave = (times: number, by: number) => Math.abs(Math.sin(times * pace * x + by * shift));
    const crags = 0.12 * Math.sin(6 * pace * x + shift);
    return `${x} ${(base - height * (0.6 * wave(1, 1) ** 1.8 + 0.28 * wave(2.6, 1.9) + crags)).toFixed(1)}`;
  });
  // Goes in at the lower left, along the tops and out at the lower right, so the fill has no gap
  // at the sides.
  return `M0 1160L${tops.join('L')}L1480 1160Z`;
}

/**
 * From the farthest to the nearest, each lower in the picture and less tall. Scenery takes them by
 * index and puts pagodas and mist between them.
 */
const RIDGES = [ridge(470, 260, 0.0042, 0.6), ridge(640, 220, 0.0058, 2.1), ridge(850, 150, 0.0075, 4.2)];
/**
 * Scattered by remainders, not by chance, so the sky is the same on each load. Star 11 gives
 * 1512.5, which wraps to 112.5, so cx is 142.5. The cx values also serve as keys, and for these 50
 * stars they don't repeat.
 */
const STARS = range(0, 49).map((star) => ({
  cx: 30 + ((137.5 * star) % 1400),
  cy: 66 + ((71 * star) % 320),
  r: 1 + 0.6 * (star % 3),
}));
/**
 * Nine lanterns from left to right. The sine shifts each by at most 30 against a step of 105, so
 * their x values keep rising and can serve as keys. Heights wrap: lantern 4 gives 212, so 22, and
 * y is 152.
 */
const SKY_LANTERNS = range(0, 8).map((lantern) => ({
  x: 420 + 105 * lantern + 30 * Math.sin(2 * lantern),
  y: 130 + ((53 * lantern) % 190),
}));
/**
 * Twenty blossoms that run from the upper right to the left and slightly down, with sine and
 * cosine spreading them around that line. Sizes lie between 0.7 and 1.2.
 */
const BLOSSOMS = range(0, 19).map((bloom) => ({
  x: 1420 - 15 * bloom - 24 * Math.sin(bloom * 2.2),
  y: 78 + 5.2 * bloom + 34 * Math.cos(bloom * 1.7),
  size: 0.7 + 0.5 * Math.abs(Math.sin(bloom * 3.1)),
}));
/**
 * Five petals 72 degrees apart, 9 from the middle. The minus before the cosine puts the first one
 * on top, since y grows downwards.
 */
const PETALS = range(0, 4).map((petal) => {
  const angle = (2 * Math.PI * petal) / 5;
  return { cx: 9 * Math.sin(angle), cy: -9 * Math.cos(angle) };
});

/**
 * Drawn around a point near its foot, so `at` can move and scale it without lifting it off its
 * place.
 */
const Pagoda = ({ at }: { at: string }) => (
  <path
    class="pagoda"
    transform={at}
    d="M-3 -150h6v24h-6zM-18 -112L0 -128L18 -112L34 -104H-34ZM-14 -104h28v16h-28zM-26 -86L-14 -92h28l12 6 14 9h-80zM-20 -77h40v18h-40zM-34 -56l14 -7h40l14 7 16 10h-100zM-27 -46h54v20h-54zM-42 -22l14 -8h56l14 8 18 11h-120zM-34 -11h68v30h-68z"
  />
);

/**
 * Draws the ladder lying flat from its foot along the x axis, then moves it to the foot's stone
 * and turns it towards the top. The parts thus need only the length, whatever the direction.
 */
function Ladder({ from, to }: Way) {
  const a = spot(from);
  const b = spot(to);
  const length = Math.hypot(b.x - a.x, b.y - a.y);
  const angle = (Math.atan2(b.y - a.y, b.x - a.x) * 180) / Math.PI;
  // One rung every 30, starting at 30. A length of 200 gives floor(148 / 30) = 4, so five rungs
  // from 30 to 150, inside rails that end at 184. The 52 keeps the last rung at least 22 from the
  // end.
  const rungs = range(0, Math.floor((length - 52) / 30)).map((rung) => `M${30 + 30 * rung} -15v30`);
  return (
    <g class="sg-ladder" transform={`translate(${a.x} ${a.y}) rotate(${angle})`}>
      <path class="shade" d={`M16 4H${length - 16}`} />
      <path class="rungs" d={rungs.join('')} />
      <path class="rails" d={`M16 -15H${length - 16}M16 15H${length - 16}`} />
      <path class="shine" d={`M16 -17H${length - 16}M16 13H${length - 16}`} />
    </g>
  );
}

/**
 * Lays the same curve down several times, from the shade to the scales, so the style sheet can
 * give each layer its own stroke. Head and tail are put on the ends afterwards and cover them.
 */
function Serpent({ way, gold, fresh }: { way: Way; gold: boolean; fresh: boolean }) {
  const [p, first, second, q] = bodyOf(way);
  const body = `M${p.x} ${p.y}C${first.x} ${first.y} ${second.x} ${second.y} ${q.x} ${q.y}`;
  // A cubic curve leaves its start towards the first control point. The angle is taken the
  // opposite way, from that point to the head, so the head looks away from its body.
  const angle = (Math.atan2(p.y - first.y, p.x - first.x) * 180) / Math.PI;
  return (
    <g class={classes('sg-serpent', gold && 'gold', fresh && 'fresh')}>
      <path class="shade" d={body} transform="translate(5 9)" />
      <path class="edge" d={body} />
      <path class="body" d={body} />
      <path class="scales" d={body} />
      <circle class="tail" cx={q.x} cy={q.y} r="8" />
      <g transform={`translate(${p.x} ${p.y}) rotate(${angle})`}>
        <path class="tongue" d="M24 0h16l8 -6m-8 6l8 6" />
        <path class="horns" d="M-8 -11l-20 -9M-8 11l-20 9" />
        <path class="head" d="M-16 -12Q4 -24 26 -9Q32 0 26 9Q4 24 -16 12Z" />
        <circle cx="10" cy="-9" r="4.5" fill="#fff" />
        <circle cx="10" cy="9" r="4.5" fill="#fff" />
        <circle cx="12" cy="-9" r="2.2" />
        <circle cx="12" cy="9" r="2.2" />
      </g>
    </g>
  );
}

/**
 * Its place is a constant and doesn't come from `spot`, so it won't follow if the stones are laid
 * out differently.
 */
const Temple = () => (
  <g class="sg-temple" transform="translate(190 232)">
    <circle class="halo" cy="-50" r="150" />
    <path fill="#7a1220" d="M-62 0V-44H62V0ZM-44 -62V-92H44V-62Z" />
    <path class="lit" d="M-46 -6v-28h20v28zM-10 -6v-32h20v32zM26 -6v-28h20v28zM-26 -66v-18h16v18zM10 -66v-18h16v18z" />
    <path
      fill="#c8102e"
      stroke="#e8b923"
      stroke-width="4"
      d="M-92 -38Q-60 -46 -48 -66H48Q60 -46 92 -38ZM-70 -86Q-40 -96 0 -132Q40 -96 70 -86Z"
    />
    <path fill="#e8b923" d="M-84 0h168v10h-168zM-3 -150h6v22h-6z" />
  </g>
);

/** What no dart changes. */
const Scenery = () => (
  <>
    <defs>
      <linearGradient id="sg-sky" x2="0" y2="1">
        <stop class="top" />
        <stop class="middle" offset="0.45" />
        <stop class="foot" offset="1" />
      </linearGradient>
      <radialGradient id="sg-glow">
        <stop stop-color="#fff" stop-opacity="0.9" />
        <stop offset="0.4" stop-color="#fff" stop-opacity="0.3" />
        <stop offset="1" stop-color="#fff" stop-opacity="0" />
      </radialGradient>
      <linearGradient id="sg-mist" x2="0" y2="1">
        <stop stop-color="#fff" stop-opacity="0" />
        <stop offset="0.5" stop-color="#fff" stop-opacity="0.8" />
        <stop offset="1" stop-color="#fff" stop-opacity="0" />
      </linearGradient>
    </defs>
    <rect class="sky" width="1480" height="1160" />
    <g class="stars">
      {STARS.map((star) => (
        <circle key={star.cx} {...star} />
      ))}
    </g>
    <g class="sun">
      <circle r="150" fill="url(#sg-glow)" />
      <circle class="disc" r="60" />
    </g>
    <path class="ridge far" d={RIDGES[0]} />
    <Pagoda at="translate(980 470) scale(1.1)" />
    <Pagoda at="translate(430 520) scale(0.8)" />
    <path class="ridge" d={RIDGES[1]} />
    <path class="mist" d="M0 430h1480v150H0z" />
    <path class="ridge near" d={RIDGES[2]} />
    <path class="mist" d="M0 690h1480v130H0z" />
    <path class="river" d="M0 1040Q370 1010 740 1040T1480 1036V1160H0Z" />
    <g class="rising">
      {SKY_LANTERNS.map(({ x, y }, index) => (
        <g key={x} transform={`translate(${x} ${y})`}>
          <g style={{ animationDelay: `${-3 * index}s` }}>
            <circle r="26" fill="url(#sg-glow)" opacity="0.5" />
            <path d="M-7 -9Q0 -13 7 -9L5 9H-5Z" />
          </g>
        </g>
      ))}
    </g>
    <path class="path border" d={PATH} />
    <path class="path" d={PATH} />
    <Temple />
    {STONES.map(({ stone, x, y }) => (
      <g key={stone} class={classes('stone', stone % 10 === 0 && 'tenth', stone === TEMPLE && 'last')}>
        <ellipse class="under" cx={x} cy={y + 7} rx="44" ry="27" />
        <ellipse cx={x} cy={y} rx={stone === TEMPLE ? 50 : 42} ry={stone === TEMPLE ? 30 : 25} />
        <text x={x} y={y + 10}>
          {stone}
        </text>
      </g>
    ))}
    {LADDERS.map((way) => (
      <Ladder key={way.from} {...way} />
    ))}
    <path class="branch" d="M1440 60Q1330 96 1250 100T1096 150M1330 92Q1290 130 1240 152M1250 100Q1200 84 1160 92" />
    {BLOSSOMS.map(({ x, y, size }) => (
      <g key={x} class="blossom" transform={`translate(${x} ${y}) scale(${size})`}>
        {PETALS.map((petal) => (
          <circle key={petal.cx} r="8" {...petal} />
        ))}
        <circle r="4" class="heart" />
      </g>
    ))}
  </>
);

/**
 * Only the shape, centred on 0 0 and without an `svg` around it, so it serves both the board and
 * the single lantern. COLOURS has five entries, so a fill exists for seats 0 to 4.
 */
const LanternShape = ({ seat }: { seat: number }) => (
  <>
    <ellipse rx="34" ry="27" fill={COLOURS[seat]} stroke="#fff3c4" stroke-width="3" />
    <path d="M-14 -25Q-24 0 -14 25M0 -27V27M14 -25Q24 0 14 25" fill="none" stroke="#00000038" stroke-width="3" />
    <ellipse rx="13" ry="16" fill="#fff6c8" opacity="0.55" />
    <path d="M-17 -31h34v8h-34zM-17 23h34v8h-34zM-2 31h4v10h-4z" fill="#e8b923" />
  </>
);

/**
 * The same lantern as a picture of its own, for use outside the board. The view box leaves a
 * little room around the shape, and screen readers pass over it.
 */
export function Lantern({ seat }: { seat: number }) {
  return (
    <svg class="sg-lantern" viewBox="-40 -42 80 84" aria-hidden="true">
      <LanternShape seat={seat} />
    </svg>
  );
}

/**
 * The place in the list is the seat and also the key, so each lantern keeps its element and glides
 * to a new place in `ms` milliseconds. It is lifted by 30 times its size to sit above its point,
 * by 15 at half size. Only the lantern that is up wears a name tag; the number of letters goes to
 * the style sheet, and a missing name leaves the tag empty.
 */
function Tokens({ scroll: { tokens, up }, names }: { scroll: Scroll; names: readonly string[] }) {
  return (
    <>
      {tokens.value.map(({ x, y, size, opacity, ms }, seat) => (
        <g
          key={seat}
          class={classes('sg-token', seat === up.value && 'up')}
          style={{
            transform: `translate(${x}px, ${y - 30 * size}px) scale(${size})`,
            transitionDuration: `${ms}ms`,
            opacity,
          }}
        >
          <circle class="halo" r="62" fill="url(#sg-glow)" />
          <LanternShape seat={seat} />
          {seat === up.value && (
            <g class="tag" transform="translate(0 -58)">
              <rect x="-78" y="-21" width="156" height="40" rx="20" stroke={COLOURS[seat]} />
              <text y="8" style={{ '--letters': names[seat]?.length }}>
                {names[seat]?.toUpperCase()}
              </text>
            </g>
          )}
        </g>
      ))}
    </>
  );
}

/**
 * Eighteen rays 20 degrees apart make the full circle. `pathLength` sets each ray's length to 100
 * for dashes, whatever it measures when drawn.
 */
const Firework = ({ x, y, colour }: Burst) => (
  <g class="sg-firework" transform={`translate(${x} ${y})`} stroke={colour}>
    {range(0, 17).map((ray) => (
      <path key={ray} d="M0 -34V-150" transform={`rotate(${20 * ray})`} pathLength="100" />
    ))}
  </g>
);

interface BoardProps {
  scroll: Scroll;
  names?: readonly string[];
  /** Covers its place to the edges, as a backdrop does. The temple stays in sight. */
  fills?: boolean;
  /** The part of the picture that shows. */
  cut?: string;
}

/** The board as a painted scroll: the game without its 3D valley. */
export function Board({ scroll, names = [], fills, cut = '30 56 1390 1064' }: BoardProps) {
  // Null means that no envelope lies on the board, and then nothing is drawn for it.
  const gift = scroll.gift.value === null ? null : spot(scroll.gift.value);
  // The same element comes back on each render, so Preact skips the whole landscape when a lantern
  // moves. This holds only while Scenery depends on nothing but constants.
  const scenery = useMemo(() => <Scenery />, []);
  // Later parts cover earlier ones: serpents lie on the stones, lanterns stand over serpents and
  // envelope, and fireworks go over all of them. With `fills` the picture is cropped from its top
  // left corner, where the temple stands; otherwise it is shown whole. A serpent is fresh only if
  // `newest` is the very object in the list, as an equal copy would not match.
  return (
    <svg
      class={classes('sg-board', daylight(scroll.hour.value))}
      viewBox={cut}
      preserveAspectRatio={fills ? 'xMinYMin slice' : 'xMidYMid meet'}
      role="img"
      aria-label="Path to the temple"
    >
      {scenery}
      {scroll.serpents.value.map((way, index) => (
        <Serpent key={way.from} way={way} gold={index % 2 === 1} fresh={way === scroll.newest.value} />
      ))}
      {gift && (
        <g class="gift" transform={`translate(${gift.x} ${gift.y - 24})`}>
          <rect x="-20" y="-28" width="40" height="54" rx="5" />
          <text y="9">福</text>
        </g>
      )}
      <Tokens scroll={scroll} names={names} />
      {scroll.bursts.value.map((burst) => (
        <Firework key={burst.id} {...burst} />
      ))}
    </svg>
  );
}
