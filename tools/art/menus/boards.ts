// The cards of the classic games: lettering on the left, a board on the right, where the carousel crops them.
import { angleOf, BED_RADIANS, sectorPath } from '../../../src/common/board';
import {
  BOLD,
  beds,
  board,
  crosshair,
  dart,
  glow,
  numbers,
  rays,
  sky,
  sparkle,
  specks,
  spot,
  title,
  vignette,
} from './props';
import { at, blurred, circle, down, faded, line, path, rect, ring, type Shape, scatter, times } from './svg';

/**
 * Board drawings are centred on 0, 0 in their own units and placed by this. A ring of radius 202
 * becomes about 374 here, reaching from y 66 to 814 on a canvas 900 high.
 */
export const BOARD = { x: 1150, y: 440, scale: 1.85 };

export const stage = (light: string, ground: string, night: string): Shape => [
  sky(ground, night),
  glow(BOARD.x, BOARD.y, 900, light, 0.8),
  rays(BOARD.x, BOARD.y, light, 0.22),
  specks(50, 3, light),
  vignette(night),
];

/**
 * Gives path data rather than a shape, so several beds can be joined as strings and filled as one
 * path. The radii must come from BOLD to line up with the board underneath.
 */
export const bed = (segment: number, inner: number, outer: number) =>
  sectorPath(inner, outer, angleOf(segment) - BED_RADIANS / 2, angleOf(segment) + BED_RADIANS / 2);

/**
 * The darts sit at most 9 units either side of the middle of treble 20. At radius 96 half a bed is
 * about 15 units wide, so the points stay inside it.
 */
export const card501 = (): Shape => [
  stage('#f2b632', '#3b2706', '#100b03'),
  at(
    BOARD,
    board('#ffd770'),
    glow(0, -96, 70, '#ffd770', 0.9),
    [-9, 9, 0].map((x, i) => dart({ x, y: -97 + i, turn: [152, 22, 66][i], scale: 0.56 }, '#ffd25e', '#d98f12')),
  ),
  sparkle(830, 190, 34, '#ffe9ad'),
  sparkle(1500, 720, 26, '#ffe9ad'),
  title(['501'], { x: 70, y: 560, size: 330, tint: '#f7bd35', depth: '#2a1802' }),
];

/**
 * Radius 154 falls within the double ring, so the glow, the thin line over it and both darts share
 * it.
 */
export const card301 = (): Shape => [
  stage('#ff5148', '#43090f', '#130305'),
  at(
    BOARD,
    board('#ff8a7a'),
    blurred(5, ring(0, 0, 154, '#ff6a55', 14)),
    faded(0.6, ring(0, 0, 154, '#ffd9c9', 3)),
    dart({ ...spot(16, 154), turn: -28, scale: 0.55 }, '#ff7a66', '#c4231f'),
    dart({ ...spot(20, 154), turn: 18, scale: 0.55 }, '#ff7a66', '#c4231f'),
  ),
  sparkle(840, 170, 30, '#ffd9c9'),
  title(['301'], { x: 70, y: 560, size: 330, tint: '#ff7562', depth: '#2b0306' }),
];

/**
 * The board is put together here from its parts instead of by board(). The bars behind climb to
 * the right, their tops going from y 850 to 706, and at 260 high their feet stay below the canvas.
 * Adding two random numbers crowds the specks towards the bull, at most 80 units away on either
 * axis.
 */
export const cardPractice = (): Shape => [
  stage('#1fd47a', '#06301f', '#02100a'),
  times(9, (i) => rect(60 + i * 78, 850 - 14 * i - (i % 3) * 16, 54, 260, down('#3ddc8470', '#3ddc8400'), 10)),
  at(
    BOARD,
    blurred(8, ring(0, 0, 202, '#3ddc84', 10)),
    circle(0, 0, 200, '#03170f'),
    ring(0, 0, 200, '#8dffc2', 3),
    beds(['#06261a', '#0c452d', '#3ddc84', '#12784a'], '#5cf0a5a0'),
    numbers(() => '#8dffc2'),
    glow(0, 0, 110, '#b9ffd9', 0.8),
    scatter(26, 8, (r) => circle((r() + r() - 1) * 80, (r() + r() - 1) * 80, 3, '#fff')),
    crosshair(0, 0, 56, '#fff', 5),
    dart({ x: 2, y: -2, turn: -48, scale: 0.66 }, '#ffe27a', '#e0a21c'),
  ),
  title(['Practice'], { x: 50, y: 490, size: 128, tint: '#5cf0a5', depth: '#01150c' }),
];

/**
 * The dotted arc runs clockwise from the top through 225 degrees to -157, 157, since 222 × sin 45°
 * is 157. The arrowhead is drawn pointing right, the direction of travel at the top, so it takes
 * the same 225 degree turn. Each hand is a gold line over a wider dark one, leaving a rim of 5
 * units.
 */
export const cardClock = (): Shape => [
  stage('#2f9dff', '#0a2550', '#040b1a'),
  at(
    BOARD,
    board('#8fd0ff', ['#0d1c38', '#d5e9ff', '#2f8cff', '#ffc94d']),
    line('M0-222A222 222 0 1 1-157 157', '#ffd25e', 9, '0.1 20'),
    at({ x: -157, y: 157, turn: 225 }, path('M-8-17L22 0L-8 17Z', '#ffd25e')),
    [
      [-54, 0.72],
      [54, 1],
    ].map(([turn, scale]) =>
      at(
        { turn, scale },
        line('M0 20V-140', '#06122a', 24),
        line('M0 20V-140', '#ffd25e', 14),
        path('M0-176L24-128H-24Z', '#ffd25e'),
      ),
    ),
    circle(0, 0, 20, '#06122a'),
    circle(0, 0, 12, '#ffd25e'),
  ),
  title(['Around', 'the', 'Clock'], { x: 95, y: 340, size: 142, tint: '#7cc6ff', depth: '#03102a' }),
];

/**
 * Blocks start 74 apart and are 66 to 86 wide, so neighbours may overlap or leave a narrow gap.
 * The last starts at 1554, which carries the row past the right edge.
 */
const skyline = (fill: string): Shape => [
  scatter(22, 5, (r, i) => rect(i * 74, 690 + r() * 130, 66 + r() * 20, 220, fill)),
  at(
    { x: 690, y: 900 },
    line('M0-400V-100M0-130L-46 0M0-130L46 0', fill, 14),
    circle(0, -150, 44, fill),
    circle(0, -285, 27, fill),
  ),
];

/**
 * The windows begin at y 825, just under the lowest roof the skyline can have, 820. The board is
 * dimmed before bed 13 is painted, so that the wedge stays bright, and the darts at 56, 96 and 154
 * land in its single, treble and double.
 */
export const cardShanghai = (): Shape => [
  stage('#ff3f7a', '#46082a', '#14030d'),
  skyline('#1c0412'),
  scatter(60, 9, (r) => rect(r() * 1600, 825 + r() * 70, 7, 10, '#ffb45e')),
  at(
    BOARD,
    board('#ff8fb2'),
    faded(0.45, circle(0, 0, BOLD.double, '#2a0418')),
    path(bed(13, BOLD.outerBull, BOLD.double), '#ffd25e'),
    path(bed(13, BOLD.innerSingle, BOLD.treble) + bed(13, BOLD.outerSingle, BOLD.double), '#ff3f5e'),
    [56, 96, 154].map((radius, i) =>
      dart({ ...spot(13, radius), turn: -112 + i * 17, scale: 0.46 }, '#fff0f4', '#ff7aa2'),
    ),
  ),
  title(['Shanghai'], { x: 50, y: 440, size: 126, tint: '#ff9ab8', depth: '#22020f' }),
];
