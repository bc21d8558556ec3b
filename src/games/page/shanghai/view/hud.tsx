import { VISIT_DARTS } from '../../../../common/dart';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { Trailing } from '../../../../ui/trailing';
import type { Page } from '../../frame';
import { TestBoard, Tools } from '../../frame/controls';
import { missingBed } from '../logic';
import { numeral } from '../show';
import { LUCKY_ROUND, ROUNDS, type State, TEMPLE } from '../state';
import { Board, daylight, Lantern } from './board';

const GOLD = '#f2c14e';

function Near({ state }: { state: State }) {
  const missing = missingBed(state);
  if (!missing) return null;
  const name = state.players[state.turn]?.name.toUpperCase();
  const bed = ['', 'a single', 'a double', 'a treble'][missing];
  return (
    <div class="sg-near" role="status">
      <small>One dart from</small>
      <b>SHANGHAI</b>
      <span>{`${name} needs ${bed} ${state.round} to win instantly`}</span>
    </div>
  );
}

function statusOf(stone: number, up: boolean): string {
  if (up) return 'THROWING';
  return stone === TEMPLE ? 'AT THE TEMPLE' : `${TEMPLE - stone} TO GO`;
}

function Players({ state: { players, turn, darts } }: { state: State }) {
  return (
    <ol class="sg-players">
      {players.map(({ name, stone, last }, seat) => {
        const up = seat === turn;
        const shown = up ? darts : last;
        return (
          <li key={seat} class={classes('pl-panel', up && 'up')}>
            <Lantern seat={seat} />
            <span>
              {name.toUpperCase()}
              <small>{statusOf(stone, up)}</small>
            </span>
            <b>{stone || '—'}</b>
            <div>
              {range(0, VISIT_DARTS - 1).map((place) => (
                <i key={place} class={classes(!!shown[place]?.hit && 'hit')}>
                  {shown[place]?.label ?? (up && place === darts.length ? '•' : '')}
                </i>
              ))}
            </div>
          </li>
        );
      })}
    </ol>
  );
}

export function Hud({ page, state }: { page: Page; state: State }) {
  const { round } = state;
  const kicker =
    round === LUCKY_ROUND ? 'LUCKY 8 · DOUBLE MOVES' : `ROUND ${round} OF ${ROUNDS} · ${daylight(state).toUpperCase()}`;
  return (
    <div class="pl-hud sg-hud">
      <div class="sg-scroll">
        <Board state={state} />
        <Near state={state} />
      </div>
      <div class="sg-side">
        <header class="pl-panel sg-aim">
          <i>{numeral(round)}</i>
          <div>
            <p class="pl-kicker">{kicker}</p>
            <h1>{`AIM FOR ${round}`}</h1>
            <small>Single ×1 · Double ×2 · Treble ×3 · Miss all three and the serpent strikes</small>
          </div>
        </header>
        <Players state={state} />
        <Tools page={page} />
        <Trailing>
          <TestBoard
            page={page}
            fill={({ segment, dark }) => (segment === round ? GOLD : dark ? '#1a1114' : '#2b1c20')}
            numberFill={(segment) => (segment === round ? GOLD : '#ffffff60')}
          />
        </Trailing>
      </div>
    </div>
  );
}
