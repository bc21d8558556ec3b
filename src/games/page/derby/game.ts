/*
 * Ties the derby's rules to the page frame: it keeps the setup choices and the typed horse names,
 * and passes both to the rules when a race begins.
 */
import { signal } from '@preact/signals';
import { Choice } from '../frame/choice';
import type { PageGame } from '../frame/types';
import { aim, begin, endVisit, HORSES, lobby, play, ranking } from './logic';
import { show } from './show';
import type { Event, State } from './state';

export const finish = new Choice<State['finish']>('finish', ['outer', 'bull'], 'outer');
export const ends = new Choice<State['ends']>('ends', ['round', 'first'], 'round');

/** As typed on the setup screen, by seat. */
export const horseNames = signal<readonly string[]>([]);
/**
 * A name that is empty or just spaces falls back on the default for that seat.
 */
const horses = () => HORSES.map((name, seat) => horseNames.value[seat]?.trim() || name);

export const derby: PageGame<State, Event> = {
  choices: [finish, ends],
  lobby,
  begin: (players) => begin(players, horses(), { finish: finish.chosen.value, ends: ends.chosen.value }),
  turn: aim,
  play,
  endVisit,
  // Runners start on step 1, so a horse that has not moved scores 0.
  results: (state) => ranking(state).map(({ seat, placed, pos }) => ({ seat, placed, score: pos - 1 })),
  show,
};
