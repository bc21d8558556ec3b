/*
 * Builds the closing screen's data from a `RuneState`. `results` looks only at the mode: 'coop'
 * goes to `coop`, which makes one row for each chest, and other modes go to `duel`, which makes
 * one row for each side with the winner on top. Both also give `finish` by seat and `board` by
 * player name, so scores are repeated for people who share them. Neither assigns anything to the
 * state.
 */
import { at } from '../../../common/lists';
import { counted, dotted } from '../../../common/wording';
import type { GameResults } from '../kit/types';
import { sideName, standings } from './logic';
import { runeOf } from './runes';
import type { RuneState } from './state';
import { codeText, NUMERALS, perfectText, runeText, secondWord, sideColor, winsText } from './view';

const OPEN = '#3ddc84';
const SEALED = '#ff7a5c';
const STARS = 3;

function coop(state: RuneState): GameResults {
  const { won, stars, score, locks, perfect, pool, used, chests, players } = state;
  // A co-op win shows these figures inside `spare`, a loss shows them alone.
  const figures = dotted(`${score} points`, `${locks} of 3 locks`, counted(perfect, 'Perfect rune'));
  // With 2 stars the line starts with ★★☆. `stars` must stay between 0 and `STARS`, since `repeat`
  // throws on a negative count.
  const spare = `${'★'.repeat(stars)}${'☆'.repeat(STARS - stars)}  ${dotted(figures, `${counted(pool - used, 'visit')} to spare`)}`;
  return {
    kicker: won ? 'CO-OP WIN' : 'CO-OP',
    title: won ? 'ALL THREE LOCKS OPEN' : 'SPELL BROKEN',
    sub: won ? spare : figures,
    noFirst: true,
    rows: chests.map(({ code, open, openedOn, perfect: exact }, lock) => ({
      rank: NUMERALS[lock],
      name: `Lock ${NUMERALS[lock]}`,
      color: open ? OPEN : SEALED,
      value: open ? 'Open' : 'Sealed',
      sub: dotted(
        `Code ${codeText(code)}  (${code.map((number) => runeText(runeOf(number))).join(', ')})`,
        open && `visit ${openedOn}`,
        perfectText(exact),
      ),
    })),
    finish: players.map((_, seat) => ({ seat, placed: won ? 1 : 2, score })),
    board: players.map(({ name }) => ({ name, win: won, score })),
  };
}

/**
 * The shoot-off is tested first, so it wins over any opened lock. Without a winner the text falls
 * back on side 0, as `duel` does.
 */
function verdict({ how, sides, winner }: RuneState): string {
  if (how === 'shootoff') return 'Won the shoot-off';
  return how === 'best' ? 'Best guess of the night' : `Opened the lock on visit ${sides[winner ?? 0]?.opened}`;
}

function duel(state: RuneState): GameResults {
  const { sides, chests, players } = state;
  const winner = state.winner ?? 0;
  // The winner leads whatever `standings` says: winner 1 with standings 0, 1, 2 gives 1, 0, 2.
  const order = [winner, ...standings(state).filter((side) => side !== winner)];
  return {
    kicker: 'WINNER',
    title: winsText(state, winner).toUpperCase(),
    sub: verdict(state),
    rows: order.map((index) => {
      const { opened: visit, perfect, best, score } = at(sides, index);
      // A side without a best visit counts as 0 of both.
      const { glows = 0, flickers = 0 } = best ?? {};
      const guess = `Best visit: ${counted(glows, 'Glow')}, ${counted(flickers, secondWord(state))}`;
      return {
        name: sideName(state, index),
        color: sideColor(state, index),
        value: `${score} pts`,
        sub: dotted(
          visit === null ? guess : `Opened on visit ${visit}`,
          perfectText(perfect),
          `code ${codeText(at(chests, index).code)}`,
        ),
      };
    }),
    finish: order.flatMap((index, place) => {
      // Team members share their side's place and its full score.
      const { members, score } = at(sides, index);
      return members.map((seat) => ({ seat, placed: place + 1, score }));
    }),
    board: sides.flatMap(({ members, score }, index) =>
      members.map((seat) => ({ name: at(players, seat).name, win: index === winner, score })),
    ),
  };
}

export const results = (state: RuneState): GameResults => (state.mode === 'coop' ? coop(state) : duel(state));
