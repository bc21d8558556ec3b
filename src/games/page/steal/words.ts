/*
 * Puts the state, events and results of a game of steal into the short lines that players read.
 * The functions change nothing and work from what they are given. Lines about the turn look up the
 * player at `state.cur`, who carries a phase and round of their own. Lines about the end build on
 * `winnersOf`, which goes by the place in the standings.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { at } from '../../../common/lists';
import { shortName } from '../../../common/names';
import { counted } from '../../../common/wording';
import { boxesLeft, owner } from './logic';
import meta from './meta.json';
import { money } from './money';
import type { StealEvent, StealPlayer, StealResult, StealStanding, StealState } from './state';

/** By seat. */
export const COLORS = ['#ffd400', '#33b4ff', '#ff7a1a', '#3ddc84', '#ff5fa8', '#ffffff'] as const;

/**
 * A missing player and a name that shortens to nothing both come out as "Player", so callers can
 * pass a lookup that may fail.
 */
export const first = (player: Pick<StealPlayer, 'name'> | undefined): string =>
  shortName(player?.name ?? '') || 'Player';

export const firstUp = (state: StealState): string => first(state.players[state.cur]);

/** On the box of whoever is up. A computer's, or an opponent's online, would be taken for the reader's. */
export const ownTag = (player: StealPlayer, online: boolean): string =>
  player.cpu || online ? first(player) : 'Yours';

/** What whoever is up has to do, under their name. */
export function stageText(state: StealState, left = boxesLeft(state)): string {
  const { own, phase, round } = at(state.players, state.cur);
  // The final is tested first, as it replaces the round line whatever else the player's state
  // says.
  if (phase === 'final') return `FINAL · ${meta.title.toUpperCase()}`;
  // The test is for null itself, not for a falsy box number.
  if (own === null) return 'PICK YOUR BOX';
  return `ROUND ${round} · ${VISIT_DARTS} DARTS · ${left} ${left === 1 ? 'BOX' : 'BOXES'} LEFT`;
}

/** For the sign; null leaves it as it is. */
export function turnLine(state: StealState): string | null {
  const { phase, toOpen } = at(state.players, state.cur);
  if (phase === 'offer') return 'The banker is about to call';
  if (phase === 'pick') return `${firstUp(state)} · pick your box`;
  if (phase === 'open') return `${firstUp(state)} · ${counted(toOpen, 'dart')} to throw`;
  return phase === 'final' ? `${firstUp(state)} · ${meta.title.toLowerCase()}?` : null;
}

/**
 * There is no default case: under strict null checks a new reason without a line here fails to
 * compile.
 */
export function wastedLine(event: Extract<StealEvent, { t: 'wasted' }>, state: StealState): string {
  switch (event.why) {
    case 'own':
      return 'That is your box';
    case 'taken':
      return `Box ${event.n} belongs to ${first(state.players[owner(state, event.n ?? 0)])}`;
    case 'open':
      return 'Already open';
    case 'answer':
      return 'Left half accepts · right half declines';
    case 'final':
      return 'Hit the other box or your own';
    case 'bull':
      return 'Bull · no box';
    case 'miss':
      return 'Miss';
  }
}

/** Empty for whoever never had a box. */
export function howEnded(result: StealResult | null): string {
  if (!result) return '';
  const { how, box, round, ended } = result;
  if (how === 'deal') return `Took the offer in round ${round}`;
  if (how === 'steal') return `Stole box ${box}`;
  // Whatever is neither a deal nor a steal ends up here, and `ended` tells a box still held when
  // the deal was done from one kept.
  return ended ? `Held box ${box} when the deal was done` : `Kept box ${box}`;
}

/** Those with the most money: more than one is a draw. */
export const winnersOf = (rows: readonly StealStanding[]): StealStanding[] => rows.filter(({ placed }) => placed === 1);

export function verdict(rows: readonly StealStanding[]): string {
  // `level` holds whoever shares first place with the winner, so one entry is enough for a draw.
  const [winner, ...level] = winnersOf(rows);
  const amount = money(winner?.amount ?? 0);
  return level.length ? `It's a draw, with ${amount}.` : `${first(winner)} wins, with ${amount}.`;
}

export const winnerTitle = (rows: readonly StealStanding[]): string =>
  winnersOf(rows)
    .map(({ name }) => name.toUpperCase())
    .join(' & ');
