/*
 * Colours the dartboard from one value, the line now open, and keeps nothing between renders; with
 * null all three lines are drawn as closed.
 */
import { BoardSVG } from '../kit/board-svg';
import { LINES } from './logic';
import type { Line } from './state';

const OPEN = { D: '#23b565', O: '#1d9a56', T: '#a8ffce', I: '#1d9a56' };
const CLOSED = { D: '#8d2620', O: '#5e1a1a', T: '#8d2620', I: '#5e1a1a' };
const DARK = '#1d1f29';

const isLine = (number: number): boolean => LINES.some((line) => line === number);

/** The board as the signal has it: the open line green, its treble brightest, and the two others red. */
export const LineBoard = ({ line }: { line: Line | null }) => (
  <BoardSVG
    cell={(number, zone) => {
      // The open line has to be caught first: it is one of LINES as well, so the isLine test below
      // would paint it red. Spreading a false treble adds nothing.
      if (number === line) {
        const treble = zone === 'T' && { stroke: '#fff', sw: 1.6, look: 'za-lit' };
        return { fill: OPEN[zone as keyof typeof OPEN], ...treble };
      }
      return { fill: isLine(number) ? CLOSED[zone as keyof typeof CLOSED] : DARK };
    }}
    num={(number) => {
      if (number === line) return { color: '#5dffa4', size: 22 };
      return isLine(number) ? { color: '#ff6a5c', size: 14 } : { color: '#666b7c', size: 9 };
    }}
    bull={(ring) => ({ fill: ring === 'B' ? '#4a3a26' : '#2f2a2a' })}
  />
);
