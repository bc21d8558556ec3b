/*
 * Turns the state, the view and the clock into the texts and figures around the board. Totals and
 * the lead come from the view, so they wait for the show; the thrower, the visit and the target
 * come from the state and change at once. hud decides between the idle look and a running duel,
 * and layer adds what lies on top of the picture.
 */
import { cutName } from '../../../common/names';
import { twoDigits } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import type { HudFigure, HudModel } from '../kit/types';
import { countsDouble, decompActive, doubles, needs, visitInfo } from './duel';
import type { Context } from './events';
import { QueuePanel } from './queue/panel';
import { IdleSheet } from './queue/sheet';
import type { Duel, VivizazState } from './state';
import { ACCENT, BLUE, GOLD, inWins, roleOf, sideColor, type VivizazView } from './view';

/** From here on the clock ticks aloud. */
export const WARNING_S = 10;

type Visit = NonNullable<ReturnType<typeof visitInfo>>;

/**
 * 45 seconds read "0:45", 75 read "1:15".
 */
const minutes = (seconds: number): string => `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;

/**
 * Sudden death has no visits and is answered first. Doubling displaces both other remarks, the
 * vacant title in front and the thrower's role behind.
 */
function visitLine(duel: Duel, { side, visit, x2, tb }: Visit): string {
  if (tb) return 'SUDDEN DEATH · ONE DART EACH';
  const open = duel.mode === 'vacant' && !x2 ? 'TITLE VACANT · ' : '';
  const role = duel.mode === 'title' ? ` · ${roleOf(duel, side)}` : '';
  return `${open}VISIT ${visit}${x2 ? ' · DECOMPRESSION x2' : role}`;
}

/**
 * The order is one of urgency: sudden death, then the figure side 0 has to reach, then doubling,
 * then the head start, and last the general rule. A later hint shows when no earlier one applies.
 */
function aim(state: VivizazState, duel: Duel, { side, visit, x2, tb }: Visit): HudModel['aim'] {
  const { opts } = state;
  if (tb) {
    const text = 'One dart each at face value: highest wins. Level again means another dart.';
    return { k: 'SUDDEN DEATH', text };
  }
  // For side 1 this is false, and for side 0 it is null while no figure can be named yet; both
  // fall through to the hints below.
  const missing = side === 0 && needs(state);
  if (missing) {
    const text = `${missing.name} needs ${missing.need}${x2 ? ' (darts score double)' : ''}`;
    return { k: duel.mode === 'title' ? 'TO KEEP THE TITLE' : 'TO WIN', text };
  }
  if (countsDouble(opts, visit)) return { text: 'Decompression: every dart scores double' };
  if (side === 1 && duel.head) {
    return { text: `${duel.names[1]} starts ${duel.head} up.${doubles(opts) ? ' Visit 2 scores double.' : ''}` };
  }
  const tie = duel.mode === 'title' ? ', ties to the Champion' : '';
  return { text: doubles(opts) ? 'Visit 2 is Decompression: every dart doubles' : `Highest total wins${tie}` };
}

/**
 * A clock that isn't running gives null and counts as not late.
 */
const late = ({ secondsLeft }: Context): boolean => secondsLeft !== null && secondsLeft <= WARNING_S;

function standing({ mode, reign, names }: Duel, { scores }: VivizazView): HudFigure {
  if (mode === 'title') return { k: 'REIGN', v: inWins(reign) };
  // Taken from the shown totals, not from the duel's. With 60 against 75 the lead is -15, so side
  // 1 is named with "+15".
  const lead = scores[0] - scores[1];
  // "P2" for "Player 2", which would lose its figure.
  const leader = cutName(names[lead > 0 ? 0 : 1].replace(/^Player (?=\d+$)/, 'P'), 6);
  return { k: 'LEAD', v: lead ? `${leader} +${Math.abs(lead)}` : 'LEVEL' };
}

function betweenDuels({ champ }: VivizazState): HudModel['who'] {
  const name = champ ? `${champ.name} · ${inWins(champ.reign)}` : 'TITLE VACANT';
  return { name, color: champ ? GOLD : BLUE, sub: 'BETWEEN DUELS' };
}

export function hud(state: VivizazState, view: VivizazView, ctx: Context): HudModel {
  const { scores } = view;
  const { duel } = state;
  const visit = duel && visitInfo(state);
  // No duel, or no visit to describe: the model then has neither pills nor tiles, and the parts
  // below can rely on a visit.
  if (!visit) {
    return { who: betweenDuels(state), look: 'al-idle' };
  }
  const { side, x2 } = visit;
  const color = sideColor(duel, side);
  const name = duel.names[side];
  // Side 1 comes first because it throws first, so the pills follow the order of play.
  const sides = [1, 0] as const;
  return {
    who: { name: `${name} to throw`, color, sub: visitLine(duel, visit) },
    pills: sides.map((each) => ({
      k: `${each === 0 && duel.mode === 'title' ? '♛ ' : ''}${duel.names[each]}`,
      v: scores[each],
      color: sideColor(duel, each),
      on: each === side,
    })),
    aim: aim(state, duel, visit),
    tiles: [{ k: 'CLOCK', v: minutes(ctx.secondsLeft ?? state.opts.clock) }, standing(duel, view)],
    readout: { k: 'TOTAL', v: scores[side], color: x2 ? ACCENT : color },
    look: classes('al-duel', decompActive(state) && 'al-x2', late(ctx) && 'al-warn'),
    side: <QueuePanel state={state} ctx={ctx} />,
  };
}

/** Between duels the queue's own screen; while a duel's end plays, the way past it. */
export function layer(state: VivizazState, { duel, skip }: VivizazView, ctx: Context) {
  // Asks the view's duel, which outlasts the state's while the end is being shown. Once a closed
  // session leaves the 'idle' phase, the sheet is gone too.
  if (!duel) return state.phase === 'idle' && <IdleSheet state={state} ctx={ctx} />;
  return (
    skip && (
      <button type="button" class="al-skip" onClick={skip}>
        TAP TO GO ON
      </button>
    )
  );
}
