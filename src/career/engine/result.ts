// A result of the player's: counted, the rest of its round played, and the stage ended when it was the last.
import { at } from '../../common/lists';
import { mean, rounded } from '../../common/numbers';
import type {
  CareerState,
  FixtureResult,
  FloorRun,
  KnockoutRun,
  LeagueRun,
  MatchFigures,
  MatchRecord,
  PlayedResult,
  StageRun,
  Time,
} from '../state';
import { currentWindow, windowStatus } from './calendar';
import type { CareerData } from './data';
import { assistShift } from './player';
import { type FloorEvent, playFloorEvent, playRound, type Steps, winnersOf } from './round';
import { newRun, opponentIndex, rng } from './run';
import { KO_ROUND, LAST_STAGE, rulesOf, TOUR_POINTS, toWinOf } from './stages';
import { credit, introduceStage } from './story';
import { myPos } from './tables';

/**
 * Limits one call of `catchUp`, so that its loop must end; another call goes on from where it
 * stopped.
 */
const MOST_WALKOVERS = 200;
/** The last place that passes each stage; The Big One has to be won. */
const PASSING_PLACE = [4, 1, 2, 8, 1];

/**
 * A walkover has no darts to count, but its record still needs every figure.
 */
const NO_FIGURES: MatchFigures = { darts: 0, dblAtt: 0, coHits: 0, t180: 0, hiCo: 0, f9: 0 };

/** What a step of the player's run ends with: the others' results of the same round. */
type Round = { run: LeagueRun | KnockoutRun; results: FixtureResult[] } | { run: FloorRun; event: FloorEvent };

/** Runs the steps to their end at once. */
export function finish<Result>(steps: Steps<Result>): Result {
  // The pauses between steps are ignored; only the value returned at the end matters.
  for (;;) {
    const { done, value } = steps.next();
    if (done) return value;
  }
}

/**
 * Keeps the result of the pending match, so that it can be saved before it is counted. False for any other match:
 * an older one, or one counted already.
 */
export function receive({ pending }: CareerState, result: PlayedResult, now: Time): boolean {
  if (!pending || pending.result || pending.id !== result.id) return false;
  // The time of arrival is kept with the result, so the record bears it even if the counting
  // happens much later.
  pending.result = { ...result, at: now };
  return true;
}

function* roundAround(data: CareerData, state: CareerState, mine: FixtureResult): Steps<Round> {
  const { run, startTier } = state;
  // The key is made from the place in the career, such as `s2|t0|a1|r4|sim`, and not from the
  // clock. A count that was broken off can so be started again with the same key.
  const random = rng(data.world, `s${run.stage}|t${startTier}|a${run.attempt}|r${run.round}|sim`);
  if (run.kind !== 'tour') return { run, results: yield* playRound(data.world, run, mine, random) };
  return { run, event: yield* playFloorEvent(data.world, run, mine, assistShift(state, run.stage), random) };
}

/**
 * Writes a round that has been worked out into its run. The round number goes up last, because the
 * event's title still needs the old one: round 0 is “Won event 1”.
 */
function addRound(round: Round): void {
  if ('results' in round) {
    round.run.results.push(round.results);
    // The next knockout round is drawn from these winners; `count` also looks here to see whether
    // the player is out.
    if (round.run.kind === 'knockout') round.run.alive = winnersOf(round.results);
  } else {
    const { run, event } = round;
    // Points are kept by field index, and each entrant adds what the round they reached is worth.
    run.points = run.points.map((points, place) => points + TOUR_POINTS[at(event.reached, place)]);
    run.best[event.winner] = `Won event ${run.round + 1}`;
    run.eventLog.push({ winner: event.mine.winner, mine: event.mine.reached, myPts: event.mine.pts });
    run.lastRun = event.mine;
  }
  round.run.round++;
}

/**
 * Must run before `addRound`, since it reads the round that was just played from the run.
 */
function recordOf(state: CareerState, mine: FixtureResult, figures: MatchFigures, when: Time): MatchRecord {
  const { run, sponsor } = state;
  const { avg: stageAvg, win, lose } = rulesOf(run.stage);
  // A walkover is stored in the fixture as a loss by full legs, but the player's record shows 0–0,
  // no win and no coins. For matches played, a sponsor adds to wins only: a win worth 50 with 10
  // per win pays 60, and a loss pays just `lose`.
  const wo = mine.wo === true;
  const won = !wo && mine.legs[0] > mine.legs[1];
  return {
    stage: run.stage,
    attempt: run.attempt,
    round: run.round,
    opp: at(run.field, mine.p[1]).id,
    won,
    legs: wo ? [0, 0] : mine.legs,
    avg: mine.avg,
    wo,
    at: when,
    ...figures,
    stageAvg,
    coins: wo ? 0 : won ? win + (sponsor?.perWin ?? 0) : lose,
  };
}

/**
 * Both played matches and withdrawals come through here. The slow part, the others' matches, may
 * pause; everything after the check below runs in one go, so no pause can leave a match half
 * counted.
 */
function* count(
  data: CareerData,
  state: CareerState,
  mine: FixtureResult,
  figures: MatchFigures,
  now: Time,
): Steps<boolean> {
  const { run } = state;
  const played = run.round;
  const round = yield* roundAround(data, state, mine);
  // Somebody else has counted it while this was paused.
  if (state.run !== run || run.round !== played) return false;

  const record = recordOf(state, mine, figures, now);
  // The place before has to be read before `addRound` changes the points, and the place after only
  // once it has.
  if (run.kind === 'tour') record.posBefore = myPos(state) ?? undefined;
  addRound(round);
  if (run.kind !== 'knockout') record.posAfter = myPos(state) ?? undefined;
  if (run.kind === 'tour') record.run = run.lastRun;
  state.matches.push(record);
  credit(state, record.coins);
  // With nothing pending, `receive` refuses the same result if it comes again.
  state.pending = null;
  // Losing a knockout match ends the stage at once; the other kinds go on until their rounds are
  // used up.
  const out = run.kind === 'knockout' && !run.alive.includes(0);
  if (out || run.round >= rulesOf(run.stage).rounds) finishStage(data, state, now);
  return true;
}

/** Counts the result that `receive` kept. The state changes only at the end. False when there was none. */
export function* settle(data: CareerData, state: CareerState): Steps<boolean> {
  const opponent = opponentIndex(state.run);
  const result = state.pending?.result;
  if (!result || opponent === null) return false;
  // Figures that the result leaves out count as 0.
  const { legs, avg, darts = 0, dblAtt = 0, coHits = 0, t180 = 0, hiCo = 0, f9 = 0 } = result;
  const figures = { darts, dblAtt, coHits, t180, hiCo, f9 };
  return yield* count(data, state, { p: [0, opponent], legs, avg }, figures, result.at);
}

/** The player didn't turn up for the next match. */
function* withdraw(data: CareerData, state: CareerState, now: Time): Steps<boolean> {
  const opponent = opponentIndex(state.run);
  if (opponent === null) return false;
  // The opponent is given all the legs needed to win, so the rest of the round can treat this like
  // any other fixture.
  const mine: FixtureResult = { p: [0, opponent], legs: [0, toWinOf(state.run)], avg: null, wo: true };
  return yield* count(data, state, mine, NO_FIGURES, now);
}

/** Real Career: every event that has closed unplayed counts as a withdrawal. */
export function* catchUp(data: CareerData, state: CareerState, now: Time): Steps<void> {
  // A result already kept has to go first, or its match would be counted as a withdrawal.
  yield* settle(data, state);
  for (let walkovers = 0; walkovers < MOST_WALKOVERS && !state.champion; walkovers++) {
    // Looked up afresh each time, because a withdrawal moves the run on and may even start a new
    // one. A career without windows stops here at once.
    const window = currentWindow(state.run);
    if (!window || windowStatus(window, now) !== 'closed') return;
    // Dated when the window closed, not when the player came back. A false means that no match was
    // counted, so the loop must not go on.
    if (!(yield* withdraw(data, state, window.close))) return;
  }
}

function averageOver({ matches }: CareerState, { stage, attempt }: StageRun): number | null {
  // Matches without an average, such as walkovers, are left out instead of pulling it down as
  // zeros. If none has one, the result is null.
  const averages = matches.flatMap((match) =>
    match.stage === stage && match.attempt === attempt && match.avg ? match.avg[0] : [],
  );
  return averages.length > 0 ? rounded(mean(averages), 1) : null;
}

/**
 * Closes the run and lines up what comes next. Story cards are shown from the front of the list,
 * so the order of the pushes here is the order in which the player sees them.
 */
function finishStage(data: CareerData, state: CareerState, now: Time): void {
  const { world, words } = data;
  const { run } = state;
  const { stage, attempt } = run;
  const { bonus, prize } = rulesOf(stage);
  const champion = run.kind === 'knockout' && run.alive.length === 1 && run.alive[0] === 0;
  // A knockout has no table: the winner is 1 and anybody else has no place, which can't pass.
  const pos = run.kind === 'knockout' ? (champion ? 1 : null) : myPos(state);
  // At stage 0 fourth place passes and fifth has to replay.
  const ok = pos !== null && pos <= at(PASSING_PLACE, stage);
  // The round has already gone up, so one less is the round of the last match: out in the first,
  // `run.round` is 1 and the name is `KO_ROUND[0]`.
  const lastRound = run.kind === 'knockout' ? (KO_ROUND[run.round - 1] ?? null) : null;

  run.done = true;
  run.outcome = ok ? 'up' : 'replay';
  // Kept here because `state.run` is about to be replaced.
  state.prevRun = run;
  const entry = { stage, attempt, outcome: run.outcome, pos, ko: ok ? null : lastRound, at: now };
  state.history.push({ ...entry, avg: averageOver(state, run) });
  const headline = words.pickBy(words.HEADLINES[ok ? 'win' : 'miss'][stage] ?? [], `${state.id}|${stage}|${attempt}`);
  const paper = words.PAPERS[stage] ?? '';
  state.story.push({ type: 'headline', stage, ok, pos, ko: lastRound, attempt, headline, paper });
  if (!ok) {
    state.story.push({ type: 'replay', stage, pos });
    // The same stage again with the attempt raised by one, which also changes the key for the
    // others' results. No bonus is paid, and the stage isn't introduced again.
    state.run = newRun(world, state, stage, attempt + 1, now);
    return;
  }

  credit(state, bonus);
  state.trophies[prize] = { at: now, attempt };
  state.story.push({ type: 'trophy', stage, id: prize, bonus });
  // No new run follows the last stage. The finished one stays, and `next` reports the champion
  // before it looks at any window.
  if (stage === LAST_STAGE) {
    state.champion = true;
    return;
  }
  state.story.push({ type: 'sponsor', stage, options: [...(words.SPONSORS[stage] ?? [])] });
  state.story.push({ type: 'nickname', stage, options: [...(words.NICK_UNLOCKS[stage] ?? [])] });
  // The walk-on is offered once in a career, after the stage it began with.
  if (stage === state.startTier) state.story.push({ type: 'walkon', stage });
  // The stage and its run must be in place before `introduceStage` gets the state. Its cards come
  // last, behind those for the stage just won.
  state.stage = stage + 1;
  state.run = newRun(world, state, state.stage, 1, now);
  introduceStage(data, state);
}
