/*
 * Turns the state and view into the texts, pills and tiles around the picture. Whose turn it is,
 * the aim and the card come from the state, while points and number come from the view, so they
 * change when the show has reached them and not when the dart lands.
 */
import { colorOf } from '../kit/players';
import type { HudModel, KitContext } from '../kit/types';
import { CastList } from './flat/cast-list';
import { Chart } from './flat/chart';
import type { PlacesMoments } from './scene/moments';
import type { PlacesState } from './state';
import { aimText, GOLD, numberText, type StageView, teamLabel, throwersNow, viewOfTask } from './view';

type Context = KitContext<PlacesState, PlacesMoments, StageView>;

export function hud(state: PlacesState, latest: StageView, ctx: Context): HudModel {
  // The latest view may belong to an earlier task, so it is first fitted to this state. Chart and
  // cast list are left out at the side in flat mode, where the flat view draws them itself.
  const view = viewOfTask(state, latest);
  const { players, team, over, round, rounds, card, size } = state;
  return {
    who: { name: `${teamLabel(state, team)} to throw`, color: colorOf(state, team), sub: throwersNow(state) },
    closing: 'FINAL CURTAIN',
    pills: players.map(({ name, color }, seat) => ({
      k: name,
      v: view.points[seat] ?? 0,
      color,
      on: seat === team && !over,
    })),
    aim: { text: aimText(state) },
    tiles: [
      { k: 'Round', v: `${round}/${rounds}` },
      card.kind === 'closest'
        ? { k: 'Target', v: card.target }
        : { k: 'Make', v: card.kind === 'biggest' ? 'BIG' : 'SMALL' },
    ],
    readout: { k: 'NUMBER', v: numberText(size, view), color: GOLD },
    side: !ctx.flat && (
      <>
        <Chart state={state} view={view} />
        <CastList state={state} view={view} />
      </>
    ),
  };
}
