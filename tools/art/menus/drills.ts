// The cards of the practice drills: the name on the left, and on the right one object that tells the drill's idea.
import { BOARD_ORDER } from '../../../src/common/board';
import { BOARD, bed, stage } from './boards';
import { BOLD, beds, board, burst, crosshair, dart, glow, sparkle, spot, title } from './props';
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
  text,
  times,
} from './svg';

/**
 * Runs from bright to dark. Colours are given as # and six digits, because many drawings append
 * two more for opacity.
 */
interface Palette {
  pale: string;
  light: string;
  deep: string;
  ground: string;
  night: string;
}

const GOLD: Palette = { pale: '#fff0b8', light: '#f7bd35', deep: '#b8740e', ground: '#3b2706', night: '#140c02' };
const GREEN: Palette = { pale: '#c8ffe0', light: '#3ddc84', deep: '#12804a', ground: '#06301f', night: '#02100a' };
const RED: Palette = { pale: '#ffd9c9', light: '#ff6b5a', deep: '#b81f22', ground: '#43090f', night: '#150305' };
const BLUE: Palette = { pale: '#d5edff', light: '#4fb3ff', deep: '#1a5ac4', ground: '#0a2550', night: '#040b1a' };
const VIOLET: Palette = { pale: '#efdcff', light: '#c38bff', deep: '#6e32c4', ground: '#2a0f52', night: '#0e041c' };
const INK = '#1a1612';

const paper = () => down('#fffaf0', '#e6d6b4');
/**
 * Light at the top and deep at the bottom, as if lit from above.
 */
const metal = ({ pale, light, deep }: Palette) => down(pale, light, deep);
/**
 * Must be painted before the object it belongs to, which then covers most of it. The offset is
 * applied inside the caller's placement, so it turns and scales with the object.
 */
const shadow = (...shapes: Shape[]) => blurred(8, faded(0.55, at({ x: 6, y: 12 }, shapes)));
const goldDart = (place: Place) => dart(place, '#ffe27a', '#e0a21c');
const whiteDart = (place: Place) => dart(place, '#fff', '#b9c2cc');
const tick = (place: Place, colour: string) => at(place, line('M-14 1L-4 11L15-11', colour, 8));

/** The board in the dark, with only some beds lit. */
const litBoard = (palette: Palette, lit: string): Shape => [
  board(palette.light, [palette.night, palette.ground, `${palette.deep}b0`, `${palette.deep}50`]),
  blurred(7, path(lit, palette.light)),
  path(lit, palette.pale),
];

/**
 * A bed runs from the outer edge of the ring inside it to its own outer edge, so the double starts
 * where the outer single ends. These three helpers return path data, which is why their results
 * can be joined for litBoard.
 */
const double = (segment: number) => bed(segment, BOLD.outerSingle, BOLD.double);
const treble = (segment: number) => bed(segment, BOLD.innerSingle, BOLD.treble);
const wedge = (segment: number) => bed(segment, BOLD.outerBull, BOLD.double);

/**
 * The disc 7 units lower shows as the token's thickness. Text stands on its baseline, so the label
 * is lowered by 0.35 of its size to look centred: 21.7 units at size 62.
 */
const token = (place: Place, palette: Palette, label: string, size = 62) =>
  at(
    place,
    shadow(circle(0, 0, 70, '#000')),
    circle(0, 7, 70, palette.deep),
    circle(0, 0, 70, ball('#fff', palette.pale, palette.light)),
    ring(0, 0, 60, `${palette.deep}70`, 3),
    text(label, 0, size * 0.35, size, palette.night),
  );

/**
 * The shackle is a light line over a wider dark one, which leaves a dark edge. It goes down before
 * the body so that the body, whose top is at -30, hides its ends at -20. The keyhole is coloured
 * like a bull, green around red.
 */
const padlock = (): Shape => [
  faded(0.75, litBoard(GOLD, BOARD_ORDER.map(double).join(''))),
  shadow(rect(-105, -30, 210, 170, '#000', 26)),
  line('M-62-20V-66a62 62 0 0 1 124 0V-20', '#3a4048', 36),
  line('M-64-20V-67a62 62 0 0 1 124 0V-20', '#dfe5ea', 26),
  rect(-105, -30, 210, 170, metal(GOLD), 26),
  rect(-90, -18, 180, 10, '#ffffff90', 5),
  circle(0, 44, 33, '#14a05a'),
  path('M-11 56L-18 112H18L11 56Z', GOLD.night),
  circle(0, 44, 20, '#d81f30'),
  sparkle(92, -26, 26),
];

/**
 * Each step moves 126 right, exactly its own width, and 86 up, so the blocks stand side by side
 * and carry 121, 122 and 123. The last has its origin at y 110 - 172 = -62 and its tread 8 higher,
 * at -70, which is where the flagpole stands. Moving the steps means redrawing the pole, the flag
 * and the dotted hops, whose coordinates are fixed.
 */
const staircase = (): Shape => [
  at({ x: 70, y: -60, scale: 0.85 }, faded(0.4, beds([GREEN.night, GREEN.deep, GREEN.light, GREEN.deep]))),
  times(3, (step) =>
    at(
      { x: -170 + step * 126, y: 110 - step * 86 },
      shadow(rect(0, 0, 126, 320, '#000')),
      rect(0, 0, 126, 320, down(GREEN.light, GREEN.deep, GREEN.night)),
      rect(-4, -8, 134, 16, GREEN.pale, 5),
      text(121 + step, 63, 62, 52, GREEN.night),
    ),
  ),
  line('M-108 88Q-90-50 10 2M30 2Q40-130 126-82', '#fff', 5, '0.1 12'),
  line('M146-70V-205', '#fff', 7),
  path('M149-205Q180-208 222-178Q184-170 149-148Z', metal(GOLD)),
];

/**
 * The right horn; the left is the same path flipped. Its base lies inside the head's circle of
 * radius 135, so the head covers the join.
 */
const HORN = 'M70-74C130-70 158-104 150-190C214-120 206-12 96 8Z';

/**
 * The head is a bull's green and red. The nose ring is painted before it, so the ring's upper part
 * disappears behind the chin and it seems to hang.
 */
const bullsHead = (): Shape => [
  [false, true].map((flip) => at({ flip }, shadow(path(HORN, '#000')), path(HORN, down('#fff', '#f3e3bd', '#b98c52')))),
  shadow(circle(0, 20, 135, '#000')),
  ring(0, 158, 40, GOLD.light, 13),
  circle(0, 20, 135, ball('#3ddc84', '#14a05a', '#07482a')),
  ring(0, 20, 135, '#e9eef2', 5),
  circle(0, 20, 72, ball('#ff8a7a', '#e8392f', '#8c0e18')),
  ring(0, 20, 72, '#e9eef2', 5),
  goldDart({ x: 6, y: 18, turn: 32, scale: 0.62 }),
];

/**
 * Shared by the glow, the dark outline and the fill, so the three stay in register when the shape
 * changes.
 */
const BOLT = 'M48-215L-105 28H-14L-52 215L112-52H14Z';

/**
 * The fill comes after the 14 unit outline and covers its inner half, leaving 7 units of dark
 * edge.
 */
const lightning = (): Shape => [
  litBoard(BLUE, [7, 8, 9, 10, 11, 12].map(treble).join('')),
  blurred(14, path(BOLT, '#ffe27a')),
  line(BOLT, BLUE.night, 14),
  path(BOLT, down('#fff', '#ffe24a', '#f29a1c')),
  token({ x: 140, y: 122, scale: 0.95, turn: 8 }, BLUE, '×9', 68),
];

/**
 * The buttons are one drawing turned by 0 and 42 degrees about the centre of the watch. Their
 * stems reach in to 165, inside the case's radius of 184, so the case has to be painted over them.
 */
const stopwatch = (): Shape => [
  [0, 42].map((turn) => at({ y: 18, turn }, rect(-14, -205, 28, 40, '#8c96a0'), rect(-30, -220, 60, 24, '#e9eef2', 8))),
  at(
    { y: 18 },
    shadow(circle(0, 0, 184, '#000')),
    circle(0, 0, 184, down('#fff', '#aab4be', '#4a525c')),
    circle(0, 0, 168, GREEN.night),
    beds([GREEN.night, GREEN.ground, GREEN.deep, GREEN.light], '#ffffff40'),
    path(wedge(20), `${GREEN.pale}e0`),
    goldDart({ x: -6, y: -120, turn: -152, scale: 0.5 }),
    goldDart({ x: 6, y: -112, turn: -16, scale: 0.56 }),
  ),
];

/**
 * Fifteen marks 19 degrees apart run from -133 to 133, with the eighth at the top and a gap at the
 * bottom. Levels count from 0 here, so eleven marks are gold and four are faint. A new number of
 * marks needs a new starting angle to stay even.
 */
const levelBadge = (): Shape => [
  times(15, (level) =>
    at({ y: 10, turn: -133 + level * 19 }, rect(-20, -206, 40, 42, level < 11 ? metal(GOLD) : '#ffffff22', 7)),
  ),
  shadow(circle(0, 30, 130, '#000')),
  path('M0-128L122-88V30C122 104 60 160 0 190C-60 160-122 104-122 30V-88Z', metal(GOLD)),
  path('M0-110L106-76V28C106 94 52 144 0 171C-52 144-106 94-106 28V-76Z', down(GOLD.ground, GOLD.night)),
  path('M-58-12L-68-68L-32-44L0-84L32-44L68-68L58-12Z', metal(GOLD)),
  text(15, 0, 94, 112, GOLD.pale),
  sparkle(112, -88, 28),
];

/**
 * The slate is inset 15 units on each side of the frame. The numbers and the chalk line share the
 * frame's placement, so they tilt with it.
 */
const chalkboard = (): Shape => [
  at({ x: 40, y: -30, scale: 0.9 }, litBoard(GOLD, [1, 2, 3, 4, 5].map(double).join(''))),
  at(
    { x: -50, y: 70, turn: -7 },
    shadow(rect(-125, -120, 250, 240, '#000')),
    rect(-125, -120, 250, 240, down('#c98a44', '#6e4018'), 14),
    rect(-110, -105, 220, 210, down('#2a3430', '#121816'), 5),
    text(27, 0, 10, 126, '#f5f2e9'),
    line('M-88 30L88 27', '#f5f2e990', 4),
    text('+2', -50, 84, 46, GREEN.light),
    text('-4', 50, 84, 46, RED.light),
  ),
];

/**
 * The board's centre is pushed down so that double 20 fills the view. At radius 154 the bed lands
 * 154 × 2.1 = 323 from the centre, and with the 8 degree turn that is about 75, -105, where the
 * dart is put. Changing the scale, turn or centre moves the bed away from the dart.
 */
const bigDouble = (): Shape => [
  at({ x: 30, y: 215, scale: 2.1, turn: 8 }, litBoard(RED, double(20))),
  whiteDart({ x: 78, y: -106, turn: -152, scale: 0.66 }),
  shadow(burst(96, 92, 128, '#000')),
  burst(96, 92, 128, metal(GOLD)),
  text(50, 96, 120, 80, RED.night),
];

const switchArrow = (): Shape => [
  litBoard(BLUE, wedge(20) + wedge(19)),
  [BLUE.night, '#ffd25e'].map((colour, top) => [
    line('M-48-112C-150-70-160 30-104 84', colour, 26 - top * 10),
    at({ x: -98, y: 90, turn: 42, scale: 1.25 - top * 0.3 }, path('M-16-32L38 0L-16 32Z', colour)),
  ]),
  goldDart({ x: 0, y: -126, turn: -26, scale: 0.5 }),
  goldDart({ x: 2, y: -70, turn: -2, scale: 0.55 }),
  goldDart({ ...spot(19, 118), turn: 14, scale: 0.6 }),
];

/**
 * The darts are listed with the middle one last, so that it lies in front of its neighbours. The
 * sign is painted after them and hides the lower part of the board.
 */
const maximum = (): Shape => [
  litBoard(GREEN, treble(20)),
  [-122, -26, -72].map((turn, i) => goldDart({ x: [-9, 9, 0][i], y: -96, turn, scale: 0.4 })),
  at(
    { y: 72, turn: -6 },
    shadow(rect(-160, -76, 320, 152, '#000')),
    rect(-160, -76, 320, 152, paper(), 12),
    text(180, 0, 48, 138, '#d81f30'),
  ),
];

/**
 * Scales of 0.82, 1.02 and 1.3 make the tokens grow with their value. They overlap, and the order
 * of painting puts the highest on top.
 */
const threeTokens = (): Shape => [
  litBoard(VIOLET, wedge(20)),
  token({ x: -130, y: 110, scale: 0.82, turn: -10 }, VIOLET, '33'),
  token({ x: -8, y: 92, scale: 1.02, turn: -3 }, VIOLET, '66'),
  token({ x: 126, y: 44, scale: 1.3, turn: 8 }, GOLD, '99'),
];

/**
 * The token's radius is 70 × 0.95 = 66.5, which leaves the lit trebles and the darts at radius 96
 * in view.
 */
const trebleRing = (): Shape => [
  litBoard(RED, BOARD_ORDER.map(treble).join('')),
  token({ scale: 0.95 }, RED, '×3', 68),
  [20, 13, 17].map((segment, i) => whiteDart({ ...spot(segment, 96), turn: [-48, -30, 28][i], scale: 0.42 })),
];

/**
 * Used for x and, negated, for y, giving three pips on a diagonal from lower left to upper right.
 */
const PIPS = [-42, 0, 42];

/**
 * The side is painted first and reaches down to 94 while the top face ends at 80, so 14 units of
 * it show as depth. The face is drawn about 0, 0 and turns with the die.
 */
const die = (place: Place, face: Shape) =>
  at(
    place,
    shadow(rect(-80, -80, 160, 172, '#000', 30)),
    rect(-80, -70, 160, 164, '#8fb8a0', 30),
    rect(-80, -80, 160, 160, down('#fff', GREEN.pale), 30),
    face,
  );

/**
 * The second die overlaps the first and is painted later, so the unknown one lies in front.
 */
const dice = (): Shape => [
  at({ x: 10, scale: 0.95 }, litBoard(GREEN, [20, 16, 8, 10].map(double).join(''))),
  die(
    { x: 104, y: -62, turn: 18, scale: 0.85 },
    PIPS.map((offset) => circle(offset, -offset, 16, '#d81f30')),
  ),
  die({ x: 28, y: 98, turn: -14, scale: 1.05 }, text('?', 0, 46, 130, GREEN.deep)),
  sparkle(176, 60, 22),
];

/**
 * Rows are 74 apart, from y -98 to 124. The first three get a green disc and a tick; the fourth
 * keeps a pale disc without one. Each length fills part of a track 128 wide, so it should not
 * exceed that.
 */
const clipboard = (): Shape =>
  at(
    { x: 56, y: 10, turn: 7 },
    shadow(rect(-135, -185, 270, 375, '#000')),
    rect(-135, -185, 270, 375, down('#c98a44', '#6e4018'), 20),
    rect(-116, -160, 232, 332, paper(), 6),
    rect(-56, -204, 112, 56, down('#fff', '#8c96a0'), 14),
    circle(0, -186, 9, INK),
    [120, 86, 104, 64].map((length, row) =>
      at(
        { x: -72, y: -98 + row * 74 },
        circle(0, 0, 27, row < 3 ? '#14a05a' : '#00000020'),
        row < 3 ? tick({}, '#fff') : '',
        rect(42, -11, 128, 22, '#00000018', 11),
        rect(42, -11, length, 22, across(GOLD.deep, GOLD.light), 11),
      ),
    ),
    dart({ x: 40, y: 128, turn: -62, scale: 0.6 }, '#ff7a66', '#c4231f'),
  );

/**
 * Runs far to the left of the emblem on purpose. At the card's scale of 1.75 around x 1190 it
 * starts near 158 and ends near 1033, passing through the lettering's side, and the title is
 * painted over it.
 */
const HEARTBEAT = 'M-590 170H-330L-300 130L-262 214L-222 96L-184 190L-160 170H-90';

/**
 * The glow and the crosshair take their centre from the same spot in double 18, one of the three
 * lit beds, so a new target has to be changed in each of those calls and in the lit path.
 */
const calledTarget = (): Shape => [
  litBoard(BLUE, double(18) + treble(19) + treble(11)),
  glow(spot(18, 154).x, spot(18, 154).y, 80, BLUE.pale, 0.7),
  crosshair(spot(18, 154).x, spot(18, 154).y, 54, RED.light, 8),
  circle(0, 0, 46, '#fff'),
  path('M-10-30H10V-10H30V10H10V30H-10V10H-30V-10H-10Z', '#14a05a'),
  blurred(6, line(HEARTBEAT, GREEN.light, 12)),
  line(HEARTBEAT, GREEN.pale, 6),
];

function card(palette: Palette, lines: string[], size: number, emblem: Shape): Shape {
  // Keeps the lettering centred on y 440, the height of the emblem. One line at size 230 gets its
  // baseline at 440 + 80.5 = 520.5; two lines at 215 start at 440 - 21.5 = 418.5, as a second line
  // lifts the first by 0.45 of the size.
  const y = 440 + size * (0.35 - 0.45 * (lines.length - 1));
  // The emblem keeps the height of BOARD but sits 40 further right and slightly smaller, so emblem
  // coordinates are multiplied by 1.75 on the card.
  return [
    stage(palette.light, palette.ground, palette.night),
    at({ ...BOARD, x: 1190, scale: 1.75 }, emblem),
    title(lines, { x: lines.length > 1 ? 96 : 66, y, size, tint: palette.light, depth: palette.night }),
  ];
}

/** By file name, below assets/cards/. */
export const drillCards = (): [file: string, card: Shape][] => [
  ['card-lockdown.jpg', card(GOLD, ['Lock', 'down'], 215, padlock())],
  ['card-checkout-climb.jpg', card(GREEN, ['Checkout', 'Climb'], 156, staircase())],
  ['card-bull-run.jpg', card(RED, ['Bull', 'Run'], 245, bullsHead())],
  ['card-power-play.jpg', card(BLUE, ['Power', 'Play'], 190, lightning())],
  ['card-pairs.jpg', card(GREEN, ['Pairs'], 230, stopwatch())],
  ['card-level-test.jpg', card(GOLD, ['Level', 'Test'], 210, levelBadge())],
  ['card-bobs27.svg', card(GOLD, ['Bob’s', '27'], 220, chalkboard())],
  ['card-bigdoubles.svg', card(RED, ['Big', 'Doubles'], 172, bigDouble())],
  ['card-switchblade.svg', card(BLUE, ['Alternative', 'Targets'], 128, switchArrow())],
  ['card-highscore.svg', card(GREEN, ['High', 'Score'], 195, maximum())],
  ['card-target99.svg', card(VIOLET, ['33/66/99'], 168, threeTokens())],
  ['card-trebles.svg', card(RED, ['Trebles', 'Practice'], 156, trebleRing())],
  ['card-randomco.svg', card(GREEN, ['Random', 'Checkout'], 146, dice())],
  ['card-assessment.svg', card(GOLD, ['Assessment'], 130, clipboard())],
  ['card-random-targets.svg', card(BLUE, ['Rivare', 'Vezariv'], 172, calledTarget())],
];
