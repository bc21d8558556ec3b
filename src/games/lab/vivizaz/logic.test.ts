/*
 * Drives the rules without screen or timers, by running short scripts of darts and queue moves
 * through the reducer. start builds a first state and play applies a script to it, gathering the
 * events of its steps. Both keep seed and date fixed, so a script gives the same result on each
 * run. In the scripts side 1 throws first, and with two visits each the second counts double
 * unless switched off.
 */
import { describe, expect, it } from 'vitest';
import { parse } from '../../show/parse';
import type { LabPlayer } from '../kit/types';
import { needs } from './duel';
import { canStart, canUndo, joinError, type SessionConfig, VivizazLogic } from './logic';
import type { VivizazState } from './state';

const CPU = { name: 'CPU Medium', cpu: 'medium' } as const;
const ANN = { name: 'Ann', account: true };
const NOTHING = 'MISS MISS MISS';

/**
 * A plain string stands for a person without an account or CPU level. An object overrides just the
 * fields it has.
 */
function start(names: (string | Partial<LabPlayer>)[], opts = {}, saved: SessionConfig['saved'] = {}): VivizazState {
  const players = names.map((entry): LabPlayer => {
    return { name: '', cpu: null, color: '', ...(typeof entry === 'string' ? { name: entry } : entry) };
  });
  return VivizazLogic.init({ players, opts, seed: 5, rematch: null, saved, today: '2026-12-26' });
}

/** Plays shot labels, "timeout", "challenge", "close", "+Name" and "-Name". The last state has every step's events. */
function play(from: VivizazState, script: string): VivizazState {
  return script.split(' ').reduce(
    (state, word) => {
      const dart = parse(word);
      // Words that begin with neither sign give undefined here and go through as an action type of
      // their own.
      const named = { '+': 'join', '-': 'remove' }[word.charAt(0)];
      const action = dart ? { type: 'dart', dart } : named ? { type: named, name: word.slice(1) } : { type: word };
      const next = VivizazLogic.reduce(state, action);
      // The reducer hands back the same object when it refuses an action, and then no events may
      // be added again. After a step that is taken, its events are appended, since the reducer
      // itself keeps those of one step only.
      return next === state ? state : { ...next, events: [...state.events, ...next.events] };
    },
    { ...from, events: [] } as VivizazState,
  );
}

const only = <T extends string>({ events }: VivizazState, kind: T) => events.filter(({ t }) => t === kind);

/** Ann on a reign of `reign`, challenged by Bob. */
const title = (reign = 1, opts = {}) =>
  start(['Ann', 'Bob', 'Cat'], { carry: 'on', ...opts }, { champ: { name: 'Ann', reign } });
/**
 * Nobody holds the title, so the first two in the queue play for it: Ann opens as side 1 and Bob
 * is side 0.
 */
const vacant = (opts = {}) => start(['Ann', 'Bob', 'Cat'], opts);

describe('the queue', () => {
  // The table sets out who counts as one person. Guests whose names differ in case or outer spaces
  // share an alias, while accounts, CPUs and seats called "Player 3" stay apart and get a number.
  // Names are cut to ten letters with the number included, so a second "CPU Medium" turns into
  // "CPU Medi 2". The last row holds names that exist on every plain object, which a lookup by
  // name must not mistake for seats taken.
  it.each([
    [
      ['Ann', ' ann ', 'Bob'],
      ['Ann', 'Ann', 'Bob'],
    ],
    [
      ['Alexander K', 'Alexander M', 'Alexander K'],
      ['Alexander', 'Alexande 2', 'Alexander'],
    ],
    [
      ['Ann', CPU, CPU, CPU],
      ['Ann', 'CPU Medium', 'CPU Medi 2', 'CPU Medi 3'],
    ],
    [
      [ANN, 'ann', ANN, 'Ann'],
      ['Ann', 'ann 2', 'Ann 3', 'ann 2'],
    ],
    [
      ['Player 3', 'Player 3'],
      ['Player 3', 'Player 3 2'],
    ],
    [
      ['toString', '__proto__'],
      ['toString', '__proto__'],
    ],
  ])('gives the seats of %j the names %j', (names, expected) => {
    const { players, queue, duel } = start(names);
    expect(players.map(({ alias }) => alias)).toEqual(expected);
    // Each person appears once between queue and duel, however many seats they fill.
    expect([...queue, ...(duel?.names ?? [])].sort()).toEqual([...new Set(expected)].sort());
  });

  it.each([
    ['  ', 'Type a name'],
    ['Bartholomew', 'Up to 10 letters'],
    [' aNN ', 'aNN is the Champion'],
    ['cat', 'cat is already in the queue'],
    ['Dan  the 1', null],
  ])('answers "%s" with %s', (name, reason) => {
    const state = title();
    expect(joinError(state, name)).toBe(reason);
    // The reason shown and the refusal have to agree: with a reason the state comes back as the
    // same object, without one it is a new state.
    expect(VivizazLogic.reduce(state, { type: 'join', name }) === state).toBe(reason !== null);
  });

  it('holds twelve, and a name can be taken off again in any spelling', () => {
    // Cat waits already, so A to K fill the queue to twelve and L is refused.
    const twelve = play(title(), '+A +B +C +D +E +F +G +H +I +J +K +L');
    expect([twelve.queue.length, joinError(twelve, 'M')]).toEqual([12, 'Queue full']);
    const fewer = play(twelve, '-cAT');
    // The event carries the name as it stood in the queue, not as it was typed for the removal.
    expect([fewer.queue[0], fewer.events]).toEqual(['A', [{ t: 'remove', name: 'Cat' }]]);
  });

  it('waits for a second name when one person fills every seat', () => {
    const idle = start(['Ann', 'ANN ']);
    // Both seats are one Ann, and a vacant title needs two people. With Bob behind her, Ann opens
    // as side 1, which puts Bob first in the names.
    expect([idle.phase, idle.events, canStart(idle)]).toEqual(['idle', [{ t: 'idle', vacant: true }], false]);
    expect(play(idle, '+Bob challenge').duel?.names).toEqual(['Bob', 'Ann']);
  });

  it('loses a new Champion who had joined it during the duel', () => {
    // Ann is in the duel and not in the queue, so she can join it while playing. Removing a name
    // that isn't there changes nothing.
    const state = play(vacant({ visits: 1 }), `+ann ${NOTHING} S1 -nobody`);
    expect(state).toMatchObject({ champ: { name: 'Bob', reign: 1 }, queue: ['Cat', 'ann'] });
    // Cat queues again while challenging. Her 180 wins the title, and her place in the queue has
    // to go, since a Champion can't challenge.
    const won = play(state, `challenge +Cat T20 T20 T20 ${NOTHING}`);
    expect(won).toMatchObject({ champ: { name: 'Cat', reign: 1 }, queue: ['ann'] });
  });
});

describe('a duel', () => {
  // The head start is the reign times the step, up to the cap: 9 × 5 = 45 is held at 40, and 30 ×
  // 5 = 150 at 20. The cap given as text shows that options may arrive as strings.
  it.each([
    [1, {}, 5],
    [3, {}, 15],
    [9, {}, 40],
    [2, { head: 10 }, 20],
    [3, { head: 0 }, 0],
    [30, { cap: '20' }, 20],
  ])('against a reign of %i with %j starts the Challenger %i up', (reign, opts, head) => {
    expect(title(reign, opts).duel).toMatchObject({ names: ['Ann', 'Bob'], head, scores: [0, head] });
  });

  // Both sides throw one treble 20 in each visit. In the second visit 60 becomes 120, unless
  // decomp is off.
  it.each([
    [{}, [60, 60, 120, 120], true],
    [{ decomp: 'off' }, [60, 60, 60, 60], false],
  ])('with %j counts T20 as %j over its visits', (opts, scores, announced) => {
    const state = play(vacant(opts), `T20 ${NOTHING.slice(5)} T20 ${NOTHING.slice(5)} T20 ${NOTHING.slice(5)} T20`);
    // Misses have no face and are left out, so the scoring darts remain.
    expect(only(state, 'dart').filter((dart) => 'face' in dart && dart.face)).toMatchObject(
      scores.map((score) => ({ score })),
    );
    expect(only(state, 'visit').some((visit) => 'decomp' in visit && visit.decomp)).toBe(announced);
  });

  // With Bob on 185 and Ann needing to draw level, 'a' falls once two doubled treble 20s bring her
  // 240. A last visit holds 3 × 120 = 360 at most: 407 is beyond that and gives 'b', while for a
  // vacant title 360 can still be levelled and play goes on, and 362 can't. 'c' and 'ahead' end
  // the duel before side 0's second visit, because side 1 has thrown its last dart and is not in
  // front, a tie being enough for a Champion.
  it.each([
    // [Ann defends with Bob 5 up, or they play for the vacant title]
    ['title', `T20 T20 T20 ${NOTHING} ${NOTHING} T20 S20`, null],
    ['title', `T20 T20 T20 ${NOTHING} ${NOTHING} T20 T20`, { winner: 0, how: 'a' }],
    ['title', `${NOTHING} S5 MISS MISS ${NOTHING}`, { winner: 0, how: 'c' }],
    ['title', `${NOTHING} ${NOTHING} ${NOTHING} MISS MISS S3`, { winner: 0, how: 'end', scores: [6, 5] }],
    ['title', `${NOTHING} ${NOTHING} ${NOTHING} ${NOTHING}`, { winner: 1, how: 'end', reignEnded: 1 }],
    ['title', `T20 T20 T20 ${NOTHING} T20 T17 MISS`, { winner: 1, how: 'b', scores: [0, 407] }],
    ['vacant', `T20 T20 T20 ${NOTHING} T20 T10 MISS`, null],
    ['vacant', `T20 T20 T20 ${NOTHING} T20 T10 S1`, { winner: 1, how: 'b', scores: [0, 362] }],
    ['vacant', `${NOTHING} S1 MISS MISS ${NOTHING}`, { winner: 0, how: 'ahead' }],
  ])('for a %s title, %s gives %j', (mode, darts, outcome) => {
    const state = play(mode === 'title' ? title() : vacant(), darts);
    // null stands for a duel that is still open after the script.
    if (outcome) expect(state.last).toMatchObject(outcome);
    else expect([state.phase, state.last]).toEqual(['duel', null]);
  });

  it('tells side 0 what is missing, which is one more for a vacant title', () => {
    const all = `T20 ${NOTHING.slice(5)} ${NOTHING} ${NOTHING}`;
    // After one visit side 1 has another to come, so there is no final figure to name.
    expect(needs(play(vacant(), NOTHING))).toBeNull();
    // Ann has 60, and Bob's single 1 counts double: 60 - 2 + 1 = 59. In the title duel Bob's 60 +
    // 5 is the target, and the Champion keeps the title by drawing level at 65.
    expect(needs(play(vacant(), `${all} S1`))).toEqual({ name: 'Bob', need: 59, darts: 2 });
    expect(needs(play(title(), all))).toEqual({ name: 'Ann', need: 65, darts: 3 });
  });

  it('counts what the clock took as misses', () => {
    // The first time-out takes all three of Ann's darts, the second the two that Bob had left
    // after his 20. The turn moves on as if they had been thrown.
    const state = play(vacant(), 'timeout S20 timeout');
    expect(only(state, 'timeout')).toMatchObject([
      { side: 1, visit: 1, lost: 3 },
      { side: 0, visit: 1, lost: 2 },
    ]);
    expect(state.duel).toMatchObject({ turn: 2, vdart: 0, scores: [20, 0] });
    expect(state.duel?.darts[1]).toMatchObject([{ score: 20 }, { timeout: true }, { timeout: true }]);
  });

  it('can be undone only from its first dart to its last but one', () => {
    const first = title();
    // A dart makes the duel undoable, a new name in the queue doesn't.
    expect([first, play(first, 'S1'), play(first, '+Dan')].map(canUndo)).toEqual([false, true, false]);
    // Ann's 60 stands against Bob's 5 when his last visit is over, so the duel ends there. Undo is
    // closed from then on, and a new challenge starts with nothing to take back.
    const idle = play(first, `${NOTHING} T20 MISS MISS ${NOTHING}`);
    expect([idle, play(idle, '+Dan'), play(idle, 'challenge')].map(canUndo)).toEqual([false, false, false]);
  });
});

describe('sudden death', () => {
  // Each side has one visit and scores 5 in it.
  const level = play(vacant({ visits: 1 }), `S5 MISS MISS MISS S5 MISS`);

  it('takes one dart each at face value, side 1 first, until one is higher', () => {
    // Round 1 is level at 50, round 2 at 0 because a time-out counts like a miss, and round 3
    // opens with 25. Four darts are reported, as the time-out is no dart event.
    const state = play(level, 'BULL BULL timeout MISS 25');
    expect(only(level, 'tiebreak')).toEqual([{ t: 'tiebreak', round: 1, total: 5 }]);
    expect(only(state, 'tiebreak')).toMatchObject([
      { round: 2, again: true, value: 50 },
      { round: 3, again: true, value: 0 },
    ]);
    expect(only(state, 'dart')).toHaveLength(4);
    expect([state.phase, state.cur]).toEqual(['tb', 0]);
    // The tie-break decides the winner but leaves the duel's totals at 5 each.
    expect(play(state, 'S1').last).toMatchObject({ winner: 1, how: 'tb', tb: 3, scores: [5, 5] });
  });
});

describe('a reign', () => {
  // One full defence: the challenger misses three times and the Champion answers. Treble 20s left
  // over once the duel is decided are refused and change nothing.
  const defence = `challenge ${NOTHING} T20 T20 T20`;

  it('ends in the Hall of Fame, with a record of the device and a vacant title', () => {
    const saved = { champ: { name: 'Ann', reign: 4 }, allTime: { name: 'Eve', reign: 4, date: '2020-01-01' } };
    // slice(10) cuts off "challenge ", since the first duel has begun on its own. Ann's 60 beats
    // Bob's head start of 4 × 5 = 20, and her fifth win reaches the limit set by retire.
    const state = play(start(['Bob', 'Cat'], { carry: 'on', retire: 5, visits: 1 }, saved), defence.slice(10));
    const record = { name: 'Ann', reign: 5, date: '2026-12-26' };
    expect(state).toMatchObject({ champ: null, tonight: { name: 'Ann', reign: 5 }, allTime: record });
    expect(state.hof).toEqual([{ name: 'Ann', wins: 5, date: '2026-12-26' }]);
    expect(state.events.slice(-3)).toMatchObject([{ t: 'result', record: true }, { t: 'retire' }, { vacant: true }]);
    // Cat alone can't play for a vacant title. With Dan there are two again.
    expect([canStart(state), play(state, '+Dan challenge').duel?.mode]).toEqual([false, 'vacant']);
  });

  it('is kept at the close, after which nothing is taken', () => {
    // Bob takes the title from Ann with one point and then defends it against Cat, who starts 5 up
    // and scores nothing.
    const state = play(start(['Ann', 'Bob', 'Cat'], { visits: 1 }), `${NOTHING} S1 ${defence} close`);
    expect(state).toMatchObject({ over: true, saved: { name: 'Bob', reign: 2 }, duels: 2 });
    expect(state.stats).toEqual([
      { name: 'Bob', duels: 2, wins: 2, best: 2 },
      { name: 'Ann', duels: 1, wins: 0, best: 0 },
      { name: 'Cat', duels: 1, wins: 0, best: 0 },
    ]);
    for (const action of [{ type: 'join', name: 'Dan' }, { type: 'challenge' }, { type: 'close' }]) {
      // toBe checks for the very same object, so a closed session isn't even copied.
      expect(VivizazLogic.reduce(state, action)).toBe(state);
    }
  });
});
