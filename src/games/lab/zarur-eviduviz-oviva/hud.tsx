/*
 * Builds the figures and texts around the game from state and view. Ledge counts come from the
 * view's totals, so they change when the goat lands and not when the dart does.
 */
import { throwersNow } from '../kit/class/page';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel, KitContext } from '../kit/types';
import { AnswerBoard } from './flat/answer-board';
import type { MountainMoments } from './scene/moments';
import type { GoatsState } from './state';
import type { MountainView } from './view';

type Context = KitContext<GoatsState, MountainMoments, MountainView>;

export function hud(state: GoatsState, view: MountainView, ctx: Context): HudModel {
  const { players, team, over, round, rounds, throwers, height, q, hint } = state;
  const color = colorOf(state, team);
  // During the game the team to throw has the large figure; afterwards the first winner does,
  // whoever threw last.
  const largest = view.won?.[0] ?? team;
  // The corner board is left out in the flat view, which has its own, and after the end.
  return {
    who: { name: `${nameOf(state, team)} to throw`, color, sub: throwersNow(state) },
    closing: 'FINAL WHISTLE',
    pills: players.map(({ name, color }, seat) => ({
      k: name,
      v: view.totals[seat] ?? 0,
      color,
      on: seat === team && !over,
    })),
    ...(q && { aim: { text: `${q.text}  Aim for the missing number${hint ? ' (it is in the glowing half)' : ''}` } }),
    tiles: [
      { k: 'Round', v: `${round}/${rounds}` },
      { k: throwers.length > 1 ? 'Throwers' : 'Thrower', v: throwers.join(', ') || '-' },
    ],
    readout: { k: `LEDGE · OF ${height}`, v: view.totals[largest] ?? 0, color: colorOf(state, largest) },
    corner: !ctx.flat && !over && <AnswerBoard state={state} view={view} />,
  };
}
