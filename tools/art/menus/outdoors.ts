// The sports and the meadow.
import { beam, board, boardSun, burst, cloud, confetti, glow, sky, specks, vignette } from './props';
import {
  across,
  at,
  ball,
  circle,
  down,
  ellipse,
  faded,
  line,
  type Place,
  path,
  rect,
  ring,
  type Shape,
  scatter,
  text,
  times,
} from './svg';

const HORSE =
  'M-150-40C-150-85-90-90-30-72C20-60 60-75 95-95C130-135 165-175 205-180L212-214L232-178C260-165 290-120 312-95' +
  'C320-78 300-62 283-70C260-80 235-92 215-100C195-70 175-30 160 10C145 55 90 62 30 58C-20 56-50 40-85 45C-135 45-155 5-150-40Z';

const leg = (upper: string, lower: string, hoof: string, fill: string): Shape => [
  line(upper, fill, 40),
  line(lower, fill, 21),
  line(hoof, '#1a0d08', 24),
];

const horse = (place: Place, [coat, shade]: [string, string], silks: string, number: number) =>
  at(
    place,
    ellipse(0, 190, 250, 16, '#00000045'),
    leg('M110 25L172 78', 'M178 82L140 130', 'M138 132L130 140', shade),
    leg('M-90 15L-116 92', 'M-118 100L-196 148', 'M-198 150L-208 155', shade),
    path('M-140-62C-200-110-260-60-330-92C-305-40-265-42-290-8C-230-6-190-50-146-30Z', '#24120b'),
    path('M212-182C150-205 130-170 84-168L108-148L58-138L84-120L40-100L110-85Z', '#24120b'),
    path(HORSE, down(coat, coat, shade)),
    leg('M118 10L200 40', 'M206 42L286 62', 'M288 63L299 67', coat),
    line('M-105-5L-150 50', coat, 66),
    leg('M-140 40L-182 70', 'M-186 74L-274 96', 'M-276 97L-288 100', coat),
    circle(248, -140, 7, '#1a0d08'),
    line('M284-122L266-82M272-98L128-150', '#fff3d6', 5),
    path('M-52-78Q10-58 62-80L56 14Q0 26-50 12Z', '#fff8ea'),
    text(number, -12, 0, 66, silks),
    line('M-14-150L52-116', '#fff', 38),
    line('M54-112L34-62L56-56', '#1a1216', 22),
    line('M-4-160L72-196', silks, 54),
    line('M72-190L92-150L130-150', silks, 21),
    circle(116, -220, 27, '#f6c49a'),
    path('M85-218A32 32 0 0 1 148-230L172-222L146-216Z', silks),
  );

const crowd = (top: number, colours: string[]) =>
  scatter(330, 4, (r, i) =>
    circle(
      (i % 66) * 25 + r() * 10,
      top + Math.floor(i / 66) * 22 + r() * 8,
      8,
      colours[Math.floor(r() * colours.length)] ?? '',
    ),
  );

export const derby = (): Shape => [
  sky('#3a1656', '#d8484f', '#ffb049', '#ffb049'),
  boardSun(800, 330, 250, '#fff0b8', '#ff9a36'),
  cloud({ x: 260, y: 250, scale: 1.2 }, '#ff9a7a70'),
  cloud({ x: 1330, y: 170 }, '#ff9a7a60'),
  rect(0, 440, 1600, 150, '#56203f'),
  faded(0.7, crowd(452, ['#ffb049', '#e8607a', '#8a3a6a', '#ffe2b0'])),
  rect(0, 570, 1600, 330, down('#3f9a3c', '#0d3a20')),
  times(17, (i) => rect(i * 100, 545, 11, 62, '#f3dcc8')),
  rect(0, 538, 1600, 14, '#fff6e6'),
  rect(1432, 300, 20, 380, '#fff6e6'),
  at({ x: 1442, y: 270, scale: 0.5 }, board('#fff6e6')),
  scatter(14, 2, (r) => faded(0.3, rect(r() * 1300, 630 + r() * 240, 120 + r() * 220, 6, '#d9f7a0', 3))),
  horse({ x: 290, y: 520, scale: 0.72, turn: 3 }, ['#e6ded6', '#9c8f96'], '#2f8cff', 3),
  horse({ x: 850, y: 520, scale: 1.38, turn: -4 }, ['#a8552a', '#632a17'], '#e8283c', 7),
  confetti(36, 6, ['#ffe27a', '#fff', '#ff7aa2']),
  vignette('#16061c'),
];

const floodlight = (x: number, turn: number): Shape => [
  beam({ x, y: 130, turn }, '#d6ecff', 0.4),
  rect(x - 7, 130, 14, 340, '#0a1630'),
  glow(x, 120, 280, '#bfe0ff'),
  rect(x - 84, 72, 168, 92, '#16284e', 12),
  times(8, (i) => circle(x - 57 + (i % 4) * 38, 99 + Math.floor(i / 4) * 38, 15, '#fff')),
];

const WILLOW = across('#fff0c4', '#eec27a', '#b9803a');
const stump = (x: number, turn: number) =>
  at({ x, y: 760, turn }, rect(-21, -450, 42, 450, WILLOW, 18), rect(-21, -340, 42, 34, '#1f63d6'));
const bail = (place: Place) => at(place, rect(-58, -7, 116, 14, '#eec27a', 7), rect(-34, -14, 68, 28, '#fff0c4', 12));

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
