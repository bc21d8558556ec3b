/*
 * Holds the rules as a step from one state to the next. The start seats the players, draws a
 * patient and calls its first part; after that each dart is judged against the called part, and
 * the verdict decides whether the part comes out, a life goes or nothing happens. The helpers for
 * these steps change a fresh clone and append events in the order in which things happen, so the
 * order of calls is also the order of the story told. The seed travels in the state, which makes a
 * game repeatable from its seed and its darts.
 */
import { oneOf } from '../../../common/fields';
import { seatName } from '../../../common/names';
import { clamp, percent, range, sum } from '../../../common/numbers';
import type { Hit } from '../../../contract/dart';
import { LabCommon } from '../../show/common';
import type { LabDart } from '../../show/types';
import type { GameOptions, Logic } from '../kit/types';
import { makePatient } from './patients';
import type { BuzzRule, Ending, Kind, Part, Surgeon, Tries, Verdict, WardState } from './state';

/**
 * A map and not a plain object, so that a level text such as "constructor" finds nothing and falls
 * back to the usual lives.
 */
const LEVELS = new Map([
  ['junior', 6],
  ['club', 4],
  ['pro', 2],
]);
const USUAL_LEVEL = 'club';
const USUAL_LIVES = 4;
const USUAL_CUSTOM = 3;
const MOST_CUSTOM = 9;
const EXTRA_LIVES = 2;
/** For each patient saved, but not in a party. */
export const SAVE_BONUS = 100;
const PRACTICE_PATIENTS = 3;
/** Lives given back after the first patient, one fewer after each further one. */
const LIVES_BACK = 3;
const VISIT_DARTS = 3;
const KINDS: readonly Kind[] = ['S', 'D', 'T', 'OB', 'B'];
const BULL = 25;

export function livesFor({ level, custom, hc }: GameOptions, seat: number, count: number): number {
  // Custom lives are floored first, then zero and non-numbers become 3, then the rest is held
  // within 1 to 9: 2.9 gives 2, 0.5 gives 3, -4 gives 1 and 20 gives 9.
  const lives =
    level === 'custom'
      ? clamp(Math.floor(Number(custom)) || USUAL_CUSTOM, 1, MOST_CUSTOM)
      : (LEVELS.get(String(level)) ?? USUAL_LIVES);
  // A player alone is also the last seat, so "last" asks for at least two players before it
  // favours anyone.
  const favoured =
    (hc === 'p1' && seat === 0) || (hc === 'p12' && seat < 2) || (hc === 'last' && count > 1 && seat === count - 1);
  // Added after the clamp, so a favoured seat can start above the custom limit.
  return lives + (favoured ? EXTRA_LIVES : 0);
}

/** The part that is called; none once the game is over. */
export const current = ({ parts, over }: Pick<WardState, 'parts' | 'over'>): Part | null =>
  over ? null : (parts.find(({ out }) => !out) ?? null);

/** The seats still on the ward. */
export const alive = ({ players }: WardState): number[] =>
  range(0, players.length - 1).filter((seat) => !players[seat]?.out);

const bonusOf = ({ mode }: WardState): number => (mode === 'party' ? 0 : SAVE_BONUS);

/**
 * The bonus is worked out from the count of saved patients and not stored in points. Every seat
 * gets it, also one that is off the ward: 40 points with two patients saved in a solo game make
 * 240.
 */
export const score = (state: WardState, seat: number): number =>
  (state.players[seat]?.points ?? 0) + state.saved * bonusOf(state);

/** Every seat, the best first. */
export function standings(state: WardState): number[] {
  const lives = (seat: number) => state.players[seat]?.lives ?? 0;
  // The seat number as the last key leaves no ties, so the same state gives the same order
  // everywhere.
  return range(0, state.players.length - 1).sort(
    (a, b) => score(state, b) - score(state, a) || lives(b) - lives(a) || a - b,
  );
}

/** Shares of darts that hit, in whole per cent; null where none was thrown. */
export function pct({ hits }: Surgeon) {
  // Null keeps "never tried" apart from 0 per cent, and avoids a division by zero.
  const rate = ({ a, h }: Tries): number | null => (a ? percent(h, a) : null);
  // Adds the counts, not the rates. One of 8 doubles and 1 of 1 trebles is 2 of 9, or 22 per cent,
  // not the mean of 13 and 100.
  const all = { a: sum(KINDS.map((kind) => hits[kind].a)), h: sum(KINDS.map((kind) => hits[kind].h)) };
  return {
    S: rate(hits.S),
    D: rate(hits.D),
    T: rate(hits.T),
    OB: rate(hits.OB),
    B: rate(hits.B),
    all: rate(all),
    darts: all.a,
    hit: all.h,
  };
}

/**
 * For S and OB this is only what to aim at, as judge accepts other multipliers for these two
 * kinds.
 */
const MULTIPLIER: Record<Kind, number> = { S: 1, D: 2, T: 3, OB: 1, B: 2 };

export const targetOf = ({ kind, n }: Part): Hit => ({ segment: n, multiplier: MULTIPLIER[kind] });

export function aimFor(state: WardState): Hit {
  const part = current(state);
  return part ? targetOf(part) : { segment: BULL, multiplier: 2 };
}

/** What a dart does to the part that is called. */
export function judge(part: Part, thrown: unknown, rule: BuzzRule): Verdict {
  const { segment, multiplier }: LabDart = LabCommon.norm(thrown);
  // Leaves before the shaky rule is looked at, so a dart that scores no segment cannot count as a
  // stray single.
  if (!segment) return 'miss';
  const { kind, n } = part;
  // Any bed will do for an easy part, and either bull for a key part.
  const hit = segment === n && (kind === 'S' || kind === 'OB' || multiplier === MULTIPLIER[kind]);
  // Must come before the test for an edge: a single on the number of an easy part fits the shaky
  // rule too, but it lifts the part.
  if (hit) return 'hit';
  // With steady hands the edge is the single of the called number itself, S16 when D16 is called.
  // With shaky hands any single that has not hit will do.
  const touches = rule === 'shaky' || (segment === n && kind !== 'S' && kind !== 'OB');
  return multiplier === 1 && touches ? 'buzz' : 'miss';
}

// From here on, functions change the step's own copy of the state.

function endGame(state: WardState, how: Ending): void {
  state.over = true;
  state.how = how;
  // The score counts saved patients, so state.saved has to be up to date before this. On a full
  // tie the lower seat is named the winner here.
  const order = standings(state);
  const winner = order[0] ?? 0;
  state.winner = winner;
  state.events.push({ t: 'over', how, winner, order });
}

function callPart(state: WardState): void {
  const part = current(state);
  if (!part) return;
  const { id, name, kind, tag, pts } = part;
  // Counted while the called part is still in, so the last part is announced with 1 left.
  const left = state.parts.filter(({ out }) => !out).length;
  state.events.push({ t: 'call', seat: state.cur, part: id, name, kind, tag, pts, vital: kind === 'B', left });
}

function endVisit(state: WardState): void {
  const seats = alive(state);
  // The next higher seat still in play, else the lowest. With seats 0 and 2 left, 0 is followed by
  // 2 and 2 by 0, and a lone player follows themselves.
  const next = seats.find((seat) => seat > state.cur) ?? seats[0];
  // Compared with undefined because seat 0 is a valid answer.
  if (next === undefined) {
    state.events.push({ t: 'second' });
    endGame(state, state.mode === 'party' ? 'second' : 'ward');
    return;
  }
  state.cur = next;
  // Must be cleared at each change of turn, or the next player would start with darts already
  // counted.
  state.visitDart = 0;
  state.events.push({ t: 'turn', seat: next });
  callPart(state);
}

/**
 * Takes the generator up at the stored seed and stores where it ended, so the next patient carries
 * on the same sequence instead of repeating this one.
 */
function admit(state: WardState, patientNo: number): void {
  const rng = LabCommon.rng(state.seed);
  state.patientNo = patientNo;
  state.parts = makePatient(rng, patientNo, state.mode, state.targets);
  state.seed = rng.seed();
}

function nextPatient(state: WardState): void {
  // Worked out before admit raises the patient number: 2 lives after patient 1, 1 after patient 2
  // and none from the third on.
  const back = Math.max(0, LIVES_BACK - state.patientNo);
  admit(state, state.patientNo + 1);
  for (const seat of alive(state)) {
    const player = state.players[seat] as Surgeon;
    // Never lifts a player above the lives they started with. At 3 of 4 lives, an offer of 2 gives
    // 1, and a full player gets no event.
    const n = Math.min(back, player.max - player.lives);
    if (n <= 0) continue;
    player.lives += n;
    state.events.push({ t: 'lifeback', seat, n, lives: player.lives });
  }
  state.events.push({ t: 'patient', no: state.patientNo });
}

function liftOut(state: WardState, part: Part, label: string): void {
  const { cur: seat, mode, patientNo } = state;
  const player = state.players[seat] as Surgeon;
  const { id, name, kind, tag, pts } = part;
  // Has to be set before current is asked below, or the last part would still be found and the
  // patient never counted as saved.
  part.out = true;
  part.by = seat;
  player.hits[kind].h++;
  player.points += pts;
  player.parts++;
  state.events.push({ t: 'extract', seat, part: id, name, kind, tag, pts, label, vital: kind === 'B' });
  if (!current(state)) {
    // Raised before the game can end, so that the final order and scores include this patient's
    // bonus.
    state.saved++;
    state.events.push({ t: 'saved', no: patientNo, by: seat, bonus: bonusOf(state) });
    // A solo game has no end here. It goes on with new patients until nobody is left on the ward.
    if (mode === 'party' || (mode === 'practice' && patientNo >= PRACTICE_PATIENTS)) {
      endGame(state, 'saved');
      return;
    }
    // Comes before endVisit, which calls the first part still in and has to find the new patient's
    // parts.
    nextPatient(state);
  }
  // A hit passes the turn on even when darts of the visit are left.
  endVisit(state);
}

/** Answers whether that was the player's last life. */
function touchEdge(state: WardState, { id, name, tag }: Part, label: string): boolean {
  const { cur: seat } = state;
  const player = state.players[seat] as Surgeon;
  player.lives = Math.max(0, player.lives - 1);
  player.buzzes++;
  state.events.push({ t: 'buzz', seat, lives: player.lives, part: id, name, label, tag });
  // With lives left the visit goes on, and reduce still has to check for the third dart.
  if (player.lives) return false;
  player.out = true;
  state.events.push({ t: 'out', seat });
  return true;
}

export const RizeZevLogic: Logic<WardState> = {
  init({ players, opts, seed, rematch }) {
    const seated = players.length ? players : [{ name: '', color: null, cpu: null }];
    const mode = oneOf(opts.mode, ['party', 'solo', 'practice']) ?? 'party';
    // Without a rematch this is NaN and becomes 0. Other numbers are floored, kept from going
    // negative and wrapped by the number of seats below.
    const first = Math.floor(Number((rematch as { first?: unknown } | null)?.first)) || 0;
    const state: WardState = {
      mode,
      rule: mode === 'practice' ? 'steady' : (oneOf(opts.rule, ['steady', 'shaky']) ?? 'steady'),
      targets: oneOf(opts.targets, ['mixed', 'simple']) ?? 'mixed',
      level: String(opts.level ?? USUAL_LEVEL),
      players: seated.map(({ name, color }, seat) => {
        const lives = livesFor(opts, seat, seated.length);
        const hits = { S: { a: 0, h: 0 }, D: { a: 0, h: 0 }, T: { a: 0, h: 0 }, OB: { a: 0, h: 0 }, B: { a: 0, h: 0 } };
        const figures = { points: 0, out: false, buzzes: 0, parts: 0, hits };
        return { name: seatName(name, seat), color: color || null, lives, max: lives, ...figures };
      }),
      cur: Math.max(0, first) % seated.length,
      first: Math.max(0, first) % seated.length,
      visitDart: 0,
      patientNo: 1,
      parts: [],
      saved: 0,
      darts: 0,
      over: false,
      how: null,
      winner: null,
      last: null,
      seed: seed >>> 0 || 1,
      events: [{ t: 'patient', no: 1 }],
    };
    // The parts must exist before one can be called, so the first events read patient, then call.
    admit(state, 1);
    callPart(state);
    return state;
  },

  reduce(before, action) {
    // A dart that cannot count returns the same object, so callers can tell by identity that
    // nothing happened.
    if (before.over || action?.type !== 'dart' || !current(before) || before.players[before.cur]?.out) return before;
    // The state passed in stays as it was. Emptying the events here limits the list to what this
    // one dart caused.
    const state = LabCommon.clone({ ...before, events: [] }) as WardState;
    // Taken from the clone, since liftOut marks this very object as out.
    const part = current(state) as Part;
    const player = state.players[state.cur] as Surgeon;
    const label = LabCommon.label(action.dart);
    const res = judge(part, action.dart, state.rule);
    state.darts++;
    state.visitDart++;
    // Counted for every verdict and under the kind that was called, so hits can never outnumber
    // tries.
    player.hits[part.kind].a++;
    // Written before the turn can move on, while cur is still the seat that threw.
    state.last = { seat: state.cur, label, res, part: part.id, tag: part.tag };
    if (res === 'hit') {
      liftOut(state, part, label);
      return state;
    }
    // A player who goes out ends the visit straight away, without a pass event. A miss, or a buzz
    // with lives left, goes on to the count of darts below.
    if (res === 'miss') state.events.push({ t: 'miss', seat: state.cur, label, part: part.id, tag: part.tag });
    else if (touchEdge(state, part, label)) {
      endVisit(state);
      return state;
    }
    if (state.visitDart >= VISIT_DARTS) {
      state.events.push({ t: 'pass', part: part.id, name: part.name, tag: part.tag });
      endVisit(state);
    }
    return state;
  },
};
