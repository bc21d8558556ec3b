// The games that one tap on the classic Home starts.
import { artOf, CLOCK, choiceOf, X01 } from '../../catalogue/catalogue';
import type { GameChoice } from '../../catalogue/tiles';
import { lineup } from '../../players/lineup';
import { gameOpts, match } from '../../settings/chosen';
import { type MatchSettings, matchLength, startingOn } from '../../settings/match';

/**
 * A game together with what its tile says. Tiles with `over` start a match with those settings
 * changed, and the shelves tag them differently from the rest.
 */
export interface QuickGame extends GameChoice {
  line: string;
  /** A CSS background that carries the game's name. */
  bg?: string;
  /**
   * Goes along with the game both when it is started and when its settings are opened.
   */
  over?: Partial<MatchSettings>;
}

export const PRACTICE_ART = 'url("assets/cards/card-practice.jpg") center / cover #06301f';

/**
 * Both 501 and 301 keep the key of `X01` and differ in title and settings. A list that holds both
 * therefore has to be keyed by title.
 */
const matchGame = (x01: MatchSettings['x01'], line: string): QuickGame => ({
  ...X01,
  title: String(x01),
  line,
  bg: artOf(X01.key, String(x01)),
  over: startingOn(x01),
});

/**
 * A function and not a constant, because the lines quote the current settings and the size of the
 * lineup. Called while rendering, its signal reads keep the tiles up to date.
 */
export function quickGames(): QuickGame[] {
  const { clock } = gameOpts(CLOCK.key);
  // The 501 line follows the chosen settings, while the one for 301 is fixed text. A clock setting
  // of "Singles" is worded as "Any hit"; other values are shown as they are.
  return [
    matchGame(501, `${match.value.out} out · ${matchLength(match.value, lineup.value.length)}`),
    matchGame(301, 'Double in · double out'),
    { ...CLOCK, line: `${clock === 'Singles' ? 'Any hit' : clock} · fewest darts`, bg: artOf(CLOCK.key) },
    { ...choiceOf('shanghai-classic'), line: '1 to 20 · total score', bg: artOf('shanghai-classic') },
    { key: 'practice-hub', title: 'Practice', max: 1, line: 'Drills + free throw', bg: PRACTICE_ART },
  ];
}

/** The venue edition's, which ask for players first. */
export const VENUE_MATCHES: QuickGame[] = [
  matchGame(501, 'Double out · first to 3 legs'),
  matchGame(301, 'Double in, double out'),
  { ...CLOCK, line: '1 to 20, then the bull', bg: artOf(CLOCK.key) },
];
