/*
 * Turns the state and the view into the model of the display: who throws, what to aim at, the
 * score and the rally. Small helpers word the line under the name and the tile that tells how the
 * match stands, and hud puts them together. Turn, server and faults come from the state, while the
 * seats on court and their scores come from the view. A flat display gets no pills, ring or queue.
 */
import { dotted, NO_FIGURE } from '../../../common/wording';
import type { HudModel } from '../kit/types';
import { LEVELS, VUDUR } from './court';
import { Ring } from './ring';
import type { CourtState } from './state';
import { aimText, type CourtView, colorOf, isLongNext, nameOf, queueOf, returnNote, scoreOf, serveName } from './view';

function subline(state: CourtState): string {
  if (state.phase === 'serve') return dotted(serveName(state), 'one dart, then darts out');
  const note = returnNote(state, (single, line) => `One dart · single = ${single} wide back, double/treble = ${line}`);
  return dotted(note, isLongNext(state) && 'long rally');
}

/**
 * The measure depends on the mode. Solo counts down to the breakdown: with N at 4 and two shots
 * played it reads "Breaks in 2", but while a serve is due it names the full 4.
 */
function standing(state: CourtState) {
  const { mode, phase, level, N, mine, holder, holdLimit, target, winBy2, players } = state;
  if (mode === 'solo') {
    const left = Math.max(0, N - mine);
    return { k: `Vudur ${LEVELS[level].name}`, v: phase === 'serve' ? `Breaks on ${N}` : `Breaks in ${left}` };
  }
  if (mode === 'duel') return { k: 'To win', v: `${target}${winBy2 ? ' +2' : ''}` };
  // The limit shows only if there is one: a run of two reads 2/3 with a limit of 3, and a bare 2
  // when holdLimit is 0.
  const { name = '', run = 0 } = players[holder] ?? {};
  return { k: `${name} run`, v: holdLimit ? `${run}/${holdLimit}` : String(run) };
}

/** Who is on court, and who waits. */
function Queue({ state, view }: { state: CourtState; view: CourtView }) {
  const { players, target, holder, holdLimit } = state;
  // The empty default tag settles two things for a waiting seat: no highlight class and no letter
  // beside the name.
  const row = (seat: number, tag = '') => (
    <li key={seat} class={tag && 'on'} style={{ '--player': colorOf(state, seat) }}>
      <b>{nameOf(state, seat)}</b>
      {tag && <i>{tag}</i>}
      <strong>{scoreOf(view, seat)}</strong>
    </li>
  );
  const queue = queueOf(state, view);
  const { name = '', run = 0 } = players[holder] ?? {};
  return (
    <div class="cc-queue">
      <small>On court · first to {target}</small>
      <ul>{view.court.map((seat) => row(seat, seat === view.holder ? 'H' : 'C'))}</ul>
      <small>
        {name} run {run}
        {holdLimit > 0 && ` of ${holdLimit}`}
      </small>
      {queue.length > 0 && <small class="next">Next up</small>}
      <ul class="next">{queue.map((seat) => row(seat))}</ul>
    </div>
  );
}

export function hud(state: CourtState, view: CourtView, { flat }: { flat: boolean }): HudModel {
  const { mode, cur, server, phase, ball, shot, faults, over } = state;
  const color = colorOf(state, cur);
  const returns = phase === 'return';
  // The serve readout names the attempt, so one fault gives "2 of 2". The returner sees the width
  // and the target number instead, and nobody gets a readout once the game is over.
  return {
    who: {
      name: `${nameOf(state, cur)} to ${returns ? 'return' : 'serve'}`,
      color,
      sub: subline(state),
    },
    pills: flat
      ? undefined
      : view.court.map((seat) => ({
          k: `${nameOf(state, seat)}${seat === server && !over ? ' ●' : ''}`,
          v: scoreOf(view, seat),
          color: colorOf(state, seat),
          on: seat === cur && seat !== VUDUR && !over,
        })),
    aim: { k: returns ? 'AIM' : 'SERVE', text: aimText(state) },
    tiles: [{ k: 'Rally', v: shot ? `${shot}${isLongNext(state) ? ' ★' : ''}` : NO_FIGURE }, standing(state)],
    readout: over
      ? undefined
      : returns && ball
        ? { k: [<span class="cc-roomy">Target · </span>, `${ball.w} wide`], v: ball.T, color }
        : { k: 'Serve', v: `${Math.min(2, faults + 1)} of 2`, color },
    ...(!flat && {
      // Whoever has won the point has the picture.
      top: !over && !view.poses.includes('cheer') && (
        <div class="cc-small">
          <Ring view={view} />
        </div>
      ),
      side: mode === 'wso' && !over && <Queue state={state} view={view} />,
    }),
  };
}
