/*
 * Turns a finished game into what the end screen shows. The standings put the sides in order, and
 * the first of them supplies the headline, the subtitle and the facts below. A side playing alone
 * gets its points as the title and a star rating; otherwise each side gets a row.
 */
import { counted, dotted } from '../../../common/wording';
import { Facts, Stars } from '../kit/campaign/news';
import type { GameResults } from '../kit/types';
import { SOLO_MAX, STARS, standings, stars } from './logic';
import type { HowWon, RozoViState, Side } from './state';
import { colorOf, exactly } from './view';

/**
 * The index is the number of Bang Ons; from 5 on there is no entry, and inWords falls back to
 * exactly.
 */
const COUNTS = ['No Bang Ons', 'One Rozo Vi', 'Two Bang Ons', 'Three Bang Ons', 'Four Bang Ons'];
const LEVEL: Readonly<Record<Exclude<HowWon, 'points'>, string>> = {
  shoot: 'Level on points, Bang Ons and gaps: won the shoot-off.',
  gaps: 'Level on points and Bang Ons: the smaller total gap wins.',
  rozovis: 'Level on points: more Bang Ons wins.',
};
const RESULTS_DELAY_MS = 600;

const inWords = (rozoVis: number): string => COUNTS[rozoVis] ?? exactly(rozoVis);

/**
 * A tie-break is explained by LEVEL, anything else by the Bang Ons. Two of them with fast at 3
 * give "Two Bang Ons and the fastest lock 3 times."; fast at 1 drops the count.
 */
function howWon({ how }: RozoViState, { rozoVis, fast }: Side): string {
  if (how && how !== 'points') return LEVEL[how];
  if (!fast) return `${inWords(rozoVis)}.`;
  return `${inWords(rozoVis)} and the fastest lock${fast > 1 ? ` ${fast} times` : ''}.`;
}

function Extra({ side: { pts, rozoVis, gapSum }, alone }: { side: Side; alone: boolean }) {
  return (
    <>
      {alone && <Stars won={stars(pts)} />}
      <Facts
        facts={[
          ['Points', pts],
          ['Bang Ons', rozoVis],
          ['Total gap', gapSum],
        ]}
      />
      {alone && <p class="rv-best">{`Stars at ${STARS.join(' · ')} points (best ${SOLO_MAX})`}</p>}
    </>
  );
}

export function results(state: RozoViState): GameResults {
  const { sides, rounds, winners } = state;
  const order = standings(state);
  const best = sides[order[0] ?? 0] as Side;
  const alone = sides.length === 1;
  const wins = best.members.length > 1 ? 'WIN!' : 'WINS!';
  // Members of a side share its place and score in finish, so a winning pair gives two entries
  // placed 1. The board keeps the order of sides, not that of the standings.
  return {
    kicker: alone ? 'WORKSHOP CLOSED' : 'WINNER',
    title: (alone ? counted(best.pts, 'point') : `${best.name} ${wins}`).toUpperCase(),
    sub: alone ? `${inWords(best.rozoVis)} out of ${rounds}. Total gap ${best.gapSum}.` : howWon(state, best),
    rows: alone
      ? undefined
      : order.map((index) => {
          const { name, pts, rozoVis, gapSum, fast } = sides[index] as Side;
          return {
            name,
            color: colorOf(index),
            value: `${pts} pts`,
            sub: dotted(exactly(rozoVis), `total gap ${gapSum}`, `fastest lock ${fast}x`),
          };
        }),
    extra: <Extra side={best} alone={alone} />,
    finish: order.flatMap((index, place) =>
      (sides[index]?.members ?? []).map((seat) => ({ seat, placed: place + 1, score: sides[index]?.pts ?? 0 })),
    ),
    board: sides.map(({ name, pts }, index) => ({ name, win: winners.includes(index), score: pts })),
    delay: RESULTS_DELAY_MS,
  };
}
