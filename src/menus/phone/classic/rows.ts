// The rows of the older Home.
import { PLIX_LAB } from 'virtual:catalogue';
import { dotted } from '../../../common/wording';
import { CATEGORIES } from '../../../contract/lab';
import { FILE } from '../../../host/game-table';
import type { RecentGame } from '../../../service/player-profile';
import { ago } from '../../home/data/ago';
import type { Rail } from '../../home/data/content';
import type { DeviceRecords } from '../../home/data/device';
import { allGames, type HomeGame, KIDS } from '../../home/data/games';
import { gameItem, matchItem, matchPicture, type RailItem } from '../../home/data/items';
import { playedAt } from '../../recent-game';

const MOST_RECENT = 10;

const GAMES = allGames(PLIX_LAB, (key) => FILE.has(key));
/** Not of those that stand next to a page game. */
const categoryOf = new Map(PLIX_LAB.filter(({ slotAfter }) => !slotAfter).map(({ key, cat }) => [key, cat || 'Party']));

/**
 * Turns a finished game into a card that offers a rematch, or null when its key is not among the
 * listed games. Won or Played is said only when more than one player took part.
 */
function finishedItem(played: RecentGame, now: number): RailItem | null {
  const { game_key: key, game_title: title } = played.game_sessions;
  const result = played.placed === 1 ? 'Won' : 'Played';
  const meta = dotted(played.stats.players > 1 && result, ago(playedAt(played), now));
  if (key === 'clock') return { ...matchItem('Clock', meta), btn: 'Rematch' };
  // 301 and 501 share the key x01, so the title has to tell them apart; whatever doesn't mention
  // 301 counts as 501.
  if (key === 'x01') return { ...matchItem(title.includes('301') ? '301' : '501', meta), btn: 'Rematch' };
  const game = GAMES.find((listed) => listed.key === key);
  return game ? { ...gameItem(game, meta), btn: 'Rematch' } : null;
}

function recentRow(recent: readonly RecentGame[], { match, now }: DeviceRecords): Rail[] {
  // With fewer than two finished games there is no row at all, even if a match is in progress.
  if (recent.length < 2) return [];
  const live: RailItem[] = match
    ? [
        {
          title: match.summary.title,
          meta: dotted(match.summary.names.join(' v '), 'in progress'),
          img: matchPicture(match.summary.title),
          btn: 'Resume',
          act: 'resume',
          prog: match.progress,
        },
      ]
    : [];
  // The match in progress goes first, which also decides which card survives the step below. Null
  // items turn into empty lists and vanish.
  const items = [...live, ...recent.flatMap((played) => finishedItem(played, now) ?? [])];
  // Keeps the first card of each title. A 501 in progress therefore hides a finished 501, and of
  // several finished ones the earliest in the list stays.
  const firstOfEach = items.filter(({ title }, index) => items.findIndex((other) => other.title === title) === index);
  // The cut comes after duplicates are gone, so the row can hold ten different titles.
  return [{ h: 'Recently played', d: 'Pick up where you left off', items: firstOfEach.slice(0, MOST_RECENT) }];
}

const MATCHES: Rail = {
  h: 'Match games',
  d: 'Proper darts, scored for you',
  items: [
    matchItem('501', 'Double out · best of legs'),
    matchItem('301', 'Double in · double out'),
    matchItem('Clock', '1 to 20, then the bull'),
    {
      title: 'Practice',
      meta: 'Drills · just you and the board',
      img: 'assets/cards/card-practice.jpg',
      btn: 'Play',
      act: 'practice',
    },
  ],
};

/**
 * Lists the games that have neither a lab category nor a place among the kids' games. The first of
 * them moves to the end when it matches the first recent card; the count in the heading stays the
 * same.
 */
function partyRow(firstRecent: RailItem | undefined): Rail {
  const games = GAMES.filter(({ key }) => !categoryOf.has(key) && !KIDS.includes(key)).map(
    (game): RailItem => ({ ...gameItem(game), badge: game.isNew ? 'NEW' : undefined }),
  );
  const [first, ...rest] = games;
  // What has just been played stands in the row above already.
  const items = first && first.v === firstRecent?.v ? [...rest, first] : games;
  return { h: 'Party games', d: `${games.length} live · new every month`, items };
}

const timed = (game: HomeGame) => gameItem(game, dotted(game.players, game.time));

/**
 * `categoryOf` holds only lab games without a `slotAfter`, so a lab game placed next to another
 * one stays in the party row instead.
 */
function categoryRow(category: string): Rail {
  const items = GAMES.filter(({ key }) => categoryOf.get(key) === category).map(timed);
  return {
    h: category === 'Party' ? 'New party games' : category,
    d: `${items.length} ${items.length === 1 ? 'game' : 'games'} · new`,
    items,
  };
}

/**
 * Joins the fixed kids' games with the lab games of the Kids category.
 */
const kidsRow = (): Rail => ({
  h: 'For kids',
  d: 'Bright, simple and safe to share',
  items: GAMES.filter(({ key }) => KIDS.includes(key) || categoryOf.get(key) === 'Kids').map((game) =>
    gameItem(game, `Ages 5+ · ${game.players}`),
  ),
});

/**
 * The recent row is built first because the party row needs its first card. Without a recent row
 * that card is undefined and the party games keep their order.
 */
export function classicRows(recent: readonly RecentGame[], device: DeviceRecords): Rail[] {
  const played = recentRow(recent, device);
  const rows = [...played, MATCHES, partyRow(played[0]?.items[0]), ...CATEGORIES.map(categoryRow), kidsRow()];
  // Drops rows without items, such as a category that has no games.
  return rows.filter(({ items }) => items.length > 0);
}
