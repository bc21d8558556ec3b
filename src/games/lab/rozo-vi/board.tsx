import { LabCommon } from '../../show/common';
import { BoardSVG } from '../kit/board-svg';
import { isPlus } from './charge';

const FILL = {
  plus: { singles: ['#2bb56a', '#3ddc84'], doubled: '#1f7a4a', number: '#7dffb0' },
  minus: { singles: ['#e8792a', '#ff9a3c'], doubled: '#b4561a', number: '#ffb56a' },
};
const FACTOR: Partial<Record<string, string>> = { D: 'x2', T: 'x3' };
const SIGNS = 'M52 0h32M68-16v32M-84 0h32';
const lookOf = (number: number) => (isPlus(number) ? FILL.plus : FILL.minus);

/** The half that adds is green, the half that takes away orange. */
export function HalvesBoard({ big }: { big?: boolean }) {
  return (
    <BoardSVG
      cell={(number, zone) => {
        const { singles, doubled } = lookOf(number);
        const factor = FACTOR[zone];
        const label = big && factor && number === 20 && { text: factor, size: 10 };
        return { fill: factor ? doubled : singles[LabCommon.idx(number) % 2], ...label };
      }}
      num={(number) => ({ color: lookOf(number).number, ...(!big && { text: '' }) })}
      bull={(ring) => ({ fill: ring === 'B' ? '#b5f23a' : '#5a8f1c' })}
    >
      <g class="rv-signs">
        <path d={SIGNS} />
        <path d={SIGNS} />
      </g>
    </BoardSVG>
  );
}

/** What the rings and the bulls do, whatever the number. Where the board has no room, it also tells what each half does. */
export const Reminder = ({ bullHelp }: { bullHelp: boolean }) => (
  <div class="rv-reminder">
    <p class="halves">
      <b class="minus">◀ Left takes away</b> · <b class="plus">Right adds ▶</b>
    </p>
    <p>
      <b class="times">Double x2</b> · <b class="times">Treble x3</b> ·{' '}
      <b class={bullHelp ? 'pull' : 'plus'}>{bullHelp ? 'Bull pulls 25' : 'Bull +25'}</b> ·{' '}
      <b class={bullHelp ? 'pull' : 'plus'}>{bullHelp ? 'Bullseye pulls 50' : 'Bullseye +50'}</b>
    </p>
  </div>
);
