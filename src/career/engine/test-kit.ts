// A scripted player for whole careers, and as few words as the engine needs.
import { rounded } from '../../common/numbers';
import type { Random } from '../../common/random';
import type { BotProfile } from '../../contract/launch';
import type { CareerState, MatchStep, OpponentLines, PlayedResult, Time } from '../state';
import { avgOf, match } from '../thrower/simulate';
import { WORLD } from '../world';
import type { CareerWords } from './data';
import { CareerEngine } from './engine';
import { popStory } from './story';

const STAGES = [0, 1, 2, 3, 4];
const LINES: OpponentLines = { pre: [], beatYou: [], youBeat: [], o180: [], p180: [], obust: [], pbust: [], omiss: [] };

const story = (id: string, stage: number) => [id === 'r-gaz' && stage === 1 ? 'Surprise!' : `${id} at ${stage}`];

export const WORDS: CareerWords = {
  RIVALS: Object.fromEntries(
    WORLD.rivals.map(({ id }) => [id, { lines: STAGES.map((stage) => ({ story: story(id, stage) })) }]),
  ),
  HEADLINES: { win: STAGES.map((stage) => [`WON ${stage}`]), miss: STAGES.map((stage) => [`MISSED ${stage}`]) },
  PAPERS: STAGES.map((stage) => `Paper ${stage}`),
  SPONSORS: [
    [
      { id: 'cash', name: 'Cash', now: 250, perWin: 0, blurb: '' },
      { id: 'wins', name: 'Wins', now: 0, perWin: 40, blurb: '' },
    ],
  ],
  NICK_UNLOCKS: [['Legend']],
  WALKONS: [{ id: 'disco', cost: 400 }],
  FRAMES: [
    { id: 'plain', cost: 0 },
    { id: 'gold', cost: 900 },
  ],
  FLAIR: [],
  pickBy: (list) => list[0] ?? '',
  linesFor: () => LINES,
};

export const engine = new CareerEngine({ world: WORLD, words: WORDS });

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
