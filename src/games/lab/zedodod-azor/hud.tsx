/*
 * Builds the model of the panels around the road from one game state and one view. Turn, rules and
 * totals come from the state, while rows, hats and finishes in the pills and the readout come from
 * view.hogs, so these follow what the view shows. The hint tries darts through bestDart and
 * preview. Race and Endless share the frame and differ in tiles, pills and notes; a hop-off
 * replaces the notes and the readout.
 */
import { MISS, shotLabel } from '../../../common/dart';
import { at } from '../../../common/lists';
import { range } from '../../../common/numbers';
import { counted, dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import { bestDart } from './aim';
import { preview } from './logic';
import { Ring } from './ring';
import { FINISH } from './road';
import type { AzorState } from './state';
import { type AzorView, COLOR, STEER_WORD } from './view';

/**
 * Indexed by the hops of a dart, so the empty first entry only keeps 1 to 3 in line with their
 * words.
 */
const RING_WORD = ['', 'Single', 'Double', 'Treble'];
const HATS = 3;

/**
 * Two lives give "●●○". Null, as in a race, counts as 0 and gives three empty hats.
 */
export const hats = (lives: number | null): string =>
  range(1, HATS)
    .map((hat) => (hat <= (lives ?? 0) ? '●' : '○'))
    .join('');

function aim(state: AzorState): HudModel['aim'] {
  if (state.phase === 'hopoff') {
    return { k: 'HOP-OFF', text: 'Treble or bullseye 3, double or 25 scores 2, single 1' };
  }
  const best = bestDart(state);
  if (!best) {
    // A miss still takes its turn on the road, so waiting is offered only if preview finds no bump
    // for it.
    const waits = preview(state, MISS).bump ? '' : ', or wait with a miss';
    return { text: `Tricky! Bullseye for a bubble shield${waits}` };
  }
  return { text: `${RING_WORD[best.hops]} ${STEER_WORD[best.steer]} (${shotLabel(best.dart)}) lands safe` };
}

/** How far everybody has come in the race. */
function Strip({ state, view }: { state: AzorState; view: AzorView }) {
  // A marker's height is its share of the way: row 10 of 20 sits at 50%. Rows past the finish are
  // cut to 100%.
  return (
    <div id="za-strip">
      <b>{FINISH}</b>
      <div>
        {view.hogs.map(({ row }, seat) => (
          <i
            key={seat}
            class={classes(seat === view.seat && 'on')}
            style={{ '--tint': colorOf(state, seat), bottom: `${(100 * Math.min(row, FINISH)) / FINISH}%` }}
          >
            {seat + 1}
          </i>
        ))}
      </div>
      <b>0</b>
    </div>
  );
}

export function hud(state: AzorState, view: AzorView): HudModel {
  const { players, cur, phase, mode, round, cap, dartsLeft, hop, over, leaderboard, record } = state;
  const race = mode === 'race';
  const hopoff = phase === 'hopoff';
  // Two seats matter here: cur is about to throw, view.seat is the one whose figures fill tiles
  // and readout.
  const { shield, lives } = at(players, cur);
  const { bumps, best, darts } = at(players, view.seat);
  const shown = at(view.hogs, view.seat);
  const left = counted(dartsLeft, 'dart').toUpperCase();
  const notes = [`${left} LEFT`, !race && `HATS ${hats(lives)}`, shield > 0 && counted(shield, 'shield').toUpperCase()];
  const alone = !race && players.length === 1;
  return {
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color: colorOf(state, cur),
      sub: hopoff ? 'HOP-OFF · ONE DART · BIGGEST HOP WINS' : dotted(...notes),
    },
    pills: alone
      ? [
          { k: 'Hats', v: hats(shown.lives), color: colorOf(state, 0), on: true },
          leaderboard
            ? { k: 'Today’s best', v: Math.max(best, record), color: COLOR.gold }
            : { k: 'Your best', v: best, color: COLOR.gold },
        ]
      : players.map(({ name, best: furthest }, seat) => {
          const { row, finished, out } = at(view.hogs, seat);
          // Across goes before out, and someone out shows their furthest row from the state
          // instead of the row they stand on.
          const v = finished ? 'ACROSS' : out ? `BEST ${furthest}` : row;
          return { k: name, v, color: colorOf(state, seat), on: seat === cur && !over };
        }),
    aim: aim(state),
    tiles: race
      ? [
          { k: 'Round', v: `${round}/${cap}` },
          { k: 'Bumps', v: bumps },
        ]
      : [
          { k: 'Best', v: best },
          { k: 'Darts', v: darts },
        ],
    readout: hopoff
      ? { k: 'HOP-OFF', v: `TRY ${hop?.rounds}`, color: COLOR.gold }
      : { k: 'Row', v: race ? `${Math.min(shown.row, FINISH)}/${FINISH}` : shown.row, color: COLOR.gold },
    side: race && !over && <Strip state={state} view={view} />,
    corner: !over && !hopoff && <Ring state={state} />,
  };
}
