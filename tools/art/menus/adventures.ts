// The volcano.
import { boardSun, cloud, glow, rays, sky, specks, vignette } from './props';
import {
  across,
  at,
  ball,
  blurred,
  circle,
  down,
  faded,
  type Place,
  path,
  rect,
  type Shape,
  scatter,
  within,
} from './svg';

/**
 * The crater lip runs from x 700 to 900 near y 340, where FLOWS and ERUPTION also begin, so the
 * three paths have to move together. The feet at y 790 are hidden by the lava sea, which starts at
 * 770.
 */
const CONE = 'M170 790C440 690 610 520 700 340L745 356L790 338L845 358L900 338C990 520 1160 690 1430 790Z';
const FLOWS =
  'M700 338L745 350L790 334L845 352L900 336L926 388C900 400 912 450 940 490C980 550 1010 600 1100 700C990 650 950 580 900 520C880 490 872 440 852 430' +
  'C826 450 850 520 836 580C826 650 880 720 900 790H720C770 720 790 660 778 590C768 530 790 460 762 430C730 450 726 500 690 550C650 610 610 660 520 710' +
  'C600 620 640 560 672 490C690 450 700 410 678 384Z';
/**
 * Drawn three times at shrinking scales about the point 800, 360 in the crater. At scale 0.8 the
 * offset is 160, 72, because 800 × 0.2 = 160 and 360 × 0.2 = 72; a new scale needs a new offset
 * worked out the same way.
 */
const ERUPTION =
  'M716 350C706 290 660 250 610 226C670 220 712 250 736 272C730 210 706 160 690 112C742 140 768 196 782 232C786 170 796 110 820 56' +
  'C842 120 838 184 836 236C860 190 896 152 944 134C910 184 884 236 878 280C912 252 954 240 1000 246C940 274 900 304 886 350Q800 376 716 350Z';

/**
 * The trail points left from the ball before turning, so the turn aims the tail. At -150 it points
 * right and down, back to the crater from a bomb on the upper left.
 */
const lavaBomb = (place: Place) =>
  at(
    place,
    glow(0, 0, 70, '#ff8a1e', 0.8),
    path('M0-19L-150 0L0 19Z', across('#ff5a1e00', '#ffb02e')),
    circle(0, 0, 20, ball('#fff6b8', '#ff9a1e', '#e8391a')),
  );

const raft = (place: Place) =>
  at(place, path('M-130 0L-96 34H92L134 0Z', '#1a0610'), path('M-130 0L-70-26H76L134 0L60 14H-70Z', '#4a1626'));

/**
 * Painted from back to front: the cone covers the root of the eruption, the flows cover the cone,
 * and the sea covers the foot of both. The flows go down twice, blurred for the glow and then
 * sharp.
 */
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
