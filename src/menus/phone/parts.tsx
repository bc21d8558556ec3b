// Small pieces that several screens share.
import { ChevronLeft } from 'lucide';
import type { ComponentChildren } from 'preact';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { longChoices } from '../long-choices';
import { back } from './navigation';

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

/** A switch of equal parts, one of them lit. */
export function Segments<Value>(props: {
  label?: string;
  options: readonly (readonly [value: Value, text: string])[];
  current: Value;
  set(value: Value): void;
}) {
  return (
    <fieldset class={classes('p-segments', longChoices(props.options) && 'long')} aria-label={props.label}>
      {props.options.map(([value, text]) => (
        <button key={text} type="button" aria-pressed={value === props.current} onClick={() => props.set(value)}>
          {text}
        </button>
      ))}
    </fieldset>
  );
}
