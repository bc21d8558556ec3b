// What need not change in a dart's own frame follows in the next, so that a slow device shows the score at once.
import type { ComponentChildren } from 'preact';
import { useEffect, useState } from 'preact/hooks';

/** The value as it was when the screen was last painted. An object made anew by the caller would redraw it for ever. */
export function useTrailing<Value>(value: Value): Value {
  const [painted, follow] = useState(value);
  useEffect(() => follow(value), [value]);
  return painted;
}

/** Not for a button that holds on to the game's state: a quick press would act on the one before. */
export const Trailing = ({ children }: { children: ComponentChildren }): ComponentChildren => useTrailing(children);

/** Shows a new value at once, and starts its style sheet's animation afresh a frame later. */
export const Score = ({ value }: { value?: number }) => <strong key={useTrailing(value)}>{value}</strong>;
