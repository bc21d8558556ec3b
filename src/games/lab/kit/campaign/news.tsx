import './news.css';
import type { ComponentChildren } from 'preact';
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

interface Win {
  /** Who, and what they beat. */
  text: string;
  value: ComponentChildren;
  own: boolean;
}

export const TeamWins = ({ wins }: { wins: readonly Win[] }) => (
  <section class="lk-wins">
    <h2 class="pl-label">TEAM LEADERBOARD · WINS</h2>
    <ol>
      {wins.map(({ text, value, own }, place) => (
        <li key={place} class={classes(own && 'own')}>
          <span>
            {place + 1}. {text}
          </span>
          <b>{value}</b>
        </li>
      ))}
    </ol>
  </section>
);
