// The running game and the gates on play: what every other module of the host looks at.
import { computed, signal } from '@preact/signals';
import { Emitter } from '../common/emitter';
import type { LaunchOptions, RosterEntry } from '../contract/launch';
import { coversGame } from './covers';
import { DRILL, GAMES } from './game-table';

export interface RunningGame {
  key: string;
  title: string;
  roster: RosterEntry[];
  options: LaunchOptions;
}

/** The game on screen. Each launch makes a new object, so a timer can tell whether its game is still the one. */
export const running = signal<RunningGame | null>(null);

export const gameKey = computed(() => running.value?.key ?? null);
/** What the game's own record says of it; none for a drill or a lab game. */
export const gameEntry = computed(() => GAMES.get(gameKey.value ?? ''));
export const inDrill = computed(() => DRILL.has(gameKey.value ?? ''));
export const inGame = (): boolean => running.value !== null;

export const onBreak = coversGame(signal(false));
/** Fix a score's panel is showing. */
export const fixOpen = coversGame(signal(false));
/** Fix a score is stepping the game back or sending its darts again. */
export const fixBusy = signal(false);

/** At every launch, close and "plix:start": whatever a module keeps per game, it empties here. */
export const gameReset = new Emitter<[why: 'launch' | 'start' | 'close']>('[host] reset');
/** A game's document has begun to load. */
export const gameLaunched = new Emitter<[RunningGame]>('[host] launch');
export const gameClosed = new Emitter<[RunningGame]>('[host] close');
