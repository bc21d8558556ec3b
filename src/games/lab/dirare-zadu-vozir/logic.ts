/*
 * Holds the rules of the quiz as two functions: init builds the first state, and reduce turns a
 * state and an action into the next. A visit is one question for one side. Its darts lock an
 * answer, raise its points or use a lifeline until endVisit puts the game into the pause, and
 * "next" then leads to the following side, or to a tie-break if the sides finished level. What
 * happened is listed in events, which are renewed with each accepted action. Draws run on the seed
 * in the state, and helpers write only to the copy that reduce has made.
 */
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { seatName } from '../../../common/names';
import { range, sum } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { isOn } from '../kit/options';
import type { GameAction, GameConfig, GameOptions, LabDart, Logic } from '../kit/types';
import { blank, draw, TOPICS } from './questions';
import type {
  Audience,
  EndedBy,
  Letter,
  Level,
  Quarter,
  QuizSide,
  QuizState,
  QuizTieBreak,
  QuizVisit,
  Topic,
  WonBy,
  Zone,
} from './state';

/**
 * Shares its order with QUARTERS: a Quarter is an index from 0 to 3 into both.
 */
export const LETTERS: readonly Letter[] = ['A', 'B', 'C', 'D'];
/** Clockwise from the top, each from its first number to its last. */
export const QUARTERS = [
  { key: 'A', nums: [12, 5, 20, 1, 18], middle: [5, 20, 1], heart: 20, color: '#f2b13a' },
  { key: 'B', nums: [4, 13, 6, 10, 15], middle: [13, 6, 10], heart: 6, color: '#4aa6e6' },
  { key: 'C', nums: [2, 17, 3, 19, 7], middle: [17, 3, 19], heart: 3, color: '#b487ec' },
  { key: 'D', nums: [16, 8, 11, 14, 9], middle: [8, 11, 14], heart: 11, color: '#f07a9c' },
] as const satisfies { key: Letter; nums: number[]; middle: number[]; heart: number; color: string }[];
export const VALUES: Record<Level, Record<Zone, number>> = {
  easy: { outer: 10, middle: 10, heart: 10 },
  medium: { outer: 10, middle: 20, heart: 20 },
  hard: { outer: 10, middle: 20, heart: 30 },
};
/**
 * Has to equal the highest figure of each level in VALUES, because a visit ends when its points
 * reach this number exactly.
 */
export const TOP: Record<Level, number> = { easy: 10, medium: 20, hard: 30 };
/**
 * Starts at 1, so that 0 is free for a miss or a wrong quarter.
 */
const RANKS: Record<Zone, number> = { outer: 1, middle: 2, heart: 3 };
const BULL_PTS = 2;
export const TEAM_NAMES = ['The Owls', 'The Foxes', 'The Otters', 'The Hares'];
const MOST_PLAYERS = 8;
const MOST_SIDES = 4;

const TOPIC_SETS: Record<string, readonly Topic[]> = {
  all: Object.keys(TOPICS) as Topic[],
  brainy: ['gen', 'sci', 'his', 'wrd'],
  outdoors: ['ani', 'wor', 'foo', 'spo'],
};
/** How many of a side's questions are easy, medium and hard. */
const MIXES: Record<number, Record<'family' | 'quiznight', readonly [easy: number, medium: number, hard: number]>> = {
  3: { family: [1, 1, 1], quiznight: [0, 2, 1] },
  6: { family: [2, 2, 2], quiznight: [0, 3, 3] },
  9: { family: [3, 3, 3], quiznight: [0, 5, 4] },
};
const USUAL = { per: 6, timer: 45 };

// ---- Settings ----

const isTopic = (value: unknown): value is Topic => typeof value === 'string' && Object.hasOwn(TOPICS, value);

/**
 * Takes the name of a set, a single topic or a list. Unknown entries are dropped, and if nothing
 * is left all topics are used. The sets are copied, so the shared lists stay untouched.
 */
function topicsOf(value: unknown): Topic[] {
  if (typeof value === 'string' && Object.hasOwn(TOPIC_SETS, value)) return [...(TOPIC_SETS[value] ?? [])];
  const chosen = [value].flat().filter(isTopic);
  return chosen.length ? chosen : [...(TOPIC_SETS.all ?? [])];
}

/**
 * Compares as text, so '6' and 6 both match, and returns the number from the choices, not the
 * value that came in.
 */
const oneOf = (value: unknown, choices: readonly number[], usual: number): number =>
  choices.find((choice) => String(choice) === String(value)) ?? usual;

export function readOpts({ topics, audience, per, timer, bulls, read }: GameOptions) {
  const known: readonly unknown[] = ['junior', 'quiznight'];
  return {
    topics: topicsOf(topics),
    audience: (known.includes(audience) ? audience : 'family') as Audience,
    per: oneOf(per, [3, 6, 9], USUAL.per),
    timer: timer === 'off' ? 0 : oneOf(timer, [0, 45, 60], USUAL.timer),
    bulls: isOn(bulls),
    read: isOn(read, false),
  };
}

/**
 * Juniors share the family mix. Six questions for quiz night have the mix [0, 3, 3], three medium
 * and then three hard. An unknown count takes the mix for six, second among the keys.
 */
export function levelOrder(per: number, audience: Audience): Level[] {
  const mix = (MIXES[per] ?? at(Object.values(MIXES), 1))[audience === 'quiznight' ? 'quiznight' : 'family'];
  return (['easy', 'medium', 'hard'] as const).flatMap((level, index) => Array<Level>(at(mix, index)).fill(level));
}

/** A third, seven twelfths and five sixths of the best score, to the nearest 5. */
export function starThresholds(order: readonly Level[]): number[] {
  const best = sum(order.map((level) => TOP[level]));
  // Dividing by 60 is dividing by twelve and by five at once. A best score of 120 gives 5 × 8 =
  // 40, 5 × 14 = 70 and 5 × 20 = 100.
  return [4, 7, 10].map((twelfths) => 5 * Math.round((best * twelfths) / 60));
}

export const starsFor = (score: number, thresholds: readonly number[]): number =>
  thresholds.filter((threshold) => score >= threshold).length;

/** One to four play alone; more join teams in turn. */
export function makeSides(players: number): number[][] {
  // Five or six players make two teams, seven or eight make four. The remainder deals the seats in
  // turn: with five, side 0 gets seats 0, 2, 4 and side 1 gets 1, 3.
  const sides = players <= MOST_SIDES ? players : players <= 6 ? 2 : 4;
  return range(0, sides - 1).map((side) => range(0, players - 1).filter((seat) => seat % sides === side));
}

// ---- Reading the board and the score ----

export function zoneOf(number: number): { q: Quarter; zone: Zone } | null {
  // A number in no quarter, such as 25 or 0, gives index -1, where there is no entry, and so null.
  const q = QUARTERS.findIndex(({ nums }) => (nums as readonly number[]).includes(number));
  const quarter = QUARTERS[q];
  if (!quarter) return null;
  const middle = (quarter.middle as readonly number[]).includes(number);
  // The heart is also listed in the middle, so it has to be tested first.
  return { q: q as Quarter, zone: number === quarter.heart ? 'heart' : middle ? 'middle' : 'outer' };
}

export const totalQs = ({ per, sides }: QuizState): number => per * sides.length;

export const sideOfSeat = ({ sides }: QuizState, seat: number): number =>
  Math.max(
    0,
    sides.findIndex(({ members }) => members.includes(seat)),
  );

/** The sides, best first. */
export const standings = ({ sides, winner }: QuizState): number[] =>
  [...sides.keys()].sort((a, b) => {
    const [one, other] = [at(sides, a), at(sides, b)];
    return (
      Number(b === winner) - Number(a === winner) || other.score - one.score || other.correct - one.correct || a - b
    );
  });

const sideUp = ({ sides, side }: QuizState): QuizSide => at(sides, side);

/** Who throws for a side at its next question, or at the tie-break's. */
function throwerOf({ sides, tb }: QuizState, side: number): number {
  // Members take turns by the number of questions their side has finished. For members [1, 3] with
  // three asked, 3 % 2 = 1 picks seat 3. Tie-break rounds carry the same count on.
  const { members, asked } = at(sides, side);
  return at(members, (asked + (tb?.n ?? 0)) % members.length);
}

/** In the pause, the one whom the next question waits for. */
export function seatUp(state: QuizState): number {
  // Looks ahead to the choice that nextVisit will make, and the two have to agree. The finished
  // visit is already in asked, but n is raised only when the tie-break question starts, so here it
  // is raised on a copy.
  const { phase, sides, side, cur, tb } = state;
  if (phase !== 'done') return cur;
  if (!tb) return throwerOf(state, (side + 1) % sides.length);
  return throwerOf({ ...state, tb: { ...tb, n: tb.n + 1 } }, at(tb.sides, 0));
}

// From here on, functions change the step's own copy of the state.

function ask(state: QuizState, level: Level, count: Pick<QuizVisit, 'number' | 'of' | 'tb'>): QuizVisit {
  // If no question can be drawn, a blank one of the same level takes its place. The marks of the
  // visit come last, so they start from nothing whatever was drawn.
  return {
    ...(draw(state, level) ?? blank(level)),
    ...count,
    removed: [],
    knows: false,
    lock: null,
    right: null,
    best: null,
    pts: 0,
    bull: 0,
    darts: 0,
    revealed: false,
    timedOut: false,
  };
}

/**
 * The count of finished questions doubles as the index into the order of levels, so the visit
 * before must have been closed by endVisit first.
 */
function askSide(state: QuizState): void {
  const { asked } = sideUp(state);
  state.phase = 'play';
  state.cur = throwerOf(state, state.side);
  state.q = ask(state, state.order[asked] ?? 'easy', { number: asked + 1, of: state.per });
}

function addScore(state: QuizState, add: number): void {
  const side = sideUp(state);
  side.score += add;
  state.events.push({ t: 'score', side: state.side, total: side.score, add });
}

function finish(state: QuizState, side: number, how: WonBy): void {
  Object.assign(state, { winner: side, how, over: true, phase: 'over' });
  // The win event copies the stars, so they have to be set before this is called.
  state.events.push({ t: 'win', side, how, score: at(state.sides, side).score, stars: state.stars });
}

/**
 * Score decides first, then right answers among the sides with the top score. With scores 20, 20,
 * 10 and right answers 2, 1, 1, side 0 wins by "correct". A single player can't be level and gets
 * stars.
 */
function finishOrTie(state: QuizState): void {
  const { sides, thresholds } = state;
  if (sides.length === 1) {
    state.stars = starsFor(at(sides, 0).score, thresholds);
    finish(state, 0, 'solo');
    return;
  }
  const best = (among: number[], figure: (side: QuizSide) => number) => {
    const most = Math.max(...among.map((side) => figure(at(sides, side))));
    return among.filter((side) => figure(at(sides, side)) === most);
  };
  const ahead = best([...sides.keys()], ({ score }) => score);
  const level = best(ahead, ({ correct }) => correct);
  if (level.length === 1) {
    finish(state, at(level, 0), ahead.length === 1 ? 'points' : 'correct');
    return;
  }
  // The phase stays "done", so the tie-break question waits for "next" like any other. That step
  // raises n from 0 to 1.
  state.tb = { sides: level, n: 0, idx: 0, picks: {}, q: null, history: [] };
  state.events.push({ t: 'tieAhead', sides: [...level] });
}

/**
 * Closes the question in the log and begins the pause. The count goes up before the check for the
 * end, or the last question would be missed, and the phase is set before it too, because finish
 * may turn it into "over".
 */
function endVisit(state: QuizState, why: EndedBy): void {
  const { q, side: index } = state;
  const side = sideUp(state);
  // A wrong answer has already named the right one in its own event, so only a visit without an
  // answer reveals it here.
  if (q.lock === null && (why === 'darts' || why === 'time')) {
    q.revealed = true;
    state.events.push({ t: 'reveal', correct: q.correct, why });
  }
  const { id, level, lock, right, pts, bull } = q;
  side.asked++;
  side.log.push({ id, level, lock, right, pts, bull });
  state.phase = 'done';
  state.events.push({ t: 'visitEnd', side: index, pts, bull, why });
  if (state.sides.every(({ asked }) => asked >= state.per)) finishOrTie(state);
}

/**
 * Lifeline points are kept apart from the answer's, in bull, and stay whatever the answer turns
 * out to be. They are also paid when the same lifeline is hit again.
 */
function useLifeline(state: QuizState, dart: LabDart): void {
  const { q } = state;
  const pts = BULL_PTS;
  q.bull += pts;
  sideUp(state).bulls += pts;
  if (LabCommon.isBull({ ...dart })) {
    state.events.push({ t: 'knows', correct: q.correct, first: !q.knows, pts });
    q.knows = true;
  } else if (q.removed.length) {
    state.events.push({ t: 'half', removed: [], again: true, pts });
  } else {
    // The generator starts from the state's seed, and its new seed is stored again, so the same
    // state and dart strike out the same answers. The right one is taken out before the shuffle.
    const source = LabCommon.rng(state.seed);
    const wrong = ([0, 1, 2, 3] as Quarter[]).filter((answer) => answer !== q.correct);
    q.removed = source.shuffle(wrong).slice(0, 2).sort();
    state.seed = source.seed();
    state.events.push({ t: 'half', removed: [...q.removed], pts });
  }
  addScore(state, pts);
}

/** The first number that is hit is the answer. */
function lockIn(state: QuizState, { q: quarter, zone }: { q: Quarter; zone: Zone }): void {
  const { q } = state;
  const letter = at(LETTERS, quarter);
  q.lock = quarter;
  q.right = quarter === q.correct;
  state.events.push({ t: 'lock', q: quarter, letter });
  if (!q.right) {
    state.events.push({ t: 'notTonight', locked: quarter, correct: q.correct });
    endVisit(state, 'wrong');
    return;
  }
  const pts = VALUES[q.level][zone];
  Object.assign(q, { best: zone, pts });
  sideUp(state).correct++;
  state.events.push({ t: pts === TOP.hard ? 'heart' : 'spotOn', q: quarter, letter, pts, zone });
  addScore(state, pts);
  if (pts === TOP[q.level]) endVisit(state, 'top');
}

/** Later darts can only raise what the right answer is worth. */
function raise(state: QuizState, hit: { q: Quarter; zone: Zone } | null): void {
  // Points hold the new total, but the side gets just the difference: from 10 to the heart's 30 on
  // a hard question adds 20. A dart in another quarter, or in none, counts as 0 and can't lower
  // anything.
  const { q } = state;
  const own = hit?.q === q.lock;
  const pts = hit && own ? VALUES[q.level][hit.zone] : 0;
  const extra = pts - q.pts;
  if (!hit || extra <= 0) {
    state.events.push({ t: 'nothing', why: own ? 'low' : 'after' });
    return;
  }
  Object.assign(q, { pts, best: hit.zone });
  const t = pts === TOP.hard ? 'heart' : 'upgrade';
  state.events.push({ t, q: hit.q, letter: at(LETTERS, hit.q), pts, extra, zone: hit.zone, upgrade: true });
  addScore(state, extra);
  if (pts === TOP[q.level]) endVisit(state, 'top');
}

/**
 * The order of the branches is the rule: once an answer is locked, a bull is no lifeline any more.
 * Without a lock a quarter is an answer, and only then does the bull matter.
 */
function playDart(state: QuizState, dart: LabDart): void {
  const { q, side } = state;
  const hit = zoneOf(dart.segment);
  q.darts++;
  state.events.push({ t: 'dart', side, dart, n: q.darts });
  if (q.lock !== null) raise(state, hit);
  else if (hit) lockIn(state, hit);
  else if (dart.segment === BULL && state.bullsOn) useLifeline(state, dart);
  else state.events.push({ t: 'nothing', why: dart.segment === BULL ? 'bull' : 'miss' });
  // The dart may already have ended the visit. Without the look at the phase, a wrong third dart
  // would count the question twice.
  if (state.phase === 'play' && q.darts >= VISIT_DARTS) endVisit(state, 'darts');
}

function callTied(state: QuizState, tb: QuizTieBreak): void {
  state.side = at(tb.sides, tb.idx);
  state.cur = throwerOf(state, state.side);
}

/**
 * n goes up before the thrower is called, because throwerOf counts it. The question is one object
 * shared by the state and the tie-break until the state is copied.
 */
function startTieBreak(state: QuizState, tb: QuizTieBreak): void {
  Object.assign(tb, { n: tb.n + 1, picks: {}, idx: 0 });
  callTied(state, tb);
  state.phase = 'tb';
  state.q = tb.q = ask(state, 'hard', { number: tb.n, of: tb.n, tb: true });
  const { side, cur: seat } = state;
  state.events.push(
    { t: 'tieBreak', sides: [...tb.sides], n: tb.n },
    { t: 'question', tb: true, side },
    { t: 'tbTurn', side, seat },
  );
}

/**
 * The new visit number makes a late timeout for the old question recognisable. A round is over
 * when the turn comes back to side 0, and in the last one the horn call is sent once, at its
 * start.
 */
function nextVisit(state: QuizState): void {
  state.visitId++;
  state.events.push({ t: 'clear' });
  if (state.tb) {
    startTieBreak(state, state.tb);
    return;
  }
  state.side = (state.side + 1) % state.sides.length;
  if (state.side === 0) state.round++;
  askSide(state);
  const { side, cur: seat, round, per } = state;
  state.events.push({ t: 'turn', side, seat, round });
  if (side === 0 && round === per) state.events.push({ t: 'lastQuestion' });
  state.events.push({ t: 'question', side });
}

/** One dart for each side that is level, and the answer stays hidden until all have thrown. */
function tbDart(state: QuizState, tb: QuizTieBreak, dart: LabDart): void {
  // The rank is kept at once, but the right answer is told only in the reveal below.
  const hit = zoneOf(dart.segment);
  const { side, q } = state;
  const rank = hit && hit.q === q.correct ? RANKS[hit.zone] : 0;
  tb.picks[side] = { q: hit?.q ?? null, zone: hit?.zone ?? null, rank, bull: dart.segment === BULL };
  state.events.push({ t: 'pin', side, letter: hit && at(LETTERS, hit.q) });
  if (++tb.idx < tb.sides.length) {
    callTied(state, tb);
    state.events.push({ t: 'tbTurn', side: state.side, seat: state.cur });
    return;
  }
  // Ranks stand in the order of tb.sides. If nobody hit the right quarter, all are 0 and every
  // side is level again.
  const ranks = tb.sides.map((tied) => tb.picks[tied]?.rank ?? 0);
  const level = tb.sides.filter((_, index) => ranks[index] === Math.max(...ranks));
  q.revealed = true;
  tb.q = q;
  tb.history.push({ id: q.id, picks: { ...tb.picks }, correct: q.correct });
  state.events.push({ t: 'tbReveal', correct: q.correct, picks: { ...tb.picks }, level });
  if (level.length === 1) {
    finish(state, at(level, 0), 'tiebreak');
    return;
  }
  // Sides that were less near drop out here: ranks 3, 3, 1 leave the first two for another
  // question.
  tb.sides = level;
  state.phase = 'done';
  state.events.push({ t: 'tieAgain', sides: [...level] });
}

/** `used` and `online` come from the device. */
type Config = GameConfig & { used?: unknown; online?: boolean };

/**
 * An empty list of players still gives one seat, and more than eight are cut off. A seed of 0
 * becomes 1.
 */
function init({ players, opts, seed, used, online = false }: Config): QuizState {
  const { bulls, ...settings } = readOpts(opts);
  const names = (players.length ? players : [{ name: '' }])
    .slice(0, MOST_PLAYERS)
    .map(({ name }, seat) => ({ name: seatName(name, seat) }));
  const teams = names.length > MOST_SIDES;
  const order = levelOrder(settings.per, settings.audience);
  const side = (members: number[], index: number): QuizSide => ({
    name: teams ? at(TEAM_NAMES, index) : at(names, at(members, 0)).name,
    members,
    score: 0,
    correct: 0,
    asked: 0,
    bulls: 0,
    log: [],
  });
  const state: Omit<QuizState, 'q'> = {
    game: 'dirare-zadu-vozir',
    seed: seed >>> 0 || 1,
    players: names,
    sides: makeSides(names.length).map(side),
    teams,
    ...settings,
    bullsOn: bulls,
    online,
    order,
    stars: null,
    thresholds: starThresholds(order),
    used: Array.isArray(used) ? used.filter((id) => typeof id === 'string') : [],
    side: 0,
    cur: 0,
    round: 1,
    visitId: 1,
    phase: 'play',
    tb: null,
    winner: null,
    how: null,
    over: false,
    events: [{ t: 'start' }, { t: 'turn', side: 0, seat: 0, round: 1 }, { t: 'question', side: 0 }],
  };
  // Only now are the sides and the order there that the first question depends on. Until then the
  // state has no q, which is why its type leaves it out.
  askSide(state as QuizState);
  return state as QuizState;
}

/**
 * The pause takes only "next", and open play anything but that. A timeout counts in normal play
 * alone, and one without a visit number is taken to mean the current visit.
 */
function takes({ phase, visitId }: QuizState, action: GameAction): boolean {
  if (action.type === 'dart') return phase !== 'done';
  if (action.type === 'timeout') return phase === 'play' && (action.visitId ?? visitId) === visitId;
  return action.type === 'next' && phase === 'done';
}

function reduce(before: QuizState, action: GameAction): QuizState {
  // Refused actions give back the same object, so a caller can tell by identity that nothing
  // happened.
  if (before.over || !takes(before, action)) return before;
  const state = LabCommon.clone<QuizState>({ ...before, events: [] });
  // In the pause only "next" gets this far, and moving on is all it does; neither branch below
  // applies to it.
  if (state.phase === 'done') nextVisit(state);
  if (action.type === 'timeout') {
    state.events.push({ t: 'timeUp', side: state.side });
    state.q.timedOut = true;
    endVisit(state, 'time');
  } else if (action.type === 'dart') {
    const dart = LabCommon.norm(action.dart);
    if (state.phase === 'tb' && state.tb) tbDart(state, state.tb, dart);
    else playDart(state, dart);
  }
  return state;
}

export const ZazariZidaLogic: Logic<QuizState> = { init, reduce };
