/*
 * Turns a finished game and the kept records into the result sheet. results writes the title, the
 * sentence below it and the award rows, and hands the rest to Day, which gets the campaign's news
 * from coast.news and shows the facts, the chips of the beaches and the team's wins.
 */
import { counted, dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import type { Kept } from '../../show/keepsake';
import { awardRows } from '../kit/awards';
import { Facts, Stars, TeamWins, Unlocked } from '../kit/campaign/news';
import { teamResult } from '../kit/campaign/team';
import { colorOf, nameOf } from '../kit/players';
import type { GameResults } from '../kit/types';
import { coast } from './campaign';
import { BEACHES, beachAt } from './coast';
import { awards } from './logic';
import type { BeachState } from './state';

const SHEET_DELAY_MS = 800;
/**
 * Indexed by the number of flags, which goes up to 7; a number without a word is shown in digits.
 */
const WORDS = ['No', 'One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven'];
/**
 * Places of the stars in a chip: a beach won with 2 stars lights 0 and 1.
 */
const STARS = [0, 1, 2];

/**
 * won and stars go by a beach's place in BEACHES, from 0, while played is compared with its own
 * number n.
 */
interface CoastProps {
  won: readonly boolean[];
  stars: readonly number[];
  played: number;
}

/** Round the Coast: a chip for each beach. */
const Coast = ({ won, stars, played }: CoastProps) => (
  <ol class="rv-coast lk-beside">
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
  // Shown after a win only; a lost game shows the visits held out in its place. A bucketMax of 0
  // means that the game had no bucket.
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
      <TeamWins
        wins={wins}
        own={own}
        step={(win) => beachAt(win.beach).name}
        value={(win) => dotted(counted(win.flags, 'flag'), String(win.score))}
      />
    </>
  );
}

export function results(state: BeachState, kept: Kept): GameResults {
  const { won, flags, heldOut, V, beach } = state;
  // Gives "One flag flying" or "Three flags flying". Used in the sentence for a win, where at
  // least one flag stands.
  const flying = `${WORDS[flags] ?? flags} flag${flags === 1 ? '' : 's'} flying`;
  return {
    ...teamResult(state, ({ dmg }) => dmg),
    title: won ? 'CASTLE STANDS!' : 'CRAB PICNIC!',
    sub: won
      ? `${flying} after the final tide at ${beachAt(beach).name}.`
      : `Held out for ${heldOut} of ${V} visits. The crabs are having tea on the ruins.`,
    rows: awardRows(awards(state), (seat) => ({ name: nameOf(state, seat), color: colorOf(state, seat) })),
    extra: <Day state={state} kept={kept} />,
    delay: SHEET_DELAY_MS,
  };
}
