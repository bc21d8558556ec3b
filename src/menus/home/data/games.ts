// The games and drills that the sections hold, and how they are grouped.
import { GAME_ROWS } from '../../../contract/games';
import type { LabEntry } from '../../../contract/lab';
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

const THEME = {
  team: ['razivoz-odiraz', 'duduz-avuredev', 'rivezar-udev', 'rezuvorove-vadaz', 'dazirererede', 'zaredu-v-evavi'],
  party: ['steal', 'derby', 'vivizaz', 'top-rope-tumble', 'ziza-vor-idara', 'zaruzure-ridodez', 'zizave-radar'],
  sports: ['thunder-lanes', 'cross-court', 'smash-stack', 'golf', 'duck', 'cricket', 'shanghai-classic'],
  puzzle: ['rozo-vi', 'dirare-zadu-vozir', 'rudorozor', 'connect'],
  adventure: ['shanghai', 'captain', 'vididavad', 'lava'],
  kids: ['balloon', 'zedodod-azor', 'darod-odez', 'dezore-zedo', 'devodud-ezi', 'zarevi-vavedide'],
  learning: ['zovuve-vev', 'dizero-ruvaru', 'revo-vaz-izaz', 'zarur-eviduviz-oviva'],
  training: ['zuz-arored', 'vuvir-32', 'didor-arozuriv', 'rorud-avodar-post'],
};
export type Theme = keyof typeof THEME;

const THEME_BY_CAT = new Map<string, Theme>([
  ['Co-op', 'team'],
  ['Sports & Arcade', 'sports'],
  ['Puzzle & Quiz', 'puzzle'],
  ['Kids', 'kids'],
  ['Schools', 'learning'],
  ['Training', 'training'],
]);

const SKILL = {
  scoring: ['powerplay', 'switchblade', 'highscore', 'target99', 'trebles', 'zuz-arored'],
  doubles: ['lockdown', 'bobs27', 'bigdoubles'],
  checkouts: ['climb', 'randomco', 'vuvir-32', 'didor-arozuriv'],
};
export type SkillGroup = keyof typeof SKILL | 'other';

const groupOf = <Group extends string>(table: Record<Group, string[]>, key: string): Group | undefined =>
  (Object.keys(table) as Group[]).find((group) => table[group].includes(key));

export const skillGroup = (key: string): SkillGroup => groupOf(SKILL, key) ?? 'other';

const themeOf = (key: string, category = ''): Theme => groupOf(THEME, key) ?? THEME_BY_CAT.get(category) ?? 'party';

const KIDS = ['balloon', 'duck', 'connect', 'derby', 'golf'];
/** The registry's newest additions begin here. */
const FIRST_NEW_INDEX = 21;

const pageGame = (key: string, players: string, blurb: string, more: Partial<Listed> = {}): Listed => ({
  key,
  title: GAME_ROWS.find((row) => row.key === key)?.title ?? key,
  players: `${players} players`,
  blurb,
  img: `assets/phone/card-${key}.webp`,
  theme: themeOf(key),
  isNew: false,
  ages: KIDS.includes(key) ? '5+' : '',
  time: '',
  ...more,
});

const LIVE: readonly Listed[] = [
  pageGame('steal', '1–6', 'banker · nerve', { isNew: true }),
  pageGame('derby', '1–8', 'race day', { isNew: true }),
  pageGame('duck', '1–5', 'arcade'),
  pageGame('shanghai', '1–5', '3D · lanterns'),
  pageGame('golf', '1–5', 'nine holes'),
  pageGame('captain', '2', 'pirates'),
  pageGame('balloon', '2', 'paint the board'),
  pageGame('lava', '2', 'sudden death'),
  pageGame('cricket', '2', 'bat & bowl'),
  pageGame('connect', '2', 'four in a row'),
  pageGame('shanghai-classic', '1–8', 'classic', { img: 'assets/cards/shanghai.svg' }),
];

const labGame = ({ key, title, players, kind, cat, card, tag, ages, time }: LabEntry, index: number): Listed => ({
  key,
  title,
  players,
  blurb: (kind || cat).toLowerCase(),
  img: key === 'rize-zev' ? 'assets/cards/card-random-targets.svg' : card,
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
  title: title ?? GAME_ROWS.find((row) => row.key === key)?.title ?? key,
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
  ['rizezev', 'Rivare Vezariv'],
]);
