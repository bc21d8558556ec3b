// A player's card in the games of one against one.
import './duel.css';
import type { ComponentChildren } from 'preact';
import { VISIT_DARTS } from '../../../common/dart';
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Fit } from '../../../ui/fit';
import { Instant } from '../../../ui/trailing';

interface Shades {
  colour: string;
  light: string;
  dark: string;
}

/** A seat's three shades, for the style sheet. */
export const shaded = ({ colour, light, dark }: Shades) => ({
  '--side': colour,
  '--side-light': light,
  '--side-dark': dark,
});

/** `kind` colours its slot: "double", "treble", "bull", "miss", "win", or one of the game's own. */
interface DuelDart {
  label: string;
  note?: string;
  kind: string;
}

interface CardProps {
  seat: number;
  name: string;
  shades: Shades;
  badge: ComponentChildren;
  /** Throws now. */
  up: boolean;
  /** Stands back while the other throws. */
  waiting: boolean;
  /** This visit's darts, as last painted. */
  darts: readonly DuelDart[];
  /** The same from the newest state, whose labels show at once. */
  newest?: readonly DuelDart[];
  status: ComponentChildren;
  /** Beside the name: the games won, the lives left. */
  children?: ComponentChildren;
}

export function PlayerCard({ seat, name, shades, badge, up, waiting, darts, newest = darts, ...more }: CardProps) {
  return (
    <section
      class={classes('pl-panel pg-player', `seat${seat}`, up && 'up', waiting && 'waiting')}
      style={shaded(shades)}
      aria-label={name}
    >
      <h2>
        {badge}
        <Fit>{name}</Fit>
      </h2>
      {more.children}
      <ol class="pg-visit">
        {range(0, VISIT_DARTS - 1).map((place) => {
          const dart = darts[place];
          return (
            <li key={place} class={classes(dart?.kind ?? 'empty', up && place === darts.length && 'next')}>
              <b>
                <Instant>{(newest[place] ?? dart)?.label ?? ''}</Instant>
              </b>
              {dart?.note && <small>{dart.note}</small>}
            </li>
          );
        })}
      </ol>
      <p class="pg-status">{more.status}</p>
    </section>
  );
}

/** So many of so many, as filled marks. */
export function Pips({ label, count, most }: { label: string; count: number; most: number }) {
  return (
    <p class="pg-pips" role="img" aria-label={`${label}: ${count} of ${most}`}>
      <span class="pl-label">{label}</span>
      {range(1, most).map((pip) => (
        <i key={pip} class={classes(pip <= count && 'won')} />
      ))}
    </p>
  );
}
