/*
 * Draws the quiz card: the question, its answers around a small board, and a line of what each
 * zone is worth. What has been announced so far comes from the view, namely the question, marks,
 * points and picks, while the state supplies the turn, the tie-break and the bull. While the view
 * has no question, the card shows whose turn it is instead. Marks are kept by quarter and drive
 * both the board and the answers, so the two change together.
 */
import { pointAt } from '../../../common/board';
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { BoardSVG } from '../kit/board-svg';
import { nameOf } from '../kit/players';
import { LETTERS, QUARTERS, VALUES, zoneOf } from './logic';
import type { Level, Quarter, QuizState, QuizVisit, Zone } from './state';
import { colorOf, LEVEL_NAMES, type Marks, type QuizView, SIGNS, sideName } from './view';

/**
 * These numbers index LETTERS, QUARTERS, the marks and the question's answers alike, so all of
 * them have to keep the same order.
 */
const ANSWERS: readonly Quarter[] = [0, 1, 2, 3];
const ZONE_NAMES: Record<Zone, string> = { outer: 'Quarter', middle: 'Middle three', heart: 'Heart' };
const WEDGE = [['W', 15, 96]] as const;
/** Longer words may break, at their soft hyphens. */
const MOST_LETTERS = 9;
const DARK = '#140c06';
const GONE = '#3a332c';
/** How far a number's colour is darkened, by what it is worth. */
const SHADE: Record<Level, Record<Zone, number>> = {
  easy: { outer: 0.15, middle: 0.15, heart: 0.15 },
  medium: { outer: 0.62, middle: 0.25, heart: 0.25 },
  hard: { outer: 0.62, middle: 0.25, heart: 0 },
};

/** `share` of the second colour in the first. */
function mixed(color: string, other: string, share: number): string {
  // Expects a colour as # and six digits, in which the channels start at 1, 3 and 5. White with a
  // 0.25 share of DARK gives rgb(196 194 193).
  const channel = (hex: string, at: number) => Number.parseInt(hex.slice(at, at + 2), 16);
  const mix = (at: number) => Math.round(channel(color, at) * (1 - share) + channel(other, at) * share);
  return `rgb(${mix(1)} ${mix(3)} ${mix(5)})`;
}

/** The board as the question sees it: four answers, and where each is worth most. */
function QuarterBoard({ level, marks }: { level: Level; marks: Marks }) {
  const cell = (number: number) => {
    const place = zoneOf(number);
    if (!place) return undefined;
    const { q, zone } = place;
    // Tested before any colour is mixed, so a removed quarter loses its shades and its rims as
    // well.
    if (marks[q] === 'out') return { fill: GONE };
    const fill = mixed(QUARTERS[q].color, DARK, SHADE[level][zone]);
    // Rims set off the zones that are worth aiming at: a heavy white one for the heart on hard, a
    // thin cream one for the other inner zones on medium and hard. Easy has none.
    const rim =
      level === 'hard' && zone === 'heart'
        ? { stroke: '#ffffff', sw: 2.6 }
        : level !== 'easy' && zone !== 'outer'
          ? { stroke: '#f7e7c0', sw: 1.4 }
          : {};
    return { fill, ...rim };
  };
  const num = (number: number) => {
    const place = zoneOf(number);
    // The number goes grey along with its quarter, and also when it belongs to no quarter.
    return { size: 15, color: place && marks[place.q] !== 'out' ? QUARTERS[place.q].color : '#6d645a' };
  };
  return (
    <BoardSVG
      rim="#1d130b"
      zones={WEDGE}
      cell={cell}
      num={num}
      bull={(ring) => ({ fill: ring === 'B' ? '#ffd84a' : '#8a6a1a' })}
    >
      {ANSWERS.filter((answer) => marks[answer] !== 'out').map((answer) => {
        // The letters stand a quarter turn apart. SVG counts y downwards, hence the minus sign
        // below.
        const { x, y } = pointAt(56, (answer * Math.PI) / 2);
        return (
          <g key={answer} transform={`translate(${x.toFixed(1)} ${(-y).toFixed(1)})`}>
            <circle r="17" fill={DARK} />
            <text y="8" font-size="23" fill={QUARTERS[answer].color}>
              {LETTERS[answer]}
            </text>
          </g>
        );
      })}
    </BoardSVG>
  );
}

function Zones({ q, state, view }: { q: QuizVisit; state: QuizState; view: QuizView }) {
  const { level, tb } = q;
  const values = VALUES[level];
  // Lists a zone if it is worth more than the one just outside it. Values of 10, 10 and 30 would
  // leave the outer zone and the heart, so a level with equal values shows a single entry.
  const zones = (['outer', 'middle', 'heart'] as const).filter((zone, index, all) => {
    const before = all[index - 1];
    return !before || values[zone] > values[before];
  });
  const right = Object.values(view.marks).includes('right');
  // Points from the bull are taken off first, or the rest would match no zone: 12 points with 2
  // from the bull light the zone worth 10.
  const scored = view.pts - state.q.bull;
  return (
    <div class="qz-zones">
      {!tb &&
        zones.map((zone) => (
          <span key={zone} class={classes(right && scored === values[zone] && 'lit')}>
            {level === 'easy' ? 'Right quarter' : ZONE_NAMES[zone]} <b>{values[zone]}</b>
          </span>
        ))}
      {!tb && state.bullsOn && state.phase === 'play' && state.q.lock === null && (
        <span class="bull">
          Bull <b>+2</b>
        </span>
      )}
      {tb && state.tb && <Tied state={state} view={view} />}
    </div>
  );
}

/** Who has thrown, and once the answer is out, where. */
function Tied({ state, view: { marks, picks } }: { state: QuizState; view: QuizView }) {
  // Until the answer is revealed a side that has thrown reads THROWN, so those still to throw
  // learn nothing from its pick.
  const shown = Object.values(marks).includes('reveal');
  // The keys of picks are strings and become numbers here; otherwise the set would hold a side
  // twice, as 1 and as '1'.
  const sides = new Set([...(state.tb?.sides ?? []), ...Object.keys(picks).map(Number)]);
  return (
    <>
      {[...sides].sort().map((side) => {
        const pick = picks[side];
        // Compared with null because quarter 0 is a valid pick and would fail a plain truth test.
        const where = pick && (pick.q !== null ? LETTERS[pick.q] : pick.bull ? 'BULL' : 'MISS');
        return (
          <span key={side} class={classes('tied', !pick && 'waits')} style={{ '--tint': colorOf(side) }}>
            {dotted(sideName(state, side), pick && (shown ? where : 'THROWN'))}
          </span>
        );
      })}
    </>
  );
}

/** Its numbers show where there is no room for the board. */
function Answer({ answer, text, view: { marks, pop } }: { answer: Quarter; text: string; view: QuizView }) {
  const mark = marks[answer];
  // Removed and hinted answers don't settle a question, as it can still be answered. Once one is
  // locked, right, wrong or revealed, the answers without a mark are dimmed.
  const settled = Object.values(marks).some((other) => other !== 'out' && other !== 'knows');
  // The lengths are handed to the style sheet as custom properties. --letters is the longest word
  // between spaces and hyphens, at most nine: 'North Sea-shore' gives 5.
  return (
    <div
      class={classes('qz-answer', `at-${LETTERS[answer]}`, mark, settled && !mark && 'dim')}
      style={{
        '--tint': QUARTERS[answer].color,
        '--length': text.length,
        '--letters': Math.min(MOST_LETTERS, Math.max(...text.split(/[\s-]/).map((word) => word.length))),
      }}
    >
      <i>{LETTERS[answer]}</i>
      <b>{text}</b>
      <small>
        {QUARTERS[answer].nums.map((number) => (
          <u key={number} class={zoneOf(number)?.zone}>
            {number}
          </u>
        ))}
      </small>
      {mark && SIGNS[mark] && <em>{SIGNS[mark]}</em>}
      {pop && pop.at === answer && (
        <strong key={pop.id} class="qz-pop">
          {pop.text}
        </strong>
      )}
    </div>
  );
}

/** Between two questions it says whose turn it is. */
const Wiped = ({ state }: { state: QuizState }) => (
  <div class="qz-card">
    <div class="qz-sheet wiped" style={{ '--tint': colorOf(state.side) }}>
      <b>{nameOf(state, state.cur)}</b>
      <span>{state.tb ? 'one dart' : state.teams ? `for ${sideName(state, state.side)}` : 'to throw'}</span>
    </div>
  </div>
);

/** The question, with its answers round a small board as they lie on the real one. */
export function Card({ state, view }: { state: QuizState; view: QuizView }) {
  const { q, marks } = view;
  if (!q) return <Wiped state={state} />;
  const { topic, level, number, of, tb } = q;
  // The sheet below is keyed by the visit, so a new visit builds it afresh rather than altering
  // the old one.
  return (
    <div class={classes('qz-card', tb && 'tie')}>
      <div class="qz-sheet" key={state.visitId}>
        <div class="qz-about">
          <span>{dotted(tb && 'Tie-break', topic)}</span>
          <span class={level}>{dotted(LEVEL_NAMES[level], !tb && `Q${number}/${of}`)}</span>
        </div>
        <p class="qz-question" style={{ '--length': q.q.length }}>
          {q.q}
        </p>
        <div class="qz-cross">
          {ANSWERS.map((answer) => (
            <Answer key={answer} answer={answer} text={q.answers[answer] ?? ''} view={view} />
          ))}
          <div class="qz-board">
            <QuarterBoard level={level} marks={marks} />
          </div>
        </div>
        <Zones q={q} state={state} view={view} />
      </div>
    </div>
  );
}
