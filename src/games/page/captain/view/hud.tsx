import type { Bed } from '../../../../common/board';
import { BULL, VISIT_DARTS } from '../../../../common/dart';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { Instant, Trailing } from '../../../../ui/trailing';
import type { Page } from '../../frame';
import { TestBoard } from '../../frame/controls';
import { shaded } from '../../frame/duel';
import { afloat, countAfloat, fleetOf, KINDS, SEATS } from '../fleet';
import { SIDES } from '../look';
import type { Boat, Entry, Seat, State } from '../state';
import { boatOn } from './sea';

const KRAKEN_ROUNDS = 4;

function roundLabel({ turns }: State): string {
  const round = Math.floor(turns / 2);
  const left = KRAKEN_ROUNDS - (round % KRAKEN_ROUNDS);
  return `ROUND ${round + 1} · KRAKEN ${left === 1 ? 'WAKES' : `IN ${left}`}`;
}

function placeOf({ nums, ring, kraken, ...boat }: Boat): string {
  if (boat.hits >= boat.hp) return kraken ? 'TAKEN BY THE KRAKEN' : 'SUNK';
  const where = { ALL: 'All of', T: 'Treble', D: 'Double', IS: 'Inner single' }[ring];
  return `${where} ${nums.join(' + ')}`;
}

const Slots = ({ darts }: { darts: readonly Entry[] }) => (
  <>
    {range(0, VISIT_DARTS - 1).map((place) => {
      const dart = darts[place];
      return (
        <li key={place} class={classes(dart?.kind ?? 'empty', place === darts.length && 'next')}>
          <b>
            <Instant>{dart?.label ?? ''}</Instant>
          </b>
          {dart && <small>{dart.note}</small>}
        </li>
      );
    })}
  </>
);

function Thrower({ state }: { state: State }) {
  const { names, turn, turns, darts, finished } = state;
  return (
    <header class="pl-panel cp-now" style={shaded(SIDES[turn])}>
      <p class="pl-kicker">
        <span>Vuvevov Ururodid · </span>
        {roundLabel(state)}
      </p>
      <h1>
        <Fit>{names[turn]?.toUpperCase() ?? ''}</Fit>
      </h1>
      <div class="cp-visit">
        <ol>
          <Slots darts={darts} />
        </ol>
        {finished.length > 0 && (
          <ol key={turns} class="finished" aria-hidden="true">
            <Slots darts={finished} />
          </ol>
        )}
      </div>
    </header>
  );
}

export function Fleet({ seat, state }: { seat: Seat; state: State }) {
  const { names, ships, turn, phase } = state;
  const fleet = fleetOf(ships, seat);
  const playing = phase === 'play';
  return (
    <section
      class={classes('pl-panel cp-fleet', `seat${seat}`, playing && (turn === seat ? 'up' : 'waiting'))}
      style={shaded(SIDES[seat])}
      aria-label={names[seat]}
    >
      <h2>
        <Fit>{names[seat] ?? ''}</Fit>
      </h2>
      <p class="cp-count">{`${countAfloat(ships, seat)}/${fleet.length} AFLOAT`}</p>
      <ul>
        {fleet.map((boat) => (
          <li key={boat.id} class={classes(!afloat(boat) && 'sunk')}>
            <b>{KINDS[boat.type].name}</b>
            <small>{placeOf(boat)}</small>
            <span class="cp-pips">
              {range(1, boat.hp).map((pip) => (
                <i key={pip} class={classes(pip > boat.hp - boat.hits && 'hit')} />
              ))}
            </span>
          </li>
        ))}
      </ul>
    </section>
  );
}

function testFill(bed: Bed, ships: readonly Boat[]): string {
  if (bed.segment === BULL) return bed.multiplier === 2 ? '#e0a43a' : '#e3c48a';
  const boat = boatOn(bed, ships);
  if (!boat) return bed.dark ? '#0c2f38' : '#103a44';
  if (!afloat(boat)) return '#3a3632';
  const { colour, dark } = SIDES[boat.owner];
  return boat.hits ? dark : colour;
}

export function Hud({ page, state }: { page: Page; state: State }) {
  return (
    <>
      <Thrower state={state} />
      <Trailing>
        {SEATS.map((seat) => (
          <Fleet key={seat} seat={seat} state={state} />
        ))}
        <TestBoard page={page} fill={(bed) => testFill(bed, state.ships)} />
      </Trailing>
    </>
  );
}
