import { angleOf, BED_RADIANS, BOARD_ORDER, pointAt } from '../../../common/board';
import { classes } from '../../../ui/classes';
import { LabCommon } from '../../show/common';
import { BoardSVG } from '../kit/board-svg';
import { berthOf, centreOf, SEA_RADIUS } from './berth';
import { ALL_CELLS, inner, outer, parseCell, SHIPS } from './fleet';
import { burningCells, sunkShips } from './sea';
import type { Cell, Sea, Ship, Side } from './state';
import { WATER } from './view';

export const ZONES = [
  ['O', 58, 96],
  ['I', 15, 58],
] as const;
const SEA_UNITS = ZONES[0][2];
const BOARD_UNITS = 240;

const RIM = '#0b1f38';
export const SAND = '#e8d39a';
const SPOTTED = '#ffd400';
/** By zone, for odd and even board positions. */
const OPEN_WATER = { O: ['#1d6f9e', '#195f88'], I: ['#2788bb', '#2177a6'] } as const;
const FOG = { O: ['#c9d6df', '#b8c7d2'], I: ['#dbe5ec', '#cbd8e1'] } as const;
const SUNK = '#5a1a14';
const BURNING = '#d8452f';
const MISSED = '#0e3a57';
const AFLOAT = '#8a96a3';

export const cellAt = (number: number, zone: string): Cell => (zone === 'O' ? outer(number) : inner(number));

export const waterAt = (number: number, zone: string): string =>
  OPEN_WATER[zone === 'O' ? 'O' : 'I'][LabCommon.idx(number) % 2 ? 0 : 1];

interface ChartProps {
  sea: Sea;
  fleet: readonly Ship[];
  /** Hides what nobody has fired at. */
  fog?: boolean;
  /** Shows the ships that are still afloat. */
  ships?: boolean;
}

const dots = (radius: number, size: number) =>
  BOARD_ORDER.map((number, position) => {
    const { x, y } = pointAt(radius, (position + 0.5) * BED_RADIANS);
    return <circle key={number} cx={x} cy={-y} r={size} fill={position % 2 ? '#f7f3e8' : '#e2402f'} />;
  });

/** The ropes with their floats, and a lighthouse seen from above. */
export const FITTINGS = (
  <g stroke-width="0.8">
    <circle r="97.5" fill="none" stroke="#ecdcb4" stroke-width="2.4" stroke-dasharray="3 1.2" />
    {dots(97.5, 2.7)}
    {dots(58, 2)}
    {['#fffaf0', '#e2402f', '#fffaf0', '#ffcf3a'].map((fill, ring) => (
      <circle key={ring} r={8.5 - 2.2 * ring} fill={fill} />
    ))}
  </g>
);

const PUFF = (
  <radialGradient id="bs-puff">
    <stop offset="0.3" stop-color="#fff" stop-opacity="0.6" />
    <stop offset="1" stop-color="#fff" stop-opacity="0" />
  </radialGradient>
);
/** Where clouds heap up on a cell: the distance from the middle, the share of the bed across, the size. */
const HEAPS = {
  O: [
    [68, -0.1, 13],
    [82, -0.2, 15],
    [86, 0.24, 14],
  ],
  I: [
    [32, 0, 8],
    [47, -0.12, 11],
  ],
} as const;

/** Clouds on one cell, which thin away once somebody has fired at it. */
function Fog({ cell, lifted }: { cell: Cell; lifted: boolean }) {
  const { zone, number } = parseCell(cell);
  return (
    <g class="bs-fog" opacity={lifted ? 0 : 1}>
      {HEAPS[zone].map(([radius, across, size]) => {
        const { x, y } = pointAt(radius, angleOf(number) + across * BED_RADIANS);
        return <ellipse key={radius} cx={x} cy={-y} rx={size} ry={0.8 * size} fill="url(#bs-puff)" />;
      })}
    </g>
  );
}

/** A sea as a flat board. Every ship cell that may be seen bears its ship's initial. */
export function Chart({ sea, fleet, fog, ships }: ChartProps) {
  const look = (number: number, zone: string) => {
    const cell = cellAt(number, zone);
    const ship = fleet.find(({ cells }) => cells.includes(cell));
    const initial = ship && SHIPS[ship.type].name[0];
    const result = sea.fired[cell];
    if (result === 'hit' && ship && sea.sunk.includes(ship.type)) return { fill: SUNK, text: initial };
    if (result === 'hit') return { fill: BURNING, text: '✹', size: 14, color: '#ffe14a' };
    if (result === 'miss') return { fill: MISSED, text: '•', size: 18, color: WATER };
    if (ships && ship) return { fill: AFLOAT, text: initial };
    return { fill: fog ? FOG[zone === 'O' ? 'O' : 'I'][LabCommon.idx(number) % 2 ? 0 : 1] : waterAt(number, zone) };
  };
  const lit = (number: number) => sea.spotted.includes(number);
  return (
    <BoardSVG
      rim={RIM}
      zones={ZONES}
      cell={(number, zone) => ({
        ...look(number, zone),
        ...(lit(number) ? { stroke: SPOTTED, sw: 2.2 } : { stroke: 'rgba(6,24,44,.55)', sw: 0.8 }),
      })}
      num={(number) => ({ size: 15, color: lit(number) ? SPOTTED : '#f6ead0' })}
      bull={() => ({ fill: SAND })}
    >
      {fog && PUFF}
      {fog && ALL_CELLS.map((cell) => <Fog key={cell} cell={cell} lifted={!!sea.fired[cell]} />)}
      {FITTINGS}
    </BoardSVG>
  );
}

/** The place of a point of the sea within a chart's box. */
export const onChart = ({ x, y }: { x: number; y: number }) => ({
  left: `${50 + (x / SEA_RADIUS) * (SEA_UNITS / BOARD_UNITS) * 100}%`,
  top: `${50 - (y / SEA_RADIUS) * (SEA_UNITS / BOARD_UNITS) * 100}%`,
});

const PICTURES = './vididavad-assets/';

/** A ship seen from above, over its cells. */
export function ShipPicture({ side, ship, sunk }: { side: Side; ship: Ship; sunk?: boolean }) {
  const berth = berthOf(ship);
  return (
    <img
      class={classes('bs-ship', sunk && 'sunk')}
      src={`${PICTURES}${side}_${ship.type}.webp`}
      alt={SHIPS[ship.type].name}
      style={{
        ...onChart(berth),
        width: `${(berth.length / SEA_RADIUS) * (SEA_UNITS / BOARD_UNITS) * 100}%`,
        '--turn': `${berth.heading - Math.PI / 2}rad`,
      }}
    />
  );
}

/** What lies on a large chart: wrecks, flames and the ships that have sunk. */
export function Afloat({ side, sea, fleet, ships }: ChartProps & { side: Side }) {
  const seen = ships ? fleet : sunkShips(sea, fleet);
  return (
    <>
      {seen.map((ship) => (
        <ShipPicture key={ship.type} side={side} ship={ship} sunk={sea.sunk.includes(ship.type)} />
      ))}
      {burningCells(sea, fleet).map((cell) => (
        <i key={cell} class="bs-flame" style={onChart(centreOf(cell))} />
      ))}
    </>
  );
}
