/*
 * Puts the state into words for the display around the board: who throws, what to aim at, round,
 * score and how full the stocking is. Scores and stocking contents come from the view, which the
 * kit passes separately, while sizes, fulls and rounds come from the state.
 */
import { dotted } from '../../../common/wording';
import { nameOf } from '../kit/players';
import type { HudModel, KitContext } from '../kit/types';
import { needs, SIZE_NAME, skinOf, targets } from './logic';
import type { RidodezState } from './state';
import { colorOf, GOLD, RED, type RidodezView } from './view';

/** Which numbers to hit, in as few of them as it takes. */
export function hint(state: RidodezState): string {
  // Without a player at the board there is nothing to advise.
  const player = state.players[state.cur];
  if (!player) return '';
  const { container, wildSign } = skinOf(state);
  const { need, have } = targets(state.layout, player);
  const missing = needs(player);
  // Nineteen numbers count here, the Star's being left out. With one treat held, three or four
  // numbers are useless, so those are named as exceptions; with three held, eleven or twelve are
  // useless and the seven or eight useful ones are listed.
  const named = have.length < need.length ? `Any number but ${have.join(', ')}` : `Hit ${need.join(', ')}`;
  return dotted(
    have.length ? named : 'Any number gives a new treat',
    `${wildSign} ${state.layout.star} or bull = wild`,
    missing === 1 ? `1 more fills your ${container}` : `${missing} more fill it`,
  );
}

export function hud(
  state: RidodezState,
  view: RidodezView,
  { flat }: Pick<KitContext<RidodezState>, 'flat'>,
): HudModel {
  const { cur, players, phase, round, rounds } = state;
  const { container, banners } = skinOf(state);
  const player = players[cur];
  const size = player?.size ?? 4;
  const held = view.stocks[cur]?.length ?? 0;
  const fulls = players[cur]?.fulls ?? 0;
  // In the Last Cracker the tie banner replaces size and fulls, and the fixed rule replaces the
  // hint.
  const lastCracker = phase === 'lc';
  return {
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(state, cur),
      sub: lastCracker
        ? banners.tie
        : dotted(`${SIZE_NAME[size]} ${container}`.toUpperCase(), fulls > 0 && `★ ${fulls} FULL`),
    },
    // The 2D view has the players' own cards.
    pills: flat
      ? undefined
      : players.map(({ name }, seat) => ({
          k: name,
          v: String(view.scores[seat] ?? 0),
          color: colorOf(state, seat),
          on: seat === cur,
        })),
    aim: lastCracker
      ? { k: banners.tie, text: 'One dart: bullseye 3, any hit 1' }
      : { k: 'HIT A NEW TREAT', text: hint(state) },
    tiles: [
      { k: 'Round', v: `${round}/${rounds}` },
      { k: 'Score', v: String(view.scores[cur] ?? 0) },
    ],
    readout: {
      k: container.charAt(0).toUpperCase() + container.slice(1),
      v: `${held}/${size}`,
      color: size - held === 1 ? GOLD : RED,
    },
  };
}
