// The settings chosen since the app was opened.
import { PLIX_LAB } from 'virtual:catalogue';
import { signal } from '@preact/signals';
import { optionDefaults } from '../../common/option-rows';
import type { OptionValue } from '../../contract/lab';
import type { GameChoice } from '../catalogue/tiles';
import { type GameOptions, optionsTable } from './game-options';
import { DEFAULT_MATCH, type MatchSettings } from './match';

const GAME_OPTS = optionsTable(PLIX_LAB);
const gopt = signal<ReadonlyMap<string, Record<string, OptionValue>>>(new Map());

export const match = signal(DEFAULT_MATCH);

export function setMatch(change: Partial<MatchSettings>): void {
  match.value = { ...match.value, ...change };
}

export const optionsOf = (key: string): GameOptions => GAME_OPTS.get(key) ?? { about: '', rows: [] };

/** The current value of each of the game's rows, hidden ones included. */
export function gameOpts(key: string): Record<string, OptionValue> {
  return { ...optionDefaults(optionsOf(key).rows), ...gopt.value.get(key) };
}

export function setGameOpts(key: string, change: Record<string, OptionValue>): void {
  gopt.value = new Map(gopt.value).set(key, { ...gopt.value.get(key), ...change });
}

/** A match goes by its starting score. */
export const titleOf = ({ key, title }: GameChoice): string => (key === 'x01' ? String(match.value.x01) : title);
