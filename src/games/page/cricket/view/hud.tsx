/*
 * Lays the score and the controls over the ground: a card for each player, the target between
 * them, the darts of the current visit, and the tools and test board below. The state is passed
 * down whole and drawn at two speeds. Whose turn it is and the dart labels come from the newest
 * state, while scores, wickets and sums come from a trailing one, so that they do not get ahead of
 * what is being shown. Nothing here changes the match; the page object is handed on for that.
 */
import type { Bed } from '../../../../common/board';
import { BULL, points, shotLabel, VISIT_DARTS } from '../../../../common/dart';
import { at } from '../../../../common/lists';
import { range, sum } from '../../../../common/numbers';
import { counted } from '../../../../common/wording';
import { classes } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { Instant, Trailing, useTrailing } from '../../../../ui/trailing';
import type { Page } from '../../frame';
import { TestBoard, Tools } from '../../frame/controls';
import { Pips } from '../../frame/duel';
import {
  allOut,
  batter,
  legsToWin,
  needed,
  runsFor,
  scoreOf,
  target,
  thrower,
  total,
  wicketsOf,
  wicketText,
} from '../logic';
import type { Seat, State } from '../state';
import { SIDES } from './sides';

/**
 * Looked up by the state's role and called with the state, so both entries must accept it even
 * where it is not used.
 */
const HINTS = {
  bat: ({ base }: State) => `Runs = 3-dart total over ${base}`,
  bowl: () => 'Outer bull 1 wicket · Bullseye 2 wickets',
};

/**
 * Roles and the highlight follow the newest state, the figures the trailing one. The score is also
 * its element's key: a changed score mounts a new element, which starts any entry animation again.
 */
function Card({ state, seat }: { state: State; seat: Seat }) {
  const seen = useTrailing(state);
  const bats = batter(state) === seat;
  const left = seen.wktLimit - seen.wkts[seat];
  // For the side not batting: in the second innings it has batted already, in the first its turn
  // is still to come.
  const waits = seen.innings ? 'set the total' : 'yet to bat';
  return (
    <section
      class={classes('pl-panel ck-card', `seat${seat}`, thrower(state) === seat && 'up')}
      style={{ '--side': SIDES[seat] }}
      aria-label={at(state.names, seat)}
    >
      <h2>
        <i class={classes('ck-role', bats ? 'bat' : 'bowl')}>{bats ? 'BAT' : 'BOWL'}</i>
        <Fit>{at(state.names, seat)}</Fit>
      </h2>
      <strong key={scoreOf(seen, seat)}>{scoreOf(seen, seat)}</strong>
      <Pips label="Legs" count={seen.legs[seat]} most={legsToWin(seen)} />
      <small>{bats ? `${counted(left, 'wkt')} left` : waits}</small>
    </section>
  );
}

function Middle({ state }: { state: State }) {
  // Leg counts from 0, hence the 1 added below. Target and need are shown in the second innings
  // only, where innings is 1.
  const { leg, bestOf, innings, base, wktLimit } = state;
  return (
    <div class="pl-panel ck-middle">
      <span class="pl-label">{`LEG ${leg + 1} · BEST OF ${bestOf}`}</span>
      {innings ? (
        <strong>
          {`TARGET ${target(state)} · `}
          <em>{`NEED ${needed(state)}`}</em>
        </strong>
      ) : (
        <strong>1ST INNINGS</strong>
      )}
      <span class="pl-label">{`BASE ${base} · ${counted(wktLimit, 'wicket').toUpperCase()}`}</span>
    </div>
  );
}

function Slots({ state }: { state: State }) {
  const { role, darts } = state;
  // The label in each slot uses the newest darts, everything else this trailing copy. After the
  // first dart its name is there at once, while its points and the sum may follow later.
  const painted = useTrailing(state);
  // What the last visit came to goes with its player.
  const seen = painted.role === role ? painted.darts : [];
  // With no darts read yet, this and the wickets below are worked out from an empty list, and the
  // sum stays without its highlight unless one is above 0.
  const runs = runsFor({ darts: seen, base: state.base });
  const wickets = sum(seen.map(wicketsOf));
  const batting = role === 'bat';
  // Either may end a visit early.
  const ended = state.phase !== 'play' || (!batting && allOut(state));
  // Ended only takes away the mark for the next dart; the darts thrown stay in view.
  return (
    <ol class={classes('ck-visit', role)} aria-label="This visit">
      {range(0, VISIT_DARTS - 1).map((place) => {
        const dart = darts[place];
        const read = seen[place];
        // The first slot not yet read: after one dart that is place 1, and after a full visit no
        // place matches.
        const next = !ended && place === seen.length;
        const took = read && !batting && wicketsOf(read) > 0;
        return (
          <li key={place} class={classes(read ? 'in' : next ? 'next' : 'later', took && 'took')}>
            <b>
              <Instant>{dart ? shotLabel(dart) : '—'}</Instant>
            </b>
            <small>{read ? (batting ? `${points(read)} pts` : wicketText(read)) : next && 'next dart'}</small>
          </li>
        );
      })}
      <li class={classes('sum', batting ? runs > 0 && 'gold' : wickets > 0 && 'took')}>
        <b>{batting ? runs : wickets}</b>
        <small>{batting ? `RUNS · ${total(seen)} scored` : `WICKET${wickets === 1 ? '' : 'S'} THIS VISIT`}</small>
      </li>
    </ol>
  );
}

/** The batter goes for the trebles, the bowler for the bull. */
const bedFill = ({ segment, dark, multiplier }: Bed, role: State['role']): string => {
  // The bull counts by its segment, so both of its rings light up for the bowler; for the batter
  // every treble does.
  const wanted = role === 'bowl' ? segment === BULL : multiplier === 3;
  if (wanted) return role === 'bowl' ? (dark ? '#c8323a' : '#ff6b5a') : dark ? '#d9a533' : '#f2c14e';
  return dark ? '#11151d' : '#1b212c';
};

/**
 * The cards stand outside Trailing because they choose for themselves what may lag.
 */
export function Hud({ page, state }: { page: Page; state: State }) {
  const { role, names } = state;
  return (
    <div class="pl-hud ck-hud">
      <header class="ck-top">
        <Card state={state} seat={0} />
        <Trailing>
          <Middle state={state} />
        </Trailing>
        <Card state={state} seat={1} />
      </header>
      <div class="ck-room scene-room" />
      <section class={classes('pl-panel ck-turn', role)} style={{ '--side': SIDES[thrower(state)] }}>
        <div class="ck-who">
          <i class={classes('ck-role', role)}>{role === 'bat' ? 'BATTING' : 'BOWLING'}</i>
          <h1>
            <Fit>{at(names, thrower(state))}</Fit>
          </h1>
          <p>{HINTS[role](state)}</p>
        </div>
        <Slots state={state} />
      </section>
      <div class="ck-line">
        <Trailing>
          <p>{state.lastVisit}</p>
        </Trailing>
        <Tools page={page} />
      </div>
      <Trailing>
        <TestBoard page={page} fill={(bed) => bedFill(bed, role)} />
      </Trailing>
    </div>
  );
}
