// While the game steps back or plays its darts again, people throw on. What comes from the board, the camera and by hand
// meanwhile waits, and is then passed on in order: a dart only to the seat that threw it. An undo waits in the same line.
import { computed } from '@preact/signals';
import { gameAnswered, gameTurn } from '../frame';
import { throwerOf, turn } from '../router/router';
import { dartsInTurn } from '../router/rules';
import { reportedSeat } from '../seats';
import { fixBusy, fixOpen, gameReset, running } from '../session';
import { playerName } from './keeper';
import { seatUp } from './seat-up';

/** `at` is when it came, and `stray` says why a dart counts for nobody. */
type Deliver = (at: number, stray?: string) => void | Promise<void>;

interface Held {
  /** Any other counts for whoever is up when it is passed on. */
  kind: 'dart' | 'takeout' | 'undo' | 'other';
  at: number;
  deliver: Deliver;
}

let held: Held[] = [];
let passing = false;
/** Who throws the held darts, from 1; null for whoever is up. */
let thrower: number | null = null;
/** The darts to be taken out next are the thrower's. */
let thrown = false;

/** A dart that is passed on while the panel is open would be refused. */
const mustWait = computed(() => fixBusy.value || fixOpen.value);

function noteThrower(): void {
  const hint = gameTurn();
  thrower = hint && reportedSeat(hint);
  thrown = dartsInTurn(turn.value) > 0;
}

/**
 * Delivers at once, or when the correction under way is over. `endsVisit`: it also waits while the panel is merely open, or
 * the next player's dart would join the visit.
 */
export function afterFix(kind: Held['kind'], deliver: Deliver, endsVisit = false): void {
  const isFirst = !fixBusy.value && !passing && held.length === 0;
  if (isFirst && kind !== 'undo' && !(endsVisit && fixOpen.value)) return void deliver(performance.now());
  if (isFirst) noteThrower();
  held.push({ kind, at: performance.now(), deliver });
  if (kind === 'undo') void passOn();
}

async function pass(next: Held): Promise<void> {
  const { kind, at, deliver } = next;
  const game = running.value;
  let stray: string | undefined;
  if (kind === 'dart' && game && thrower !== null) {
    if (throwerOf(thrower) !== 'person') return;
    const up = await seatUp(game);
    if (running.value !== game) return;
    if (mustWait.value) return void held.unshift(next);
    if (up !== 'anyone' && up !== thrower)
      stray = `${playerName(thrower)} isn’t up any more, so that dart didn’t count`;
  }
  await deliver(at, stray);
  // It has waited for the game itself, and what comes from now on is for whoever is up again.
  if (kind === 'undo') return;
  await gameAnswered();
  if (kind === 'takeout' && thrown) thrower = null;
  if (kind !== 'other') thrown = kind === 'dart';
}

/** The panel's own undo goes ahead of what waits for the panel to be closed. */
function takeNext(): Held | undefined {
  if (!mustWait.value) return held.shift();
  const undo = fixBusy.value ? undefined : held.find(({ kind }) => kind === 'undo');
  held = held.filter((one) => one !== undo);
  return undo;
}

async function passOn(): Promise<void> {
  if (passing) return;
  passing = true;
  for (let next = takeNext(); next; next = takeNext()) await pass(next).catch(console.error);
  passing = false;
}

export function startHolding(): void {
  fixBusy.subscribe((busy) => {
    if (busy && !passing && held.length === 0) noteThrower();
  });
  fixBusy.subscribe(passOn);
  fixOpen.subscribe(passOn);
  gameReset.on((why) => {
    if (why !== 'start') held = held.filter(({ kind }) => kind === 'takeout');
  });
}
