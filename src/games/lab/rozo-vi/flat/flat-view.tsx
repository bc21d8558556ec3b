import { hyphenated } from '../../../../common/names';
import { counted, dotted } from '../../../../common/wording';
import { classes } from '../../../../ui/classes';
import { Trailing } from '../../../../ui/trailing';
import { Confetti } from '../../kit/confetti';
import { HalvesBoard, Reminder } from '../board';
import type { RozoViState } from '../state';
import { colorOf, type Shown } from '../view';
import { Robot } from './robot';

function hint(charge: number, target: number): string {
  if (charge === target) return 'bang on';
  return `gap ${Math.abs(target - charge)} ${charge < target ? '↑' : '↓'}`;
}

export function FlatView({ state, view }: { state: RozoViState; view: Shown }) {
  const { sides, opts } = state;
  const { target, start, locked, charges, pts, side: up, open, winners } = view;
  return (
    <div class="rv-flat">
      <Trailing>
        <div class="rv-plan">
          <HalvesBoard big />
          <Reminder bullHelp={opts.bull} />
        </div>
        <div class="rv-signs-row">
          <div key={view.round} class="rv-neon">
            <small>TARGET</small>
            <b>{target}</b>
          </div>
          <div class="rv-chalk">
            <small>START</small>
            <b>{start}</b>
          </div>
        </div>
        <div class={classes('rv-row', `of-${sides.length}`)}>
          {sides.map(({ name }, side) => (
            <div key={side} class={classes('rv-side', open && up === side && 'up')} style={{ '--tint': colorOf(side) }}>
              <Robot view={view} side={side} />
              <p>
                <b>{hyphenated(name)}</b>
                <span>
                  {dotted(
                    locked[side] ? 'LOCKED' : opts.hint && hint(charges[side] ?? 0, target),
                    counted(pts[side] ?? 0, 'pt'),
                  )}
                </span>
              </p>
            </div>
          ))}
        </div>
      </Trailing>
      {winners[0] !== undefined && <Confetti color={colorOf(winners[0])} />}
    </div>
  );
}
