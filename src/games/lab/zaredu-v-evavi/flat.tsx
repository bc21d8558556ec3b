/*
 * Draws the tug of war from the side as one SVG, with the pool at x 0, the Smalls to its left and
 * the Talls to its right. FlatView computes the picture's width from the longer team and slides
 * the rope, both teams and the pennant as one group when the ribbon moves. The rules' state says
 * who stands where, while the view says how far the rope has come and which pose each team takes.
 * Poses, baths and splashes are handed on as class names and custom properties, so the movement
 * itself is left to the stylesheet.
 */
import { cutName } from '../../../common/names';
import { clamp, range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { Confetti } from '../kit/confetti';
import { nameOf } from '../kit/players';
import { heading, TEAMS } from './logic';
import { Arms, Body, ROPE, SIZE } from './people';
import type { Team, TugState } from './state';
import { Teams } from './teams';
import { COLOR, colorOf, TEAM_CLASS, type TugView } from './view';

/** Units of the picture: the pool's half width, how far from it the teams begin, and how far the rope can be pulled. */
const POOL = 150;
const FRONT = 104;
const PULL = 100;
/** A team stands closer the more it has, but never closer than this. */
const REACH = 250;
const CLOSEST = 58;
const TOP = 372;
const BOTTOM = 122;
/** The ruler's, from its middle to either end. */
const RULER = 396;
const NAME_LETTERS = 8;
/**
 * Built once, as the drops don't depend on the game. The radius runs 7, 11, 15 and starts again,
 * and --n tells the stylesheet which drop it is.
 */
const DROPS = range(0, 11).map((drop) => <circle key={drop} r={7 + (drop % 3) * 4} style={{ '--n': drop }} />);

/**
 * Shares REACH among the spaces between people: five have four spaces of 62.5, while six would get
 * 50 and are held at 58. The upper limit grows with the team's body size, so that two people don't
 * stand a whole REACH apart. The inner maximum keeps a team of one from dividing by zero.
 */
const gapOf = (team: Team, people: number) => clamp(REACH / Math.max(1, people - 1), CLOSEST, SIZE[team] * 43);
/**
 * From the first person to the last, so 0 for a team of one. Once CLOSEST applies it can exceed
 * REACH: six people take up 290.
 */
const reachOf = ({ teams }: TugState, team: Team) => gapOf(team, teams[team].length) * (teams[team].length - 1);

const FACES = ['#f2b892', '#8f5b3f', '#f6c9a4', '#c98a62', '#f0c3a4'];
const COATS = ['#d8574e', '#f4c95d', '#5aa9c9', '#f3ede0', '#8d6bb0', '#69a35c', '#e88bb0'];
const HATS = ['#4a2c1c', '#e9d9a8', '#2a2020', '#b8572a', '#d9d6d8', '#39507a'];
/**
 * Looks and offsets come from the place by remainders, so the crowd is the same at each load
 * without being stored. Counting from 0 matters, because a negative remainder would find no colour
 * in the lists.
 */
const CROWD = range(-19, 19).map((place) => {
  const look = place + 19;
  return (
    <g key={place} transform={`translate(${place * 45 + (look % 3) * 7} ${-168 - ((look * 5) % 4) * 5})`}>
      <g class="fan" style={{ '--n': (look * 7) % 5 }}>
        <path fill={COATS[(look * 3) % COATS.length]} d="M-18 50v-22q2-14 18-14t18 14v22z" />
        <circle r="13.5" fill={FACES[(look * 2) % FACES.length]} />
        <path fill={HATS[look % HATS.length]} d="M-14.5-1q-2-16 14.5-16t14.5 16q-14.5-8-29 0z" />
      </g>
    </g>
  );
});

/** Between the spectators and the lawn. */
const FENCE = (
  <g fill="none">
    <path stroke="#b9c7a6" stroke-width="42" stroke-dasharray="13 9" d="M-1100-125H1100" />
    <path stroke="#f7f3e6" stroke-width="40" stroke-dasharray="13 9" d="M-1100-127H1100" />
    <path stroke="#f7f3e6" stroke-width="6" d="M-1100-138H1100M-1100-117H1100" />
  </g>
);

/**
 * Painted before the rope group, so the teams pass in front of this half. POOL_FRONT is painted
 * after them and hides the lower part of whoever is in the custard.
 */
const POOL_BACK = (
  <g>
    <ellipse cy="18" rx={POOL + 40} ry="24" fill="#1d4d0e" opacity=".45" />
    <ellipse cy="-42" rx={POOL + 20} ry="31" fill="#d92f28" />
    <ellipse cy="-41" rx={POOL + 8} ry="25" fill="#a31f1e" />
    <ellipse cy="-37" rx={POOL + 4} ry="21" fill="#ffc81f" />
    <path fill="#ffdf62" d="M-112-42q50-18 122-11 62 4 90 14-40 12-96 5-66 8-116-8z" />
    <path
      class="ripple"
      fill="none"
      stroke="#fff3b0"
      stroke-width="5"
      stroke-linecap="round"
      d="M-72-42q40-10 84-5M34-34q32 3 50-4"
    />
    <g class="duck">
      <path fill="#ff9d2e" d="M-124-58l-13 3 12 6z" />
      <path
        fill="#fff7dc"
        stroke="#cfae62"
        stroke-width="2"
        d="M-119-68a10 10 0 1 1 10 15q22 2 28-8 6 22-17 24-25 2-26-13 0-7 6-10-2-3-1-8z"
      />
      <circle cx="-115" cy="-64" r="2" fill="#22161c" />
    </g>
  </g>
);

/** In front of whoever is in the pool, with the custard that has slopped over. */
const POOL_FRONT = (
  <g>
    <path
      fill="#d92f28"
      d={`M${-POOL - 20}-42q${POOL + 20} 54 ${2 * POOL + 40} 0-2 44-20 54-${POOL} 32-${2 * POOL} 0-18-10-20-54z`}
    />
    {range(-3, 3).map((stripe) => (
      <path
        key={stripe}
        fill="#fff3d6"
        d={`M${stripe * 46 - 11} ${-17 - stripe ** 2 * 1.9}h22l-1.5 ${44 - stripe ** 2 * 0.3}h-19z`}
      />
    ))}
    <path
      fill="none"
      stroke="#ff6a5c"
      stroke-width="7"
      stroke-linecap="round"
      d={`M${-POOL - 18}-41q${POOL + 18} 54 ${2 * POOL + 36} 0`}
    />
    <path
      fill="#ffc81f"
      d="M-104-29q34 12 74 14-2 12-9 11-6-1-6-7-8-3-10 2 1 22-8 22t-9-22q-2-8-9-6-5 8-11 3-7-4-12-17zM62-17q30-3 52-12 0 12-8 12-6 0-8 5 2 15-6 15-7-1-7-12-9-8-23-8z"
    />
  </g>
);

interface Props {
  state: TugState;
  view: TugView;
}

/**
 * The name returned is a class of the team's group. A finished game comes first, then the effort:
 * a heave by the Smalls gives them heave and the Talls dragged, but a slip or a stomp moves no
 * rope and leaves the other team ready.
 */
function poseOf({ won, effort }: TugView, team: Team): string {
  if (won !== null) return won === team ? 'cheer' : 'bath';
  if (!effort) return 'ready';
  return effort.team === team ? effort.kind : effort.kind === 'slip' || effort.kind === 'stomp' ? 'ready' : 'dragged';
}

/** The one who throws stands at the rope's front; the others keep their order behind. */
function Side({ state, view, team, part: Part }: Props & { team: Team; part: typeof Body }) {
  const seats = state.teams[team];
  // The team on call has its current thrower in front, the other team the one kept for it in
  // throwers. A seat that isn't found gives -1, which is raised to the first place.
  const front = Math.max(0, seats.indexOf(state.side === team ? state.cur : state.throwers[team]));
  const gap = gapOf(team, seats.length);
  // Spreads the losers over one and a half POOL, 225 units. Three people lie at -112.5, 0 and
  // 112.5; a single one is put at 0 further down.
  const bath = (1.5 * POOL) / Math.max(2, seats.length - 1);
  // Turns the line round without reordering it: with four seats and the third in front, the places
  // behind the rope's front become 2, 3, 0, 1.
  const people = seats.map((seat, place) => ({ seat, place, back: (place - front + seats.length) % seats.length }));
  // The inner group's key holds the effort's id only while this team makes the effort, so each new
  // heave remounts it and plays the pose from its start. The people inside are keyed by seat, so a
  // change of thrower alone moves them instead of replacing them.
  return (
    <g class={classes('side', TEAM_CLASS[team])}>
      <g key={`${view.effort?.team === team && view.effort.id}`} class={poseOf(view, team)}>
        {people.map(({ seat, place, back }) => (
          <g
            key={seat}
            class={classes('post', back === 0 && 'first')}
            style={{
              '--x': -(POOL + FRONT + back * gap),
              '--bath': seats.length > 1 ? back * bath - 0.75 * POOL : 0,
              '--back': back,
              '--size': SIZE[team],
            }}
          >
            <Part team={team} place={place} shirt={colorOf(state, seat)} />
          </g>
        ))}
      </g>
    </g>
  );
}

/** How far it is to either end, and who is ahead. */
function Ruler({ state, view, scale }: Props & { scale: number }) {
  const { W, names } = state;
  // The sign is turned because a positive mark belongs to the Smalls on the left. With W at 10,
  // mark 10 lies at -396 and mark -10 at 396. By the same rule at(-1) is positive and can serve as
  // half the width of the pale strip in the middle.
  const at = (mark: number) => (-mark * RULER) / W;
  const { marker } = view;
  // The track is filled from the st-track gradient that FlatView defines, so the ruler has to be
  // drawn in the same picture.
  return (
    <g class="ruler" transform={`translate(0 ${BOTTOM - 62 * scale}) scale(${scale})`}>
      <rect x="-602" y="-27" width="1204" height="54" rx="18" fill="#0d160f" opacity=".82" />
      {TEAMS.map((team) => (
        <g key={team} transform={`translate(${-heading(team) * 520} 0)`}>
          <rect x="-74" y="-20" width="148" height="40" rx="12" fill={COLOR[team]} />
          <text y="9">{names[team].toUpperCase()}</text>
        </g>
      ))}
      <rect x={-RULER} y="-11" width={2 * RULER} height="22" rx="11" fill="url(#st-track)" />
      <rect x={at(1)} y="-11" width={2 * at(-1)} height="22" fill="#ffe27a" />
      {range(-W, W).map((mark) => (
        <path key={mark} stroke="#0d160f" stroke-width={mark % 5 ? 2 : 4} d={`M${at(mark)}-11v22`} opacity=".7" />
      ))}
      {range(-W, W).map(
        (mark) =>
          (mark % 5 === 0 || Math.abs(mark) === W) && (
            <text key={mark} x={at(mark)} y="55" class={classes('mark', Math.abs(mark) === W && 'end')}>
              {Math.abs(mark)}
            </text>
          ),
      )}
      <g class="flag" style={{ transform: `translateX(${at(marker)}px)` }}>
        <rect x="-34" y="-31" width="68" height="62" rx="16" fill={marker ? COLOR[marker > 0 ? 0 : 1] : '#e3342f'} />
        <text y="14">{Math.abs(marker)}</text>
      </g>
    </g>
  );
}

/** The thrower's name, pinned to the rope before their hands. */
function Pennant({ state }: { state: TugState }) {
  const { cur, side } = state;
  const name = cutName(nameOf(state, cur), NAME_LETTERS).toUpperCase();
  // Estimated at 13 units a letter, since SVG shapes don't grow with their text: five letters make
  // 99. The cloth then tapers by 5 on each side.
  const width = 34 + name.length * 13;
  return (
    <g class="pennant" transform={`translate(${heading(side) * -112} ${5 - ROPE}) scale(1.2)`}>
      <path fill={colorOf(state, cur)} d={`M${-width / 2} 0h${width}l-5 34h${10 - width}z`} />
      <path stroke="#f7e3b0" stroke-width="6" d={`M${14 - width / 2}-12v20M${width / 2 - 14}-12v20`} />
      <text y="26">{name}</text>
    </g>
  );
}

/** The fete from the side. Whole layers move, which is cheap for a TV. */
export function FlatView({ state, view }: Props) {
  const { cur, over, butter } = state;
  // Half the width of the picture, the same on both sides so that the pool stays in the middle.
  // PULL is part of it to keep the last person in sight with the rope at its end. A longer reach
  // of 250 gives 668.
  const half = POOL + FRONT + PULL + 64 + Math.max(reachOf(state, 0), reachOf(state, 1));
  // Back to the middle for the winners' picture.
  const shift = view.won === null ? (-view.marker * PULL) / state.W : 0;
  // Slips and stomps are efforts too, but they neither tighten the rope nor rouse the crowd.
  const straining = view.effort?.kind === 'heave' || view.effort?.kind === 'big';
  const [left, right] = [-(POOL + FRONT + reachOf(state, 0) + 44), POOL + FRONT + reachOf(state, 1) + 56];
  // Starts near the ground behind the last of the Smalls, curves up to the height of ROPE, runs
  // level past both teams and comes down to the same height behind the Talls.
  const line = `M${left - 26}-4q2-${ROPE - 8} 40-${ROPE - 4}H${right - 14}q38 4 40 ${ROPE - 4}`;
  // The order of the layers is what gives depth: bodies, rope, then arms, so that the hands close
  // over the rope. The crowd's extra class changes with odd and even effort ids, which tells two
  // heaves in a row apart. The ruler is scaled with half, so it keeps its share of the width when
  // longer teams widen the picture.
  return (
    <div class={classes('st-flat', view.won !== null && 'won')}>
      <div class="st-sky" />
      <svg
        class="st-world"
        viewBox={`${-half} ${-TOP} ${2 * half} ${TOP + BOTTOM}`}
        preserveAspectRatio="xMidYMax meet"
        aria-hidden="true"
      >
        <linearGradient id="st-track">
          <stop stop-color={COLOR[0]} />
          <stop offset=".5" stop-color="#f4efe2" />
          <stop offset="1" stop-color={COLOR[1]} />
        </linearGradient>
        <g class={classes((straining || view.won !== null) && 'up', (view.effort?.id ?? 0) % 2 === 0 && 'again')}>
          {CROWD}
        </g>
        {FENCE}
        {POOL_BACK}
        <g class={classes('rope', straining && 'taut')} style={{ transform: `translateX(${shift}px)` }}>
          {TEAMS.map((team) => (
            <Side key={team} state={state} view={view} team={team} part={Body} />
          ))}
          <path class="line" d={line} />
          <path class="weave" d={line} />
          {butter.length > 0 && (
            <path class={classes('buttered', butter.length > 1 && 'more')} d={`M44-${ROPE}H${right - 20}`} />
          )}
          <g class="bow" transform={`translate(0 ${-ROPE})`} fill="#e3342f" stroke="#8f1620" stroke-width="3">
            <path d="M-4 2l-20 50 16-5 9 13 4-56M4 2l20 50-16-5-9 13-4-56M0 0q-44-36-54-4 6 28 54 4zM0 0q44-36 54-4-6 28-54 4z" />
            <circle r="12" />
          </g>
          {TEAMS.map((team) => (
            <Side key={team} state={state} view={view} team={team} part={Arms} />
          ))}
          {!over && view.won === null && <Pennant key={cur} state={state} />}
        </g>
        {POOL_FRONT}
        {view.won !== null && <g class="splash">{DROPS}</g>}
        <Ruler state={state} view={view} scale={half / 640} />
      </svg>
      {view.won === null && <Teams state={state} />}
      {view.won !== null && <Confetti color={COLOR[view.won]} />}
    </div>
  );
}
