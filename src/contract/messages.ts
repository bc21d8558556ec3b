import type { BoardState, BoardTransport, Dart } from './dart';
import type { LaunchOptions, RosterEntry } from './launch';
import type { GameRecord } from './record';
import type { CareerResult } from './x01';

/** What passes the host's one gate. `net` and `tape` mark the other device's input in online play. */
export type GameInput = ({ type: 'dart'; dart: Dart; src?: 'camera' | 'act' } | { type: 'visit'; total: number }) & {
  net?: boolean;
  tape?: number[] | null;
};

export type NoReadReason = 'takeout' | 'fixing' | 'bounce' | 'noread' | 'gap';

export type HostMessage =
  | GameInput
  | { type: 'plix:roster'; players: RosterEntry[]; options: LaunchOptions }
  | { type: 'plix:noread'; why: NoReadReason; reading?: Dart }
  | { type: 'plix:boardstat'; rtt: number | null; transport: BoardTransport; gaps: number; state: BoardState }
  | { type: 'plix:undo-request'; edit: boolean }
  | { type: 'plix:sound'; on: boolean }
  | { type: 'plix:insets'; l: number; r: number; b: number };

export type GameMessage =
  | { type: 'plix:ready' }
  | { type: 'plix:painted' }
  /** Told to start itself, the game shows its setup screen instead, as with too few players. */
  | { type: 'plix:setup' }
  | { type: 'plix:start'; game_key: string; players: string[] }
  /** More people play than the game started with. Their seats follow the last one's. */
  | { type: 'plix:joined'; players: string[] }
  /** The acknowledgement of one counted dart; `seat` counts from 1, and lies past the line-up for anybody else. */
  | { type: 'plix:dart'; seat: number; segment: number; multiplier: number }
  | { type: 'plix:undo' }
  | { type: 'plix:visit-end' }
  /** The step that ended the visit has been undone; no dart has. */
  | { type: 'plix:visit-open' }
  /** At each end of the game. `final`: no undo takes this one back. */
  | { type: 'plix:record'; record: GameRecord; final?: boolean }
  /** The end that the last record told of has been undone. */
  | { type: 'plix:reopened' }
  /** `endedVisit`: the undone step was one that `plixEndVisit` can take again. */
  | { type: 'plix:undo-done'; ok: boolean; edit: boolean; endedVisit?: boolean }
  | { type: 'plix:announce'; clips: string[] }
  | { type: 'plix:say'; text: string }
  | { type: 'plix:act'; act: unknown }
  | { type: 'plix:open-pad' }
  | { type: 'plix:entry'; on: boolean }
  /** A drill shows its keys beside the camera or board: for a dart that was taken back, and that neither tells of again. */
  | { type: 'plix:keys'; on: boolean }
  /** What the game's own button says, for a pad that covers it; null while the game has none. */
  | { type: 'plix:button'; label: string | null }
  /** Off while the game can't go back a step. */
  | { type: 'plix:undoable'; on: boolean }
  | { type: 'plix:goto'; to: 'players' | 'games' | 'career' | 'practice' }
  | { type: 'plix:close' }
  | CareerResult;

export type MessageOf<Message extends { type: string }, Type extends Message['type']> = Extract<
  Message,
  { type: Type }
>;
