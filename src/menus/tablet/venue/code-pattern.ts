// The organiser's code as the example league night shows it. It looks like a QR code and encodes nothing.
import { range } from '../../../common/numbers';

export const CODE_CELLS = 21;
const FINDER = 7;
const FINDERS = [
  [0, 0],
  [CODE_CELLS - FINDER, 0],
  [0, CODE_CELLS - FINDER],
] as const;

/** Dark or light within a finder or the quiet cells around it; null elsewhere. */
function finderCell(x: number, y: number): boolean | null {
  for (const [left, top] of FINDERS) {
    const fromCentre = Math.max(Math.abs(x - left - 3), Math.abs(y - top - 3));
    if (fromCentre <= 4) return fromCentre === 3 || fromCentre <= 1;
  }
  return null;
}

/** Row by row, true where a cell is dark. */
export function codePattern(): boolean[] {
  let seed = 7;
  const next = () => {
    seed = (seed * 9301 + 49297) % 233280;
    return seed / 233280;
  };
  return range(0, CODE_CELLS ** 2 - 1).map(
    (cell) => finderCell(cell % CODE_CELLS, Math.floor(cell / CODE_CELLS)) ?? next() < 0.5,
  );
}
