/*
 * Builds the texts, figures and panels around the game. Advice on where to throw comes from the
 * state through `nearest`, while scores, flags, sandbags and buckets come from the view and so
 * change along with their events. The board and the buckets are exported because the flat view
 * draws them as well.
 */
import { range, sum } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { BoardSVG } from '../kit/board-svg';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import { beachAt, LANES, laneOf, phaseName } from './coast';
import { laneCrabs, nearest } from './logic';
import type { BeachState } from './state';
import { ALARM, type BeachView, CORAL, type Context, GOLD, laneColors, SEA } from './view';

/** With more players than this, upright screens show no boxes for them. */
const MANY = 5;
const CLEAR_SAND = '#f4ead6';

/**
 * Without crabs it suggests building. A crab farther out gives "Nearest crab: step 3, lane A, top
 * right", and one at step 1 gives the warning instead.
 */
export function aimText(state: BeachState): string {
  const crab = nearest(state);
  const lane = crab && LANES[crab.lane];
  if (!crab || !lane) return 'Beach is clear · build sandbags';
  const name = `lane ${lane.key}, ${lane.where}`;
  if (crab.step > 1) return `Nearest crab: step ${crab.step}, ${name}`;
  // Counts the wall across all lanes and leaves out the crab already named, so three crabs there
  // read "(+2 more)".
  const more = state.crabs.filter(({ step }) => step === 1).length - 1;
  return `Crab at the wall in ${name}${more ? ` (+${more} more)` : ''}`;
}

/** The board in the lanes' colours. A lane with crabs stands out, and most of all the one with the nearest. */
export function LaneBoard({ state }: { state: BeachState }) {
  // Undefined on a clear beach. It then matches no number, as `laneOf` returns -1 at the least.
  const up = nearest(state)?.lane;
  // A lane with crabs has deep doubles and trebles on pale singles. A clear lane has pale rings on
  // sand, so it recedes without losing its colour.
  const cell = (number: number, zone: string) => {
    const lane = laneOf(number);
    const { pale, deep } = laneColors(lane);
    const crabs = laneCrabs(state, lane).length > 0;
    const ring = zone === 'D' || zone === 'T';
    return {
      fill: crabs ? (ring ? deep : pale) : ring ? pale : CLEAR_SAND,
      stroke: '#3a1a0c',
      sw: 0.7,
      ...(lane === up && { look: 'up' }),
    };
  };
  return (
    <BoardSVG
      rim="#2c1509"
      cell={cell}
      num={(number) => ({ color: laneColors(laneOf(number)).pale, size: laneOf(number) === up ? 19 : 15 })}
      bull={(ring) => ({ fill: ring === 'B' ? SEA : GOLD })}
    />
  );
}

/** The numbers to throw at, as large as the page has type. */
function HitBox({ state }: { state: BeachState }) {
  // Shows the five numbers of the nearest crab's lane. At step 1 the heading changes from the
  // lane's letter to a warning.
  const crab = nearest(state);
  const lane = crab && LANES[crab.lane];
  if (!crab || !lane) {
    return (
      <div class="rv-hit any" style={{ '--tint': GOLD }}>
        <small>BEACH IS CLEAR</small>
        <p>
          <b>ANY NUMBER</b>
        </p>
      </div>
    );
  }
  return (
    <div class={classes('rv-hit', crab.step === 1 && 'urgent')} style={{ '--tint': laneColors(crab.lane).pale }}>
      <small>{crab.step === 1 ? 'CRAB AT THE WALL' : `LANE ${lane.key}`}</small>
      <p>
        {lane.nums.map((number) => (
          <b key={number}>{number}</b>
        ))}
      </p>
    </div>
  );
}

/**
 * The buckets are marked as used from the left: with one of two spent, the first is marked and the
 * label says 1 left.
 */
export const Buckets = ({ state, view }: { state: BeachState; view: BeachView }) => (
  <p class="rv-buckets" role="img" aria-label={`${state.bucketMax - view.bucketsUsed} Emergency Buckets left`}>
    {range(1, state.bucketMax).map((bucket) => (
      <img
        key={bucket}
        class={classes(bucket <= view.bucketsUsed && 'used')}
        src="./rezuvorove-vadaz-assets/pail.webp"
        alt=""
      />
    ))}
  </p>
);

/**
 * Called with the state and the view side by side. Take care which one a figure is read from: one
 * taken from the state would jump ahead of the dart that earned it.
 */
export function hud(state: BeachState, view: BeachView, ctx: Context): HudModel {
  const { players, cur, over, won, V, beach, flagsMax, bucketMax } = state;
  const { name } = beachAt(beach);
  // `vi` is the number of visits done, so during play the current one is one more: 1 done shows
  // 2/20. At the end it already equals the last visit, and adding one would show 21/20.
  const visit = over ? state.vi : state.vi + 1;
  // The flat view has its own board and buckets, so these panels would repeat them. After the game
  // they are dropped too.
  const play = !ctx.flat && !over;
  return {
    look: classes('rv', players.length > MANY && 'rv-many'),
    who: over
      ? { name: won ? 'Castle stands' : 'Crab picnic', color: GOLD, sub: name }
      : {
          name: `${nameOf(state, cur)} to throw`,
          color: colorOf(state, cur),
          sub: `Visit ${visit} of ${V} · ${phaseName(state.phase)}`,
        },
    pills: players.map((player, seat) => ({
      k: player.name,
      v: view.dmg[seat] ?? 0,
      color: colorOf(state, seat),
      on: seat === cur && !over,
    })),
    aim: { text: aimText(state) },
    tiles: [
      { k: 'Visit', v: `${visit}/${V}` },
      { k: 'Sandbags', v: sum(view.sandbags) },
    ],
    readout: { k: 'Flags', v: `${view.flags}/${flagsMax}`, color: view.flags > 1 ? CORAL : ALARM },
    ...(play && {
      side: (
        <div class="rv-side">
          {bucketMax > 0 && <Buckets state={state} view={view} />}
          <b>{name}</b>
        </div>
      ),
      lower: <HitBox state={state} />,
      corner: (
        <div class="lk-plan">
          <LaneBoard state={state} />
        </div>
      ),
    }),
  };
}
