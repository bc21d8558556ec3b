import { VISIT_DARTS } from '../../../common/dart';
import { range, sum } from '../../../common/numbers';
import { counted, dotted } from '../../../common/wording';
import { playerColor } from '../kit/players';
import type { KitContext } from '../kit/types';
import { liveScore, publicChest, sideName } from './logic';
import { type RuneKey, runeNamed, runeOf } from './runes';
import type { RuneScene } from './scene';
import type { Answered, Guess, Mark, RuneState } from './state';

export const GOLD = '#ffc844';
export const VIOLET = '#b48cff';
export const GREY = '#9a91b8';
export const EMBER = '#ff9a4a';
export const NUMERALS = ['I', 'II', 'III', 'IV'];

/** One position of a code, as everybody may see it. */
export interface Dial {
  num: Guess;
  rune: RuneKey | null;
  mark: 'empty' | 'set' | 'miss' | Mark;
  solved: boolean;
}

export interface ChestView {
  dials: readonly Dial[];
  rows: readonly Answered[];
  open: boolean;
  code: readonly number[] | null;
}

/** The dart that has just been thrown. */
export interface Cast {
  id: number;
  num: Guess;
  bull: 0 | 1 | 2;
  empty: boolean;
}

export type WizardAct = 'idle' | 'look' | 'cheer' | 'slump';

/** What the screen shows. It follows the events; the rules are already at the end of the step. */
export interface RuneView {
  chests: readonly ChestView[];
  /** The visit's darts, and a finished game's last. */
  guess: readonly Guess[];
  /** Visits that are left of the pool, or of the side that throws. */
  left: number;
  scores: readonly number[];
  visits: readonly number[];
  cast: Cast | null;
  /** The gems over the chest while it answers. */
  answer: { id: number; glows: number; flickers: number } | null;
  wizard: { id: number; act: WizardAct };
  dark: boolean;
  over: boolean;
  /** The side that has won a duel: its chest is shown. */
  winner: number | null;
}

export type Context = KitContext<RuneState, RuneScene, RuneView>;

export const EMPTY: Dial = { num: null, rune: null, mark: 'empty', solved: false };
export const guessed = (num: Guess): Dial => ({
  num,
  rune: runeOf(num),
  mark: num === null ? 'miss' : 'set',
  solved: false,
});
export const revealed = (num: number): Dial => ({ num, rune: runeOf(num), mark: 'glow', solved: true });

/** A chest as its history and its solved positions tell it. */
export function chestView(state: RuneState, index: number): ChestView {
  const chest = publicChest(state, index);
  const { show = [], history = [], open = false, code = null } = chest ?? {};
  const thrown = state.phase === 'play' && index === state.chest ? state.visit : [];
  const dials = range(0, VISIT_DARTS - 1).map((pos): Dial => {
    const solved = show[pos];
    const known = open ? code?.[pos] : undefined;
    if (known) return revealed(known);
    if (solved) return { num: solved.num, rune: solved.rune, mark: 'glow', solved: true };
    const num = thrown[pos];
    return num === undefined ? EMPTY : guessed(num);
  });
  return { dials, rows: history, open, code };
}

/** Counts the visits thrown so far. */
const visitOf = ({ players }: RuneState): number => sum(players.map(({ visits }) => visits));

/** Numbers the darts of a game. */
export const castId = (state: RuneState): number => VISIT_DARTS * visitOf(state) + state.visit.length;

/** The newest dart's, which may still be on its way: an undone one's is later. */
export const newestCast = (state: RuneState, { idle }: Pick<Context, 'idle'>): number => castId(state) + Number(!idle);

function visitsLeft({ mode, pool, used, limit, sides, side }: RuneState): number {
  return mode === 'coop' ? pool - used : Math.max(0, limit - (sides[side]?.visits ?? 0));
}

export const restingView = (state: RuneState): RuneView => ({
  chests: state.chests.map((_, index) => chestView(state, index)),
  guess: (state.over && !state.shoot && state.chests[state.chest]?.history.at(-1)?.nums) || state.visit,
  left: visitsLeft(state),
  scores: state.sides.map((_, side) => liveScore(state, side)),
  visits: state.players.map(({ visits }) => visits),
  cast: null,
  answer: null,
  wizard: { id: 0, act: state.over ? (state.broken ? 'slump' : 'cheer') : 'idle' },
  dark: state.broken || (state.candle && !state.over),
  over: state.over,
  winner: state.winner,
});

/** The position that the next dart is for. */
export const nextPosition = ({ phase, visit }: RuneState): number | null => (phase === 'play' ? visit.length : null);

export const sideColor = ({ sides }: Pick<RuneState, 'sides'>, side: number): string =>
  playerColor(sides[side]?.members[0] ?? 0);
export const ownerName = (state: RuneState, side: number): string => `${sideName(state, side)}’s chest`;
/** Partners win, one alone wins. */
export const winsText = (state: RuneState, side: number): string =>
  `${sideName(state, side)} ${(state.sides[side]?.members.length ?? 1) > 1 ? 'win' : 'wins'}`;
export const codeText = (code: readonly number[]): string => code.join(' · ');

export const runeText = (rune: RuneKey | null, num: Guess = null): string =>
  [runeNamed(rune)?.name, num].filter((part) => part !== null && part !== undefined).join(' ');

/** What an answer's second figure is called. */
export const secondWord = ({ level }: Pick<RuneState, 'level'>): string => (level === 'sorcerer' ? 'Warm' : 'Flicker');
export const givesSecond = ({ level, flickersOn }: Pick<RuneState, 'level' | 'flickersOn'>): boolean =>
  level === 'sorcerer' || flickersOn;

export const perfectText = (count: number): string | false => count > 0 && counted(count, 'Perfect rune');

export function castText({ num, bull, empty }: Cast): string {
  if (num !== null) return runeText(runeOf(num), num);
  if (!bull) return 'Empty guess';
  return dotted(bull === 2 ? 'Bullseye' : 'Outer bull', empty && 'empty guess');
}
