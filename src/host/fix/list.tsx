/*
 * Draws the undo button and the recent visits of the fix panel. Inputs from the `history` signal
 * are narrowed to the replayable ones, grouped into visits and shown as rows of chips. A press on
 * an editable chip hands its input up through `pick`, and the parent then shows the keys for it.
 */
import { Undo2 } from 'lucide';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { isMiss, points, VISIT_DARTS } from '../../common/dart';
import { range, sum } from '../../common/numbers';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { isDoubled, pressMs } from '../taps';
import { toast } from '../toast';
import { editable } from './apply';
import { type FixInput, replayable, type Visit, visitsOf } from './history';
import { history, playerName } from './keeper';
import { undoable, undoDart, undoTarget } from './undo';
import { inputLabel } from './wording';

const VISITS_SHOWN = 8;
const RING_LOOKS = ['miss', 'single', 'double', 'treble'];

type Pick = (input: FixInput) => void;

/**
 * A typed visit has only its total to go by. A dart is worth what the game acknowledged, which can
 * differ from what was sent.
 */
const pointsOf = ({ entry, acks }: FixInput): number => (entry.type === 'visit' ? entry.total : points(acks[0]));

function Chip({ input, pick }: { input: FixInput; pick: Pick }) {
  const [ack] = input.acks;
  const typed = input.entry.type === 'visit';
  // A locked chip still takes presses, so that it can say why it won't change.
  const tap = () => {
    if (editable(input)) pick(input);
    else if (history.value.over) toast('This game has finished');
    else toast('Only the last dart can be changed in this game — Undo to go further back');
  };
  // A miss takes look 0 whatever its multiplier says. A hit uses its multiplier as the index, so a
  // treble gets look 3.
  const look = typed ? 'typed' : RING_LOOKS[isMiss(ack) ? 0 : ack.multiplier];
  return (
    <button type="button" class={classes('qm-key fx-chip', look, !editable(input) && 'locked')} onClick={tap}>
      {typed ? `Typed ${inputLabel(input)}` : inputLabel(input)}
    </button>
  );
}

function VisitRow({ visit, latest, pick }: { visit: Visit; latest: boolean; pick: Pick }) {
  // Only the latest visit, and only while it is open, keeps places for darts still to come. An
  // earlier visit that ended short shows just what was thrown.
  const toCome = latest && !visit.ended ? range(visit.darts + 1, VISIT_DARTS) : [];
  return (
    <li class={classes(latest && 'on')}>
      <div>
        <b>{playerName(visit.seat)}</b>
        {latest && <small class="q-label">LATEST</small>}
      </div>
      {visit.inputs.map((input) => (
        <Chip key={input.id} input={input} pick={pick} />
      ))}
      {toCome.map((place) => (
        <i key={`place-${place}`} />
      ))}
      <span class="fx-total">{sum(visit.inputs.map(pointsOf))}</span>
    </li>
  );
}

/** Undo, then the latest visits with the newest on top. */
export function VisitList({ pick }: { pick: Pick }) {
  const list = useRef<HTMLDivElement>(null);
  const countedMs = useRef(Number.NEGATIVE_INFINITY);
  // The card is centred: with a shorter list, the button would move away from the finger.
  useLayoutEffect(() => {
    // Without a dependency list this runs after every render, so the minimum follows the tallest
    // list so far and never shrinks while the panel stays mounted.
    if (list.current) list.current.style.minHeight = `${list.current.offsetHeight}px`;
  });
  const undo = (event: MouseEvent) => {
    const atMs = pressMs(event);
    if (isDoubled(atMs, countedMs.current)) return;
    // Only a press that counts moves the time on, so ignored presses don't stretch the span in
    // which the next one is ignored.
    countedMs.current = atMs;
    undoDart();
  };
  const inputs = replayable(history.value);
  // The button names what an undo would take off. Where there is no such target it falls back to
  // the last replayable input, and with neither the list gives way to the empty message.
  const last = undoTarget() ?? inputs.at(-1);
  // Cut before turning round: the slice keeps the newest visits, and the reversal puts the latest
  // at place 0, which the rows below rely on.
  const visits = visitsOf(inputs).slice(-VISITS_SHOWN).reverse();
  const idle = !last || history.value.over || !undoable.value;
  return (
    <>
      <button type="button" class="pl-btn fx-undo" data-main disabled={idle} onClick={undo}>
        <Icon of={Undo2} />
        <span>Undo last dart{last && ` · ${playerName(last.acks[0].seat)} ${inputLabel(last)}`}</span>
      </button>
      <div ref={list}>
        {last ? (
          <ol class="g-rows">
            {visits.map((visit, place) => (
              <VisitRow key={visit.inputs[0]?.id} visit={visit} latest={place === 0} pick={pick} />
            ))}
          </ol>
        ) : (
          <p class="fx-none">No darts to fix yet.</p>
        )}
      </div>
    </>
  );
}
