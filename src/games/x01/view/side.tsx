import { classes } from '../../../ui/classes';
import { type Match, membersOf, type Side } from '../rules/match';

/** The class that gives a team's colour to what it wraps. */
export const teamColour = (letter: string): string => `team-${letter.toLowerCase()}`;

export const sideColour = (match: Match, side: Side): string => (match.teams ? teamColour(side.letter) : '');

/** "Ann", or "Ann, Bob & Cy". */
export function sideName(match: Match, side: Side): string {
  const names = membersOf(match, side).map(({ name }) => name);
  return [names.slice(0, -1).join(', '), ...names.slice(-1)].filter(Boolean).join(' & ');
}

/** A side's legs, after its sets when the match has them. */
export function Tally({ side, sets }: { side: Side; sets: boolean }) {
  const count = (won: number, label: string) => (
    <span class={classes(won > 0 && 'won')}>
      <b>{won}</b> <small>{label}</small>
    </span>
  );
  return (
    <div class="x01-tally">
      {sets && count(side.sets, 'SETS')}
      {count(side.legs, 'LEGS')}
    </div>
  );
}
