/*
 * Draws the small pictures of the treats and the wild sign for each season. Every picture is built
 * once when the module loads, as plain shapes round the origin, and `Icon` picks one by skin and
 * treat. `Icon` also sets the dark outline on its group; shapes inherit it unless they name their
 * own stroke or turn it off. Within a picture, order is depth: parts that should be hidden come
 * first and highlights come last.
 */
import type { JSX } from 'preact';
import { range } from '../../../../common/numbers';
import type { SkinId } from '../skins/skin';
import type { Treat } from '../state';

/**
 * Meant to be spread into a path before its other attributes, so that a picture can still override
 * one, as the candy cane does with its thinner stroke.
 */
const GLOSS = { fill: 'none', stroke: '#fff', 'stroke-width': 4, opacity: 0.75 };
/**
 * Repeats one shape at equal angles about the origin, so the shape must be drawn in its upper
 * position. Six copies stand 60 degrees apart.
 */
const around = (count: number, shape: JSX.Element) =>
  range(0, count - 1).map((step) => (
    <g key={step} transform={`rotate(${(360 / count) * step})`}>
      {shape}
    </g>
  ));
/**
 * Ten corners, outer and inner by turns, starting straight up. Unlike `burst` in the card it takes
 * the outer radius first and returns a closed path, ready to use.
 */
const starPath = (outer: number, inner: number): string =>
  `M${range(0, 9)
    .map((point) => {
      const radius = point % 2 ? inner : outer;
      const angle = (point * Math.PI) / 5;
      return `${(radius * Math.sin(angle)).toFixed(1)} ${(-radius * Math.cos(angle)).toFixed(1)}`;
    })
    .join('L')}z`;

/**
 * Only the centre lines of arms, trunk and legs. The body gets its thickness from the stroke, so
 * it must be drawn without a fill.
 */
const GINGERBREAD = 'M-17-2H17M0-6V8M0 6l-10 17M0 6l10 17';
/**
 * Starts at the foot and ends in the hook, so the stripes are counted from the foot upwards.
 */
const CANE = 'M-9 25V-9a13 13 0 0 1 26 0v5';
/**
 * Shared by the chocolate and the golden egg. It reaches from -28 to 28, and a change of shape
 * must be checked against the decoration of both.
 */
const EGG = 'M0-28C14-28 23-6 23 6a23 22 0 0 1-46 0C-23-6-14-28 0-28z';

/** Each fills a circle of radius 30 round the origin. */
const BAUBLE = (
  <>
    <circle cy="-26" r="4" fill="none" stroke="#8a5a10" stroke-width="3" />
    <circle cy="6" r="22" fill="#2a6ff0" />
    <path fill="#ffd25c" d="M-21.5 1Q0 11 21.5 1L21 13Q0 23-21 13z" />
    <path fill="#e8414a" stroke="none" d="M-11 10l4-4 4 5-4 4zM3 11l4-5 4 4-4 5z" />
    <path fill="#f0bf4c" d="M-7-23H7v8H-7z" />
    <path {...GLOSS} d="M-14-3q3-7 9-9" />
  </>
);
/**
 * The same line three times: 17 wide in the inherited dark colour, then 12 wide in cream, which
 * leaves a rim of 2.5 on each side, then the red dashes. These need butt ends, since round ones
 * would lengthen each dash by 6 at both ends and fill the gaps of 7.
 */
const CANDY_CANE = (
  <g fill="none" stroke-linecap="round">
    <path stroke-width="17" d={CANE} />
    <path stroke="#fff6ea" stroke-width="12" d={CANE} />
    <path stroke="#e8142c" stroke-width="12" stroke-linecap="butt" stroke-dasharray="7 7" d={CANE} />
    <path {...GLOSS} stroke-width="2.5" d="M-12 20V-9" />
  </g>
);
/**
 * Outlined like the candy cane, by a wide dark stroke under a narrower brown one. The eyes are
 * lines only 0.1 long with round ends, which appear as dots as wide as the stroke; other pictures
 * make their dots the same way.
 */
const GINGERBREAD_MAN = (
  <>
    <g fill="none" stroke-linecap="round">
      <path stroke-width="17" d={GINGERBREAD} />
      <circle cy="-17" r="11" fill="#c4712f" />
      <path stroke="#c4712f" stroke-width="12" d={GINGERBREAD} />
      <path stroke="#fff3dc" stroke-width="2.5" d="M-18-7v10M18-7v10M-14 18l9 5M14 18l-9 5M-5-14q5 5 10 0" />
    </g>
    <path stroke="#4a1e08" stroke-width="4.5" stroke-linecap="round" d="M-4-20h.1M4-20h.1" />
    <circle cy="-1" r="2.8" fill="#e8142c" stroke="none" />
    <circle cy="7" r="2.8" fill="#2fa04a" stroke="none" />
  </>
);
/**
 * The six dots of the peel share one path, each a tiny line of its own.
 */
const SATSUMA = (
  <>
    <ellipse cy="5" rx="25" ry="22" fill="#ff8f14" />
    <path
      stroke="#d96400"
      stroke-width="2.5"
      stroke-linecap="round"
      d="M-10 12h.1M2 18h.1M12 10h.1M-2 7h.1M8 0h.1M-14 2h.1"
    />
    <path fill="#3f9d3a" d="M0-16q4-13 21-11-3 13-21 11z" />
    <path stroke-width="3.5" d="M0-15q-3-5-2-10" fill="none" />
    <path {...GLOSS} d="M-17 0q2-7 8-9" />
  </>
);
/**
 * Feet and aerial come before body and head, which cover their inner ends: the feet start at y =
 * 20 while the body reaches down to 21.
 */
const ROBOT = (
  <>
    <path stroke="#d9a640" stroke-width="4" fill="none" d="M21 6h6m0-6a3.5 6 0 1 1 0 12 3.5 6 0 1 1 0-12" />
    <path stroke-width="3" d="M0-26v6" />
    <circle cy="-27" r="3.5" fill="#ff4040" />
    <path fill="#7e90a3" d="M-13 20h9v8h-11zM4 20h9l2 8H4z" />
    <rect x="-18" y="-3" width="36" height="24" rx="4" fill="#b9c7d6" />
    <rect x="-14" y="-21" width="28" height="18" rx="4" fill="#d5dfe9" />
    <rect x="-10" y="2" width="20" height="13" rx="2" fill="#e8313a" />
    <path stroke="#ffd25c" stroke-width="5" stroke-linecap="round" d="M-4.5 8.500h.1M4.5 8.500h.1" />
    <path stroke="#18b6d6" stroke-width="7" stroke-linecap="round" d="M-6-13h.1M6-13h.1" />
  </>
);

/**
 * The stick goes in first, and the apple then covers its rounded lower end at the dip in its top.
 */
const TOFFEE_APPLE = (
  <>
    <path stroke="#d9b078" stroke-width="6" stroke-linecap="round" d="M0-28v18" />
    <path fill="#d8202c" d="M0-10c9-8 25-4 25 12S13 28 0 28-25 18-25 2-9-18 0-10z" />
    <path fill="#8c0f1c" stroke="none" d="M-19 17q9 3 12-1t8 1 9-1 10 1q-8 10-20 10T-19 17z" />
    <path {...GLOSS} stroke-width="5" d="M-17 3q0-8 7-10" />
  </>
);
/**
 * The side lobes lie under the middle one, whose outline draws the ribs. The face has a thinner
 * outline than the inherited 2.5, because its teeth are only a few units high.
 */
const PUMPKIN = (
  <>
    <path fill="#4f8a3a" d="M-4-16q0-8-6-11l9-2q5 5 5 13z" />
    <ellipse cx="-13" cy="6" rx="15" ry="20" fill="#f07a14" />
    <ellipse cx="13" cy="6" rx="15" ry="20" fill="#f07a14" />
    <ellipse cy="6" rx="14" ry="22" fill="#ff9426" />
    <path
      fill="#ffe65a"
      stroke-width="1.8"
      d="M-17 1l6-9 6 9zM5 1l6-9 6 9zM-18 9l6 3 5-3 5 3 4-3 5 3 5-3 6 0Q12 23 0 22-14 22-18 9z"
    />
  </>
);
/**
 * Points are scaled by 1.08 first and then moved down by 6, so an ear tip at -17 ends up at about
 * -12.4. Strokes grow by the same factor.
 */
const BAT = (
  <g transform="translate(0 6) scale(1.08)">
    <path
      fill="#8f5bd6"
      d="M0-8l5-9 3 10q9-14 22-11-6 6-5 14-8-3-12 4-6-2-8 6l-5 9-5-9q-2-8-8-6-4-7-12-4 1-8-5-14 13-3 22 11l3-10z"
    />
    <path
      fill="none"
      stroke="#f6e9ff"
      stroke-width="2.2"
      stroke-linecap="round"
      d="M-21-8q5 0 9 5M21-8q-5 0-9 5M-3 5q3 3 6 0"
    />
    <path stroke="#fff" stroke-width="5" stroke-linecap="round" d="M-3.5-2h.1M3.5-2h.1" />
  </g>
);
/**
 * The brim covers the foot of the cone, and the band follows after both to hide the brim's rear
 * edge where the two meet.
 */
const HAT = (
  <>
    <path fill="#2c8a4f" d="M-14 14Q-8-12 2-28q8 0 15 9-9-2-10 4 5 14 8 29z" />
    <ellipse cy="16" rx="29" ry="8" fill="#37a862" />
    <path fill="#2a1840" d="M-14 13l3-11q12 4 23 0l3 11q-14 5-29 0z" />
    <path fill="none" stroke="#ffd23a" stroke-width="3" d="M-5 4H5v8H-5z" />
  </>
);
/**
 * Drawn upright and then turned 38 degrees clockwise, so the coordinates are those of the upright
 * stick. The pale halo is larger, half transparent and without an outline, and must stay first.
 */
const GLOW_STICK = (
  <g transform="rotate(38)">
    <rect x="-13" y="-30" width="26" height="56" rx="13" fill="#d8ff3a" stroke="none" opacity="0.5" />
    <rect x="-7" y="-26" width="14" height="46" rx="7" fill="#b8ee1c" />
    <rect x="-7" y="13" width="14" height="13" rx="3" fill="#4b3a78" />
    <path {...GLOSS} d="M-2-18V4" />
  </g>
);

/**
 * The foot comes first so that the fan overlaps it. The ribs start close together near the foot
 * and spread towards the scalloped edge.
 */
const SHELL = (
  <>
    <path fill="#f08db2" d="M-9 17h18l4 9h-26z" />
    <path fill="#f9b4cd" d="M0 20Q-14 18-27 0q0-9 7-10 1-9 9-10 4-6 11-6t11 6q8 1 9 10 7 1 7 10Q14 18 0 20z" />
    <path fill="none" stroke="#c9547f" stroke-width="2.5" d="M0 18v-38M-3 17L-13-15M3 17l10-32M-6 16L-22-4M6 16L22-4" />
  </>
);
/**
 * Legs, claws and eye stalks come before the body, which hides their inner ends. The eyes follow
 * after it and cover the tops of the stalks.
 */
const CRAB = (
  <>
    <path
      fill="none"
      stroke="#c92f1c"
      stroke-width="4"
      stroke-linecap="round"
      d="M-16 12l-9 6M-13 17l-7 8M16 12l9 6M13 17l7 8M-17 3l-6-8M17 3l6-8"
    />
    <path
      fill="#ff5a3c"
      d="M-21-6q-11-2-8-13 3-9 12-9-5 6-3 10 5 0 8-4 2 12-9 16zM21-6q11-2 8-13-3-9-12-9 5 6 3 10-5 0-8-4-2 12 9 16z"
    />
    <path stroke-width="3" d="M-6-2v-9M6-2v-9" />
    <ellipse cy="9" rx="20" ry="14" fill="#ff6a48" />
    <circle cx="-6" cy="-11" r="5" fill="#fff" />
    <circle cx="6" cy="-11" r="5" fill="#fff" />
    <path stroke-width="4" stroke-linecap="round" d="M-5-11h.1M5-11h.1" />
    <path fill="none" stroke-width="2.5" d="M-7 11q7 6 14 0" />
  </>
);
/**
 * Built from the bottom up: cone, two scoops, the upper scoop, sauce and cherry, each overlapping
 * the one before.
 */
const ICE_CREAM = (
  <>
    <path fill="#e2a04e" d="M-14 2h28L0 30z" />
    <path fill="none" stroke="#a8642a" stroke-width="2" d="M-8 4l12 17M8 4L-4 21" />
    <circle cx="-8" cy="-4" r="11" fill="#ff9ec2" />
    <circle cx="8" cy="-4" r="11" fill="#fff3cf" />
    <circle cy="-15" r="11" fill="#fff3cf" />
    <path fill="#7a3a1c" stroke-width="2" d="M-11-15q0-12 11-12t11 12q-3 5-5 0-3 6-6 0-4 7-6 1-3 4-5-1z" />
    <circle cx="2" cy="-27" r="3.5" fill="#e8142c" stroke-width="1.5" />
  </>
);
/**
 * The blue shape is the whole sail, and the red and yellow panels lie on it, using its corners and
 * the point 5, -12. The two spars end at the same corners, so moving one means changing several
 * paths.
 */
const KITE = (
  <>
    <path fill="none" stroke-width="2.5" d="M-2 14q-10 4-7 9t-9 5" />
    <path fill="#ffd23a" stroke-width="1.5" d="M-11 17l-7-3 1 8zM-11 17l6 5-7 2z" />
    <path fill="#3d9bff" d="M6-30L26-8-3 15-13-17z" />
    <path fill="#ff4d5a" d="M6-30L5-12-13-17z" />
    <path fill="#ffd23a" d="M5-12l21 4L-3 15z" />
    <path fill="none" stroke-width="2" d="M6-30L-3 15M-13-17l39 9" />
  </>
);
/**
 * The coloured panels meet off centre at -4, -8, which makes the ball look turned. The disc
 * beneath shows as the cream panels between them, and the small one on top covers the meeting
 * point.
 */
const BEACH_BALL = (
  <>
    <circle r="26" fill="#fff8ec" />
    <path fill="#ff4d5a" d="M-4-8Q-14-22-24-10-29 3-21 15-16 0-4-8z" />
    <path fill="#2f8fe6" d="M-4-8Q4-23-4-25.7 15-27 22-14 11-16-4-8z" />
    <path fill="#ffd23a" d="M-4-8Q12-3 25 7 21 21 8 25 9 6-4-8z" />
    <path fill="#3dbf6a" d="M-4-8Q-8 10-3 25.8-14 24-21 15-16 0-4-8z" />
    <circle cx="-4" cy="-8" r="4.5" fill="#fff8ec" />
  </>
);

/**
 * Nothing clips the bands, so their ends are set by hand to the egg's width at their height: the
 * pink one takes six steps of 7, from -21 to 21.
 */
const CHOCOLATE_EGG = (
  <>
    <path fill="#7d4a22" d={EGG} />
    <path fill="none" stroke="#ffd9ec" stroke-width="4" d="M-21-3l7-6 7 6 7-6 7 6 7-6 7 6" />
    <path fill="none" stroke="#8fe3d2" stroke-width="4" d="M-22 13l8-5 7 5 7-5 7 5 7-5 8 5" />
    <path stroke="#ffe14a" stroke-width="5" stroke-linecap="round" d="M-10 3h.1M0 3h.1M10 3h.1" />
    <path {...GLOSS} d="M-11-15q3-6 7-7" />
  </>
);
const BUN = (
  <>
    <path fill="#c9803a" d="M-27 10Q-27-18 0-19T27 10q0 11-10 12h-34q-10-1-10-12z" />
    <path fill="#f3cf95" stroke="none" d="M-25 14h50q-2 7-8 7h-34q-6 0-8-7z" />
    <path fill="none" stroke="#fff6e2" stroke-width="7" d="M-24-1Q0 8 24-1M-3-18Q-9 0-4 12" />
    <path stroke="#5a2c12" stroke-width="4.5" stroke-linecap="round" d="M-15-7h.1M8-10h.1M14 8h.1M-15 9h.1" />
  </>
);
/**
 * Six petals lie under the trumpet, whose disc hides their inner ends. Eight small beads at
 * distance 10 make the frill on its rim of radius 10.5.
 */
const DAFFODIL = (
  <>
    {around(6, <path fill="#ffe14a" d="M0-4q-12-9-5-20l5-5 5 5q7 11-5 20z" />)}
    <circle r="10.5" fill="#ff9a1c" />
    <circle r="5.5" fill="#c95a0c" stroke="none" />
    {around(8, <circle cy="-10" r="3" fill="#ffad33" stroke="none" />)}
  </>
);
/**
 * The legs start at y = 22, inside the body that reaches 25, and are drawn first so that their
 * tops vanish behind it.
 */
const CHICK = (
  <>
    <path fill="none" stroke="#e8801c" stroke-width="3.5" stroke-linecap="round" d="M-6 22v6h-5M6 22v6h5" />
    <path
      fill="#ffd93a"
      d="M-2-25q-2-5 3-4 3-3 4 2 14 2 14 15 8 8 6 18Q22 25 0 25T-25 8q-1-8 3-12 5 6 9 3-4-22 11-24z"
    />
    <path fill="#f5b81c" d="M-15 6q10 1 14-5 4 14-6 15-7 0-8-10z" />
    <path fill="#ff8a1c" d="M17-15l11 4-11 5z" />
    <path stroke-width="6" stroke-linecap="round" d="M9-13h.1" />
  </>
);
/**
 * Drawn pointing straight down and then turned by 28 degrees. The leaves come first, so the top of
 * the root covers their lower ends.
 */
const CARROT = (
  <g transform="rotate(28)">
    <path fill="#4faa3c" d="M-3-12q-13-4-11-15 8 0 10 5 0-8 4-10 4 2 4 10 2-5 10-5 2 11-11 15z" />
    <path fill="#ff8a1c" d="M-12-10Q0-18 12-10q3 5 0 12L2 28q-2 3-4 0L-12 2q-3-7 0-12z" />
    <path fill="none" stroke="#c95a0c" stroke-width="2.5" stroke-linecap="round" d="M-12-3h8M12 4H4M-8 11h6" />
  </g>
);

/**
 * A whole drawing, unlike the card's constant of this name, which is only a list of corners. The
 * pale facet lies over the upper point alone.
 */
const STAR = (
  <>
    <path fill="#ffd23a" d={starPath(32, 14)} />
    <path fill="#fff3b0" stroke="none" d="M0-27L6-8 0 0-6-8z" />
  </>
);
/**
 * Each crater is an arc whose end lies 0.1 from its start. An arc that ended exactly where it
 * began wouldn't be drawn at all, and the tiny gap can't be seen.
 */
const MOON = (
  <>
    <circle r="27" fill="#fff2c4" />
    <path
      fill="#e3cd8c"
      stroke="none"
      d="M-12-12a6 6 0 1 0 .1 0M10-16a4 4 0 1 0 .1 0M8 4a7 7 0 1 0 .1 0M-10 11a4 4 0 1 0 .1 0"
    />
  </>
);
/**
 * Ten rays, 36 degrees apart, with their bases at the edge of the disc of radius 20. The disc
 * follows after them, so its outline covers the joints.
 */
const SUN = (
  <>
    {around(10, <path fill="#ff9d1c" d="M-5-20L0-32l5 12z" />)}
    <circle r="20" fill="#ffd83a" />
    <path stroke-width="5" stroke-linecap="round" d="M-7-4h.1M7-4h.1" />
    <path fill="none" stroke-width="3" stroke-linecap="round" d="M-8 5q8 8 16 0" />
  </>
);
const GOLDEN_EGG = (
  <>
    <path fill="#ffc91f" d={EGG} />
    <path fill="#fff3b0" stroke="none" d="M0-14q2 11 13 14Q2 3 0 15-2 3-13 0-2-3 0-14z" />
    <path {...GLOSS} d="M-13-11q3-7 7-9" />
  </>
);

/**
 * Exactly five, so a season with a drawing too few or too many doesn't compile.
 */
type Drawings = readonly [JSX.Element, JSX.Element, JSX.Element, JSX.Element, JSX.Element];
/**
 * A treat's number is its place in `treats`. The card reads the names and slot colours with the
 * same number, so changing the order here alone would pair drawings with the wrong names.
 */
const ICONS: Record<SkinId, { treats: Drawings; wild: JSX.Element }> = {
  christmas: { treats: [BAUBLE, CANDY_CANE, GINGERBREAD_MAN, SATSUMA, ROBOT], wild: STAR },
  halloween: { treats: [TOFFEE_APPLE, PUMPKIN, BAT, HAT, GLOW_STICK], wild: MOON },
  summer: { treats: [SHELL, CRAB, ICE_CREAM, KITE, BEACH_BALL], wild: SUN },
  easter: { treats: [CHOCOLATE_EGG, BUN, DAFFODIL, CHICK, CARROT], wild: GOLDEN_EGG },
};

/** One of a season's treats, or its wild sign, in a circle of radius 30 round the origin. */
export function Icon({ skin, treat }: { skin: SkinId; treat: Treat | 'star' }) {
  // `star` selects the season's wild sign, whatever that looks like: a moon for Halloween, a
  // golden egg for Easter.
  const { treats, wild } = ICONS[skin];
  return (
    <g stroke="#3a1a10" stroke-width="2.5" stroke-linejoin="round">
      {treat === 'star' ? wild : treats[treat]}
    </g>
  );
}
