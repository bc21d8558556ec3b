/*
 * Plays the rules through short dart labels and checks the state and events that come out. `start`
 * or `ring` builds a state, tests overwrite the fields they care about, and `play` runs the labels
 * and gathers the events of each step. Labels name corners by seat, because which numbers a seat
 * owns depends on the deal.
 */
import { describe, expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { rules } from '../kit/test-rules';
import type { GameOptions } from '../kit/types';
import { cornerOf, settings, TopRopeTumbleLogic } from './logic';
import type { RingEvent, RingState, Wrestler } from './state';
import { shortName } from './view';

const { game, play: playShots } = rules(TopRopeTumbleLogic);
const start = (seats = 4, opts: GameOptions = {}) => game(opts, seats);

/** Everybody past their entrance, with these changes by seat. */
const ring = (seats: number, changes: Partial<Wrestler>[] = [], more: Partial<RingState> = {}): RingState => {
  // The changes are spread last, so a test can set `entered` back to false. Without `entered:
  // true` nobody could fall below 1 Stamina.
  const state = start(seats);
  return { ...state, w: state.w.map((one, seat) => ({ ...one, entered: true, ...changes[seat] })), ...more };
};

/** Throws labels; "T@2" is a treble on seat 2's first number, "S@ropes" a rope. Keeps every step's events. */
function play(from: RingState, labels: string): RingState {
  // `reduce` starts each step with empty events, so they are joined here; those already in `from`
  // are dropped first.
  return labels.split(' ').reduce(
    (state, label) => {
      // With four players, `T@1` becomes `T6` if seat 1 was dealt the corner starting at 6.
      // `S@ropes` becomes `S@13` and loses its `@` on the next line. The pattern takes one digit,
      // so seats 0 to 9.
      const named = label
        .replace('ropes', String(state.ropes[0]))
        .replace(/@(\d)$/, (_, seat) => `${cornerOf(state, Number(seat))[0]}`);
      const next = playShots(state, named.replace('@', ''));
      return { ...next, events: [...state.events, ...next.events] };
    },
    { ...from, events: [] } as RingState,
  );
}

/**
 * The type guard lets tests read the fields of that one kind of event.
 */
const only = <Kind extends RingEvent['t']>({ events }: RingState, kind: Kind) =>
  events.filter((event): event is Extract<RingEvent, { t: Kind }> => event.t === kind);
const stamina = ({ w }: RingState) => w.map((one) => one.stamina);

describe('the set-up', () => {
  it('deals every number to one corner or the ropes, at any size', () => {
    const ropes = range(2, 12).map((seats) => {
      const state = start(seats);
      const owned = range(0, seats - 1).flatMap((seat) => cornerOf(state, seat));
      // Shows that no number is lost. Overlapping corners would pass here but raise the rope
      // counts below.
      expect(new Set([...owned, ...state.ropes]).size).toBe(20);
      return state.ropes.length;
    });
    // What the corners leave of 20: two of 7 leave 6, ten of 2 leave 0, eleven of 1 leave 9.
    expect(ropes).toEqual([6, 5, 4, 5, 2, 6, 4, 2, 0, 9, 8]);
    expect(start(4).layout.map(({ nums }) => nums.join())).toEqual([
      '20,1,18,4',
      '6,10,15,2',
      '3,19,7,16',
      '11,14,9,12',
    ]);
  });

  // Numbers may come as strings. Values that are out of range, null or unreadable fall back to the
  // default for that many players, as in the last row.
  it.each([
    [4, {}, { stamina: 6, size: 4, rungTarget: 3, comebacks: 1, sdRound: 6 }],
    [8, { corners: 'smaller', sd: 'off' }, { stamina: 4, size: 1, rungTarget: 3, sdRound: 0 }],
    [9, { stamina: '8', comebacks: 0, rungs: 5, sd: '2' }, { stamina: 8, comebacks: 0, rungTarget: 5, sdRound: 2 }],
    [12, { stamina: 99, comebacks: null, rungs: 'x', sd: 1 }, { stamina: 3, comebacks: 1, rungTarget: 2, sdRound: 3 }],
  ])('for %i players with %j', (seats, opts, expected) => {
    expect(settings(seats, opts)).toMatchObject(expected);
  });
});

describe('in the ring', () => {
  // Seat 0 throws and everybody starts at 6. After `D@1` seat 1 stands at 4, so the 25, which
  // strikes only the strongest, spares it.
  it.each([
    ['S@1', [6, 5, 6, 6]],
    ['D@1', [6, 4, 6, 6]],
    ['T@1', [6, 3, 6, 6]],
    ['25', [6, 5, 5, 5]],
    ['BULL', [6, 5, 5, 5]],
    ['D@1 25', [6, 4, 5, 5]],
    ['S@0 S@ropes MISS', [6, 6, 6, 6]],
  ])('%s leaves Stamina at %j', (labels, expected) => {
    expect(stamina(play(ring(4), labels))).toEqual(expected);
  });

  // The treble would take 3 from 2 but stops at 1, so it removes 1; the single then removes
  // nothing.
  it('keeps whoever makes an entrance at 1', () => {
    const entering = { entered: false, stamina: 2 };
    const [first, second] = only(play(ring(3, [{}, entering]), 'T@1 S@1'), 'slam');
    expect(first).toMatchObject({ stamina: 1, removed: 1, held: true, out: false });
    expect(second).toMatchObject({ stamina: 1, removed: 0, held: true });
  });

  it('says why a dart did nothing', () => {
    const state = play(ring(4, [{}, { where: 'side', stamina: 0 }]), 'S@ropes S@1 S@0');
    expect(only(state, 'nothing').map(({ why }) => why)).toEqual(['ropes', 'ringside', 'own']);
  });
});

describe('over the top', () => {
  // Rungs last from turn to turn: the D20 gives two, the other two seats miss three darts each,
  // and the S20 makes the third. With its comeback used, the next fall is final.
  it('gives one dart a turn to climb back, once', () => {
    const out = play(ring(3, [{}, { stamina: 3 }]), 'T@1 MISS MISS');
    expect(out).toMatchObject({ cur: 1, kind: 'runin', w: [{ kos: 1, dmg: 3 }, { where: 'side' }, {}] });
    const climbing = play(out, 'D20');
    expect(climbing).toMatchObject({ cur: 2, kind: 'visit', w: [{}, { rungs: 2 }, {}] });
    const back = play(climbing, 'MISS MISS MISS MISS MISS MISS S20');
    expect(back.w[1]).toMatchObject({ where: 'ring', stamina: 1, comebacks: 0, cbs: 1, entered: true });
    const gone = play(back, 'S@1 MISS MISS');
    expect(gone).toMatchObject({ cur: 0, w: [{}, { where: 'gone' }, {}] });
  });

  // Seat 2 still has a comeback, yet the game ends. One bull felling two at once is a wipe, and
  // they share second place.
  it('ends the game with the last one in the ring, whoever could still climb', () => {
    const last = play(ring(3, [{}, { stamina: 1 }, { where: 'side' }]), 'S@1');
    expect(last).toMatchObject({ over: true, winner: 0, how: 'last' });
    expect(TopRopeTumbleLogic.reduce(last, { type: 'dart' })).toBe(last);
    const wiped = play(ring(3, [{}, { stamina: 1 }, { stamina: 1 }]), 'BULL');
    expect(wiped).toMatchObject({ how: 'wipe', places: [{ seat: 0, place: 1 }, { place: 2 }, { place: 2 }] });
  });
});

describe('Sudden Death', () => {
  // Seat 3 throws last, so its three misses close the round; 6 is the default Sudden Death round
  // for four.
  const last = (round: number, changes: Partial<Wrestler>[] = []) =>
    ring(4, changes, { cur: 3, round, sd: round >= 6 });

  it('sends ringside home and doubles damage', () => {
    // The misses open round 6, then seat 0's single costs 2 instead of 1, from 6 to 4.
    const state = play(last(5, [{}, { where: 'side', stamina: 0 }]), 'MISS MISS MISS S@2');
    expect(only(state, 'sudden')).toEqual([{ t: 'sudden', round: 6, gone: [1] }]);
    expect([state.w[1]?.where, state.w[2]?.stamina]).toEqual(['gone', 4]);
  });

  it('rings the final bell after its second round: Stamina, then damage', () => {
    // Seats 1 and 2 are level at 6 Stamina, so damage of 4 against 2 decides; seat 0 follows with
    // 5.
    const state = play(
      last(7, [{ stamina: 5 }, { dmg: 4 }, { dmg: 2 }, { where: 'gone', outAt: 3 }]),
      'MISS MISS MISS',
    );
    expect(state).toMatchObject({ winner: 1, how: 'cap' });
    expect(state.places.map(({ seat }) => seat)).toEqual([1, 2, 0, 3]);
  });

  it('throws off among equals until one is best', () => {
    const level = play(last(7, [{}, {}, {}, { stamina: 2 }]), 'MISS MISS MISS');
    expect(level).toMatchObject({ phase: 'tiebreak', cur: 0, tb: { ids: [0, 1, 2] } });
    // 60, 60 and 25 drop seat 2, and the other two throw again. Whoever drops out later is placed
    // higher, ahead of seat 3, which never took part.
    const again = play(level, 'T20 T20 25');
    expect(again).toMatchObject({ cur: 0, tb: { ids: [0, 1], rounds: 2 } });
    const over = play(again, 'S20 BULL');
    expect(over).toMatchObject({ winner: 1, how: 'tiebreak' });
    expect(over.places).toEqual([1, 0, 2, 3].map((seat, index) => ({ seat, place: index + 1 })));
  });
});

it('marks corners so that guests and computers can be told apart', () => {
  const names = ['Player 1', 'Player 12', 'CPU Easy', 'CPU Hard', 'Ann', 'Ben'];
  const state = { ...start(names.length), players: names.map((name) => ({ name, color: '' })) };
  expect(names.map((_, seat) => shortName(state, seat))).toEqual(['P1', 'P12', 'CE', 'CH', 'AN', 'BE']);
});
