/*
 * Turns the game state and its view into the model for the heads-up display: whose throw it is,
 * what to aim at, the scores and the visits left. Small helpers word the single pieces by mode,
 * phase and level, and hud puts them together.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { counted, dotted, NO_FIGURE } from '../../../common/wording';
import { nameOf, playerColor } from '../kit/players';
import type { HudModel } from '../kit/types';
import { Guesses } from './guesses';
import { sideName } from './logic';
import { runeColor, runeOf } from './runes';
import type { RuneState } from './state';
import { Toast } from './toast';
import {
  type Context,
  chestView,
  GOLD,
  givesSecond,
  newestCast,
  type RuneView,
  runeText,
  secondWord,
  sideColor,
} from './view';

const LOW = '#ff7a5c';
const FEW_VISITS = 3;

function subline(state: RuneState): string {
  const { mode, phase, chest, visit, sides, side, limit } = state;
  // The number is that of the next dart, capped so that a full visit cannot read as a fourth dart.
  const dart = Math.min(VISIT_DARTS, visit.length + 1);
  if (phase === 'shootoff') return 'SHOOT-OFF · ONE DART';
  if (mode === 'coop') return `LOCK ${chest + 1} OF 3 · DART ${dart} OF 3`;
  const { members = [], visits = 0 } = sides[side] ?? {};
  const pair = members.length > 1 && sideName(state, side).toUpperCase();
  return dotted(pair, `VISIT ${visits + 1} OF ${limit}`, `DART ${dart}`);
}

/**
 * The first case that fits wins: a solved dial, a chest without answers, a rune known to be wrong
 * here, and last the plain counts of the newest answer.
 */
function advice(state: RuneState, pos: number): string {
  const { level, chest } = state;
  const { dials, rows } = chestView(state, chest);
  const dial = dials[pos];
  const last = rows.at(-1);
  const sorcerer = level === 'sorcerer';
  if (dial?.solved) {
    const bonus = sorcerer ? '' : ' (a Perfect rune on its exact number, if the lock opens now)';
    return `Solved: ${runeText(dial.rune, dial.num)}. A free dart${bonus}`;
  }
  if (!last) {
    return sorcerer
      ? 'Find the exact number. Any rune stone will do for a first clue'
      : `Pick a rune stone for position ${pos + 1}${state.bullReveal ? '. Bulls reveal a position' : ''}`;
  }
  // An empty dart is marked dark too, but it tried no rune, so it is left out. Answers carry marks
  // at the apprentice level only; the other levels fall through to the counts.
  if (last.nums[pos] !== null && last.marks?.[pos] === 'dark') {
    return `Position ${pos + 1} is still dark. Try a new rune`;
  }
  const second = givesSecond(state) && `, ${counted(last.flickers, secondWord(state))}`;
  return `Last guess: ${counted(last.glows, 'Glow')}${second || ''}`;
}

function aim(state: RuneState): HudModel['aim'] {
  if (state.phase === 'shootoff') {
    return { k: 'SHOOT-OFF', text: 'One dart each, highest score wins: treble 20 = 60, bullseye 50, 25' };
  }
  // Darts guess the positions in order, so the number of darts thrown gives the position of the
  // next one.
  const pos = state.visit.length;
  return { k: `DART ${pos + 1} · POSITION ${pos + 1}`, text: advice(state, pos) };
}

function pills(state: RuneState, view: RuneView): HudModel['pills'] {
  const { mode, players, sides, cur, side } = state;
  if (mode === 'versus') {
    return sides.map((_, index) => ({
      k: sideName(state, index),
      v: view.scores[index] ?? 0,
      color: sideColor(state, index),
      on: index === side && !state.over,
    }));
  }
  // A lone player gets no pills.
  if (players.length === 1) return undefined;
  return players.map(({ name }, seat) => ({
    k: name,
    v: view.visits[seat] ?? 0,
    color: playerColor(seat),
    on: seat === cur && !state.over,
  }));
}

/** The visit's darts in the colours of the runes that they hit. */
const slots = ({ guess }: RuneView): HudModel['slots'] =>
  guess.map((num) => {
    // A dart that hit no rune leaves its slot undefined.
    const rune = runeOf(num);
    return rune ? { color: runeColor(rune) } : undefined;
  });

export function hud(state: RuneState, view: RuneView, ctx: Pick<Context, 'flat' | 'idle'>): HudModel {
  const { mode, cur, limit, round, side } = state;
  const versus = mode === 'versus';
  const { rows = [] } = view.chests[state.chest] ?? {};
  const glows = rows.at(-1)?.glows ?? NO_FIGURE;
  // In a duel the current round still counts as left: with a limit of 8 the warning colour starts
  // in round 6, as 8 - 6 = 2 is below 3.
  const few = versus ? limit - round < FEW_VISITS : view.left <= FEW_VISITS;
  return {
    who: { name: `${nameOf(state, cur)} to throw`, color: playerColor(cur), sub: subline(state) },
    pills: pills(state, view),
    aim: aim(state),
    tiles: [
      versus ? { k: 'Round', v: `${round}/${limit}` } : { k: 'Lock', v: `${state.chest + 1}/3` },
      { k: 'Glows', v: `${glows}/3` },
    ],
    readout: { k: 'Visits left', v: view.left, color: few ? LOW : versus ? sideColor(state, side) : GOLD },
    slots: slots(view),
    // The 2D view has a place of its own for these.
    corner: !ctx.flat && !state.over && rows.length > 0 && <Guesses state={state} rows={rows} />,
    over: !ctx.flat && <Toast cast={view.cast} thrown={newestCast(state, ctx)} />,
  };
}
