/*
 * Plays whole games through init and reduce, with darts written as a line of labels, and checks
 * the resulting state and the events on the way. Most cases start from a known fleet on both sides
 * and a fixed seed, so hits can be worked out by hand. Later groups cover last stands, the round
 * cap, duels, the Admiral's answers and the placing of fleets.
 */
import { describe, expect, it } from 'vitest';
import { range } from '../../../common/numbers';
import { parse } from '../../show/parse';
import type { GameOptions, LabPlayer } from '../kit/types';
import { validateFleet } from './fleet';
import { stats, VididavadLogic } from './logic';
import type { SeaEvent, SeaState, Ship, Side } from './state';

const { init, reduce } = VididavadLogic;

/** The same for both sides, which leaves the inner cells of 13 to 11 and of 5 to 18 empty. */
const FLEET: Ship[] = [
  { type: 'flagship', cells: ['O20', 'O1', 'O18', 'O4'] },
  { type: 'battleship', cells: ['O6', 'O10', 'O15'] },
  { type: 'destroyer', cells: ['O17', 'I17'] },
  { type: 'submarine', cells: ['I8', 'I11'] },
];
/**
 * Nine darts, or three full visits, that hit ten of the eleven ship cells. Each double fires the
 * outer and the inner cell of its number, so D17 sinks the destroyer alone. Only I11 stays afloat,
 * and S11/inner then finishes the fleet.
 */
const ALL_BUT_ONE = 'D20 D1 D18 D4 D6 D10 D15 D17 S8/inner'.split(' ');
const IDLE = 'MISS MISS MISS';

const player = (name: string, cpu: LabPlayer['cpu'] = null): LabPlayer => ({ name, color: '', cpu });

/**
 * The fixed seed makes each game repeatable. With no options both fleets are drawn at once, so the
 * state is already in play.
 */
const open = (seats: number, opts: GameOptions = {}, seed = 5, rematch: unknown = null): SeaState =>
  init({ players: range(1, seats).map((seat) => player(`P${seat}`)), opts, seed, rematch });

/** A game whose fleets the test knows. */
function start(opts: GameOptions = {}, seats = 2, rematch: unknown = null): SeaState {
  // The drawn fleets are replaced only after init, so the rest of the state is what a real game
  // has.
  const state = open(seats, opts, 5, rematch);
  return { ...state, fleets: { red: FLEET, blue: FLEET } };
}

/** The last state, with the events of every step. */
function play(from: SeaState, darts: string): SeaState {
  // Events start empty here, so the helpers below see only what this call caused, not what led up
  // to it.
  let state = { ...from, events: [] as SeaEvent[] };
  for (const label of darts.split(' ')) {
    // A label may carry a ring after a slash: "S20/inner" is a single 20 with ring inner, while
    // "S20" leaves the ring out.
    const [code = '', ring] = label.split('/');
    const dart = { ...parse(code), ...(ring && { ring }) };
    const next = reduce(state, { type: 'dart', dart: dart as never });
    // The reducer hands back the very same object when it refuses an action. Without this check a
    // dart thrown out of turn would pass unnoticed.
    if (next === state) throw new Error(`${label} was refused`);
    // Each step begins with an empty event list, so the events have to be gathered by hand.
    state = { ...next, events: [...state.events, ...next.events] };
  }
  return state;
}

const kinds = ({ events }: SeaState) => events.map(({ t }) => t).join(' ');
const only = <Kind extends SeaEvent['t']>(state: SeaState, kind: Kind) =>
  state.events.filter((event): event is Extract<SeaEvent, { t: Kind }> => event.t === kind);
/**
 * The shot index counts darts of both sides, so with full visits shot 3 is the second side's first
 * dart.
 */
const firedAt = (state: SeaState, shot = 0) =>
  only(state, 'fire')
    [shot]?.cells.map(({ cell }) => cell)
    .join(' ');

/** Sinks the enemy fleet dart by dart, the other side missing in between. */
const sinking = (between: string) =>
  ALL_BUT_ONE.map((dart, index) => (index % 3 === 2 ? `${dart} ${between}` : dart)).join(' ');

describe('a dart', () => {
  it.each([
    ['T20', 'vididavad', 'I20 I5 I1'],
    ['D20', 'torpedo', 'O20 I20'],
    ['S20/inner', 'single', 'I20'],
    ['S20/outer', 'single', 'O20'],
    ['S20', 'single', 'O20'],
    ['MISS', 'short', ''],
  ])('%s is a %s at %s', (dart, kind, cells) => {
    const state = play(start(), dart);
    expect(firedAt(state)).toBe(cells);
    expect(state.last).toMatchObject({ by: 'red', kind });
  });

  // Red is the Rookie, so its double also takes the outer neighbours O5 and O1. Blue's D20 is shot
  // 3 and reaches two cells, its outer bull is grounded, and its bull hits because an air strike
  // picks a ship cell not yet hit.
  it('reaches further for a Rookie, and finds no plane for a Sharpshooter', () => {
    const state = play(start({ hcRed: 'rookie', hcBlue: 'sharp' }), `D20 MISS MISS D20 25 BULL`);
    expect([firedAt(state), firedAt(state, 3)]).toEqual(['O20 I20 O5 O1', 'O20 I20']);
    expect(only(state, 'fire').slice(4)).toMatchObject([
      { kind: 'grounded', cells: [] },
      { kind: 'air', cells: [{ result: 'hit' }] },
    ]);
  });

  it('changes nothing where somebody has fired', () => {
    // T16 covers I16, I7 and I8. I8 was hit by the dart before, so it comes back as already and
    // red's score stays at one hit.
    const state = play(start(), 'S8/inner T16 MISS');
    expect(only(state, 'fire')[1]?.cells).toEqual([
      { cell: 'I16', result: 'miss' },
      { cell: 'I7', result: 'miss' },
      { cell: 'I8', result: 'already' },
    ]);
    expect(stats(state)).toEqual({ red: { hits: 1, sunk: 0 }, blue: { hits: 0, sunk: 0 } });
  });

  it('sinks a ship with its last cell', () => {
    const state = play(start(), 'S17/inner S17/outer');
    expect(only(state, 'sunk')).toEqual([{ t: 'sunk', sea: 'blue', type: 'destroyer', cells: ['O17', 'I17'] }]);
  });
});

it('lights a new lane with every spotter plane while there is one, and darkens what is cleared', () => {
  // Every third bull is followed by three misses, which spend the other side's visit. Twelve bulls
  // therefore make four visits, and red is to throw again afterwards.
  const outerBulls = (count: number) => range(1, count).map((dart) => (dart % 3 ? '25' : `25 ${IDLE}`));
  const state = play(start({ cap: 0 }), outerBulls(12).join(' '));
  // Ten lanes hold a ship: four, three, one and two.
  expect([state.seas.blue.spotted.length, new Set(state.seas.blue.spotted).size]).toEqual([10, 10]);
  // Only ten lanes can be lit, so the last two bulls find no new one. They must still name a lane,
  // one that is lit already.
  expect(state.seas.blue.spotted).toContain(only(state, 'fire').findLast(({ kind }) => kind === 'spot')?.n);
  // D17 fires both cells of the destroyer, so no ship cell is left in lane 17 and its light goes
  // out.
  const cleared = play(state, 'D17');
  expect(only(cleared, 'unspot')).toEqual([{ t: 'unspot', sea: 'blue', n: 17 }]);
  expect(cleared.seas.blue.spotted).not.toContain(17);
});

describe('a fleet sunk', () => {
  it('by the first side gives the other one last visit', () => {
    // Red goes first and sinks the last cell with the first dart of its fourth visit. Its other
    // two darts are not thrown; blue is on at once.
    const state = play(start(), `${sinking(IDLE)} S11/inner`);
    expect(kinds(state)).toMatch(/fire sunk fleet laststand$/);
    expect(state).toMatchObject({ phase: 'laststand', side: 'blue', cur: 1, visitDart: 0 });
    expect(play(state, IDLE)).toMatchObject({ winner: 'red', how: 'laststand', over: true });
  });

  it('by the second side wins at once', () => {
    // Red's opening misses shift the sequence to blue. Blue threw second, so both have had their
    // chance and no last stand follows.
    const state = play(start(), `${IDLE} ${sinking(IDLE)} S11/inner`);
    expect(state).toMatchObject({ winner: 'blue', how: 'fleet' });
  });

  it('by both in the last stand leads to Sudden Death, at once', () => {
    // Doubles each group of three darts, so both sides throw the same visit in turn and both are
    // left with only I11.
    const both = ALL_BUT_ONE.join(' ').replace(/(\S+ \S+ \S+) ?/g, '$1 $1 ');
    // Blue sinks I11 with the second dart of its last stand, and the third is never thrown.
    const state = play(start(), `${both}S11/inner MISS S11/inner`);
    expect(state).toMatchObject({ phase: 'sudden', side: 'red', cur: 0, visitDart: 0 });
  });
});

describe('the round cap', () => {
  // One round each. The first case is 1 hit to 0. In the second both have 2 hits, but D17 sank a
  // destroyer, so blue wins on ships. In the third hits and ships are level, which means Sudden
  // Death.
  it.each([
    ['S20 MISS MISS MISS MISS MISS', { winner: 'red', how: 'cap' }],
    ['S20 S1 MISS D17 MISS MISS', { winner: 'blue', how: 'cap' }],
    ['S20 MISS MISS S1 MISS MISS', { winner: null, phase: 'sudden' }],
  ])('after %s', (darts, outcome) => {
    expect(play(start({ cap: 1 }), darts)).toMatchObject(outcome);
  });

  it('leads to duels of one dart each, until one is higher', () => {
    // Both sides miss in the only round. Seats 2 and 3 then duel: T20 against T20 ties at 60, and
    // D13 beats 25 with 26.
    const state = play(start({ cap: 1 }, 4), `${IDLE} ${IDLE} T20 T20 25 D13`);
    // The first turn event belongs to the ordinary round and is skipped. After the tie the same
    // two seats throw again.
    expect(only(state, 'turn').slice(1)).toMatchObject([
      { side: 'blue', seat: 3, sudden: true },
      { side: 'red', seat: 2, sudden: true },
      { side: 'blue', seat: 3, sudden: true },
    ]);
    expect(only(state, 'tie')).toEqual([{ t: 'tie', value: 60 }]);
    expect(state).toMatchObject({ winner: 'blue', how: 'sudden', visitDart: 0 });
  });
});

// The number of players can overrule the wish: one is always solo, two cannot be teams and three
// cannot be 1v1. A solo game seats only the first player.
it.each([
  [1, 'teams', 'solo', 1],
  [4, 'solo', 'solo', 1],
  [2, 'teams', '1v1', 2],
  [3, '1v1', 'teams', 3],
])('%i players who chose %s play %s', (seats, wanted, mode, seated) => {
  const state = open(seats, { mode: wanted });
  expect([state.mode, state.players.length]).toEqual([mode, seated]);
});

it('lets each team take its visits in turn, and the losers begin the rematch', () => {
  const state = play(start({}, 5, { first: 'blue' }), Array(6).fill(IDLE).join(' '));
  // Red has seats 0, 2 and 4, blue has 1 and 3. Blue opens with seat 1, which has no turn event,
  // and each side then goes through its own seats.
  expect([state.first, only(state, 'turn').map(({ seat }) => seat)]).toEqual(['blue', [0, 3, 2, 1, 4, 3]]);
});

describe('the Admiral', () => {
  it.each(['cadet', 'captain', 'admiral'])(
    'answers as %s within the step, and never fires twice at a cell',
    (level) => {
      for (const seed of range(1, 40)) {
        let state = open(1, { level, cap: 8 }, seed);
        while (state.phase === 'play') {
          // One visit of misses holds the Admiral's whole answer, since the last of the three
          // darts triggers it in the same step.
          state = play(state, IDLE);
          const shots = only(state, 'fire').filter(({ by }) => by === 'blue');
          // Checked only while play goes on, as sinking the last ship can end the Admiral's visit
          // before its third dart.
          if (state.phase === 'play') expect([shots.length, state.cur]).toEqual([3, 0]);
          for (const { kind, cells } of shots) {
            // A treble is let off, because all three of its cells may have been fired at before.
            expect(cells.some(({ result }) => result !== 'already') || kind === 'vididavad').toBe(true);
          }
        }
        // The player never hits, so the Admiral wins on hits or ships, or a cap without any hits
        // leads to Sudden Death.
        expect(state.winner ?? state.phase).toMatch(/blue|sudden/);
      }
    },
  );

  it('chases a burning ship from captain up', () => {
    const burning = start({ mode: 'solo', level: 'captain' }, 1);
    // Only O1 is hit, so the rest of the ship can lie on O20 or O18 along the ring, or across the
    // number on I1.
    burning.seas.red.fired = { O1: 'hit' };
    for (const seed of range(1, 40)) {
      const [first] = only(play({ ...burning, seed }, IDLE), 'admiral');
      expect(['O20', 'O18', 'I1']).toContain(first?.aimed);
    }
  });

  it('fights a duel to its end', () => {
    const tied = { ...start({ mode: 'solo', cap: 1 }, 1), phase: 'sudden', sd: { vals: {} } } as SeaState;
    // The player's miss is worth 0. The Admiral answers in the same step, and with this seed its
    // dart is higher, so no tie follows.
    expect(kinds(play(tied, 'MISS'))).toBe('duel turn admiral duel win');
  });
});

describe('placing fleets', () => {
  const place = (state: SeaState, side: Side, ships: unknown = FLEET) => reduce(state, { type: 'place', side, ships });

  it('asks each side, and takes nothing else meanwhile', () => {
    const asked = open(2, { place: 'own' });
    expect(asked).toMatchObject({ phase: 'place', placing: 'red', fleets: { red: null, blue: null } });
    // Refusals are checked by identity: neither a dart nor the wrong side's fleet may produce a
    // new state.
    expect(reduce(asked, { type: 'dart', dart: { segment: 20, multiplier: 3 } })).toBe(asked);
    expect(place(asked, 'blue')).toBe(asked);
    const broken = place(asked, 'red', FLEET.slice(1));
    expect(broken.events).toEqual([{ t: 'invalid', side: 'red', why: 'A fleet is 4 ships' }]);
    // A broken fleet does give a new state, but only its events may differ. Even the seed stays,
    // as nothing was drawn.
    expect({ ...broken, events: asked.events }).toEqual(asked);
    const next = place(asked, 'red');
    expect(next.events).toEqual([{ t: 'place', side: 'blue' }]);
    const ready = reduce(next, { type: 'randomFleet', side: 'blue' });
    expect(ready).toMatchObject({ phase: 'play', placing: null, cur: 0, events: [{ t: 'start', first: 'red' }] });
    expect(ready.fleets.red).toEqual(FLEET);
    expect(validateFleet(ready.fleets.blue)).toBeNull();
  });

  // A side is asked when at least one person sits on it. In the last case Ann has seat 2, which is
  // red, next to a computer on seat 0.
  it.each([
    [[player('Ann')], 'red'],
    [[player('Ann'), player('CPU', 'easy')], 'red'],
    [[player('CPU', 'easy'), player('Ann')], 'blue'],
    [[player('CPU', 'easy'), player('CPU 2', 'easy')], null],
    [[player('CPU', 'easy'), player('CPU 2', 'easy'), player('Ann')], 'red'],
  ])('leaves a side of computers alone to chance', (players, placing) => {
    const state = init({ players, opts: { place: 'own' }, seed: 5, rematch: null });
    expect([state.placing, state.phase]).toEqual([placing, placing ? 'place' : 'play']);
    if (placing) expect(place(state, placing as Side).phase).toBe('play');
  });
});
