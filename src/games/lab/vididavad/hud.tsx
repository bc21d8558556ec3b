/*
 * Turns the game state and what the view currently shows into the text around the board: who
 * throws, the score pills, the round, a hint and the last dart. The state passes through onShow
 * first, while scores and the last dart are read from the view itself, so they match what is on
 * show. The hint looks at the sea of the side being fired at, and the inset shows the thrower's
 * own.
 */
import type { HudModel } from '../kit/types';
import { inner, outer, parseCell, TOTAL, TYPES } from './fleet';
import { Inset } from './inset';
import { ADMIRAL, other, SIDES, stats } from './logic';
import { burningCells, likelyNext } from './sea';
import type { Sea, SeaState, Shot, Side } from './state';
import { COLOR, type Context, HIT, NAME, onShow, playerName, type SeaView, WATER } from './view';

const NAMED_BURNING = 3;

function duty({ phase, mode, side }: SeaState): string {
  if (phase === 'place') return 'PLACING FLEETS';
  if (phase === 'sudden') return 'SUDDEN DEATH · ONE DART';
  if (phase === 'laststand') return 'LAST STAND';
  return `${NAME[side]} ${mode === 'teams' ? 'TEAM' : 'FLEET'} · FIRING AT ${NAME[other(side)]}`;
}

/** Names the bed where only one of a number's cells is left: a single counts as the outer one. */
function leftOn({ fired }: Sea, number: number): string {
  // With O8 fired only I8 is left, and a plain single would count as O8 again, so the advice is
  // the treble. With I8 fired it is "outer 8", and with neither "8".
  if (fired[outer(number)]) return `treble ${number}`;
  return fired[inner(number)] ? `outer ${number}` : String(number);
}

function advice({ side, fleets, seas }: SeaState): string {
  const target = other(side);
  const fleet = fleets[target] ?? [];
  const sea = seas[target];
  const burning = [...new Set(burningCells(sea, fleet).map((cell) => parseCell(cell).number))];
  const open = likelyNext(sea, fleet);
  // A burning ship comes before a spotted lane, the same order in which the computer player picks
  // its target.
  if (burning.length && open.length) {
    // Open cells can share a number, as O1 and I1 do, so repeats go before the first two are kept.
    const numbers = [...new Set(open.map((cell) => parseCell(cell).number))].slice(0, 2);
    const beds = numbers.map((number) => leftOn(sea, number));
    return `Burning ship on ${burning.slice(0, NAMED_BURNING).join(', ')}: try ${beds.join(' or ')}`;
  }
  if (sea.spotted.length) return `Spotted lane ${sea.spotted.join(', ')}: a double there fires both cells`;
  return 'Treble = VIDIDAVAD, double = TORPEDO, bull = air support';
}

function aim(state: SeaState): HudModel['aim'] {
  if (state.phase === 'place') return undefined;
  // While the Admiral is throwing there is nobody to advise.
  if (state.phase !== 'sudden') return state.cur === ADMIRAL ? undefined : { text: advice(state) };
  return { k: 'SUDDEN DEATH', text: 'Highest single dart wins: bullseye 50, outer bull 25, else number × ring' };
}

function outcome({ kind, cells, n }: Shot): string {
  const hits = cells.filter(({ result }) => result === 'hit').length;
  // These kinds come with no cells to judge, so they must be named first; further down they would
  // end as ALREADY.
  if (kind === 'short') return 'SHORT';
  if (kind === 'grounded') return 'GROUNDED';
  if (kind === 'spot') return `SPOT ${n ?? ''}`;
  if (hits) return hits > 1 ? `${hits} HITS` : 'HIT';
  // One fresh cell is enough for SPLASH: a treble that gives miss, miss, already is not ALREADY.
  return cells.some(({ result }) => result === 'miss') ? 'SPLASH' : 'ALREADY';
}

function readout({ last }: SeaView): HudModel['readout'] {
  if (!last) return undefined;
  const hit = last.cells.some(({ result }) => result === 'hit');
  return { k: last.label, v: outcome(last), color: hit ? HIT : WATER };
}

/** One mark for each enemy ship: afloat or sunk. */
const tally = (sunk: number): string => '■'.repeat(TYPES.length - sunk) + '✕'.repeat(sunk);

export function hud(called: SeaState, view: SeaView, ctx: Context): HudModel {
  const state = onShow(called, view);
  // Fed with the view's seas, not the state's, so a pill counts only what the view has taken in.
  const figures = stats(view);
  // A cap of 0 means there is none, and the Round tile then shows the bare number.
  const { side, round, cap, over } = state;
  // A pill shows what its own side has done to the enemy: the red one counts hits and sunk ships
  // on the blue sea.
  const pill = (of: Side) => ({
    k: `${NAME[of]} ${tally(figures[of].sunk)}`,
    v: `${figures[of].hits}/${TOTAL}`,
    color: COLOR[of],
    on: of === side && !over,
  });
  return {
    who: { name: `${playerName(state, state.cur)} to throw`, color: COLOR[side], sub: duty(state) },
    pills: SIDES.map(pill),
    tiles: [{ k: 'Round', v: cap ? `${round}/${cap}` : round }],
    aim: aim(state),
    readout: readout(view),
    side: !ctx.flat && !view.won && state.phase !== 'sudden' && <Inset state={state} view={view} />,
    look: view.won ? 'bs-won' : undefined,
  };
}
