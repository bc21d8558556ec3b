/*
 * Turns the state and the view into the words and figures around the board: who throws, the
 * scores, what to aim at and the tiles. The rules' facts come from the state, while the remaining
 * scores in the pills and the readout both come from view.rem, so they agree at any moment.
 */
import { MAX_CHECKOUT } from '../../../common/checkout';
import { counted, twoDigits } from '../../../common/wording';
import { colorOf, nameOf } from '../kit/players';
import type { HudFigure, HudModel } from '../kit/types';
import type { Context } from './events';
import type { ChampionState } from './state';
import { averageText, type ChampionView, HOUSE_COLOR, houseAverageText, remOf, route, wants } from './view';

/**
 * The order of the cases matters: a known route wins, then a score too high for any checkout, and
 * only then the rest. With hints and three darts, 121 gives T20 25 D18; with two darts left it has
 * no finish, and the advice is to set up a double.
 */
function advice(state: ChampionState): string {
  const out = route(state);
  if (out) return `Out: ${out.join(' ')}`;
  if (remOf(state) > MAX_CHECKOUT) return 'Score: treble 20';
  return state.hints ? `No finish with ${counted(state.dartsLeft, 'dart')}: set up a double` : 'Finish on a double';
}

function aim(state: ChampionState, view: ChampionView): HudModel['aim'] {
  // Handled first, because in the bull-off there is no remaining score to advise on.
  if (state.phase === 'bull') {
    return { k: 'SUDDEN DEATH', text: 'One dart each: bullseye beats outer bull beats anything else' };
  }
  return { k: view.onFinish ? 'ON A FINISH' : 'AIM', text: `${wants(state)}. ${advice(state)}` };
}

function pills(state: ChampionState, view: ChampionView): HudFigure[] {
  const { players, house, legsNeeded } = state;
  // The count of legs is added only where more than one is needed to win.
  const named = (name: string, legs = 0) => name + (legsNeeded > 1 ? ` · ${legs}` : '');
  return [
    ...players.map(({ name }, seat) => ({
      k: named(name, view.legs[seat]),
      v: String(view.rem[seat]),
      color: colorOf(state, seat),
      on: seat === state.cur,
    })),
    { k: named(house.short, view.hlegs), v: String(view.house), color: HOUSE_COLOR },
  ];
}

export function hud(
  state: ChampionState,
  view: ChampionView,
  { flat, secondsLeft }: Pick<Context, 'flat' | 'secondsLeft'>,
): HudModel {
  const { cur, players, house, leg, phase, winner } = state;
  // Beside the winner's name stand the winner's figures.
  const told = typeof winner === 'number' ? winner : cur;
  // May be undefined, so the tiles and the readout below each have a fallback.
  const player = players[told];
  const alone = players.length === 1;
  // The last tile is the clock whenever secondsLeft is not null, so 0 still shows as a time;
  // otherwise it counts the darts of the leg. A lone player's readout has no colour, as there is
  // nobody to tell apart.
  return {
    look: flat ? 'da-2d' : undefined,
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(state, cur),
      sub: phase === 'bull' ? 'SUDDEN DEATH · ONE DART AT THE BULL' : `LEG ${leg} · ${house.name} (${house.level})`,
    },
    pills: pills(state, view),
    aim: aim(state, view),
    tiles: [
      { k: 'Average', v: player ? averageText(player) : '' },
      { k: `${house.short} avg`, v: houseAverageText(state) },
      secondsLeft === null
        ? { k: 'Darts', v: String(player?.legDarts ?? 0) }
        : { k: 'Clock', v: `0:${twoDigits(secondsLeft)}` },
    ],
    readout: { k: 'Remaining', v: String(view.rem[told] ?? 0), color: alone ? undefined : colorOf(state, told) },
  };
}
