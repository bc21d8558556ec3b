/*
 * Draws the whole 2D picture of the game from two inputs: the rules state and the view, which the
 * running show updates. Names, scores and the current act come from the view, so the picture can
 * trail the state while a duel's end is played. Who is to throw and whether darts double are read
 * from the state. FlatView passes these down to the two figures, the two panels and the lead bar,
 * which keep no state of their own.
 */
import { percent } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { decompActive, visitInfo } from '../duel';
import type { Duel, Side, VivizazState } from '../state';
import { inWins, roleOf, sideColor, type VivizazView } from '../view';
import { BAY, HATCH } from './airlock';
import { Astronaut } from './astronaut';

interface FlatProps {
  state: VivizazState;
  view: VivizazView;
}

const SIDES: readonly Side[] = [0, 1];

/** Of the sides, and of the Champion. */
const SUITS = ['blue', 'white', 'gold'];

/**
 * Side 1 is the one with a head start, side 0 the one with a reign, so each side has its own note.
 * The empty string leaves the line blank, as for a head start of 0 or a duel for a vacant title.
 */
function note({ mode, reign, head }: Duel, side: Side): string {
  if (side) return head ? `HEAD START +${head}` : '';
  return mode === 'title' ? inWins(reign).toUpperCase() : '';
}

function Panel({ duel, side, view, up }: { duel: Duel; side: Side; view: VivizazView; up: boolean }) {
  return (
    <div class={classes('al-panel', `side${side}`, up && 'up')} style={{ '--tint': sideColor(duel, side) }}>
      <small>{roleOf(duel, side)}</small>
      <b>{duel.names[side]}</b>
      <strong>{view.scores[side]}</strong>
      <em>{note(duel, side)}</em>
    </div>
  );
}

/**
 * The result is used as a CSS class. An act's side means different things by kind: for 'airlock'
 * it is the one who goes out, for 'defended' and 'crowned' the one who wins. Other kinds pass
 * their own name on as the pose of the side concerned, so a new kind needs a matching style.
 */
function poseOf({ act }: VivizazView, side: Side, up: boolean): string {
  if (!act) return up ? 'ready' : 'idle';
  const own = act.side === side;
  if (act.kind === 'airlock') return own ? 'out' : 'cheer';
  if (act.kind === 'defended' || act.kind === 'crowned') return own ? 'cheer' : 'slump';
  return own ? act.kind : 'idle';
}

/** Whoever wins the title wears its gold at once. */
function champion({ mode }: Duel, { act }: VivizazView): Side | null {
  // The act names the loser here, so the title goes to the other side: act.side 1 gives 0.
  if (act?.kind === 'airlock') return act.side ? 0 : 1;
  if (act?.kind === 'crowned') return act.side;
  return mode === 'title' ? 0 : null;
}

/**
 * The inner group is keyed by the act's id, so a new act builds new elements and CSS animations
 * start afresh, even when two acts running have the same pose. The outer group is keyed by side
 * and stays in place.
 */
function Men({ duel, view, thrower }: { duel: Duel; view: VivizazView; thrower?: Side }) {
  const { act } = view;
  const crowned = champion(duel, view);
  return SIDES.map((side) => (
    <g key={side} class={`al-place side${side}`}>
      <g key={act?.id} class={classes(SUITS[side === crowned ? 2 : side], poseOf(view, side, thrower === side))}>
        <Astronaut crowned={side === crowned} />
        {act?.side === side && act.text && (
          <text class="al-pop" y="-290">
            {act.text}
          </text>
        )}
      </g>
    </g>
  ));
}

/**
 * The share belongs to side 0, here called last: scores of 60 and 20 give 60 out of 80. Math.max
 * keeps the divisor at 1 while both totals are 0.
 */
function Lead({ duel, scores: [last, first] }: { duel: Duel; scores: VivizazView['scores'] }) {
  return (
    <div
      class="al-lead"
      style={{ '--tint': sideColor(duel, 0), '--share': `${percent(last, Math.max(1, last + first))}%` }}
    >
      <i />
    </div>
  );
}

/** The airlock from the front. Between duels the Champion waits in it, or the crown does. */
export function FlatView({ state, view }: FlatProps) {
  const { duel, act } = view;
  // With no duel in the state there is no thrower, so neither panel is raised while the view still
  // shows the finished duel.
  const thrower = state.duel ? visitInfo(state)?.side : undefined;
  const x2 = decompActive(state);
  const { champ } = state;
  return (
    <div class={classes('al-flat', x2 && 'x2', act?.kind === 'airlock' && 'open')}>
      <div class="al-world">
        <svg viewBox="-500 -600 1000 600" aria-hidden="true">
          {BAY}
          {HATCH}
          {duel && <Men duel={duel} view={view} thrower={thrower} />}
          {!duel && champ && (
            <g class="al-place waiting gold idle">
              <Astronaut crowned />
            </g>
          )}
        </svg>
      </div>
      {duel && (
        <>
          {SIDES.map((side) => (
            <Panel key={side} duel={duel} side={side} view={view} up={thrower === side} />
          ))}
          <Lead duel={duel} scores={view.scores} />
          {x2 && <div class="al-double">x2</div>}
        </>
      )}
    </div>
  );
}
