import './online.css';
import { X } from 'lucide';
import type { ComponentChildren } from 'preact';
import { useEffect, useState } from 'preact/hooks';
import { initials } from '../../common/names';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';

/** How much of the page the on-screen keyboard hides where the page doesn't shrink for it. */
function useKeyboardPx(): number {
  const [hidden, setHidden] = useState(0);
  useEffect(() => {
    const view = window.visualViewport;
    if (!view) return;
    const measure = () => setHidden(Math.max(0, innerHeight - view.height - view.offsetTop));
    measure();
    view.addEventListener('resize', measure);
    return () => view.removeEventListener('resize', measure);
  }, []);
  return hidden;
}

interface LayerProps {
  id: string;
  title: string;
  kicker?: string;
  /** Also what a tap beside the card does. Without it the card stays until it is answered. */
  close?(): void;
  children: ComponentChildren;
}

/** A card at the bottom of a dimmed screen, over everything else. */
export function Layer({ id, title, kicker, close, children }: LayerProps) {
  return (
    <div
      id={id}
      class="onl-layer"
      style={{ paddingBottom: `${useKeyboardPx()}px` }}
      onClick={(event) => event.target === event.currentTarget && close?.()}
    >
      <section class="onl-card q-scroll" role="dialog" aria-modal="true" aria-label={title}>
        {close && (
          <button type="button" class="pl-round onl-close" aria-label="Close" data-close onClick={close}>
            <Icon of={X} />
          </button>
        )}
        {kicker && <p class="onl-label gold">{kicker}</p>}
        <h2>{title}</h2>
        {children}
      </section>
    </div>
  );
}

interface BadgeProps {
  name: string;
  tone?: 'gold' | 'green';
  waiting?: boolean;
}

export function Badge({ name, tone, waiting }: BadgeProps) {
  return (
    <span class={classes('onl-badge', tone, waiting && 'waiting')} aria-hidden="true">
      {initials(name)}
    </span>
  );
}

/** Two players and the line between them, which moves while one waits for the other. */
export function Between({ me, peer, there }: { me: string; peer: string; there: boolean }) {
  return (
    <div class="onl-between" aria-hidden="true">
      <Badge name={me} tone="gold" />
      <i class={classes(there && 'there')} />
      <Badge name={peer} tone={there ? 'green' : undefined} waiting={!there} />
    </div>
  );
}
