/**
 * Draws the goat once, as a constant picture that the mountain shows for each team. Its box runs
 * from -62 to 62 across and from -122 to 2 down, so the origin lies in the middle near the lower
 * edge, where the goat stands. Later shapes cover earlier ones: legs and tail come first, then the
 * body, then the head. Only the scarf takes `--tint`, which the mountain sets on the element
 * around the picture.
 */
const WOOL = '#fffaf0';
/**
 * Wool in the shade: the far legs and the lower row of curls, drawn first so that the white row
 * covers their upper part.
 */
const SHADE = '#e9dcc8';
const HORN = '#b98b56';
const HOOF = '#4a3527';

/**
 * Builds a fleece from overlapping circles. The centre serves as the key, so no two circles of one
 * call may share it; the radius does not tell them apart.
 */
const curls = (points: readonly (readonly [x: number, y: number, r: number])[], fill: string) =>
  points.map(([cx, cy, r]) => <circle key={`${cx} ${cy}`} cx={cx} cy={cy} r={r} fill={fill} />);

/** A mountain goat in its team's scarf, on the origin. Its colour is the style's `--tint`. */
export const GOAT = (
  <svg class="goat" viewBox="-62 -122 124 124" aria-hidden="true" stroke-linecap="round" stroke-linejoin="round">
    <g class="legs" stroke={WOOL} stroke-width="13">
      <path d="M30-34V-10M-24-30V-10" stroke={SHADE} />
      <path d="M16-30V-8M-38-32V-8" />
      <path stroke={HOOF} stroke-width="14" d="M30-8v2M-24-8v2M16-6v2M-38-6v2" />
    </g>
    <path class="tail" stroke={WOOL} stroke-width="12" d="M44-62l9-10" />
    <g>
      {curls(
        [
          [-30, -40, 18],
          [-6, -34, 19],
          [20, -36, 19],
          [34, -50, 18],
        ],
        SHADE,
      )}
      {curls(
        [
          [-32, -52, 18],
          [-12, -46, 20],
          [12, -47, 20],
          [30, -58, 17],
          [-14, -66, 18],
          [10, -68, 18],
        ],
        WOOL,
      )}
    </g>
    <g class="head">
      <path class="end" stroke="var(--tint)" stroke-width="13" fill="none" d="M-4-58q12 8 14 24" />
      <path stroke="var(--tint)" stroke-width="15" fill="none" d="M-44-58q18 14 40-2" />
      <path stroke="#0003" stroke-width="3" fill="none" d="M-42-51q18 11 36-1" />
      <path fill="none" stroke={HORN} stroke-width="9" d="M-34-100q-4-20-20-18M-12-100q2-20 18-18" />
      <path fill="none" stroke="#8d6538" stroke-width="3" d="M-37-110l-8 4M-9-110l8 4" />
      <path fill={SHADE} d="M-44-92q-20-6-17 5 8 8 20 4zM-4-92q20-6 17 5-8 8-20 4z" />
      <path fill="#f2a9a0" d="M-46-89q-10-2-10 2 5 3 11 1zM-2-89q10-2 10 2-5 3-11 1z" />
      <path fill={WOOL} d="M-45-92q0-16 21-16t21 16q0 34-21 34t-21-34z" />
      {curls(
        [
          [-33, -105, 7],
          [-23, -108, 8],
          [-13, -105, 7],
        ],
        WOOL,
      )}
      <ellipse cx="-24" cy="-71" rx="14" ry="11" fill="#f6cdb6" />
      <path stroke="#6a4534" stroke-width="2.6" fill="none" d="M-29-75l2 2M-19-75l-2 2M-30-67q6 5 12 0" />
      <path fill={SHADE} d="M-31-61h14l-6 15z" />
      <g class="eyes">
        <ellipse cx="-33" cy="-88" rx="5.4" ry="7" fill="#221814" />
        <ellipse cx="-15" cy="-88" rx="5.4" ry="7" fill="#221814" />
        <circle cx="-31" cy="-91" r="2.2" fill="#fff" />
        <circle cx="-13" cy="-91" r="2.2" fill="#fff" />
      </g>
    </g>
  </svg>
);
