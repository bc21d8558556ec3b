/*
 * Holds the building blocks that the practice panels and sheets share: a titled panel, a list of
 * figures, a toggle chip, a dialog frame and a table. They keep no state of their own; values and
 * handlers come in as props, and a click goes back out through the handler. Whoever renders a
 * dialog or toggle must therefore change its own state to close or switch it.
 */
import type { ComponentChildren } from 'preact';
import { classes } from '../../../ui/classes';
import { Tool } from '../../../ui/tool';

/** The heading brings its panel into view, which is how a TV remote reaches the panels that have no controls. */
export function Panel({ title, children }: { title: string; children: ComponentChildren }) {
  // Being a real button makes the heading focusable. The nearest setting scrolls as little as
  // possible, and not at all when the section is already fully in view.
  return (
    <section class="pl-panel pr-panel">
      <h2>
        <button
          type="button"
          class="pl-label"
          onClick={({ currentTarget }) => currentTarget.closest('section')?.scrollIntoView({ block: 'nearest' })}
        >
          {title}
        </button>
      </h2>
      {children}
    </section>
  );
}

/**
 * The look may be false so that a caller can write a condition followed by && and a look; Figures
 * turns false into no class.
 */
export type Figure = [label: string, value: string | number, look?: 'gold' | 'warn' | 'words' | false];

/**
 * Labels double as keys, so two figures in one list must not share a label.
 */
export function Figures({ of, class: layout }: { of: readonly Figure[]; class?: string }) {
  return (
    <dl class={classes('pr-figures', layout)}>
      {of.map(([label, value, look]) => (
        <div key={label} class={look || undefined}>
          <dt>{label}</dt>
          <dd>{value}</dd>
        </div>
      ))}
    </dl>
  );
}

export function Toggle({ label, on, onClick }: { label: string; on: boolean; onClick(): void }) {
  return (
    <button type="button" class={classes('pl-chip', on && 'on')} aria-pressed={on} onClick={onClick}>
      {label}
    </button>
  );
}

interface DialogProps {
  title: string;
  kicker?: string;
  lede?: string;
  look?: 'good' | 'bad' | 'gold';
  /** Without it the dialog is a small one, which only its actions put away. */
  close?(): void;
  /**
   * Placed in a footer, which is left out altogether when there are no actions.
   */
  actions?: ComponentChildren;
  children: ComponentChildren;
}

/**
 * The dialog is visible for as long as its parent renders it. close must change whatever the
 * parent reads, since nothing in here hides the dialog.
 */
export function Dialog({ title, kicker, lede, look, close, actions, children }: DialogProps) {
  return (
    <div class="pr-veil">
      <section class={classes('pr-dialog', !close && 'small')} role="dialog" aria-label={title}>
        <header>
          <div>
            {kicker && <p class="pl-kicker">{kicker}</p>}
            <h2 class={look}>{title}</h2>
          </div>
          {close && <Tool label="CLOSE" closes main onClick={close} />}
        </header>
        <div class="pr-dialog-body">
          {lede && <p class="pr-line">{lede}</p>}
          {children}
        </div>
        {actions && <footer>{actions}</footer>}
      </section>
    </div>
  );
}

interface TableProps {
  columns: readonly string[];
  /** The first cell of a row names it. */
  rows: readonly (readonly ComponentChildren[])[];
  /**
   * Shown in one cell across the full width when there are no rows; without it that cell is blank.
   */
  empty?: string;
  /** The first row stands out. */
  ranked?: boolean;
}

/**
 * Column names serve as keys and must differ from each other. Rows and cells are keyed by
 * position, so a reordered table reuses the same elements with new contents.
 */
export function Table({ columns, rows, empty, ranked }: TableProps) {
  return (
    <div class={classes('pr-table', ranked && 'ranked')}>
      <table>
        <thead>
          <tr>
            {columns.map((column) => (
              <th key={column}>{column}</th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((cells, row) => (
            <tr key={row}>
              {cells.map((cell, column) => (
                <td key={column}>{cell}</td>
              ))}
            </tr>
          ))}
          {rows.length === 0 && (
            <tr>
              <td colSpan={columns.length}>{empty}</td>
            </tr>
          )}
        </tbody>
      </table>
    </div>
  );
}
