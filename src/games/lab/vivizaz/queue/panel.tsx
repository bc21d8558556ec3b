/*
 * Shows the front of the queue during a duel, with a button that opens the full sheet over it.
 * Whether the sheet is open is the panel's own state.
 */
import { useState } from 'preact/hooks';
import { QUEUE_MAX } from '../logic';
import type { SheetProps } from './sheet';
import { QueueSheet } from './sheet';

/** Who waits, beside a duel. */
export function QueuePanel({ state, ctx }: SheetProps) {
  const [open, setOpen] = useState(false);
  const { queue } = state;
  const full = queue.length >= QUEUE_MAX;
  // Read at each render. With seven waiting, a height of 400 shows three names and "+4 more", and
  // a height of 800 shows five and "+2 more".
  const shown = innerHeight > 500 ? 5 : 3;
  return (
    <div class="al-queue lk-said">
      <small>
        QUEUE {queue.length}/{QUEUE_MAX}
      </small>
      <ol>
        {queue.slice(0, shown).map((name, place) => (
          <li key={name}>
            <i>{place + 1}</i>
            <b>{name}</b>
          </li>
        ))}
      </ol>
      {queue.length > shown && <em class="more">+{queue.length - shown} more</em>}
      {!queue.length && <em>Nobody waiting</em>}
      <button type="button" class="pl-tool" onClick={() => setOpen(true)}>
        {full ? 'QUEUE FULL' : '+ JOIN'}
      </button>
      {open && <QueueSheet state={state} ctx={ctx} close={() => setOpen(false)} />}
    </div>
  );
}
