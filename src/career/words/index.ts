// Everything in the career that is written rather than worked out.
import { firstName } from '../../common/names';
import { PERS } from './personalities';
import { RIVALS } from './rivals';
import type { OpponentLines, Personality } from './types';

export * from './catalogue';
export * from './press';
export * from './types';
export { PERS, RIVALS };

interface Named {
  name?: string | null;
  nick?: string | null;
}

/** Puts the player into a text. Someone without a name is "you", someone without a nickname makes the papers by name. */
export function fill(text: string, me: Named): string {
  const name = me.name ?? '';
  const nick = me.nick ?? '';
  const values = new Map([
    ['first', firstName(name) || 'you'],
    ['name', name],
    ['nick', nick],
    ['NAME', name.toUpperCase()],
    ['NICK', nick ? `‘${nick.toUpperCase()}’` : name.toUpperCase()],
  ]);
  return text.replace(/\{(\w+)\}/g, (placeholder, key) => values.get(key) ?? placeholder);
}

/** The same entry for the same seed, on every device. */
export function pickBy(list: readonly string[] | null | undefined, seed: string | number): string {
  if (!list?.length) return '';
  const text = String(seed);
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) >>> 0;
  return list[hash % list.length] ?? '';
}

interface Speaker {
  id?: string;
  rival?: boolean;
  personality?: string;
}

/** What an opponent has to say at a stage, from 0. During the match a rival talks as anybody of that temper does. */
export function linesFor(opponent: Speaker, stage: number): OpponentLines {
  const { personality = '' } = opponent;
  const usual = Object.hasOwn(PERS, personality) ? PERS[personality as Personality] : PERS.steady;
  return { ...usual, ...(opponent.rival && RIVALS[opponent.id ?? '']?.lines[stage]) };
}
