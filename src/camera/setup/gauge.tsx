/*
 * Shows how near each measure is to good, as a row of rings with a number and a note. Gauges reads
 * the gauges signal and so follows it, handing each entry to Gauge, which keeps nothing itself.
 */
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import type { Gauge as Reading } from './advice';
import { ICONS } from './icons';
import { gauges } from './shown';

/**
 * With pathLength 100, a value of 64 fills 64% of the ring; the gap of 101 is longer than the
 * circle, so no second dash begins.
 */
function Gauge({ of }: { of: Reading }) {
  const { label, value, ok, note, dir, off } = of;
  const spoken = `${label.toLowerCase()} ${off ? 'unknown' : `${value} percent`}, ${note}`;
  return (
    <div class={classes('pls-gauge', ok && 'ok', off && 'off')} role="img" aria-label={spoken}>
      <p class="label">{label}</p>
      <div class="ring">
        <svg viewBox="0 0 100 100" aria-hidden="true">
          <circle cx="50" cy="50" r="43" />
          <circle class="value" cx="50" cy="50" r="43" pathLength="100" stroke-dasharray={`${off ? 0 : value} 101`} />
        </svg>
        <b>{off ? '–' : value}</b>
        {!off && <small>%</small>}
      </div>
      <p class="note">
        <Icon of={ICONS[dir]} />
        <span>{note}</span>
      </p>
    </div>
  );
}

/** "pills" leave the room to the large diagram. */
export const Gauges = ({ pills }: { pills?: boolean }) => (
  <div class={classes('pls-gauges', pills && 'pills')}>
    {gauges.value.map((gauge) => (
      <Gauge key={gauge.k} of={gauge} />
    ))}
  </div>
);
