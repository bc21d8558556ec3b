import { cutName } from '../../../common/names';
import { counted } from '../../../common/wording';
import { nameOf } from '../kit/players';
import { cornerOf, inRing, makingEntrance, suddenDeathRound } from './logic';
import type { Blow, RingState, Wrestler } from './state';

export const GOLD = '#ffc21a';
export const PINK = '#ff3d9a';
export const RED = '#ff5a4a';
export const ROPES = '#3b3a4a';

type Figures = Pick<Wrestler, 'stamina' | 'where' | 'rungs' | 'comebacks' | 'dmg'>;

/** What the 2D ring shows somebody doing. A new `id` plays it anew. */
export interface Feat {
  id: number;
  kind: 'slam' | 'line' | 'splash' | 'ropes' | 'climb' | 'runin';
  by: number;
  victims: readonly number[];
}

/** What the screen shows, which follows the events while the rules are already at the end of the step. */
export interface RingView {
  w: readonly Figures[];
  sd: boolean;
  feat: Feat | null;
  winner: number | null;
}

export const restingView = ({ w, sd, winner }: RingState): RingView => ({
  w: w.map(({ stamina, where, rungs, comebacks, dmg }) => ({ stamina, where, rungs, comebacks, dmg })),
  sd,
  feat: null,
  winner,
});

export const withFigures = (view: RingView, seat: number, changes: Partial<Figures>): Pick<RingView, 'w'> => ({
  w: view.w.map((figures, index) => (index === seat ? { ...figures, ...changes } : figures)),
});

/** The view once a blow has landed. */
export function struck(view: RingView, by: number, victim: number, blow: Omit<Blow, 'held'>): Pick<RingView, 'w'> {
  const { stamina, removed, out, gone } = blow;
  const hit = withFigures(view, victim, { stamina, ...(out && { where: gone ? 'gone' : 'side', rungs: 0 }) });
  return withFigures({ ...view, ...hit }, by, { dmg: (view.w[by]?.dmg ?? 0) + removed });
}

const twoLetters = (name: string): string => cutName(name, 2).toUpperCase();

/** A name's first two letters, or its initials where somebody else has the same: "P1" and "P2" for two guests. */
export function shortName({ players }: RingState, seat: number): string {
  const name = players[seat]?.name ?? '';
  const alike = players.filter((other) => twoLetters(other.name) === twoLetters(name)).length > 1;
  const last = alike && /\s(\d+|\S)\S*$/.exec(name)?.[1];
  return last ? (cutName(name, 1) + last).toUpperCase() : twoLetters(name);
}

/** A crowd has room for so many, and for so many letters over each head. */
const CROWD = { from: 6, letters: 12 };

/** Over somebody's head. */
export function tagName(state: RingState, seat: number): string {
  const { players } = state;
  const name = nameOf(state, seat);
  if (players.length < CROWD.from) return name;
  const short = cutName(name, CROWD.letters);
  const alike = players.filter((other) => cutName(other.name, CROWD.letters) === short).length > 1;
  return alike ? shortName(state, seat) : short;
}

export function roundLine(state: RingState): string {
  const { phase, tb, sd, round, set } = state;
  if (phase === 'tiebreak') return `Throw-off · round ${tb?.rounds ?? 1}`;
  if (sd) return `SUDDEN DEATH · round ${suddenDeathRound(state)} of 2`;
  const toGo = set.sdRound - round;
  return `Round ${round}${set.sdRound ? ` · Sudden Death in ${counted(toGo, 'round')}` : ''}`;
}

/** What to throw at. */
export function hint(state: RingState): string {
  const { phase, kind, cur, set, w, sd } = state;
  if (phase === 'tiebreak') return 'One dart each: highest score wins (bull 50, 25)';
  if (kind === 'runin') {
    const left = set.rungTarget - (w[cur]?.rungs ?? 0);
    return `One dart: climb ${counted(left, 'rung')} to get back in`;
  }
  const wobbling = inRing(state).find((seat) => {
    const wrestler = w[seat];
    return wrestler && seat !== cur && !makingEntrance(wrestler) && wrestler.stamina <= (sd ? 2 : 1);
  });
  if (wobbling !== undefined) return `${nameOf(state, wobbling)} is wobbling: ${cornerOf(state, wobbling).join(', ')}`;
  return `Hit anyone's colour but your own${sd ? ' · damage doubled' : ''}`;
}
