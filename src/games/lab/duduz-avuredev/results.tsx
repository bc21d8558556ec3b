/*
 * Turns the state of a finished game into its results sheet. `results` works out who has won from
 * the winner and the Baron's seat, and takes the texts, places, scores and board from that.
 * `Night` fills the extra part: it asks `nights.news` what the game adds to the kept progress,
 * then hands the state on to `Session` for the table. Seats are indexes throughout, so names,
 * players and session figures must stay in the same order.
 */
import { classes } from '../../../ui/classes';
import type { Kept } from '../../show/keepsake';
import { awardRows } from '../kit/awards';
import { Facts, Unlocked } from '../kit/campaign/news';
import { FigureTable } from '../kit/figures';
import { nameOf } from '../kit/players';
import type { GameResults } from '../kit/types';
import { awards, NIGHTS } from './logic';
import { nights } from './nights';
import type { LampState } from './state';
import { BARON, colorOf } from './view';

const SHEET_DELAY_MS = 800;
/**
 * The place in the list is the number it spells: `WORDS[3]` is 'Three'. A margin above ten finds
 * nothing here and is shown in digits.
 */
const WORDS = ['No', 'One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven', 'Eight', 'Nine', 'Ten'];
const LAMPS = 20;

/**
 * Nights count from 1 and the list from 0, so night 1 reads `NIGHTS[0]`. A number outside the list
 * gives an empty name.
 */
const nightName = (night: number): string => NIGHTS[night - 1]?.name ?? '';
const shortly = (name: string): string => name.replace(' Night', '');

/**
 * A margin of 0 counts as false and so gets the sentence of its own when the town wins. For the
 * Baron, 1 gives 'One lamp short!' and 12 gives '12 lamps short!'.
 */
function marginLine({ winner, margin }: LampState): string {
  if (winner === 'heroes') return margin ? `Town saved by ${margin}!` : 'Town saved, not a lamp to spare!';
  return `${WORDS[margin] ?? margin} ${margin === 1 ? 'lamp' : 'lamps'} short!`;
}

/** The Seven Nights: those won, and the one just played. */
const Nights = ({ won, played }: { won: readonly boolean[]; played: number }) => (
  <ol class="da-nights">
    {NIGHTS.map(({ name }, place) => (
      <li key={name} class={classes(won[place] && 'won', place + 1 === played && 'now')}>
        {shortly(name)}
      </li>
    ))}
  </ol>
);

/**
 * The moon marks this game's Baron and the colour marks `botn`, who may sit elsewhere. Without
 * `sessionAfter` the table has its head and no rows.
 */
function Session({ state }: { state: LampState }) {
  const { names, sessionAfter, baron, botn, gameNo } = state;
  return (
    <div class="da-session lk-beside">
      <h2 class="pl-label">Session · game {gameNo}</h2>
      <FigureTable
        head={['', 'Baron wins', 'Dark as Baron', 'Lamplighter wins']}
        rows={(sessionAfter ?? []).map(({ baronWins, dark, heroWins }, seat) => ({
          name: `${names[seat]}${seat === baron ? ' ☾' : ''}`,
          color: seat === botn ? BARON : '#fff',
          figures: [baronWins, dark, heroWins],
        }))}
      />
    </div>
  );
}

function Night({ state, kept }: { state: LampState; kept: Kept }) {
  const { winner, lit, margin, night, botn } = state;
  const { progress, unlocked } = nights.news(state, kept);
  return (
    <>
      <Facts
        facts={[
          ['Lamps at dawn', lit],
          [winner === 'heroes' ? 'Saved by' : 'Short by', margin],
          ['Night', shortly(nightName(night))],
        ]}
      />
      <p class={classes('da-botn', botn !== null && 'named')}>
        Baron of the Night
        {botn === null ? <small>named once everyone has been Baron</small> : `: ${nameOf(state, botn)}`}
      </p>
      <Nights won={progress.won} played={night} />
      {unlocked !== undefined && <Unlocked step={nightName(unlocked)} />}
      <Session state={state} />
    </>
  );
}

/**
 * The Baron wins exactly when the town does not, hence the unequal sign in `wins`: in a saved town
 * his seat compares true with true and loses, while another seat compares true with false and
 * wins.
 */
export function results(state: LampState, kept: Kept): GameResults {
  const { winner, players, baron, lit } = state;
  const saved = winner === 'heroes';
  const wins = (seat: number) => saved !== (seat === baron);
  const epilogue = saved
    ? 'Moths chase the Baron out of town.'
    : `${nameOf(state, baron)} dances in the dark and trips over the cat.`;
  // Winners share place 1 and losers place 2. The two sides' scores add up to 20: with 12 lamps
  // lit each Lamplighter scores 12 and the Baron 8.
  return {
    kicker: saved ? 'LAMPLIGHTERS WIN' : 'THE BARON WINS',
    title: saved ? 'TOWN SAVED!' : 'BLACKOUT!',
    sub: `${marginLine(state)} ${epilogue}`,
    rows: awardRows(awards(state), (seat) => ({ name: nameOf(state, seat), color: colorOf(state, seat) })),
    noFirst: true,
    extra: <Night state={state} kept={kept} />,
    finish: players.map((_, seat) => ({
      seat,
      placed: wins(seat) ? 1 : 2,
      score: seat === baron ? LAMPS - lit : lit,
    })),
    board: players.map(({ name }, seat) => ({ name, win: wins(seat) })),
    delay: SHEET_DELAY_MS,
  };
}
