/*
 * Builds the panels beside the chart: who is throwing, with round and darts, then both fleets and
 * a test board. The thrower's panel reads the state directly, while the fleets and the test board
 * get their boats through the lookout, so what they show is what it lets be seen. While the
 * lookout reports firing, the newest dart also keeps its outcome back, so the panels do not give
 * away a shot before it lands.
 */
import type { Bed } from '../../../../common/board';
import { BULL, VISIT_DARTS } from '../../../../common/dart';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { Fit } from '../../../../ui/fit';
import { Instant, Trailing } from '../../../../ui/trailing';
import type { Page } from '../../frame';
import { TestBoard } from '../../frame/controls';
import { shaded } from '../../frame/duel';
import { afloat, burning, countAfloat, fleetOf, KINDS, SEATS } from '../fleet';
import { SIDES } from '../look';
import type { Lookout } from '../lookout';
import meta from '../meta.json';
import type { Boat, Entry, Seat, State } from '../state';
import { boatOn } from './sea';

const KRAKEN_ROUNDS = 4;

function roundLabel({ turns }: State): string {
  // Two visits make a round, one for each seat. With 0 turns this reads ROUND 1 and IN 4; with 7
  // turns the round is 3 and one is left, so ROUND 4 says WAKES; with 8 the count is back at IN 4.
  const round = Math.floor(turns / 2);
  const left = KRAKEN_ROUNDS - (round % KRAKEN_ROUNDS);
  return `ROUND ${round + 1} · KRAKEN ${left === 1 ? 'WAKES' : `IN ${left}`}`;
}

function placeOf({ nums, ring, kraken, ...boat }: Boat): string {
  // Tested first, since a lost boat's fate replaces its place. The Kraken's mark only matters once
  // the boat is down.
  if (boat.hits >= boat.hp) return kraken ? 'TAKEN BY THE KRAKEN' : 'SUNK';
  const where = { ALL: 'All of', T: 'Treble', D: 'Double', IS: 'Inner single' }[ring];
  return `${where} ${nums.join(' + ')}`;
}

/** The same where there is room for a word only. */
const shotAt = ({ nums: [first, second], ring }: Boat): string =>
  ({ ALL: second ? `${first}+${second}` : `${first}`, T: `T${first}`, D: `D${first}`, IS: `S${first} in` })[ring];

/** Where its last ball comes down is still to be seen. */
function Slots({ darts, firing }: { darts: readonly Entry[]; firing: boolean }) {
  return (
    <ol class="cp-visit">
      {range(0, VISIT_DARTS - 1).map((place) => {
        const dart = darts[place];
        // Only the last dart is held back. With two darts thrown and firing on, place 0 is known
        // because 0 < 1, but place 1 shows its label with dots for the note and gets no class for
        // its kind.
        const known = !firing || place < darts.length - 1;
        // The slot whose place equals the number of darts is the next to fill. After a full visit
        // no place matches, so none is marked.
        return (
          <li key={place} class={classes(dart ? known && dart.kind : 'empty', place === darts.length && 'next')}>
            <b>
              <Instant>{dart?.label ?? ''}</Instant>
            </b>
            {dart && (
              <small>
                <Fit>{known ? dart.note : '…'}</Fit>
              </small>
            )}
          </li>
        );
      })}
    </ol>
  );
}

function Thrower({ state, firing }: { state: State; firing: boolean }) {
  const { names, turn, darts } = state;
  return (
    <header class="pl-panel cp-now" style={shaded(SIDES[turn])}>
      <p class="pl-kicker">
        <span>{meta.title} · </span>
        {roundLabel(state)}
      </p>
      <h1>
        <Fit>{names[turn]?.toUpperCase() ?? ''}</Fit>
      </h1>
      <Slots darts={darts} firing={firing} />
    </header>
  );
}

/**
 * The pips are struck from the right: a boat of 4 hp with 1 hit has pip 4 marked, as 4 > 3, and
 * the first three left whole.
 */
function Fleet({ seat, state, ships }: { seat: Seat; state: State; ships: readonly Boat[] }) {
  const { names, turn, phase } = state;
  const fleet = fleetOf(ships, seat);
  // Outside play neither fleet is marked as up or waiting, whoever's turn the state still holds.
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
          <li key={boat.id} class={classes(!afloat(boat) && 'sunk', burning(boat) && 'burning')}>
            <b>{KINDS[boat.type].name}</b>
            <small>{placeOf(boat)}</small>
            <em>{shotAt(boat)}</em>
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
  // The bull is settled before looking for boats, so it keeps its gold even if a boat were listed
  // on it.
  if (bed.segment === BULL) return bed.multiplier === 2 ? '#e0a43a' : '#e3c48a';
  const boat = boatOn(bed, ships);
  if (!boat) return bed.dark ? '#0c2f38' : '#103a44';
  // boatOn also finds sunk boats, so this must come before the side's colours or a wreck would
  // look like a target. A boat still afloat turns to the darker shade at its first hit.
  if (!afloat(boat)) return '#3a3632';
  const { colour, dark } = SIDES[boat.owner];
  return boat.hits ? dark : colour;
}

export function Hud({ page, state, lookout }: { page: Page; state: State; lookout: Lookout }) {
  // Asked once and passed to both fleets and the test board, so they agree with each other within
  // a drawing.
  const ships = lookout.seen(state.ships);
  return (
    <>
      <Thrower state={state} firing={lookout.firing.value > 0} />
      <Trailing>
        {SEATS.map((seat) => (
          <Fleet key={seat} seat={seat} state={state} ships={ships} />
        ))}
        <TestBoard page={page} fill={(bed) => testFill(bed, ships)} />
      </Trailing>
    </>
  );
}
