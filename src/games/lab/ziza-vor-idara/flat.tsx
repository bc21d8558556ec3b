/*
 * Draws the orchard game flat: a round SVG garden with the bushes in dartboard order about a pond,
 * and beside it a row for each player. Everything follows from the view that is passed in, apart
 * from the walking gardener's angle, which is remembered between drawings. Places are worked out
 * as a radius and an angle from the centre. Animations are started by keys: when an act's id or a
 * number changes, its element is made anew and its animation runs from the start.
 */
import { useRef } from 'preact/hooks';
import { range } from '../../../common/numbers';
import { dotted } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { Fit } from '../../../ui/fit';
import { LabCommon } from '../../show/common';
import { Confetti } from '../kit/confetti';
import { colorOf } from '../kit/players';
import { GOLDEN } from './logic';
import type { Act, OrchardView } from './view';

/**
 * Twenty numbers share the 360 degrees.
 */
const BED_DEGREES = 18;
/**
 * This and the next two are radii from the centre, in a drawing that reaches 126 each way. From
 * the inside out come path, bushes and badges.
 */
const BUSHES = 92;
const PATH = 67;
const BADGES = 113;
/**
 * An angle, not a radius: the foot of the path, where the gardener waits between bushes.
 */
const HOME = 180;
/** The apples on a bush, round its number. */
const HANGING = range(0, 4).map((apple) => around(9.6, apple * 72 + 36));
/**
 * Nine leaves, 40 degrees apart, close the ring, as `range` includes its last number.
 */
const LEAVES = range(0, 8).map((leaf) => around(8.6, leaf * 40));
const PETALS = range(0, 7).map((petal) => (
  <ellipse key={petal} cy="-3.4" rx="1.5" ry="3.4" transform={`rotate(${petal * 45})`} />
));
/**
 * Thirty stones, 12 degrees apart, lie by turns on radius 63.5 and 70.5. No two have the same
 * `turn`, which is why it can be their key.
 */
const STONES = range(0, 29).map((stone) => ({
  ...around(PATH + (stone % 2 ? 3.5 : -3.5), stone * 12),
  turn: stone * 47,
}));
/** In the basket, from the bottom up. */
const HEAP = [
  ...range(0, 4).map((apple) => ({ x: -12 + apple * 6, y: -7 })),
  ...range(0, 3).map((apple) => ({ x: -9 + apple * 6, y: -12 })),
  ...range(0, 2).map((apple) => ({ x: -6 + apple * 6, y: -16.5 })),
];

/** Degrees clockwise from the top. */
function around(radius: number, degrees: number): { x: number; y: number } {
  // SVG's y grows downwards, so the cosine is negated to put 0 degrees at the top. Radius 92 at 18
  // degrees gives 28.4, -87.5. It has to stay a function declaration, since constants further up
  // call it while the module loads.
  const angle = (degrees * Math.PI) / 180;
  return { x: Math.round(radius * Math.sin(angle) * 10) / 10, y: Math.round(-radius * Math.cos(angle) * 10) / 10 };
}

/**
 * The fifth place after the top comes to 90 degrees, which is on the right.
 */
const angleOf = (number: number): number => LabCommon.idx(number) * BED_DEGREES;
const bushAt = (number: number) => around(BUSHES, angleOf(number));
const shift = ({ x, y }: { x: number; y: number }): string => `translate(${x} ${y})`;

/**
 * Drawn about the origin, so that scaling doesn't move it. Callers place it with a group of their
 * own.
 */
const Apple = ({ size = 1, gold }: { size?: number; gold?: boolean }) => (
  <g transform={`scale(${size})`} class={classes('apple', gold && 'gold')}>
    <path d="M0-2.2c1.8-1.3 3.5 0 3.3 2.2C3 2.6 1.2 3.4 0 2.9c-1.2.5-3-.3-3.3-2.9-.2-2.2 1.5-3.5 3.3-2.2z" />
    <path class="stalk" d="M0-2.2l.6-1.7" />
  </g>
);

/** Looks to the right, with its feet on the origin. */
const Goose = () => (
  <g class="goose" stroke-linejoin="round">
    <path fill="#f08a24" d="M-5-4h3V1h4v1.6h-7zM3-4h3V1h4v1.6H3z" />
    <path
      class="feathered"
      d="M-19-17q6 3 11 1 6-6 12-5 2-6 0-13-1-9 7-9 7 1 6 8-1 4-1 11 2 10-3 16-8 9-20 5-9-4-12-14z"
    />
    <path class="wing" d="M-12-14q9-7 18 0-3 8-11 8-6-1-12 2 2-4 5-10z" />
    <path fill="#ff8a1f" d="M16-40l10 3.5-9 3.5z" />
    <circle cx="12.6" cy="-37.6" r="1.5" fill="#20170f" />
  </g>
);

/** Faces us, with its feet on the origin. */
function Gardener({ color, wellies }: { color: string; wellies: boolean }) {
  return (
    <g class="gardener" stroke-linecap="round" stroke-linejoin="round">
      <path stroke="#3b4a6b" stroke-width="4" d="M-3-9v5M3-9v5" />
      <path stroke={wellies ? '#ffd21f' : '#5a3a22'} stroke-width="4.6" d="M-3.2-4v2.6M3.2-4v2.6" />
      <path stroke={color} stroke-width="3.6" fill="none" d="M-6-17l-4 6M6-17l4 6" />
      <path class="coat" fill={color} d="M-6.4-19q6.4-3 12.8 0l1.2 11q-7.6 2.4-15.2 0z" />
      <circle cy="-23.5" r="5.2" fill="#f4bf95" />
      <circle cx="-1.9" cy="-22.8" r=".8" fill="#24170f" />
      <circle cx="1.9" cy="-22.8" r=".8" fill="#24170f" />
      <path class="mouth" stroke="#8a3a2a" stroke-width=".9" fill="none" d="M-1.6-20.600q1.6 1.3 3.2 0" />
      <ellipse cy="-26.4" rx="9" ry="2.6" fill="#e7bd58" />
      <path fill="#f3d27a" d="M-5-27q0-5.6 5-5.600t5 5.600q-5 1.6-10 0z" />
      <path stroke={color} stroke-width="1.5" fill="none" d="M-4.9-27.500q4.9 1.5 9.8 0" />
    </g>
  );
}

/** Someone on the round path, upright wherever they stand. */
function Walker({ angle, look, children }: { angle: number; look?: string; children: preact.ComponentChildren }) {
  // The figure is set at the top of the path, and the angle goes to the stylesheet as `--turn`.
  // The inner group is there to keep the figure upright.
  return (
    <g class={classes('walk', look)} style={{ '--turn': `${angle}deg` }}>
      <g transform={`translate(0 ${-PATH})`}>
        <g class="upright">{children}</g>
      </g>
    </g>
  );
}

/** Never the long way round. */
function useShortWay(target: number): number {
  // Not kept within 0 to 360, as a jump from 359 to 0 would be shown as a whole turn back.
  const angle = useRef(target);
  // The difference plus 180, brought into 0 to 360; the 540 also lifts negative remainders above
  // zero. From 342 to 18 degrees this is 216, so the angle grows by 36 to 378.
  const turn = (((target - angle.current) % 360) + 540) % 360;
  // Changing this while drawing does no harm when the target is the same: `turn` is then 180, and
  // nothing is added.
  angle.current += turn - 180;
  return angle.current;
}

function Bush({ view, number }: { view: OrchardView; number: number }) {
  const { picked, revealed, feathers, act } = view;
  // Undefined until the bush has been picked.
  const apples = picked[number];
  const goose = revealed.includes(number);
  const golden = (apples ?? 0) >= GOLDEN;
  // Not every act has a bush, so `n` is looked for first. The act's id then becomes the key of the
  // inner group, and a second hit on the same bush makes it rustle again.
  const hit = act && 'n' in act && act.n === number;
  // Goose and feather use it with a negative radius, which points from the bush back to the
  // centre. For a bush on the right, -25 puts the goose 25 to its left, on the pond's side.
  const angle = angleOf(number);
  // The first that fits wins: a goose hides whether the bush was golden or picked. Only a full
  // bush has apples hanging on it.
  const look = goose ? 'spotted' : golden ? 'golden' : apples ? 'picked' : 'full';
  return (
    <g class={classes('bush', look)} data-number={number} transform={shift(bushAt(number))}>
      <ellipse class="shade" cx="1.5" cy="5" rx="15" ry="12" />
      <g class="grows">
        <g key={hit ? act.id : 'still'} class={hit ? 'rustles' : undefined}>
          <g class="leaves">
            {LEAVES.map(({ x, y }) => (
              <circle key={`${x}${y}`} cx={x} cy={y} r="5.8" />
            ))}
            <circle r="9" />
          </g>
          {look === 'full' &&
            HANGING.map((spot) => (
              <g key={`${spot.x}`} transform={shift(spot)}>
                <Apple size={0.95} />
              </g>
            ))}
          <text y="4.6">{number}</text>
        </g>
      </g>
      {goose && (
        <g transform={shift(around(-25, angle))}>
          <g class="peeks">
            <g transform="translate(-4 13) scale(.62)">
              <Goose />
            </g>
          </g>
        </g>
      )}
      {feathers.includes(number) && (
        <g transform={shift(around(-19, angle))}>
          <path class="feather" d="M-1 8Q-6-2 2-10 7-2 1 6M-2 10L2-6" />
        </g>
      )}
    </g>
  );
}

/** Over the bushes, or a neighbour's leaves would hide it. */
function Badge({ number, apples }: { number: number; apples: number }) {
  // The angle is the bush's own, so the badge stands straight outside it. It turns gold at the
  // same count as the bush.
  return (
    <g transform={shift(around(BADGES, angleOf(number)))}>
      <g class="badge">
        <Apple size={2.4} gold={apples >= GOLDEN} />
        <text y="3.4">{apples}</text>
      </g>
    </g>
  );
}

/** Apples on their way from a bush to the basket, or out of it when the goose has come. */
function Flying({ act }: { act: Act }) {
  if (act.t === 'pick' || act.t === 'windfall') {
    // The start of the flight, given to the stylesheet in the drawing's units with the centre,
    // where the basket stands, as origin. Each apple also gets its number as `--n`, to tell it
    // from the others.
    const { x, y } = bushAt(act.n);
    return range(1, act.apples).map((apple) => (
      <g key={apple} class="flies" style={{ '--x': `${x}px`, '--y': `${y}px`, '--n': apple }}>
        <Apple size={1.5} />
      </g>
    ));
  }
  // Bull, miss, full and bank move no apples here.
  if (act.t !== 'goosed') return null;
  // No more than twelve, as many as the basket can show. Steps of 137 degrees send neighbours far
  // apart: 137, 274, then 51 after a full turn.
  return range(1, Math.min(act.lost, 12)).map((apple) => (
    <g key={apple} class="spills" style={{ '--n': apple, '--a': `${apple * 137}deg` }}>
      <Apple size={1.4} />
    </g>
  ));
}

function Basket({ view }: { view: OrchardView }) {
  const { basket, act } = view;
  // Only these two acts move the basket. For others the key is the empty string, so the basket
  // stays the same element, while a new bank or full basket makes it anew.
  const moved = act?.t === 'bank' || act?.t === 'full' ? act.t : '';
  return (
    <g key={moved && act?.id} class={classes('basket', moved)}>
      <ellipse cy="15" rx="24" ry="6" fill="#0d3f4a" opacity=".35" />
      <path fill="none" stroke="#8a5a2b" stroke-width="3" d="M-18-2Q-17-27 0-27T18-2" />
      {HEAP.slice(0, basket).map((spot) => (
        <g key={`${spot.x} ${spot.y}`} transform={shift(spot)}>
          <Apple size={1.25} />
        </g>
      ))}
      <path fill="#c58a45" stroke="#8a5a2b" stroke-width="1.5" d="M-21-4h42l-5 20q-16 4-32 0z" />
      <path
        stroke="#a36c31"
        stroke-width="1.2"
        fill="none"
        d="M-19 2h38M-17.5 8h35M-12-4l2 21M-4-4l1 22M4-4l-1 22M12-4l-2 21"
      />
      <rect x="-23" y="-7" width="46" height="5.5" rx="2.7" fill={colorOf(view, view.cur)} />
      <text key={basket} y="14">
        {basket}
      </text>
    </g>
  );
}

/**
 * Fewer than the twelve places of `HEAP`, of which a crate uses the lower ones first.
 */
const CRATE = 10;

/** What somebody has brought home: ten apples fill a crate. */
function Crates({ apples }: { apples: number }) {
  // With 23 apples this is 2, and three crates are drawn: two with ten and one with three. The
  // last is the one being filled, so 20 apples show an empty third crate, and somebody with none
  // has one empty crate. The width of the drawing counts that crate too.
  const full = Math.floor(apples / CRATE);
  return (
    <svg class="zi-crates" viewBox={`-22 -22 ${46 * (full + 1)} 36`} aria-hidden="true">
      {range(0, full).map((crate) => (
        <g key={crate} transform={`translate(${46 * crate} 0)`}>
          {HEAP.slice(0, crate < full ? CRATE : apples % CRATE).map((spot) => (
            <g key={`${spot.x} ${spot.y}`} transform={shift(spot)}>
              <Apple size={1.25} />
            </g>
          ))}
          <path fill="#c58a45" stroke="#8a5a2b" stroke-width="1.5" d="M-20-5h40v18h-40zM-20 4h40M-14-5v18M14-5v18" />
        </g>
      ))}
    </svg>
  );
}

function Orchard({ view }: { view: OrchardView }) {
  // Round and play-off make up the key of the bushes' group, so a new round replaces all the
  // bushes at once and doesn't change them one by one.
  const { act, cur, players, over, round, phase } = view;
  // While it is set, the chase takes the place of the walking gardener, with a gardener and the
  // goose of its own.
  const chased = act?.t === 'goosed' ? act : null;
  // Called on every drawing, even when no walker is shown, as hooks must be. A chase sends the
  // remembered angle home, so the gardener is there when the walk goes on. A walker is keyed by
  // seat, and the next thrower doesn't slide in from the last one's place.
  const walk = useShortWay(view.at === null || chased ? HOME : angleOf(view.at));
  // A seat without a player counts as having none.
  const wellies = (seat: number) => !!players[seat]?.wellies;
  return (
    <svg class="lk-board zi-orchard" viewBox="-126 -126 252 252" role="img" aria-label="Orchard">
      <circle class="lawn" r="122" />
      <circle class="path" r={PATH} />
      {STONES.map(({ x, y, turn }) => (
        <ellipse key={turn} class="stone" rx="4.6" ry="3" transform={`translate(${x} ${y}) rotate(${turn})`} />
      ))}
      <circle class="bank" r="56" />
      <circle class="water" r="51" />
      <circle class="shallow" r="38" />
      <g class="lily" transform="translate(-29 -27)">
        <path d="M0 0L9-5A10 10 0 1 0 10 2z" />
        <g fill="#fff">{PETALS}</g>
        <circle r="2" fill="#ffd34d" />
      </g>
      <g class="lily" transform="translate(31 25) rotate(140) scale(.8)">
        <path d="M0 0L9-5A10 10 0 1 0 10 2z" />
      </g>
      {act?.t === 'bull' && (
        <g key={act.id} class="ripples">
          {range(0, 2).map((ring) => (
            <circle key={ring} r="44" style={{ '--n': ring }} />
          ))}
        </g>
      )}
      <g key={`${phase === 'playoff'} ${round}`} class="bushes">
        {LabCommon.ORDER.map((number) => (
          <Bush key={number} view={view} number={number} />
        ))}
      </g>
      {Object.entries(view.picked).map(([number, apples]) => (
        <Badge key={number} number={Number(number)} apples={apples} />
      ))}
      {!over && <Basket view={view} />}
      {act && <g key={`a${act.id}`}>{<Flying act={act} />}</g>}
      {chased && (
        <g key={chased.id} class="chase" style={{ '--from': `${angleOf(chased.n)}deg` }}>
          <Walker angle={0} look="hunted">
            <Gardener color={colorOf(view, chased.seat)} wellies={wellies(chased.seat)} />
          </Walker>
          <Walker angle={0} look="hunter">
            <Goose />
          </Walker>
        </g>
      )}
      {!chased && !over && (
        <Walker key={`w${cur}`} angle={walk}>
          <Gardener color={colorOf(view, cur)} wellies={wellies(cur)} />
        </Walker>
      )}
      {over && (
        <g class="winner">
          <g transform="scale(2.7)">
            <Gardener color={colorOf(view, cur)} wellies={wellies(cur)} />
          </g>
        </g>
      )}
    </svg>
  );
}

function Rows({ view }: { view: OrchardView }) {
  const { players, order, playoff, cur, over, basket } = view;
  // In a play-off its seats come first, in its own order; the others follow, marked as out.
  const first = playoff?.ids ?? order;
  // All the seats are added and only the first mention of each is kept. With 2 and 0 in a play-off
  // of four players, 2, 0, 0, 1, 2, 3 becomes 2, 0, 1, 3.
  const seats = [...first, ...players.keys()].filter((seat, place, all) => all.indexOf(seat) === place);
  return (
    <div class={classes('zi-rows lk-said', players.length > 4 && 'many')}>
      {seats.map((seat) => {
        const { name = '', bank = 0, goosed = 0, wellies = false } = players[seat] ?? {};
        // Nobody is up once the game is over, so the basket's note goes as well.
        const up = seat === cur && !over;
        // The parts that are false are meant to drop out. A no-break space keeps the basket's
        // number on the same line as its word.
        const note = dotted(wellies && 'WELLIES', `GOOSED ${goosed}×`, up && `BASKET\u00a0${basket}`);
        return (
          <div
            key={seat}
            class={classes('zi-row', up && 'up', playoff && !playoff.ids.includes(seat) && 'out')}
            style={{ '--tint': colorOf(view, seat) }}
          >
            <Fit>{name}</Fit>
            <small>{note}</small>
            <Crates apples={bank} />
            <strong key={bank}>{bank}</strong>
          </div>
        );
      })}
    </div>
  );
}

export function FlatView({ view }: { view: OrchardView }) {
  // The confetti has the colour of `cur`, which the winning event sets to the winner.
  return (
    <div class="lk-duo zi-flat">
      <Orchard view={view} />
      <Rows view={view} />
      {view.over && <Confetti color={colorOf(view, view.cur)} />}
    </div>
  );
}
