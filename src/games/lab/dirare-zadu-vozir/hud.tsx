/*
 * Turns the state and the view into the words, tiles and button around the board. Turn, aim and
 * button follow the state, while points and verdict colours come from the view, so they change
 * only when the view does. Small helpers each build one part, and hud puts them together with the
 * clock's reading from the context.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { counted, twoDigits } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { nameOf } from '../kit/players';
import type { HudModel, KitContext } from '../kit/types';
import { Card } from './card';
import { QUARTERS } from './logic';
import type { QuizScene } from './scene';
import type { QuizState } from './state';
import { colorOf, GOLD, GREEN, LEVEL_NAMES, nextSide, type QuizView, RED, sideName } from './view';
import { Zavud } from './zavud';

/** From here on the clock is heard, and everybody looks at it. */
export const HURRY_S = 10;

function who(state: QuizState): HudModel['who'] {
  const { cur, side, teams, q, phase } = state;
  const name = nameOf(state, cur);
  const left = counted(VISIT_DARTS - q.darts, 'DART').toUpperCase();
  const sub =
    phase === 'tb'
      ? 'TIE-BREAK · ONE DART'
      : phase === 'done'
        ? 'PULL YOUR DARTS'
        : `${LEVEL_NAMES[q.level].toUpperCase()} · ${left} LEFT`;
  return {
    name: teams ? `${name} for ${sideName(state, side)}` : phase === 'done' ? name : `${name} to throw`,
    color: colorOf(side),
    sub,
  };
}

/**
 * The order of the cases matters: tie-break and pause are dealt with first, so the advice on
 * quarters and upgrades isn't given there.
 */
function aim(state: QuizState): HudModel['aim'] {
  const { phase, q, tb, bullsOn, side } = state;
  if (phase === 'tb') {
    const text = `One dart for ${sideName(state, side)}. Heart beats Middle three beats the outer numbers`;
    return { k: 'TIE-BREAK', text };
  }
  if (phase === 'done') {
    return {
      k: 'NEXT',
      text: tb ? 'Tie-break question coming up' : 'Darts out. The next question is on its way',
    };
  }
  if (q.lock === null) {
    const lifelines = bullsOn ? '. Bulls are lifelines (+2)' : '';
    return { k: 'AIM', text: `Pick a quarter: A top, B right, C bottom, D left${lifelines}` };
  }
  // During play a lock that is still open is a right one, because a wrong answer ends the visit at
  // once.
  const { heart, middle } = at(QUARTERS, q.lock);
  if (q.level !== 'hard') return { k: 'UPGRADE', text: `Right! Hit ${middle.join(', ')} to make it 20` };
  // For quarter A the middle is 5, 20, 1 and the heart 20, so with 10 points the text offers "5 or
  // 1 to make it 20, or the 20 to make it 30". With 20 points only the heart is left to gain from.
  const others = middle.filter((number) => number !== heart).join(' or ');
  const forLess = q.pts < 20 ? `${others} to make it 20, or ` : '';
  return { k: 'UPGRADE', text: `Right! Hit ${forLess}the ${heart} to make it 30` };
}

/**
 * Exists only in the pause, the one phase in which the rules accept next.
 */
function button(state: QuizState): HudModel['button'] {
  if (state.phase !== 'done') return undefined;
  const note = state.tb ? 'TIE-BREAK' : `${sideName(state, nextSide(state))} next`;
  return { label: 'NEXT QUESTION', note, lit: true, action: { type: 'next' } };
}

export function hud(state: QuizState, view: QuizView, ctx: KitContext<QuizState, QuizScene, QuizView>): HudModel {
  const { q, timer, phase, side, over, winner } = state;
  const marks = Object.values(view.marks);
  // A right mark outweighs a wrong one. With neither, as while an answer is merely locked, the
  // colour stays gold.
  const verdict = marks.includes('right') ? GREEN : marks.includes('wrong') ? RED : GOLD;
  // Before the clock gives a reading, the full time stands in. A limit of 60 splits into 1 minute
  // and 0 seconds.
  const left = ctx.secondsLeft ?? timer;
  const timed = timer > 0 && phase === 'play';
  const next = button(state);
  return {
    look: classes(timed && left <= HURRY_S && 'qz-hurry', view.won && 'qz-won'),
    who: who(state),
    pills: state.sides.map(({ name }, index) => ({
      k: name,
      v: view.scores[index] ?? 0,
      color: colorOf(index),
      on: index === side && !over,
    })),
    aim: aim(state),
    tiles: [
      // The button takes its place.
      ...(next ? [] : [{ k: 'Question', v: q.tb ? 'TB' : `${q.number}/${q.of}` }]),
      ...(timed ? [{ k: 'Timer', v: `${Math.floor(left / 60)}:${twoDigits(left % 60)}` }] : []),
    ],
    readout:
      view.won && winner !== null
        ? { k: 'Points', v: view.scores[winner], color: colorOf(winner) }
        : { k: 'This answer', v: view.pts, color: verdict },
    button: next,
    // The scene's own celebration needs the whole picture.
    lower: view.won && !ctx.flat ? undefined : <Card state={state} view={view} />,
    side: ctx.flat && <Zavud view={view} />,
  };
}
