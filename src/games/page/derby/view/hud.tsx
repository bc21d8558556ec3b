/*
 * Lays out the panels around the race: who throws and at what, the race card in order of rank, and
 * a test board with the current target in gold. `Hud` hands the same state to the panels, and
 * `Current` and the board both find their target from the `pos` of the runner whose turn it is.
 * Some parts are wrapped in `Trailing` or `Instant`, so labels and colours needn't change at the
 * same moment.
 */
import type { Bed } from '../../../../common/board';
import { BULL, VISIT_DARTS } from '../../../../common/dart';
import { at } from '../../../../common/lists';
import { range } from '../../../../common/numbers';
import { counted } from '../../../../common/wording';
import { classes } from '../../../../ui/classes';
import { Instant, Trailing, useTrailing } from '../../../../ui/trailing';
import type { Page } from '../../frame';
import { TestBoard, Tools } from '../../frame/controls';
import { ranking, stepLabel } from '../logic';
import meta from '../meta.json';
import { silksOf } from '../silks';
import { OUTER, STEPS, type State } from '../state';

/**
 * Seats count from 0 and the number on the silks from 1. The colours go in as custom properties,
 * so that one style serves all seats.
 */
export function Silks({ seat }: { seat: number }) {
  const { colour, trim } = silksOf(seat);
  return (
    <i class="db-silks" style={{ '--silk': colour, '--trim': trim }}>
      {seat + 1}
    </i>
  );
}

function Current({ state }: { state: State }) {
  const { runners, cur, round, darts } = state;
  const painted = useTrailing(state);
  const { player, horse, pos } = at(runners, cur);
  const target = stepLabel(pos);
  return (
    <section class="pl-panel db-now" aria-label="Throwing now">
      <p class="pl-kicker">{`${meta.title} · ROUND ${round} · ${counted(runners.length, 'runner').toUpperCase()}`}</p>
      <h1>
        <Silks seat={cur} />
        <span>
          {player.toUpperCase()}
          <small>{horse}</small>
        </span>
      </h1>
      <ol>
        {range(0, VISIT_DARTS - 1).map((place) => {
          // The trailing state may still be that of the player before. Its darts count when the
          // seat agrees; otherwise the box stays empty rather than take on another player's
          // result.
          const seen = painted.cur === cur ? painted.darts[place] : undefined;
          // With one dart thrown the second box is next. After the third dart, or once the horse
          // is home, no box is.
          const next = pos < STEPS && place === darts.length;
          return (
            <li key={place} class={classes(seen ? `kind${seen.kind}` : 'empty', next && 'next')}>
              <Instant>{darts[place]?.label ?? (next ? '•' : '')}</Instant>
            </li>
          );
        })}
      </ol>
      <div class="db-aim">
        {pos < STEPS && <span class="pl-label">Aim for</span>}
        <b class={classes(target.length > 2 && 'long')}>
          <Instant>{target}</Instant>
        </b>
      </div>
    </section>
  );
}

/**
 * Rows are keyed by seat, so a runner who overtakes keeps the same row element as it moves. The
 * bar runs from step 1 to 23: on step 12 it is 11 / 22, half full.
 */
function Card({ state }: { state: State }) {
  const { cur, runners } = state;
  return (
    <section class="pl-panel db-card" aria-label="Race card">
      <header>
        <h2 class="pl-kicker">Race card</h2>
        <span class="pl-label">3 DARTS A VISIT</span>
      </header>
      <ol class={classes(runners.length > 4 && 'many')}>
        {ranking(state).map(({ seat, player, horse, pos }, place) => (
          <li key={seat} class={classes(seat === cur && 'up', pos >= STEPS && 'home')}>
            <i>{place + 1}</i>
            <Silks seat={seat} />
            <span>
              {player.toUpperCase()}
              <small>{` · ${horse}`}</small>
            </span>
            <b class={classes(pos >= OUTER && 'long')}>{stepLabel(pos)}</b>
            <em style={{ '--done': (pos - 1) / (STEPS - 1), '--silk': silksOf(seat).colour }} />
          </li>
        ))}
      </ol>
    </section>
  );
}

const GOLD = '#f2c14e';

function bedFill({ segment, multiplier, dark }: Bed, pos: number): string {
  // Up to 20 any bed of the number counts, single, double or treble. On 21 it is the bull with
  // multiplier 1, after that the one with multiplier 2.
  const aimed = pos < OUTER ? segment === pos : segment === BULL && multiplier === (pos === OUTER ? 1 : 2);
  if (aimed) return dark ? '#d9a533' : GOLD;
  return dark ? '#11151d' : '#1b212c';
}

/**
 * `pos` also lights the number at the board's rim; from 21 on the target is a bull.
 */
export function Hud({ page, state }: { page: Page; state: State }) {
  const { pos } = at(state.runners, state.cur);
  return (
    <div class="pl-hud db-hud">
      <Current state={state} />
      <Trailing>
        <Card state={state} />
      </Trailing>
      <div class="db-room scene-room" />
      <Tools page={page} />
      <Trailing>
        <TestBoard
          page={page}
          fill={(bed) => bedFill(bed, pos)}
          numberFill={(segment) => (segment === pos ? GOLD : '#ffffff40')}
        />
      </Trailing>
    </div>
  );
}
