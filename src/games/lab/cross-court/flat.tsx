/*
 * Draws the game in 2D: the ring, the two figures in front of a stand, and a card with score,
 * queue, hint and rally. Two sources feed it. The state tells whose turn it is, who won and how
 * long the rally is, while the view tells the score, court, holder and poses that the show has
 * reached. `FlatView` delays the view once and hands that same delayed one to all its parts, so
 * they can't disagree with each other.
 */
import { range } from '../../../common/numbers';
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { Fit } from '../../../ui/fit';
import { useTrailing } from '../../../ui/trailing';
import { Confetti } from '../kit/confetti';
import { LEVELS, VUDUR } from './court';
import { Ring } from './ring';
import type { CourtState, Side } from './state';
import { aimText, type CourtView, colorOf, nameOf, type Pose, queueOf, returnNote, scoreOf, serveName } from './view';

interface Props {
  state: CourtState;
  view: CourtView;
}

function title({ mode, level, target, winBy2 }: CourtState): string {
  if (mode === 'solo') return `v Vudur · ${LEVELS[level].name}`;
  if (mode === 'wso') return `Winner stays on · to ${target}`;
  return dotted(`First to ${target}`, winBy2 && 'win by 2');
}

/**
 * The end is checked first, since phase and current player may still hold values from the last
 * rally. For a return, the hint gives both widths, for example 5 for a single and 3 for a double
 * or treble.
 */
function status(state: CourtState): { small: string; text: string } {
  const { over, winner, phase, cur } = state;
  if (over) return { small: 'Game, set, match', text: `${nameOf(state, winner ?? 0)} wins` };
  const name = nameOf(state, cur);
  if (phase === 'serve') return { small: dotted(serveName(state), 'one dart'), text: `${name} to serve` };
  const small = returnNote(
    state,
    (single, line) => `One dart · single sends ${single} wide, double/treble ${line} wide`,
  );
  return { small, text: `${name}: ${aimText(state)}` };
}

function Row({ state, view, seat, waits }: Props & { seat: number; waits?: boolean }) {
  const { mode, server, cur, over, winner } = state;
  // Taken from the view, so the number changes when the point is shown. It is also the key of its
  // element below, which is therefore built anew at each change, so a CSS animation on it would
  // start again.
  const points = scoreOf(view, seat);
  // After the end the winner is marked instead of the current player. Somebody in the queue is not
  // marked, even if the state names them as current.
  const up = over ? seat === winner : seat === cur && !waits;
  return (
    <li class={classes(up && 'up', waits && 'waits')} style={{ '--player': colorOf(state, seat) }}>
      <i class={classes(seat === server && !over && !waits && 'serves')} />
      <Fit>{`${nameOf(state, seat)}${mode === 'wso' && seat === view.holder ? ' (H)' : ''}`}</Fit>
      <strong key={points}>{points}</strong>
    </li>
  );
}

/**
 * These three lists are indexed with a remainder of their own length, so colours can be added or
 * removed freely as long as none is empty.
 */
const SHIRTS = ['#d8574e', '#f3ede0', '#5aa9c9', '#f4c95d', '#8d6bb0', '#e88bb0', '#2fae8e'];
const FACES = ['#f2b892', '#8f5b3f', '#f6c9a4', '#c98a62'];
const HAIR = ['#4a2c1c', '#2a2020', '#d9d6d8', '#b8572a', '#e9d9a8'];

/** Three rows of spectators behind the players. */
const STAND = (
  <svg class="cc-stand" viewBox="0 0 400 150" preserveAspectRatio="xMidYMax slice" aria-hidden="true">
    <path fill="#14532a" d="M-400-400H800v550H-400z" />
    {range(0, 2).map((row) => (
      <g key={row} transform={`translate(${row % 2 ? 13 : 0} ${30 + row * 34})`}>
        {range(-10, 25).map((seat) => {
          // Seats start at -10, so adding 10 keeps the number from going negative, which would
          // make the remainders useless as indexes. The row shifts the pattern: the first seat of
          // row 0 has look 0 and shirt 0, that of row 1 has look 3 and shirt 9 % 7 = 2.
          const look = seat + 10 + row * 3;
          return (
            <g key={seat} transform={`translate(${seat * 26 + ((look * 5) % 4)} ${(look * 7) % 3})`}>
              <path fill={SHIRTS[(look * 3) % SHIRTS.length]} d="M-9 30V16q1-8 9-8t9 8v14z" />
              <circle r="7.5" fill={FACES[look % FACES.length]} />
              <path fill={HAIR[(look * 2) % HAIR.length]} d="M-8-1q-1-9 8-9t8 9q-8-4-16 0z" />
            </g>
          );
        })}
        <path stroke="#f3f6ea" stroke-width="4" d="M-420 29H820" />
      </g>
    ))}
    <path fill="#0f3d1f" opacity=".5" d="M-400-400H800v550H-400z" />
    <path fill="#1f7a40" d="M-400 126H800v24H-400z" />
  </svg>
);

/**
 * All four pictures of a figure are in the page and three are hidden, so a new pose needs no new
 * element. Each of left, right and vudur needs a file for each pose, and a new pose has to be
 * added here too.
 */
const POSES: readonly Pose[] = ['ready', 'hit', 'cheer', 'slump'];

/** Both on court, each on a ground of their colour. */
function Stage({ state, view }: Props) {
  const figure = (side: Side) => {
    // The seat picks the colour, but the side picks the pictures, except that Vudur has its own. A
    // player who moves to the other side would change figure.
    const seat = view.court[side];
    const who = seat === VUDUR ? 'vudur' : side ? 'right' : 'left';
    return (
      <div class={classes('cc-figure', who)} style={{ '--player': colorOf(state, seat) }}>
        {POSES.map((pose) => (
          <img
            key={pose}
            src={`cross-court-assets/${who}-${pose}.webp`}
            alt=""
            class={pose}
            hidden={pose !== view.poses[side]}
          />
        ))}
      </div>
    );
  };
  return (
    <div class="cc-stage">
      {STAND}
      {figure(0)}
      <div class="cc-net" />
      {figure(1)}
    </div>
  );
}

/** A frame behind the dart, whose own has only its label to show. */
export function FlatView({ state, view: newest }: Props) {
  const view = useTrailing(newest);
  // The shot comes from the state, not from the delayed view. In the rally line, a shot equal to
  // `longShot` already counts as long, and a solo game has no long rally.
  const { over, winner, shot, longShot, mode } = state;
  const { small, text } = status(state);
  const waiting = queueOf(state, view);
  return (
    <div class={classes('lk-duo cc-flat', over && 'over')}>
      <Ring view={view} />
      <div class="cc-side lk-high">
        <Stage state={state} view={view} />
        <div class="cc-card">
          <small>{title(state)}</small>
          <ul>
            {view.court.map((seat) => (
              <Row key={seat} state={state} view={view} seat={seat} />
            ))}
          </ul>
          {waiting.length > 0 && (
            <ul class="queue">
              {waiting.map((seat) => (
                <Row key={seat} state={state} view={view} seat={seat} waits />
              ))}
            </ul>
          )}
          <p>
            <small>{small}</small>
            <b>{text}</b>
          </p>
          {shot > 0 && (
            <p class="rally">
              <small>Rally</small>
              <b>{dotted(`Shot ${shot}`, mode !== 'solo' && shot >= longShot && 'long rally')}</b>
            </p>
          )}
        </div>
      </div>
      {over && <Confetti color={colorOf(state, winner ?? 0)} />}
    </div>
  );
}
