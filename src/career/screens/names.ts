import type { Opponent, WorldPlayer, WorldRival } from '../state';

type Named = Pick<Opponent | WorldPlayer | WorldRival, 'first' | 'last' | 'nick'>;

const quoted = (first: string, nick: string, rest: string): string =>
  [first, nick && `‘${nick}’`, rest].filter(Boolean).join(' ');

/** "Kai ‘Cheeky’ Darnell". */
export const withNick = ({ first, nick, last }: Named): string => quoted(first, nick, last);

export const plainName = ({ first, last }: Omit<Named, 'nick'>): string => `${first} ${last}`;

/** The first word, and the others joined by single spaces. */
export function splitName(name: string): [first: string, rest: string] {
  const [first = '', ...rest] = name.trim().split(/\s+/);
  return [first, rest.join(' ')];
}

/** The player's name in the same form. */
export function playerTitle(name: string, nick: string): string {
  const [first, rest] = splitName(name);
  return quoted(first, nick, rest);
}
