// A player's figures, worked out afresh from the games that the service holds.
import { isMiss, points } from '../../src/common/dart';
import { sum } from '../../src/common/numbers';
import type { CompletedRecord } from '../../src/service/complete-record';

/**
 * Picks out the records in which this player took part and gathers what the sums below need from
 * each. A record without the player yields an empty list, which flatMap drops. The order of the
 * records is kept, and the list of recent games depends on it.
 */
function partsPlayed(records: readonly CompletedRecord[], id: string) {
  return records.flatMap((record) => {
    const player = record.players.find(({ player_id }) => player_id === id);
    if (!player) return [];
    // Darts carry a seat and no player id, so the seat found in this same record is what ties them
    // to the player.
    const darts = record.darts.filter(({ seat }) => seat === player.seat);
    // Darts that share a visit number are added up into one total: three darts of 60 in visit 4
    // become a single 180. The Set keeps a visit of three darts from being counted three times.
    const visits = [...new Set(darts.map(({ visit }) => visit))].map((number) =>
      sum(darts.filter(({ visit }) => visit === number).map(points)),
    );
    return [{ record, player, darts, visits }];
  });
}

type Part = ReturnType<typeof partsPlayed>[number];

const wins = (parts: Part[]): number => parts.filter(({ player }) => player.placed === 1).length;

/**
 * Both bounds belong to the range, so 180 to 180 counts exactly the maximums, and a visit of 140
 * is a ton-forty and not a ton.
 */
const visitsBetween = (parts: Part[], low: number, high: number): number =>
  parts.flatMap(({ visits }) => visits).filter((total) => total >= low && total <= high).length;

function stats(parts: Part[]) {
  const darts = parts.flatMap((part) => part.darts);
  const total_points = sum(darts.map(points));
  const total = (field: 'co_attempts' | 'co_hits' | 'f9_darts' | 'f9_points') =>
    sum(parts.map(({ player }) => player[field] ?? 0));
  // A missing or zero best leg is left out here, or it would win the minimum. With no legs at all
  // the answer is null, since Math.min of nothing is Infinity.
  const legs = parts.flatMap(({ player }) => player.best_leg || []);
  const best_leg = legs.length > 0 ? Math.min(...legs) : null;
  // The divisors fall back to 1, so a player without darts or checkout attempts gets 0 and not
  // NaN. With 180 points from 6 darts the average is 3 * 180 / 6 = 90.
  return {
    games_played: parts.length,
    games_won: wins(parts),
    total_points,
    total_darts: darts.length,
    misses: darts.filter(isMiss).length,
    three_dart_avg: (3 * total_points) / (darts.length || 1),
    one_eighties: visitsBetween(parts, 180, 180),
    ton_forties: visitsBetween(parts, 140, 179),
    tons: visitsBetween(parts, 100, 139),
    co_attempts: total('co_attempts'),
    co_hits: total('co_hits'),
    checkout_pct: (100 * total('co_hits')) / (total('co_attempts') || 1),
    f9_darts: total('f9_darts'),
    f9_points: total('f9_points'),
    highest_checkout: Math.max(0, ...parts.map(({ player }) => player.high_checkout ?? 0)),
    best_leg,
    best_leg_darts: best_leg,
  };
}

/**
 * Opponents are told apart by object identity, which works because the player was taken from this
 * very list. Somebody else of the same name therefore still counts as an opponent.
 */
function recentGame(part: Part) {
  const { record, player } = part;
  return {
    game_sessions: { game_key: record.game_key, game_title: record.game_title },
    darts: part.darts.length,
    points: sum(part.visits),
    placed: player.placed,
    score: player.score,
    created_at: record.ended_at,
    stats: {
      players: record.players.length,
      opponents: record.players.filter((other) => other !== player).map(({ name, score }) => ({ name, score })),
      one_eighties: visitsBetween([part], 180, 180),
    },
  };
}

export function figures(records: readonly CompletedRecord[], id: string) {
  const parts = partsPlayed(records, id);
  const games = [...new Set(parts.map(({ record }) => record.game_key))].map((game_key) => {
    const played = parts.filter(({ record }) => record.game_key === game_key);
    return { game_key, played: played.length, won: wins(played) };
  });
  // The last twenty parts are turned round, so the newest comes first as long as the records
  // arrive oldest first. The slice makes a copy, which leaves the order of the parts themselves
  // alone.
  return {
    stats: stats(parts),
    games: games.sort((a, b) => b.played - a.played),
    recent: parts.slice(-20).reverse().map(recentGame),
  };
}
