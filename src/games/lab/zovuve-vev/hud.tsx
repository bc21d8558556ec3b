/*
 * Builds the HUD's model from the state and the view. The state says whose turn it is and what the
 * rule asks; light, boats and the next goal come from the view, so the figures rise when the show
 * reaches them and not at the throw.
 */
import { throwersNow } from '../kit/class/page';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel, KitContext } from '../kit/types';
import { BoardPicture } from './flat/board-picture';
import { BOATS } from './logic';
import type { HarbourMoments } from './scene/moments';
import type { BeamState } from './state';
import { type BeamView, GOLD, nextGoal, sumOf } from './view';

type Context = KitContext<BeamState, HarbourMoments, BeamView>;

export function hud(state: BeamState, view: BeamView, ctx: Context): HudModel {
  const { players, team, over, round, rounds, rule, working, hint, visitDart } = state;
  // Appears only once the present visit has a dart, as in "THIS ROUND · 0 + 6 = 6". Without the
  // working, the heading stands alone.
  const sum = working && visitDart > 0 && view.last && sumOf(view.last);
  // The corner board is for the 3D form only, because the flat view has a board of its own.
  return {
    who: { name: `${nameOf(state, team)} to throw`, color: colorOf(state, team), sub: throwersNow(state) },
    pills: players.map(({ name, color }, seat) => ({
      k: name,
      v: view.light[seat] ?? 0,
      color,
      on: seat === team && !over,
    })),
    aim: { k: sum ? `THIS ROUND · ${sum}` : 'THIS ROUND', text: rule.beam },
    tiles: [
      { k: 'Round', v: `${round}/${rounds}` },
      { k: 'Boats', v: `${view.boats}/${BOATS}` },
    ],
    readout: { k: `LIGHT · ${nextGoal(state, view.total)}`, v: view.total, color: GOLD },
    corner: !ctx.flat && hint && !over && (
      <div class="bb-hint">
        <BoardPicture state={state} view={view} />
        <small>SORTING HINT</small>
      </div>
    ),
  };
}
