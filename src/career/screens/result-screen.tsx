/*
 * Shows how the latest match ended, and beside it where that leaves the player in the table or the
 * draw. Both the open career and the last match must be there, or nothing is drawn. The screen
 * changes no state: its buttons only carry acts, and the figures come ready-made in the match,
 * with the order of the table before and after it. A table uses these two orders for its heading
 * and for sliding its rows, while a knockout shows its draw instead.
 */
import './tables.css';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { dotted, grouped, oneDecimal, ordinal } from '../../common/wording';
import type { CareerState, MatchRecord, Reached, StageRun, TourRun } from '../state';
import * as words from '../words';
import { career, type LastMatch, last } from './career';
import { Draw } from './draw';
import { plainName, withNick } from './names';
import { Act, Body, Heading, Panel, Poster, TopBar } from './parts';
import { nameOf } from './people';
import { Standings } from './standings';

/**
 * How long the rows are held at their old places before they are let go.
 */
const SLIDE_AFTER_MS = 450;

const REACHED: Record<Reached, string> = {
  r1: 'Out in the last 32',
  l16: 'Reached the last 16',
  qf: 'Reached the quarter-finals',
  sf: 'Reached the semi-finals',
  f: 'Reached the final',
  w: 'Won the event!',
};

/** "Up to 3rd (was 5th)". Before a run's first match nobody has a place. */
export function moveText(before: readonly string[] | null, after: readonly string[], round: number): string {
  // A smaller index is a better place. With me, a, b before and a, me, b after round 1, the index
  // goes from 0 to 1, which reads 'Down to 2nd (was 1st)'.
  const now = ordinal(after.indexOf('me') + 1);
  if (!before || round === 0) return now;
  const [old, next] = [before.indexOf('me'), after.indexOf('me')];
  if (old === next) return `Still ${now}`;
  return `${next < old ? 'Up' : 'Down'} to ${now} (was ${ordinal(old + 1)})`;
}

/**
 * The player's legs come first even in a defeat, so a lost match reads like 'lost to' a name and
 * 2–3.
 */
const runText = ({ reached, pts, games }: TourRun): string =>
  dotted(
    REACHED[reached],
    `+${pts} ranking points`,
    ...games.map(
      ({ round, won, opp, legs }) => `${round}: ${won ? 'beat' : 'lost to'} ${nameOf(opp)} ${legs[0]}–${legs[1]}`,
    ),
  );

/** The rows start where they stood before the match, and glide to where they stand now. */
function useSlide({ before, after }: LastMatch) {
  const table = useRef<HTMLDivElement>(null);
  // A layout effect runs before the browser paints, so the rows aren't seen at their new places
  // first.
  useLayoutEffect(() => {
    const rows = [...(table.current?.querySelectorAll<HTMLElement>('[data-id]') ?? [])];
    // One height serves for all rows, so the offsets are right only while the rows are equally
    // tall.
    const height = rows[0]?.offsetHeight ?? 0;
    const lowest = rows.length - 1;
    rows.forEach((row, index) => {
      const id = row.dataset.id ?? '';
      // An id missing from either order, or a missing order, gives -1, and the row stays still.
      const [old, now] = [before?.indexOf(id) ?? -1, after?.indexOf(id) ?? -1];
      if (old < 0 || now < 0 || old === now) return;
      // A short table has no room for places further down: such a row comes in from its edge.
      const places = Math.min(old - now, lowest - index);
      // Without this the jump back to the old place would itself be animated. A row that rose from
      // index 4 to 2 starts two heights lower, or just one if only one row is left beneath it.
      row.style.transition = 'none';
      row.style.translate = `0 ${places * height}px`;
    });
    // Dropping the whole attribute clears the offset and the 'none' together, so a transition from
    // the style sheet can carry the row home. Any other inline style on a row would be lost as
    // well.
    const timer = setTimeout(() => {
      for (const row of rows) row.removeAttribute('style');
    }, SLIDE_AFTER_MS);
    // Stops the timer when the screen goes or another match comes in.
    return () => clearTimeout(timer);
  }, [before, after]);
  return table;
}

function Score({ state, match: { rec, n } }: { state: CareerState; match: LastMatch }) {
  const average = (side: 0 | 1) => rec.avg && <small>{oneDecimal(rec.avg[side])} avg</small>;
  return (
    <div class="rir-score">
      <p>
        {state.me.name}
        {average(0)}
      </p>
      <b>
        {rec.legs[0]}–{rec.legs[1]}
      </b>
      <p>
        {plainName(n.opp)}
        {average(1)}
      </p>
    </div>
  );
}

function Reaction({ state, match: { rec, n } }: { state: CareerState; match: LastMatch }) {
  // The lines are the opponent's own, so a win for the player takes youBeat.
  const lines = words.linesFor(n.opp, rec.stage)[rec.won ? 'youBeat' : 'beatYou'];
  // The choice hangs on the career's id and its number of matches, not on chance at each drawing,
  // so the seed stays the same until another match is added.
  const line = words.fill(words.pickBy(lines, `${state.id}${state.matches.length}`), state.me);
  return <Poster of={n.opp} quote={`“${line}”`} cite={withNick({ ...n.opp, last: '' })} />;
}

function FloorEvent({ run }: Pick<MatchRecord, 'run'>) {
  return (
    run && (
      <p class="rir-stake">
        <b>FLOOR EVENT</b>
        {runText(run)}
      </p>
    )
  );
}

function Place({ run, match }: { run: StageRun; match: LastMatch }) {
  // Called before the knockout returns, because hooks must run in the same order at each render.
  // With a draw the ref stays empty and no rows are found.
  const table = useSlide(match);
  if (run.kind === 'knockout') return <Draw run={run} />;
  return (
    <div ref={table}>
      <Heading note={moveText(match.before, match.after ?? [], match.rec.round)}>
        {run.kind === 'tour' ? 'Ranking' : 'Table'}
      </Heading>
      <Standings run={run} compact />
    </div>
  );
}

export function ResultScreen() {
  const state = career.value;
  const match = last.value;
  if (!state || !match) return null;
  // The run is the one the match was played in. It can differ from the career's current run, which
  // may have moved on to another stage or attempt once the match was counted.
  const { rec, n, run, drill } = match;
  return (
    <>
      <TopBar title={rec.won ? 'You won' : 'You lost'} subtitle={`${n.stageName} · ${n.label}`} />
      <Body name="result">
        <section class={rec.won ? 'rir-outcome won' : 'rir-outcome'}>
          <p class="rir-eyebrow">{rec.won ? 'GAME SHOT AND THE MATCH' : 'BEATEN THIS TIME'}</p>
          <h2>{rec.won ? 'WIN' : 'LOSS'}</h2>
          <Score state={state} match={match} />
          <p class="rir-earned">+{grouped(rec.coins)} coins</p>
          <Reaction state={state} match={match} />
          <FloorEvent run={rec.run} />
          {drill && (
            <Panel kind="drill">
              <p>
                <b>Try {drill.name}</b>
                {drill.why}
              </p>
              <Act act={`drill:${drill.key}`} kind="ghost">
                Practise
              </Act>
            </Panel>
          )}
          <Act act="go:map">Continue</Act>
        </section>
        <section class="rir-place">
          <Place run={run} match={match} />
        </section>
      </Body>
    </>
  );
}
