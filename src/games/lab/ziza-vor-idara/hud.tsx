/*
 * Turns a state and the moving view into the texts, tiles and button round the board. Whose turn
 * it is, the hints and the round come from the state. The banks and the basket readout come from
 * the view, so they change with what is on show and not as soon as the rules do.
 */
import { counted, dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import type { OrchardState } from './state';
import { type Context, GREEN, type OrchardView } from './view';

/**
 * The first case that fits wins, so the order is a ranking: a shown goose outranks feathers, and
 * both outrank the call to bank. With an empty basket that call is skipped even though banking is
 * allowed.
 */
function aim({ phase, revealed, feathers, basket }: OrchardState, mayBank: boolean): HudModel['aim'] {
  if (phase === 'playoff') return { k: 'WINDFALL PLAY-OFF', text: 'One dart each: most apples wins' };
  if (revealed.length) {
    const hints = dotted(
      `Keep off ${revealed.join(' · ')}`,
      feathers.length > 0 && `feathers on ${feathers.join(', ')}`,
    );
    return { k: 'GOOSE SPOTTED', text: hints };
  }
  if (feathers.length) return { k: 'AIM', text: `Feather on ${feathers.join(', ')}: the goose is next door` };
  if (mayBank && basket) {
    const text = `${basket} in the basket. Press BANK to keep them`;
    return { k: 'BANK OR ONE MORE?', text, ofButton: true };
  }
  return { k: 'AIM', text: 'Pick any bush. The bull spots the goose' };
}

export function hud(
  state: OrchardState,
  view: OrchardView,
  { flat, thrower }: Pick<Context, 'flat' | 'thrower'>,
): HudModel {
  const { cur, phase, players, round, rounds, visitDart, over } = state;
  const picker = players[cur];
  const playoff = phase === 'playoff';
  // The rules would also take a bank before the first dart; the button waits for one. It shows for
  // any thrower, while the hint to press it also needs a person at the board.
  const mayBank = phase === 'play' && visitDart > 0;
  return {
    look: flat ? 'zi-2d' : classes('zi-3d', view.flash),
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(state, cur),
      sub: playoff ? 'WINDFALL PLAY-OFF' : dotted(picker?.wellies && 'WELLIES ON', `GOOSED ${picker?.goosed ?? 0}×`),
    },
    pills: view.players.map(({ name, bank }, seat) => ({
      k: name,
      v: String(bank),
      color: colorOf(state, seat),
      on: seat === cur,
    })),
    aim: aim(state, mayBank && thrower === 'person'),
    tiles: [
      { k: 'Round', v: playoff ? 'PLAY-OFF' : `${round}/${rounds}` },
      { k: 'Banked', v: String(view.players[over ? view.cur : cur]?.bank ?? 0) },
    ],
    readout: { k: 'Basket', v: String(view.basket), color: GREEN },
    button: mayBank
      ? {
          label: 'BANK',
          note: `Keep ${counted(state.basket, 'apple')}`,
          lit: true,
          action: { type: 'bank' },
          endsVisit: true,
        }
      : undefined,
  };
}
