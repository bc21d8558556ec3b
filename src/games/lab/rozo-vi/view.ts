import type { ChargeKind, RozoViState, SideIndex, VisitDart } from './state';

/** The robots, by their side. */
export const SIDE_COLS = ['#2ec5ff', '#ffb21a', '#86ff3c', '#ff4fb0'] as const;
export const LIME = '#b5f23a';
export const AMBER = '#ffb21a';
export const RED = '#ff5a4a';
export const ORANGE = '#ff8a2a';
export const YELLOW = '#ffd25a';
const GREEN = '#3ddc84';
const BLUE = '#2ec5ff';
export const KIND_COLOR: Readonly<Record<ChargeKind, string>> = {
  up: GREEN,
  drain: ORANGE,
  double: BLUE,
  treble: BLUE,
  magnet: LIME,
  miss: '#9a958a',
};

export type Moment = ChargeKind | 'lock' | 'overload' | 'flat' | 'soClose';

/** What the screen shows of the workshop. It follows the events; the rules are already at the end of the step. */
export interface RozoViView {
  /** The side is at the throw. */
  open: boolean;
  /** The visit's darts that have done their work. */
  darts: readonly Pick<VisitDart, 'kind' | 'after' | 'locked'>[];
  charges: readonly number[];
  locked: readonly boolean[];
  pts: readonly number[];
  rozoVis: readonly number[];
  /** What has just happened to a robot, and what it did to its Charge. A new `id` plays it anew. */
  moment: { id: number; side: SideIndex; what: Moment; gain: string } | null;
  winners: readonly SideIndex[];
  /** The shoot-off's darts by side: null for one still to come, undefined for a side that is not in it. */
  shots: readonly (number | null | undefined)[] | null;
}

const shotsOf = ({ sides, shoot }: RozoViState): RozoViView['shots'] =>
  shoot &&
  sides.map((_, side) => (shoot.sides.includes(side) ? (shoot.scores[shoot.sides.indexOf(side)] ?? null) : undefined));

export const restingView = (state: RozoViState): RozoViView => ({
  open: !state.over,
  darts: state.visit,
  charges: state.sides.map(({ charge }) => charge),
  locked: state.sides.map(({ locked }) => locked),
  pts: state.sides.map(({ pts }) => pts),
  rozoVis: state.sides.map(({ rozoVis }) => rozoVis),
  moment: null,
  winners: state.winners,
  shots: shotsOf(state),
});

export const colorOf = (side: SideIndex): string => SIDE_COLS[side % SIDE_COLS.length] ?? SIDE_COLS[0];
export const sideName = ({ sides }: RozoViState, side: SideIndex): string => sides[side]?.name ?? '';
export const isPair = ({ sides }: RozoViState, side: SideIndex): boolean => (sides[side]?.members.length ?? 0) > 1;

/** What to beat in a shoot-off. */
export function bestShot({ shots }: RozoViView): string {
  const thrown = (shots ?? []).filter((shot) => typeof shot === 'number');
  return thrown.length ? String(Math.max(...thrown)) : '–';
}

/** What a side has done in a shoot-off. */
export function shotNote({ shots }: RozoViView, side: SideIndex): string {
  const shot = shots?.[side];
  if (shot === undefined) return '';
  return shot === null ? 'one dart' : `dart ${shot}`;
}

/** Nothing left of a Charge that began above 0. */
export const isFlat = (charge: number, start: number): boolean => charge === 0 && start > 0;

/** "2 Bang Ons". */
export const exactly = (count: number): string => `${count} ${count === 1 ? 'Rozo Vi' : 'Bang Ons'}`;

/** The way to the Target, for those who want a hint. */
export function hintText(charge: number, target: number): string {
  if (charge === target) return 'Bang on the Target';
  return `Gap ${Math.abs(target - charge)} · go ${charge < target ? 'UP ↑' : 'DOWN ↓'}`;
}
