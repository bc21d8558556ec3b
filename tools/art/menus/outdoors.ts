// The sports and the meadow.
import { beam, boardSun, burst, glow, sky, specks, vignette } from './props';
import {
  across,
  at,
  ball,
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
 * Draws a floodlit cricket ground at the moment the ball breaks the stumps. `cricket` paints from
 * back to front, so the stand hides the feet of the floodlights and the ball hides the wide end of
 * its trail. The crowd is five rows of 66 heads with seeded jitter; its draws for x, y and colour
 * must keep their order, or the same seed gives another crowd.
 */
const crowd = (top: number, colours: string[]) =>
  scatter(330, 4, (r, i) =>
    circle(
      (i % 66) * 25 + r() * 10,
      top + Math.floor(i / 66) * 22 + r() * 8,
      8,
      colours[Math.floor(r() * colours.length)] ?? '',
    ),
  );

/**
 * `turn` swings the beam alone, and a negative one leans it to the right. The lamps form two rows
 * of four, 38 apart and centred on `x`: lamp 5 is at (x - 19, 137).
 */
const floodlight = (x: number, turn: number): Shape => [
  beam({ x, y: 130, turn }, '#d6ecff', 0.4),
  rect(x - 7, 130, 14, 340, '#0a1630'),
  glow(x, 120, 280, '#bfe0ff'),
  rect(x - 84, 72, 168, 92, '#16284e', 12),
  times(8, (i) => circle(x - 57 + (i % 4) * 38, 99 + Math.floor(i / 4) * 38, 15, '#fff')),
];

const WILLOW = across('#fff0c4', '#eec27a', '#b9803a');
/**
 * The origin is the foot, so `turn` tips the stump about its base at y 760.
 */
const stump = (x: number, turn: number) =>
  at({ x, y: 760, turn }, rect(-21, -450, 42, 450, WILLOW, 18), rect(-21, -340, 42, 34, '#1f63d6'));
const bail = (place: Place) => at(place, rect(-58, -7, 116, 14, '#eec27a', 7), rect(-34, -14, 68, 28, '#fff0c4', 12));

/**
 * The trail's two right-hand corners lie about 80 from the ball's centre, inside its radius of 84,
 * so trail and ball have to move together.
 */
export const cricket = (): Shape => [
  sky('#050d2b', '#17408c', '#2a6fc0'),
  specks(50, 2, '#fff', 380),
  boardSun(830, 340, 270, '#5c9cf0', '#1d4fae'),
  floodlight(190, -38),
  floodlight(1410, 38),
  rect(0, 450, 1600, 140, '#0b1a3e'),
  faded(0.55, crowd(462, ['#5c9cf0', '#ffd23f', '#274a94', '#fff'])),
  rect(0, 580, 1600, 320, down('#2fa84f', '#08361d')),
  path('M680 580H980L1260 900H400Z', down('#e6cf94', '#9c7f45')),
  line('M530 770H1130', '#ffffffd0', 9),
  at(
    { x: 1240, y: 790, turn: 16 },
    rect(-17, -600, 34, 220, '#e8283c', 14),
    path('M-18-410L-60-370V-24Q0 14 60-24V-370L18-410Z', WILLOW),
    path('M-36-330H36V-220L0-186L-36-220Z', '#1f63d6'),
  ),
  stump(730, -7),
  stump(830, 9),
  stump(925, 21),
  bail({ x: 750, y: 200, turn: -32 }),
  bail({ x: 1010, y: 170, turn: 40 }),
  burst(740, 470, 170, '#ffe27ad0'),
  path('M60 250L690 378L640 530Z', across('#ff5a4500', '#ff7a5ae0')),
  at(
    { x: 670, y: 455, turn: 24 },
    circle(0, 0, 84, ball('#ff7a66', '#d81f30', '#6e0a16')),
    line('M-12-82Q26 0-12 82M10-82Q48 0 10 82', '#fff3d6', 5, '7 10'),
    faded(0.3, ring(0, 0, 84, '#fff', 3)),
  ),
  vignette('#020616'),
];
