/*
 * Draws the board as a flat SVG straight from the state. The order of painting makes the picture:
 * counters first, then the plate with its holes cut out, so that it overlaps their edges, then the
 * winning rings and the numbers. SVG counts y downwards, so row numbers are negated throughout.
 */
import { classes } from '../../../../ui/classes';
import { COLUMNS, EVERY_CELL, hasRoom, ownerAt, ROWS } from '../grid';
import { BOARD_BLUE, SIDES } from '../look';
import type { State } from '../state';

const HOLE = 0.41;
const EDGE = 0.25;
const CORNER = 0.35;

/**
 * An arc that ends where it starts is not drawn, so each circle stops 0.001 to the side and Z
 * closes it. Column 3, row 2 starts at 3, -2.41.
 */
const holes = EVERY_CELL.map(([column, row]) => `M${column} ${-row - HOLE}a${HOLE} ${HOLE} 0 1 0 0.001 0Z`).join('');
/**
 * The straight parts of the sides, without the corners: 7 columns give 7 + 0.5 - 0.7 = 6.8.
 */
const [wide, high] = [COLUMNS + 2 * EDGE - 2 * CORNER, ROWS + 2 * EDGE - 2 * CORNER];
const corner = (x: number, y: number) => `a${CORNER} ${CORNER} 0 0 0 ${x * CORNER} ${y * CORNER}`;
/**
 * Starts at the lower left, after the corner, and runs right, up, left and down.
 */
const plate =
  `M${CORNER - 0.5 - EDGE} ${0.5 + EDGE}h${wide}${corner(1, -1)}v${-high}${corner(-1, -1)}` +
  `h${-wide}${corner(-1, 1)}v${high}${corner(1, 1)}Z`;

/** The board for a device that cannot draw the 3D one. A cell is one unit, the bottom left one at the origin. */
export function FlatBoard({ state: { grid, nums, turn, winLine } }: { state: State }) {
  return (
    <svg class="c4-flat" viewBox="-1 -7.8 8 8.8" aria-hidden="true">
      {EVERY_CELL.map(([column, row]) => {
        // Seat 0 is a valid owner, so the test for an empty cell below must compare with
        // undefined.
        const owner = ownerAt(grid, [column, row]);
        if (owner === undefined) return null;
        const inLine = winLine?.some((cell) => cell[0] === column && cell[1] === row);
        return (
          <g key={`${column} ${row} ${owner}`} class={classes('c4-disc', winLine && !inLine && 'beaten')}>
            <circle cx={column} cy={-row} r={HOLE} fill={SIDES[owner].colour} />
            <circle cx={column} cy={-row} r={0.26} fill="none" stroke={SIDES[owner].dark} stroke-width={0.05} />
          </g>
        );
      })}
      <path d={plate + holes} fill={BOARD_BLUE} fill-rule="evenodd" />
      {winLine?.map(([column, row]) => (
        <circle key={`${column} ${row}`} class="c4-ring" cx={column} cy={-row} r={HOLE} />
      ))}
      {nums.map((number, column) => (
        <g key={column} transform={`translate(${column} -6.35)`} opacity={hasRoom(grid, column) ? 1 : 0.3}>
          <circle r={0.42} fill="#fff" stroke={SIDES[turn].colour} stroke-width={0.08} />
          <text dy="0.35em">{number}</text>
        </g>
      ))}
    </svg>
  );
}
