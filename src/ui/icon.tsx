import type { IconNode } from 'lucide';
import { h } from 'preact';

/** A line icon from `lucide`, as large as the text around it and in its colour. */
export function Icon({ of }: { of: IconNode }) {
  return (
    <svg class="pl-icon" viewBox="0 0 24 24" aria-hidden="true">
      {of.map(([tag, attributes]) => h(tag, attributes))}
    </svg>
  );
}
