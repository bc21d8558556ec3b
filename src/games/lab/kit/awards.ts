import { joinedNames } from '../../../common/names';
import { dotted, NO_FIGURE } from '../../../common/wording';
import type { GameResults } from './types';

interface Award {
  title: string;
  what: string;
  /** Of everybody with the best figure. */
  names: readonly string[];
  value: number;
  color: string;
}

/** The results' row of an award. More than two names have no room beside its title and stand under it. */
export function awardRow({ title, what, names, value, color }: Award): NonNullable<GameResults['rows']>[number] {
  const crowd = names.length > 2;
  return {
    rank: '★',
    name: title,
    sub: dotted(what, crowd && joinedNames(names)),
    color,
    value: names.length ? dotted(!crowd && names.join(' & '), String(value)) : NO_FIGURE,
  };
}
