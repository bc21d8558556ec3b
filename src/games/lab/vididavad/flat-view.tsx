/*
 * Draws the whole game without a scene, from the state and the view alone. The side on show
 * decides the layout: its rival's sea fills the middle under fog, and its own sea stands small
 * beside its admiral. A volley lies over the large chart, first as `Flying` and, once `landed` is
 * set, as `Landed`. When somebody has won, the fog lifts, the ships show and the small chart goes.
 */
import { classes } from '../../../ui/classes';
import { Confetti } from '../kit/confetti';
import { BORDER_RADIUS, centreOf, laneAt } from './berth';
import { Afloat, Chart, onChart } from './chart';
import { other, SIDES } from './logic';
import type { Landing, SeaState, Side } from './state';
import { COLOR, NAME, onShow, type SeaView, showsOwnShips, type Volley } from './view';

/** How an admiral stands. Each is a picture of its own. */
type Pose = 'idle' | 'point' | 'cheer' | 'slump' | 'salute';

/**
 * A win outranks everything, and a volley outranks the duel's salute. While a shell flies only the
 * shooter points; after a hit he cheers and the other slumps. A miss or a cell already fired at
 * leaves both idle.
 */
function poseOf(side: Side, { won, volley, light }: SeaView): Pose {
  if (won) return won === side ? 'cheer' : 'slump';
  if (!volley) return light === 'duel' ? 'salute' : 'idle';
  if (!volley.landed) return volley.by === side ? 'point' : 'idle';
  const hit = volley.cells.some(({ result }) => result === 'hit');
  if (!hit) return 'idle';
  return volley.by === side ? 'cheer' : 'slump';
}

function Admiral({ side, up, view }: { side: Side; up: boolean; view: SeaView }) {
  const pose = poseOf(side, view);
  // Compared with undefined below, so that a duel value of 0 still gets its badge.
  const shown = view.duel[side];
  return (
    <div class={classes('bs-admiral', side, pose, up && !view.won && 'up')}>
      <img key={pose} src={`./vididavad-assets/${side}_${pose}.webp`} alt="" />
      {shown !== undefined && <b>{shown}</b>}
    </div>
  );
}

/** From off the shooter's side of the chart, so that everybody sees who fires. */
function Shell({ landing, index, by }: { landing: Landing; index: number; by: Side }) {
  const at = onChart(centreOf(landing.cell));
  return <i class={classes('bs-shell', by)} style={{ ...at, '--order': index }} />;
}

function Flying({ kind, by, cells, n }: Volley) {
  if (kind === 'spot' || kind === 'air') {
    // A plane flies to the first cell it was sent to; a spotting flight without cells goes to its
    // lane at the border radius.
    const target = cells[0] ? centreOf(cells[0].cell) : laneAt(n ?? 20, BORDER_RADIUS);
    return (
      <img class={classes('bs-plane', by)} src={`./vididavad-assets/${by}_plane.webp`} alt="" style={onChart(target)} />
    );
  }
  if (kind === 'torpedo') {
    // A torpedo leaves at most two wakes, however many cells it struck.
    return cells.slice(0, 2).map(({ cell }) => <i key={cell} class="bs-wake" style={onChart(centreOf(cell))} />);
  }
  // Needs no target, since a short shot may strike no cell.
  if (kind === 'short') return <i class={classes('bs-shell short', by)} style={{ '--order': 0 }} />;
  return cells.map((landing, index) => <Shell key={landing.cell} landing={landing} index={index} by={by} />);
}

/**
 * The result itself forms the class: `bs-hit`, `bs-miss` or `bs-already`.
 */
const Landed = ({ cells }: Volley) =>
  cells.map(({ cell, result }) => <i key={cell} class={`bs-${result}`} style={onChart(centreOf(cell))} />);

/**
 * The sea being fired at, an admiral on either side of it and the thrower's own sea at his feet. `byUs`: somebody at this
 * device throws.
 */
export function FlatView({ state: called, view, byUs }: { state: SeaState; view: SeaView; byUs: boolean }) {
  // Everything below reads the side from this state and not from `called`, so both charts, the
  // admirals and the caption agree on who is firing.
  const state = onShow(called, view);
  const { side } = state;
  const { seas, volley, light, won } = view;
  const target = other(side);
  const own = (
    <figure class="bs-own" style={{ '--side': COLOR[side] }}>
      <figcaption>{`${NAME[side]} FLEET${byUs && state.teams[side].length ? ' (YOURS)' : ''}`}</figcaption>
      <Chart sea={seas[side]} fleet={state.fleets[side] ?? []} ships={showsOwnShips(state)} />
    </figure>
  );
  return (
    <div class={classes('bs-flat', light, won && 'won', won)}>
      <div class="bs-water" />
      {SIDES.map((each) => (
        <div key={each} class={classes('bs-post', each)}>
          {each === side && !won && own}
          <Admiral side={each} up={each === side} view={view} />
        </div>
      ))}
      <div class="bs-main">
        <div class="bs-chart" key={target}>
          <Chart sea={seas[target]} fleet={state.fleets[target] ?? []} fog={!won} ships={!!won} />
          <Afloat side={target} sea={seas[target]} fleet={state.fleets[target] ?? []} ships={!!won} />
          {volley && (
            <div key={`${volley.id}${volley.landed}`}>
              {volley.landed ? <Landed {...volley} /> : <Flying {...volley} />}
            </div>
          )}
        </div>
        <p class="bs-caption" style={{ '--side': COLOR[won ?? target] }}>
          {won ? `${NAME[won]} WINS` : `FIRING AT ${NAME[target]}`}
        </p>
      </div>
      {won && <Confetti color={COLOR[won]} />}
    </div>
  );
}
