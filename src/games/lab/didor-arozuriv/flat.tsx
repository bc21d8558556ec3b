/*
 * Draws the match as a flat page: the board on one side, the house player's picture and a slate of
 * scores on the other. FlatView works out the visit to show once and gives it to both Board and
 * Slate, so the marks in the board and the line of darts under the scores agree. Everything is
 * derived from the state and the view at each render, and nothing is kept between renders.
 */
import { classes } from '../../../ui/classes';
import { Fit } from '../../../ui/fit';
import { Instant } from '../../../ui/trailing';
import { BoardSVG } from '../kit/board-svg';
import { Confetti } from '../kit/confetti';
import { colorOf, nameOf } from '../kit/players';
import { FACES } from './house';
import type { ChampionState } from './state';
import { averageText, type ChampionView, HOUSE_COLOR, houseAverageText, legsLabel, slateNote, target } from './view';

const ASSETS = './didor-arozuriv-assets';
const INK = '#120d06';
/** By the letters of the mark: "1", "1·2" or "1·2·3". */
const MARK_SIZES: Record<number, number> = { 1: 12, 3: 10, 5: 7 };

interface VisitView {
  name: string;
  color: string;
  darts: readonly string[];
}

/** The darts in the board: the house's while it throws, else this visit's or the last one's, until the house has answered. */
function visitShown(state: ChampionState, { houseDarts }: ChampionView): VisitView | null {
  const { visit, prevVisit, cur, house, phase, seq, pos } = state;
  if (houseDarts.length) return { name: house.short, color: HOUSE_COLOR, darts: houseDarts };
  // Right after the house's place in the order the board is bare, so prevVisit does not come back
  // once houseDarts is empty. At pos 0, at(-1) reads the last entry of seq: with the order 0, 'H'
  // the first player also comes after the house.
  if (phase === 'play' && !visit.length && seq.at(pos - 1) === 'H') return null;
  // Darts of the visit under way come first, then prevVisit with the seat that threw it. Lacking
  // both, the empty list makes the next line return null, so a VisitView has at least one dart.
  const { seat, darts } = visit.length ? { seat: cur, darts: visit } : (prevVisit ?? { seat: cur, darts: [] });
  return darts.length ? { name: nameOf(state, seat), color: colorOf(state, seat), darts } : null;
}

/** The board's cell for a shot: single darts are shown in the outer bed. */
const cellOf = (code: string): string => code.replace('S', 'O');

function Board({ state, shown }: { state: ChampionState; shown: VisitView | null }) {
  // Groups the darts by cell, each as its place in the visit counted from 1. T20 T20 S20 gives T20
  // the places 1 and 2, and O20 the place 3.
  const landed = new Map<string, number[]>();
  for (const [place, code] of (shown?.darts ?? []).entries()) {
    const cell = cellOf(code);
    landed.set(cell, [...(landed.get(cell) ?? []), place + 1]);
  }
  // Without a target this is an empty string, which equals no zone and number, so no cell is
  // highlighted.
  const next = cellOf(target(state) ?? '');
  const marks = (cell: string) => landed.get(cell)?.join('·');
  const { color } = shown ?? {};
  return (
    <BoardSVG
      rim="#17130f"
      cell={(number, zone) => {
        const text = marks(zone + number);
        // The size goes by the length of the joined text and not by the count of darts: two darts
        // read "1·2", three characters, hence the key 3 and size 10.
        const size = MARK_SIZES[text?.length ?? 0];
        // Marks come before the highlight: a treble 20 that already holds a dart keeps its fill
        // and text, even when it is the next target again.
        if (text) return { fill: color, stroke: '#fff', sw: 1.6, text, size, color: INK };
        return zone + number === next ? { look: 'next', stroke: '#ffe28a', sw: 2 } : undefined;
      }}
      num={(number) => (next.slice(1) === String(number) ? { color: '#ffd24a', size: 15 } : undefined)}
      bull={(ring) => {
        // The bull is drawn apart from the numbered cells, so its rings are looked up by their
        // dart codes. Both rings take the visit's colour, but the text is written in ring B alone.
        const text = marks(ring === 'B' ? 'BULL' : '25');
        return text ? { fill: color, text: ring === 'B' ? text : undefined } : undefined;
      }}
    >
      {/^(BULL|25)$/.test(next) && <circle class="next-bull" r={next === 'BULL' ? 8 : 15} />}
    </BoardSVG>
  );
}

interface RowProps {
  name: string;
  legs: number;
  color: string;
  average: string;
  last: string | number | null | undefined;
  rem: number | undefined;
  on: boolean;
  house?: boolean;
}

/**
 * The last score is compared with null and undefined instead of being tested for truth, so that a
 * visit of 0 still shows. Legs must be a whole number of 0 or more, as they become that many
 * strokes.
 */
const Row = ({ name, legs, color, average, last, rem, on, house }: RowProps) => (
  <li class={classes(on && 'on', house && 'house')} style={{ '--tint': color }}>
    <div>
      <Fit>
        {name} <i>{'|'.repeat(legs)}</i>
      </Fit>
      <small>
        avg {average}
        {last !== null && last !== undefined && ` ·\u00a0last\u00a0${last}`}
      </small>
    </div>
    <strong>
      <Instant>{rem}</Instant>
    </strong>
  </li>
);

function Slate({ state, view, shown }: { state: ChampionState; view: ChampionView; shown: VisitView | null }) {
  const { players, house, start, legsNeeded } = state;
  // In a match of a single leg the strokes would tell nothing, so the tally stays 0 there. A seat
  // missing from view.legs counts as 0 too.
  const tally = (legs = 0) => (legsNeeded > 1 ? legs : 0);
  return (
    <div class={classes('da-slate lk-said', players.length > 2 && 'many')}>
      <p>
        {start} · {legsLabel(state)}
      </p>
      <ol>
        {players.map((player, seat) => (
          <Row
            key={seat}
            name={player.name}
            legs={tally(view.legs[seat])}
            color={colorOf(state, seat)}
            average={averageText(player)}
            last={view.last[seat]}
            rem={view.rem[seat]}
            on={typeof view.active === 'number' && seat === state.cur}
          />
        ))}
        <Row
          house
          name={house.short}
          legs={tally(view.hlegs)}
          color={HOUSE_COLOR}
          average={houseAverageText(state)}
          last={view.hlast}
          rem={view.house}
          on={view.active === 'house'}
        />
      </ol>
      <p class="note">{slateNote(state, view)}</p>
      {shown && (
        <p class="darts" style={{ color: shown.color }}>
          {shown.name}: {shown.darts.map((code) => code.replace(/^M\d+/, 'MISS')).join(' · ')}
        </p>
      )}
    </div>
  );
}

export function FlatView({ state, view }: { state: ChampionState; view: ChampionView }) {
  const shown = visitShown(state, view);
  const { house, winner, phase } = state;
  // The tension is for a player's turn: it is off while the house is active and in phases other
  // than play, even if the view is on a finish.
  const tense = view.onFinish && phase === 'play' && view.active !== 'house';
  // Confetti needs both the slump mood and a winning seat, and takes that seat's colour. The null
  // check matters because a winner may be seat 0, which is falsy.
  return (
    <div class={classes('lk-duo da-flat', tense && 'tense')}>
      <div class="da-board">
        <Board state={state} shown={shown} />
      </div>
      <div class="da-wall">
        <img class={classes('da-house', view.mood)} src={`${ASSETS}/${FACES[house.idx]}-${view.mood}.webp`} alt="" />
        <Slate state={state} view={view} shown={shown} />
      </div>
      {view.mood === 'slump' && winner !== null && winner !== 'house' && <Confetti color={colorOf(state, winner)} />}
    </div>
  );
}
