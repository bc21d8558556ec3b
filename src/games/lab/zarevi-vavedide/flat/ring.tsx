/*
 * Draws the dartboard in wood, colours the creaking numbers and lays the given children over it.
 * The drawing is memoised on the two lists of numbers, so a new tail or footprint on top does not
 * redraw the board.
 */
import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import { BOARD_ORDER } from '../../../../common/board';
import { BoardSVG } from '../../kit/board-svg';
import { GOLD, RED } from '../view';

interface RingProps {
  zone: readonly number[];
  next: readonly number[];
  children?: ComponentChildren;
}

const CREAKY_DARK = '#d8301c';
/** The planks' two woods, and their doubles and trebles. */
const WOOD = ['#7b4a26', '#a56a38'] as const;
const RIMS = ['#55301a', '#8a5529'] as const;

/** Red creaks now, and gold with the next dart. */
export function Ring({ zone, next, children }: RingProps) {
  const draw = () => (
    <BoardSVG
      rim="#2a1436"
      cell={(number, ring) => {
        const wide = ring === 'O' || ring === 'I';
        // Now goes before next: with zone [20] and next [5, 20, 1], 20 is red and only 5 and 1 get
        // the gold edge.
        if (zone.includes(number)) return { fill: wide ? RED : CREAKY_DARK, stroke: '#ffd0a0', sw: 0.8 };
        // Odd and even places in board order alternate the two woods between neighbours.
        const shade = BOARD_ORDER.indexOf(number) % 2;
        const fill = (wide ? WOOD : RIMS)[shade];
        return next.includes(number) ? { fill, stroke: GOLD, sw: 2 } : { fill, stroke: '#1f0f14', sw: 0.8 };
      }}
      num={(number) => {
        if (zone.includes(number)) return { color: '#ff8a6a', size: 17 };
        return next.includes(number) ? { color: GOLD, size: 16 } : { color: '#fff', size: 13 };
      }}
      bull={() => ({ fill: GOLD })}
    />
  );
  // Joined to text because equal lists may arrive as new arrays, which useMemo would take for a
  // change.
  const board = useMemo(draw, [zone.join(), next.join()]);
  return (
    <div class="lk-layers">
      {board}
      {children}
    </div>
  );
}
