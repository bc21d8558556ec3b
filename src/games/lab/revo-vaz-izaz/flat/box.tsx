/*
 * Draws the cake box from the shown view: trays already in it, trays on their way, and the lid,
 * burst and stars around them. Both sets of trays share one spacing, worked out once a render, so
 * the stack closes up as it grows. Paint order does the layering: a tray's back rows come first,
 * its front row covers them, and the box front and lid follow the trays. The outer group is keyed
 * by the order, so a new order starts with new elements.
 */
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { bunRows, type ShownStall } from '../view';

/** Between two trays, while there is room; then what the whole stack may take. */
const TRAY = 27;
/**
 * Shared out among the gaps between trays, not among the trays: five trays have four gaps of 22.
 */
const STACK = 88;
/**
 * Radii run 20, 29, 38, 47 and start again; --n hands each puff its number for the styles.
 */
const BURST = range(0, 23).map((puff) => <circle key={puff} r={20 + (puff % 4) * 9} style={{ '--n': puff }} />);
const STARS = range(0, 7).map((star) => (
  <path key={star} style={{ '--n': star }} d="M0-13L4-4 13 0 4 4 0 13-4 4-13 0-4-4z" />
));

/** Its rows of buns, one behind the other, beside what they are called. */
const Tray = ({ label }: { label: string }) => (
  <g>
    {bunRows(label)
      .map((buns, row) => (
        <g key={row}>
          {range(0, buns - 1).map((bun) => (
            <g key={bun} transform={`translate(${21 * (bun - (buns - 1) / 2) + 23} ${-14 - 5 * row}) scale(1.12)`}>
              <ellipse rx="10.5" ry="8" fill="#e2a04e" />
              <path fill="#ff9cc2" d="M-10-2q1-10 10-10t10 10q-3 4-6 1-4 4-6 0-3 3-8-1z" />
              <circle cy="-12" r="2.6" fill="#e0141e" />
            </g>
          ))}
        </g>
      ))
      .reverse()}
    <rect x="-74" y="-9" width="148" height="10" rx="4" fill="#a86c3a" />
    <rect
      x="-78"
      y="-23"
      width="42"
      height="24"
      rx="7"
      fill="#fffaf0"
      stroke={label === '★' ? '#ff4f8b' : '#d8383e'}
      stroke-width="2.5"
    />
    <text x="-57" y="-3" fill={label === '★' ? '#ff4f8b' : '#6b3b22'}>
      {label}
    </text>
  </g>
);

/** The cake box on the counter, whose top is the origin's height, with its trays and those on their way. */
export function Box({ view }: { view: ShownStall }) {
  const { trays, bustle, done } = view;
  // Undefined while nothing is going on, and then none of the kind classes apply.
  const kind = bustle?.kind;
  const coming = bustle?.trays ?? [];
  // Trays that are too many don't count, so those already in keep their places while the others
  // are turned away.
  const count = trays.length + (kind === 'too' ? 0 : coming.length);
  // Up to four trays keep the full 27, as 88 / 3 is more; a fifth brings it down to 22. The inner
  // max avoids dividing by 0 for a single tray.
  const gap = Math.min(TRAY, STACK / Math.max(1, count - 1));
  // Negative is up in SVG: the lowest tray sits at -32, the third at -86 with the full gap.
  // Refused trays all get the place just above the stack.
  const heightOf = (place: number) => ({ '--up': `${-32 - place * gap}px` });
  return (
    <g class={classes('ll-box', done && 'served', kind === 'too' && 'full')} key={view.order?.key}>
      <path fill="#e9d9cf" d="M-92-50h184l8 50h-200z" />
      {trays.map((label, place) => (
        <g
          key={place}
          class={classes('tray', kind === 'clear' && 'back')}
          style={{ ...heightOf(place), '--n': trays.length - place }}
        >
          <Tray label={label} />
        </g>
      ))}
      {coming.map((label, place) => (
        <g
          key={`${bustle?.id} ${place}`}
          class={`tray ${kind}`}
          style={{ ...heightOf(kind === 'too' ? trays.length : trays.length + place), '--n': place }}
        >
          <Tray label={label} />
        </g>
      ))}
      <path fill="#fffaf3" d="M-100-34h200l-6 34H-94z" />
      <path fill="#ff9cc4" d="M-100-34h200l-1 7H-99z" />
      <g class="lid">
        <path fill="#fff6ee" d="M-104-124h208v94h-208z" />
        <path stroke="#ff9cc4" stroke-width="13" d="M-84-124v94M-58-124v94M-32-124v94M32-124v94M58-124v94M84-124v94" />
        <path fill="#ff4f8b" d="M-12-124h24v124h-24z" />
        <path
          fill="#ff4f8b"
          d="M0-124q-44-40-54-12 2 22 54 12 52 10 54-12-10-28-54 12z"
          stroke="#d22f6b"
          stroke-width="3"
        />
        <circle cy="-126" r="10" fill="#ff7fab" />
      </g>
      {kind === 'special' && <g class="burst">{BURST}</g>}
      {done && <g class="stars">{STARS}</g>}
    </g>
  );
}
