/*
 * Runs the real Frame, with the settings of real pages, on a tiny game whose state is just the
 * list of random numbers drawn. `bench` supplies the thrown darts and records the messages to the
 * host, and fake timers step through pauses and lags. Tests compare the rules' state, the state on
 * screen and what the host heard.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { PageSettings } from './pages';
import { bench, pages } from './test-bench';
import { nextPlayer, type PageGame, type PageState } from './types';

/**
 * One pick per counted dart: the length tells how many darts stand, and the values show where the
 * random stream was.
 */
interface Tally extends PageState {
  picks: number[];
}

/** Every dart draws a pick. A 20 ends the game after a pause, a 19 a leg and an 18 the visit, which clears the picks. */
const tally: PageGame<Tally, never> = {
  lobby: () => ({ phase: 'setup', picks: [] }),
  begin: () => ({ state: { phase: 'play', picks: [] } }),
  turn: () => ({ seat: 0 }),
  play(before, { segment }, random) {
    const phase = segment === 19 ? 'between' : 'play';
    const state: Tally = { phase, picks: [...before.picks, random()] };
    // The dart's own pick stays in `state`, and the follow-up step clears the list. That gap lets
    // a test tell the screen from the rules.
    if (segment === 18) return { state, next: nextPlayer(() => ({ state: { ...state, picks: [] } })) };
    if (segment !== 20) return { state };
    return { state, next: { pauseMs: 1000, step: () => ({ state: { ...state, phase: 'over' } }) } };
  },
  moveOn: (state) => ({ state: { ...state, phase: 'play' } }),
  endVisit: (state) => ({ state, visitEnded: true }),
  finishNow: (state) => ({ state: { ...state, phase: 'over' } }),
  results: ({ picks }) => [{ seat: 0, placed: 1, score: picks.length }],
  show() {},
};

const pageOf = (key: string) => pages.get(key) as PageSettings;

/**
 * The 60 ms let the autostart fire; without them the game would still be on its setup screen. A
 * seed of 9 is used for online matches, where the page has them.
 */
function started(key: string, seed = 0) {
  const run = bench(pageOf(key), tally, { options: { autostart: true }, seed });
  vi.advanceTimersByTime(60);
  return run;
}

beforeEach(() => void vi.useFakeTimers());
// Also puts back `console.warn`, which one test replaces.
afterEach(() => void vi.useRealTimers().restoreAllMocks());

// Derby takes the segment as the number of players, so T7 means 7 and not 21, while a bull starts
// the game.
it.each([
  ['connect', 'MISS', 'play', 2],
  ['golf', '25', 'setup', 2],
  ['derby', 'T7', 'setup', 7],
  ['shanghai', '7', 'setup', 2],
  ['derby', '25', 'play', 2],
] as const)('on the setup screen of %s, %s leads to %s with %d players', (page, dart, phase, players) => {
  const { frame, state, heard, throwDarts } = bench(pageOf(page), tally);
  throwDarts(dart);
  // The dart that starts a game is not counted, so the host hears of none.
  expect([state().phase, frame.lineUp.count.value, heard('plix:dart')]).toEqual([phase, players, []]);
});

// Online, a bull alone leaves this screen, whatever the page's own setting: derby goes to setup on
// a miss offline but stays put with the seed 9. Balloon stays even on a bull, so the seed by
// itself does not make a page online.
it.each([
  ['connect', 0, '25', 'over'],
  ['duck', 0, '25', 'play'],
  ['duck', 0, 'MISS', 'over'],
  ['derby', 0, 'MISS', 'setup'],
  ['derby', 9, 'MISS', 'over'],
  ['connect', 9, '20', 'over'],
  ['connect', 9, '25', 'play'],
  ['balloon', 9, '25', 'over'],
] as const)('on the end screen of %s with the seed %d, %s leads to %s', (page, seed, dart, phase) => {
  const { state, throwDarts } = started(page, seed);
  throwDarts('20');
  // Offline the 20 ends the game only after its pause of 1000 ms.
  vi.runAllTimers();
  throwDarts(dart);
  expect(state().phase).toBe(phase);
});

it('online, starts itself 60 ms after the roster and not on a dart', () => {
  const { heard, throwDarts } = bench(pageOf('lava'), tally, { seed: 9 });
  // One millisecond short of the start, the bull must do nothing.
  vi.advanceTimersByTime(59);
  throwDarts('25');
  expect(heard('plix:start')).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(heard('plix:start')).toEqual([{ type: 'plix:start', game_key: 'lava', players: ['Ann', 'Bob'] }]);
});

it('only warns of a dart that it cannot read', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { frame, heard, throwDarts } = started('connect');
  throwDarts('T21');
  expect(warn.mock.calls).toEqual([['[ConnectFour] Unrecognised dart:', 'T21']]);
  expect([frame.canUndo.value, heard('plix:dart')]).toEqual([false, []]);
});

it('takes no dart during a pause, and an undo calls off the step behind it', () => {
  const { frame, state, throwDarts } = started('connect');
  // The 5 falls into the pause behind the 20 and is dropped, which leaves one pick.
  throwDarts('20 5');
  expect([frame.turn(), state().picks.length]).toEqual([null, 1]);
  frame.undo();
  // A step that survived the undo would fire here and turn the phase to "over".
  vi.runAllTimers();
  expect([frame.turn(), state()]).toEqual([{ seat: 0 }, { phase: 'play', picks: [] }]);
});

it('shows the last dart of a visit for a moment, in which the next player may throw but nobody ends their visit', () => {
  const { frame, state, throwDarts } = started('lava');
  // First what the rules hold, then what the screen shows.
  const counts = () => [state().picks.length, frame.screen.value.picks.length];
  throwDarts('5 18');
  // Does nothing while the last dart is still on show; otherwise it would end the next player's
  // visit.
  frame.endVisit();
  expect([counts(), frame.turn()]).toEqual([[0, 2], { seat: 0, showing: true }]);
  throwDarts('5');
  expect([counts(), frame.turn()]).toEqual([[1, 1], { seat: 0 }]);
  // The first undo takes back the new 5, the second the 18, which leaves the very first dart in
  // both counts.
  frame.undo();
  frame.undo();
  expect(counts()).toEqual([1, 1]);
  throwDarts('18');
  vi.advanceTimersByTime(1500);
  expect(counts()).toEqual([0, 0]);
});

it('forgets the oldest snapshot when the stack is full, and all of them in a new game', () => {
  const { frame, state, throwDarts } = started('connect');
  // The stack holds 120 here, so the 121st dart pushes out the snapshot of the empty start. The
  // last of the 121 undos finds nothing, and one pick remains.
  for (let dart = 0; dart < 121; dart++) throwDarts('5');
  for (let undo = 0; undo < 121; undo++) frame.undo();
  expect(state().picks).toHaveLength(1);
  throwDarts('5');
  frame.start();
  expect(frame.canUndo.value).toBe(false);
});

it('tells the host of an undone dart, but not of an undone step', () => {
  const { frame, heard, throwDarts } = started('cricket');
  throwDarts('5');
  // Pushes a snapshot that is not a dart's, so the first undo reopens the visit at the host and
  // only the second reports an undone dart.
  frame.endVisit();
  frame.undo();
  const counts = (['plix:dart', 'plix:visit-end', 'plix:visit-open', 'plix:undo'] as const).map((t) => heard(t).length);
  expect(counts).toEqual([1, 1, 1, 0]);
  frame.undo();
  expect(heard('plix:undo')).toHaveLength(1);
});

it('between two legs tells the host so, takes an undo, and moves on by a dart that does not count', () => {
  const { frame, state, heard, throwDarts } = started('cricket');
  const screens = () => heard('plix:entry').map((message) => 'on' in message && message.on);
  throwDarts('19');
  expect([frame.turn(), screens()]).toEqual([null, [false]]);
  frame.undo();
  // The 5 only moves on to the next leg. The host therefore hears of two darts, the two 19s,
  // though three were thrown.
  throwDarts('19 5');
  expect([state().phase, screens(), heard('plix:dart').length]).toEqual(['play', [false, true, false, true], 2]);
  // Moving on emptied the stack, so this changes nothing.
  frame.undo();
  expect([state().picks.length, frame.canUndo.value]).toEqual([1, false]);
  expect(started('cricket', 9).frame.turn()).toEqual({ seat: 0 });
});

it('reports each end of a game, as an undo may change who has won', () => {
  const { frame, state, heard, throwDarts } = started('golf');
  throwDarts('5');
  frame.finishNow();
  frame.undo();
  expect([state().phase, heard('plix:reopened').length]).toEqual(['play', 1]);
  frame.finishNow();
  const record = { record: { game_title: pageOf('golf').title, score_order: 'low' }, final: false };
  expect(heard('plix:record')).toMatchObject([record, record]);
});

it('has a view drop its celebration before an undo and before a rematch', () => {
  const { frame, state, throwDarts } = started('golf');
  const phases: string[] = [];
  // Notes the phase at the moment of the call: "over" proves that the view is told before the
  // state is replaced.
  frame.onInterrupted(() => phases.push(state().phase));
  throwDarts('5');
  for (const leave of [() => frame.undo(), () => frame.start()]) {
    frame.finishNow();
    leave();
  }
  expect(phases).toEqual(['over', 'over']);
});

it('closed during its last pause, ends and reports the game once', () => {
  const { frame, state, heard, throwDarts } = started('connect');
  const ends = vi.fn();
  // `subscribe` also calls at once with the present state, which is still in play and so not
  // counted.
  frame.state.subscribe(({ phase }) => phase === 'over' && ends());
  throwDarts('20');
  expect(heard('plix:record')).toEqual([]);
  frame.handOver();
  // The first call has cleared the waiting step, so the second finds nothing to end or report.
  frame.handOver();
  expect([heard('plix:record').length, ends.mock.calls.length, state().phase]).toEqual([1, 1, 'over']);
});

it('leaves a finished game alone on the page whose end is final', () => {
  const { frame, state } = started('duck');
  frame.finishNow();
  // The throw is how the host learns that there is no game to undo in.
  expect(() => frame.undo()).toThrow();
  expect(state().phase).toBe('over');
});

it.each([
  ['duck', true],
  ['connect', false],
] as const)('online, an undo on %s repeats the picks: %s', (page, repeats) => {
  const { frame, state, throwDarts } = started(page, 9);
  throwDarts('5 5');
  const [, undone] = state().picks;
  frame.undo();
  throwDarts('5');
  // An equal pick means that the undo put the random stream back to where it stood before the
  // dart.
  expect(state().picks[1] === undone).toBe(repeats);
});
