/*
 * Draws the dartboard beside the question, coloured by what may be known at the moment. Before the
 * dart it can glow in the answer's half; once a question is solved, the glow goes and the answer
 * flashes green.
 */
import { useMemo } from 'preact/hooks';
import { classes } from '../../../../ui/classes';
import { LabCommon } from '../../../show/common';
import { BoardSVG } from '../../kit/board-svg';
import { half } from '../logic';
import type { GoatsState, Half } from '../state';
import type { MountainView } from '../view';

const MOST = 12;
const GREEN = '#3ddc84';
/** Of the way up: from here on a goat stands where banners are shown at first. */
const HIGH = 0.25;

function fill(number: number, answer: number | undefined, glow: Half | null): { fill: string; look?: string } {
  const odd = LabCommon.idx(number) % 2 === 1;
  // The answer is tested first, so it stays green even inside a glowing half.
  if (number === answer) return { fill: GREEN, look: 'tm-flash' };
  if (half(number) === glow) return { fill: odd ? '#7c9e42' : '#648334' };
  return { fill: odd ? '#3a4650' : '#26313a' };
}

/** The numbers that can be answers. Once a dart has landed, its own question's answer flashes. */
export function AnswerBoard({ state, view }: { state: GoatsState; view: MountainView }) {
  const { hint, q, team, height, over } = state;
  const { solved, stand } = view;
  const answer = solved?.f;
  const glow = hint && q && !solved && !over ? half(q.f) : null;
  // The view changes with each hop of a goat, but the board is drawn anew only when one of these
  // three values does.
  const board = useMemo(
    () => (
      <BoardSVG
        rim="#122230"
        cell={(number) => fill(number, answer, glow)}
        num={(number) => {
          if (over || number > MOST) return { color: 'rgb(243 239 230 / 0.32)', size: 11 };
          return { color: number === answer ? GREEN : '#fff', size: 18 };
        }}
        bull={(ring) => ({ fill: ring === 'B' ? '#c8463c' : '#2f8f5b' })}
      />
    ),
    [answer, glow, over],
  );
  // On a mountain of 20 ledges, the board moves from ledge 5 on, as 0.25 × 20 = 5.
  return (
    <div class={classes('tm-board', (stand[team] ?? 0) >= HIGH * height && 'high')}>
      {board}
      {!over && <p>{answer ? `ANSWER ${answer}` : hint ? 'HINT GLOW' : `AIM 1 TO ${MOST}`}</p>}
    </div>
  );
}
