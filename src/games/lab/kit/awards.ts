import { joinedNames } from '../../../common/names';
import { dotted, NO_FIGURE } from '../../../common/wording';
import type { GameResults } from './types';

const NOBODY = '#9a958a';

export interface Award {
  title: string;
  what: string;
  /** Everybody with the best figure, or nobody when that is 0. */
  seats: number[];
  value: number;
}

export const awardsFor = <Figure extends string>(
  players: readonly Record<Figure, number>[],
  honours: readonly (readonly [title: string, what: string, figure: Figure])[],
  among: readonly number[] = [...players.keys()],
): Award[] =>
  honours.map(([title, what, figure]) => {
    const value = Math.max(0, ...among.map((seat) => players[seat]?.[figure] ?? 0));
    return { title, what, value, seats: among.filter((seat) => value > 0 && players[seat]?.[figure] === value) };
  });

/** The results' rows of awards. More than two names have no room beside a title and stand under it. */
export const awardRows = (
  awards: readonly Award[],
  holder: (seat: number) => { name: string; color: string },
): NonNullable<GameResults['rows']> =>
  awards.map(({ title, what, seats, value }) => {
    const names = seats.map((seat) => holder(seat).name);
    const crowd = names.length > 2;
    return {
      rank: '★',
      name: title,
      sub: dotted(what, crowd && joinedNames(names)),
      color: seats[0] === undefined ? NOBODY : holder(seats[0]).color,
      value: names.length ? dotted(!crowd && names.join(' & '), String(value)) : NO_FIGURE,
    };
  });
