// Paint, counters, the television studio and the pub.
import { beam, boardSun, burst, confetti, glow, rays, sky, sparkle, specks, vignette } from './props';
import {
  across,
  at,
  ball,
  blurred,
  circle,
  down,
  faded,
  line,
  type Place,
  path,
  rect,
  ring,
  type Shape,
  scatter,
  times,
} from './svg';

/**
 * Builds two finished scenes, a grid of coloured counters and a trophy before a crowd, as nested
 * lists of SVG strings. Both scenes list their shapes from back to front, because a later shape
 * paints over an earlier one, and both end with the vignette that darkens the edges. The helpers
 * draw one prop each, which a scene places and repeats.
 */
const COUNTERS = ['.......', '....y..', '...yr..', '.ryrry.', 'ryrryry'];
const COUNTER_PAINTS = new Map([
  ['r', ['#ff8a7a', '#ee2c38', '#a01020']],
  ['y', ['#fff4b0', '#ffc921', '#d9860a']],
]);

/**
 * A kind without paints, such as the grid's `.`, becomes a dark empty hole.
 */
function counter(x: number, y: number, kind: string): Shape {
  const paints = COUNTER_PAINTS.get(kind);
  if (!paints) return circle(x, y, 50, down('#030a26', '#0c2a7a'));
  return [circle(x, y, 50, ball(...paints)), ring(x, y, 33, '#00000030', 6)];
}

/**
 * Column and row times 122 give a counter's centre inside the tilted panel. The line and the four
 * rings follow the yellow diagonal in `COUNTERS`: i = 0 is column 1, row 4 at (122, 488), and i =
 * 3 is column 4, row 1 at (488, 122). Change the rows and these must move too.
 */
export const connect = (): Shape => [
  sky('#0a2a8c', '#050f3a'),
  glow(900, 420, 900, '#2f8cff', 0.9),
  rays(900, 420, '#8fd0ff', 0.2),
  specks(40, 5, '#bfe0ff'),
  at(
    { x: 640, y: 280, turn: -7 },
    rect(-72, -62, 908, 700, '#0a2278', 44),
    rect(-88, -80, 908, 700, down('#4a9cff', '#1a4ad8'), 44),
    COUNTERS.map((row, y) =>
      [...row].map((kind, x) => [circle(x * 122, y * 122 + 4, 55, '#8fc4ff70'), counter(x * 122, y * 122, kind)]),
    ),
    blurred(14, line('M122 488L488 122', '#fff6c0', 30)),
    times(4, (i) => ring(122 + i * 122, 488 - i * 122, 54, '#fff', 9)),
    sparkle(540, 70, 46),
  ),
  at({ x: 330, y: 250, scale: 2.3, turn: 20 }, counter(0, 0, 'r')),
  at({ x: 130, y: 430, scale: 1.3 }, counter(0, 0, 'y')),
  vignette('#020722'),
];

const GOLD = across('#c9820f', '#fff2b0', '#f7bd35', '#a8640a');

/**
 * The plinth reaches 40 below the origin. At y 555 and scale 1.2 its bottom is at 603, just over
 * the top edge of the stand at 600.
 */
const trophy = (place: Place) =>
  at(
    place,
    line('M-96-270C-210-290-190-150-70-130M96-270C210-290 190-150 70-130', '#e0a21c', 19),
    path('M-112-310H112C116-190 84-120 22-98V-54L66-24H-66L-22-54V-98C-84-120-116-190-112-310Z', GOLD),
    rect(-124, -324, 248, 24, GOLD, 10),
    burst(0, -214, 48, '#b8740e'),
    rect(-96, -26, 192, 66, down('#2a2230', '#0c0a12'), 8),
    rect(-52, -8, 104, 28, GOLD, 4),
  );

const fan = (place: Place, cheering: boolean) =>
  at(
    place,
    circle(0, -150, 44, '#030a1a'),
    rect(-80, -100, 160, 190, '#030a1a', 62),
    cheering ? line('M-60-70L-112-150L-100-250M60-70L112-150L104-250', '#030a1a', 34) : '',
  );

/**
 * The shade is painted last, to cover the cord's end and the upper half of the bulb.
 */
const pendant = (x: number): Shape => [
  beam({ x, y: 170, scale: 0.8 }, '#ffc96a', 0.3),
  glow(x, 186, 200, '#ffc96a'),
  line(`M${x} 0V130`, '#030a1a', 6),
  circle(x, 182, 20, '#fff6d0'),
  path(`M${x - 70} 180a70 62 0 0 1 140 0Z`, '#0c5a46'),
];

/**
 * Bricks run 15 to a row, and odd rows shift left by 58, half the step of 116, so brick 16 lands
 * at (58, 54). Ten rows of 54 end at 540, where the lower panel begins. The fans' x values leave
 * the middle free for the trophy.
 */
export const pubLeague = (): Shape => [
  sky('#0a2a5c', '#0c3f80', '#04122e'),
  scatter(150, 3, (r, i) =>
    faded(
      0.05 + r() * 0.12,
      rect((i % 15) * 116 - (Math.floor(i / 15) % 2) * 58, Math.floor(i / 15) * 54, 108, 46, '#8fd0ff', 4),
    ),
  ),
  rect(0, 540, 1600, 360, down('#0c2148', '#040c20')),
  rect(0, 532, 1600, 14, '#2a6cb8'),
  glow(800, 300, 640, '#33b4ff'),
  rays(800, 320, '#bfe6ff', 0.18),
  boardSun(800, 320, 265, '#bfe6ff', '#1f7ae0'),
  pendant(270),
  pendant(1330),
  glow(800, 330, 260, '#ffffff', 0.6),
  rect(660, 600, 280, 310, down('#1a4a8c', '#04122e'), 6),
  trophy({ x: 800, y: 555, scale: 1.2 }),
  sparkle(930, 172, 48),
  confetti(70, 9, ['#ffd25e', '#fff', '#33b4ff']),
  [60, 230, 400, 560, 1040, 1200, 1370, 1540].map((x, i) =>
    fan({ x, y: 860 + (i % 2) * 40, scale: 1.05, turn: (i % 3) * 4 - 4 }, i % 3 !== 1),
  ),
  vignette('#020818'),
];
