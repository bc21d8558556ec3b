/*
 * Draws the whole 2D screen from the state and the view, keeping nothing of its own. `shots` in
 * the view is the switch: while it is set, the board, the neon sign and the plates tell of a
 * shoot-off, otherwise of the Target, the start and the Charges. A side's index does for its key,
 * its colour and its place in the view's locks, Charges, points and shots.
 */
import { hyphenated } from '../../../../common/names';
import { counted } from '../../../../common/wording';
import { classes } from '../../../../ui/classes';
import { Trailing } from '../../../../ui/trailing';
import { BoardSVG } from '../../kit/board-svg';
import { Confetti } from '../../kit/confetti';
import { HalvesBoard, Reminder } from '../board';
import type { RozoViState } from '../state';
import { bestShot, colorOf, type RozoViView, shotNote } from '../view';
import { Robot } from './robot';
import { Scenery } from './scenery';

/**
 * The arrow shows which way the Charge has to move: 12 against a Target of 30 gives "gap 18 ↑",
 * and 35 gives "gap 5 ↓".
 */
function hint(charge: number, target: number): string {
  if (charge === target) return 'bang on';
  return `gap ${Math.abs(target - charge)} ${charge < target ? '↑' : '↓'}`;
}

/**
 * A side whose entry in `shots` is undefined is marked out, so one that still waits for its dart
 * needs some other value there. The neon sign is keyed by round, which mounts it anew when a round
 * begins.
 */
export function FlatView({ state, view }: { state: RozoViState; view: RozoViView }) {
  const { sides, opts, round, target, start, curSide: up } = state;
  const { locked, charges, pts, open, winners, shots } = view;
  // LOCKED goes before the hint. With the hint option off this is false, and the plate then drops
  // both the words and the dot in front of the points.
  const status = (side: number) => {
    if (shots) return shotNote(view, side).toUpperCase();
    return locked[side] ? 'LOCKED' : opts.hint && hint(charges[side] ?? 0, target);
  };
  return (
    <div class="lk-between rv-flat">
      <Scenery />
      <Trailing>
        <div class="rv-plan">
          {shots ? <BoardSVG /> : <HalvesBoard big />}
          {!shots && <Reminder bullHelp={opts.bull} />}
        </div>
        <div class="rv-signs-row">
          {!shots && (
            <div class="rv-chalk">
              <small>START</small>
              <b>{start}</b>
            </div>
          )}
          <div key={round} class="rv-neon">
            <small>{shots ? 'BEST DART' : 'TARGET'}</small>
            <b>{shots ? bestShot(view) : target}</b>
          </div>
        </div>
        <div class={classes('rv-row', `of-${sides.length}`)}>
          {sides.map(({ name }, side) => (
            <div
              key={side}
              class={classes('rv-side', open && up === side && 'up', shots?.[side] === undefined && shots && 'out')}
              style={{ '--tint': colorOf(side) }}
            >
              <Robot state={state} view={view} side={side} />
              <p>
                <b>{hyphenated(name)}</b>
                <span>
                  {status(side) && (
                    <>
                      <em>{status(side)}</em>
                      <i> · </i>
                    </>
                  )}
                  {counted(pts[side] ?? 0, 'pt')}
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
