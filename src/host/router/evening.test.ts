/*
 * Simulates a long evening of two players to check that the routing rules lose no dart, count none
 * twice and give none to the wrong player. A visit makes random readings, which travel to the
 * rules as delayed events; what the rules send is counted by a small game model, which reports
 * back a moment later. All delays are jobs on a simulated clock that moves only while a visit
 * waits. The state, the clock and the list of counted darts live on from visit to visit, so a
 * mistake in one can show in a later one.
 */
import { expect, test } from 'vitest';
import { VISIT_DARTS } from '../../common/dart';
import { mulberry32 } from '../../common/random';
import type { Dart } from '../../contract/dart';
import { FRESH, isDue, type RouterEvent, step } from './rules';
import { IN_PLAY } from './test-world';

const VISITS = 2000;
const TRAVEL_MS = 30;
const MISS: Dart = { segment: 0, multiplier: 1 };
const BOUNCE_OUT: Dart = { segment: 0, multiplier: 0, bounce: true };
const HAND: Dart = { segment: 7, multiplier: 1 };

/** Two players at a truthful board, with a game that tells a moment later what it has counted. */
function evening(random: () => number) {
  const jobs: { at: number; run: () => void }[] = [];
  const world = { ...IN_PLAY };
  let state = FRESH;
  let boardCount = 0;
  const counted: string[] = [];

  const chance = (share: number) => random() < share;
  const seconds = (from: number, to: number) => 1000 * (from + random() * (to - from));
  const later = (ms: number, run: () => void) => void jobs.push({ at: world.now + ms, run });
  // Both lists are written in this form. A bounce-out has segment 0 and so reads as a miss, which
  // is what it should be counted as in the end.
  const entry = (seat: number, dart: Dart) =>
    dart.segment ? `${seat}: ${dart.segment} x ${dart.multiplier}` : `${seat}: miss`;

  function play(dart: Dart): void {
    // The seat follows from how many darts have counted: 0 to 2 give seat 1, 3 to 5 seat 2, and 6
    // gives seat 1 again.
    const seat = 1 + (Math.floor(counted.length / VISIT_DARTS) % 2);
    const visitOver = counted.push(entry(seat, dart)) % VISIT_DARTS === 0;
    later(25, () => {
      hear({ type: 'counted', seat });
      if (visitOver) hear({ type: 'visit-end' });
    });
  }

  function hear(event: RouterEvent): void {
    const next = step(state, event, world);
    // Starts the polling only when the first reading begins to wait. From then on passOn schedules
    // itself until none is left.
    if (state.waiting.length === 0 && next.state.waiting.length > 0) later(50, passOn);
    state = next.state;
    for (const effect of next.effects) {
      if (effect.type === 'send') play(effect.dart);
      if (effect.type === 'restart-board') later(TRAVEL_MS, () => void (boardCount = 0));
      // Whoever reads it does so.
      if (effect.type === 'ask-whether-over') nextPlayer();
    }
  }

  function passOn(): void {
    if (isDue(state, world)) hear({ type: 'waited' });
    if (state.waiting.length > 0) later(50, passOn);
  }

  function nextPlayer(): void {
    // Fills the visit up with misses by hand: after 4 counted darts it adds 2. Every play adds to
    // the list at once, which ends the loop.
    while (counted.length % VISIT_DARTS) {
      hear({ type: 'hand-dart' });
      play(MISS);
    }
  }

  function read(dart: Dart): void {
    // After three readings the board takes in nothing more until its count goes back to 0.
    if (boardCount === VISIT_DARTS) return;
    boardCount++;
    later(TRAVEL_MS, () => hear({ type: 'board-dart', dart }));
  }

  function pullDarts(): void {
    // A board with one or two readings makes up misses to three before it reports the takeout; an
    // empty one makes up none.
    while (boardCount % VISIT_DARTS) read(MISS);
    boardCount = 0;
    later(TRAVEL_MS, () => hear({ type: 'board-takeout' }));
  }

  function wait(ms: number): void {
    const until = world.now + ms;
    for (;;) {
      // Sorted anew each round, because a job may schedule others that are due within the same
      // wait.
      const job = jobs.sort((a, b) => a.at - b.at)[0];
      if (!job || job.at > until) break;
      jobs.shift();
      world.now = job.at;
      job.run();
    }
    world.now = until;
  }

  /** What a player has thrown, and what has counted since. */
  return function visit(seat: number) {
    // The visit's share of the counted darts starts here. Both lists are sorted at the end, since
    // the miss for a bounce-out may count after later darts.
    const before = counted.length;
    const thrown: string[] = [];
    for (let dart = 0; dart < VISIT_DARTS; dart++) {
      const hit = { segment: 1 + Math.floor(20 * random()), multiplier: 1 + Math.floor(3 * random()) };
      const miss = chance(0.03) ? BOUNCE_OUT : chance(0.15) && MISS;
      // Of a visit whose every dart is refused, nobody could tell that it was one.
      const reading = (dart !== 1 && miss) || hit;
      thrown.push(entry(seat, reading));
      read(reading);
      wait(seconds(1, 4));
    }
    wait(seconds(1, 8));
    // Beside a visit that lacks a dart, nobody could tell it from that one.
    if (state.removing && chance(0.2)) read(HAND);
    wait(seconds(0.3, 1.8));
    pullDarts();
    wait(seconds(2.6, 8));
    return { thrown: thrown.sort(), counted: counted.slice(before).sort() };
  };
}

test('an evening at the board: every dart counts once, for who threw it', () => {
  // A fixed seed gives the same evening on every run, so a failing visit can be reproduced.
  const visit = evening(mulberry32(1));
  for (let index = 0; index < VISITS; index++) {
    const { thrown, counted } = visit(1 + (index % 2));
    expect(counted, `visit ${index}`).toEqual(thrown);
  }
});
