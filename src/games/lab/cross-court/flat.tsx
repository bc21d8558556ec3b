import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { Fit } from '../../../ui/fit';
import { useTrailing } from '../../../ui/trailing';
import { Confetti } from '../kit/confetti';
import { LEVELS, VUDUR } from './court';
import { Ring } from './ring';
import type { CourtState, Side } from './state';
import { aimText, colorOf, nameOf, type Pose, queueOf, returnNote, type Shown, scoreOf, serveName } from './view';

interface Props {
  state: CourtState;
  view: Shown;
}

function title({ mode, level, target, winBy2 }: CourtState): string {
  if (mode === 'solo') return `v Vudur · ${LEVELS[level].name}`;
  if (mode === 'wso') return `Winner stays on · to ${target}`;
  return dotted(`First to ${target}`, winBy2 && 'win by 2');
}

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
  const points = scoreOf(view, seat);
  const up = over ? seat === winner : seat === cur && !waits;
  return (
    <li class={classes(up && 'up', waits && 'waits')} style={{ '--player': colorOf(state, seat) }}>
      <i class={classes(seat === server && !over && !waits && 'serves')} />
      <Fit>{`${nameOf(state, seat)}${mode === 'wso' && seat === view.holder ? ' (H)' : ''}`}</Fit>
      <strong key={points}>{points}</strong>
    </li>
  );
}

const POSES: readonly Pose[] = ['ready', 'hit', 'cheer', 'slump'];

/** Both on court, each on a ground of their colour. */
function Stage({ state, view }: Props) {
  const figure = (side: Side) => {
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
      {figure(0)}
      <div class="cc-net" />
      {figure(1)}
    </div>
  );
}

/** A frame behind the dart, whose own has only its label to show. */
export function FlatView({ state, view: newest }: Props) {
  const view = useTrailing(newest);
  const { over, winner, shot, longShot, mode } = state;
  const { small, text } = status(state);
  const waiting = queueOf(state, view);
  return (
    <div class={classes('lk-duo cc-flat', over && 'over')}>
      <Ring view={view} />
      <div class="cc-side">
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
