import './seat-row.css';
import type { ComponentChildren } from 'preact';
import { classes } from '../../../ui/classes';
import { Fit } from '../../../ui/fit';

interface SeatRowProps {
  name: string;
  color: string;
  figure: string | number;
  /** It is their turn, or their win. */
  up?: boolean;
  /** A play-off goes on without them. */
  out?: boolean;
  /** What else there is to tell of them. */
  children?: ComponentChildren;
}

/** A player in a 2D view: the name, a note under it, and the figure that counts. */
export const SeatRow = ({ name, color, figure, up, out, children }: SeatRowProps) => (
  <div class={classes('lk-seat', up && 'up', out && 'out')} style={{ '--player': color }}>
    <Fit>{name}</Fit>
    <small>{children}</small>
    <strong key={figure}>{figure}</strong>
  </div>
);

/** Two or four players in two columns, others in three where there is room. */
export const SeatRows = ({ count, children }: { count: number; children: ComponentChildren }) => (
  <div class={classes('lk-seats', `of-${count}`)}>{children}</div>
);
