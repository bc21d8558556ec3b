/*
 * Draws the flat junction as one SVG in simple perspective, with the line board beside it. A place
 * on a track is a line and a `near` value, which `at` turns into x and y and `standing` also into
 * a size. The view decides where the train and the sheep stand and which dart is shown, while the
 * state's target decides which signal is green. Animations restart through keys: when a key
 * changes, the element is built anew and its CSS animation runs from the beginning.
 */
import { cutName } from '../../../common/names';
import { range } from '../../../common/numbers';
import { signed } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { Trailing } from '../../../ui/trailing';
import { Confetti } from '../kit/confetti';
import { nameOf } from '../kit/players';
import { LineBoard } from './line-board';
import { target } from './logic';
import type { JunctionState, Line, Shot } from './state';
import { AMBER, colorOf, GREEN, type JunctionView, LINE_NAME, RED, TRACKS } from './view';

/** Three tracks come from one point of the horizon. `near` is 0 there, and 1 at the picture's lower edge. */
const HORIZON = { x: 300, y: 186 };
/**
 * From the horizon down to the lower edge: 186 + 214 = 400, which is where the view box ends (-18
 * + 418).
 */
const DEEP = 214;
/**
 * Between neighbouring tracks at `near` 1, so their middles reach the lower edge at x 85, 300 and
 * 515.
 */
const APART = 215;
/**
 * From a track's middle to one rail at `near` 1, so it is half the distance between the two rails.
 */
const GAUGE = 36;
/** Where trains stop, what a mile brings them nearer, and where the sheep stands. */
const STOP = 0.62;
const MILE = 0.028;
/**
 * Caps the approach at 0.62 + 11 × 0.028 = 0.928, which keeps the train's rails above the lower
 * edge at 1.
 */
const MOST_MILES = 11;
const SHEEP = 0.84;
/**
 * Where a departing train heads for. The point it stands on is then at y 186 + 2.6 × 214 = 742,
 * far below the edge at 400.
 */
const GONE = 2.6;
const TRAIN_SIZE = 1.55;

/**
 * The index less 1 gives -1, 0 or 1 for the left, middle and right track. Both offsets grow in
 * proportion to `near`, so the tracks are straight lines that meet at the horizon. At 0.62 the
 * outer tracks are at x 167 and 433, and y is 319.
 */
const at = (line: Line, near: number) => ({
  x: HORIZON.x + near * APART * (TRACKS.indexOf(line) - 1),
  y: HORIZON.y + near * DEEP,
});

/**
 * Size follows `near` as well, so a thing grows at the same rate as the track under it. The train
 * at its stop is drawn at 0.62 × 1.55 = 0.96 of its own size. This is a CSS transform, so the
 * lengths need their px.
 */
function standing(line: Line, near: number, size: number) {
  const { x, y } = at(line, near);
  return { transform: `translate(${x}px, ${y}px) scale(${near * size})` };
}

/**
 * Equal steps in depth, turned into `near` by 1 / depth: 3.33, 2.17, 1.61 and so on. That crowds
 * the sleepers towards the horizon, as evenly laid ones look from the track. The first value stays
 * below 4, the `near` to which the rails are drawn.
 */
const SLEEPERS = range(0, 34).map((sleeper) => 1 / (0.3 + 0.16 * sleeper));

function Track({ line, look }: { line: Line; look: string }) {
  // A rail is a thin triangle with its tip on the horizon and a base 42 wide at `near` 4, so it
  // gets thinner with distance by itself. The base is at y 1042, far below the view box, and is
  // not seen there.
  const rail = (side: number) => {
    const { x, y } = at(line, 4);
    return `M${HORIZON.x} ${HORIZON.y}L${x + 4 * side * GAUGE} ${y}l${side * 42} 0z`;
  };
  // Half the length, the thickness and the place all scale with `near`. At 1 a sleeper reaches
  // 55.8 to each side, past the outer edge of the rail at 46.5.
  const sleepers = SLEEPERS.map((near) => {
    const { x, y } = at(line, near);
    const half = 1.55 * GAUGE * near;
    return `M${x - half} ${y}h${2 * half}v${9 * near}h${-2 * half}z`;
  });
  return (
    <g class={classes('track', look)}>
      <path class="sleepers" d={sleepers.join('')} />
      <path class="rail" d={rail(-1) + rail(1)} />
    </g>
  );
}

function Signal({ line, look }: { line: Line; look: string }) {
  // Takes just the x of the stopping place. The signal hangs at a fixed height, straight above the
  // point where a train on its line waits.
  const { x } = at(line, STOP);
  return (
    <g class={classes('signal', look)} transform={`translate(${x} 0)`}>
      <g class="plate">
        <path class="post" d="M0 30v50" />
        <rect x="-58" y="-38" width="116" height="76" rx="12" />
        <text class="number" y="14">
          {line}
        </text>
        <text class="name" y="30">
          {LINE_NAME[line].toUpperCase()}
        </text>
      </g>
      <path fill="#10131f" d="M-24 98h48v30a24 24 0 0 1-48 0z" />
      <circle class="halo" cy="126" r="34" />
      <circle class="lamp" cy="126" r="16" />
    </g>
  );
}

/** Seen from the front, its rails at the origin. */
function Engine({ color, name, steams }: { color: string; name: string; steams: boolean }) {
  // The body is drawn upwards into negative y, so scaling leaves the wheels on the track. On the
  // name board, more than six characters are pressed into 74 units. A shorter name gets no
  // textLength, which would stretch it to that width.
  return (
    <>
      <g class={classes('steam', steams && 'busy')}>
        {range(0, 4).map((puff) => (
          <circle key={puff} cy="-176" r="13" style={{ '--n': puff }} />
        ))}
      </g>
      <path fill="#0006" d="M-74 0h148l-12 8H-62z" />
      <path fill="#14161f" d="M-50-34h24v34h-24zM26-34h24v34H26z" />
      <path fill={color} d="M-64-122q0-22 20-26 44-9 88 0 20 4 20 26v76H-64z" />
      <path fill="#0003" d="M-64-122q0-22 20-26 44-9 88 0 20 4 20 26v8q-64-14-128 0z" />
      <path fill="#ffe7a0" d="M-57-112q8-6 16-7v22h-16zM57-112q-8-6-16-7v22h16z" />
      <path fill="#171a26" d="M-13-176h26l-4 34h-18z" />
      <path fill={color} d="M-17-183h34v9h-34z" />
      <circle cy="-92" r="49" fill="#171a26" />
      <circle cy="-92" r="43" fill="#2b3042" />
      <circle cy="-92" r="43" fill="none" stroke={color} stroke-width="5" />
      <path stroke="#8e96ad" stroke-width="4" stroke-linecap="round" d="M0-92l15-15M0-92h-17" />
      <circle cy="-92" r="5" fill="#ffd36b" />
      <path fill="#fff4d6" stroke="#171a26" stroke-width="2.5" d="M-46-70q46 13 92 0v21q-46 13-92 0z" />
      <text class="board" y="-45" textLength={name.length > 6 ? 74 : undefined} lengthAdjust="spacingAndGlyphs">
        {name}
      </text>
      <text class="initial" y="-43">
        {cutName(name, 1)}
      </text>
      <path fill="#c8322a" d="M-70-40H70v18H-70z" />
      <path fill="#fff3" d="M-70-40H70v4H-70z" />
      {[-48, 48].map((x) => (
        <g key={x}>
          <circle class="beam" cx={x} cy="-52" r="26" />
          <circle cx={x} cy="-52" r="8.5" fill="#fff8dc" stroke="#171a26" stroke-width="3" />
          <circle cx={x} cy="-31" r="9" fill="#9aa2b8" stroke="#171a26" stroke-width="3" />
        </g>
      ))}
      <path fill="#171a26" d="M-40-22h80l-16 18h-48z" />
      <g class="driver">
        <path fill="#2c4d8f" d="M66-104q20-2 22 26H62z" />
        <circle cx="76" cy="-113" r="12.5" fill="#f0b58e" />
        <path fill={color} d="M62-116q2-15 15-15t14 14q-14-5-29 1z" />
        <path fill="#1b1d28" d="M61-115q14-6 30-1l4 4q-16-4-34 0z" />
        <path fill="none" stroke="#1b1d28" stroke-width="2" stroke-linecap="round" d="M71-107q5 4 10 0" />
        <circle cx="72" cy="-113" r="1.7" fill="#1b1d28" />
        <circle cx="80" cy="-113" r="1.7" fill="#1b1d28" />
      </g>
    </>
  );
}

/** It always stands on a line that is closed. */
const Sheep = () => (
  <>
    <ellipse cy="1" rx="30" ry="5" fill="#0005" />
    <path stroke="#20222c" stroke-width="6" stroke-linecap="round" d="M-14-14v13M-5-14v13M7-14v13M15-14v13" />
    <path
      fill="#f4f1ea"
      d="M-26-18q-10-8-2-17-3-12 9-13 4-10 14-6 9-8 17 0 12-2 12 9 9 5 3 14 6 10-5 14-6 7-14 2-8 6-15 0-12 5-19-3z"
    />
    <path fill="#dcd6cb" d="M-26-18q7 5 19 3 7 6 15 0 8 5 14-2 9-1 9-8-4 12-14 10-8 6-15 1-8 5-15 0-10 4-13-4z" />
    <g class="head">
      <path
        fill="#2a2c38"
        d="M-10-46q10-8 20 0 5 14-3 24-7 6-14 0-8-10-3-24zM-10-44l-13-4q1 10 13 9zM10-44l13-4q-1 10-13 9z"
      />
      <path fill="#f4f1ea" d="M-9-46q-1-10 9-10t9 10q-9 5-18 0z" />
      <circle cx="-4.5" cy="-38" r="3.6" fill="#fff" />
      <circle cx="4.5" cy="-38" r="3.6" fill="#fff" />
      <circle cx="-4" cy="-37.5" r="1.7" fill="#14151c" />
      <circle cx="5" cy="-37.5" r="1.7" fill="#14151c" />
      <path class="mouth" stroke="#f7a9a0" stroke-width="2.6" stroke-linecap="round" d="M-3.5-25h7" />
    </g>
  </>
);

/**
 * The order matters: a stale dart is red even when it costs no miles, and the grey is left for a
 * dart that scored nothing without being stale or a bull.
 */
const gainColor = ({ miles, stale, bell }: Shot): string =>
  miles > 0 ? GREEN : stale ? RED : bell ? AMBER : '#c3c8dc';

/**
 * The scenery reaches far past the 600 wide view box, so an element of another shape shows sky and
 * moor at its sides and not bare ground. Stars are placed by multiplying and taking remainders,
 * not at random, so they stay put from one render to the next. Star 5, for example, has x -600 +
 * 1895 % 1800 = -505 and y -380 + 785 % 500 = -95. The sky runs one unit below the horizon so that
 * no seam shows above the moor.
 */
const Backdrop = () => (
  <>
    <defs>
      <linearGradient id="za-sky" x2="0" y2="1">
        <stop offset=".35" stop-color="#121848" />
        <stop offset=".72" stop-color="#39388c" />
        <stop offset=".9" stop-color="#9a5a9e" />
        <stop offset="1" stop-color="#ff9d7d" />
      </linearGradient>
      <linearGradient id="za-moor" x2="0" y2="1">
        <stop stop-color="#574b86" />
        <stop offset=".12" stop-color="#3a3568" />
        <stop offset=".5" stop-color="#211f45" />
      </linearGradient>
    </defs>
    <path fill="url(#za-sky)" d={`M-1300-900H1900V${HORIZON.y + 1}H-1300z`} />
    <g fill="#fff">
      {range(0, 60).map((star) => (
        <circle
          key={star}
          class={classes(star % 5 === 0 && 'twinkles')}
          style={{ '--n': star }}
          cx={-600 + ((star * 379) % 1800)}
          cy={-380 + ((star * 157) % 500)}
          r={star % 4 ? 1.1 : 1.9}
          opacity={star % 3 ? 0.5 : 0.9}
        />
      ))}
    </g>
    <circle cx="-30" cy="62" r="74" fill="#fff3c9" opacity=".12" />
    <circle cx="-30" cy="62" r="46" fill="#fff6dc" />
    <path
      fill="#ecdcb8"
      d="M-46 44a9 8 0 1 0 18-2 9 8 0 0 0-18 2zM-20 72a13 11 0 1 0 26-3 13 11 0 0 0-26 3zM-52 74a5 5 0 1 0 10 0 5 5 0 0 0-10 0z"
    />
    <path fill="#6b4b8f" d="M-1300 188v-30q260-60 520-10t420-22 330 26 330-6 300 20 380-34 440 14 480-8v50z" />
    <path fill="url(#za-moor)" d={`M-1300 ${HORIZON.y}H1900V900H-1300z`} />
    <g class="heather">
      {range(0, 90).map((tuft) => {
        // Steps of 0.618 spread the tufts without a visible pattern, and the power of 1.6 pulls
        // more of them towards the horizon. The result runs from 0.12 to just under 1.62. Tuft 1
        // gets 0.12 + 1.5 × 0.463 = 0.81.
        const near = 0.12 + 1.5 * ((tuft * 0.618) % 1) ** 1.6;
        const side = tuft % 2 ? 1 : -1;
        // The first part puts the tuft's middle at least 80 × near beyond the outer track's
        // middle, clear of the sleepers, which end at 55.8 × near. The second scatters it further
        // out, less so in the distance. Odd tufts go right and even ones left.
        const x = HORIZON.x + side * (near * (APART + 80) + ((tuft * 97) % 900) * (0.3 + near));
        return (
          <ellipse
            key={tuft}
            cx={x}
            cy={HORIZON.y + near * DEEP}
            rx={17 * near + 2}
            ry={8 * near + 1}
            fill={['#a04fa6', '#7c3f93', '#c168b4', '#4d5a45'][tuft % 4]}
          />
        );
      })}
    </g>
  </>
);

/** Its bell answers the bull. */
const SignalBox = ({ rings }: { rings: number | null }) => (
  <g transform="translate(528 214)">
    <path fill="#54302f" d="M-34-40h68V0h-68z" />
    <path fill="#f0e2c4" d="M-40-70h80v32h-80z" />
    <path fill="#ffd26a" d="M-36-66h16v24h-16zM-17-66H-1v24h-16zM2-66h16v24H2zM21-66h15v24H21z" />
    <path fill="#2a3052" d="M-48-68L-30-90h60l18 22z" />
    <g key={rings} class={classes('bell', rings !== null && 'rings')}>
      <path fill="#ffcf57" stroke="#5d3b10" stroke-width="1.5" d="M-9-93q2-15 9-15t9 15l3 4h-24z" />
      {rings !== null && range(1, 3).map((ring) => <circle key={ring} cy="-98" r="18" style={{ '--n': ring }} />)}
    </g>
  </g>
);

function Junction({ state, view }: { state: JunctionState; view: JunctionView }) {
  const { vid, cur, line, closed, open, secMiles, shot, winner } = view;
  // Comes from the rules and not from `view.line`, so the signal can change before the train does,
  // which waits for the dart to be played.
  const green = target(state);
  // With a winner all three tracks open. Before that a track is open when it is the target, and
  // without a target all are shut.
  const look = (track: Line): string => (winner !== null ? 'open all' : track === green ? 'open' : 'shut');
  // Miles below 0, after stale darts, leave the train at its stop. Five miles bring it to 0.62 +
  // 0.14 = 0.76, and anything from eleven up to 0.928.
  const near = STOP + MILE * Math.min(MOST_MILES, Math.max(0, secMiles));
  const name = cutName(nameOf(state, cur), 12).toUpperCase();
  const stale = shot?.shot.stale;
  // The train leaves when a section closes, but not at the end of the game, where the winner's
  // train stays in the picture.
  const goes = !open && winner === null;
  // Later elements paint over earlier ones, so the train comes last. Its keys are nested: a new
  // `vid` brings a fresh train instead of sliding the old one back, a new line replays the sway,
  // and a stale dart's id replays the braking and the sheep's leap.
  return (
    <svg class="za-junction" viewBox="0 -18 600 418" role="img" aria-label="Junction">
      <Backdrop />
      <SignalBox rings={shot?.shot.bell ? shot.id : null} />
      {TRACKS.map((track) => (
        <Track key={track} line={track} look={look(track)} />
      ))}
      <path fill="#2b3150" d="M8 82h14v226H8zM578 82h14v226h-14z" />
      <path fill="#3b4369" d="M-6 78h612v8H-6zM-6 94h612v7H-6z" />
      <path fill="none" stroke="#3b4369" stroke-width="3" d={`M0 98${'l12-16 12 16'.repeat(25)}`} />
      {TRACKS.map((track) => (
        <Signal key={track} line={track} look={look(track)} />
      ))}
      <g class="sheep" style={standing(closed, SHEEP, 1.65)}>
        <g key={stale ? shot?.id : 0} class={classes(stale && 'leaps')}>
          <Sheep />
        </g>
      </g>
      <g key={vid} class={classes('train', goes && 'goes')} style={standing(line, goes ? GONE : near, TRAIN_SIZE)}>
        <g key={line} class={classes('sways', line < closed ? 'left' : 'right')}>
          <g key={stale ? shot?.id : 0} class={classes(stale && 'brakes')}>
            <Engine color={colorOf(cur)} name={name} steams={!!shot?.shot.treble || winner !== null} />
          </g>
        </g>
        {shot && (
          <text key={shot.id} class="lk-gain" y="-120" style={{ fill: gainColor(shot.shot) }}>
            {shot.shot.bell ? 'DING!' : signed(shot.shot.miles)}
          </text>
        )}
      </g>
    </svg>
  );
}

/**
 * The winner is compared with null because seat 0 is a winner too, and a plain truth test would
 * leave that player without confetti.
 */
export function FlatView({ state, view }: { state: JunctionState; view: JunctionView }) {
  return (
    <div class="lk-duo za-flat">
      <div class="za-board">
        <Trailing>
          <LineBoard line={target(state)} />
        </Trailing>
      </div>
      <Trailing>
        <Junction state={state} view={view} />
      </Trailing>
      {view.winner !== null && <Confetti color={colorOf(view.winner)} />}
    </div>
  );
}
