// What the results tell beside their rows.
import type { ComponentChildren } from 'preact';
import './figures.css';

type Figure = readonly [label: string, value: ComponentChildren];

/** A finished game's figures, in a row. */
export const Facts = ({ facts }: { facts: readonly Figure[] }) => (
  <dl class="lk-facts">
    {facts.map(([label, value]) => (
      <div key={label}>
        <dt>{label}</dt>
        <dd>{value}</dd>
      </div>
    ))}
  </dl>
);

/** More of them, small, on lines that wrap. */
export const FigureLine = ({ figures }: { figures: readonly Figure[] }) => (
  <p class="lk-figure-line">
    {figures.map(([label, value]) => (
      <span key={label}>
        {label} <b>{value}</b>
      </span>
    ))}
  </p>
);

interface TableRow {
  name: string;
  color: string;
  figures: readonly ComponentChildren[];
}

/** What each player has done. */
export const FigureTable = ({ head, rows }: { head: readonly string[]; rows: readonly TableRow[] }) => (
  <table class="lk-figures">
    <thead>
      <tr>
        {head.map((title) => (
          <th key={title} scope="col">
            {title}
          </th>
        ))}
      </tr>
    </thead>
    <tbody>
      {rows.map(({ name, color, figures }, row) => (
        <tr key={row}>
          <th scope="row" style={{ color }}>
            {name}
          </th>
          {figures.map((figure, column) => (
            <td key={head[column + 1]}>{figure}</td>
          ))}
        </tr>
      ))}
    </tbody>
  </table>
);

const LEAST_HIGH = 4;

/** One row of bars, the oldest game first. Each share is of the most there is. */
export const GameBars = ({ shares, color }: { shares: readonly number[]; color: string }) => (
  <div class="lk-bars">
    {shares.map((share, game) => (
      <i key={game} style={{ height: `${Math.max(LEAST_HIGH, Math.min(100, 100 * share))}%`, background: color }} />
    ))}
  </div>
);
