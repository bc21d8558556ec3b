// What the page shows and the announcer says at each moment of a match.
import { MAX_VISIT } from '../../../common/dart';
import { at } from '../../../common/lists';
import { shortName } from '../../../common/names';
import type { RemarkKind } from '../../../contract/x01';
import { visitCall } from '../../classic/caller';
import { routeOut } from './aim';
import { type Match, pointsLeft, thrower } from './match';
import type { VisitEnd } from './scoring';
import { doubleOut, type Settings, target } from './settings';

const BANNER_MS = 1500;
/**
 * Lower bound for the banner in visitEndCall, which in practice covers 140 to 179 because a
 * maximum visit returns before this test is reached.
 */
const TON_FORTY = 140;
/**
 * Seats count from 0, so this is the second player. It alone decides between the "o" and "p"
 * remarks; visitEndCall gets no settings and sets a remark whatever kind of match is played.
 */
const CAREER_OPPONENT_SEAT = 1;
/**
 * Suffixes of the clip names for each total with several takes. The empty suffix is the plain
 * name, as in "score-100", and a total that is not listed has that one only.
 */
const TAKES = new Map([
  [100, ['', '-b']],
  [140, ['', '-b']],
  [180, ['', '-b', '-c']],
]);

export interface Call {
  banner?: { title: string; line: string; ms: number; bad?: boolean };
  /** A recorded clip: what people hear. */
  clip?: string;
  /** The caller's line, for a shell that reads aloud. The app doesn't. */
  say?: string;
  /** What a career opponent might remark on. */
  remark?: RemarkKind;
}

const threeDigits = (value: number): string => String(value).padStart(3, '0');

/**
 * With a target of 1 there is no second leg or set to come, so the clip doesn't speak of a first
 * one.
 */
export const matchStartCall = (settings: Settings, match: Match): Call => ({
  clip: target(settings) > 1 ? 'first-leg' : 'game-on',
  banner: { title: 'GAME ON', line: `${thrower(match).name} to throw first`, ms: BANNER_MS },
});

/** "LEG 4", or "SET 2 · LEG 1". */
export const legName = ({ unit }: Settings, match: Match): string =>
  unit === 'sets' ? `SET ${match.set} · LEG ${match.legInSet}` : `LEG ${match.leg}`;

/**
 * Expects the match as nextLeg returns it, with the thrower and the leg numbers already moved on.
 */
export function legStartCall(settings: Settings, match: Match): Call {
  // Every side is one short of the target, as at 1–1 in a first to 2. Matches with three or more
  // sides never get the deciding clip.
  const level = match.sides.length === 2 && match.sides.every((side) => side[settings.unit] === target(settings) - 1);
  // Level sets stay level for the whole of the last set, so the clip is kept for its first leg;
  // later legs of that set get "game-on".
  const deciding = level && (settings.unit === 'legs' || match.legInSet === 1);
  return {
    clip: deciding ? 'deciding-leg' : 'game-on',
    banner: { title: legName(settings, match), line: `${thrower(match).name} to throw first`, ms: 1400 },
  };
}

export const resumeCall = (match: Match): Call => ({
  banner: { title: 'RESUMED', line: `${thrower(match).name} to throw`, ms: BANNER_MS },
});

export function nothingToUndoCall({ players }: Match): Call {
  // Dart counts run over the whole match, so this stays true at the start of a later leg.
  const thrown = players.some(({ darts }) => darts > 0);
  const line = thrown ? 'Earlier darts can’t be taken back' : 'No dart has been thrown yet';
  return { banner: { title: 'NOTHING TO UNDO', line, ms: BANNER_MS, bad: true } };
}

export const notAScoreCall = (total: number): Call => ({
  banner: { title: 'NOT A SCORE', line: `${total} can't be scored with 3 darts`, ms: BANNER_MS, bad: true },
});

export const midVisitCall: Call = {
  banner: { title: 'ONE DART AT A TIME', line: 'This visit has single darts in it', ms: BANNER_MS, bad: true },
};

/** The total typed on the result sheet of a leg only starts the next one. */
export const unscoredCall = (settings: Settings, match: Match, total: number): Call => ({
  banner: {
    title: legName(settings, match),
    line: `${thrower(match).name} to throw first · ${total} not counted`,
    ms: 2200,
  },
});

export const matchOverCall: Call = {
  banner: { title: 'MATCH OVER', line: 'Play again to score on', ms: BANNER_MS, bad: true },
};

export function notACheckoutCall(settings: Settings, total: number): Call {
  const line = `${total} can't be finished${doubleOut(settings) ? ' on a double' : ''}`;
  return { banner: { title: 'NOT A CHECKOUT', line, ms: 1600, bad: true } };
}

/** `nowMs` picks among the takes of the scores that were recorded more than once. */
export function visitEndCall(match: Match, end: VisitEnd, nowMs: number): Call {
  // The seat comes from the visit's end, because after a scored or bust visit the match already
  // points at the next thrower.
  const { name } = at(match.players, end.seat);
  const opponent = end.seat === CAREER_OPPONENT_SEAT;
  if (end.type === 'won') return { clip: `game-shot-${end.prize}`, say: `Game shot! ${shortName(name)}.` };
  if (end.type === 'bust') {
    const banner = { title: 'BUST', line: `${name} stays on ${end.left}`, ms: 1400, bad: true };
    return { banner, clip: 'bust', say: visitCall(name, 0), remark: opponent ? 'obust' : 'pbust' };
  }
  // An unlisted total falls back to one empty suffix, so the remainder is 0 and the name stays
  // plain. For 100 there are two takes, and a time of 5 gives 5 % 2 = 1, the "-b" clip.
  const takes = TAKES.get(end.total) ?? [''];
  const call: Call = {
    clip: `score-${threeDigits(end.total)}${at(takes, nowMs % takes.length)}`,
    say: `${visitCall(name, end.total)} ${end.left} left.`,
  };
  // Has to come before the test for 140, which 180 would also pass. It returns its own remark, so
  // a maximum is never remarked on as a missed double.
  if (end.total === MAX_VISIT) {
    const banner = { title: '180!', line: `One hundred and eighty · ${name}`, ms: 2200 };
    return { ...call, banner, remark: opponent ? 'o180' : 'p180' };
  }
  if (end.total >= TON_FORTY) call.banner = { title: 'TON FORTY', line: `${end.total} · ${name}`, ms: 1300 };
  if (opponent && end.missedDouble) call.remark = 'omiss';
  return call;
}

/** For a player who steps up on a finish. */
export function onAFinishCall(settings: Settings, match: Match): Call | null {
  // Without a route there is nothing to announce, and the caller gets null instead of an empty
  // call.
  const route = routeOut(settings, match);
  if (!route) return null;
  const left = pointsLeft(match);
  return {
    clip: `require-${threeDigits(left)}`,
    banner: { title: `YOU'RE ON ${left}`, line: `${thrower(match).name} · throw ${route.join('  ·  ')}`, ms: 2000 },
  };
}
