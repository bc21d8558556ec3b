// What the screen always tells: the score strip, what each hit does, and the numbers of the pins that stand.
import { useMemo } from 'preact/hooks';
import { OUTER_BULL } from '../../../common/dart';
import { hyphenated } from '../../../common/names';
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { LabCommon } from '../../show/common';
import { BoardSVG } from '../kit/board-svg';
import { colorOf } from '../kit/players';
import { mark, running } from './logic';
import { ALL, behind, cone, knock, POCKET, pinOf, ROWS } from './pins';
import type { LanesState, Pin } from './state';
import { GOLD, type LanesView } from './view';

/** With more players, a running total under each mark is too small to read. */
const MOST_WITH_TOTALS = 3;
/**
 * The board's zone letters as multipliers. Both single beds, O and I, count 1.
 */
const MULTIPLIER = { D: 2, T: 3, O: 1, I: 1 } as const;
const LIT = ['#2f8dff', '#ff4fd8'];
const DARK = ['#171029', '#1f1636'];

interface Props {
  state: LanesState;
  view: LanesView;
}

/**
 * The turn, phase and frame number come from state, but the bowlers, the pins shown and the
 * roll-off column come from view. The cells have to cope with the two being at different moments.
 */
export function Strip({ state, view }: Props) {
  const { framesEach } = state;
  const playing = state.phase === 'play';
  const rollsOff = state.phase === 'rolloff';
  const withTotals = view.players.length <= MOST_WITH_TOTALS;
  return (
    <table class={classes('tl-strip lk-fcard lk-said', view.players.length > MOST_WITH_TOTALS && 'many')}>
      <thead>
        <tr>
          <th />
          {range(1, framesEach).map((frame) => (
            <th key={frame}>{frame}</th>
          ))}
          {view.taken && <th>OFF</th>}
          <th />
        </tr>
      </thead>
      <tbody>
        {view.players.map((bowler, seat) => {
          // One total for each finished frame, so it shares its index with bowler.frames.
          const totals = running(bowler);
          // False in the roll-off and after the end, when no row is marked as being up; the
          // roll-off marks its own column instead.
          const up = playing && seat === state.cur;
          return (
            <tr key={seat} class={classes(up && 'on')} style={{ '--tint': colorOf(state, seat) }}>
              <th>{hyphenated(bowler.name)}</th>
              {range(0, framesEach - 1).map((index) => {
                const frame = bowler.frames[index];
                // state.frame counts from 1 and index from 0. A cell that already has its frame is
                // not the current one, even if state still points at it. The current cell shows
                // the pins down so far: with 7 standing it reads 3, and with all ten it stays
                // blank.
                const now = up && !frame && index === state.frame - 1;
                return (
                  <td key={index} class={classes(frame?.kind, now && 'now')}>
                    {frame
                      ? mark(frame)
                      : now && view.standing.length < ALL.length
                        ? ALL.length - view.standing.length
                        : ''}
                    {frame && withTotals && <small>{totals[index]}</small>}
                  </td>
                );
              })}
              {view.taken && (
                <td class={classes('off', rollsOff && seat === state.cur && 'now')}>{view.taken[seat]}</td>
              )}
              <td class="total">{bowler.total}</td>
            </tr>
          );
        })}
      </tbody>
    </table>
  );
}

/** The rack in small, with what a hit takes. */
const Rack = ({ lit, gold }: { lit: readonly Pin[]; gold?: boolean }) => (
  <svg viewBox="-22 -22 44 38" aria-hidden="true">
    {ROWS.flatMap((row, back) =>
      row.map((pin, place) => (
        <circle
          key={pin}
          cx={(place - back / 2) * 11}
          cy={11 - back * 9.5}
          r="4.2"
          fill={lit.includes(pin) ? (gold ? GOLD : '#fff') : '#5a4a86'}
        />
      )),
    )}
  </svg>
);

/**
 * The drawings take pin 3 as their example and use the same functions as the game: a single lights
 * 3, 5 and 6, a double lights 3, 5, 6, 8, 9 and 10.
 */
export const Key = () => (
  <div class="tl-key lk-fcard lk-said">
    <p>Number = pin · 11–20 = 1–10</p>
    <dl>
      <Rack lit={[3, ...behind(3)]} />
      <dt>SINGLE</dt>
      <dd>its pin + the 2 behind</dd>
      <Rack lit={cone(3)} />
      <dt>DOUBLE</dt>
      <dd>its pin to the back row</dd>
      <Rack lit={ALL} gold />
      <dt class="gold">TREBLE</dt>
      <dd>or bullseye: STRIKE</dd>
      <Rack lit={POCKET} />
      <dt>25</dt>
      <dd>pins 1, 2, 3, 5</dd>
    </dl>
  </div>
);

function board(standing: readonly Pin[]) {
  // pinOf answers null outside 1 to 20, and 0 then stands for a pin that is never in the rack.
  const stands = (number: number) => standing.includes(pinOf(number) ?? 0);
  // Asks knock itself, so the colours follow the rules of play. No options are passed, so luck and
  // bumpers don't count. With 1 and 2 standing, single 1 takes 1, 2 and 3 and is gold, and so is
  // single 11. The length test matters: on an empty rack 0 equals 0, and every bed would seem to
  // clear it.
  const clears = (segment: number, multiplier: number) =>
    standing.length > 0 && knock(standing, { segment, multiplier }).fallen.length === standing.length;
  return (
    <BoardSVG
      rim="#0c0718"
      cell={(number, zone) => {
        const shade = LabCommon.idx(number) % 2;
        // Gold is tried first because a bed can clear the rack though its own pin is down: with
        // just 5 standing, double 2 takes it.
        if (clears(number, MULTIPLIER[zone as keyof typeof MULTIPLIER])) return { fill: GOLD };
        return { fill: stands(number) ? LIT[shade] : DARK[shade] };
      }}
      num={(number) => (stands(number) ? { color: '#fff', size: 21 } : { color: '#6c5f8e', size: 13 })}
      bull={(ring) => ({
        fill: ring === 'B' || clears(OUTER_BULL.segment, OUTER_BULL.multiplier) ? GOLD : '#8a3cff',
      })}
    />
  );
}

/** Lights the numbers whose pins stand, and in gold every bed that takes all of them. */
export function PinBoard({ state: { standing, over } }: { state: LanesState }) {
  // After the end an empty list darkens the numbers, and only the inner bull stays gold. The memo
  // compares the joined text, since a new array with the same pins would otherwise count as a
  // change.
  const lit = over ? [] : standing;
  // Drawn anew only when a pin has fallen: the show redraws the screen far more often.
  return <div class="tl-map">{useMemo(() => board(lit), [lit.join()])}</div>;
}
