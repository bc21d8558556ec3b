import './notice.css';
import { type IconNode, X } from 'lucide';
import type { ComponentChildren } from 'preact';
import { classes } from '../ui/classes';
import { Icon } from '../ui/icon';

interface NoticeProps {
  id: string;
  icon: IconNode;
  look?: 'warning' | 'failed';
  title: string;
  /** Left out where there is no room. */
  line?: string;
  button?: { label: string; press(): void };
  /** Where there is room, it can be sent away. */
  close?(): void;
}

/** A word to the thrower that stays until it is dealt with. */
export function Notice({ id, icon, look, title, line, button, close }: NoticeProps) {
  return (
    <div id={id} class={classes('g-notice', look)} role="status">
      <Icon of={icon} />
      <p>
        <b>{title}</b>
        {line && <span>{line}</span>}
      </p>
      {button && (
        <button type="button" onClick={button.press}>
          {button.label}
        </button>
      )}
      {close && (
        <button type="button" class="close" aria-label="Dismiss" data-close onClick={close}>
          <Icon of={X} />
        </button>
      )}
    </div>
  );
}

/**
 * The one place for notices, and one at a time. No game has anything there: it is the rail, the game bar's title or
 * the title of a drill.
 */
export const NoticePlace = ({ in: place, children }: { in: 'rail' | 'bar' | 'drill'; children: ComponentChildren }) => (
  <div class={classes('g-notices', place)}>{children}</div>
);
