/*
 * Turns a finished game into its results page: the shared total, boats and medal at the top, then
 * each team's share of the light as a row and a bar, with all teams placed first.
 */
import { dotted } from '../../../common/wording';
import type { GameResults } from '../kit/types';
import { TEAM_BARS, TeamBars } from './flat/team-bars';
import { BOATS } from './logic';
import type { BeamState } from './state';
import { medalTitle } from './view';

/**
 * `newRecord` is set only where an earlier best was beaten, so `was` has a number to show.
 * Otherwise the higher figure stands: a best of 90 and a total of 84 read as 90.
 */
function recordLine({ newRecord, best, total }: BeamState): string {
  if (newRecord) return `NEW CLASS RECORD (was ${best})`;
  return best === null ? 'first record set' : `class record ${Math.max(best, total)}`;
}

/** The whole class shares it: no team is ranked. */
export function results(state: BeamState): GameResults {
  const { players, light, total, boats, medal } = state;
  return {
    kicker: 'HARBOUR PARTY',
    title: medalTitle(medal),
    sub: dotted(`${total} light`, `${boats} of ${BOATS} boats home`, recordLine(state)),
    rows: players.map(({ name, color, size }, seat) => ({
      rank: '',
      name,
      color,
      value: `${light[seat]} light`,
      sub: size === 1 ? '1 child' : `${size} children`,
    })),
    noFirst: true,
    extra: (
      <svg class="bb-graph" viewBox={`0 0 ${TEAM_BARS.width} ${TEAM_BARS.height}`} aria-hidden="true">
        <TeamBars teams={players.map(({ color }) => ({ color }))} light={light} />
      </svg>
    ),
    finish: players.map((_, seat) => ({ seat, placed: 1, score: light[seat] })),
    delay: 3400,
  };
}
