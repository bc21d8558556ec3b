import { signal } from '@preact/signals';
import { seatName } from '../common/names';
import type { RosterEntry, TurnHint } from '../contract/launch';
import { gameTurn, onGameMessage } from './frame';
import { onlRemote } from './online';
import { fixBusy, fixOpen, gameReset, inGame, onBreak, running } from './session';

/** As the game on screen started with them: its own set-up may have renamed and added players since the launch. */
const names = signal<readonly string[]>([]);
gameReset.on((why) => {
  if (why !== 'start') names.value = [];
});
onGameMessage('plix:start', ({ players }) => (names.value = players ?? []));
onGameMessage('plix:joined', ({ players }) => (names.value = [...names.value, ...players]));

/** At least one, as a game that was launched without a line-up has before it starts. */
export const seatCount = (): number => names.value.length || running.value?.roster.length || 1;

/** Seats count from 0. */
export const nameAt = (seat: number): string => seatName(names.value[seat] || running.value?.roster[seat]?.name, seat);

/** The seat as the game's reports number it, from 1. */
export const reportedSeat = ({ seat }: TurnHint): number => seat + 1;

/** The roster entry of a seat that this device's computer throws for. A seat that a person took over is that person's. */
export function cpuOf(seat: number): RosterEntry | null {
  const entry = running.value?.roster[seat];
  return entry?.cpu && !onlRemote(seat) && nameAt(seat) === seatName(entry.name, seat) ? entry : null;
}

/** The computer or the other device's player is up: the board, camera and voice stand aside. */
export function plixCpuTurn(): boolean {
  const seat = gameTurn()?.seat;
  return seat !== undefined && (cpuOf(seat) !== null || onlRemote(seat));
}

/** A dart that a person at this device throws now would count. */
export const personMayScore = (): boolean =>
  inGame() && !onBreak.value && !fixOpen.value && !fixBusy.value && !plixCpuTurn();
