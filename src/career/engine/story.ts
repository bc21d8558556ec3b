// The cards between matches, the choices on them, and the shop.
import type { CareerState, Cosmetic, StoryCard } from '../state';
import type { CareerData, CareerWords } from './data';

const MOST_RIVAL_CARDS = 2;
/** Rivals of the stage's field come before the others, and a turn in somebody's story before both. */
const SURPRISE = 'Surprise';
const IN_FIELD_WEIGHT = 10;
const ELSEWHERE_WEIGHT = 20;

export function credit(state: CareerState, coins: number): void {
  state.coins += coins;
  state.earned += coins;
}

/** Queues the cards that open the current run's stage. */
export function introduceStage({ world, words }: CareerData, state: CareerState): void {
  const { stage, field } = state.run;
  const weightOf = (id: string, text: string, index: number) => {
    if (text.startsWith(SURPRISE)) return index;
    return index + (field.some((entry) => entry.id === id) ? IN_FIELD_WEIGHT : ELSEWHERE_WEIGHT);
  };
  const rivals = world.rivals.flatMap(({ id }, index) => {
    const text = words.RIVALS[id]?.lines[stage]?.story[0];
    return text ? { id, text, weight: weightOf(id, text, index) } : [];
  });
  rivals.sort((a, b) => a.weight - b.weight);
  state.story.push({ type: 'stage', stage, attempt: 1 });
  for (const { id, text } of rivals.slice(0, MOST_RIVAL_CARDS)) state.story.push({ type: 'rival', id, stage, text });
}

/** Takes the first card off the queue, once it has been shown. */
export const popStory = (state: CareerState): StoryCard | null => state.story.shift() ?? null;

function own(state: CareerState, kind: Cosmetic, id: string): void {
  if (!state.owned[kind].includes(id)) state.owned[kind].push(id);
  state.me[kind] = id;
}

/** What the player picked on a card. */
export function choose(
  { SPONSORS }: CareerWords,
  state: CareerState,
  kind: 'sponsor' | 'nickname' | 'walkon',
  value: string,
): void {
  if (kind === 'walkon') own(state, kind, value);
  else if (kind === 'nickname') {
    if (!state.nickOptions.includes(value)) state.nickOptions.push(value);
    state.me.nick = value;
  } else {
    const offer = SPONSORS.flat().find(({ id }) => id === value);
    if (!offer) return;
    const { id, name, perWin, now } = offer;
    state.sponsor = { id, name, perWin };
    credit(state, now);
  }
}

export type Purchase = { ok: true; equipped?: true } | { ok: false; why: 'unknown' | 'coins' };

/** Buys an item and puts it on; one that is owned is only put on. */
export function buy(words: CareerWords, state: CareerState, kind: Cosmetic, id: string): Purchase {
  const shelf = { frame: words.FRAMES, walkon: words.WALKONS, flair: words.FLAIR }[kind];
  const item = shelf?.find((each) => each.id === id);
  if (!item) return { ok: false, why: 'unknown' };
  const owned = state.owned[kind].includes(id);
  if (!owned && state.coins < item.cost) return { ok: false, why: 'coins' };
  if (!owned) state.coins -= item.cost;
  own(state, kind, id);
  return owned ? { ok: true, equipped: true } : { ok: true };
}
