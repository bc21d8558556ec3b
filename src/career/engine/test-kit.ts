// A scripted player for whole careers.
import { rounded } from '../../common/numbers';
import type { Random } from '../../common/random';
import type { BotProfile } from '../../contract/launch';
import type { CareerState, MatchStep, PlayedResult, Time } from '../state';
import { avgOf, match } from '../thrower/simulate';
import * as words from '../words';
import { WORLD } from '../world';
import { CareerEngine } from './engine';
import { popStory } from './story';

export const engine = new CareerEngine({ world: WORLD, words });

/** What the match page would report of a match that a player of this average throws. */
export function playMatch({ profile, toWin }: MatchStep, id: string, me: BotProfile, random: Random): PlayedResult {
  const { legs, stats } = match(me, profile, toWin, random);
  const { darts, dblAtt, coHits, t180 } = stats[0];
  return { id, legs, avg: [rounded(avgOf(stats[0]), 1), rounded(avgOf(stats[1]), 1)], darts, dblAtt, coHits, t180 };
}

export const result = (id: string, won: boolean, toWin: number): PlayedResult => ({
  id,
  legs: won ? [toWin, 0] : [0, toWin],
  avg: won ? [70, 60] : [50, 60],
});

export function skipStory(state: CareerState): void {
  while (popStory(state));
}

/** Starts and counts the next match, won or lost. */
export function playNext(state: CareerState, won: boolean, now: Time = 0): void {
  skipStory(state);
  const begun = engine.begin(state, now);
  if (!begun) throw new Error('No match to play');
  engine.applyResult(state, result(begun.id, won, begun.match.toWin), now);
}
