// Who may score by camera, as the service says, and who gathers photos for it.
import { computed, effect, signal } from '@preact/signals';
import { get } from '../common/api';
import { oneOf, textOf } from '../common/fields';
import { storage } from '../common/storage';
import { askAs, playerId } from '../service/account';

const CONFIG_MS = 300_000;
const FIRST_CHECK_MS = 4000;
const CHECK_MS = 600_000;
const CAPTURE_KEY = 'plix-train';

const mode = signal<'everyone' | 'team' | 'off'>('everyone');
/** Belongs to the account that it was asked for. */
const membership = signal<{ player: string; role: string } | null>(null);
/**
 * An answer for another account counts for nothing, so a change of account takes the role away at
 * once, before the service is asked again.
 */
const role = computed(() => (membership.value?.player === playerId() ? membership.value?.role : undefined));

export const allowed = computed(() => mode.value === 'everyone' || (mode.value === 'team' && role.value !== undefined));
export const member = computed(() => role.value === 'capture' || role.value === 'both');

/**
 * Capture is on until it is switched off: with nothing stored it counts as on.
 */
const captureOn = signal(storage.get(CAPTURE_KEY) !== '0');
export const capturing = computed(() => member.value && captureOn.value);

export function setCapture(on: boolean): void {
  storage.set(CAPTURE_KEY, on ? '1' : '0');
  captureOn.value = on;
}

async function askMode(): Promise<void> {
  const answer = await get('/training', { view: 'config' });
  // A failed or unknown answer leaves the mode as it was.
  mode.value = (answer?.ok && oneOf(answer.body.camera, ['everyone', 'team', 'off'])) || mode.value;
}

async function askMembership(): Promise<void> {
  // Kept from before the await, because the account can change while the answer is on its way;
  // such an answer is dropped below.
  const player = playerId();
  const { answer, signedIn } = await askAs(player, (token) => get('/training', { view: 'me' }, token));
  // Nobody leaves the team, and its camera, because the line is down.
  if (player !== playerId() || (signedIn && !answer?.ok)) return;
  // Without a sign-in the empty object leaves member undefined, which clears the membership.
  const { member, role } = (signedIn && answer?.body) || {};
  membership.value = player && member === true ? { player, role: textOf(role) } : null;
}

export function followTeam(): void {
  void askMode();
  setInterval(askMode, CONFIG_MS);
  document.addEventListener('visibilitychange', () => document.hidden || void askMode());

  setTimeout(() => {
    setInterval(askMembership, CHECK_MS);
    // The effect runs once right away, which makes the first check, and again when the account
    // changes.
    effect(() => {
      void playerId();
      void askMembership();
    });
  }, FIRST_CHECK_MS);
}
