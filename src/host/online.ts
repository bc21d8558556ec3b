import { signal } from '@preact/signals';
import type { LaunchOptions, RosterEntry } from '../contract/launch';
import type { GameInput } from '../contract/messages';
import { running } from './session';

/** What the host needs of an online match. */
export interface OnlineMatch {
  role: 'host' | 'guest';
  /** From the match's start until it is left. */
  live: boolean;
  peerName?: string;
  peer?: { id: string; name: string };
  /** The peer's device has been heard lately. Screens that read it follow it. */
  peerPresent: boolean;
  /** This device has lost its own line, so nothing is known of the peer's. */
  offline?: boolean;
  /** An undo is being agreed on: no input counts until then. */
  undoing: boolean;
  /** How many of its games' results have gone out, or lie on the device to go. */
  told: number;
  /** Tells the peer to start, and publishes the seed for the game's page. */
  start(launch: { key: string; roster: RosterEntry[]; options: LaunchOptions; seed: number }): void;
  /** True while the game's page still loads: the input counts once it has. */
  keepsForLater(input: GameInput): boolean;
  /** Plays a dart into the game at once; answers the random draws it made, or replays those of `input.tape`. */
  playDart(input: GameInput): number[];
  sendIn(input: GameInput, tape: number[] | null): void;
  quit(): void;
}

/** Where the app keeps the match that it is in, for the case that it is closed meanwhile. */
export const ONLINE_MATCH_KEY = 'plix-online-match';

/** The match whose channel this app has joined. */
export const onlineMatch = signal<OnlineMatch | null>(null);

export const liveMatch = (): OnlineMatch | null => (onlineMatch.value?.live ? onlineMatch.value : null);

export const peerName = (): string => onlineMatch.value?.peerName || 'Your opponent';

/** Of the other device's player, on whom play waits. */
export function waitingText(name = peerName()): string {
  const match = liveMatch();
  if (match?.peerPresent) return `Waiting for ${name}`;
  return `${match?.offline ? 'You’re offline' : `${name} has lost the connection`} · waiting`;
}

/** Whether the other device scores this seat, counted from 0. */
export function onlRemote(seat: number): boolean {
  const match = liveMatch();
  const dev = running.value?.roster[seat]?.dev;
  return !!match && !!dev && dev !== match.role;
}
