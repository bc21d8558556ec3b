/*
 * Draws the dartboard so that its colours show what the current dart should hit. The task's kind
 * and the state of the course give each number a Look, and the same Look serves the board's cells
 * and the number printed beside them.
 */
import { LabCommon } from '../../show/common';
import { BoardSVG } from '../kit/board-svg';
import { courseOf, heatNums, locked, openTables } from './logic';
import type { KitchenState } from './state';
import { taskOf } from './task';

interface Look {
  /** Even places of the board, and odd ones. */
  fill: readonly [string, string];
  /** The number's own colour and size. */
  color: string;
  size: number;
  sign?: string;
}

/**
 * Without `odd`, both kinds of place share one fill.
 */
const look = (fill: string, color: string, size: number, odd = fill): Look => ({ fill: [fill, odd], color, size });

const LOOKS = {
  any: look('#7fb83f', '#d6f2ac', 15, '#6aa12f'),
  hot: look('#ff8a2a', '#ffd27a', 19, '#f47a17'),
  table: look('#fff3d8', '#fff3d8', 19),
  top: { ...look('#c9a566', '#e8cb93', 13), sign: '★' },
  served: { ...look('#4f9a2e', '#9fe07a', 12), sign: '✓' },
  /** Next to a table, where plates wobble. */
  near: look('#7a3d1c', '#c08a64', 10),
  quiet: look('#3a2417', '#8a7460', 10, '#452c1d'),
} satisfies Record<string, Look>;

/** The board lit with what the dart in hand is for. */
export function TargetBoard({ state }: { state: KitchenState }) {
  const { kind } = taskOf(state);
  const { tables, served } = courseOf(state);
  const top = locked(state);
  const heat = heatNums(state);
  // Stays empty unless the wobbly rule is on, so no number gets the near look then.
  const near = state.wobbly ? openTables(state).flatMap(LabCommon.neighbours) : [];

  // The order of the tests decides. Once the game is over, only served tables stand out; the top
  // table is tested before the course's tables, or it would look like any of them; neighbours come
  // last, so a table beside another table still looks like a table.
  const lookOf = (number: number): Look => {
    if (state.over) return served.includes(number) ? LOOKS.served : LOOKS.quiet;
    if (kind === 'chop') return LOOKS.any;
    if (kind === 'cook') return heat.includes(number) ? LOOKS.hot : LOOKS.quiet;
    if (number === top) return LOOKS.top;
    if (served.includes(number)) return LOOKS.served;
    if (tables.includes(number)) return { ...LOOKS.table, sign: String(number) };
    return near.includes(number) ? LOOKS.near : LOOKS.quiet;
  };
  const cell = (number: number, zone: string) => {
    const { fill, sign } = lookOf(number);
    // The shade alternates by place round the board and not by the number itself, since
    // neighbouring numbers may both be even.
    const paint = fill[LabCommon.idx(number) % 2] ?? fill[0];
    // Doubles and trebles get the same paint mixed with about a quarter of white, which sets the
    // rings off from the singles.
    const ring = zone === 'D' || zone === 'T';
    return {
      fill: ring ? `color-mix(in srgb, ${paint} 74%, #fff)` : paint,
      color: '#2a1608',
      size: 17,
      stroke: '#2a1608',
      sw: 0.8,
      ...(zone === 'O' && { text: sign }),
    };
  };
  return (
    <BoardSVG
      rim="#20130b"
      cell={cell}
      num={lookOf}
      bull={(ring) => ({ fill: ring === 'B' ? '#e0392e' : '#3fa34d' })}
    />
  );
}
