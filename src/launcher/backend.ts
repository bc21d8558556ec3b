// A thin client of the service for pages that keep their own record of a game, dart by dart.
import { type Answer, get, post } from '../common/api';
import type { Hit } from '../contract/dart';
import { deviceId } from '../service/device-id';

/** What the service said; null on any failure. */
const bodyOf = (answer: Answer | null): Answer['body'] | null => (answer?.ok ? answer.body : null);

/**
 * A refusal by the service and a failed call both end as null, so callers need only one check.
 */
const send = async (path: string, record: object) => bodyOf(await post(path, record));

/**
 * Its seat 1 is also the seat that logThrow falls back to.
 */
const GUEST = { seat: 1, display_name: 'Player 1', is_guest: true };

export const PlixBackend = {
  deviceId,
  // Without a board the address is sent as an explicit null.
  register: (boardIp?: string) =>
    send('/kiosk', { action: 'register', device_id: deviceId(), board_ip: boardIp ?? null }),
  getKiosk: async () => bodyOf(await get('/kiosk', { device_id: deviceId() })),
  saveSettings: (settings: object) => send('/kiosk', { action: 'settings', device_id: deviceId(), settings }),
  startSession: (game_key: string, game_title: string, mode: string, players: object[] = [GUEST]) =>
    send('/session', { action: 'start', device_id: deviceId(), game_key, game_title, mode, players }),
  // Records one dart. Without a session nothing is sent and the result is null, just as after a
  // failed call, so a page can go on playing when its session never started.
  async logThrow(session_id: string | null, seat: number | null, { segment, multiplier }: Hit, visit?: number) {
    if (!session_id) return null;
    // The score is worked out here: segment 20 with multiplier 3 is sent as 60.
    const dart = { seat: seat ?? 1, segment, multiplier, score: segment * multiplier, visit: visit ?? null };
    return send('/session', { action: 'throw', session_id, ...dart });
  },
  // Like logThrow, does nothing without a session.
  async finishSession(session_id: string | null, winner_seat: number, placings: object[] = []) {
    return session_id ? send('/session', { action: 'finish', session_id, winner_seat, placings }) : null;
  },
  // The name comes last, so a name inside extra cannot replace it.
  createPlayer: (name: string, extra: object = {}) => send('/player', { ...extra, name }),
  playerByHandle: async (handle: string) => bodyOf(await get('/player', { handle })),
};
