// Recently played: the match in progress, finished games and drills, newest first.
import type { PracticeLogEntry } from '../../../common/practice-store';
import type { SavedMatch } from '../../../common/saved-match';
import { dotted } from '../../../common/wording';
import type { RecentGame } from '../../../service/player-profile';
import { playedAt } from '../../recent-game';
import { ago } from './ago';
import type { DeviceRecords } from './device';
import { DRILLS, type HomeGame } from './games';
import { drillItem, gameItem, matchPicture, type RailItem } from './items';

const MOST_RECENT = 12;

/**
 * The time is kept beside the tile for sorting the three sources together.
 */
type Played = RailItem & { at: number };

function resumeItem({ at, progress, summary: { title, names } }: SavedMatch, now: number): Played {
  return {
    title: dotted(title, names.join(' v ')),
    meta: dotted('In progress', ago(at, now)),
    img: matchPicture(title),
    btn: 'Resume',
    act: 'resume',
    prog: progress,
    at,
  };
}

function finishedItems(played: RecentGame, games: HomeGame[], now: number): Played[] {
  const { game_key, game_title } = played.game_sessions;
  const at = playedAt(played);
  // Any place but first reads as lost; a solo game shows neither.
  const result = played.placed === 1 ? 'Won' : 'Lost';
  const again = { meta: dotted(played.stats.players > 1 ? result : 'Solo', ago(at, now)), btn: 'Play again', at };
  if (game_key === 'clock')
    return [{ ...again, title: game_title || 'Around the Clock', img: null, act: 'match', v: 'Clock' }];
  if (game_key === 'x01') {
    const v = game_title.includes('301') ? '301' : '501';
    return [{ ...again, title: game_title || v, img: matchPicture(v), act: 'match', v }];
  }
  // Gives no tile for a game that Home doesn't list. `again` is spread last so that its meta and
  // button replace those of `gameItem`.
  return games.filter(({ key }) => key === game_key).map((game) => ({ ...gameItem(game), ...again }));
}

/**
 * The text wins, then a result other than 0; an entry with neither reads "Practice".
 */
export const goResult = ({ text, result }: PracticeLogEntry): string => text || String(result || 'Practice');

/**
 * Looks the entry up among the drills, so a logged key that isn't there gives no tile.
 */
const practisedItems = (go: PracticeLogEntry, now: number): Played[] =>
  DRILLS.filter(({ key }) => key === go.game).map((drill) => ({
    ...drillItem(drill, dotted(goResult(go), ago(go.at, now))),
    btn: 'Again',
    act: 'drill',
    at: go.at,
  }));

export function recentlyPlayed(
  recent: RecentGame[],
  games: HomeGame[],
  { match, log, now }: DeviceRecords,
): RailItem[] {
  // One tile per action: two games of 501 both give "match:501" and share one. The first seen
  // stays, so each source must run newest first, and the log, kept oldest first, is reversed.
  const newestOfEach = new Map<string, Played>();
  for (const item of [
    ...(match ? [resumeItem(match, now)] : []),
    ...recent.flatMap((played) => finishedItems(played, games, now)),
    ...log.flatMap((go) => practisedItems(go, now)).reverse(),
  ]) {
    const action = `${item.act}:${item.v}`;
    if (!newestOfEach.has(action)) newestOfEach.set(action, item);
  }
  // Sorting comes before the cut, so that the cap drops the oldest tiles whichever source they
  // came from.
  return [...newestOfEach.values()].sort((a, b) => b.at - a.at).slice(0, MOST_RECENT);
}
