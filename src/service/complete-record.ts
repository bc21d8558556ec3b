import { seatName } from '../common/names';
import type { RosterEntry } from '../contract/launch';
import type { GameRecord, RecordPlayer } from '../contract/record';
import { deviceId, randomDigits } from './device-id';

interface CompletedPlayer extends RecordPlayer {
  player_id?: string;
  assisted_darts?: number;
  assist_level?: number;
}

export interface CompletedRecord extends GameRecord {
  action: 'record';
  /** Names this upload, so that the service can tell a repeat. */
  client_id: string;
  device_id: string;
  players: CompletedPlayer[];
}

/** What only the host knows of the game that has just ended. */
interface PlayedGame {
  key: string;
  roster: readonly RosterEntry[];
  /** A seat's (from 0) Rovevur level, and how many of its darts were re-scored. */
  assist(seat: number): { level: number; darts: number };
}

const seatOf = (player: RecordPlayer): number => (player.seat || 1) - 1;
/** As games name the seat. */
const plain = (name: string | undefined, seat: number): string => seatName(name, seat).toLowerCase();

/** Names repeat, so the entry at a player's own seat decides. Only those whom the game moved are found by name. */
function playerIds(players: readonly RecordPlayer[], roster: readonly RosterEntry[]): (string | undefined)[] {
  const atOwnSeat = players.map((player) => {
    const seat = seatOf(player);
    const entry = roster[seat];
    return plain(entry?.name, seat) === plain(player.name, seat) ? entry : undefined;
  });
  const reserved = new Set(atOwnSeat.map((entry) => entry?.player_id));
  const given = new Set<string>();
  const isFree = (id: RosterEntry['player_id']) => id && !reserved.has(id) && !given.has(id);
  return players.map((player, index) => {
    const name = plain(player.name, seatOf(player));
    const entry = atOwnSeat[index] ?? roster.find((e, seat) => isFree(e.player_id) && plain(e.name, seat) === name);
    const id = entry?.player_id;
    if (!id || given.has(id)) return undefined;
    given.add(id);
    return id;
  });
}

export function completeRecord(record: GameRecord, game: PlayedGame): CompletedRecord {
  const device = deviceId();
  const ids = playerIds(record.players, game.roster);
  return {
    ...record,
    action: 'record',
    client_id: `${device}-${Date.now().toString(36)}-${randomDigits(4)}`,
    device_id: device,
    game_key: record.game_key || game.key,
    players: record.players.map((player, index) => {
      const { level, darts } = game.assist(seatOf(player));
      const assisted = (level > 0 || darts > 0) && { assisted_darts: darts, assist_level: level };
      return { ...player, player_id: ids[index], ...assisted };
    }),
  };
}
