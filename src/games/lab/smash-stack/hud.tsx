/*
 * Turns the state and the view into what the HUD shows: who throws, the scores, the tiles and one
 * line of advice. Names, dart numbers and advice come from the state, while scores and bricks come
 * from the view, so that those figures move with the show. With the 3D scene it adds a small strip
 * and a map of the tower during play.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { sum } from '../../../common/numbers';
import { LabCommon } from '../../show/common';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import type { Context } from './events';
import { Live, Strip, TowerMap } from './panels';
import type { StackState } from './state';
import { goldsLeft, height, standing } from './tower';
import type { StackView } from './view';

/**
 * Picks the first advice that applies: the fixed text of the rubble or play-off, then a chain,
 * then gold, then a general hint.
 */
export function aim(state: StackState): NonNullable<HudModel['aim']> {
  const { phase } = state;
  if (phase === 'rubble') {
    return { k: 'RUBBLE VISIT', text: 'Single 10, double 20, treble 30, 25 = 20, bullseye 50' };
  }
  if (phase === 'playoff') {
    return { k: 'PLAY-OFF', text: 'One dart each: highest value wins (bullseye 50, 25, else number × ring)' };
  }
  const low = (column: number) => height(state, column) === 1;
  // Looks for a column on its last brick with a neighbour also on its last. Chipping the first
  // empties it, its fall pushes the last brick off the second, and that one falls in turn.
  const first = standing(state).find((column) => low(column) && LabCommon.neighbours(column).some(low));
  if (first) {
    const second = LabCommon.neighbours(first).find(low);
    return { text: `Columns ${first} and ${second} are on 1: chip ${first} to start a chain` };
  }
  // The gold under the lowest column comes first. With no gold left this is undefined, and the
  // general hint follows.
  const [gold] = goldsLeft(state).sort((a, b) => height(state, a) - height(state, b));
  if (gold) return { text: `Gold brick under ${gold} (${height(state, gold)} high): a treble flattens it` };
  return { text: 'Treble flattens a column; a double takes three; every column that falls hits its neighbours' };
}

function place({ phase, solo, round, visitDart }: StackState): string {
  if (phase === 'playoff') return 'PLAY-OFF · ONE DART';
  // visitDart counts the darts already thrown, so one more names the dart to come.
  const dart = `DART ${visitDart + 1} OF ${VISIT_DARTS}`;
  if (phase === 'rubble') return `RUBBLE VISIT · ${dart}`;
  return `${solo ? 'SOLO' : `ROUND ${round}`} · ${dart}`;
}

export function hud(state: StackState, view: StackView, { flat }: Pick<Context, 'flat'>): HudModel {
  const { cur, solo, players } = state;
  const color = colorOf(state, cur);
  const name = nameOf(state, cur);
  const { score = 0 } = view.players[cur] ?? {};
  // The score before this visit. The tile subtracts it from the moving score: at 300 points with
  // 110 from this visit it is 190, and while the view still stands at 230 the tile shows 40.
  const before = (players[cur]?.score ?? 0) - state.visit;
  return {
    who: { name: solo ? name : `${name} to throw`, color, sub: place(state) },
    pills: solo
      ? [{ k: 'DARTS', v: players[0]?.darts, color, on: true }]
      : view.players.map((player, seat) => ({
          k: nameOf(state, seat),
          v: player.score,
          color: colorOf(state, seat),
          on: seat === cur,
        })),
    aim: aim(state),
    tiles: [
      { k: 'Bricks', v: sum(view.h) },
      { k: 'This visit', v: score - before },
    ],
    readout: { k: 'Score', v: score, color },
    over: <Live live={view.live} />,
    // The 2D picture is both of these itself.
    ...(!flat && {
      lower: state.phase === 'play' && <Strip state={state} view={view} size="small" />,
      corner: state.phase === 'play' && <TowerMap state={state} view={view} />,
    }),
  };
}
