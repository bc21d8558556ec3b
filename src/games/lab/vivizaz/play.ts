// How a duel goes on. These functions change the step's own copy of the state.
import { VISIT_DARTS } from '../../../common/dart';
import { range } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import type { LabDart } from '../kit/types';
import { countsDouble, decide, headStart, ringOf } from './duel';
import { same } from './names';
import type { BySide, Duel, Figures, How, Options, Reign, Side, SuddenDeath, VivizazState } from './state';

/**
 * Each entry is a turn as [side, visit], and duel.turn is the index into the list. Side 1, the
 * Challenger, throws before side 0 in both visits, so with two visits turn 2 is [1, 2], side 1's
 * second visit.
 */
const ORDERS: Record<Options['visits'], Duel['order']> = {
  1: [
    [1, 1],
    [0, 1],
  ],
  2: [
    [1, 1],
    [0, 1],
    [1, 2],
    [0, 2],
  ],
};

/**
 * Takes one name off the queue against a Champion and two for a vacant title. The front of the
 * queue becomes side 1, and side 0 is the Champion or the next in the queue. The first shift has
 * to come before the one inside names, or the two would swap sides. A queue that is too short
 * yields an empty name, so callers must see to its length beforehand.
 */
export function startDuel(state: VivizazState): void {
  const { champ, queue, opts } = state;
  const first = queue.shift() ?? '';
  const names: BySide<string> = [champ?.name ?? queue.shift() ?? '', first];
  const mode = champ ? 'title' : 'vacant';
  const reign = champ?.reign ?? 0;
  const head = headStart(opts, reign);
  const order = LabCommon.clone(ORDERS[opts.visits]);
  // The head start goes to side 1 as points already on the board; side 0 starts from nothing.
  const [no, scores]: [number, BySide<number>] = [state.duels + 1, [0, head]];
  state.duel = { mode, no, names, reign, head, scores, order, turn: 0, vdart: 0, darts: order.map(() => []), tb: null };
  state.phase = 'duel';
  state.dstep = 0;
  state.events.push({ t: 'duel', mode, names, head, reign });
  beginVisit(state, state.duel);
}

/**
 * Says whose turn it is. decomp marks the step from a first visit into one that counts double: if
 * second visits do, turn 2 has it because turn 1 was still a first visit, while turn 3 follows a
 * second visit and doesn't.
 */
function beginVisit(state: VivizazState, { order, turn }: Duel): void {
  const [side, visit] = order[turn] ?? [1, 1];
  const decomp = countsDouble(state.opts, visit) && order[turn - 1]?.[1] === 1;
  state.cur = side;
  state.events.push({ t: 'visit', side, visit, turn, decomp });
}

/**
 * Here i is the place within the round, not the side: 0 lets side 1 throw and 1 lets side 0 throw.
 */
function callSuddenDart(state: VivizazState, tb: SuddenDeath, i: SuddenDeath['i']): void {
  tb.i = i;
  state.cur = i ? 0 : 1;
  state.events.push({ t: 'visit', side: state.cur, visit: 0, tb: true });
}

/**
 * Makes the winner Champion. A side 0 that wins a title duel adds one to its reign; other winners
 * start at 1, so a reign counts won duels, the one that took the title included.
 */
function enthrone(state: VivizazState, duel: Duel, winner: Side): Reign {
  const name = duel.names[winner];
  const champ = { name, reign: duel.mode === 'title' && winner === 0 ? duel.reign + 1 : 1 };
  state.champ = champ;
  // The winner may have queued during the duel, and would meet himself.
  state.queue = state.queue.filter((waiting) => !same(waiting, name));
  // Being strictly greater, a reign that merely equals tonight's longest leaves the earlier holder
  // in place. The spread keeps tonight apart from the Champion's own object.
  if (!state.tonight || champ.reign > state.tonight.reign) state.tonight = { ...champ };
  return champ;
}

/**
 * Adds one duel to a player's figures. The loser is passed with a reign of 0, which stops before
 * the wins; the winner's reign may raise the best.
 */
function countDuel(stats: Figures[], name: string, reign: number): void {
  let figures = stats.find((known) => known.name === name);
  if (!figures) stats.push((figures = { name, duels: 0, wins: 0, best: 0 }));
  figures.duels++;
  if (!reign) return;
  figures.wins++;
  figures.best = Math.max(figures.best, reign);
}

/**
 * Books the result, and the order matters: enthrone sets the new reign, the records and the
 * retirement are measured by it, and wait comes last because it drops the duel and reports whether
 * the title is vacant.
 */
function finish(state: VivizazState, duel: Duel, winner: Side, how: How): void {
  const { opts, today: date } = state;
  const { no, mode, names, scores, head, tb } = duel;
  const newChamp = mode === 'vacant' || winner === 1;
  // The length of the reign that this duel ended. It is 0 after a defence and also for a vacant
  // title, whose duel carries a reign of 0.
  const reignEnded = newChamp ? duel.reign : 0;
  const { name, reign } = enthrone(state, duel, winner);
  const loser = names[winner ? 0 : 1];
  const record = !state.allTime || reign > state.allTime.reign;
  if (record) state.allTime = { name, reign, date };
  countDuel(state.stats, name, reign);
  countDuel(state.stats, loser, 0);
  const retired = opts.retire > 0 && reign >= opts.retire ? { name, wins: reign, date } : null;
  const outcome = { winner, how, mode, newChamp, scores, reign, reignEnded };
  state.last = { ...outcome, no, names, head, retired, tb: tb?.round ?? 0 };
  state.events.push({ t: 'result', ...outcome, name, loser, record });
  // enthrone has already crowned the winner, so the title must be emptied again here. With retire
  // at 5, the fifth win in a row enters the Hall of Fame and the next duel is for a vacant title.
  if (retired) {
    state.hof.push({ ...retired });
    state.champ = null;
    state.events.push({ t: 'retire', name, wins: reign });
  }
  state.duels++;
  wait(state);
}

export function wait(state: VivizazState): void {
  state.duel = null;
  state.phase = 'idle';
  state.cur = -1;
  state.events.push({ t: 'idle', vacant: !state.champ });
}

/** True when that was the end of the duel, or of its visits. */
function settled(state: VivizazState, duel: Duel): boolean {
  // Three answers are told apart: nothing yet, so the duel goes on; level, which opens sudden
  // death; or a winner, who is booked at once.
  const verdict = decide(duel, state.opts);
  if (!verdict) return false;
  if (verdict !== 'level') finish(state, duel, verdict.winner, verdict.how);
  else {
    duel.tb = { round: 1, darts: [], i: 0 };
    state.phase = 'tb';
    state.events.push({ t: 'tiebreak', round: 1, total: duel.scores[0] });
    callSuddenDart(state, duel.tb, 0);
  }
  return true;
}

function afterDart(state: VivizazState, duel: Duel): void {
  // Asked once after the dart, as a duel can be decided in the middle of a visit, and again below
  // when the turn has moved on, since the duel then stands at a new turn with no darts thrown.
  if (settled(state, duel) || duel.vdart < VISIT_DARTS) return;
  duel.turn++;
  duel.vdart = 0;
  if (!settled(state, duel)) beginVisit(state, duel);
}

/**
 * Scores one dart of a normal visit. A face of 60 adds 120 in a visit that counts double. The
 * event gets a copy of the scores, so later darts don't alter what it reports.
 */
function playDart(state: VivizazState, duel: Duel, dart: LabDart): void {
  const [side, visit] = duel.order[duel.turn] ?? [1, 1];
  const x2 = countsDouble(state.opts, visit);
  const face = LabCommon.value(dart);
  const score = face * (x2 ? 2 : 1);
  duel.scores[side] += score;
  duel.darts[duel.turn]?.push({ segment: dart.segment, multiplier: dart.multiplier, score });
  duel.vdart++;
  const shot = { face, ring: ringOf(dart), label: LabCommon.label(dart) };
  state.events.push({ t: 'dart', side, visit, score, ...shot, x2, scores: [...duel.scores] });
  afterDart(state, duel);
}

/**
 * The clock ran out: the darts not yet thrown are noted as zeros marked timeout. Filling vdart up
 * to VISIT_DARTS is what makes afterDart pass the turn on.
 */
function loseVisit(state: VivizazState, duel: Duel): void {
  const [side, visit] = duel.order[duel.turn] ?? [1, 1];
  const lost = VISIT_DARTS - duel.vdart;
  duel.darts[duel.turn]?.push(
    ...range(1, lost).map(() => ({ segment: 0, multiplier: 0, score: 0, timeout: true as const })),
  );
  duel.vdart = VISIT_DARTS;
  state.events.push({ t: 'timeout', side, visit, lost });
  afterDart(state, duel);
}

/** One dart each at face value, side 1 first, until one is higher. No dart at all is one that the clock took. */
function suddenDart(state: VivizazState, duel: Duel, tb: SuddenDeath, dart?: LabDart): void {
  const side: Side = tb.i ? 0 : 1;
  const score = dart ? LabCommon.value(dart) : 0;
  const { segment, multiplier } = dart ?? { segment: 0, multiplier: 0 };
  tb.darts.push({ side, segment, multiplier, score, ...(!dart && { timeout: true }) });
  if (dart) {
    const shot = { face: score, ring: ringOf(dart), label: LabCommon.label(dart) };
    state.events.push({ t: 'dart', side, visit: 0, score, ...shot, x2: false, scores: [...duel.scores], tb: true });
  } else state.events.push({ t: 'timeout', side, lost: 1 });
  // For side 0 this is side 1's dart of the same round, pushed just before. Side 0 with 19 after a
  // 20 loses; 20 after 20 opens another round. The duel's own scores stay as they were.
  const first = tb.darts.at(-2)?.score ?? 0;
  if (side === 1) callSuddenDart(state, tb, 1);
  else if (score !== first) finish(state, duel, score > first ? 0 : 1, 'tb');
  else {
    tb.round++;
    state.events.push({ t: 'tiebreak', round: tb.round, again: true, value: score });
    callSuddenDart(state, tb, 0);
  }
}

/** Counts a dart, or without one the end of the visit clock. */
export function playOn(state: VivizazState, dart?: LabDart): void {
  // Sudden death is asked first, because both a dart and a timeout mean something else there.
  // Without a duel nothing happens.
  const { duel } = state;
  if (duel?.tb) suddenDart(state, duel, duel.tb, dart);
  else if (duel && dart) playDart(state, duel, dart);
  else if (duel) loseVisit(state, duel);
}
