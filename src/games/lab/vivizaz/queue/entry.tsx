/*
 * Renders the queue card: the waiting names with a button to remove each, chips for people already
 * known tonight, and a form for typing a name. Chips and form both end in join, which asks
 * joinError and then either shows the refusal or sends a join action through ctx. The typed text
 * is a signal of the module and so outlasts the card, while the refusal belongs to one card and
 * goes with it.
 */
import { signal } from '@preact/signals';
import { useState } from 'preact/hooks';
import { joinError, QUEUE_MAX } from '../logic';
import { cleaned, NAME_MAX, same } from '../names';
import type { VivizazState } from '../state';
import type { SheetProps } from './sheet';

/** The duel may end, and its sheet with it, while somebody types. */
const typed = signal('');

/** Everybody who has played tonight and isn't waiting or Champion, so that nobody types a name twice. */
function regulars(state: VivizazState): string[] {
  // Names from the figures come before the players' aliases, and of names that are the same the
  // first spelling stays.
  const known = [...state.stats.map(({ name }) => name), ...state.players.map(({ alias }) => alias)];
  // Both names of a running duel are left out, since one of them may be a Challenger who is no
  // longer in the queue.
  const playing = state.duel?.names ?? [];
  return known.filter(
    (name, at) =>
      known.findIndex((other) => same(other, name)) === at &&
      !playing.some((other) => same(other, name)) &&
      !joinError(state, name),
  );
}

function Waiting({ state, ctx }: SheetProps) {
  const { queue } = state;
  if (!queue.length) return <p class="al-nobody">Nobody in the queue yet</p>;
  return (
    <ol class="al-names">
      {queue.map((name, place) => (
        <li key={name}>
          <i>{place + 1}</i>
          <b>{name}</b>
          <button type="button" aria-label={`Remove ${name}`} onClick={() => ctx.act({ type: 'remove', name })}>
            ×
          </button>
        </li>
      ))}
    </ol>
  );
}

/** The queue, and the way into it. */
export function QueueCard({ state, ctx }: SheetProps) {
  const [reason, setReason] = useState('');
  const full = state.queue.length >= QUEUE_MAX;
  // A refusal buzzes and leaves the text in the field, so that it can be corrected; a name that
  // gets through empties it.
  const join = (name: string) => {
    const refusal = joinError(ctx.called ?? state, name);
    setReason(refusal ?? '');
    if (refusal) {
      ctx.sfx('buzz');
      return;
    }
    typed.value = '';
    ctx.act({ type: 'join', name: cleaned(name) });
  };
  return (
    <section class="al-card al-entry">
      <h2>
        THE QUEUE <span>{full ? 'QUEUE FULL' : `${state.queue.length}/${QUEUE_MAX}`}</span>
      </h2>
      <Waiting state={state} ctx={ctx} />
      <div class="al-regulars">
        {regulars(state).map((name) => (
          <button key={name} type="button" class="pl-chip" onClick={() => join(name)}>
            + {name}
          </button>
        ))}
      </div>
      <form
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and load the page anew.
          event.preventDefault();
          join(typed.value);
        }}
      >
        <label class="pl-name">
          <input
            value={typed.value}
            maxLength={NAME_MAX}
            disabled={full}
            placeholder={full ? `Queue full (${QUEUE_MAX})` : `Name (up to ${NAME_MAX} letters)`}
            aria-label="Name"
            autocomplete="off"
            autocapitalize="words"
            onInput={(event) => {
              typed.value = event.currentTarget.value;
              setReason('');
            }}
          />
        </label>
        <button type="submit" class="pl-btn" disabled={full}>
          JOIN
        </button>
      </form>
      <p class="al-reason" role="status">
        {reason}
      </p>
    </section>
  );
}
