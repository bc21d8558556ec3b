/*
 * Plays whole games of Steal through the calls the app itself would make, and checks the state,
 * the display and the messages that come out. Each test launches a game with its own message list,
 * and by default its own stores, then throws darts or answers the banker. Timers are faked, so the
 * screen catches up only when a test lets time pass, and many tests turn on what holds before and
 * after that. Darts change the game's state at once, without any waiting.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { at } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { memoryStore, type Store } from '../../../common/storage';
import type { RosterEntry } from '../../../contract/launch';
import type { GameMessage } from '../../../contract/messages';
import { bannerShowing } from '../../../ui/banner';
import { createRecorder } from '../../bridge/recorder';
import { Game } from './game';
import { pool } from './logic';

const ANN: RosterEntry = { name: 'Ann Lee' };
const BOB: RosterEntry = { name: 'Bob' };
const CPU: RosterEntry = { name: 'Robin', cpu: 'easy' };

interface Around {
  /**
   * Anything but 0 also makes the game an online one.
   */
  seed?: number;
  /**
   * Handing one store to two launches carries tonight's board from one to the other.
   */
  tonight?: Store;
}

function launched(roster: readonly RosterEntry[], { seed = 0, tonight = memoryStore() }: Around = {}) {
  // Collects from both the bridge and the game's own post, so the counts in the tests cover the
  // two together.
  const messages: GameMessage[] = [];
  // Read through a callback, so a test can pause a running game by changing it.
  const world = { paused: false };
  const game = new Game({
    bridge: { ...createRecorder((message) => messages.push(message), memoryStore()), rematchTurn: () => ({ seat: 0 }) },
    online: () => seed !== 0,
    hostSeed: () => seed,
    paused: () => world.paused,
    post: (message) => messages.push(message),
    sound() {},
    tonight,
    device: memoryStore(),
  });
  game.stage.goFlat();
  game.takeRoster(roster, { autostart: true });
  const heard = (type: GameMessage['type']) => messages.filter((message) => message.type === type);
  // The async form also lets promises run between the timers. The default of a minute is meant to
  // outlast whatever is playing.
  const settle = (ms = 60_000) => vi.advanceTimersByTimeAsync(ms);
  /** At so many boxes that anybody can still have. */
  const throwAtFree = (count: number) => {
    for (const _ of range(1, count)) {
      // The pool is read afresh for each dart, because the dart before may have taken its first
      // box. With no box to be had it throws segment 0.
      const [free = 0] = game.state ? pool(game.state) : [];
      game.handleDart({ segment: free, multiplier: 1 });
    }
  };
  return {
    game,
    world,
    heard,
    settle,
    // The default seat is worked out at each call, so player() follows the turn while player(0)
    // stays with the first player.
    player: (seat = game.state?.cur ?? 0) => at(game.state?.players ?? [], seat),
    // The visit as the screen has it, in which a miss counts as segment 0.
    visit: () => game.display.visit.value.darts.map(({ segment }) => segment),
    throwDarts(labels: string) {
      for (const label of labels.split(' ')) game.handleDart(label);
    },
    throwAtFree,
    /** A box of their own, three others, and the banker's offer. */
    async toOffer() {
      throwAtFree(4);
      // Long enough for the banker to name an amount and for the offer to accept an answer.
      await settle(8000);
    },
  };
}

// The performance clock must move with the timers, or anything measured by it would stand still.
// Date is not in the list and stays real.
beforeEach(
  () =>
    void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'performance'] }),
);
// Also takes back the fixed Math.random that some tests set.
afterEach(() => void vi.useRealTimers().restoreAllMocks());

it('asks for nobody to be pulled out of the board before a visit is over', () => {
  const { heard, throwDarts, throwAtFree, visit } = launched([ANN, BOB]);
  throwDarts('MISS 25');
  // Two darts that win no box are shown but end no visit. The third ends it, and the dart after
  // that starts a fresh list.
  expect([heard('plix:visit-end').length, visit()]).toEqual([0, [0, 25]]);
  throwAtFree(1);
  expect([heard('plix:visit-end').length, visit().length]).toEqual([1, 3]);
  throwDarts('MISS');
  expect([heard('plix:visit-end').length, visit()]).toEqual([1, [0]]);
});

it('takes no answer to an offer that the banker has yet to make', async () => {
  const { game, throwAtFree, throwDarts, player, settle } = launched([ANN, BOB]);
  throwAtFree(4);
  // At an open offer 3 accepts and 25 declines. Here the telephone still rings, so both must be
  // ignored and turn() names nobody.
  throwDarts('3 25');
  expect([game.turn(), player(0)]).toMatchObject([null, { phase: 'offer', toOpen: 0 }]);
  // Small steps stop as soon as the amount appears, which is before the offer is open. A dart at
  // that instant must not count either.
  while (!game.display.call.value?.amount) await settle(50);
  throwDarts('3');
  expect(player(0).phase).toBe('offer');
  await settle(8000);
  expect(game.turn()).toEqual({ seat: 0 });
  throwDarts('3');
  expect(player(0).result?.how).toBe('deal');

  const online = launched([ANN, BOB], { seed: 9 });
  online.throwAtFree(4);
  // Online the same wait names the seat with a pause, where a local game gives null.
  expect(online.game.turn()).toEqual({ seat: 0, pause: true });
});

it('goes over from one player to the next at one instant, and at once when the next throws early', async () => {
  const { game, toOffer, throwDarts, visit, settle } = launched([ANN, BOB]);
  await toOffer();
  // Joins seat, number of darts and text into one string, so that a change in only one of them
  // would show up as an extra entry.
  const asked = () => {
    const { task, line } = game.display;
    return [task.value?.cur, visit().length, line.value.startsWith('Bob')].join();
  };
  game.answer(false);
  const seen = [asked()];
  // 80 steps of 50 ms watch the four seconds after the answer. Exactly two entries mean that all
  // three parts changed between the same two looks.
  for (const _ of range(1, 80)) {
    await settle(50);
    if (asked() !== seen.at(-1)) seen.push(asked());
  }
  expect(seen).toEqual(['0,3,false', '1,0,true']);
  // The undo brings the offer back. This time a dart follows the answer with no wait, and the
  // screen must go straight to the second player with that dart on show.
  game.undo();
  game.answer(false);
  throwDarts('MISS');
  expect(asked()).toBe('1,1,true');
});

it('puts the set up for whoever throws before being called up, even for the last two boxes', async () => {
  const { game, toOffer, throwAtFree, throwDarts, settle } = launched([ANN, BOB]);
  const { display } = game;
  await toOffer();
  // The 25 declines for the first player and the miss already belongs to the second, who has not
  // been called up yet.
  throwDarts('25 MISS');
  await settle();
  expect(display.opened.value).toEqual([]);
  // The boxes taken in each turn: the second player's own and three more, then three at a time,
  // and two when no more are to be opened.
  for (const darts of [4, 3, 3, 3, 2]) {
    throwAtFree(darts);
    await settle(8000);
    throwDarts('25');
    // There is no wait after the last pass, so the next dart arrives before its player has been
    // called up.
    if (darts > 2) await settle(8000);
  }
  throwAtFree(1);
  // Stops at the moment the line appears, since the set must already be in order by then and not
  // just at the end.
  while (display.line.value !== 'Steal!') await settle(50);
  expect(display.state.value).toMatchObject({ cur: 0, players: [{ phase: 'final' }, {}] });
});

it('says nothing more of the money taken once the next player has thrown', async () => {
  const { toOffer, throwDarts, settle } = launched([ANN, BOB]);
  await toOffer();
  throwDarts('3');
  await settle(500);
  expect(bannerShowing()).toBe(true);
  throwDarts('MISS');
  expect(bannerShowing()).toBe(false);
  // Looks on for four seconds, so that a timer left over from the deal cannot bring the banner
  // back unseen.
  for (const _ of range(1, 80)) {
    await settle(50);
    expect(bannerShowing()).toBe(false);
  }
});

it('tells the app who throws at every moment, and holds a computer back until the screen has caught up', async () => {
  const { game, toOffer, throwDarts, settle } = launched([ANN, CPU]);
  // The exact comparison matters: showing is there while the screen is behind and must be gone
  // once the offer can be answered.
  expect(game.turn()).toEqual({ seat: 0, showing: true });
  await toOffer();
  expect(game.turn()).toEqual({ seat: 0 });
  throwDarts('25');
  expect(game.turn()).toMatchObject({ seat: 1, showing: true });
  await settle(2000);
  expect([game.state?.mode, game.display.nextUp.value]).toEqual(['handover', 'Robin']);
  expect(game.turn()).toMatchObject({ seat: 1, showing: true });
  await settle();
  // An aim is given only now that the screen has caught up. Which box it names depends on luck, so
  // any number will do.
  expect(game.turn()).toEqual({ seat: 1, aim: { segment: expect.any(Number), multiplier: 1 } });
});

it('takes no hand-entered dart for a computer that is only being called up', async () => {
  const { game, toOffer, throwDarts, player } = launched([ANN, CPU]);
  await toOffer();
  throwDarts('25');
  const [free = 0] = game.state ? pool(game.state) : [];
  // A tapped dart leaves the computer without a box, while the same segment with a position on the
  // board is accepted.
  game.handleDart({ segment: free, multiplier: 1, src: 'tap' });
  expect(player(1).own).toBeNull();
  game.handleDart({ segment: free, multiplier: 1, x: 1, y: 2 });
  expect(player(1).own).toBe(free);
});

it('has the computer answer the banker by itself, and calls the next player up', async () => {
  const { game, toOffer, throwAtFree, throwDarts, player, settle } = launched([ANN, CPU]);
  // Fixes the computer's decision, so that it declines in every run.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  await toOffer();
  throwDarts('25');
  throwAtFree(4);
  // The answer is in the state right after the fourth dart, with the offer gone and the next round
  // begun. The screen shows the same state object only after the wait.
  expect(player(1)).toMatchObject({ offer: null, round: 2, offers: { length: 1 } });
  expect(game.state).toMatchObject({ cur: 0, mode: 'handover' });
  await settle();
  expect([game.state?.mode, game.display.state.value === game.state]).toEqual(['turn', true]);
});

it('after a steal, says whose box opens and what is in it', async () => {
  const names = ['Ann', 'Bob', 'Cara', 'Dan', 'Eve'];
  const { throwAtFree, throwDarts, heard, settle } = launched(names.map((name) => ({ name })));
  for (const _ of names) {
    throwAtFree(4);
    await settle(8000);
    throwDarts('25');
    await settle(8000);
  }
  // The games before the final dart have been talked through as well, so only what is said from
  // here on is compared.
  const before = heard('plix:say').length;
  throwAtFree(1);
  await settle();
  const said = heard('plix:say').slice(before);
  // The amounts depend on how the boxes were dealt, so any text that starts with a figure is
  // reduced to one word. The last line spoken is left out below.
  const spoken = said.map((message) => 'text' in message && message.text.replace(/^£?\d.*/, 'money'));
  const others = names.slice(1).flatMap((name) => [`${name}’s box.`, 'money']);
  expect(spoken.slice(0, -1)).toEqual(['Steal!', 'money', 'money', ...others]);
});

describe('an offer', () => {
  async function offered(roster = [ANN, BOB], around: Around = {}) {
    const run = launched(roster, around);
    await run.toOffer();
    return run;
  }

  it('is declined when its time is up, which stands still while nobody can throw', async () => {
    const { game, world, player, settle } = await offered();
    expect(game.secondsLeft.value).toBeGreaterThan(20);
    // First a pause and then the open help each last a minute, far more than the clock has left,
    // and the offer must survive both.
    world.paused = true;
    await settle(60_000);
    world.paused = false;
    game.display.helpOpen.value = true;
    await settle(60_000);
    expect(player(0).phase).toBe('offer');
    game.display.helpOpen.value = false;
    while (game.secondsLeft.value) await settle(250);
    // A dart thrown in the last second is on its way.
    await settle(1500);
    // At 1.5 seconds past zero the offer still stands, and one second later it counts as declined
    // and the turn has passed on.
    expect([player(0).phase, game.turn()?.seat]).toEqual(['offer', 0]);
    await settle(1000);
    expect([player(0).round, game.state?.cur]).toEqual([2, 1]);
  });

  it('waits for a dart in online play, and takes no tap', async () => {
    const { game, player, settle } = await offered([ANN, BOB], { seed: 9 });
    await settle(90_000);
    game.answer(true);
    // Null means that no clock runs at all, and the call to accept has changed nothing.
    expect([player(0).phase, game.secondsLeft.value]).toEqual(['offer', null]);
  });

  it('comes back with a new clock when its answer is undone, whoever has been called up since', async () => {
    const { game, heard, player, settle } = await offered();
    await settle(15_000);
    game.answer(false);
    await settle(20_000);
    expect([game.state?.cur, game.state?.mode]).toEqual([1, 'turn']);
    // The first undo takes back only the answer and sends the app no undo message. The second
    // removes a dart, which the app has to be told, and with it the banker's call.
    game.undo();
    await settle(1000);
    expect([player(0).phase, heard('plix:undo').length, game.secondsLeft.value]).toEqual(['offer', 0, 30]);
    expect(game.display.call.value).toMatchObject({ amount: player(0).offer });
    game.undo();
    expect([player(0).toOpen, heard('plix:undo').length, game.display.call.value]).toEqual([1, 1, null]);
  });

  it('that was declined is declined again once the dart before it is corrected, but an accepted one is put anew', async () => {
    // Undoes the answer, which returns true, then the dart before it, which returns false, and
    // throws a miss in its place. The result tells whether the old answer was given again.
    const correct = ({ game }: Awaited<ReturnType<typeof offered>>) => {
      expect([game.undo(), game.undo()]).toEqual([true, false]);
      game.handleDart('MISS');
      expect(game.turn()).toMatchObject({ seat: 0 });
      return game.answerAgain();
    };
    // The two ways to decline: by an answer straight away, and by letting the clock run out.
    for (const [settleMs, decline] of [
      [0, (run: Game) => run.answer(false)],
      [60_000, () => {}],
    ] as const) {
      const run = await offered();
      decline(run.game);
      await run.settle(settleMs);
      expect([correct(run), run.player(0).round, run.game.state?.cur]).toEqual([true, 2, 1]);
      // The repeated answer is itself a step that can be undone, and leads back to the open offer
      // with all three darts thrown.
      expect([run.game.undo(), run.player(0)]).toMatchObject([true, { phase: 'offer', thrown: 3 }]);
    }
    // An acceptance is not repeated for an offer that may now differ, so the player has to decide
    // again.
    const accepted = await offered();
    accepted.game.answer(true);
    expect([correct(accepted), accepted.player(0)]).toMatchObject([false, { phase: 'offer', result: null }]);
  });

  it('is declined by a dart that goes on alone', async () => {
    const { throwDarts, player, visit, heard } = await offered([ANN]);
    throwDarts('20');
    // With nobody else to throw, the 20 both declines and counts as the first dart of round 2.
    expect([player().round, player().thrown, visit()]).toEqual([2, 1, [20]]);
    throwDarts('MISS MISS');
    expect([player().phase, heard('plix:visit-end').length]).toEqual(['offer', 3]);
  });
});

it('keeps a box shut on screen until the dart that declined has been seen to open it', async () => {
  const { game, toOffer, throwDarts, settle } = launched([ANN]);
  await toOffer();
  throwDarts('20');
  // Box 20 has index 19. The pair shows the rules first and the screen second, and they may differ
  // for a while.
  const isOpen = () => [game.state, game.display.state.value].map((state) => state?.open[19]);
  await settle(1300);
  expect(isOpen()).toEqual([true, false]);
  await settle(1000);
  expect(isOpen()).toEqual([true, true]);
});

it('takes a computer’s answer back with its last dart, and no step of its own', async () => {
  const { game, toOffer, throwAtFree, throwDarts, heard, player } = launched([ANN, CPU]);
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  await toOffer();
  throwDarts('25');
  throwAtFree(4);
  // One undo is enough here. After a human's answer it takes two, one for the answer and one for
  // the dart.
  game.undo();
  expect([player().name, player().toOpen, heard('plix:undo').length]).toEqual(['Robin', 1, 1]);
});

// These start from a single player who has accepted the offer, with the end screen up after a
// minute.
describe('after the end', () => {
  async function ended(tonight = memoryStore()) {
    const run = launched([ANN], { tonight });
    await run.toOffer();
    run.game.answer(true);
    await run.settle();
    return { ...run, tonight };
  }

  it('an undo goes back to the game, whose next end is reported again and counts once for tonight', async () => {
    const { game, heard, player, settle, throwDarts, tonight } = await ended();
    const { amount = 0 } = player().result ?? {};
    expect([game.display.screen.value, heard('plix:record').length]).toEqual(['over', 1]);
    // The record carries a hundredth of the amount, rounded, while tonight's board keeps the
    // amount itself.
    expect(heard('plix:record')).toMatchObject([
      { record: { players: [{ placed: 1, score: Math.round(amount / 100) }] } },
    ]);
    game.undo();
    expect([game.display.screen.value, player().phase]).toEqual(['play', 'offer']);
    // They may leave without another end.
    expect(tonight.get('plix-steal-board')).toBeNull();
    expect(heard('plix:entry')).toEqual([{ type: 'plix:entry', on: true }]);
    // The 16 accepts the offer that the undo brought back. It is the fifth dart reported, after
    // the four thrown at boxes.
    throwDarts('16');
    expect(heard('plix:dart')).toHaveLength(5);
    await settle();
    // The end is reported twice, yet the board counts a single game and adds the amount only once.
    expect([game.display.leaders.value, heard('plix:record').length]).toEqual([
      [{ name: 'Ann Lee', total: amount, games: 1, best: amount }],
      2,
    ]);
  });

  it('two computers of one name have played one game tonight', async () => {
    const { toOffer, game, settle, player } = launched([ANN, CPU, CPU]);
    await toOffer();
    game.answer(true);
    await settle();
    const { amount = 0 } = player(0).result ?? {};
    // The board goes by name, so both computers share one line, and that line counts one game and
    // not two.
    expect(game.display.leaders.value).toEqual([
      { name: 'Ann Lee', total: amount, games: 1, best: amount },
      { name: 'Robin', total: 0, games: 1, best: 0 },
    ]);
  });

  it('a bull plays again, and tonight’s board adds up, whatever the players are called', async () => {
    const { game, tonight, throwDarts, heard } = await ended();
    // On the end screen an ordinary number starts nothing; only the bull does.
    throwDarts('20');
    expect(heard('plix:start')).toHaveLength(1);
    throwDarts('BULL');
    expect([heard('plix:start').length, game.display.screen.value]).toEqual([2, 'play']);
    // Every plain object inherits a property called constructor, so a careless lookup by name
    // would find an entry where there is none. The shared store also shows that the first player's
    // game was kept.
    const again = launched([{ name: 'constructor' }], { tonight });
    await again.toOffer();
    again.game.answer(true);
    await again.settle();
    // Sorted by text, because the order on the board would depend on the amounts won.
    expect(again.game.display.leaders.value.map(({ name, games }) => `${name} ${games}`).sort()).toEqual([
      'Ann Lee 1',
      'constructor 1',
    ]);
  });
});

it('online, deals alike on both devices, whose computers think alike', () => {
  const [here, there] = [launched([ANN, CPU], { seed: 77 }), launched([ANN, CPU], { seed: 77 })];
  // The 25 declines for the first player, the next four darts are the computer's, and the miss
  // comes after its answer. If the two computers decided differently, that miss would fall in
  // different places and the states would part.
  for (const { throwDarts } of [here, there]) throwDarts('1 2 3 4 25 5 6 7 8 MISS');
  expect(here.game.state?.boxes).toEqual(there.game.state?.boxes);
  expect(here.game.state).toEqual(there.game.state);
});

it('has nothing to undo before a game', () => {
  // An empty roster starts no game, so there is no state to go back from and the call throws.
  const { game } = launched([]);
  expect(() => game.undo()).toThrow();
});
