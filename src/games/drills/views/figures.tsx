import { Instant } from '../../../ui/trailing';
import type { Figure } from './view';

export function FigureBox({ of: [label, value, note], class: look }: { of: Figure; class?: string }) {
  return (
    <div class={look}>
      <span class="pl-label">{label}</span>{' '}
      <strong>
        <Instant>{value}</Instant> {note && <small>{note}</small>}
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
