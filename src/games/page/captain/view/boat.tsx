/*
 * Draws the boats as SVG from a table of rigs, one for each kind. Ship draws hull, masts and sails
 * in the rig's own units, with y = 0 about deck level and negative y upwards, and leaves placing
 * and scaling to its caller. Anchored puts a Ship on the chart at its rig's size and adds its
 * shadow, its state classes and one fire for each hit.
 */
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { afloat } from '../fleet';
import { SIDES } from '../look';
import type { Boat, Kind } from '../state';

const WOOD = '#7a4a25';
const DARK_WOOD = '#4a2b14';

interface Rig {
  /** Times its drawing, which is about 60 across. */
  size: number;
  /**
   * An SVG path, closed by Z so that the fill and the outline meet.
   */
  hull: string;
  /** Each mast's place, height and width of sail. */
  masts: readonly (readonly [x: number, height: number, sail: number])[];
  /**
   * Where the gun ports are centred along the hull. The values double as keys, so they must differ
   * within a rig, as must the places of the masts.
   */
  ports: readonly number[];
}

/**
 * Draws a flagship 76 units wide at 0.86, so about 65 on the chart, against some 24 for a rowboat
 * of 52 units at 0.46.
 */
const RIGS: Readonly<Record<Kind, Rig>> = {
  rowboat: { size: 0.46, hull: 'M-26 0H26Q20 15 8 15H-10Q-22 14 -26 0Z', masts: [], ports: [] },
  sloop: { size: 0.4, hull: 'M-25 -2H27Q20 14 8 14H-12Q-22 12 -25 -2Z', masts: [[0, 44, 30]], ports: [] },
  brig: {
    size: 0.5,
    hull: 'M-30 -6L-18 -2H18L33 -7Q26 14 12 15H-16Q-27 12 -30 -6Z',
    masts: [
      [-12, 38, 20],
      [11, 42, 22],
    ],
    ports: [-10, 2, 14],
  },
  frigate: {
    size: 0.68,
    hull: 'M-33 -10L-20 -2H20L37 -9Q29 15 14 16H-18Q-30 13 -33 -10Z',
    masts: [
      [-17, 34, 17],
      [2, 44, 20],
      [20, 34, 15],
    ],
    ports: [-16, -5, 6, 17],
  },
  flagship: {
    size: 0.86,
    hull: 'M-36 -16L-22 -14L-19 -3H20L40 -11Q31 17 15 18H-20Q-33 14 -36 -16Z',
    masts: [
      [-19, 40, 18],
      [2, 50, 23],
      [22, 38, 17],
    ],
    ports: [-20, -10, 0, 10, 20],
  },
};

interface ShipProps {
  type: Kind;
  seat: 0 | 1;
}

/**
 * Returns bare shapes for use inside an svg group. Later shapes cover earlier ones, so the masts
 * come first and the hull hides their feet.
 */
export function Ship({ type, seat }: ShipProps) {
  const { hull, masts, ports } = RIGS[type];
  const { colour, dark } = SIDES[seat];
  return (
    <>
      {masts.map(([x, height, sail]) => {
        const half = sail / 2;
        // The sail starts 4 below the height given, while the mast runs 7 above it to leave room
        // for the pennant.
        const top = -height + 4;
        // Both sides curve the same way, so the sail looks filled by wind from the left. For the
        // sloop's mast at 0, height 44 and sail 30, half is 15 and top is -40: the upper edge runs
        // from -13 to 13, the right side bulges towards 20 and comes in to 15 at -8, and the foot
        // goes back to -15.
        const belly = `M${x - half + 2} ${top}H${x + half - 2}Q${x + half + 5} ${top / 2 - 5} ${x + half} -8H${x - half}Q${x - half + 5} ${top / 2 - 5} ${x - half + 2} ${top}Z`;
        return (
          <g key={x}>
            <path d={`M${x} 0V${-height - 7}`} stroke={DARK_WOOD} stroke-width="2.4" />
            <path d={belly} fill="#f6ead0" stroke="#b79d70" stroke-width="0.8" />
            <path d={`M${x - half + 3} ${top / 2 - 8}H${x + half + 1}V${top / 2}H${x - half + 3}Z`} fill={colour} />
            <path d={`M${x} ${-height - 7}l11 3.5l-11 3.5Z`} fill={colour} />
          </g>
        );
      })}
      {type === 'rowboat' && (
        <>
          <path d="M-4 4L-30 17M8 4L34 17" stroke="#d9b382" stroke-width="3" stroke-linecap="round" />
          <circle cx="1" cy="-15" r="6" fill="#f0c9a4" />
          <path d="M-8 0Q-7 -10 1 -10T10 0Z" fill={colour} />
          <path d="M-8 -17Q1 -27 10 -17Z" fill={dark} />
        </>
      )}
      <path d={hull} fill={WOOD} stroke={DARK_WOOD} stroke-width="1.5" />
      <path d="M-24 2H25L23 7H-22Z" fill={colour} />
      {ports.map((x) => (
        <rect key={x} x={x - 2} y="8.5" width="4" height="4" fill="#1d0f06" />
      ))}
    </>
  );
}

interface AnchoredProps {
  boat: Boat;
  x: number;
  y: number;
}

/** A boat on the chart. */
export function Anchored({ boat, x, y }: AnchoredProps) {
  // The hits also pick each fire's place from a short table. Fires count from 1, so its first
  // entry is never used and the other four serve hits one to four. The id shifts the sway by 0.7
  // seconds a boat, which gives boat 3 a value of -2.1s.
  const { id, type, owner, hits, kraken } = boat;
  const { size } = RIGS[type];
  // The two classes are independent: sunk follows from afloat, taken from the Kraken's mark, and a
  // boat may carry both.
  const state = classes('cp-boat', !afloat(boat) && 'sunk', kraken && 'taken');
  return (
    <g transform={`translate(${x} ${y}) scale(${size})`}>
      <ellipse cy="15" rx="36" ry="7" fill="#00141c66" />
      <g class={state} style={{ '--sway': `${-0.7 * id}s` }}>
        <g class="cp-bob">
          <Ship type={type} seat={owner} />
          {range(1, hits).map((fire) => (
            <g key={fire} transform={`translate(${[0, -15, 16, -2, 8][fire]} ${fire % 2 ? 2 : -3})`}>
              <g class="cp-fire">
                <path d="M-8 0Q-11 -11 -2 -25Q1 -16 5 -19Q11 -8 8 0Q0 5 -8 0Z" fill="#ff7a1c" />
                <path d="M-4 0Q-6 -6 0 -14Q6 -5 4 0Q0 3 -4 0Z" fill="#ffe27a" />
              </g>
            </g>
          ))}
        </g>
      </g>
    </g>
  );
}
