import { LabCommon } from '../../show/common';
import type { DartKind, Direction, Flag, Postie, PostState, Stop } from './state';

/** By seat: vans, flags and names. */
export const COLORS = ['#e8392f', '#2a78ff', '#a24bff', '#ff8a1f'] as const;
export const MUSTARD = '#f2c230';
export const GREEN = '#47c06b';
export const ORANGE = '#ff8a1f';
export const RED = '#e86a5a';

/** A dart that has just landed. A new `id` plays it anew. */
export interface Landed {
  id: number;
  seat: number;
  kind: DartKind;
  hit: number;
  pts: number;
}

type Tally = Pick<Postie, 'score' | 'found' | 'stopsPlayed'>;

/** What the screen shows of the round. It follows the events; the address itself is always the newest. */
export interface PostView {
  /** Where the vans stand; null before the first stop. */
  stop: Stop | null;
  /** Degrees along the road, counted on past the top: so the vans take the shorter way to each stop. */
  road: number;
  /** Clockwise is 1. */
  way: 1 | -1;
  order: readonly number[];
  pos: number;
  tallies: readonly Tally[];
  flags: readonly Flag[];
  /** Village stops that are over. */
  played: readonly number[];
  landed: Landed | null;
  /** Ways to the stop, from where darts have landed. */
  arrows: readonly Direction[];
  /** The stop's fields light up for a moment. */
  flash: boolean;
  /** The parcel comes back. */
  returned: boolean;
  winner: number | null;
}

/** The stop lies on our side of the island. */
export const isNear = ({ stop }: PostView): boolean =>
  typeof stop === 'number' && Math.abs(degreesOf(stop) - DOWN) < 90;

const DOWN = 180;

export const degreesOf = (stop: Stop): number => (stop === 'depot' ? DOWN : 18 * LabCommon.idx(stop));

function journey({ stops, si, kind, sd, sdUsed }: PostState): Pick<PostView, 'road' | 'way'> {
  const been: Stop[] = [...stops.slice(0, si + 1), ...(kind === 'village' ? [] : ['depot' as const])];
  let road = DOWN;
  let way: 1 | -1 = 1;
  for (const stop of [...been, ...(sd ? sdUsed : [])]) {
    const turn = ((((degreesOf(stop) - road + 180) % 360) + 360) % 360) - 180;
    road += turn;
    if (stop !== 'depot') way = turn < 0 ? -1 : 1;
  }
  return { road, way };
}

export const tallies = ({ players }: PostState): Tally[] =>
  players.map(({ score, found, stopsPlayed }) => ({ score, found, stopsPlayed }));

export function restingView(state: PostState): PostView {
  const { stop, order, pos, flags, played, winner, over } = state;
  return {
    stop,
    ...journey(state),
    order,
    pos: over ? 0 : pos,
    tallies: tallies(state),
    flags,
    played,
    landed: null,
    arrows: lastArrow(state),
    flash: false,
    returned: false,
    winner,
  };
}

/** On Town and Country Rounds, the way from the last dart. */
function lastArrow({ visit, diff }: PostState): Direction[] {
  const last = visit?.delivered || diff === 'night' ? undefined : visit?.dirs.at(-1);
  return last ? [last] : [];
}

export const colorOf = (seat: number): string => COLORS[seat % COLORS.length] ?? COLORS[0];
export const isAlone = ({ players }: PostState): boolean => players.length === 1;
/** On upright screens, their scores take a second row. */
export const isCrowd = ({ players }: PostState): boolean => players.length > 2;
