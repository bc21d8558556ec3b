// Small pieces that several screens share.
import { ChevronLeft, ChevronRight } from 'lucide';
import type { ComponentChildren } from 'preact';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { back } from './navigation';

export function Wordmark() {
  return (
    <span class="p-wordmark">
      <b>PLIX</b>
      <small>GAMES</small>
    </span>
  );
}

export const BackButton = () => (
  <button type="button" class="pl-round p-back" aria-label="Back" data-close onClick={back}>
    <Icon of={ChevronLeft} />
  </button>
);

/** A screen that is reached from another and has no tab bar. */
export function SubPage({ title, children }: { title: string; children: ComponentChildren }) {
  return (
    <div class="p-scroll p-sub">
      <header>
        <BackButton />
        <h1>{title}</h1>
      </header>
      {children}
    </div>
  );
}

export function Group({ title, children }: { title: string; children: ComponentChildren }) {
  return (
    <section class="p-group" aria-label={title}>
      <h2 class="q-label">{title}</h2>
      <div class="p-card">{children}</div>
    </section>
  );
}

interface RowProps {
  title: string;
  line?: ComponentChildren;
  /** A switch's state. */
  on?: boolean;
  /** On the right; a row that leads somewhere has an arrow there by itself. */
  value?: string;
  look?: 'danger';
  press(): void;
}

/** A line of a card: a switch, a value to step through, or the way to another screen. */
export function Row({ title, line, on, value, look, press }: RowProps) {
  const words = (
    <span>
      <b>{title}</b>
      {line && <small>{line}</small>}
    </span>
  );
  if (on !== undefined) {
    return (
      <button type="button" class="p-row" role="switch" aria-checked={on} onClick={press}>
        {words}
        <i class="p-switch" />
      </button>
    );
  }
  return (
    <button type="button" class={classes('p-row', look)} onClick={press}>
      {words}
      {value ? <em>{value}</em> : !look && <Icon of={ChevronRight} />}
    </button>
  );
}

/** A switch of equal parts, one of them lit. */
export function Segments<Value>(props: {
  label?: string;
  options: readonly (readonly [value: Value, text: string])[];
  current: Value;
  set(value: Value): void;
}) {
  return (
    <fieldset class="p-segments" aria-label={props.label}>
      {props.options.map(([value, text]) => (
        <button key={text} type="button" aria-pressed={value === props.current} onClick={() => props.set(value)}>
          {text}
        </button>
      ))}
    </fieldset>
  );
}
