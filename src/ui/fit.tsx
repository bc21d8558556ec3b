import type { ComponentChildren } from 'preact';
import { useEffect, useRef } from 'preact/hooks';

/** A smaller text may be given less room than before, so one measure isn't always enough. */
const MOST_MEASURES = 5;
/** Smaller letters can't be read. */
const LEAST_PX = 7.5;

/** Gives one line of text its style sheet's size, or as much of it as there is room for. */
function fit(line: HTMLElement): void {
  const { style } = line;
  style.fontSize = '';
  // An ellipsis would take whole letters for the part of a pixel that no measure tells.
  style.textOverflow = 'clip';
  for (let measure = 0; measure < MOST_MEASURES && line.scrollWidth > line.clientWidth; measure++) {
    const size = Number.parseFloat(getComputedStyle(line).fontSize);
    const fitting = (size * line.clientWidth) / line.scrollWidth;
    style.fontSize = `${Math.max(fitting, Math.min(size, LEAST_PX))}px`;
    if (fitting < LEAST_PX) style.textOverflow = 'ellipsis';
  }
}

/** A line that shrinks until it fits its box, as long as it can be read. Not in a dart's own frame, but right after it. */
export function Fit({ id, children }: { id?: string; children: ComponentChildren }) {
  const line = useRef<HTMLElement>(null);
  useEffect(() => {
    const { current } = line;
    if (!current) return;
    const watch = new ResizeObserver(() => fit(current));
    // A box that is as wide as its text doesn't grow with the page.
    for (const part of [document.documentElement, current, ...current.children]) watch.observe(part);
    return () => watch.disconnect();
    // Another text in the same box changes no size that is watched.
  }, [typeof children === 'string' && children]);
  return (
    <b id={id} ref={line} style={{ textOverflow: 'clip' }}>
      {children}
    </b>
  );
}
