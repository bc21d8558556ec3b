/*
 * Draws the beach, the castle and the board as plain elements. Crabs, flags, sandbags and moments
 * come from the view, which changes as events are played, while the phase, the maximums and the
 * lane to aim at come from the state, which is already up to date. Crabs lie in one layer over the
 * lanes and are placed by percentages, so a crab that changes lane or step keeps its element and
 * only its style changes.
 */
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Confetti } from '../kit/confetti';
import { beachAt, KIND, LANES, LANES_ACROSS } from './coast';
import { Buckets, LaneBoard } from './hud';
import { FARTHEST, nearest } from './logic';
import type { BeachState, Kind } from './state';
import { type BeachView, CORAL, type CrabView, laneColors, laneKey } from './view';

const ASSETS = './rezuvorove-vadaz-assets';
/**
 * Serves both as a class and as the name of the picture file.
 */
const PICTURE: Record<Kind, string> = { 1: 'nipper', 2: 'hermit', 3: 'king' };
/** Shares of the beach's height, in percent: the surf, and one step. */
const SURF = 13;
/**
 * A lone crab at the farthest step sits at 13 + 17 × 0.5 = 21.5 percent, and one step nearer at
 * 38.5.
 */
const STEP = 17;
/**
 * A fourth crab on the same spot starts a second row. Two rows lie 4.25 percent above and below
 * the middle of the step.
 */
const ABREAST = 3;

interface Props {
  state: BeachState;
  view: BeachView;
}

/** Where a crab stands among those of its lane and step. */
function placeOf(crab: CrabView, crabs: readonly CrabView[]) {
  // Crabs that are gone don't count, so the others close up while the lost one is still being
  // drawn.
  const group = crabs.filter(({ lane, step, gone }) => lane === crab.lane && step === crab.step && !gone);
  // A crab that is gone isn't found in the group, and the -1 becomes the first place.
  const place = Math.max(0, group.indexOf(crab));
  const rows = Math.ceil(group.length / ABREAST);
  const row = Math.floor(place / ABREAST);
  // If the last crab of a spot is gone the group is empty; taking 1 in place of 0 keeps it in the
  // middle of its lane.
  const inRow = Math.min(ABREAST, group.length - ABREAST * row) || 1;
  // Two crabs stand 4.75 to the left and right of the middle. Three stand at -7, 0 and 7, closer
  // together because a lane is only 25 wide.
  const across = ((place % ABREAST) - (inRow - 1) / 2) * (inRow > 2 ? 7 : 9.5);
  // The column is the place on screen, not the lane's index: lane 2 is leftmost, with its middle
  // at 12.5.
  const column = LANES_ACROSS.indexOf(crab.lane);
  return {
    '--x': 25 * (column + 0.5) + across,
    '--y': SURF + STEP * (FARTHEST - crab.step + 0.5) + (row - (rows - 1) / 2) * (STEP / 2),
    '--s': group.length > 1 ? Math.max(0.5, 1 - 0.16 * (group.length - 1)) : 1,
  };
}

/**
 * `knocks` is the key of the picture, so another knock mounts a new image rather than leaving the
 * class as it was. The id spreads the crabs' delays over five values, so id 7 gets 0.26s. There
 * are as many pips as the kind's number, and a Hermit with 1 left shows one of its two as left.
 */
function Crab({ crab, view }: { crab: CrabView; view: BeachView }) {
  const { id, kind, hp, knocks = 0, gone, carried } = crab;
  return (
    <figure
      class={classes('rv-crab', PICTURE[kind], gone, carried && 'carried')}
      style={{ ...placeOf(crab, view.crabs), '--late': `${(id % 5) * 0.13}s` }}
      title={KIND[kind]}
    >
      {carried && <img class="gull" src={`${ASSETS}/gull.webp`} alt="" />}
      <img
        key={knocks}
        class={classes('body', knocks > 0 && 'knocked')}
        src={`${ASSETS}/${PICTURE[kind]}.webp`}
        alt=""
      />
      <p>
        {range(1, kind).map((pip) => (
          <i key={pip} class={classes(pip <= hp && 'left')} />
        ))}
      </p>
    </figure>
  );
}

function Lane({ state, view, lane }: Props & { lane: number }) {
  const { pale, deep } = laneColors(lane);
  // Once the game is over no lane is marked, even if crabs are still on the beach.
  const up = !state.over && nearest(state)?.lane === lane;
  const { moment } = view;
  return (
    <section class={classes('rv-lane', up && 'up')} style={{ '--pale': pale, '--deep': deep }}>
      <em>{laneKey(lane)}</em>
      <div class="rv-bags" role="img" aria-label={`${view.sandbags[lane]} sandbags`}>
        {range(1, view.sandbags[lane] ?? 0).map((bag) => (
          <img key={bag} src={`${ASSETS}/pie.webp`} alt="" />
        ))}
      </div>
      <h3>
        {LANES[lane]?.nums.map((number) => (
          <b key={number}>{number}</b>
        ))}
      </h3>
      {moment?.kind === 'ball' && moment.lane === lane && <i key={moment.id} class="rv-ball" />}
    </section>
  );
}

/**
 * The flags are counted from the left: with 3 of 5 standing, the fourth and fifth are down. A game
 * without buckets leaves out their box.
 */
function Castle({ state, view }: Props) {
  const { flagsMax, over, won, beach } = state;
  return (
    <footer class="rv-castle">
      <div class="rv-count">
        <strong>{view.flags}</strong>
        <span>/ {flagsMax} FLAGS</span>
        <small>{over ? (won ? 'Castle stands' : 'Crab picnic') : beachAt(beach).name}</small>
      </div>
      <div class="rv-keep">
        <p>
          {range(1, flagsMax).map((flag) => (
            <i key={flag} class={classes(flag > view.flags && 'down')} />
          ))}
        </p>
        <img src={`${ASSETS}/castle.webp`} alt="" decoding="sync" />
      </div>
      {state.bucketMax > 0 && (
        <div class="rv-count">
          <Buckets state={state} view={view} />
          <small>BUCKET</small>
        </div>
      )}
    </footer>
  );
}

/** The beach from above the castle, with the sea at the top, and the board beside it. */
export function FlatView({ state, view }: Props) {
  const { phase } = state;
  // The kind of the moment is also a class of the whole view, so the styles can react to it
  // anywhere inside.
  const { moment, crabs } = view;
  return (
    <div class={classes('lk-duo board-last rv-flat', `tide${phase}`, moment?.kind)}>
      <div class="rv-beach">
        <div class="rv-lanes">
          {LANES_ACROSS.map((lane) => (
            <Lane key={lane} state={state} view={view} lane={lane} />
          ))}
          <div class="rv-surf" />
          {crabs.map((crab) => (
            <Crab key={crab.id} crab={crab} view={view} />
          ))}
          {(moment?.kind === 'wave' || moment?.kind === 'pour' || moment?.kind === 'splash') && (
            <i key={moment.id} class={classes('rv-water', moment.kind)} />
          )}
        </div>
        <Castle state={state} view={view} />
      </div>
      <div class="rv-target">
        <LaneBoard state={state} />
      </div>
      {moment?.kind === 'won' && <Confetti color={CORAL} />}
    </div>
  );
}
