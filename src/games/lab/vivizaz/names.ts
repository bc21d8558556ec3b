import { cutName, isDefaultName } from '../../../common/names';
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

const isTyped = ({ name, cpu, account }: LabPlayer): boolean => !cpu && !account && !isDefaultName(name);

/**
 * The name under which each seat plays. Names typed alike are one person's; of other equal names, and of those that
 * only the cut makes equal, the later ones get a number.
 */
export function aliases(players: readonly LabPlayer[]): string[] {
  const given: string[] = [];
  for (const player of players) {
    const twin = players
      .slice(0, given.length)
      .findIndex((other) => isTyped(player) && isTyped(other) && same(other.name, player.name));
    const short = cut(player.name);
    const free = !short || !given.some((other) => same(other, short));
    given.push(given[twin] ?? (free ? short : numbered(short, given)));
  }
  return given;
}
