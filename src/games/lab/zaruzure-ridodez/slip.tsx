/*
 * Shows one joke at a time through a shared signal: showSlip fills it, marks it told after 2.2 s
 * and clears it after 6 s, and Slip draws whatever it holds.
 */
import { signal } from '@preact/signals';
import { classes } from '../../../ui/classes';
import type { KitContext } from '../kit/types';
import type { Joke } from './jokes';
import type { RidodezState } from './state';

const PUNCHLINE_MS = 2200;
const HOLD_MS = 6000;
const DRUM_MS = 3600;

/** It hangs on a little after its stocking's moment, unless the next player is quicker. */
const slip = signal<(Joke & { told: boolean }) | null>(null);

export const hideSlip = (): void => {
  slip.value = null;
};

type Voice = Pick<KitContext<RidodezState>, 'later' | 'say' | 'sfx' | 'called'>;

export function readJoke({ called, say, later, sfx }: Voice, { setup, punchline }: Joke): void {
  // Without a setup, or with jokes aloud off, there is neither speech nor drum.
  if (!called?.jokesAloud || !setup) return;
  say(`${setup} ... ${punchline}`);
  later(DRUM_MS, () => sfx('drum'));
}

export function showSlip(ctx: Voice, joke: Joke): void {
  // The timers compare objects, not words. A newer slip is another object, even with the same
  // joke, and a hidden one is null, so old timers leave both alone.
  const shown = { ...joke, told: false };
  slip.value = shown;
  const told = { ...joke, told: true };
  ctx.later(PUNCHLINE_MS, () => {
    if (slip.value === shown) slip.value = told;
  });
  ctx.later(HOLD_MS, () => {
    if (slip.value === told) slip.value = null;
  });
  readJoke(ctx, joke);
}

/** A cracker's joke, on its paper. */
export function Slip() {
  const joke = slip.value;
  if (!joke) return null;
  return (
    <div id="sf-slip" key={joke.setup} class={classes(joke.told && 'told')}>
      <b id="sf-slip-q">{joke.setup}</b>
      <span id="sf-slip-a">{joke.punchline}</span>
    </div>
  );
}
