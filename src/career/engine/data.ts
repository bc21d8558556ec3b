// What the engine is given: the world's people and the career's words.

import { rounded } from '../../common/numbers';
import type { BotProfile } from '../../contract/launch';
import type { CareerWorld, FieldEntry, Stage, WorldPlayer, WorldRival } from '../state';
import { calibrate } from '../thrower/calibrate';
import type * as words from '../words';

export type CareerWords = typeof words;

export interface CareerData {
  world: CareerWorld;
  words: CareerWords;
}

/** None for "me", and for somebody this world doesn't know. */
export const byId = ({ players, rivals }: CareerWorld, id: string): WorldPlayer | WorldRival | undefined =>
  rivals.find((rival) => rival.id === id) ?? players.find((player) => player.id === id);

/** An entrant as a thrower, moved by `shift`. */
export function prof(world: CareerWorld, { id, avg }: FieldEntry, stage: Stage, shift = 0): BotProfile {
  const person = byId(world, id);
  const listed = avg ?? (person && 'avg' in person ? person.avg : world.stages[stage]?.pool) ?? 0;
  const shifted = rounded(listed + shift, 1);
  if (!person) return { avg: shifted, traits: {}, k: 1 };
  const k = typeof person.k === 'number' ? person.k : person.k?.[stage];
  return { avg: shifted, traits: person.traits, k: k || calibrate(shifted, person.traits) };
}
