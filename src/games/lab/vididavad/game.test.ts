/*
 * Plays whole games through the runner, without a scene and on fake timers, and compares what the
 * rules know with what the players are shown. `openKnown` gives both sides the same fleet, so a
 * test can name the darts that hit. Stopping the clock partway catches a shot in flight; running
 * all timers lets the play-back finish. Further cases cover undo, the Admiral, placing and the
 * computer's aim.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { range } from '../../../common/numbers';
import type { RosterEntry } from '../../../contract/launch';
import { bench } from '../kit/test-bench';
import game from './game';
import { emptyDraft, takesTap, tapCell } from './placing';
import type { SeaScene } from './scene';
import type { Cell, SeaState, Ship } from './state';
import type { SeaView } from './view';

/**
 * The destroyer lies across both zones of 17, so a D17 sinks it with one dart, and the submarine
 * lies wholly in the inner zone.
 */
const FLEET: Ship[] = [
  { type: 'flagship', cells: ['O20', 'O1', 'O18', 'O4'] },
  { type: 'battleship', cells: ['O6', 'O10', 'O15'] },
  { type: 'destroyer', cells: ['O17', 'I17'] },
  { type: 'submarine', cells: ['I8', 'I11'] },
];

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A game in 2D, on fleets that the test knows if it asks for `place`. */
async function open(options: object, roster: RosterEntry[] = [{ name: 'Ann' }, { name: 'Bob' }]) {
  // A fixed host seed keeps the random parts of a game the same on each run.
  const table = bench<SeaState, SeaScene, SeaView>(game, { hostSeed: () => 7 });
  const { runner } = table;
  runner.stage.goFlat();
  runner.takeRoster(roster, { autostart: true, ...options });
  await vi.runAllTimersAsync();
  // Reads the called state beside the view, as the two differ while a shot is in the air.
  const hud = () => game.hud(runner.ctx.called as SeaState, runner.view.value as SeaView, runner.ctx);
  const place = (side: string) => runner.ctx.act({ type: 'place', side, ships: FLEET });
  return { ...table, hud, place, state: () => runner.state.value as SeaState };
}

async function openKnown() {
  const table = await open({ place: 'own' });
  table.place('red');
  table.place('blue');
  await vi.runAllTimersAsync();
  // Empties the arrays in place, since the bench keeps writing to these same ones; the tests then
  // see nothing from the opening.
  table.banners.length = table.sounds.length = 0;
  return table;
}

it('shows a hit when the shell lands, while the rules have long known it', async () => {
  const { throwDarts, hud, banners, sounds, state } = await openKnown();
  throwDarts('S20');
  const seen = () => [hud().pills?.[0]?.v, hud().aim?.text.slice(0, 12), hud().readout?.v];
  // The rules hold the hit at once, yet the pill still reads 0/11 and there is no readout. The 650
  // ms that follow are the flat flight time of `fire`.
  expect([state().seas.blue.fired.O20, ...seen()]).toEqual(['hit', '0/11', 'Treble = VID', undefined]);
  await vi.advanceTimersByTimeAsync(650);
  expect([...seen(), hud().aim?.text]).toEqual(['1/11', 'Burning ship', 'HIT', 'Burning ship on 20: try 5 or 1']);
  throwDarts('D17');
  await vi.runAllTimersAsync();
  // The D17 strikes O17 and I17, so one landing counts two hits, and the sinking follows as a step
  // of its own.
  expect([banners, sounds]).toEqual([
    ['HIT! / S20', 'TORPEDO! / D17', '2 HITS! / TORPEDO', 'Destroyer sunk! / BLUE fleet'],
    ['boom', 'hit', 'whoosh', 'hit', 'sunk'],
  ]);
});

// S17 counts as outer, which leaves the outer 2 and 3 beside it. In the second case Ann has used
// those up as well, and the three misses are Bob's visit, so only the inner 17 is left.
it.each([
  ['S17', 'try 2 or 3'],
  ['S17 S3 S2 MISS MISS MISS', 'try treble 17'],
  ['T17', 'try outer 17'],
])('after %s, names a bed that nobody has fired at: %s', async (shots, advice) => {
  const { throwDarts, hud } = await openKnown();
  throwDarts(shots);
  await vi.runAllTimersAsync();
  expect(hud().aim?.text).toBe(`Burning ship on 17: ${advice}`);
});

it('takes back a shot in mid-air, silently', async () => {
  const { throwDarts, runner, banners, sounds } = await openKnown();
  throwDarts('T20');
  // Less than half of the flight, so the launch banner and sound have come but neither the landing
  // sound nor the landing banner.
  await vi.advanceTimersByTimeAsync(300);
  runner.undo();
  await vi.runAllTimersAsync();
  expect([sounds, banners, runner.view.value?.volley]).toEqual([['fanfare'], ['VIDIDAVAD! / T20'], null]);
});

it('takes back the winning shot from the results', async () => {
  const { throwDarts, runner, hud } = await openKnown();
  // Ann misses on each visit while Bob sinks everything. His first eight darts take 4 cells of the
  // flagship, 3 of the battleship and 2 of the destroyer, which is 9; the T8 takes I8 and I11
  // together for 11. Undoing it gives 9/11 again.
  throwDarts('MISS MISS MISS D20 D1 D18 MISS MISS MISS D4 D6 D10 MISS MISS MISS D15 D17 T8');
  await vi.runAllTimersAsync();
  expect([runner.display.screen.value, runner.display.outcome.value?.results.title]).toEqual(['over', 'BOB WINS']);
  runner.undo();
  await vi.runAllTimersAsync();
  expect([runner.display.screen.value, runner.view.value?.won, hud().pills?.[1]?.v]).toEqual(['play', null, '9/11']);
});

it('lets the Admiral fire his three shots one by one', async () => {
  const { throwDarts, banners, hud } = await open({}, [{ name: 'Ann' }]);
  throwDarts('MISS MISS MISS');
  await vi.runAllTimersAsync();
  expect(banners.filter((banner) => banner.startsWith('THE ADMIRAL'))).toEqual(['THE ADMIRAL FIRES / 3 quick shots']);
  // The readout still shows Ann's own last dart, because `fire` leaves `last` alone for a side
  // without players.
  expect([hud().who?.name, hud().readout?.v]).toEqual(['Ann to throw', 'SHORT']);
});

it('turns to the player’s own sea for the Admiral’s shots, and names him while he fires', async () => {
  const { throwDarts, runner, hud } = await open({}, [{ name: 'Ann' }]);
  const seen: string[] = [];
  const see = (what: string) => () => void seen.push(`${what}: ${hud().who?.name}`);
  // All kinds that reach a cell are recorded as `shot`, so the test does not depend on which of
  // them the Admiral fires. The recorders return nothing, and `fire` then waits its short default
  // time.
  const shots = { shot: see('shot'), vididavad: see('shot'), torpedo: see('shot'), short: see('short') };
  const scene = { ...shots, turn: (side: string) => void seen.push(`sea: ${side}`), sunk: () => 0 };
  // Put in after the start has been played, so this scene can do without `play`.
  vi.spyOn(runner.stage.scene, 'value', 'get').mockReturnValue(scene as unknown as SeaScene);
  throwDarts('MISS MISS MISS');
  await vi.runAllTimersAsync();
  const his = 'shot: The Admiral to throw';
  // Cutting at the turn to the blue sea drops Ann's short shots; the sea must turn before his
  // first shot and back after his third.
  expect(seen.slice(seen.indexOf('sea: blue'))).toEqual(['sea: blue', his, his, his, 'sea: red']);
});

describe('placing fleets', () => {
  it('covers the screen for each side in turn, and again after an undo, without the app’s pad', async () => {
    const { runner, place, state, heard } = await open({ place: 'own' });
    const cover = () => runner.display.cover.value;
    // Nobody has a turn while fleets are being placed.
    expect([JSON.stringify(cover()?.content).includes('BOB, LOOK AWAY'), runner.turn()]).toEqual([true, null]);
    cover()?.onTap?.();
    expect([cover(), runner.view.value?.placer]).toEqual([null, 'red']);
    place('red');
    await vi.runAllTimersAsync();
    expect([state().placing, runner.view.value?.placer, !!cover()]).toEqual(['blue', null, true]);
    runner.undo();
    expect([state().placing, state().fleets.red, !!cover()]).toEqual(['red', null, true]);
    place('red');
    place('blue');
    runner.undo();
    // The pad is off while fleets are placed, on once both are there, and off again when the undo
    // returns to placing.
    expect(heard('plix:entry').map(({ on }) => on)).toEqual([false, true, false]);
  });

  it('fills one ship after another, and gives a tapped cell back', () => {
    const cells = 'O20 O1 O18 O4 O6'.split(' ') as Cell[];
    const draft = cells.reduce(tapCell, emptyDraft());
    // The first four cells fill the flagship, so the fifth moves on to the battleship by itself.
    expect([draft.current, draft.ships[1]?.cells]).toEqual(['battleship', ['O6']]);
    expect([
      takesTap({ ...draft, current: 'flagship' }, 'O2'),
      takesTap({ ...draft, current: 'flagship' }, 'O4'),
    ]).toEqual([false, true]);
    // Tapping a cell of a finished ship frees it and makes that ship current again, so that its
    // gap can be filled.
    expect(tapCell(draft, 'O18')).toMatchObject({
      current: 'flagship',
      ships: [{ cells: ['O20', 'O1', 'O4'] }, {}, {}, {}],
    });
  });
});

describe('a computer', () => {
  it('hunts beside a burning ship, else down a spotted lane, else where nobody has fired', async () => {
    const { runner, state } = await openKnown();
    // Swaps in a made-up blue sea and writes the chosen aim as a dart, such as D1 for a double 1.
    const aimAt = (fired: object, spotted: number[] = []) => {
      const aim = game.cpu({ ...state(), seas: { ...state().seas, blue: { fired, spotted, sunk: [] } } })?.aim;
      return `${'SDT'[(aim?.multiplier ?? 1) - 1]}${aim?.segment}`;
    };
    // With 5 missed, the 1 is the open side of the burning 20. Once that is missed too, the inner
    // 20 is left, which a treble reaches.
    expect([aimAt({ O20: 'hit', O5: 'miss' }), aimAt({ O20: 'hit', O5: 'miss', O1: 'miss' })]).toEqual(['D1', 'T20']);
    // Two hits in a row show the ship's direction, and the hunt goes on past the 1 to the 18.
    expect(aimAt({ O20: 'hit', O1: 'hit', O5: 'miss' })).toBe('D18');
    expect(aimAt({ O3: 'miss' }, [17])).toBe('D17');
    // With nothing to follow, the aim must vary with the seed.
    const seen = range(1, 30).map((seed) => game.cpu({ ...state(), seed })?.aim.segment);
    expect(new Set(seen).size).toBeGreaterThan(10);
    expect(runner.turn()?.seat).toBe(0);
  });

  it('finds a whole fleet in a game without a last round', async () => {
    const { runner, throwDarts, state } = await open({ cap: 0 }, [
      { name: 'A', cpu: 'pro' },
      { name: 'B', cpu: 'pro' },
    ]);
    // The bound of 400 darts ends the loop even when no side wins, and the check on the winner
    // then fails instead of the test hanging.
    for (let dart = 0; dart < 400 && runner.running; dart++) {
      const aim = runner.turn()?.aim;
      // Two darts in three fall a number short.
      throwDarts(dart % 3 ? `S${aim?.segment}` : `${'SDT'[(aim?.multiplier ?? 1) - 1]}${aim?.segment}`);
    }
    expect(state().winner).not.toBeNull();
  });
});
