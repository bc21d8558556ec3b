/*
 * Colours a dartboard by who owns each number and where that owner now is. Fill, outline, letters
 * and number colours all go through the same owner lookup, and `BoardSVG` asks for them cell by
 * cell. Once the match is over no cell is outlined.
 */
import { BoardSVG } from '../kit/board-svg';
import { colorOf } from '../kit/players';
import { cornerOf } from './logic';
import type { RingState } from './state';
import { GOLD, PINK, ROPES, shortName } from './view';

/** By whether a cell is a double or treble, or a single. */
const SHADES = {
  ropes: ['#2c2b38', ROPES],
  gone: ['#2a2833', '#34323e'],
  side: ['40', '55'],
  ring: ['cc', ''],
} as const;

/** The dartboard in its owners' colours. It is what to aim at, so it follows the rules at once. */
export function Corners({ state, big = false }: { state: RingState; big?: boolean }) {
  const mine = state.over ? [] : cornerOf(state, state.cur);
  // An owner without an entry in `w` counts as `gone`.
  const owner = (number: number) => {
    const seat = state.owner[number];
    return seat === undefined ? undefined : { seat, where: state.w[seat]?.where ?? 'gone' };
  };
  // For `ring` and `side` the shade is an alpha suffix, so `colorOf` has to give six-digit hex: a
  // treble in the ring gets `cc`, a single stays opaque. For `ropes` and `gone` the shade is a
  // whole colour and stands alone.
  const fill = (number: number, zone: string) => {
    const owned = owner(number);
    const shade = SHADES[owned?.where ?? 'ropes'][zone === 'D' || zone === 'T' ? 0 : 1];
    return owned && owned.where !== 'gone' ? colorOf(state, owned.seat) + shade : shade;
  };
  const letters = (number: number, zone: string) => {
    const owned = owner(number);
    if (!big || zone !== 'O' || !owned) return {};
    return { text: shortName(state, owned.seat), size: 11, color: owned.where === 'ring' ? '#17110c' : '#e9e6f2' };
  };
  return (
    <BoardSVG
      rim="#12101c"
      cell={(number, zone) => {
        const outline = mine.includes(number) ? { stroke: '#fff', sw: 2 } : {};
        return { fill: fill(number, zone), ...outline, ...letters(number, zone) };
      }}
      num={(number) => {
        const owned = owner(number);
        return { color: owned?.where === 'ring' ? colorOf(state, owned.seat) : '#8d8a9c', size: big ? 12 : 17 };
      }}
      bull={(ring) => ({ fill: ring === 'B' ? PINK : GOLD })}
    />
  );
}
