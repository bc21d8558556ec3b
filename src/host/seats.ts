import type { RosterEntry } from '../contract/launch';
import { gameTurn } from './frame';
import { onlRemote } from './online';
import { running } from './session';

/** The roster entry of a seat (from 0) that this device's computer throws for. */
export function cpuOf(seat: number): RosterEntry | null {
  const entry = running.value?.roster[seat];
  return entry?.cpu && !onlRemote(seat) ? entry : null;
}

/** The computer or the other device's player is up: the board, camera and voice stand aside. */
export function plixCpuTurn(): boolean {
  const seat = gameTurn()?.seat;
  return seat !== undefined && (cpuOf(seat) !== null || onlRemote(seat));
}
