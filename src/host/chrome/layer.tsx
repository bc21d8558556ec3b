import type { ComponentChildren } from 'preact';

interface LayerProps {
  id: string;
  label: string;
  close(): void;
  children: ComponentChildren;
}

/** A card over a dimmed window. A tap beside the card closes it, and so does the remote's Back. */
export function Layer({ id, label, close, children }: LayerProps) {
  return (
    <div id={id} class="ch-layer" data-close onClick={(event) => event.target === event.currentTarget && close()}>
      <div class="ch-card" role="dialog" aria-modal="true" aria-label={label}>
        {children}
      </div>
    </div>
  );
}
