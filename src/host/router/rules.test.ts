/*
 * Pins down how the router's rules answer sequences of events, without the app around them. A
 * small harness keeps the state, a world with a clock that the tests move, and a count of what the
 * board has read since it was last cleared. Events go through the step function, whose new state
 * replaces the old, and its effects come back as a string of words to compare. An empty string
 * means that nothing visible happened: a reading may then be dropped, used up as an owed miss, or
 * still waiting. Several tests let time pass afterwards to tell these apart.
 */
import { describe, expect, test } from 'vitest';
import type { Dart } from '../../contract/dart';
import { FRESH, isDue, type RouterEffect, type RouterEvent, step, type World } from './rules';
import { IN_PLAY } from './test-world';

const T20: Dart = { segment: 20, multiplier: 3 };
const BOARD_MISS: Dart = { segment: 0, multiplier: 1 };
const BOUNCE: Dart = { segment: 0, multiplier: 0, bounce: true };

/** The last dart may be out again by then. */
const PULLED_MS = 5000;

/**
 * Log entries and board restarts yield no word, so they cannot upset a comparison. A refusal is
 * named by its reason: "takeout toast" is a refusal for a takeout, followed by a toast.
 */
const wordFor = (effect: RouterEffect): string[] =>
  effect.type === 'log' || effect.type === 'restart-board' ? [] : [effect.type === 'tell' ? effect.why : effect.type];

/** A router with a clock that the test moves. Seat 9 is the computer's, seat 8 the other device's. */
function router(given: Partial<World> = {}) {
  const world: World = {
    ...IN_PLAY,
    // Gives the computer and the other device fixed seats, so a test picks who threw by the seat
    // it passes.
    throwerOf: (seat) => (seat === 9 ? 'computer' : seat === 8 ? 'remote' : 'person'),
    ...given,
  };
  let state = FRESH;
  let boardCount = 0;
  const take = (event: RouterEvent): string => {
    const next = step(state, event, world);
    state = next.state;
    const cleared = event.type === 'board-takeout' || event.type === 'board-linked';
    // The count goes back to 0 on a takeout, on a new link, or when the rules ask for a restart.
    // Tests read it through boardReads to see whether a restart was asked for.
    if (cleared || next.effects.some(({ type }) => type === 'restart-board')) boardCount = 0;
    return next.effects.flatMap(wordFor).join(' ');
  };
  const reads = (dart: Dart) => {
    // Counted before the event is handled, so that a restart asked for by this very reading still
    // clears it.
    boardCount++;
    return take({ type: 'board-dart', dart });
  };
  return {
    world,
    take,
    reads,
    holding: () => state.removing !== null,
    /** How many darts the board still reads. */
    boardReads: () => 3 - boardCount,
    holdsFor: () => (state.removing ? state.removing.until - world.now : 0),
    wait: (ms: number) => (world.now += ms),
    isDue: () => isDue(state, world),
    /** Each letter a counted dart: b from the board, h by hand, c from the computer or the other device. */
    darts(sources: string, seat = 1) {
      // A c makes no reading and no hand event, only the game's count. Tests also use it to count
      // a dart that was read earlier.
      for (const source of sources) {
        if (source === 'b') expect(reads(T20)).toBe('send');
        if (source === 'h') take({ type: 'hand-dart' });
        take({ type: 'counted', seat });
      }
    },
    visit(sources: string, seat = 1) {
      // Ends the visit after however many darts are given, so a single b stands for a bust or a
      // visit cut short. It calls darts through `this` and must be called on the object.
      this.darts(sources, seat);
      take({ type: 'visit-end' });
    },
  };
}

describe('the order of checks', () => {
  // Sets every obstacle at once; the rows then lift them one at a time, which shows which check
  // wins. Once a person is up, calibration takes the dart even during a break, and a break
  // silences what Fix a score would have refused aloud.
  const everything = { upNow: 'computer', calibrating: true, onBreak: true, fixing: true } as const;

  test.each<[Partial<World>, Dart, string]>([
    [everything, T20, ''],
    [{ ...everything, upNow: 'remote' }, T20, ''],
    [{ ...everything, upNow: 'person' }, T20, 'test-dart'],
    [{ onBreak: true, fixing: true }, T20, ''],
    [{ fixing: true }, BOUNCE, 'fixing toast'],
    [{}, BOUNCE, 'bounce bounce-toast'],
    [{ practice: true }, BOUNCE, 'bounce'],
    [{}, { segment: 0, multiplier: 0 }, 'noread bounce-toast'],
    [{}, BOARD_MISS, 'send'],
    [{ inGame: false }, T20, ''],
    [{ inGame: false }, BOUNCE, 'bounce'],
  ])('%j with %j: "%s"', (world, dart, effects) => {
    expect(router(world).reads(dart)).toBe(effects);
  });

  test('a leftover miss goes before the hold, and the hold before Fix a score', () => {
    const at = router();
    at.visit('bb');
    at.world.fixing = true;
    // Two darts were read, so the board owes 3 - 2 = 1 miss. The first miss uses that up silently;
    // the second meets the hold, and so does the T20, although Fix a score is open.
    expect([at.reads(BOARD_MISS), at.reads(BOARD_MISS), at.reads(T20)]).toEqual(['', 'takeout', 'takeout']);
  });
});

describe('the windows after the darts are out', () => {
  // The limits are exact: a dart is refused at 2499 ms and counts at 2500, a miss is refused at
  // 4499 and counts at 4500. Misses are refused for longer. The visit has three board darts, so no
  // owed miss blurs the result.
  test.each<[RouterEvent['type'], number, Dart, string]>([
    ['board-takeout', 2499, T20, 'takeout toast'],
    ['board-takeout', 2500, T20, 'send'],
    ['board-empty', 4499, BOARD_MISS, 'takeout'],
    ['darts-out', 4500, BOARD_MISS, 'send'],
    ['undo-asked', 0, T20, 'send'],
  ])('%s, and %i ms later %j: "%s"', (type, ms, dart, effects) => {
    const at = router();
    at.visit('bbb');
    at.wait(PULLED_MS);
    at.take({ type } as RouterEvent);
    at.wait(ms);
    expect(at.reads(dart)).toBe(effects);
  });

  test('a break ends with a second and a half of grace', () => {
    const at = router();
    at.take({ type: 'break-ended' });
    at.wait(1499);
    expect(at.reads(T20)).toBe('takeout toast');
    // The refused reading must not lengthen the grace: 1499 + 1 = 1500 ms after the break the next
    // dart counts.
    at.wait(1);
    expect(at.reads(T20)).toBe('send');
  });

  test('a dart thrown during a break is forgotten by the board too, unless it is out again', () => {
    const at = router();
    const breakWith = (...events: RouterEvent['type'][]) => {
      at.world.onBreak = true;
      at.reads(T20);
      for (const type of events) at.take({ type } as RouterEvent);
      at.world.onBreak = false;
      at.take({ type: 'break-ended' });
      return at.boardReads();
    };
    // Both give 3 for different reasons. In the first the end of the break must ask for a restart;
    // in the second the takeout has cleared the count already.
    expect([breakWith(), breakWith('board-takeout')]).toEqual([3, 3]);
  });

  test('an undo in between does not make a throw of a hand', () => {
    const at = router();
    at.visit('b');
    at.take({ type: 'board-takeout' });
    at.take({ type: 'undo-asked' });
    at.take({ type: 'turn-rebuilt', turn: { seat: 1, count: 0, ended: false } });
    // Without a takeout before it, an undo lets the next dart count at once, as in the table
    // above. Here the takeout came first, so its window has to outlast the undo.
    expect([T20, BOARD_MISS].map(at.reads)).toEqual(['takeout toast', 'takeout']);
  });

  test('a bust on the first dart owes two misses, and no third', () => {
    const at = router();
    at.visit('b');
    at.take({ type: 'board-takeout' });
    at.wait(3000);
    // One dart was read, so 3 - 1 = 2 misses are owed. At 3000 ms darts count again while misses
    // are still refused: the first and third readings use up the debt, the T20 between them
    // counts, and the last miss is refused aloud.
    expect([BOARD_MISS, T20, BOARD_MISS, BOARD_MISS].map(at.reads)).toEqual(['', 'send', '', 'takeout']);
  });

  test.each(['board-takeout', 'board-empty', 'darts-out'] as const)('owed misses expire after %s', (type) => {
    const at = router();
    at.visit('b');
    at.wait(PULLED_MS);
    at.take({ type });
    at.wait(4500);
    expect(at.reads(BOARD_MISS)).toBe('send');
  });

  test('a second report does not put that off', () => {
    const at = router();
    at.visit('b');
    at.take({ type: 'board-takeout' });
    at.wait(2000);
    at.take({ type: 'board-empty' });
    // 2000 + 2500 = 4500 ms since the first report, which is just enough. Had the second report
    // started the time again, only 2500 would have passed and the miss would not count.
    at.wait(2500);
    expect(at.reads(BOARD_MISS)).toBe('send');
  });
});

/**
 * What is heard after a hold that nobody has ended, with the darts of one player perhaps still in the board and another
 * one up. "T20", "M" and "B" are readings of a dart, a miss and a bounce-out, "bust" is one that ends the visit, and a
 * number is how many ms pass.
 */
function afterSafety(script: string): string {
  const at = router();
  const heard: string[] = [];
  const readings: Record<string, Dart> = { T20, M: BOARD_MISS, B: BOUNCE, bust: { segment: 1, multiplier: 1 } };
  // Each word may stand for several events, in the order in which they are fed in. A takeout is
  // followed by the report of an empty board, and an undo by the turn it leaves.
  const events: Record<string, RouterEvent[]> = {
    out: [{ type: 'board-takeout' }, { type: 'board-empty' }],
    linked: [{ type: 'board-linked' }],
    hand: [{ type: 'hand-dart' }, { type: 'counted', seat: 2 }],
    visit: [{ type: 'hand-visit' }, ...Array(3).fill({ type: 'counted', seat: 2 }), { type: 'visit-end' }],
    undo: [{ type: 'undo-asked' }, { type: 'turn-rebuilt', turn: { seat: 1, count: 2, ended: false } }],
    rematch: [{ type: 'game-begun' }],
  };
  // Plays the game's part: whatever is sent is counted for seat 2, the next player, before
  // anything else happens. Refusals and toasts get no answer.
  const hear = (effects: string, busts = false) => {
    if (effects) heard.push(effects);
    if (effects !== 'send') return;
    at.take({ type: 'counted', seat: 2 });
    if (busts) at.take({ type: 'visit-end' });
  };
  // Stays set once a bust was read, because that dart may wait and be sent only several words
  // later; the visit must end then.
  let busts = false;
  at.visit('b');
  // One dart was read in the visit that ended, so the scripts start with darts perhaps in the
  // board and no hold to refuse them.
  at.take({ type: 'safety' });
  for (const word of script.split(' ')) {
    const reading = readings[word];
    busts ||= word === 'bust';
    if (reading) hear(at.reads(reading), busts);
    else if (word === 'fix' || word === 'shut') at.world.fixing = word === 'fix';
    else if (word === 'break' || word === 'back') at.world.onBreak = word === 'break';
    else if (Number(word)) at.wait(Number(word));
    else for (const event of events[word] ?? []) hear(at.take(event));
    // Passes on whatever has become due after each word. The game's answer to one reading is in
    // before the next is looked at, so a bust can change what becomes of those behind it.
    while (at.isDue()) hear(at.take({ type: 'waited' }), busts);
  }
  return heard.join(', ');
}

describe('after a hold that ended by itself', () => {
  const HAND = 'takeout toast';

  // Times run from the first reading that waits. In "T20 1500 M 1500" the miss is only 1500 ms old
  // when the T20 reaches 3000, yet both are sent. A takeout before that turns the waiting readings
  // into the hand: the T20 is refused with a toast, a miss without one.
  test.each([
    ['a reading waits', 'T20 2999', ''],
    ['and counts when no takeout comes, a miss too', 'M 3000 M T20', 'send, send, send'],
    ['with those behind it', 'T20 1500 M 1500', 'send, send'],
    ['also after a link cut', 'linked M 3000', 'send'],
    ['before a takeout it was the hand', 'T20 M 2900 out', `${HAND} takeout`],
    ['which can be slow to begin', 'B 3000 T20 1000 out', `bounce bounce-toast, ${HAND}`],
    ['a takeout alone starts the times', 'out 2400 T20 2000 M 100 M', `${HAND}, takeout, send`],
    ['one in mid-visit does not', 'M 3000 out M', 'send, ask-whether-over, send'],
    ['what follows a bust waits for the darts again', 'bust T20 3000 T20', 'send, takeout, takeout'],
    ['a dart by hand leaves it waiting', 'T20 hand 3000', 'send'],
    ['a visit by hand was that visit', 'T20 visit 3000', HAND],
    ['nobody else gets it by an undo', 'T20 undo 3000', HAND],
    ['Fix a score holds it up', 'T20 fix 9000 shut', 'send'],
    ['so does a break', 'T20 break 9000 back', 'send'],
    ['the next game knows nothing of it', 'T20 rematch 3000', ''],
    ['but knows that the darts may be in', 'rematch T20 2000 out', HAND],
  ])('%s: %s', (_, script, effects) => {
    expect(afterSafety(script)).toBe(effects);
  });
});

describe('when the hold starts', () => {
  // One board dart anywhere in the visit is enough for a hold, even when the last came by hand.
  // Practice, or a board that is not connected, gives none.
  test.each<[string, Partial<World>, boolean]>([
    ['bbb', {}, true],
    ['b', {}, true],
    ['bbh', {}, true],
    ['hbh', {}, true],
    ['bbb', { practice: true }, false],
    ['bbb', { connected: false }, false],
  ])('after the visit %s with %j: %s', (sources, world, holds) => {
    const at = router(world);
    at.visit(sources);
    expect(at.holding()).toBe(holds);
  });

  test('not after a visit all by hand, nor at the record after it, whatever the board has read', () => {
    const at = router();
    // The board has read something here, but a bounce-out leaves no dart to pull, so this reading
    // must not lead to a hold.
    at.reads(BOUNCE);
    at.visit('hhh');
    at.take({ type: 'record' });
    expect(at.holding()).toBe(false);
  });

  test('not on the first board dart of a lone player who typed the visit before', () => {
    const at = router();
    at.take({ type: 'hand-visit' });
    at.visit('ccc');
    // The seat stays the same from one visit to the next, so a change of player cannot mark the
    // new one. The hold comes with the third board dart, before any visit-end is told.
    at.darts('bb');
    expect(at.holding()).toBe(false);
    at.darts('b');
    expect(at.holding()).toBe(true);
  });

  test.each([
    ['nothing', 9, true],
    ['board-takeout', 9, false],
    ['board-empty', 9, false],
    ['nothing', 8, false],
  ] as const)('with %s reported during the visit of seat %i, after that visit: %s', (report, seat, holds) => {
    const at = router();
    at.darts('bb');
    // Read while the person is still up, but counted only after the computer's turn has begun. The
    // c below is that count, not a new dart.
    at.reads(T20);
    at.world.upNow = 'computer';
    at.visit('c');
    expect(at.holding()).toBe(false);
    at.darts('cc', seat);
    if (report !== 'nothing') at.take({ type: report });
    at.world.upNow = 'person';
    // Ends the other seat's visit with a person up again. The hold put off until now starts if the
    // darts are still in; a takeout reported meanwhile cancels it, and after the remote seat none
    // starts.
    at.visit('c', seat);
    expect(at.holding()).toBe(holds);
  });

  test.each([
    ['nothing', 3, true],
    ['board-takeout', 3, false],
    ['nothing', 2, false],
  ] as const)(
    'with %s reported while Fix a score plays a visit again, which now has %i darts: %s',
    (report, count, holds) => {
      const at = router();
      at.visit('bbb');
      if (report !== 'nothing') at.take({ type: report });
      // A replay ends the visit only when it has three darts. The hold then returns, unless the
      // board has said in between that the darts are out.
      at.take({ type: 'turn-rebuilt', turn: { seat: 1, count, ended: count === 3 } });
      expect(at.holding()).toBe(holds);
    },
  );

  test.each([
    ['b', false],
    ['hh', true],
  ])('an undone dart is thrown again before it does: after %s, %s', (sources, holds) => {
    const at = router();
    at.darts('bb');
    // The turn goes back to one dart although the board has read two. One more makes two and
    // starts nothing; two more make three and start the hold, even by hand, since a board dart is
    // still in the visit.
    at.take({ type: 'turn-rebuilt', turn: { seat: 1, count: 1, ended: false } });
    at.darts(sources);
    expect(at.holding()).toBe(holds);
  });

  test.each([
    ['their own', 1, 6000],
    ['the next player’s', 2, 0],
  ])('after a visit by hand, with a dart read that is undone, %s (seat %i), for %i ms', (_, seat, ms) => {
    const at = router();
    at.darts('b', seat);
    at.take({ type: 'undo-asked' });
    at.take({ type: 'turn-rebuilt', turn: { seat: 1, count: 0, ended: false } });
    at.visit('h');
    // An undone dart may still be in the board, so its own player's visit gets a short hold of
    // 6000 ms. Read for the other seat, it gives this visit none.
    expect(at.holdsFor()).toBe(ms);
    // The board may have missed the takeout.
    at.visit('hhh');
    expect(at.holding()).toBe(false);
  });

  test('a new game waits for no board that has gone', () => {
    const at = router();
    at.visit('b');
    at.world.connected = false;
    // The visit has started a hold. With the board gone no takeout could be reported to end it, so
    // the reset must drop it.
    at.take({ type: 'reset' });
    expect(at.holding()).toBe(false);
  });
});

test.each([
  ['hand-dart', 60_000],
  ['hand-visit', 60_000],
  ['darts-out', 4999],
] as const)('after a %s with the darts perhaps still in, the hand that pulls them throws for nobody', (type, ms) => {
  const at = router();
  at.visit('bbb');
  at.wait(ms);
  at.take({ type });
  at.wait(2500);
  // Nothing is told yet because the reading waits; the takeout then shows that it was the hand.
  // The "Darts out" case comes 1 ms short of the 5000 after which the tests above take that word
  // for it.
  expect(at.reads(T20)).toBe('');
  expect(at.take({ type: 'board-takeout' })).toBe('takeout toast');
});

test('a game left in mid-visit leaves no throws to the next one: its darts are still to be pulled', () => {
  const at = router();
  at.darts('b');
  at.take({ type: 'reset' });
  expect([T20, BOARD_MISS, BOARD_MISS].map(at.reads)).toEqual(['', '', '']);
  // All three readings were waiting, and the takeout settles them in order. Only the T20 brings a
  // toast, the two misses do not.
  expect(at.take({ type: 'board-takeout' })).toBe('takeout toast takeout takeout');
});

test('a waiting dart that is tapped in meanwhile counts once', () => {
  const at = router();
  at.visit('bbb');
  at.take({ type: 'safety' });
  for (const dart of [BOARD_MISS, T20, T20]) at.reads(dart);
  // Three readings wait and one is entered by hand, which leaves two to send. The tapped dart
  // carries a source that the readings lack, so the two are not equal in every field.
  at.take({ type: 'hand-dart', tapped: { ...T20, src: 'tap' } });
  at.wait(3000);
  expect([1, 2, 3].map(() => at.take({ type: 'waited' }))).toEqual(['send', 'send', '']);
});

test.each(['darts-out', 'safety', 'hand-dart', 'hand-visit'] as const)(
  'a board that has missed the takeout reads on after a %s, also in the next game',
  (type) => {
    for (const between of ['record', 'game-begun'] as const) {
      const at = router();
      at.visit('bbb');
      at.take({ type: between });
      at.take({ type });
      // Three darts have filled the count, leaving 0 to read. With no takeout reported, only a
      // restart asked for by the rules can bring it back to 3.
      expect(at.boardReads()).toBe(3);
    }
  },
);

test('a bounce-out in a visit scored by hand costs the next player no miss', () => {
  const at = router();
  at.reads(BOUNCE);
  at.visit('h');
  // An empty answer could also mean an owed miss used up. That it is sent after 3000 ms shows that
  // it was waiting as a real throw.
  expect(at.reads(BOARD_MISS)).toBe('');
  at.wait(3000);
  expect(at.take({ type: 'waited' })).toBe('send');
});

test('a link that comes back owes no miss for darts that were pulled while it was down', () => {
  const at = router();
  at.darts('bb');
  at.world.connected = false;
  at.darts('h');
  at.take({ type: 'visit-end' });
  at.world.connected = true;
  // Two board darts would normally leave one miss owed. The new link starts the board's count
  // afresh, so the miss that follows has to wait and count like any other throw.
  at.take({ type: 'board-linked' });
  at.reads(BOARD_MISS);
  at.wait(3000);
  expect(at.take({ type: 'waited' })).toBe('send');
});

test.each([
  ['b', 'ask-whether-over'],
  ['h', ''],
  ['bbb', ''],
])('darts "%s", a link that comes back, and all are pulled: "%s"', (sources, effect) => {
  const at = router();
  at.darts(sources);
  // The new link clears the board's count but must not make the rules forget the darts of this
  // visit. Pulling one board dart out of an unfinished visit still raises the question.
  at.take({ type: 'board-linked' });
  expect(at.take({ type: 'board-takeout' })).toBe(effect);
});

test.each([
  ['b', 'ask-whether-over'],
  ['h', ''],
])('the dart "%s" is undone, two come by hand, and all are pulled: "%s"', (undone, effect) => {
  const at = router();
  at.darts(undone);
  at.take({ type: 'undo-asked' });
  at.take({ type: 'turn-rebuilt', turn: { seat: 1, count: 0, ended: false } });
  at.darts('hh');
  // Two darts count, so the visit is one short. The question depends on whether the undone dart
  // came from the board, as there is nothing to pull after darts by hand alone.
  expect(at.take({ type: 'board-takeout' })).toBe(effect);
  expect(at.take({ type: 'board-takeout' }), 'asked once').toBe('');
});

test.each(['safety', 'darts-out'] as const)(
  'after a win nobody is asked for more darts: %s, and they are pulled',
  (type) => {
    const at = router();
    at.darts('bb');
    at.take({ type: 'record' });
    at.take({ type });
    // Two board darts pulled in an unfinished visit would raise the question. The record has ended
    // the game, and the hold's end in between must not bring it back.
    expect(at.take({ type: 'board-takeout' })).toBe('');
  },
);

test.each([
  ['bb', 'b', 45_000],
  ['bb', 'h', 6000],
  ['bbb', '', 6000],
])('darts that went unseen hold nobody up for long: %s, the link comes back, "%s"', (before, after, ms) => {
  const at = router();
  at.darts(before);
  at.take({ type: 'board-linked' });
  // A visit whose last dart was read after the link came back gets the full 45 seconds. With no
  // board dart read since, the hold lasts 6, and a hold already running after three darts is cut
  // to the same.
  at.darts(after);
  expect(at.holdsFor()).toBe(ms);
});

test('the dart that starts a leg is taken out of the board’s count, a counted one never', () => {
  const at = router();
  at.reads(T20);
  at.take({ type: 'play-begun' });
  expect(at.boardReads()).toBe(3);
  // These darts are counted, so the start of play must leave the board's count full. Clearing it
  // would make the rules expect misses that the board does not make up.
  at.visit('bbb');
  at.take({ type: 'play-begun' });
  expect(at.boardReads()).toBe(0);
  expect(at.reads(BOARD_MISS), 'no miss is owed').toBe('takeout');
});

test('in a visit of one dart, a miss refused just after the takeout is made up as it is pulled', () => {
  const at = router({ dartsPerVisit: 1 });
  at.visit('b');
  at.take({ type: 'board-takeout' });
  at.wait(4499);
  expect(at.reads(BOARD_MISS)).toBe('takeout');
  expect(at.boardReads(), 'the board makes up those that it lacks').toBe(2);
  at.wait(1);
  // The refused miss and this one bring the board's count to 2. It makes up 3 - 2 = 1 miss when
  // the dart is pulled, and the last reading below is that one, used up silently.
  expect(at.reads(BOARD_MISS)).toBe('send');
  at.take({ type: 'counted', seat: 2 });
  at.take({ type: 'visit-end' });
  expect(at.reads(BOARD_MISS)).toBe('');
});

test.each<[string, (at: ReturnType<typeof router>) => void]>([
  [
    'undone',
    (at) => {
      at.take({ type: 'undo-asked' });
      at.take({ type: 'turn-rebuilt', turn: { seat: 1, count: 0, ended: false } });
    },
  ],
  [
    'taken out after "Darts out"',
    (at) => {
      // Longer than the 5000 ms after which "Darts out" is believed, so the darts count as pulled
      // and the board can start afresh.
      at.wait(6000);
      at.take({ type: 'darts-out' });
    },
  ],
  [
    'thrown during a break',
    (at) => {
      at.take({ type: 'board-takeout' });
      at.world.onBreak = true;
      at.reads(T20);
      at.world.onBreak = false;
      at.take({ type: 'break-ended' });
    },
  ],
])('in a visit of one dart, the board makes up no misses for a dart that is %s', (_, happens) => {
  const at = router({ dartsPerVisit: 1 });
  at.visit('b');
  happens(at);
  // With its count at 0 the board has nothing to fill up to three. A count left at 1 would bring
  // two misses at the next takeout.
  expect(at.boardReads()).toBe(3);
});

test.each<[Partial<World>, Dart, string]>([
  [{}, { ...BOARD_MISS, pos: { rho: 190, theta: 0 } }, 'takeout miss-toast'],
  [{ practice: true }, { ...BOARD_MISS, pos: { rho: 190, theta: 0 } }, 'takeout'],
  [{}, BOARD_MISS, 'takeout'],
])('just after a takeout, with %j, the miss %j: "%s"', (world, miss, effects) => {
  // The second time after a bust, a dart too many, and a miss that the board has made up.
  for (const [counted, more] of [['bbb', []] as const, ['b', [T20, BOARD_MISS]] as const]) {
    // After bbb no miss is owed. After b two are, but the T20 and the miss read before the takeout
    // bring the board to three and use them up. So in both rounds the miss at 3000 ms meets the
    // window itself, and only one with a position earns the question.
    const at = router();
    at.visit(counted);
    more.forEach(at.reads);
    at.take({ type: 'board-takeout' });
    at.wait(3000);
    Object.assign(at.world, world);
    expect(at.reads(miss)).toBe(effects);
  }
});

test.each([
  ['b', true, 'ask-whether-over'],
  ['b', false, ''],
  ['h', true, ''],
  ['bbb', true, ''],
])('after a break in the visit "%s", with its darts pulled meanwhile: %s, "%s"', (darts, pulled, effects) => {
  const at = router();
  at.darts(darts);
  at.world.onBreak = true;
  if (pulled) expect(at.take({ type: 'board-takeout' })).toBe('');
  at.world.onBreak = false;
  // The takeout during the break is met with silence and the question follows when play resumes,
  // if an unfinished visit held a board dart. Darts still in the board raise none.
  expect(at.take({ type: 'break-ended' })).toBe(effects);
});

test.each([
  ['bb', 1, true],
  ['hh', 1, false],
  ['bb', 2, false],
])('a correction ends the visit "%s" for seat %i, and the darts are to be pulled: %s', (darts, seat, holds) => {
  const at = router();
  at.darts(darts);
  // The correction ends the visit at two darts without a visit-end from the game. The hold then
  // depends on whether the board read a dart in this visit of the same seat.
  at.take({ type: 'turn-rebuilt', turn: { seat, count: 2, ended: true }, fixed: { over: false } });
  expect(at.holding()).toBe(holds);
});

test.each(['b', 'bbb'])('the board reads a rematch that nobody has pulled the darts "%s" for', (darts) => {
  const at = router();
  at.visit(darts);
  at.take({ type: 'record' });
  at.take({ type: 'safety' });
  at.take({ type: 'game-begun' });
  // A single dart would leave only 2 to read, and three would leave 0. Either way the new game
  // must start with a cleared board.
  expect(at.boardReads()).toBe(3);
});

test.each(['game-begun', 'reset'] as const)(
  'darts of the last game that are pulled after a %s are no throws',
  (type) => {
    const at = router();
    at.visit('b');
    at.take({ type: 'record' });
    expect(at.take({ type })).toBe('');
    expect(at.reads(T20)).toBe('takeout');
    at.take({ type: 'board-takeout' });
    // The second start comes after the takeout and must not cut its window short: the miss is
    // refused at once and counts 4500 ms later.
    at.take({ type });
    expect(at.reads(BOARD_MISS)).toBe('takeout');
    at.wait(4500);
    expect(at.reads(BOARD_MISS)).toBe('send');
  },
);

test.each<[string, Partial<World>, number]>([
  ['bbb', {}, 3],
  ['b', {}, 3],
  ['bbh', {}, 1],
  ['bbb', { upNow: 'computer' }, 0],
])('with a dart of the visit %s taken back, and %j, the board reads %i more', (sources, world, reads) => {
  const at = router();
  at.visit(sources);
  Object.assign(at.world, world);
  at.take({ type: 'undo-asked' });
  at.take({ type: 'turn-rebuilt', turn: { seat: 1, count: sources.length - 1, ended: false } });
  // When the last dart was the board's, its count is cleared so that the dart can be thrown again.
  // In bbh the hand's dart goes, so the two read stay counted and 3 - 2 = 1 is left. With the
  // computer up the count stays full.
  expect(at.boardReads()).toBe(reads);
});

test('a board whose report of a dart got lost reads the visit’s last one', () => {
  const at = router();
  at.darts('bb');
  // The board says three while only two darts have reached the rules. Clearing its count lets it
  // read the one that is still to be thrown again.
  at.take({ type: 'board-counted-three' });
  expect(at.boardReads()).toBe(3);
});
