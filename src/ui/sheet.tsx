/*
 * Lays out the screens around a game: a stack of kicker, title, optional lede and the caller's own
 * content, with an optional panel beside it. The smaller components here are parts to put into
 * that stack. They hold no state of their own: names and rows come in through props, and edits and
 * presses go out through callbacks.
 */
import { type ComponentChildren, Fragment } from 'preact';
import { defaultName } from '../common/names';
import { classes } from './classes';
import { Fit } from './fit';
import { selectAll } from './select-all';

interface SheetProps {
  kicker: string;
  title: ComponentChildren;
  lede?: string;
  center?: boolean;
  /** Stands beside the rest, or under it on a narrow screen. */
  aside?: ComponentChildren;
  children: ComponentChildren;
}

/** A game's setup or results screen. */
export function Sheet({ kicker, title, lede, center, aside, children }: SheetProps) {
  return (
    <section class={classes('pl-sheet', center && 'center', !!aside && 'wide')}>
      <div class="pl-stack">
        <p class="pl-kicker">{kicker}</p>
        <h1 class="pl-title">{title}</h1>
        {lede && <p class="pl-lede">{lede}</p>}
        {children}
      </div>
      {aside && <aside class="pl-panel">{aside}</aside>}
    </section>
  );
}

export function Field({ label, children }: { label: string; children: ComponentChildren }) {
  return (
    <div class="pl-field">
      <h2 class="pl-label">{label}</h2>
      {children}
    </div>
  );
}

interface NameFieldsProps {
  names: readonly string[];
  /**
   * Called on every input event with the text as typed, which may be empty.
   */
  rename(seat: number, name: string): void;
  maxLength?: number;
  placeholder?(seat: number): string;
  /** In place of the seat's number. */
  badge?(seat: number): ComponentChildren;
  /** Follows a seat's field. */
  beside?(seat: number): ComponentChildren;
}

/**
 * Seats count from 0, while the badge shows one more: seat 0 is badged 1. Rows are keyed by seat
 * and not by name, because typing changes the name, and a new key would replace the input and lose
 * its focus.
 */
export function NameFields({ names, rename, maxLength = 14, placeholder, badge, beside }: NameFieldsProps) {
  return (
    <div class={classes('pl-names', !!beside && 'paired')}>
      {names.map((name, seat) => (
        <Fragment key={seat}>
          <label class="pl-name">
            {badge?.(seat) ?? <span class="pl-badge">{seat + 1}</span>}
            <input
              value={name}
              maxLength={maxLength}
              placeholder={placeholder?.(seat) ?? defaultName(seat)}
              autocomplete="off"
              onFocus={selectAll}
              onInput={(event) => rename(seat, event.currentTarget.value)}
            />
          </label>
          {beside?.(seat)}
        </Fragment>
      ))}
    </div>
  );
}

interface SheetButtonProps {
  id?: string;
  label: string;
  /** The small line under the label. */
  note?: string;
  ghost?: boolean;
  /** The remote's Back presses it. */
  closes?: boolean;
  onClick(): void;
}

/**
 * A button that isn't a ghost is marked as a main one. For a ghost the mark becomes undefined and
 * not false, since Preact leaves out an undefined attribute but writes a false `data-` one as
 * text.
 */
export function SheetButton({ id, label, note, ghost, closes, onClick }: SheetButtonProps) {
  return (
    <button
      id={id}
      type="button"
      class={classes('pl-btn', ghost && 'ghost')}
      data-main={!ghost || undefined}
      data-close={closes}
      onClick={onClick}
    >
      {label}
      {note && <small>{note}</small>}
    </button>
  );
}

export interface ResultRow {
  /**
   * Shown in the badge only. Which row stands out depends on its position, not on this.
   */
  placed: number;
  name: string;
  /** One figure, or one for each column. */
  text: string | readonly string[];
}

interface ResultsProps<Row> {
  /** Best first. */
  rows: readonly Row[];
  /** The first row does not stand out. */
  draw?: boolean;
  /** In place of the row's place. */
  badge?(row: Row): ComponentChildren;
}

/**
 * Does no sorting, so the caller must put the winner at index 0. Wrapping `text` in an array and
 * flattening it once gives a list in both cases: '301' becomes one column, and ['3', '41'] stays
 * two.
 */
export function Results<Row extends ResultRow>({ rows, draw, badge }: ResultsProps<Row>) {
  return (
    <ol class="pl-results">
      {rows.map((row, index) => (
        <li key={index} class={classes('pl-result', index === 0 && !draw && 'first')}>
          {badge?.(row) ?? <span class="pl-badge">{row.placed}</span>}
          <Fit>{row.name}</Fit>
          {[row.text].flat().map((text, column) => (
            <span key={column}>{text}</span>
          ))}
        </li>
      ))}
    </ol>
  );
}
