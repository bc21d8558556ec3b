// What the player does now, and the match card.
import { at } from '../../common/lists';
import { dotted, ordinal } from '../../common/wording';
import type { CareerState, CareerWorld, LeagueRun, MatchStep, NextStep, Opponent, Time } from '../state';
import { currentWindow, windowStatus } from './calendar';
import { byId, type CareerData, prof } from './data';
import { assistShift, h2h } from './player';
import { finish, settle } from './result';
import { opponentIndex } from './run';
import { eventOfRound, KO_ROUND, roundLabel, rulesOf, TOUR_POINTS, toWinOf } from './stages';
import { myPos, ranking, table } from './tables';

/** For a save that knows somebody whom the world has forgotten. */
const STRANGER: Omit<Opponent, 'id' | 'idx' | 'avg' | 'rival'> = {
  first: 'Sam',
  last: 'Stranger',
  nick: '',
  town: 'out of town',
  pub: 'The Open Road',
  personality: 'steady',
  fav: 'D16',
  walkon: 'spotlight',
  traits: { treble: 0, pressure: 0, slowStarter: 0, finisher: 0, bottler: 0 },
  portrait: { img: 1, hue: 0, flip: false, zoom: 1, pos: '50% 35%' },
};

/** Nobody has a place before the first dart. */
const ALL_LEVEL = 'all level';

/**
 * Field index 0 is the player throughout, so the player's row in the sorted table is the one whose
 * `i` is 0.
 */
function leaguePlace(run: LeagueRun): string {
  const pub = run.stage === 0;
  if (run.round === 0) return `${ALL_LEVEL} · ${pub ? 'a win puts you in the top four' : 'finish top for the title'}`;
  const rows = table(run);
  const me = rows.findIndex(({ i }) => i === 0);
  // The table index of the last place that is good enough: 3 is fourth place in the pub league, 0
  // is first place elsewhere.
  const line = pub ? 3 : 0;
  const place = ordinal(me + 1);
  // The gap is measured to whoever holds that last good place. In the pub league, a player at
  // index 5 with 7 points, when index 3 has 10, reads “6th · 3 pts off the top four”.
  if (me > line) return `${place} · ${at(rows, line).pts - at(rows, me).pts} pts off ${pub ? 'the top four' : 'top'}`;
  return pub ? `${place} · a win keeps you in the top four` : 'top · win and stay there';
}

/** What is at stake in the next match, a line each. */
export function stakes(state: CareerState, opponent: number): string[] {
  const { run } = state;
  const lines: string[] = [];
  const entry = at(run.field, opponent);
  if (entry.rival) {
    const { w, l } = h2h(state, entry.id);
    lines.push(`Rival match · ${w + l > 0 ? `you’re ${w}–${l} against them` : 'first meeting'}`);
  }
  // The 0 only stands in for a missing place; the knockout line below doesn't use it.
  const place = myPos(state) ?? 0;
  if (run.kind === 'league') {
    const last = run.round === rulesOf(run.stage).rounds - 1;
    lines.push(dotted(`League place: ${leaguePlace(run)}`, last && 'last match'));
  }
  if (run.kind === 'school') {
    const spot = run.round === 0 ? ALL_LEVEL : `you’re ${ordinal(place)} of 16`;
    lines.push(`Qualifying spot: ${spot} · top 2 earn a Tour Card`);
  }
  if (run.kind === 'tour' && run.round === 0) lines.push(`Ranking: ${ALL_LEVEL} · top 8 qualify`);
  else if (run.kind === 'tour') {
    // What the player would have if a win brought no more than the `l16` points, the least that
    // the line below promises.
    const mine = (run.points[0] ?? 0) + TOUR_POINTS.l16;
    // Counts who would still be ahead, with everybody else's points taken as they are now. If
    // three are, a player in 9th is told “4th or better”; the `Math.min` keeps the promise from
    // being worse than the present place.
    const above = ranking(run).filter(({ i, pts }) => i !== 0 && pts > mine).length;
    const better = ordinal(Math.min(place, above + 1));
    lines.push(`Ranking: ${ordinal(place)} · a win lifts you to ${better} or better · top 8 qualify`);
  }
  if (run.kind === 'knockout') {
    const final = run.round === KO_ROUND.length - 1;
    lines.push(final ? 'The final · win and you’re champion' : `${KO_ROUND[run.round]} · lose and you’re out`);
  }
  return lines;
}

/**
 * The id, average and rival flag come from the run's field, the rest from the world. An id that
 * the world doesn't know still gets a full opponent, with the stranger's details.
 */
function opponentOf(world: CareerWorld, state: CareerState, idx: number): Opponent {
  const { id, avg = 0, rival = false } = at(state.run.field, idx);
  const { first, last, nick, town, pub, personality, fav, walkon, traits, portrait } = byId(world, id) ?? STRANGER;
  return { id, idx, avg, rival, first, last, nick, town, pub, personality, fav, walkon, traits, portrait };
}

/**
 * Puts the card together from the state without starting anything, so it can be built again for
 * the same match. `next` and `pendingMatch` share it, which keeps both cards alike.
 */
function matchStep({ world, words }: CareerData, state: CareerState, idx: number): MatchStep {
  const { run } = state;
  const { stage, attempt, round } = run;
  const opp = opponentOf(world, state, idx);
  // `bestOf` follows from this: 3 legs to win is a best of 5.
  const toWin = toWinOf(run);
  const shift = assistShift(state, stage);
  // A run without a window yields a card without `closes` and `week`, not one with empty values.
  const window = currentWindow(run);
  return {
    kind: 'match',
    stage,
    stageName: rulesOf(stage).name,
    attempt,
    round,
    label: roundLabel(run),
    toWin,
    bestOf: 2 * toWin - 1,
    opp,
    assist: shift !== 0,
    shift,
    profile: prof(world, at(run.field, idx), stage, shift),
    stakes: stakes(state, idx),
    h2h: h2h(state, opp.id),
    lines: words.linesFor(opp, stage),
    ...(window && { closes: window.close, week: window.week }),
  };
}

/**
 * Decides by looking only; `begin` does the writing. The order of the checks matters: waiting
 * story cards hold back everything else, and the champion check comes before any window is looked
 * at.
 */
export function next(data: CareerData, state: CareerState, now: Time): NextStep {
  const [story] = state.story;
  if (story) return { kind: 'story', story };
  const opponent = opponentIndex(state.run);
  if (state.champion || opponent === null) return { kind: 'champion' };
  const window = currentWindow(state.run);
  // Without a window the status is empty, which matches neither case below, so the match can be
  // played at once.
  const status = window && windowStatus(window, now);
  if (status === 'upcoming') {
    const event = eventOfRound(state.run.stage, state.run.round);
    return { kind: 'wait', opens: window?.open ?? now, week: window?.week ?? 0, event };
  }
  // A closed window gives no match. The caller has to run `catchUp` and ask again.
  return status === 'closed' ? { kind: 'catchup' } : matchStep(data, state, opponent);
}

/** The started match as its card showed it, however late it is by now. */
export function pendingMatch(data: CareerData, state: CareerState): MatchStep | null {
  // Goes past `next` on purpose: story cards and a closed window would hide a match that has
  // already begun.
  const opponent = opponentIndex(state.run);
  return state.pending && opponent !== null ? matchStep(data, state, opponent) : null;
}

/** Starts the next match. Started again it is the same match still: whichever is played to its end counts. */
export function begin(data: CareerData, state: CareerState, now: Time): { match: MatchStep; id: string } | null {
  // A kept result has to be counted first. Otherwise the lines below would give its id to a new
  // start and overwrite `pending`, and the result would be lost.
  finish(settle(data, state));
  const match = next(data, state, now);
  // For a story, a wait, a catch-up or a champion, no id is used up and `pending` stays as it was.
  if (match.kind !== 'match') return null;
  const { stage, attempt, round, opp } = match;
  // `seq` goes up only when nothing is pending. The first match of career `c10` is `c10-1`, and
  // starting it again keeps that id, so `receive` accepts a result from either start.
  const id = state.pending?.id ?? `${state.id}-${++state.seq}`;
  state.pending = { id, stage, attempt, round, opp: opp.id, at: now };
  return { match, id };
}
