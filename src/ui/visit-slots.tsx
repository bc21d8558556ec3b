import { useEffect, useState } from 'preact/hooks';
import { VISIT_DARTS } from '../common/dart';
import { range } from '../common/numbers';
import { classes } from './classes';
import { Instant, useTrailing } from './trailing';

export const LINGER_MS = 1500;

/**
 * The rules empty a visit with its last dart, but the player wants to see what that dart was read as: whether the last
 * visit still shows. `thrown` counts the game's darts.
 */
export function useLingering(thrown: number, visit: readonly unknown[]): boolean {
  const [seen, setSeen] = useState(thrown);
  useEffect(() => {
    // An undo shows at once what it has brought back.
    const timer = setTimeout(() => setSeen(thrown), thrown > seen ? LINGER_MS : 0);
    return () => clearTimeout(timer);
  }, [thrown]);
  return visit.length === 0 && thrown > seen;
}

export interface Slot {
  label: string;
  look?: 'hit' | 'miss';
  /** In place of the look's own. */
  color?: string;
  /** A second, small line. */
  note?: string;
  /** Makes the slot a button. */
  tap?: { tip: string; action(): void };
}

interface SlotsProps {
  darts: readonly Slot[];
  places?: number;
  /** No further dart is asked for, though there are places left. */
  ended?: boolean;
}

/** The darts of the visit so far, with dashed places for those to come. A place's look follows its label by a frame. */
export function VisitSlots({ darts, places = VISIT_DARTS, ended }: SlotsProps) {
  const painted = useTrailing(darts);
  return (
    <div class="pl-slots">
      {range(0, places - 1).map((index) => {
        const landed = painted[index];
        const next = !ended && index === painted.length;
        const look = classes('pl-slot', landed ? landed.look : 'empty', next && 'next');
        const style = landed?.color && { background: landed.color, color: 'var(--pl-ink)' };
        const label = (
          <>
            <Instant>{darts[index]?.label ?? (next ? '•' : (landed?.label ?? ''))}</Instant>
            {landed?.note && <small>{landed.note}</small>}
          </>
        );
        return landed?.tap ? (
          <button
            key={index}
            type="button"
            class={look}
            style={style}
            title={landed.tap.tip}
            onClick={darts[index]?.tap?.action}
          >
            {label}
          </button>
        ) : (
          <span key={index} class={look} style={style}>
            {label}
          </span>
        );
      })}
    </div>
  );
}
