import type { ComponentChildren } from 'preact';

/** One sheet of the picture: 1600 units wide, with the origin on the middle of the deck. It may draw past its edges. */
export function Layer({ look, children }: { look: string; children: ComponentChildren }) {
  return (
    <svg class={look} viewBox="-800 -500 1600 500" aria-hidden="true">
      {children}
    </svg>
  );
}
