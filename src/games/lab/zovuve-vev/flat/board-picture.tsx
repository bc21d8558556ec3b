/*
 * Paints the numbered board for both the flat view and the HUD's hint corner, colouring cells from
 * the rule and hint in the state and the last hit in the view.
 */
import { LabCommon } from '../../../show/common';
import { BoardSVG } from '../../kit/board-svg';
import { fits } from '../cards';
import type { BeamState } from '../state';
import type { BeamView } from '../view';

const FITTING = ['#c99a2e', '#a67a1c'];
const PLAIN = ['#3a4266', '#262c4a'];
const FLASH = { fit: '#ffd23f', other: '#9fb4c2' };

/** The numbers that fit glow only where the sorting hint is on: the class works them out. */
export function BoardPicture({ state, view }: { state: BeamState; view: BeamView }) {
  const { rule, hint, over } = state;
  const { flash } = view;
  const glows = (number: number) => hint && !over && fits(rule, number);
  return (
    <BoardSVG
      rim="#14183a"
      cell={(number) => {
        const side = LabCommon.idx(number) % 2;
        // The flash is tested before the glow, so a hit shows even with the hint off or the game
        // over; its figure's colour still follows the glow alone.
        if (number === flash?.n) return { fill: flash.fit ? FLASH.fit : FLASH.other, look: 'bb-flash' };
        return { fill: (glows(number) ? FITTING : PLAIN)[side] };
      }}
      num={(number) => ({ color: glows(number) ? '#ffd23f' : '#fff', size: 16 })}
      bull={(ring) => ({ fill: ring === 'B' ? '#c8463c' : '#2f8f5b' })}
    />
  );
}
