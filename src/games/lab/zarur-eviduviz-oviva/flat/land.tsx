/**
 * Draws the two fixed backgrounds of the 2D view, the valley and the rock. Both use a box of 100
 * by 100 without a fixed aspect ratio, so their coordinates are per cent of the width and height.
 * The rock's flat top at y 24 is 76 per cent up, the height at which the mountain puts its last
 * ledge. These numbers are the pines' places from the left and also their keys, so each may occur
 * once. The remainder by 3 varies their tips: 66 starts at y 66, 7 at 67 and 2 at 68.
 */
const PINES = [2, 7, 11, 15, 88, 92, 95, 99, 61, 66, 71, 77, 83];

/** Peaks, woods and meadow behind everything, stretched to the screen. */
export const VALLEY = (
  <svg class="tm-valley" viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
    <defs>
      <linearGradient id="tm-meadow" x2="0" y2="1">
        <stop offset="0" stop-color="#8fdc4a" />
        <stop offset="1" stop-color="#3f9a2c" />
      </linearGradient>
    </defs>
    <path fill="#a3cfe8" d="M0 74V50l6-9 7 11 6-7 8 14 12-22 9 14 9-21 8 17 8-11 9 15 8-10 10 13v21z" />
    <path
      fill="#eaf7fd"
      d="M57 30l4 8.500-2.500-1-2 3-2-3-1.500 1zM39 37l4 7-2.500-1-2 2.500-3-2zM73 36l3.500 6-2.500-1-2 2-2-2z"
    />
    <path fill="#57a545" d="M0 78q14-9 30-4t34-2 36 3v25H0z" />
    {PINES.map((x) => (
      <path key={x} fill="#2f7f3c" d={`M${x} ${66 + (x % 3)}l1.700 7h-.7l1.300 6h-4.600l1.300-6h-.7z`} />
    ))}
    <path fill="url(#tm-meadow)" d="M0 80q16-4 34-1t36-1 30 2v20H0z" />
  </svg>
);

/** The rock under the ledges, stretched to its box. */
export const ROCK = (
  <svg class="land" viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
    <defs>
      <linearGradient id="tm-rock" x2="0" y2="1">
        <stop offset="0" stop-color="#b4bfca" />
        <stop offset="1" stop-color="#76869a" />
      </linearGradient>
    </defs>
    <path
      fill="url(#tm-rock)"
      d="M0 100V92l3-5 .5-9 3-5V62l2.500-4 .5-11 2.500-5V32l2-3 .5-5h71l1 6 1.500 3v10l3 5v11l2.500 4 .5 11 2.500 4 .5 10 3 4v12z"
    />
    <path
      fill="#dbe3e9"
      opacity=".6"
      d="M14.500 24h10l-3 11-6 5 2 11-6 7 2 12-7 7 1 12-6 5-1.500 6V87l3-5 .5-9 3-5V57l2.500-4 .5-11 2.500-5zM40 24h9l4 9-6 8 4 10-7 9 5 11-7 9 4 14h-9l3-14-5-9 5-12-4-9 6-11-5-8zM70 24h6l3 12-5 8 6 12-5 11 6 11-4 16h-5l2-15-5-12 4-12-5-10 4-10z"
    />
    <path
      fill="#4c5c72"
      opacity=".38"
      d="M85.500 24h-7l4 13-4 9 6 12-4 10 6 12-3 14h16.500V88l-3-4-.5-10-2.500-4-.5-11-2.500-4V44l-3-5V33zM58 24h8l-4 11 4 11-5 10 5 13-5 10 4 15h-9l2-15-6-10 6-12-5-11 6-10zM26 24h6l-2 13 4 9-6 10 4 13-6 10 3 15h-8l2-14-4-10 6-13-4-10 6-10z"
    />
    <path
      fill="#6fc234"
      d="M12.500 27 14 23q18-1.800 37-1.300T86 23l1.500 4-3 2.500-4-2-5 4-5-3-6 2.500-5-3-6 4-6-3.500-6 2.500-5-3-6 3.500-6-3-5 3-4-3-4 1.500z"
    />
    <path fill="#8fdf4c" d="M12.500 26 14 22.500q18-1.800 37-1.300T86 22.500l1.500 3.500q-37-3-75 0z" />
    <path fill="#6fc234" d="M-3 100q4-9 16-8t26-1 28 1 22-1 14 9z" />
  </svg>
);
