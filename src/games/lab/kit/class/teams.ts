// A school class in teams at one board: each seat is a team, whose children throw in a fixed order, counted from 1.
import { VISIT_DARTS } from '../../../../common/dart';
import { isRecord } from '../../../../common/guard';
import { at } from '../../../../common/lists';
import { clamp, range } from '../../../../common/numbers';
import type { GameConfig, GameOptions, LabState } from '../types';

/** Three children share a visit with a dart each, or one throws all of it. */
export type Throwing = 'share' | 'solo';

interface ClassTeam {
  name: string;
  color: string;
  /** Children. */
  size: number;
}

/** What the rules of every class game keep in their state. */
export interface ClassState extends Omit<LabState, 'events' | 'visitDart'> {
  players: ClassTeam[];
  mode: Throwing;
  roundsAsked: number;
  /** More than were asked for, where every child would not have thrown otherwise. */
  rounds: number;
  round: number;
  /** The throwing team's seat, the same as `cur`. */
  team: number;
  visitDart: number;
  /** The children of this visit, in order. Empty once the game is over. */
  throwers: number[];
  /** The child who opens each team's next visit. */
  next: number[];
}

export interface RaisedEvent {
  t: 'raised';
  from: number;
  to: number;
}

/** What a game gives its teams, by seat. */
interface TeamLooks {
  colors: readonly string[];
  names: readonly string[];
}

const TEAMS = { min: 2, max: 6 };
const USUAL = { rounds: 4, classSize: 24 };
const LARGEST_TEAM = 40;
/** What stands in a name field that nobody has filled. */
const UNNAMED = /^(Player|Team) \d+$/;

/** One size for each player record. The first teams take the remainder, and a record may name its own. */
export function teamSizes(players: readonly unknown[], { classSize }: GameOptions): number[] {
  const children = Number(classSize) || USUAL.classSize;
  const each = Math.floor(children / players.length);
  const left = children % players.length;
  return players.map((player, seat) => {
    const own = isRecord(player) && Number(player.size);
    return clamp(Math.round(own || each + Number(seat < left)), 1, LARGEST_TEAM);
  });
}

/** Enough that every child throws, where a visit is shared. */
export function roundsFor(rounds: number, sizes: readonly number[], mode: Throwing): number {
  return mode === 'solo' ? rounds : Math.max(rounds, Math.ceil(Math.max(...sizes) / VISIT_DARTS));
}

export const throwingOf = ({ mode }: GameOptions): Throwing => (mode === 'solo' ? 'solo' : 'share');

export const roundsOf = ({ rounds }: GameOptions, least = 1, most = 12): number =>
  clamp(Math.round(Number(rounds) || USUAL.rounds), least, most);

function throwersFor({ players, next, mode }: ClassState, team: number): number[] {
  const first = at(next, team);
  if (mode === 'solo') return [first];
  return range(0, VISIT_DARTS - 1).map((place) => ((first - 1 + place) % at(players, team).size) + 1);
}

/** The child who throws the next dart; none once the game is over. */
export const dartThrower = ({ throwers, visitDart }: Pick<ClassState, 'throwers' | 'visitDart'>): number | undefined =>
  throwers[Math.min(throwers.length - 1, visitDart)];

/** The class as it stands before the first dart. */
export function openClass({ players, opts, seed }: GameConfig, looks: TeamLooks, rounds = roundsOf(opts)): ClassState {
  const records: readonly { name?: string }[] = players.length ? players.slice(0, TEAMS.max) : Array(4).fill({});
  const entries = [...records, ...Array(Math.max(0, TEAMS.min - records.length)).fill({})];
  const sizes = teamSizes(entries, opts);
  const mode = throwingOf(opts);
  const state: ClassState = {
    players: entries.map(({ name }, seat) => {
      const typed = String(name ?? '').trim();
      return {
        name: !typed || UNNAMED.test(typed) ? at(looks.names, seat) : typed,
        color: at(looks.colors, seat),
        size: at(sizes, seat),
      };
    }),
    mode,
    roundsAsked: rounds,
    rounds: roundsFor(rounds, sizes, mode),
    round: 1,
    team: 0,
    cur: 0,
    visitDart: 0,
    throwers: [],
    next: entries.map(() => 1),
    over: false,
    seed: seed >>> 0 || 1,
  };
  return { ...state, throwers: throwersFor(state, 0) };
}

export const raisedEvents = ({ roundsAsked: from, rounds: to }: ClassState): RaisedEvent[] =>
  from === to ? [] : [{ t: 'raised', from, to }];

// The rest changes the step's own copy of the state.

/** The team's next visit goes on with the children after these, whatever they have thrown. */
export function closeVisit(state: ClassState): void {
  const { team, players, next, mode } = state;
  const thrown = mode === 'solo' ? 1 : VISIT_DARTS;
  next[team] = ((at(next, team) - 1 + thrown) % at(players, team).size) + 1;
  state.visitDart = 0;
}

export function callTeam(state: ClassState, team: number): void {
  Object.assign(state, { team, cur: team, throwers: throwersFor(state, team) });
}

/** Compares seats by counters kept by seat, the first counter that differs deciding: more is better. */
export const byCounters =
  (...counters: readonly (readonly number[])[]) =>
  (a: number, b: number): number => {
    for (const counter of counters) {
      const ahead = at(counter, b) - at(counter, a);
      if (ahead) return ahead;
    }
    return 0;
  };
