/*
 * Stacks the side view of the siege from back to front: sky, landscape, castles, crew, then the
 * board with track, scale and caption. The ram's place is passed down as the CSS variable --ram, a
 * share of the track, so -5 on a track of 20 is -0.25. The rest follows from the view, and
 * confetti appears once there is a winner.
 */
import { classes } from '../../../../ui/classes';
import { Confetti } from '../../kit/confetti';
import type { ByTeam } from '../state';
import { gateLook, marksEvery, share, TEAM_CLASS, Track, type TrackProps } from '../track';
import { COLOR, type GateView, NAME } from '../view';
import { Castle } from './castle';
import { Crew } from './crew';
import { BRIDGE, HILLS } from './landscape';

/**
 * By team, in the direction that team pushes.
 */
const TOWARDS: ByTeam<string> = ['TOWARDS BLUE →', '← TOWARDS RED'];

/**
 * The order matters: a win hides the other captions, and the hush of a sudden heave hides whose
 * turn it is. Dusk only adds FINAL HEAVE in front of the usual line.
 */
function caption(view: GateView): string {
  if (view.won) return `${NAME[view.won.team]} WINS`;
  if (view.light === 'hush') return 'SUDDEN HEAVE · ONE DART EACH';
  const final = view.light === 'dusk';
  return `${final ? 'FINAL HEAVE · ' : ''}${NAME[view.turn]} PUSHING ${TOWARDS[view.turn]}`;
}

/** The siege from the side, over the big track. Every moving part is a layer of its own, which is cheap for a TV. */
export function FlatView(props: TrackProps) {
  const { state, view } = props;
  // The winner goes before the turn, since they can be different teams.
  const lead = TEAM_CLASS[view.won?.team ?? view.turn];
  return (
    <div class={classes('gc-flat', view.light)} style={{ '--ram': view.ram / state.track }}>
      <div class="gc-sky" />
      <div class="gc-world">
        {HILLS}
        {BRIDGE}
        <div class="gc-night" />
        <Castle side="left" look={gateLook(props, 0)} />
        <Castle side="right" look={gateLook(props, 1)} />
        <Crew view={view} />
      </div>
      <div class="gc-shade" />
      <div class="gc-board">
        <Track big {...props} />
        <div class="gc-scale">
          {marksEvery(state, state.track === 20 ? 10 : 5).map((pos) => (
            <span key={pos} style={{ left: share(state, pos) }}>
              {Math.abs(pos)}
            </span>
          ))}
        </div>
        <p class={classes('gc-caption', lead)}>{caption(view)}</p>
      </div>
      {view.won && <Confetti color={COLOR[view.won.team]} />}
    </div>
  );
}
