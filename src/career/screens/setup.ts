// Setting up a new career, in five steps.
import { signal } from '@preact/signals';
import type { CareerMode } from '../../contract/career';
import { suggestTier } from '../engine/create';
import type { Stage } from '../state';
import * as words from '../words';
import { profile, setCareer } from './career';
import { engine } from './engine';
import { toast } from './toast';
import { show } from './view';

/**
 * The order counts: a draft's step is an index into this list, and STEP_SCREENS in start.tsx has
 * to hold its screens in the same order.
 */
export const STEPS = ['Mode', 'Starting tier', 'Your name', 'Nickname', 'Ready'];
const NAME_STEP = 2;
const LAST_STEP = STEPS.length - 1;

interface NewCareer {
  step: number;
  mode: CareerMode;
  tier: Stage;
  name: string;
  nick: string | null;
}

/** Lasts as long as the page: a half-finished set-up goes on where it stopped. */
const begun = signal<NewCareer | null>(null);

/**
 * Average and name are read from the profile at the moment of the call; a null nick stands for the
 * first offer.
 */
const fresh = (mode: CareerMode): NewCareer => ({
  step: 0,
  mode,
  tier: suggestTier(profile.value.avg),
  name: profile.value.name,
  nick: null,
});

/**
 * Until something is chosen, each call builds a new draft and stores none, so drawing the screen
 * writes nothing and a profile that changes still shows through.
 */
export const setup = (): NewCareer => begun.value ?? fresh('quick');

export const dropSetup = (): void => void (begun.value = null);
export const startOver = (mode: CareerMode): void => void (begun.value = fresh(mode));

/**
 * The first choice turns the passing draft into a stored one, with its suggested tier and name
 * fixed from then on. Fields that aren't named keep their values.
 */
export function choose(changes: Partial<NewCareer>): void {
  begun.value = { ...setup(), ...changes };
}

/** The same three for the same name, every time. */
export function nickOffers(name: string): string[] {
  let hash = 0;
  // Cut to 32 bits at each turn, the product stays small enough for exact whole numbers. An empty
  // name counts as 'x', which gives 120 and so the places 120, 125 and 131, wrapped round the
  // list.
  for (const unit of (name || 'x').toLowerCase().split('')) hash = (hash * 33 + unit.charCodeAt(0)) % 2 ** 32;
  return [0, 5, 11].map((step) => words.NICKS[(hash + step) % words.NICKS.length] ?? '');
}

/** The first offer, unless another of them has been chosen. */
export function chosenNick({ name, nick }: NewCareer): string {
  // A nickname picked before the name was changed may no longer be on offer; the first of the new
  // offers then takes its place.
  const offers = nickOffers(name);
  return offers.find((offer) => offer === nick) ?? offers[0] ?? '';
}

export const stepBack = (): void => choose({ step: Math.max(0, setup().step - 1) });

export function stepOn(): void {
  const now = setup();
  if (now.step === NAME_STEP && !now.name) toast('Type your name first');
  else if (now.step < LAST_STEP) choose({ step: now.step + 1 });
  else begin(now);
}

function begin(now: NewCareer): void {
  const { player_id, avg } = profile.value;
  const options = {
    name: now.name,
    nick: chosenNick(now),
    nickOptions: nickOffers(now.name),
    mode: now.mode,
    startTier: now.tier,
    realAvg: avg,
    player_id,
  };
  // The options are complete by now, so the draft can go. The career has to be set before the
  // story is shown, as StoryScreen draws nothing without one.
  dropSetup();
  setCareer(engine.create(options, Date.now()));
  show({ screen: 'story' });
}
