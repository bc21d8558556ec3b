/*
 * Draws the round as a flat SVG island, with the villages where their numbers stand on a
 * dartboard. The ground is built once, and plates, flags, vans, arrows and the newest dart are
 * laid over it from the state and the view. Places come from a radius and an angle in degrees,
 * turned into SVG points by one helper. The view says what has been told so far, while the state
 * gives the current stop and its glow. Keys made from the landing's id replace an element for each
 * new dart, so that its animation can start afresh.
 */
import { BED_RADIANS, BOARD_ORDER, pointAt, sectorPath } from '../../../common/board';
import { signed } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { Trailing } from '../../../ui/trailing';
import { Confetti } from '../kit/confetti';
import type { Direction, PostState, Stop } from './state';
import { colorOf, degreesOf, GREEN, MUSTARD, ORANGE, type PostView } from './view';
import { NUMBERS } from './villages';

/** Radii of the island, which lies as the board does: its middle at 0, 0 and the 20 at the top. */
const SEA = { foam: 124, beach: 120, land: 113 };
const FIELDS = { inner: 25, middle: 43, outer: 58 };
/**
 * Middle line of the road; vans, arrows and the run of the goose share it.
 */
const ROAD = 65.5;
const PLATES = 84;
const HOUSES = 104;
const FLAGS = 50;
/** In degrees along the road. */
const VAN_GAP = 21;
/**
 * Radius at which the vans stand round the office, well inside the road.
 */
const YARD = 44;

const FIELD_COLORS = ['#7fb548', '#d9c04f', '#5f9f3f', '#a4c455', '#c9a441', '#6fae52', '#e3cf6a', '#4f8f3d'];
const ROOFS = ['#c9503a', '#a9443a', '#d2703c', '#8d4a5a', '#4f6f8f'];

/**
 * SVG counts y downwards, so the sign is turned to keep 0 degrees at the top. One decimal is
 * enough at this size and keeps the paths short.
 */
const at = (radius: number, degrees: number) => {
  const { x, y } = pointAt(radius, (degrees * Math.PI) / 180);
  return { x: Number(x.toFixed(1)), y: Number((-y).toFixed(1)) };
};
const moved = (radius: number, degrees: number): string => {
  const { x, y } = at(radius, degrees);
  return `translate(${x} ${y})`;
};

const House = ({ x, y, roof, tall = 0 }: { x: number; y: number; roof: string; tall?: number }) => (
  <g transform={`translate(${x} ${y})`}>
    <path fill="#fff4dc" d={`M-4 0v${-6 - tall}h8v${6 + tall}z`} />
    <path fill={roof} d={`M-5.4 ${-5.6 - tall}L0 ${-10.6 - tall}l5.4 5z`} />
    <path fill="#5b4a3c" d="M-1.1 0v-3.4h2.2V0z" />
  </g>
);

/**
 * Each of the 20 villages takes 18 degrees. The roofs are picked 0, 2 and 3 further on in a list
 * of five, so the three of one village always differ: number 7 gets roofs 2, 4 and 0.
 */
const Village = ({ number, position }: { number: number; position: number }) => (
  <g transform={moved(HOUSES, position * 18)}>
    <ellipse cy="4" rx="14" ry="3.4" fill="#2f5c2a" opacity=".35" />
    <circle cx={-13} cy="0" r="4" fill="#3f7f3a" />
    <House x={-7} y={4} roof={ROOFS[number % 5] ?? ''} tall={number % 3} />
    <House x={7.5} y={3.5} roof={ROOFS[(number + 2) % 5] ?? ''} tall={(number + 1) % 2} />
    <House x={0.5} y={6} roof={ROOFS[(number + 3) % 5] ?? ''} />
  </g>
);

/**
 * Half a bed to either side of the number's own angle, less the gap in radians at both edges. The
 * lit village passes a gap of 0 to fill its whole bed.
 */
const patch = (position: number, inner: number, outer: number, gap = 0.02) =>
  sectorPath(inner, outer, (position - 0.5) * BED_RADIANS + gap, (position + 0.5) * BED_RADIANS - gap);

/** Nothing in it ever changes. */
const ISLAND = (
  <g>
    <circle class="foam" r={SEA.foam} />
    <circle r={SEA.beach} fill="#f0dba4" />
    <circle r={SEA.land} fill="#6fae4c" />
    {BOARD_ORDER.map((number, position) => {
      // Position 4 in ring 1 gives 12 + 5 + 1 = 18, and 18 % 8 = 2. Neighbours in a ring never
      // share a colour, nor do the two rings of one bed. A change to the factors can break that.
      const color = (ring: number) => FIELD_COLORS[(3 * position + 5 * ring + (position % 3)) % 8];
      return (
        <g key={number}>
          <path fill={color(0)} d={patch(position, FIELDS.inner, FIELDS.middle)} />
          <path fill={color(1)} d={patch(position, FIELDS.middle + 0.8, FIELDS.outer)} />
        </g>
      );
    })}
    {[30, 36, 48, 54].map((radius) => (
      <circle key={radius} class="furrow" r={radius} />
    ))}
    <path stroke="#6d7078" stroke-width="8" d={`M0 20V${ROAD}`} />
    <circle r={ROAD} fill="none" stroke="#585b63" stroke-width="11" />
    <circle r={ROAD} fill="none" stroke="#767982" stroke-width="9.4" />
    <circle class="line" r={ROAD} />
    {BOARD_ORDER.map((number, position) => (
      <Village key={number} number={number} position={position} />
    ))}
  </g>
);

/**
 * The id of the scoring depot dart comes in as rings and keys the bell. A second such dart has
 * another id, so the bell is made anew and can ring again; undefined means silence.
 */
const Office = ({ lit, rings }: { lit: boolean; rings: number | undefined }) => (
  <g class={classes('office', lit && 'due')}>
    <circle class="hill" r="24" />
    <path fill="#fff4dc" d="M-14 11V-3h28v14z" />
    <path fill="#4c5a72" d="M-16.5-2L-11-9h22l5.5 7z" />
    <path fill="#d8372f" d="M-11 0.5h22V4.5h-22z" />
    <path fill="#2c5aa0" d="M-2.5 11V6h5v5zM-10 7h4v3h-4zM6 7h4v3H6z" />
    <path fill="#f6e7c4" d="M-4.5-7v-10h9v10z" />
    <path fill="#4c5a72" d="M-6-16.5L0-25l6 8.5z" />
    <circle cy="-12" r="2.9" fill="#fff" stroke="#31405a" stroke-width=".8" />
    <g key={rings} class={classes('bell', rings !== undefined && 'rings')}>
      <circle cy="-26" r="1.8" fill={MUSTARD} />
    </g>
  </g>
);

/** A post van from its side, and who drives it. */
const Van = ({ color, out }: { color: string; out: boolean }) => (
  <>
    <ellipse cy="5.5" rx="12" ry="2.4" fill="#0005" />
    <path
      fill={color}
      stroke="#1d1a16"
      stroke-width="1.1"
      d="M-11.5 4V-7.5q0-2 2-2H4q1.8 0 2.7 1.6L9.5-2.8l1.6.8q1 .5 1 1.6V4z"
    />
    <path fill="#d4eefb" d="M4.2-7.3h1.2L8-2.8H4.2z" />
    <path fill="#fff8e6" d="M-8.8-6.6h9.6v6.4h-9.6z" />
    <path fill="none" stroke={color} stroke-width="1.1" d="M-8.4-6.2l4.4 3.4 4.4-3.4" />
    <circle cx="-6.5" cy="4" r="2.5" fill="#24211d" stroke="#cfd2d8" />
    <circle cx="6.5" cy="4" r="2.5" fill="#24211d" stroke="#cfd2d8" />
    {out && (
      <g class="postie">
        <path fill="#2c5aa0" d="M14 5.5v-8q0-2.5 2.8-2.5t2.8 2.5v8z" />
        <circle cx="16.8" cy="-7.5" r="3.1" fill="#f0b58e" />
        <path fill="#23406f" d="M13.4-8.4q.2-3.3 3.4-3.3t3.4 3.3l1.3.6h-8.1z" />
      </g>
    )}
  </>
);

const Parcel = ({ size = 1 }: { size?: number }) => (
  <g transform={`scale(${size})`}>
    <path fill="#c98f4e" stroke="#5f3d1b" d="M-5-4H5v8H-5z" />
    <path fill="#f3e3bd" d="M-1-4h2v8h-2zM-5-.9H5v1.8H-5z" />
  </g>
);

const Goose = () => (
  <g class="goose">
    <path stroke="#f08b2c" stroke-width="1.3" d="M-1.5 3v3.5M1.8 3v3.5" />
    <path
      fill="#fff"
      stroke="#54606b"
      stroke-width=".8"
      d="M-9-2q4 1.5 6-1.5 4-2.5 7 0l1-6q.3-3 2.7-3t2.6 2.6q0 2-2 2.4L7 .5Q5.5 4 0 4t-9-6z"
    />
    <path class="wing" fill="#e4eaf0" stroke="#54606b" stroke-width=".8" d="M-3-2q4-2 6 .5Q1 3-5 1.5z" />
    <path fill="#f08b2c" d="M10-10.5l4.5 1.3-4.5 1z" />
    <circle cx="8.3" cy="-10.3" r=".8" fill="#17191d" />
  </g>
);

/** The way along the road from the village that a dart hit; a straight line if that is as short. */
function Arrow({ from, to }: { from: Direction; to: number }) {
  // Must come before the angles are worked out, since a coast hit is not the number of a village.
  if (from.kind === 'coast') return null;
  const start = at(ROAD, degreesOf(from.hit));
  const end = at(ROAD, degreesOf(to));
  // The large-arc flag stays 0 because no way is longer than 9 doors, or 162 degrees. A sweep of 1
  // runs clockwise on the screen. Straight across, both arcs would be equally long, hence the
  // line.
  const curve = from.kind === 'across' ? 'L' : `A${ROAD} ${ROAD} 0 0 ${from.kind === 'cw' ? 1 : 0} `;
  // With the path's length declared as its doors, a dash of 1 covers one door, whatever the arc
  // measures.
  return <path class="way" pathLength={from.doors} d={`M${start.x} ${start.y}${curve}${end.x} ${end.y}`} />;
}

function Plate({ number, stop, view, over }: { number: number; stop: Stop; view: PostView; over: boolean }) {
  const { landed, played, flags } = view;
  // The plate of the shown stop does not hop when hit. It is compared with the view's stop, while
  // the mark for the current stop follows the state, which may be further on.
  const hit = landed?.hit === number && number !== view.stop;
  // A played village counts as done if any seat has a flag there, and as gone if none has.
  const found = flags.some(([village]) => village === number);
  const look = classes(
    'plate',
    number === stop && !over && 'now',
    hit && 'hit',
    played.includes(number) && (found ? 'done' : 'gone'),
  );
  // The inner group is keyed by the landing, so a second dart in the same number replaces it and
  // the plate can hop again. Ids start at 1, which leaves 0 free for plates at rest.
  return (
    <g class={look} transform={moved(PLATES, degreesOf(number))}>
      <g key={hit ? landed.id : 0} class="hops">
        <circle r="9.6" />
        <text y="4">{number}</text>
      </g>
    </g>
  );
}

/**
 * Flags of one village are fanned out round its angle, 5.2 degrees apart: two stand at -2.6 and
 * 2.6, three at -5.2, 0 and 5.2. The place is part of the key as well, so the same seat may fly
 * two flags in one village.
 */
function Flags({ flags }: { flags: PostView['flags'] }) {
  return (
    <>
      {flags.map(([village, seat], index) => {
        const here = flags.filter((flag) => flag[0] === village);
        const place = flags.slice(0, index).filter((flag) => flag[0] === village).length;
        const aside = 5.2 * (place - (here.length - 1) / 2);
        return (
          <g key={`${village} ${seat} ${place}`} transform={moved(FLAGS, degreesOf(village) + aside)}>
            <path class="flag" fill={colorOf(seat)} d="M-.8 6V-9l8 3.2-6.8 3V6z" />
          </g>
        );
      })}
    </>
  );
}

/**
 * Turns to the angle, moves outwards, then turns back by as much, which keeps the van upright
 * anywhere on the road. The order of the three matters.
 */
const vanStyle = (road: number, radius: number) => ({
  transform: `rotate(${road}deg) translateY(${-radius}px) rotate(${-road}deg)`,
});

/**
 * Places are counted from the thrower, who is 0; those who have thrown are negative. Sorting by
 * seat keeps the elements in one order when the throwing order changes, so that vans move instead
 * of being rearranged.
 */
function Vans({ view }: { view: PostView }) {
  const { order, pos, road, way, stop, winner } = view;
  const parked = stop === 'depot';
  return (
    <>
      {[...order]
        .map((seat, place) => ({ seat, place: place - pos }))
        .sort((a, b) => a.seat - b.seat)
        .map(({ seat, place }) => {
          // At the depot the vans spread evenly about the road's angle, three of them at -33, 0
          // and 33, whoever throws. On the road the thrower is at the stop; with a way of 1 the
          // next waits 21 degrees behind, and one who has thrown is 21 ahead.
          const spread = parked ? 33 * (place + pos - (order.length - 1) / 2) : -way * VAN_GAP * place;
          const wins = seat === winner;
          // The winner's angle is a full turn further on. It ends at the same spot, but a
          // transition between the two angles makes a lap of it.
          const where = wins ? vanStyle(road + 360, ROAD) : vanStyle(road + spread, parked ? YARD : ROAD);
          return (
            <g key={seat} class={classes('van', wins && 'wins')} style={where}>
              <g class={classes(view.returned && !place && 'shakes')}>
                <Van color={colorOf(seat)} out={!place && winner === null} />
              </g>
            </g>
          );
        })}
    </>
  );
}

/** What the newest dart has done, where it did it. */
function Landing({ view }: { view: PostView }) {
  const { landed, stop } = view;
  if (!landed || stop === null) return null;
  const { id, kind, pts, hit, seat } = landed;
  const delivers = kind === 'deliver' || kind === 'extra';
  // A miss or a bull has no village of its own, so the angle of the stop stands in.
  const degrees = degreesOf(hit >= 1 && hit <= 20 ? hit : stop);
  // Depot darts and bulls land in the middle, numbers at the houses, and a miss out in the foam,
  // off the village that was aimed for.
  const place = kind === 'depot' || hit === 25 ? at(0, 0) : at(hit ? HOUSES : 124, degrees);
  return (
    <g key={id} transform={`translate(${place.x} ${place.y})`}>
      {delivers && (
        <g class="parcel" style={{ '--x': `${at(-35, degrees).x}px`, '--y': `${at(-35, degrees).y}px` }}>
          <Parcel size={kind === 'extra' ? 0.8 : 1.25} />
        </g>
      )}
      {hit === 0 && kind !== 'depot' && <path class="splash" d="M-9 2q3-13 5-3 4-15 6 0 4-11 7 3z" fill="#eafaff" />}
      {pts > 0 && (
        <text
          class="lk-gain"
          style={{ fill: delivers ? (pts === 5 ? MUSTARD : GREEN) : kind === 'next' ? ORANGE : colorOf(seat) }}
        >
          {signed(pts)}
        </text>
      )}
    </g>
  );
}

/** Nobody took the parcel, and the goose sees the postie off. */
function Returned({ view }: { view: PostView }) {
  // The depot has no house for a parcel to come back from.
  if (!view.returned || view.stop === null || view.stop === 'depot') return null;
  const from = at(HOUSES, degreesOf(view.stop));
  const to = at(ROAD, degreesOf(view.stop));
  // The way from the houses in to the road, as an offset for the styles. For the village at the
  // top it goes from -104 to -65.5, so --y is 38.5px.
  const run = { '--x': `${to.x - from.x}px`, '--y': `${to.y - from.y}px` };
  return (
    <g transform={`translate(${from.x} ${from.y})`}>
      <g class="back" style={run}>
        <Parcel />
      </g>
      <g class="chase" style={run}>
        <Goose />
      </g>
    </g>
  );
}

function Island({ state, view }: { state: PostState; view: PostView }) {
  const { stop, visit, over } = state;
  const { landed } = view;
  // The flash belongs to the stop still on show, so it takes the view's; the steady glow follows
  // the visit in the state. The depot can come out of this too, which is why only a number is
  // drawn as a patch.
  const lit = view.flash ? view.stop : visit?.glow ? stop : null;
  // Undefined, not 0, stands for no ring, as the office tests for just that.
  const bell = landed?.kind === 'depot' && landed.pts > 0 ? landed.id : undefined;
  return (
    <svg
      class="lk-board ra-island"
      viewBox="-126 -126 252 252"
      role="img"
      aria-label="The island, laid out as the dartboard"
    >
      {ISLAND}
      {typeof lit === 'number' && (
        <path
          key={`${lit} ${view.flash}`}
          class={classes('lit', view.flash && 'once')}
          d={patch(BOARD_ORDER.indexOf(lit), 25, SEA.land, 0)}
        />
      )}
      <Office lit={stop === 'depot' && !over} rings={bell} />
      {NUMBERS.map((number) => (
        <Plate key={number} number={number} stop={stop} view={view} over={over} />
      ))}
      <Flags flags={view.flags} />
      <Vans view={view} />
      {view.arrows.map((arrow, index) => (
        <Arrow key={index} from={arrow} to={Number(view.stop)} />
      ))}
      <Returned view={view} />
      <Landing view={view} />
    </svg>
  );
}

/**
 * The winner is a seat, and seat 0 is a winner like the others, so the test is against null.
 */
export function FlatView({ state, view }: { state: PostState; view: PostView }) {
  return (
    <div class="lk-between ra-flat">
      <Trailing>
        <Island state={state} view={view} />
      </Trailing>
      {view.winner !== null && <Confetti color={colorOf(view.winner)} />}
    </div>
  );
}
