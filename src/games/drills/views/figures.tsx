import { Instant } from '../../../ui/trailing';
import type { Figure } from './view';

interface FigureProps {
  of: Figure;
  class?: string;
  /** For a short figure that a dart changes at once: it cannot wrap. */
  instant?: boolean;
}

export function FigureBox({ of: [label, value, note], class: look, instant }: FigureProps) {
  return (
    <div class={look}>
      <span class="pl-label">{label}</span>{' '}
      <strong>
        {instant ? <Instant>{value}</Instant> : value} {note && <small>{note}</small>}
      </strong>
    </div>
  );
}

/** A row of tiles. */
export const Figures = ({ of, class: look }: { of: readonly Figure[]; class: string }) => (
  <div class={`drill-figures ${look}`}>
    {of.map((figure, index) => (
      <FigureBox key={index} of={figure} />
    ))}
  </div>
);
