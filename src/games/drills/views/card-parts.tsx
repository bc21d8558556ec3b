// What target cards are put together from.
import { createContext } from 'preact';
import { useContext, useEffect, useState } from 'preact/hooks';
import type { Bed, Radii } from '../../../common/board';
import { checkout, dartOf } from '../../../common/checkout';
import { BULL, VISIT_DARTS } from '../../../common/dart';
import { range, sum } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Dartboard } from '../../../ui/dartboard';
import { Instant } from '../../../ui/trailing';
import { dartCount } from './view';

/** A board whose bull is large enough to hold the figure. */
const DIAL: Radii = { bull: 121, outerBull: 134, innerSingle: 146, treble: 157, outerSingle: 174, double: 186 };
const DIAL_RIM = 216;
const ARC_RADIUS = (DIAL.bull + DIAL.outerBull) / 2;
const CLOCK_REDRAW_MS = 250;

/** A number to throw at: one ring of it, or without a multiplier all of them. */
interface Target {
  segment: number;
  multiplier?: number;
}

function bedFill(bed: Bed, target: Target | undefined): string {
  const lit = bed.segment === target?.segment && (target.multiplier ?? bed.multiplier) === bed.multiplier;
  if (bed.segment === BULL) return `var(--dial-${bed.dark ? 'bull' : 'outer'}${lit ? '-lit' : ''})`;
  if (lit) return bed.multiplier > 1 ? 'var(--pl-accent)' : 'rgb(var(--pl-accent-rgb) / 0.62)';
  if (bed.segment === target?.segment) return 'rgb(var(--pl-accent-rgb) / 0.2)';
  return `var(--dial-${bed.multiplier > 1 ? 'ring' : 'bed'}-${bed.dark ? 'dark' : 'light'})`;
}

/** A point or a comma takes about a third of a digit's room. */
const widthInLetters = (text: string): number => sum([...text].map((sign) => ('.,'.includes(sign) ? 0.35 : 1)));

export const LiveScore = createContext<number | undefined>(undefined);

function BigFigure({ figure }: { figure: string | number }) {
  return (
    <strong key={figure} style={{ '--letters': widthInLetters(String(figure)) }}>
      <Instant>{useContext(LiveScore) ?? figure}</Instant>
    </strong>
  );
}

interface DialProps {
  kicker: string;
  figure: string | number;
  target?: Target;
  /** The share of the way round, drawn as a ring about the figure. */
  arc?: number;
  /** The kicker is short enough to stand inside the ring. */
  inside?: boolean;
}

/** The card's big figure, in the middle of a board on which the target is lit. */
export function Dial({ kicker, figure, target, arc, inside }: DialProps) {
  const heading = <p class="pl-kicker">{kicker}</p>;
  return (
    <>
      {!inside && heading}
      <div class={classes('drill-dial', inside && 'ringed')}>
        <Dartboard radii={DIAL} rim={DIAL_RIM} wire="#0a0c0b" fill={(bed) => bedFill(bed, target)}>
          {arc !== undefined && <circle class="arc" r={ARC_RADIUS} pathLength={1} stroke-dasharray={`${arc} 1`} />}
        </Dartboard>
        <div class="drill-big">
          {inside && heading}
          <BigFigure figure={figure} />
        </div>
      </div>
    </>
  );
}

export const GoldPill = ({ label, value }: { label: string; value: string | number }) => (
  <p class="drill-pill">
    <small>{label}</small> <b>{value}</b>
  </p>
);

const route = (rem: number, darts: number): string[] | null => checkout(rem, Math.min(darts, VISIT_DARTS), true);

/** The first dart of the finishing route. */
export function routeTarget(rem: number, darts: number): Target | undefined {
  const first = route(rem, darts)?.[0];
  return first ? dartOf(first) : undefined;
}

export function Route({ rem, darts, advice = '' }: { rem: number; darts: number; advice?: string }) {
  const labels = route(rem, darts);
  if (labels) return <GoldPill label="TRY" value={labels.join(' · ')} />;
  return <p class="drill-no-route">{`No finish with ${dartCount(darts)}${advice}`}</p>;
}

export const Pips = ({ lit, of }: { lit: number; of: number }) => (
  <span class="drill-pips" role="img" aria-label={`${lit} of ${of}`}>
    {range(1, of).map((pip) => (
      <i key={pip} class={classes(pip <= lit && 'lit')} />
    ))}
  </span>
);

export const DartsLeft = ({ count, of }: { count: number; of?: number }) => (
  <p class="pl-label drill-left">{`${dartCount(count).toUpperCase()} LEFT${of ? ` OF ${of}` : ''}`}</p>
);

export const RingValues = () => (
  <p>
    Single <em>1</em>, double <em>2</em>, treble <em>3</em>.
  </p>
);

/** The time now; the component draws again often enough for a clock's seconds. */
export function useNow(): number {
  const [, redraw] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => redraw(Date.now()), CLOCK_REDRAW_MS);
    return () => clearInterval(timer);
  }, []);
  return Date.now();
}
