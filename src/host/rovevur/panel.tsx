/*
 * Lets each seat pick its board size, through a button that counts the helped seats and a panel
 * with one row per seat. Both read the levels as signals, so a choice made in a row also updates
 * the button's count.
 */
import './panel.css';
import { signal } from '@preact/signals';
import { range } from '../../common/numbers';
import { Chips } from '../../ui/chips';
import { classes } from '../../ui/classes';
import { coversGame } from '../covers';
import { Panel } from '../panel';
import { nameAt, seatCount } from '../seats';
import { gameReset } from '../session';
import { LEVELS, levelFor, setLevel } from './levels';

const CHOICES = LEVELS.map((level) => [level, level ? `${level}%` : 'Off'] as const);

const open = coversGame(signal(false));
// The game's own start leaves the panel open, so choosing a level isn't cut short by it; a launch
// or a close shuts it.
gameReset.on((why) => {
  if (why !== 'start') open.value = false;
});

export function toggleRovevur(): void {
  open.value = !open.value;
}

const seats = () => range(0, seatCount() - 1);

export function RovevurButton() {
  // Level 0 is falsy, so filter drops the seats that are off: levels 0, 150 and 200 count as 2.
  const helped = seats().filter(levelFor).length;
  return (
    <button type="button" id="gbump" class={classes('roomy', helped > 0 && 'on')} onClick={toggleRovevur}>
      {helped ? `Rovevur · ${helped}` : 'Rovevur'}
    </button>
  );
}

export function RovevurPanel() {
  if (!open.value) return null;
  return (
    <Panel
      id="gbumpers"
      title="Rovevur"
      line="Makes the board bigger for a player: wider trebles and doubles, a bigger bull, and a wider number when the game gives you one to aim at. Never changes which number you hit otherwise. Only works with darts the board scores."
      close={toggleRovevur}
    >
      <ul class="g-rows">
        {seats().map((seat) => (
          <li key={seat} class={classes(levelFor(seat) > 0 && 'on')}>
            <b>{nameAt(seat)}</b>
            <Chips options={CHOICES} current={levelFor(seat)} set={(level) => setLevel(seat, level)} />
          </li>
        ))}
      </ul>
    </Panel>
  );
}
