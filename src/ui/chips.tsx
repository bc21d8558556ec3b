/*
 * Draws a row of buttons and lights the one whose value is strictly equal to `current`. It keeps
 * no choice itself: a press only calls `set`, and the caller must pass the new value back.
 */
import { classes } from './classes';

interface ChipsProps<Value> {
  options: readonly (readonly [value: Value, text: string])[];
  current: Value;
  set(value: Value): void;
  /** The round look, for small numbers. */
  numeric?: boolean;
}

export function Chips<Value>({ options, current, set, numeric }: ChipsProps<Value>) {
  return (
    <div class="pl-chips">
      {options.map(([value, text]) => (
        <button
          key={String(value)}
          type="button"
          class={classes('pl-chip', numeric && 'num', value === current && 'on')}
          aria-pressed={value === current}
          onClick={() => set(value)}
        >
          {text}
        </button>
      ))}
    </div>
  );
}
