import { range } from '../../../../common/numbers';
import { withPlaces } from '../../../../common/places';
import { colorOf, nameOf } from '../players';
import type { GameResults, KitContext, KitScene, LabState, ResultsRow, SetupChoices } from '../types';
import './class.css';
import { type ClassState, dartThrower, type RaisedEvent, roundsFor, roundsOf, teamSizes, throwingOf } from './teams';

/** What the set-up's choices mean for a class. */
export function classPlan({ n, opts }: SetupChoices) {
  const sizes = teamSizes(
    range(1, n).map(() => ({})),
    opts,
  );
  const mode = throwingOf(opts);
  const asked = roundsOf(opts);
  return {
    mode,
    asked,
    rounds: roundsFor(asked, sizes, mode),
    largest: Math.max(...sizes),
    smallest: Math.min(...sizes),
  };
}

interface Note {
  text: string;
  /** Something that a teacher may not want. */
  warn: boolean;
}

/** `mayEndEarly`: the game can be won before every child has thrown. */
export function classNote(choices: SetupChoices, mayEndEarly = false): Note {
  const { mode, asked, rounds, largest, smallest } = classPlan(choices);
  if (rounds !== asked) {
    const why = mayEndEarly ? '' : ' so every child throws at least once';
    return { text: `Teams of up to ${largest}: Rounds will be raised to ${rounds}${why}.`, warn: false };
  }
  if (mode === 'solo' && rounds < largest) {
    const text = `Solo: teams of up to ${largest} with ${rounds} rounds, so not every child will throw.`;
    return { text, warn: true };
  }
  const sizes = smallest === largest ? largest : `${smallest} to ${largest}`;
  return { text: `Teams of ${sizes} ${largest === 1 ? 'child' : 'children'}.`, warn: false };
}

/** For a class game's `setupNote`. */
export const ClassNote = ({ text, warn }: Note) => <p class={warn ? 'lk-class warn' : 'lk-class'}>{text}</p>;

/** "Thrower 4", "Throwers 1, 2, 3". */
export const throwersLine = (throwers: readonly number[]): string =>
  `Thrower${throwers.length === 1 ? '' : 's'} ${throwers.join(', ')}`;

/** "THROWERS 4, 5, 6 · NOW 5". */
export function throwersNow(state: ClassState): string {
  const { throwers, mode } = state;
  return mode === 'solo' ? `THROWER ${throwers[0]}` : `THROWERS ${throwers.join(', ')} · NOW ${dartThrower(state)}`;
}

interface Ranking {
  compare(seat: number, other: number): number;
  scores: readonly number[];
  /** What stands in a team's row besides its place. */
  row(seat: number): Partial<ResultsRow>;
}

/** The results' part that all ranked teams have. */
export function rankedTeams(
  state: ClassState & { winners: readonly number[] | null },
  { compare, scores, row }: Ranking,
): Pick<GameResults, 'rows' | 'noFirst' | 'finish' | 'board'> {
  const places = withPlaces([...state.players.keys()], compare);
  return {
    rows: places.map(({ item: seat, placed }) => ({
      rank: placed,
      first: placed === 1,
      name: nameOf(state, seat),
      color: colorOf(state, seat),
      ...row(seat),
    })),
    noFirst: true,
    finish: places.map(({ item: seat, placed }) => ({ seat, placed, score: scores[seat] })),
    board: state.players.map(({ name }, seat) => ({
      name,
      win: !!state.winners?.includes(seat),
      score: scores[seat],
    })),
  };
}

/** More names would push their own rows out of sight. */
const MOST_NAMED = 3;

/** "Pink & Blue", "4 teams". */
export const winnersNamed = (names: readonly string[]): string =>
  names.length > MOST_NAMED ? `${names.length} teams` : names.join(' & ');

/** How every class game shows that it plays more rounds than were asked for. */
export function showRaised<State extends LabState, Scene extends KitScene, View>(
  { to }: RaisedEvent,
  ctx: KitContext<State, Scene, View>,
): number {
  ctx.banner(`ROUNDS RAISED TO ${to}`, 'So every child throws at least once', undefined, 2200);
  return 1800;
}
