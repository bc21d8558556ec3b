/*
 * Draws the campaign's part of a results sheet from props alone: the stars won, the step just
 * opened and the ranked wins of teams.
 */
import './news.css';
import { dotted } from '../../../../common/wording';
import { classes } from '../../../../ui/classes';

export { Facts } from '../figures';

const STARS = [0, 1, 2];

export const Stars = ({ won }: { won: number }) => (
  <p class="lk-stars" role="img" aria-label={`${won} of ${STARS.length} stars`}>
    {STARS.map((star) => (
      <i key={star} class={classes(star < won && 'won')}>
        ★
      </i>
    ))}
  </p>
);

export const Unlocked = ({ step }: { step: string }) => <p class="lk-unlocked">UNLOCKED: {step.toUpperCase()}</p>;

interface TeamWinsProps<Win> {
  wins: readonly Win[];
  /** This game's. */
  own: Win | undefined;
  /** What they beat. */
  step(win: Win): string;
  /**
   * Without it, the row shows the win's score.
   */
  value?(win: Win): string;
}

/**
 * The own row is matched by identity, so `own` must be the very object that is in `wins`; a copy,
 * or a win ranked below those shown, marks no row.
 */
export function TeamWins<Win extends { names: string; score: number }>({ wins, own, step, value }: TeamWinsProps<Win>) {
  if (!wins.length) return null;
  return (
    <section class="lk-wins">
      <h2 class="pl-label">TEAM LEADERBOARD · WINS</h2>
      <ol>
        {wins.map((win, place) => (
          <li key={place} class={classes(win === own && 'own')}>
            <span>
              {place + 1}. {dotted(win.names, step(win))}
            </span>
            <b>{value?.(win) ?? win.score}</b>
          </li>
        ))}
      </ol>
    </section>
  );
}
