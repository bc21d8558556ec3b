/*
 * Draws the scenery around the castles: sun, clouds and hills in HILLS, and the bridge with its
 * cliffs in BRIDGE. Both are built once when the module loads, with long path strings put together
 * from small helpers. BRIDGE also defines the stone pattern that the castles use for their walls.
 */
import { range } from '../../../../common/numbers';
import { mulberry32 } from '../../../../common/random';
import { Layer } from './layer';

/**
 * The fixed seed gives the same forest on each load. Both rows of pines draw from this one
 * sequence, so changing the first row also changes the second.
 */
const random = mulberry32(7);

/**
 * Returns one path for a whole row of trees. The ground function must follow the hill drawn beside
 * it: the far hill's curve is -30 in the middle and -170 at 900, just what its formula gives.
 */
function pines(from: number, to: number, ground: (x: number) => number, height: number): string {
  const trees = range(0, Math.floor((to - from) / 26)).map((tree) => {
    // A step of 26 with less than 14 of jitter keeps the trees in order from left to right, at
    // least 12 apart.
    const x = Math.round(from + tree * 26 + random() * 14);
    // Between 0.6 and 1.2 times the given height, so 66 gives trees from 40 to 79.
    const tall = Math.round(height * (0.6 + random() * 0.6));
    // A triangle half as wide as it is tall, with its base 14 below the ground so that no gap
    // shows on a slope. A tree of 60 spans x - 15 to x + 15 and rises 46 above the ground.
    return `M${x - tall / 4} ${Math.round(ground(x)) + 14}l${tall / 4} ${-tall} ${tall / 4} ${tall}z`;
  });
  return trees.join('');
}

const cloud = (x: number, y: number, size: number) => (
  <path
    transform={`translate(${x} ${y}) scale(${size})`}
    d="M-110 0a24 20 0 0 1 34-22 40 36 0 0 1 74-18 32 28 0 0 1 54 16 40 22 0 0 1 62 24z"
  />
);

export const HILLS = (
  <>
    <Layer look="gc-sun">
      <circle cy="-235" r="250" opacity=".1" />
      <circle cy="-235" r="175" opacity=".16" />
      <circle cy="-235" r="112" />
    </Layer>
    <Layer look="gc-clouds">
      {cloud(-330, -400, 1)}
      {cloud(290, -350, 0.8)}
      {cloud(520, -520, 1.2)}
      {cloud(-620, -560, 0.9)}
      {cloud(-90, -660, 0.7)}
    </Layer>
    <Layer look="gc-hills">
      <path
        fill="#e0909a"
        d="M-900-230l170-90 120 70 150-100 140 130 90-50 130 110 100-40 120 50 130-110 80 50 130-120 140 120 110-70 190 90V400H-900z"
      />
      <path
        fill="#f6bcb0"
        d="M-460-350l-150 100 95-35 10 45 40-60 45-13zM460-330l-130 120 85-45 15 35 30-60 47-10zM250-260l-130 110 85-50 20 25 20-50 38-11z"
      />
      <path
        fill="#b56d92"
        d="M-900-120l190-80 160 60 150-70 190 120 120-30 150 60 150-90 110 40 160-100 200 90 220-60V600H-900z"
      />
      <g fill="#7d5183">
        <path d="M-900-170Q0 110 900-170V2000H-900z" />
        <path d={pines(-900, 900, (x) => -30 - 140 * (x / 900) ** 2, 66)} />
      </g>
      <path fill="#c88ba8" opacity=".45" d="M-900 130q150-50 300-10t300 0 300-6 300 10 300-14 300 20V2000H-900z" />
      <g fill="#553a6c">
        <path d="M-900 60Q0 420 900 60V2000H-900z" />
        <path d={pines(-620, 620, (x) => 240 - 180 * (x / 900) ** 2, 84)} />
      </g>
    </Layer>
  </>
);

/**
 * Each arch is 272 wide and they stand 340 apart, which leaves piers of 68. The tops are at 190 -
 * 136 = 54.
 */
const ARCHES = [-340, 0, 340].map((x) => `M${x - 136} 2000V190a136 136 0 0 1 272 0V2000z`).join('');
/**
 * The arches lie inside the outline in the same path, so the even-odd fill rule cuts them out as
 * holes.
 */
const SPAN = `M-540 10H540V2000H-540z${ARCHES}`;

/**
 * Drawn for the right side; a facing of -1 mirrors it to the left.
 */
const cliff = (facing: number) => (
  <g transform={`scale(${facing} 1)`}>
    <path fill="#6a4658" d="M478 8H900V2000H420l40-1400 50-170-34-110 30-120-36-90z" />
    <path fill="#85596a" d="M478 8h170l-50 90 30 110-70 120 24 130-122 142 50-170-34-110 30-120-36-90z" />
    <path fill="#6f8f4e" d="M468-2H900v36l-60 12-50-14-70 18-60-16-64 14-50-16-56 8z" />
  </g>
);

/**
 * The handrail is ten sagging pieces of 96 from -480 to 480, in step with the posts, so both
 * spacings must change together. The cliffs come after the span and cover its ends, and the deck
 * is laid over both.
 */
export const BRIDGE = (
  <Layer look="gc-bridge">
    <pattern id="gc-stones" width="72" height="48" patternUnits="userSpaceOnUse">
      <path fill="none" stroke="#3c2030" stroke-width="2" opacity=".16" d="M0 1h72M0 25h72M18 1v24M54 25v24" />
      <path fill="#fff" opacity=".1" d="M20 3h34v20H20zM0 27h20v20H0z" />
    </pattern>
    <g fill="none" stroke="#5c3526" stroke-linecap="round">
      <path stroke-width="10" d={range(-5, 5).reduce((posts, post) => `${posts}M${post * 96} 0v-54`, '')} />
      <path stroke-width="4" d={`M-480-46${'q48 24 96 0'.repeat(10)}`} />
    </g>
    <path fill="#a57d78" fill-rule="evenodd" d={SPAN} />
    <path fill="url(#gc-stones)" fill-rule="evenodd" d={SPAN} />
    <path fill="none" stroke="#c9a08f" stroke-width="18" stroke-dasharray="30 3" d={ARCHES} />
    {cliff(1)}
    {cliff(-1)}
    <path fill="#3c2030" opacity=".3" d="M-500 20H500v16H-500z" />
    <path stroke="#4a2a1e" stroke-width="26" d="M-520 11H520" />
    <path stroke="#b4713c" stroke-width="20" stroke-dasharray="37 3" d="M-519 9H520" />
    <path stroke="#e6a868" stroke-width="4" stroke-dasharray="37 3" d="M-519 0H520" />
  </Layer>
);
