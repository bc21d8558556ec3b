/*
 * Turns a finished battle into the sheet shown at its end. results fills in the title, the line
 * below it, the award rows and the wait in milliseconds, and hands over Battle as the extra part.
 * Battle asks trail.news, with the state and what was kept, for a new unlock and the team's wins.
 */
import { counted, NO_FIGURE } from '../../../common/wording';
import type { Kept } from '../../show/keepsake';
import { awardRows } from '../kit/awards';
import { Facts, Stars, TeamWins, Unlocked } from '../kit/campaign/news';
import { teamResult } from '../kit/campaign/team';
import { colorOf, nameOf } from '../kit/players';
import type { GameResults } from '../kit/types';
import { awards, beastieOf } from './logic';
import type { BeastieState } from './state';
import { trail } from './trail';
import { shortName } from './view';

const SHEET_DELAY_MS = 3400;

/**
 * Health left is read as slaps, one for each point: hp 3 speaks of 3 more.
 */
export const slapsLine = (hp: number): string => `${counted(hp, 'more slap')} would have done it`;

function Battle({ state, kept }: { state: BeastieState; kept: Kept }) {
  const { won, stars, score, hearts, heartsMax, visits, hp } = state;
  const { unlocked, wins, own } = trail.news(state, kept);
  return (
    <div class="lk-beside">
      {won && <Stars won={stars} />}
      <Facts
        facts={[
          ['Team score', won ? score : NO_FIGURE],
          ['Hearts left', `${hearts}/${heartsMax}`],
          ['Visits', visits],
          won ? ['Beastie', 0] : ['Health left', hp],
        ]}
      />
      {unlocked !== undefined && <Unlocked step={shortName(unlocked)} />}
      <TeamWins wins={wins} own={own} step={({ beastie }) => shortName(beastie)} />
    </div>
  );
}

/**
 * teamResult is spread first, so title, sub and the keys after it win over any of the same name in
 * it. sub gives the visits after a win and the health left after a loss.
 */
export function results(state: BeastieState, kept: Kept): GameResults {
  const { won, visits, hp } = state;
  const { name } = beastieOf(state);
  return {
    ...teamResult(state, ({ dmg }) => dmg),
    title: won ? 'RIVEZAR UDEVED!' : 'SAT ON!',
    sub: won ? `${name} beaten in ${counted(visits, 'visit')}` : `${slapsLine(hp)}. ${name} sits on the cake stall.`,
    rows: awardRows(awards(state), (seat) => ({ name: nameOf(state, seat), color: colorOf(state, seat) })),
    extra: <Battle state={state} kept={kept} />,
    delay: SHEET_DELAY_MS,
  };
}
