/*
 * Shows the outcome of a recorded go and offers another or the way back to practice. The game's
 * view words the outcome, while the recorded entry supplies the darts, the time and whether it was
 * a best.
 */
import { Trophy } from 'lucide';
import { clock, grouped } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { SheetButton } from '../../../ui/sheet';
import type { Recorded } from '../record';
import type { DrillState } from '../rules';
import { viewOf } from '../views';
import { Figures } from '../views/figures';

interface EndScreenProps {
  state: DrillState;
  recorded: Recorded;
  again(): void;
  toPractice(): void;
}

/**
 * The old best is shown only when it was not beaten and there was one; a first go without a best
 * shows neither line.
 */
export function EndScreen({ state, recorded: { entry, oldBest }, again, toPractice }: EndScreenProps) {
  const { head, result, line, third, more } = viewOf(state.game).end(state);
  // The best in 'pairs' is a time, so it is written as a clock; other drills have a plain number.
  const writeBest = state.game === 'pairs' ? clock : grouped;
  // 125 seconds become "2m 5s", and 300 become "5m 0s".
  const time = `${Math.floor(entry.secs / 60)}m ${entry.secs % 60}s`;
  return (
    <section class={classes('pl-sheet center drill-end', entry.pb && 'best', !!more && 'long')}>
      <div class="pl-stack">
        <header>
          <p class="pl-kicker">{head}</p>
          <h1 style={{ '--letters': result.length }}>{result}</h1>
          {line && <p class="drill-level-line">{line}</p>}
          {entry.pb && (
            <p class="drill-pill">
              <Icon of={Trophy} /> New personal best!
            </p>
          )}
          {!entry.pb && oldBest !== undefined && <p class="drill-grey">Personal best: {writeBest(oldBest)}</p>}
        </header>
        <Figures class="drill-totals" of={[['DARTS', entry.darts], ['TIME', time], third]} />
        {more}
        <div class="pl-actions">
          <SheetButton label={state.game === 'bullrun' ? 'Go again' : 'Play again'} onClick={again} />
          <SheetButton ghost label="Back to practice" onClick={toPractice} />
        </div>
      </div>
    </section>
  );
}
