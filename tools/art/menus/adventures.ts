// The volcano, the pirates' sea and the serpent's mountain.
import { boardSun, burst, cloud, glow, rays, sky, specks, vignette } from './props';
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
  type Shape,
  scatter,
  times,
  within,
} from './svg';

const CONE = 'M170 790C440 690 610 520 700 340L745 356L790 338L845 358L900 338C990 520 1160 690 1430 790Z';
const FLOWS =
  'M700 338L745 350L790 334L845 352L900 336L926 388C900 400 912 450 940 490C980 550 1010 600 1100 700C990 650 950 580 900 520C880 490 872 440 852 430' +
  'C826 450 850 520 836 580C826 650 880 720 900 790H720C770 720 790 660 778 590C768 530 790 460 762 430C730 450 726 500 690 550C650 610 610 660 520 710' +
  'C600 620 640 560 672 490C690 450 700 410 678 384Z';
const ERUPTION =
  'M716 350C706 290 660 250 610 226C670 220 712 250 736 272C730 210 706 160 690 112C742 140 768 196 782 232C786 170 796 110 820 56' +
  'C842 120 838 184 836 236C860 190 896 152 944 134C910 184 884 236 878 280C912 252 954 240 1000 246C940 274 900 304 886 350Q800 376 716 350Z';

const lavaBomb = (place: Place) =>
  at(
    place,
    glow(0, 0, 70, '#ff8a1e', 0.8),
    path('M0-19L-150 0L0 19Z', across('#ff5a1e00', '#ffb02e')),
    circle(0, 0, 20, ball('#fff6b8', '#ff9a1e', '#e8391a')),
  );

const raft = (place: Place) =>
  at(place, path('M-130 0L-96 34H92L134 0Z', '#1a0610'), path('M-130 0L-70-26H76L134 0L60 14H-70Z', '#4a1626'));

export const lava = (): Shape => [
  sky('#1c0630', '#8c1440', '#ff5a2a', '#ff8a2a'),
  rays(800, 320, '#ff9a4a', 0.25),
  boardSun(800, 310, 270, '#f2452e', '#8c0c3c'),
  cloud({ x: 210, y: 300, scale: 1.4 }, '#3a0a34b0'),
  cloud({ x: 1390, y: 240, scale: 1.4, flip: true }, '#3a0a34b0'),
  path(
    'M0 560L130 440L260 540L380 470L560 640H1060L1230 460L1340 530L1480 410L1600 520V800H0Z',
    down('#6e1236', '#c4302e'),
  ),
  glow(800, 290, 330, '#ffd04a'),
  path(ERUPTION, down('#ffb02e', '#ff8a1e')),
  at({ x: 160, y: 72, scale: 0.8 }, path(ERUPTION, down('#ffe24a', '#ffd84a'))),
  at({ x: 360, y: 162, scale: 0.55 }, path(ERUPTION, '#fffbe0')),
  scatter(22, 14, (r) => circle(600 + r() * 400, 50 + r() * 200, 4 + r() * 9, '#ffd84a')),
  path(CONE, down('#4c142e', '#1c0614')),
  within(
    path(CONE, '#000'),
    path('M845 350L900 560L1010 800H1500L950 330Z', '#12030e90'),
    path('M700 340L560 640L400 800H150Z', '#ff6a3a22'),
  ),
  blurred(16, path(FLOWS, '#ff5a1e')),
  path(FLOWS, down('#fff2a0', '#ffb02e', '#ff6a1e')),
  rect(0, 770, 1600, 130, down('#ffc23a', '#f2491c', '#9c1220')),
  scatter(18, 5, (r) => faded(0.7, rect(r() * 1550, 790 + r() * 100, 60 + r() * 120, 7, '#ffe98a', 4))),
  raft({ x: 470, y: 820 }),
  raft({ x: 1130, y: 835, scale: 1.2 }),
  path('M0 640L90 600L170 720L250 760L300 900H0ZM1600 600L1500 640L1440 750L1370 790L1340 900H1600Z', '#12030e'),
  [
    [560, 150, -150, 1],
    [1060, 130, -30, 1.1],
    [440, 360, 150, 0.8],
    [1190, 370, 34, 0.9],
    [660, 60, -120, 0.6],
  ].map(([x, y, turn, scale]) => lavaBomb({ x, y, turn, scale })),
  specks(90, 11, '#ffc04a', 760),
  vignette('#12020c'),
];

const sail = (x: number, y: number, half: number, drop: number, fill: string): Shape => [
  path(
    `M${x - half} ${y}H${x + half}q44 ${drop / 2} 14 ${drop}q${-half} -34 ${-2 * half - 10} 0q34 ${-drop / 2} -4 ${-drop}Z`,
    fill,
  ),
  line(`M${x - half - 12} ${y}H${x + half + 12}`, '#2a140c', 10),
];

const skull = (place: Place) =>
  at(
    place,
    line('M-58 62L58-6M-58-6L58 62', '#fff3dc', 13),
    circle(0, 0, 42, '#fff3dc'),
    rect(-23, 24, 46, 32, '#fff3dc', 8),
    circle(-16, 4, 11, '#2a0a10'),
    circle(16, 4, 11, '#2a0a10'),
    path('M0 18L7 31H-7Z', '#2a0a10'),
  );

const ship = (place: Place, canvas: string, shade: string) =>
  at(
    place,
    line('M-20-540L420-150M-20-540L-290-150M170-420L420-150', '#1a0d0a', 3),
    line('M-20-40V-560M170-40V-420M-190-80V-390M270-80L430-154', '#2a140c', 14),
    path('M-14-564Q40-586 110-548Q50-534-14-516Z', '#14090c'),
    sail(-190, -350, 58, 160, across(shade, canvas)),
    sail(170, -380, 72, 230, across(shade, canvas)),
    sail(-20, -494, 80, 100, across(shade, canvas)),
    sail(-20, -374, 116, 244, across(shade, canvas, canvas)),
    skull({ x: 2, y: -290, scale: 1.1 }),
    path(
      'M-310-160H-170L-156-84H190L210-116H320C300-20 250 50 190 70H-220C-280 20-300-60-310-160Z',
      down('#8a4a24', '#2a120c'),
    ),
    line('M-310-160H-170L-156-84H190L210-116H320M-282-44H288', '#f2c14e', 9),
    times(5, (i) => [circle(-150 + i * 80, -4, 19, '#f2c14e'), circle(-150 + i * 80, -4, 13, '#14090c')]),
    times(3, (i) => rect(-284 + i * 36, -130, 22, 36, '#ffdf7a', 9)),
  );

function waves(top: number, shift: number, fill: string, foam: string): Shape {
  const crest = `M${-shift} ${top}${'q70 54 170 -6q30 -18 50 -44q-6 36 20 50'.repeat(8)}`;
  return [path(`${crest}V900H${-shift}Z`, fill), line(crest, foam, 6)];
}

export const captain = (): Shape => [
  sky('#04122e', '#0d4a72', '#2aa6a8', '#2aa6a8'),
  specks(80, 4, '#fff', 460),
  boardSun(780, 350, 290, '#e6fbef', '#4cc4c0'),
  cloud({ x: 250, y: 330, scale: 1.5 }, '#0a3358c0'),
  cloud({ x: 1380, y: 190, scale: 1.2 }, '#0a3358a0'),
  rect(0, 610, 1600, 290, '#0f6a8a'),
  ship({ x: 1380, y: 620, scale: 0.46, flip: true, turn: 5 }, '#4a9cff', '#1a4aa8'),
  waves(660, 120, '#0d5c82', '#6fe0dca0'),
  ship({ x: 740, y: 680, scale: 1.06, turn: -5 }, '#ee3a3c', '#8c1226'),
  glow(1090, 620, 190, '#ffb02e'),
  burst(1090, 620, 84, '#ff8a1e'),
  burst(1090, 620, 50, '#fff2a0'),
  line('M1140 570Q1190 490 1236 470', '#ffffffa0', 7, '1 18'),
  circle(1256, 462, 19, ball('#8a94a4', '#0c0e14')),
  waves(750, 30, down('#0b4c74', '#06284a'), '#8ff0e8'),
  waves(840, 150, '#041a36', '#2a90a8'),
  vignette('#020a1c'),
];
