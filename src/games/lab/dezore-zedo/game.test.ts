/*
 * Plays the game on a test bench in the 2D view, with fake timers standing in for the show's
 * waits. The tests compare two things that drift apart on purpose: the state, which is at the end
 * of a step at once, and the view and the called state, which follow as the events play. Letting
 * time run brings them together; looking before that checks that nothing is told too early.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { range } from '../../../common/numbers';
import { bench } from '../kit/test-bench';
import game from './game';
import { results } from './results';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * Three darts for each of four players, so it fills the warm-up and makes 12 x 5 = 60 puffs. It
 * serves as a full round too.
 */
const WARM_UP = Array(12).fill('S5').join(' ');

/**
 * The fixed host seed deals the same hidden cards in each run. Seats listed as computers play by
 * themselves, and the table is returned once the opening has been shown.
 */
async function opened(seats = 4, options = {}, computers: number[] = []) {
  const { runner, throwDarts, heard } = bench(game, { hostSeed: () => 5 });
  runner.stage.goFlat();
  const roster = range(0, seats - 1).map((seat) => ({
    name: `Name ${seat + 1}`,
    cpu: computers.includes(seat) ? ('easy' as const) : undefined,
  }));
  runner.takeRoster(roster, { autostart: true, ...options });
  const settle = () => vi.advanceTimersByTimeAsync(30_000);
  // Who is up is read from the state last called, as on the real screen, while the secret layer
  // gets the newest state and decides for itself.
  const now = () => {
    const [state, view] = [runner.state.value, runner.ctx.view];
    if (!state || !view) throw new Error('No game');
    return { state, view, who: runner.hud(runner.ctx.called, view).who, secret: game.layer(state, view, runner.ctx) };
  };
  await settle();
  return { runner, throwDarts, heard, settle, now, banner: () => runner.display.banner.value };
}

/** Its last dart has just been thrown. */
async function firstRound() {
  // Does not settle after the last dart, so a test can watch the tally and the review as they
  // come.
  const table = await opened();
  const { throwDarts, settle, runner } = table;
  throwDarts(WARM_UP);
  await settle();
  for (const id of range(0, 3)) runner.ctx.act({ type: 'peek', id });
  await settle();
  throwDarts(WARM_UP);
  return table;
}

// The state is in the deal at once, but the secret screen waits for the show to get there. The
// treble 20 thrown during the deal is refused, so the puffs stay at 60.
it('calls the first player to the secret screen when the warm-up has been shown, and takes no darts there', async () => {
  const { throwDarts, now, settle, runner } = await opened();
  throwDarts(WARM_UP);
  expect(now()).toMatchObject({ state: { phase: 'deal' }, secret: false });
  expect(runner.turn()).toBeNull();
  await settle();
  expect(now()).toMatchObject({ who: { name: 'Eyes on the balloon!' }, secret: { props: { call: { seat: 0 } } } });
  throwDarts('T20');
  expect(now().state.puffs).toBe(60);
});

// Undo goes back from 60 to 55 puffs with one dart left. Marking the view as seen is enough to
// block it the second time.
it('takes back the dart that dealt the cards, but not once somebody has seen one', async () => {
  const { throwDarts, now, settle, runner } = await opened();
  throwDarts(WARM_UP);
  await settle();
  expect(runner.undo()).toBe(true);
  expect(now()).toMatchObject({ state: { phase: 'throw', dartsLeft: 1 }, view: { puffs: 55 }, secret: false });
  throwDarts('S5');
  await settle();
  runner.ctx.setView({ seen: true });
  expect(runner.undo()).toBe(false);
  expect(now().state.phase).toBe('deal');
});

// Computers 0 and 1 look, then seat 2 holds up the chain. Once it has looked, computer 3 follows
// unprompted, or the next round could not be thrown. The voting stops at seat 2 in the same way.
it('lets computers look and vote by themselves', async () => {
  const { throwDarts, now, settle, runner } = await opened(4, {}, [0, 1, 3]);
  throwDarts(WARM_UP);
  await settle();
  expect(now()).toMatchObject({ state: { peeked: [0, 1] }, secret: { props: { call: { seat: 2 } } } });
  runner.ctx.act({ type: 'peek', id: 2 });
  await settle();
  throwDarts(WARM_UP);
  await settle();
  expect(now().state.vote?.cast).toEqual({ 0: 'nobody', 1: 'nobody' });
});

// Three votes against seat 1 and one against seat 0. The state knows the result at once; the
// called state learns it when the ballots have been shown.
it('tells who sits out together with the round in which they do', async () => {
  const { now, settle, runner, banner } = await firstRound();
  await settle();
  for (const voter of range(0, 3)) runner.ctx.act({ type: 'vote', voter, choice: voter === 1 ? 0 : 1 });
  expect([now().state.sitOut, runner.ctx.called?.sitOut]).toEqual([1, null]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(runner.ctx.called?.sitOut).toBe(1);
  expect(banner()).toMatchObject({ title: 'DECKCHAIR TIME', sub: 'Name 2 sits out the next round' });
});

it('tells a round’s figures on its card no sooner than the balloon does', async () => {
  const { now, banner } = await firstRound();
  while (banner()?.title !== 'THE TALLY') await vi.advanceTimersByTimeAsync(50);
  expect(now().view.tally).toEqual({ round: 1 });
  while (!now().view.reviews) await vi.advanceTimersByTimeAsync(50);
  expect(now().view.tally).toMatchObject({ ...now().state.log[0]?.tally });
});

// Takes the last offer each time, which is a look during the deal and a vote timeout during a
// vote. Darts thrown in those phases are refused, so one loop can play the whole game.
it('asks for no more votes once the last ones are in, and leaves the Fizzlers in sight', async () => {
  const { throwDarts, now, settle, runner, banner } = await opened();
  for (let state = runner.running; state; state = runner.running) {
    throwDarts('MISS');
    const offer = game.offers(state).at(-1);
    if (offer) runner.ctx.act(offer);
  }
  await vi.advanceTimersByTimeAsync(1500);
  expect([banner()?.title, now().who?.name]).toEqual(['VOTES ARE IN', 'Eyes on the balloon!']);
  await settle();
  expect(now().view).toMatchObject({ reviews: false, unmasked: [{ id: expect.any(Number) }] });
});

it('plays with one Fizzler where two were asked of five players', async () => {
  expect((await opened(5, { fizzlers: 2 })).now().state).toMatchObject({
    nFizz: 1,
    notice: 'Two Fizzlers need at least 6 players: playing with 1',
  });
});

// Uses a finished state made by hand: seat 2 is the Fizzler and has won. The rows put that seat
// first, while the placings stay in seat order.
it('lists the Fizzlers first and places both sides', async () => {
  const { state } = (await opened()).now();
  const hidden = { ...state.hidden, fizz: [false, false, true, false], leakNum: { 2: 14 } };
  const over = { ...state, hidden, over: true, winner: 'fizzlers', how: 'time' } as typeof state;
  const { rows, finish } = results(over);
  expect(rows?.map(({ rank, value }) => [rank, value])).toEqual([
    ['F', 'FIZZLER · leak 14'],
    ...Array(3).fill(['C', 'CREW']),
  ]);
  expect(finish?.map(({ placed }) => placed)).toEqual([2, 2, 1, 2]);
});
