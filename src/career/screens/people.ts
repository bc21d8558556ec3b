// Everybody in a run by their id, the player included.
import type { Portrait } from '../state';
import { career } from './career';
import { engine } from './engine';
import { plainName, withNick } from './names';

export interface Entrant {
  id: string;
  name: string;
  /** None for the player. */
  portrait?: Portrait;
  rival: boolean;
}

/**
 * An id that the engine doesn't know is either 'me', named from the open career or empty without
 * one, or it serves as its own name, so callers always get something to print.
 */
export function entrant(id: string): Entrant {
  const person = engine.byId(id);
  if (!person) return { id, name: id === 'me' ? (career.value?.me.name ?? '') : id, rival: false };
  // The mere presence of the key marks a rival, whatever its value.
  return { id, name: plainName(person), portrait: person.portrait, rival: 'rival' in person };
}

export const nameOf = (id: string): string => entrant(id).name;

/**
 * The player goes through nameOf and so appears without a nickname here.
 */
export function nickNameOf(id: string): string {
  const person = engine.byId(id);
  return person ? withNick(person) : nameOf(id);
}
