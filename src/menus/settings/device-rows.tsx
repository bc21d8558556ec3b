// Settings as rows of a card.
import './device-rows.css';
import { ChevronRight } from 'lucide';
import type { ComponentChildren } from 'preact';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import type { DeviceSetting } from './device-settings';

export function Group({ title, children }: { title: string; children: ComponentChildren }) {
  return (
    <section class="s-group" aria-label={title}>
      <h2 class="q-label">{title}</h2>
      <div>{children}</div>
    </section>
  );
}

interface RowProps extends DeviceSetting {
  look?: 'danger';
}

/** A line of a card: a switch, a value to step through, or the way to another screen. */
export function Row({ title, line, on, value, look, press }: RowProps) {
  const words = (
    <span>
      <b>{title}</b>
      {line && <small>{line}</small>}
    </span>
  );
  if (on !== undefined) {
    return (
      <button type="button" class="s-row" role="switch" aria-checked={on} onClick={press}>
        {words}
        <i class="s-switch" />
      </button>
    );
  }
  return (
    <button type="button" class={classes('s-row', look)} onClick={press}>
      {words}
      {value ? <em>{value}</em> : !look && <Icon of={ChevronRight} />}
    </button>
  );
}

/** Without those that the device does not have. */
export const Rows = ({ of }: { of: (DeviceSetting | null)[] }) =>
  of.map((each) => each && <Row key={each.title} {...each} />);
