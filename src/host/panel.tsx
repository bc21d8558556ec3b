import './panel.css';
import { X } from 'lucide';
import type { ComponentChildren } from 'preact';
import { Icon } from '../ui/icon';

interface PanelProps {
  id: string;
  title: string;
  line?: ComponentChildren;
  close(): void;
  /** Laid over the card, which takes no taps meanwhile. */
  cover?: ComponentChildren;
  children: ComponentChildren;
}

/** A card over the game, closed by its cross or a tap beside it. */
export function Panel({ id, title, line, close, cover, children }: PanelProps) {
  return (
    <div id={id} class="g-panel">
      <div class="g-panel-scrim" onClick={close} />
      <section role="dialog" aria-label={title}>
        <header inert={!!cover}>
          <h2>{title}</h2>
          <button type="button" aria-label="Close" data-close onClick={close}>
            <Icon of={X} />
          </button>
          {line && <p>{line}</p>}
        </header>
        <div class="g-panel-body" inert={!!cover}>
          {children}
        </div>
        {cover}
      </section>
    </div>
  );
}
