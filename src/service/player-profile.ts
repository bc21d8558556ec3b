/*
 * Turns the untyped body of a profile answer into a PlayerProfile. parseProfile is the way in: it
 * gives up only when there is no player record, and otherwise mends or drops bad values one by
 * one. It hands the figures to parseStats and the recent games to parseRecent. Nothing is kept
 * between calls.
 */
import { numberOf, recordOf, recordsOf, textOf } from '../common/fields';
import { isRecord } from '../common/guard';

/**
 * The keys of PlayerStats and those that parseStats fills both come from this list. Without as
 * const the type would take any string as a key.
 */
const FIGURES = [
  'games_played',
  'games_won',
  'total_points',
  'one_eighties',
  'three_dart_avg',
  'co_attempts',
  'co_hits',
  'checkout_pct',
  'best_leg',
  'best_leg_darts',
  'total_darts',
  'misses',
  'f9_darts',
  'f9_points',
  'highest_checkout',
  'ton_forties',
  'tons',
] as const;

/** A figure that the service left out is 0. */
export type PlayerStats = Record<(typeof FIGURES)[number], number>;

export interface RecentGame {
  game_sessions: { game_key: string; game_title: string };
  darts: number;
  points: number;
  /** 1 won; 0 when the game gave no place. */
  placed: number;
  score: number | null;
  /** ISO time. */
  created_at: string;
  stats: { players: number; opponents: { name: string; score: number | null }[]; one_eighties: number };
}

export interface PlayerProfile {
  player: { id: string; name: string };
  stats: PlayerStats;
  /** Most played first. */
  games: { game_key: string; played: number; won: number }[];
  /** Newest first. */
  recent: RecentGame[];
}

/**
 * For what must not fall below 0: -3 becomes 0, and so does a text without a number such as
 * 'many', while '41.5' gives 41.5.
 */
const amount = (value: unknown): number => Math.max(0, numberOf(value) ?? 0);

export function parseStats(value: unknown): PlayerStats {
  const stats = recordOf(value);
  // Object.fromEntries forgets the literal keys, hence the cast. It holds because each name in
  // FIGURES gets a value.
  return Object.fromEntries(FIGURES.map((name) => [name, amount(stats[name])])) as PlayerStats;
}

function parseRecent(game: Record<string, unknown>): RecentGame {
  const { game_key, game_title } = recordOf(game.game_sessions);
  const { players, opponents, one_eighties } = recordOf(game.stats);
  return {
    game_sessions: { game_key: textOf(game_key), game_title: textOf(game_title) },
    darts: amount(game.darts),
    points: amount(game.points),
    placed: amount(game.placed),
    score: numberOf(game.score),
    created_at: textOf(game.created_at),
    stats: {
      players: amount(players),
      opponents: recordsOf(opponents).map(({ name, score }) => ({ name: textOf(name), score: numberOf(score) })),
      one_eighties: amount(one_eighties),
    },
  };
}

/** Null for an answer without a player. */
export function parseProfile({ player, stats, games, recent }: Record<string, unknown>): PlayerProfile | null {
  if (!isRecord(player)) return null;
  return {
    player: { id: textOf(player.id), name: textOf(player.name) },
    stats: parseStats(stats),
    games: recordsOf(games)
      .map(({ game_key, played, won }) => ({ game_key: textOf(game_key), played: amount(played), won: amount(won) }))
      .filter(({ game_key }) => game_key),
    recent: recordsOf(recent)
      .filter(({ game_sessions }) => isRecord(game_sessions))
      .map(parseRecent),
  };
}
