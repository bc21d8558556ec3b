// What the venue's screens share.
import './venue.css';
import type { ComponentChildren } from 'preact';
import { setting } from '../../../common/settings';
import { classes } from '../../../ui/classes';
import { VENUE } from './content';

const HEX = /^#([0-9a-f]{2})([0-9a-f]{2})([0-9a-f]{2})$/i;
const BRASS = '#c59d5f';

/** The venue's own colour, as "#" and six hex digits. */
export function venueAccent(): string {
  const colour = setting('PLIX_VENUE_ACCENT') ?? BRASS;
  return HEX.test(colour) ? colour : BRASS;
}

const channels = (colour: string): string =>
  (HEX.exec(colour) ?? [])
    .slice(1)
    .map((pair) => Number.parseInt(pair, 16))
    .join(' ');

/** Its texts name games and the board, so it keeps its taps to itself. `own` is drawn in the venue's colour. */
export const VenuePage = (props: { class?: string; own?: boolean; label: string; children: ComponentChildren }) => (
  <section
    class={classes('m-page q-scroll v-page', props.class)}
    aria-label={props.label}
    style={props.own ? { '--pl-accent': venueAccent(), '--pl-accent-rgb': channels(venueAccent()) } : undefined}
    data-own-taps
  >
    {props.children}
  </section>
);

export const Badge = () => <img class="v-badge" src={VENUE.badge} alt="" />;

/** Of a service that is not offered yet. */
export const SoonButton = ({ children }: { children: ComponentChildren }) => (
  <button type="button" class="pl-btn ghost v-soon" disabled>
    {children}
  </button>
);

export const BookingsSoon = () => <SoonButton>Bookings coming soon</SoonButton>;

/** Label and value, row by row. */
export const Facts = ({ rows }: { rows: readonly (readonly [label: string, value: string])[] }) => (
  <dl class="v-facts">
    {rows.map(([label, value]) => (
      <div key={label}>
        <dt>{label}</dt>
        <dd>{value}</dd>
      </div>
    ))}
  </dl>
);
