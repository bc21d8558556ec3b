import { cutName } from '../../../common/names';
import { range } from '../../../common/numbers';
import { classes } from '../../../ui/classes';
import { nameOf } from '../../show/players';
import { Confetti } from '../kit/confetti';
import { heading, TEAMS } from './logic';
import type { ByTeam, Team, TugState } from './state';
import { Teams } from './teams';
import { COLOR, colorOf, TEAM_CLASS, type TugView } from './view';

/** Units of the picture: the pool's half width, how far from it the teams begin, and how far they may reach back. */
const POOL = 200;
const FRONT = 96;
const REACH = 300;
const NAME_LETTERS = 12;
const SIZE: ByTeam<number> = [1.9, 2.35];
const SKIN = ['#f2b892', '#c98a62', '#f6c9a4', '#8f5b3f'];
const HAIR = ['#5a3218', '#c9762c', '#2a2020', '#e3b04a'];
/** What a bath in custard leaves on a head. */
const DOLLOP: ByTeam<string> = [
  'M-20-88q-3-26 18-30 4-12 13-8 6 8 2 10 14 6 12 28-5 10-9 0-7-4-10 4-4 12-9 2-6-8-11-2-9 10-16-4z',
  'M-16-92q-2-18 13-22 4-12 13-8 5 7 2 9 18 4 20 21-5 10-9 0-7-4-10 3-4 11-9 2-6-7-10-2-5 8-10-1z',
];
const DROPS = range(0, 8).map((drop) => <circle key={drop} r={6 + (drop % 3) * 3} style={{ '--n': drop }} />);

/** In front of whoever is in the pool. */
const WALL = (
  <g>
    <path fill="#c92a26" d={`M${-POOL - 16}-34h${2 * POOL + 32}q8 44-26 58H${-POOL + 10}q-34-14-26-58z`} />
    <path stroke="#fff3d6" stroke-width="46" stroke-dasharray="38 38" d={`M${-POOL}-6H${POOL}`} />
  </g>
);

/** Looks to the right with its feet on the origin, and holds a rope at the height of its chest. */
function Puller({ team, seat, shirt }: { team: Team; seat: number; shirt: string }) {
  const skin = SKIN[(seat * 3 + team) % SKIN.length];
  const hair = HAIR[(seat + team) % HAIR.length];
  return (
    <g class="puller" stroke-linecap="round" stroke-linejoin="round">
      <path class="leg back" stroke="#33405f" stroke-width="11" fill="none" d="M-4-32l-10 16 2 14h7" />
      <path class="leg front" stroke="#3d4c72" stroke-width="11" fill="none" d="M5-32l10 15-2 15h7" />
      <path class="leg" stroke={COLOR[team]} stroke-width="11" d="M-12-9v2M13-9v2" />
      <path fill={shirt} d="M-14-68q14-9 28 0 6 18 4 38h-36q-2-20 4-38z" />
      <path stroke={COLOR[team]} stroke-width="7" d="M-9-66L13-34" />
      <g class="head">
        <circle cx="3" cy="-86" r={team ? 16 : 20} fill={skin} />
        {team ? (
          <>
            <path fill="#6d7f4a" d="M-15-90q2-18 19-18 14 1 17 13l11 5q-2 3-12 2z" />
            <path stroke={hair} stroke-width="6" d="M10-79l11 2" />
          </>
        ) : (
          <path fill={hair} d="M-18-86q-1-23 20-22 9-8 10 2 12 6 10 14-14-8-26-4-8 3-6 16z" />
        )}
        <circle cx="12" cy="-88" r="2.6" fill="#22161c" />
        <path class="dollop" fill="#ffcf2e" stroke="#e0a010" stroke-width="2" d={DOLLOP[team]} />
        <path class="mouth" stroke="#7a2a24" stroke-width="3" fill="none" d="M10-74q5 3 8-1" />
      </g>
      <g class="arms">
        <path stroke={shirt} stroke-width="10" d="M-2-60L14-58" />
        <path stroke={skin} stroke-width="8" d="M14-58L34-60M0-54L18-59" />
      </g>
    </g>
  );
}

interface Props {
  state: TugState;
  view: TugView;
}

function poseOf({ won, effort }: TugView, team: Team): string {
  if (won !== null) return won === team ? 'cheer' : 'bath';
  if (!effort) return 'ready';
  return effort.team === team ? effort.kind : effort.kind === 'slip' || effort.kind === 'stomp' ? 'ready' : 'dragged';
}

/** The one who throws stands at the rope's front; the others keep their order behind. */
function Side({ state, view, team }: Props & { team: Team }) {
  const seats = state.teams[team];
  const front = Math.max(0, seats.indexOf(state.side === team ? state.cur : state.throwers[team]));
  const gap = Math.min(SIZE[team] * 44, REACH / Math.max(1, seats.length - 1));
  const behind = seats.map((_, place) => (place - front + seats.length) % seats.length);
  return (
    <g class={classes('side', TEAM_CLASS[team])}>
      <g key={`${view.effort?.team === team && view.effort.id}`} class={poseOf(view, team)}>
        {seats.map((seat, place) => {
          const back = behind[place] ?? 0;
          return (
            <g
              key={seat}
              class={classes('post', back === 0 && 'first')}
              style={{ '--x': -(POOL + FRONT + back * gap), '--back': back, '--size': SIZE[team] }}
            >
              <Puller team={team} seat={seat} shirt={colorOf(state, seat)} />
            </g>
          );
        })}
      </g>
    </g>
  );
}

function Pegs({ state, view }: Props) {
  const { W } = state;
  const at = (mark: number) => (-mark * POOL) / W;
  return (
    <g class="pegs">
      {range(-W, W).map((mark) => {
        const major = mark % 5 === 0 || Math.abs(mark) === W;
        return (
          <g key={mark} transform={`translate(${at(mark)} 0)`}>
            <path stroke="#a86f35" stroke-width={major ? 9 : 6} d={`M0 0v${major ? 24 : 17}`} />
            <circle r={major ? 6.5 : 4.5} fill={mark === 0 ? '#e3342f' : COLOR[mark > 0 ? 0 : 1]} />
            {major && (
              <text y="52" class={classes(Math.abs(mark) === W && 'end')}>
                {Math.abs(mark)}
              </text>
            )}
          </g>
        );
      })}
      <g class="flag" style={{ transform: `translateX(${at(view.marker)}px)` }}>
        <path stroke="#f4efe2" stroke-width="5" d="M0 8v-84" />
        <path
          fill={view.marker ? COLOR[view.marker > 0 ? 0 : 1] : '#e3342f'}
          stroke="#fffbe8"
          stroke-width="3"
          d="M2-78h62l-11 19 11 19H2z"
        />
        <text x="28" y="-49">
          {Math.abs(view.marker)}
        </text>
      </g>
    </g>
  );
}

/** The fete from the side. Whole layers move, which is cheap for a TV. */
export function FlatView({ state, view }: Props) {
  const { cur, side, over, butter } = state;
  // Back to the middle for the winners' picture.
  const shift = view.won === null ? (-view.marker * POOL) / state.W : 0;
  const straining = view.effort?.kind === 'heave' || view.effort?.kind === 'big';
  const tagX = heading(side) * -(POOL + FRONT - 10);
  return (
    <div class={classes('st-flat', view.won !== null && 'won')}>
      <div class="st-sky" />
      <svg class="st-world" viewBox="-640 -330 1280 440" aria-hidden="true">
        <ellipse cy="16" rx={POOL + 34} ry="30" fill="#2c6a14" opacity=".45" />
        <ellipse cy="-36" rx={POOL + 18} ry="25" fill="#2f8fe6" />
        <ellipse cy="-38" rx={POOL} ry="17" fill="#ffcf2e" />
        <ellipse class="ripple" cy="-40" rx={POOL - 60} ry="9" fill="none" stroke="#fff0a0" stroke-width="5" />
        <g class={classes('rope', straining && 'taut')} style={{ transform: `translateX(${shift}px)` }}>
          <path class="line" d="M-900-113Q0-96 900-138" />
          <path class="weave" d="M-900-113Q0-96 900-138" />
          {butter.length > 0 && (
            <path class={classes('buttered', butter.length > 1 && 'more')} d="M40-104Q300-112 900-138" />
          )}
          {TEAMS.map((team) => (
            <Side key={team} state={state} view={view} team={team} />
          ))}
          <g class="bow" transform="translate(0 -40)" fill="#e3342f" stroke="#a81f26" stroke-width="3">
            <path d="M0-68q-40-34-50-4 6 26 50 4zM0-68q40-34 50-4-6 26-50 4zM-4-66l-18 44 15-5 9 12 3-50M4-66l18 44-15-5-9 12" />
            <circle cy="-68" r="11" />
          </g>
          {!over && (
            <g key={cur} class="tag" transform={`translate(${tagX} ${side ? -300 : -252})`}>
              <rect x="-88" y="-24" width="176" height="40" rx="14" fill={colorOf(state, cur)} />
              <path fill={colorOf(state, cur)} d="M-11 15h22L0 31z" />
              <text y="5">{cutName(nameOf(state, cur), NAME_LETTERS).toUpperCase()}</text>
            </g>
          )}
        </g>
        {WALL}
        {view.won !== null && <g class="splash">{DROPS}</g>}
        <g transform="translate(0 62)">
          <Pegs state={state} view={view} />
        </g>
      </svg>
      {view.won === null && <Teams state={state} />}
      {view.won !== null && <Confetti color={COLOR[view.won]} />}
    </div>
  );
}
