import { cutName } from '../../../common/names';
import type { LabPlayer } from '../kit/types';

export const NAME_MAX = 10;

export const cleaned = (name: string): string => name.replace(/\s+/g, ' ').trim();

export const same = (a: string, b: string): boolean => cleaned(a).toLowerCase() === cleaned(b).toLowerCase();

export const cut = (name: string, most = NAME_MAX): string => cutName(cleaned(name), most);

function numbered(name: string, taken: readonly string[]): string {
  for (let number = 2; ; number++) {
    const ending = ` ${number}`;
    const candidate = cut(name, NAME_MAX - ending.length) + ending;
    if (!taken.some((other) => same(other, candidate))) return candidate;
  }
}

/**
 * The name under which each seat plays. Two people who typed the same name share one; names that only the cut makes
 * equal get a number, and so do computers, which the menus name by their level.
 */
export function aliases(players: readonly Pick<LabPlayer, 'name' | 'cpu'>[]): string[] {
  const given: string[] = [];
  for (const { name, cpu } of players) {
    const twin = players.findIndex(
      (other, seat) => seat < given.length && !cpu && !other.cpu && same(other.name, name),
    );
    const short = cut(name);
    const free = !short || !given.some((other) => same(other, short));
    given.push(given[twin] ?? (free ? short : numbered(short, given)));
  }
  return given;
}
