import { joinedNames } from '../../../common/names';
import { counted, dotted, NO_FIGURE } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import type { Kept } from '../../show/keepsake';
import { Facts, Stars, TeamWins, Unlocked } from '../kit/campaign/news';
import type { GameResults } from '../kit/types';
import { coast } from './campaign';
import { BEACHES, beachAt } from './coast';
import { awards } from './logic';
import type { BeachState } from './state';
import { colorOf, GREY, nameOf } from './view';

const SHEET_DELAY_MS = 800;
const WORDS = ['No', 'One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven'];
const STARS = [0, 1, 2];
/** More names than these don't fit into a row. */
const MOST_HOLDERS = 3;

interface CoastProps {
  won: readonly boolean[];
  stars: readonly number[];
  played: number;
}

/** Round the Coast: a chip for each beach. */
const Coast = ({ won, stars, played }: CoastProps) => (
  <ol class="rv-coast">
    {BEACHES.map(({ n, name }, place) => (
      <li key={n} class={classes(won[place] && 'won', n === played && 'played')}>
        <b>{name}</b>
        <span role="img" aria-label={won[place] ? `${stars[place]} of 3 stars` : 'not won yet'}>
          {STARS.map((star) => (
            <i key={star} class={classes(won[place] && star < (stars[place] ?? 0) && 'lit')}>
              {won[place] ? '★' : '☆'}
            </i>
          ))}
        </span>
      </li>
    ))}
  </ol>
);

function Day({ state, kept }: { state: BeachState; kept: Kept }) {
  const { won, stars, score, flags, flagsMax, removed, bucketMax, bucketsUsed, heldOut, V, beach } = state;
  const { unlocked, wins, own, progress } = coast.news(state, kept);
  const bucket = bucketMax ? (bucketsUsed ? 'used' : 'unused') : 'off';
  return (
    <>
      {won && <Stars won={stars} />}
      <Facts
        facts={[
          ['Team score', score],
          ['Flags left', `${flags}/${flagsMax}`],
          ['Crab damage', removed],
          won ? ['Bucket', bucket] : ['Held out', `${heldOut}/${V}`],
        ]}
      />
      <Coast won={progress.won} stars={progress.stars} played={beach} />
      {unlocked !== undefined && <Unlocked step={beachAt(unlocked).name} />}
      {wins.length > 0 && (
        <TeamWins
          wins={wins.map((win) => ({
            text: dotted(win.names, beachAt(win.beach).name),
            value: dotted(counted(win.flags, 'flag'), String(win.score)),
            own: win === own,
          }))}
        />
      )}
    </>
  );
}

function holders(state: BeachState, seats: readonly number[]): string {
  if (seats.length > MOST_HOLDERS) return seats.length === state.n ? 'Everybody' : `${seats.length} players`;
  return seats.map((seat) => nameOf(state, seat)).join(' & ');
}

export function results(state: BeachState, kept: Kept): GameResults {
  const { won, flags, heldOut, V, beach, players, score } = state;
  const flying = `${WORDS[flags] ?? flags} flag${flags === 1 ? '' : 's'} flying`;
  return {
    kicker: won ? 'TEAM WIN' : 'TEAM LOSS',
    title: won ? 'CASTLE STANDS!' : 'CRAB PICNIC!',
    sub: won
      ? `${flying} after the final tide at ${beachAt(beach).name}.`
      : `Held out for ${heldOut} of ${V} visits. The crabs are having tea on the ruins.`,
    rows: awards(state).map(({ title, what, seats, value }) => ({
      rank: '★',
      name: title,
      sub: what,
      color: seats[0] === undefined ? GREY : colorOf(state, seats[0]),
      value: seats.length ? dotted(holders(state, seats), String(value)) : NO_FIGURE,
    })),
    noFirst: true,
    extra: <Day state={state} kept={kept} />,
    finish: players.map(({ dmg }, seat) => ({ seat, placed: won ? 1 : 2, score: dmg })),
    board: won ? [{ name: joinedNames(players.map((player) => player.name)), win: true, score }] : [],
    delay: SHEET_DELAY_MS,
  };
}
