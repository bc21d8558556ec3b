// What each section holds.
import { hasService } from '../../../common/api';
import { counted, dotted } from '../../../common/wording';
import type { Skill, Theme } from '../../../contract/games';
import type { DeviceRecords } from './device';
import { CLIMB, DRILLS, type HomeGame, skillGroup } from './games';
import { drillItem, gameItem, matchItem, matchPicture, type RailItem } from './items';
import { bestLine, type PracticeSummary } from './practice';
import { recentlyPlayed } from './recent';
import type { SectionId } from './sections';
import type { HomeStats } from './stats';

/**
 * At most this many pictures per section, taken from the front of its list; a shorter list gives
 * fewer.
 */
const THUMBS = 3;

export interface Rail {
  /** Rails with tabs can be shown one at a time. */
  tab?: string;
  /** Heading and description. */
  h: string;
  d: string;
  items: RailItem[];
  /** Shown while there are no items; without it such a rail is left out. */
  empty?: string;
}

export interface SectionContent {
  chip: string;
  thumbs: string[];
  rails: Rail[];
}

/**
 * What the section builders read. The games come in the order that the rails keep, since the
 * builders only filter this list.
 */
interface Sources {
  stats: HomeStats;
  practice: PracticeSummary;
  device: DeviceRecords;
  games: HomeGame[];
  /** Nobody is signed in, so the service keeps no games. */
  guest?: boolean;
}

/**
 * Theme, heading and description of each rail, in display order until `arcade` sorts them. The
 * heading is also the tab's label. Games for kids, learning and training are left to the other
 * sections.
 */
const ARCADE_RAILS: [Theme, string, string][] = [
  ['team', 'Team games', 'Everyone on the same side'],
  ['party', 'Party', 'Loud, quick, all-in'],
  ['sports', 'Sports', 'Bowling, tennis, golf and more'],
  ['puzzle', 'Puzzle & quiz', 'Think before you throw'],
  ['adventure', 'Adventure', 'Pirates, serpents and sea battles'],
];

const TRAINING_RAILS: [Skill, string, string][] = [
  ['scoring', 'Scoring', 'Big totals, trebles and averages'],
  ['doubles', 'Doubles', 'Find the double under pressure'],
  ['checkouts', 'Checkouts', 'Finish it: routes and setups'],
  ['other', 'Other', 'Bulls, grouping, the board and the Level Test'],
];

const ofTheme = (games: HomeGame[], theme: Theme) => games.filter((game) => game.theme === theme);
/**
 * An item without `coming` counts as playable, which is how match and drill tiles pass, because
 * they never set it.
 */
const playable = <Item extends { coming?: boolean }>(items: Item[]) => items.filter(({ coming }) => !coming);
/**
 * True for an empty list as well, so an arcade rail with no games sinks like one whose games are
 * all to come.
 */
const isAllToCome = (items: { coming?: boolean }[]) => playable(items).length === 0;
const timedItem = (game: HomeGame) => gameItem(game, dotted(game.players, game.time));
/**
 * Counts tiles over all the rails, those still to come included.
 */
const gamesChip = (rails: Rail[]) => counted(rails.flatMap(({ items }) => items).length, 'game');
/**
 * Around the Clock has a null picture, so the 501 card stands in for it here.
 */
const thumbsOf = (pictured: readonly { img: string | null }[]) =>
  pictured.slice(0, THUMBS).map(({ img }) => img ?? matchPicture('501'));

function arcade({ games }: Sources): SectionContent {
  // The sort is stable: rails with something to play compare as 0 and keep their order, and the
  // others, as 1, follow in theirs.
  const rails = ARCADE_RAILS.map(
    ([theme, h, d]): Rail => ({
      tab: h,
      h,
      d,
      items: ofTheme(games, theme).map((game) => ({ ...timedItem(game), badge: game.isNew ? 'NEW' : undefined })),
    }),
  ).sort((a, b) => Number(isAllToCome(a.items)) - Number(isAllToCome(b.items)));
  // Party games are listed twice on purpose, first and again in their own theme. The Set keeps the
  // first occurrence, so they lead the thumbnails without repeating. This works by identity, as
  // `ofTheme` returns the same game objects each time.
  const partyFirst = [...ofTheme(games, 'party'), ...ARCADE_RAILS.flatMap(([theme]) => ofTheme(games, theme))];
  return { chip: gamesChip(rails), thumbs: thumbsOf(playable([...new Set(partyFirst)])), rails };
}

function kids({ games }: Sources): SectionContent {
  // Borrowing cannot list a game twice: it happens only when none of these is playable, and it
  // takes playable games only.
  const own = ofTheme(games, 'kids');
  // Until one of its own can be played, the section borrows the arcade's games for the youngest.
  const forKids = isAllToCome(own) ? [...playable(games).filter(({ ages }) => ages === '5+'), ...own] : own;
  // A game with no ages of its own has an empty string there, so the rail's usual ages fill in.
  const items = (listed: HomeGame[], usualAges: string) =>
    listed.map((game) => gameItem(game, dotted(`Ages ${game.ages || usualAges}`, game.players)));
  const rails = [
    { tab: 'Kids', h: 'For kids', d: 'Bright, simple and safe to share', items: items(forKids, '5+') },
    {
      tab: 'Learning',
      h: 'Learning games',
      d: 'Maths and numbers, by darts',
      items: items(ofTheme(games, 'learning'), '6+'),
    },
  ];
  return { chip: gamesChip(rails), thumbs: thumbsOf(forKids), rails };
}

function training({ games, device, practice }: Sources): SectionContent {
  // The Level Test's button says "Practise" while days remain until a test counts again. The last
  // drill comes from the practice summary, and its badge shows only if that drill is in this list.
  const drills = DRILLS.map(
    (drill): RailItem => ({
      ...drillItem(drill, bestLine(drill.key, device)),
      btn: drill.key === 'leveltest' && practice.opens > 0 ? 'Practise' : 'Play',
      badge: drill.key === practice.lastDrill?.game ? 'LAST' : undefined,
    }),
  );
  // Drills go before games, and the filter below keeps that order within each rail.
  const items = [...drills, ...ofTheme(games, 'training').map(timedItem)];
  // Each item lands on exactly one rail, because `skillGroup` gives a single group and falls back
  // to "other". `everyGame` relies on this when it flattens the rails into one.
  return {
    chip: `${items.length} drills & games`,
    thumbs: thumbsOf(DRILLS),
    rails: TRAINING_RAILS.map(([group, h, d]) => ({
      tab: h,
      h,
      d,
      items: items.filter(({ v = '' }) => skillGroup(v) === group),
    })),
  };
}

/** A newcomer's first taps must lead somewhere, so only games that can be played are among them. */
function starters({ games, device }: Sources): RailItem[] {
  // Falls back to the first of `among` when the wanted game is missing or not playable. With an
  // empty list the result is undefined, and the flatMap below drops it.
  const pick = (key: string, among: HomeGame[]) => among.find((game) => game.key === key) ?? among[0];
  const party = pick('steal', playable(games));
  const team = pick('rezuvorove-vadaz', ofTheme(playable(games), 'team'));
  return [
    matchItem('501', 'Double out · best of legs'),
    ...[party, team].flatMap((game) => (game ? [gameItem(game)] : [])),
    drillItem(CLIMB, bestLine(CLIMB.key, device)),
  ];
}

function recent(sources: Sources): SectionContent {
  const played = recentlyPlayed(sources.stats.recent, sources.games, sources.device);
  // Needed even when there are played games, as the second rail shows these in either case; the
  // thumbnails use them only when nothing has been played.
  const toStart = starters(sources);
  return {
    chip: played.length > 0 ? `${played.length} recent` : 'Start here',
    thumbs: thumbsOf(played.length > 0 ? played : toStart),
    rails: [
      {
        h: 'Recently played',
        d: 'Pick up where you left off',
        items: played,
        empty: sources.guest
          ? `Your drills show here, and a match to resume.${hasService() ? ' With an account every game does.' : ''}`
          : 'Every game you play shows here, newest first, so your favourites are always one tap away.',
      },
      { h: 'Good to start with', d: 'Match, party, team and practice', items: toStart },
    ],
  };
}

function formats({ games }: Sources): Rail {
  // Filtered rather than looked up, so that a catalogue without the game simply adds no tile.
  const cricket = games.filter(({ key }) => key === 'cricket');
  return {
    tab: 'Match',
    h: 'Match formats',
    d: 'Proper darts, scored for you',
    items: [
      matchItem('501', 'Double out · best of legs'),
      matchItem('301', 'Double in, double out'),
      matchItem('Clock', '1 to 20, then the bull'),
      ...cricket.map((game) => gameItem(game, '2 players · bat & bowl')),
    ],
  };
}

function everyGame(sources: Sources): SectionContent {
  // The four training rails become one here, still grouped by skill: scoring, doubles, checkouts,
  // then the rest.
  const items = training(sources).rails.flatMap((rail) => rail.items);
  const practice = { tab: 'Training', h: 'Training', d: 'Drills and training games', items };
  const rails = [formats(sources), ...arcade(sources).rails, ...kids(sources).rails, practice];
  return { chip: gamesChip(rails), thumbs: [], rails };
}

/**
 * Builds every section on each call. The Record type makes the compiler ask for an entry whenever
 * a section id is added.
 */
export const sectionContent = (sources: Sources): Record<SectionId, SectionContent> => ({
  games: everyGame(sources),
  arcade: arcade(sources),
  recent: recent(sources),
  kids: kids(sources),
  training: training(sources),
  career: { chip: 'Career', thumbs: [], rails: [] },
});
