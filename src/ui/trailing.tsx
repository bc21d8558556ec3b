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

/**
 * A line of text that a dart changes at once. It lies over the room that the text last painted takes, so the browser
 * lays out this text alone and not the screen around it. Anything but plain text is drawn as it is.
 */
export function Instant({ children }: { children: ComponentChildren }) {
  const text = typeof children === 'string' || typeof children === 'number' ? String(children) : null;
  const painted = useTrailing(text);
  if (text === null) return children;
  return (
    <data class="pl-instant" value={painted ?? text}>
      <bdi>{text}</bdi>
    </data>
  );
}

/** Shows a new value at once, and starts its style sheet's animation afresh a frame later. */
export const Score = ({ value }: { value?: number }) => (
  <strong key={useTrailing(value)}>
    <Instant>{value}</Instant>
  </strong>
);
