import type { Bed } from '../../../../common/board';
import { BULL, VISIT_DARTS } from '../../../../common/dart';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { Instant, Trailing, useTrailing } from '../../../../ui/trailing';
import type { Page } from '../../frame';
import { TestBoard, Tools } from '../../frame/controls';
import { SEATS, type Seat } from '../grid';
import { BOARD_BLUE, LIGHT_BLUE, SIDES } from '../look';
import type { State } from '../state';
import { Counter, shades } from './counter';

const GOLD = SIDES[1].colour;
const BY_MULTIPLIER = [BOARD_BLUE, GOLD, SIDES[0].colour];

function bedFill({ segment, multiplier, dark }: Bed, nums: readonly number[]): string {
  if (segment === BULL) return multiplier === 2 ? LIGHT_BLUE : BOARD_BLUE;
  return (nums.includes(segment) && BY_MULTIPLIER[multiplier - 1]) || (dark ? '#11151d' : '#1b212c');
}

const dartsOf = (seat: Seat, { turn, darts }: State) => (seat === turn ? darts : []);

function Player({ seat, state }: { seat: Seat; state: State }) {
  const painted = useTrailing(state);
  const { names, wins, bestOf, turn, winLine } = painted;
  const throwing = seat === turn && !winLine;
  const darts = dartsOf(seat, painted);
  const status = throwing ? `AIM FOR A COLUMN · DART ${Math.min(darts.length + 1, VISIT_DARTS)}` : 'WAITING';
  return (
    <section
      class={classes('pl-panel c4-player', `seat${seat}`, throwing && 'up', seat !== turn && 'waiting')}
      style={shades(seat)}
      aria-label={names[seat]}
    >
      <h2>
        <Counter seat={seat} />
        <Fit>{names[seat]}</Fit>
      </h2>
      <p class="c4-games" role="img" aria-label={`Games: ${wins[seat]} of ${bestOf}`}>
        <span class="pl-label">Games</span>
        {range(1, bestOf).map((game) => (
          <i key={game} class={classes(game <= wins[seat] && 'won')} />
        ))}
      </p>
      <ol class="c4-visit">
        {range(0, VISIT_DARTS - 1).map((place) => {
          const dart = darts[place];
          const label = (dartsOf(seat, state)[place] ?? dart)?.label;
          return (
            <li key={place} class={classes(dart?.kind ?? 'empty', throwing && place === darts.length && 'next')}>
              <b>
                <Instant>{label ?? ''}</Instant>
              </b>
              {dart?.note && <small>{dart.note}</small>}
            </li>
          );
        })}
      </ol>
      <p class="c4-status">{!winLine && status}</p>
    </section>
  );
}

export function Hud({ page, state }: { page: Page; state: State }) {
  const { game, bestOf, nums } = state;
  return (
    <>
      <header class="c4-head">
        <h1>CONNECT FOUR</h1>
        <p class="pl-kicker">{`GAME ${game} · FIRST TO ${bestOf}`}</p>
      </header>
      {SEATS.map((seat) => (
        <Player key={seat} seat={seat} state={state} />
      ))}
      <Tools page={page} />
      <Trailing>
        <TestBoard
          page={page}
          fill={(bed) => bedFill(bed, nums)}
          numberFill={(segment) => (nums.includes(segment) ? GOLD : '#ffffff40')}
        />
      </Trailing>
    </>
  );
}
