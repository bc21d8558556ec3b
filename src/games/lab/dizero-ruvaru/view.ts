import { VISIT_DARTS } from '../../../common/dart';
import { counted } from '../../../common/wording';
import { dartThrower } from '../kit/class/teams';
import { nameOf } from '../kit/players';
import { boardEntries, COLOUR_NAMES, numberOf, PLACE_NAMES, placeOf } from './logic';
import type { Card, Digit, Kind, PlacesState, Ranked, Size } from './state';

export const GOLD = '#f5c84a';
export const WILD = '#ffe27a';
export const DROPPED = '#ff9b8a';

/** Each digit's own colour, wherever it shows. */
export const DIGIT_COLORS = [
  '#ff8c42',
  '#4cc9f0',
  '#2ec4b6',
  '#8ac926',
  '#9b5de5',
  '#ff5d8f',
  '#3a86ff',
  '#ffaa00',
  '#f15bb5',
  '#06d6a0',
];

export const PLACE_WORDS = PLACE_NAMES.map((name) => name.toUpperCase());
const PLACE_SHORT = ['O', 'T', 'H', 'TH'];

/** What the screen shows of the theatre, which follows the events while the rules are already at the end of the step. */
export interface StageView {
  points: readonly number[];
  team: number;
  card: Card | null;
  /** This visit's digits that have come on. */
  darts: readonly Digit[];
  /** The digit on its way, in the 2D view. */
  entering: Digit | null;
  board: readonly Ranked[];
  /** Which of two tries has been kept. */
  keep: 0 | 1 | null;
  /** The number, once it is pinned. */
  value: number | null;
  bang: boolean;
  /** The curtain goes up on a new card. */
  rising: boolean;
  /** A round's numbers are shown side by side. */
  bowing: boolean;
  won: readonly number[] | null;
}

export const restingView = (state: PlacesState): StageView => ({
  points: state.points,
  team: state.team,
  card: state.over ? null : state.card,
  darts: state.darts,
  board: boardEntries(state),
  entering: null,
  keep: null,
  value: null,
  bang: false,
  rising: false,
  bowing: false,
  won: state.winners,
});

/** Whoever throws early has the screen while the last number's show still ends: none of it stands beside the new name. */
export function viewOfTask(state: PlacesState, view: StageView): StageView {
  const { team, card, over } = state;
  const sameCard = view.card?.round === card.round;
  if (!view.card || over || (sameCard && view.team === team)) return view;
  const board = sameCard ? view.board : [];
  return { ...view, team, card, board, darts: [], keep: null, value: null, bang: false };
}

/** "Red Team", where a team goes by its colour. */
export function teamLabel(state: PlacesState, seat: number): string {
  const name = nameOf(state, seat);
  return COLOUR_NAMES.includes(name) ? `${name} Team` : name;
}

export const labelsOf = (state: PlacesState, seats: readonly number[], by: string): string =>
  seats.map((seat) => teamLabel(state, seat)).join(by);

/** What the darts of a visit fill. */
export const placesOf = (size: Size): string => (size === 2 ? 'tens, ones, second try' : 'hundreds, tens, ones');

const placeShort = (size: Size, dart: number): string =>
  size === 2 && dart === 2 ? 'O2' : (PLACE_SHORT[placeOf(size, dart)] ?? '');

/** "THROWERS 4 H · 5 T · 6 O · NOW 5", where a child and its place never part. */
export function throwersNow(state: PlacesState): string {
  const { throwers, mode, size } = state;
  if (mode === 'solo') return `THROWER ${throwers[0]} · ALL THREE PLACES`;
  const each = throwers.map((child, dart) => `${child}\u00a0${placeShort(size, dart)}`);
  return `THROWERS ${each.join(' · ')} · NOW ${dartThrower(state)}`;
}

export function aimText({ card: { kind, target }, size, visitDart }: PlacesState): string {
  const task = kind === 'closest' ? `Target ${target}` : `Make the ${kind} number`;
  const place = PLACE_NAMES[placeOf(size, visitDart)] ?? '';
  const role = size === 2 && visitDart === 2 ? 'a second try at the ones' : `the ${place} digit`;
  return `${task}. This dart is ${role}`;
}

/** "4 HUNDREDS", "1 TEN". */
export const digitWord = (digit: number, placeName: string): string =>
  counted(digit, placeName.slice(0, -1)).toUpperCase();

/** The number as far as it is known: "47_", "34__", "42/47". */
export function numberText(size: Size, { card, darts, value }: StageView): string {
  if (!card) return '-';
  if (value !== null) return String(value);
  const digits = darts.map(({ digit }) => digit);
  if (size === 2 && digits.length === VISIT_DARTS) return numberOf(size, digits, card).cands?.join('/') ?? '';
  return `${card.starter ?? ''}${digits.join('').padEnd(size === 2 ? 2 : 3, '_')}`;
}

/** The number that the visit has made, once all its digits are there, and of two tries one is kept. */
export function numberMade(size: Size, { card, darts, value, keep }: StageView): number | null {
  if (value !== null || !card || darts.length < VISIT_DARTS || (size === 2 && keep === null)) return value;
  return numberOf(
    size,
    darts.map(({ digit }) => digit),
    card,
  ).value;
}

export interface Column {
  short: string;
  place: number;
  digit: Digit | undefined;
}

/** The place value chart's columns. Of two tries at the ones it has the kept one, or else the latest. */
export function columnsOf(size: Size, { card, darts, keep }: StageView): Column[] {
  const column = (place: number, digit?: Digit): Column => ({ short: PLACE_SHORT[place] ?? '', place, digit });
  const [first, second, third] = darts;
  if (size === 2) return [column(1, first), column(0, keep === 0 ? second : (third ?? second))];
  const thrown = [column(2, first), column(1, second), column(0, third)];
  return card?.starter ? [column(3, { digit: card.starter, kind: 'normal', bull: false }), ...thrown] : thrown;
}

export const KIND_WORD: Record<Kind, string> = { closest: 'CLOSEST', biggest: 'BIGGEST', smallest: 'SMALLEST' };
