/*
 * Turns state and view into the model the HUD shows: thrower, pills, creaky numbers, tiles, sack,
 * dart slots and button. Everything is computed from its arguments on each call and nothing is
 * kept. Banks, the pills' badges and the sack come from the view, so they can wait until a dart
 * has been seen; phase, round and thrower come from the state.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { range } from '../../../common/numbers';
import { dotted } from '../../../common/wording';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import type { CaveState } from './state';
import { type CaveView, GOLD, gemsText, numbersText, PINK, RED } from './view';
import { zoneNow } from './zone';

const NEXT_DART = ['Next', <span class="zv-wide"> dart</span>];

/**
 * There is no button outside play. It is lit from the first dart on; with an empty sack the note
 * tells a skipped go, before any dart, from a sack that is still empty after one.
 */
function button({ phase, sack, visitDart }: CaveState): HudModel['button'] {
  if (phase !== 'play') return undefined;
  const empty = visitDart ? 'sack is empty' : 'skip this go';
  return {
    label: 'TIPTOE AWAY',
    note: sack ? `bank ${gemsText(sack)}` : empty,
    lit: visitDart > 0,
    action: { type: 'stop' },
    endsVisit: true,
  };
}

function slots({ vdarts }: CaveState, { k, kind }: CaveView): HudModel['slots'] {
  return range(1, VISIT_DARTS).map((dart) => {
    // Only dart k, the one in view, takes its colour from kind. Earlier bulls stay gold through
    // vdarts; a wake needs no such memory, as it ends the visit.
    const did = dart === k ? kind : null;
    if (did === 'wake') return { color: RED };
    return did === 'egg' || vdarts[dart - 1] === 'BULL' ? { color: GOLD } : undefined;
  });
}

/**
 * A tiptoe-off replaces the whole line, since neither badges nor the little tiptoer's half sack
 * count there.
 */
function subline({ players, badgesOn, phase, cur }: CaveState): string {
  if (phase === 'off') return 'TIPTOE-OFF · ONE DART';
  return dotted(
    players[cur]?.little && 'LITTLE TIPTOER',
    badgesOn ? `BRAVE BADGES ${players[cur]?.badges}/3` : 'SHHH...',
  );
}

export function hud(state: CaveState, view: CaveView, { flat }: { flat: boolean }): HudModel {
  const { players, cur, phase, round, rounds, badgesOn, visitDart, over } = state;
  const { banks, badges, sack } = view;
  const off = phase === 'off';
  // When no number creaks the list is empty and the aim is left out. The Next tile is capped, so
  // after the third dart it still reads ×3 rather than ×4.
  const zone = zoneNow(state);
  return {
    who: { name: `${nameOf(state, cur)} to throw`, color: colorOf(state, cur), sub: subline(state) },
    // The 2D view has the players' own rows.
    pills: flat
      ? undefined
      : players.map(({ name }, seat) => ({
          k: [name, badgesOn && '★'.repeat(badges[seat] ?? 0)].filter(Boolean).join(' '),
          v: String(banks[seat]),
          color: colorOf(state, seat),
          on: seat === cur && !over,
        })),
    aim: zone.length ? { k: off ? 'TIPTOE-OFF · CREAKY' : 'CREAKY NOW', text: numbersText(zone) } : undefined,
    tiles: [
      { k: 'Round', v: off ? 'OFF' : `${round}/${rounds}` },
      ...(over ? [] : [{ k: NEXT_DART, v: off ? '×1' : `×${Math.min(VISIT_DARTS, visitDart + 1)}` }]),
    ],
    readout: { k: 'Sack', v: String(sack), color: PINK },
    slots: slots(state, view),
    button: button(state),
  };
}
