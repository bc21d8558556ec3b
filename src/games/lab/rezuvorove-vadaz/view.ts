import type { KitContext } from '../kit/types';
import { LANES } from './coast';
import type { BeachScene } from './scene';
import type { Arrival, BeachState, Crab, Hit } from './state';

export type Context = KitContext<BeachState, BeachScene, BeachView>;

export const CORAL = '#ff6b4a';
export const GOLD = '#ffd23a';
export const SEA = '#3b9ad8';
export const DEEP_SEA = '#3b7fe0';
export const SAND = '#c7924a';
export const ALARM = '#ff4b3e';
export const GREY = '#9a958a';

interface LaneColors {
  pale: string;
  deep: string;
}

const LANE_COLORS: readonly LaneColors[] = [
  { pale: '#ff8fa8', deep: '#e8476d' },
  { pale: '#7fe0c0', deep: '#1fae84' },
  { pale: '#93c4ff', deep: '#3b7fe0' },
  { pale: '#c9a6ff', deep: '#8a5ae6' },
];
export const laneColors = (lane: number): LaneColors => LANE_COLORS[lane] ?? { pale: GREY, deep: GREY };
export const laneKey = (lane: number): string => LANES[lane]?.key ?? '';

/** How a crab that is no more has gone. */
export type Way = 'pop' | 'wash' | 'bump';

export interface CrabView extends Crab {
  gone?: Way;
  /** Grows with every blow, which plays it anew. */
  knocks?: number;
  /** In the seagull's feet. */
  carried?: boolean;
}

/** What the 2D beach does. */
export type Moment = 'ball' | 'splash' | 'wave' | 'pour' | 'tide' | 'won' | 'lost';

/** What the screen shows of the beach, which follows the events while the rules are already at the step's end. */
export interface BeachView {
  crabs: readonly CrabView[];
  sandbags: readonly number[];
  flags: number;
  bucketsUsed: number;
  /** Toughness knocked off, by seat. */
  dmg: readonly number[];
  /** A new `id` plays it anew. */
  moment: { id: number; kind: Moment; lane?: number } | null;
}

export const restingView = (state: BeachState): BeachView => ({
  crabs: state.crabs,
  sandbags: state.sandbags,
  flags: state.flags,
  bucketsUsed: state.bucketsUsed,
  dmg: state.players.map(({ dmg }) => dmg),
  moment: state.over ? { id: 0, kind: state.won ? 'won' : 'lost' } : null,
});

const present = (crabs: BeachView['crabs']): CrabView[] => crabs.filter(({ gone }) => !gone);

export const withCrabs = (view: BeachView, crabs: readonly Crab[]) => ({ crabs: [...present(view.crabs), ...crabs] });

export function withHits(view: BeachView, hits: readonly Hit[], seat: number, way: Way): Partial<BeachView> {
  const byId = new Map(hits.map((hit) => [hit.id, hit]));
  return {
    crabs: present(view.crabs).map((crab) => {
      const hit = byId.get(crab.id);
      if (!hit) return crab;
      return { ...crab, hp: hit.hp, knocks: (crab.knocks ?? 0) + 1, ...(hit.removed && { gone: way }) };
    }),
    dmg: view.dmg.map((dmg, index) => dmg + (index === seat ? hits.reduce((all, { damage }) => all + damage, 0) : 0)),
  };
}

export const withStep = (view: BeachView) => ({
  crabs: present(view.crabs).map((crab) => ({ ...crab, step: crab.step - 1 })),
});

export const withArrival = (view: BeachView, { id, lane, result }: Arrival): Partial<BeachView> => ({
  crabs: view.crabs.map((crab) => (crab.id === id ? { ...crab, gone: 'bump' } : crab)),
  sandbags: view.sandbags.map((bags, index) => (result === 'sandbag' && index === lane ? bags - 1 : bags)),
  flags: view.flags - (result === 'flag' ? 1 : 0),
});

/** The Emergency Bucket washes away who stood at the wall, and the others back a step. */
export const withFlood = (view: BeachView, farthest: number): Partial<BeachView> => ({
  crabs: view.crabs.map((crab) =>
    crab.gone ? crab : crab.step < 1 ? { ...crab, gone: 'wash' } : { ...crab, step: Math.min(farthest, crab.step + 1) },
  ),
  bucketsUsed: view.bucketsUsed + 1,
});
