/*
 * Turns a finished match into the rows of a comparison table, with one cell for each side in the
 * order of the match's sides. Each row reads a figure from a side's players or from the side
 * itself, finds the best of them, and then marks and scales every cell against it. Text and value
 * travel separately, so a row can show something without ranking it.
 */
import { NO_FIGURE, oneDecimal, percentText } from '../../../common/wording';
import { type Match, membersOf, type Player, type Side } from './match';
import type { Settings } from './settings';
import { average, checkoutRate, doublesHit, firstNine } from './stats';

interface ReviewCell {
  text: string;
  /** The best of its row, where there is another side to beat. */
  best: boolean;
  /** From 0 to 1, how it compares with the row's best. */
  share: number;
}

export interface ReviewRow {
  label: string;
  /** One for each side. */
  cells: ReviewCell[];
}

/** A side's figure; without a value it is not ranked. */
interface Figure {
  text: string;
  value: number | null;
}

const figure = (value: number | null, text: (value: number | null) => string): Figure => ({ value, text: text(value) });

/**
 * A highest of 0 means that there was none yet, so the text falls back to the placeholder.
 */
const highest = (field: 'hiVisit' | 'hiCo') => (players: Player[]) =>
  figure(Math.max(...players.map((player) => player[field])), (value) => String(value || NO_FIGURE));

function bestLeg(players: Player[]): Figure {
  // Players who never checked out a leg drop out here, since an empty list flattens to nothing.
  // The length check below keeps Math.min from returning Infinity for an empty list.
  const won = players.flatMap((player) => player.bestLeg ?? []);
  return figure(won.length ? Math.min(...won) : null, (darts) => (darts ? `${darts} darts` : NO_FIGURE));
}

/** The table at the end of a match. */
export function review({ unit }: Settings, match: Match): ReviewRow[] {
  function row(label: string, of: (players: Player[], side: Side) => Figure, bestOf = Math.max): ReviewRow {
    const figures = match.sides.map((side) => of(membersOf(match, side), side));
    // Null values are left out. If none remain, the result is an infinity that no cell equals, so
    // nobody is marked.
    const top = bestOf(...figures.flatMap(({ value }) => value ?? []));
    // Smaller over larger works whether high or low is best: 2 darts against 4 gives 0.5, as does
    // an average of 30 against 60. A missing or zero value gets 0, which also avoids dividing 0 by
    // 0.
    const cells = figures.map(({ text, value }) => ({
      text,
      best: figures.length > 1 && value === top,
      share: value ? Math.min(value, top) / Math.max(value, top) : 0,
    }));
    return { label, cells };
  }

  return [
    row('MATCH SCORE', (_, side) => ({
      value: side[unit],
      text: unit === 'sets' ? `${side.sets}–${side.legsTotal}L` : String(side.legs),
    })),
    row('MATCH AVERAGE', (players) => figure(average(players), oneDecimal)),
    row('FIRST 9 AVG', (players) => figure(firstNine(players), oneDecimal)),
    row('CHECKOUT %', (players) => figure(checkoutRate(players), percentText)),
    row('DOUBLES HIT', (players) => ({ value: null, text: doublesHit(players) })),
    row('HIGH SCORE *', highest('hiVisit')),
    row('BEST LEG *', bestLeg, Math.min),
    row('HIGH CHECKOUT *', highest('hiCo')),
  ];
}
