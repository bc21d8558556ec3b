/*
 * Builds the model for the on-screen display from two sources. Names, the throwing team, the order
 * and the round come from the game state, while points, servings and the box count come from the
 * view.
 */
import { throwersNow } from '../kit/class/page';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import type { StallState } from './state';
import { answerShown, type StallView, shownStall } from './view';

export function hud(state: StallState, view: StallView): HudModel {
  const { players, team, order, over, round, rounds } = state;
  const color = colorOf(state, team);
  // The readout asks this stall whether there is an order to count towards and shows a dash if
  // not.
  const stall = shownStall(state, view);
  return {
    who: { name: `${nameOf(state, team)} to throw`, color, sub: throwersNow(state) },
    closing: 'CLOSING TIME',
    pills: players.map(({ name }, seat) => ({
      k: name,
      v: String(view.points[seat] ?? 0),
      color: colorOf(state, seat),
      on: seat === team && !over,
    })),
    aim: order ? { k: 'ORDER', text: `${order.text} buns. Fill the box exactly` } : undefined,
    tiles: [
      { k: 'Round', v: `${round}/${rounds}` },
      { k: 'Served', v: view.served[team] ?? 0 },
    ],
    readout: { k: 'IN THE BOX', v: stall.order ? `${view.box}/${answerShown(stall)}` : '-', color },
  };
}
