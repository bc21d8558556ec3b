// The games and drills that the sections hold, and how they are grouped.
import { PLIX_GAMES, PLIX_LAB } from 'virtual:catalogue';
import type { Skill, Theme } from '../../../contract/games';
import type { LabEntry } from '../../../contract/lab';
import { gameName, listedIn } from '../../../host/game-table';
import { withLabGames } from '../../lab-order';

export interface HomeGame {
  key: string;
  title: string;
  players: string;
  blurb: string;
  img: string;
  theme: Theme;
  isNew: boolean;
  ages: string;
  time: string;
  /** This build only announces it. */
  coming: boolean;
}

type Listed = Omit<HomeGame, 'coming'>;

export interface Drill {
  key: string;
  title: string;
  img: string;
}

const THEME = new Map([...PLIX_GAMES, ...PLIX_LAB].flatMap(({ key, theme }) => (theme ? [[key, theme] as const] : [])));

const THEME_BY_CAT = new Map<string, Theme>([
  ['Co-op', 'team'],
  ['Sports & Arcade', 'sports'],
  ['Puzzle & Quiz', 'puzzle'],
  ['Kids', 'kids'],
  ['Schools', 'learning'],
  ['Training', 'training'],
]);

const trains = (skill: Skill) => PLIX_LAB.filter((game) => game.skill === skill).map(({ key }) => key);

const SKILL = {
  scoring: ['powerplay', 'switchblade', 'highscore', 'target99', 'trebles', ...trains('scoring')],
  doubles: ['lockdown', 'bobs27', 'bigdoubles', ...trains('doubles')],
  checkouts: ['climb', 'randomco', ...trains('checkouts')],
};

export const skillGroup = (key: string): Skill =>
  (Object.keys(SKILL) as (keyof typeof SKILL)[]).find((group) => SKILL[group].includes(key)) ?? 'other';

const themeOf = (key: string, category = ''): Theme => THEME.get(key) ?? THEME_BY_CAT.get(category) ?? 'party';

/** The registry's newest additions begin here. */
const FIRST_NEW_INDEX = 21;

const LIVE = listedIn('home').map(
  ({ key, title, players, blurb = '', card = '', tag, ages = '' }): Listed => ({
    key,
    title,
    players,
    blurb,
    img: card,
    theme: themeOf(key),
    isNew: tag === 'NEW',
    ages,
    time: '',
  }),
);

/** The page games among those for kids. */
export const KIDS = LIVE.filter(({ ages }) => ages === '5+').map(({ key }) => key);

const labGame = (
  { key, title, players, kind, cat, card, homeCard, tag, ages, time }: LabEntry,
  index: number,
): Listed => ({
  key,
  title,
  players,
  blurb: (kind || cat).toLowerCase(),
  img: homeCard ?? card,
  theme: themeOf(key, cat),
  isNew: (tag || cat || 'NEW') === 'NEW' || index >= FIRST_NEW_INDEX,
  ages,
  time,
});

/** Games that are still to come go to the end, so that nobody has to pass them on the way to one that plays. */
export function allGames(lab: readonly LabEntry[], isPlayable: (key: string) => boolean): HomeGame[] {
  return withLabGames(LIVE, lab, labGame)
    .map((game) => ({ ...game, coming: !isPlayable(game.key) }))
    .sort((a, b) => Number(a.coming) - Number(b.coming));
}

/** Named as in the game table, unless Home has a `title` of its own for it. */
const drill = (key: string, card = `${key}.svg`, title?: string): Drill => ({
  key,
  title: title ?? gameName(key),
  img: `assets/cards/card-${card}`,
});

export const CLIMB = drill('climb', 'checkout-climb.jpg');
/** The Practice page rather than a drill, but it stands among them. */
export const FREE_THROW = drill('practice', 'practice.jpg', 'Free throw');

export const DRILLS: readonly Drill[] = [
  CLIMB,
  drill('lockdown', 'lockdown.jpg', 'Doubles Lockdown'),
  drill('bullrun', 'bull-run.jpg'),
  drill('powerplay', 'power-play.jpg'),
  drill('pairs', 'pairs.jpg'),
  drill('leveltest', 'level-test.jpg'),
  drill('bobs27', 'bobs27.svg', 'Bob’s 27'),
  drill('bigdoubles'),
  drill('switchblade'),
  drill('highscore'),
  drill('target99'),
  drill('trebles'),
  drill('randomco'),
  drill('assessment'),
  FREE_THROW,
];

/** By the practice log's key. */
export const DRILL_NAME = new Map([
  ...DRILLS.filter((entry) => entry !== FREE_THROW).map(({ key, title }) => [key, title] as const),
  ['rizezev', gameName('rize-zev')],
]);
