import { joinedNames } from '../../../common/names';
import { counted, dotted, NO_FIGURE } from '../../../common/wording';
import type { Kept } from '../../show/keepsake';
import { Facts, Stars, TeamWins, Unlocked } from '../kit/campaign/news';
import type { GameResults } from '../kit/types';
import { awards, beastieOf } from './logic';
import type { BeastieState } from './state';
import { trail } from './trail';
import { colorOf, nameOf, shortName } from './view';

const SHEET_DELAY_MS = 3400;
const NOBODY = '#8d98a5';

export const slapsLine = (hp: number): string => `${counted(hp, 'more slap')} would have done it`;

function Battle({ state, kept }: { state: BeastieState; kept: Kept }) {
  const { won, stars, score, hearts, heartsMax, visits, hp } = state;
  const { unlocked, wins, own } = trail.news(state, kept);
  return (
    <>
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
      {wins.length > 0 && (
        <TeamWins
          wins={wins.map((win) => ({
            text: dotted(win.names, shortName(win.beastie)),
            value: win.score,
            own: win === own,
          }))}
        />
      )}
    </>
  );
}

export function results(state: BeastieState, kept: Kept): GameResults {
  const { won, visits, hp, players, score } = state;
  const { name } = beastieOf(state);
  return {
    kicker: won ? 'TEAM WIN' : 'TEAM LOSS',
    title: won ? 'RIVEZAR UDEVED!' : 'SAT ON!',
    sub: won ? `${name} beaten in ${counted(visits, 'visit')}` : `${slapsLine(hp)}. ${name} sits on the cake stall.`,
    rows: awards(state).map(({ title, what, seats, value }) => ({
      rank: '★',
      name: title,
      sub: what,
      color: seats[0] === undefined ? NOBODY : colorOf(state, seats[0]),
      value: seats.length ? dotted(seats.map((seat) => nameOf(state, seat)).join(' & '), String(value)) : NO_FIGURE,
    })),
    noFirst: true,
    extra: <Battle state={state} kept={kept} />,
    finish: players.map(({ dmg }, seat) => ({ seat, placed: won ? 1 : 2, score: dmg })),
    board: won ? [{ name: joinedNames(players.map((player) => player.name)), win: true, score }] : [],
    delay: SHEET_DELAY_MS,
  };
}
