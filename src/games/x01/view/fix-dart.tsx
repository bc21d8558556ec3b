/*
 * Shows a dialog that replaces one dart of a visit with the one picked. The ring set by the chips
 * is local state and applies to the twenty number keys; the bull and miss keys carry complete
 * darts and ignore it. Pressing a key hands the index and the new dart to fixDart, while CLOSE
 * just sets fixing to null.
 */
import './fix-dart.css';
import { useState } from 'preact/hooks';
import { BULLSEYE, MISS, OUTER_BULL, shotLabel } from '../../../common/dart';
import { range } from '../../../common/numbers';
import type { Dart } from '../../../contract/dart';
import { Chips } from '../../../ui/chips';
import { fixDart, fixing } from '../controller';

const RINGS = [
  [1, 'SINGLE'],
  [2, 'DOUBLE'],
  [3, 'TREBLE'],
] as const;

export function FixDart({ index, was }: { index: number; was: Dart }) {
  // A multiplier of 0 has no chip in RINGS, so the choice then starts at SINGLE. The argument
  // counts on the first render alone.
  const [multiplier, setMultiplier] = useState(was.multiplier || 1);
  const key = (label: string, dart: Dart) => (
    <button key={label} type="button" onClick={() => fixDart(index, dart)}>
      {label}
    </button>
  );
  return (
    <section class="pl-sheet x01-fix" role="dialog" aria-label="Fix dart">
      <div class="pl-stack">
        <h1>
          Fix dart {index + 1} <small>(was {shotLabel(was)})</small>
        </h1>
        <p class="pl-lede">Pick what was really thrown — the score recalculates.</p>
        <Chips options={RINGS} current={multiplier} set={setMultiplier} />
        <div class="x01-keys">
          {range(1, 20).map((segment) =>
            key(String(segment), { segment, multiplier, ...(multiplier === 1 && { ring: 'inner' }) }),
          )}
        </div>
        <div class="x01-keys words">
          {key('25', OUTER_BULL)}
          {key('BULL', BULLSEYE)}
          {key('MISS / 0', MISS)}
          <button type="button" class="close" data-main data-close onClick={() => (fixing.value = null)}>
            CLOSE
          </button>
        </div>
      </div>
    </section>
  );
}
