// What progress views are put together from.
import { Lock } from 'lucide';
import type { ComponentChildren } from 'preact';
import { BULL } from '../../../common/dart';
import { clamp } from '../../../common/numbers';
import { NO_FIGURE } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';

export interface Chip {
  label: string | number;
  small?: string | number;
  look?: 'done' | 'bad' | 'gold' | false;
  now?: boolean;
  /** Gold, with a padlock. */
  locked?: boolean;
}

export function ChipGrid({ chips, columns = chips.length }: { chips: readonly Chip[]; columns?: number }) {
  return (
    <ol class={classes('drill-chips', columns <= 7 && chips.length <= 7 && 'tall')} style={{ '--columns': columns }}>
      {chips.map(({ label, small, look, now, locked }, index) => (
        <li key={index} class={classes(locked ? 'gold' : look, now && 'now')} aria-current={now}>
          {locked && <Icon of={Lock} />}
          <b>{label}</b> {small !== undefined && <small>{small}</small>}
        </li>
      ))}
    </ol>
  );
}

export const chipLabel = (segment: number): string | number => (segment === BULL ? 'B' : segment);

/** A chip a round, from the values of the rounds played: done when above 0, else bad; the next is now. */
export function roundChips(
  labels: readonly (string | number)[],
  values: readonly number[],
  write: (value: number | undefined) => Chip['small'] = (value) => value ?? NO_FIGURE,
): Chip[] {
  return labels.map((label, index) => {
    const value = values[index];
    const look = value !== undefined && (value > 0 ? 'done' : 'bad');
    return { label, small: write(value), look, now: index === values.length };
  });
}

export const Bar = ({ share, children }: { share: number; children?: ComponentChildren }) => (
  <div class="drill-bar">
    <i style={{ width: `${clamp(share, 0, 1) * 100}%` }} />
    {children}
  </div>
);

export const Tip = ({ children }: { children: ComponentChildren }) => <p class="drill-tip">{children}</p>;

/** Darts used of a fixed number; `children` go on from "Dart 4 of 30". */
export const DartMeter = ({ used, limit, children }: { used: number; limit: number; children: ComponentChildren }) => (
  <div class="drill-meter">
    <Bar share={used / limit} />
    <Tip>
      Dart <b>{Math.min(limit, used + 1)}</b> of {limit} · {children}
    </Tip>
  </div>
);

/** The parts of a long drill; `now` counts from 1. */
export const Stages = ({ labels, now }: { labels: readonly string[]; now: number }) => (
  <ol class="drill-stages">
    {labels.map((label, index) => (
      <li key={index} class={classes(index < now && 'lit', index + 1 === now && 'now')}>
        {label}
      </li>
    ))}
  </ol>
);
