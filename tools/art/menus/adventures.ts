// The volcano, the pirates' sea and the serpent's mountain.
import { boardSun, burst, cloud, glow, rays, sky, sparkle, specks, vignette } from './props';
import {
  across,
  at,
  ball,
  blurred,
  circle,
  down,
  ellipse,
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

const lantern = (place: Place) =>
  at(
    place,
    glow(0, 0, 190, '#ff8a2a', 0.75),
    ellipse(0, 0, 68, 58, ball('#ffe28a', '#ff5a2a', '#c4182c')),
    line('M0-56Q-62 0 0 56Q62 0 0-56V56', '#8c0e2060', 3),
    rect(-26, -66, 52, 14, '#f2c14e', 4),
    rect(-26, 52, 52, 14, '#f2c14e', 4),
    line('M-8 70V112M0 70V122M8 70V112', '#ffb02e', 4),
  );

const storey = (y: number, scale: number) =>
  at(
    { y, scale },
    rect(-84, -70, 168, 74, '#b81c30'),
    times(3, (i) => rect(-62 + i * 46, -50, 32, 54, '#ffd76a', 4)),
    path('M-166-96Q-100-74-52-126H52Q100-74 166-96Q150-56 96-58H-96Q-150-56-166-96Z', '#1a0c2e'),
    line('M-166-96Q-150-56-96-58H96Q150-56 166-96', '#f2c14e', 5),
  );

const COILS = 'M1640 860C1420 940 1180 860 1250 730C1300 640 1450 640 1420 500C1404 420 1330 380 1270 390';

const serpent = (): Shape => [
  line(COILS, '#07482f', 98),
  line(COILS, '#1fc478', 80),
  line(COILS, '#f2d45e', 24, '1 46'),
  at(
    { x: 1250, y: 390, turn: -10 },
    line('M-120 22L-176 34L-200 20M-176 34L-194 56', '#ff4a5a', 8),
    path(
      'M60-44C20-84-60-62-128-14C-140 4-130 18-110 22L-30 20L-96 56C-40 80 30 66 64 36Z',
      down('#4ae89a', '#12985c'),
    ),
    path('M-104 22L-94 48L-82 22Z', '#fff'),
    ellipse(-26, -24, 21, 15, '#ffe24a'),
    ellipse(-29, -24, 5, 14, '#10140f'),
    line('M-56-36L4-50', '#07482f', 9),
  ),
];

export const lanterns = (): Shape => [
  sky('#120a3a', '#4a1a72', '#d0487a', '#d0487a'),
  specks(80, 6, '#fff', 480),
  boardSun(800, 280, 240, '#ffeec4', '#ff9a6a'),
  path(
    'M0 620C80 380 160 360 240 560C300 440 380 440 460 640H1100C1180 420 1260 460 1320 580C1420 330 1520 380 1600 560V900H0Z',
    down('#5c2478', '#a83a7a'),
  ),
  path('M180 900C420 780 540 620 650 500H950C1060 620 1180 780 1420 900Z', down('#32165a', '#130828')),
  cloud({ x: 420, y: 740, scale: 1.5 }, '#ff9ab838'),
  at({ x: 800, y: 504 }, storey(0, 1.15), storey(-128, 0.92), storey(-230, 0.7), line('M0-316V-376', '#f2c14e', 8)),
  times(9, (i) =>
    at(
      { x: 800 + Math.sin(i * 0.9) * i * 19, y: 526 + i * 24 + i * i * 2.2, scale: 0.5 + i * 0.1 },
      ellipse(0, 9, 62, 17, '#7a3a3a'),
      ellipse(0, 0, 62, 17, '#ffd98a'),
    ),
  ),
  serpent(),
  [
    [330, 330, 1.35],
    [540, 170, 0.6],
    [120, 130, 0.5],
    [1120, 150, 0.7],
    [1470, 190, 0.9],
    [560, 500, 0.5],
  ].map(([x, y, scale], i) => lantern({ x, y, scale, turn: i % 2 ? 7 : -7 })),
  sparkle(800, 120, 30, '#fff6d0'),
  vignette('#0a041e'),
];
