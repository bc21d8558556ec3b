import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { lanterns } from '../game';
import { LADDERS, type State, TEMPLE, type Way } from '../state';

export const COLOURS = ['#e0213f', '#e8b923', '#00c47c', '#3b7be0', '#9b5de5'];

interface Point {
  x: number;
  y: number;
}

/** The path winds upwards, ten stones a row. */
function spot(stone: number): Point {
  if (!stone) return { x: 72, y: 1004 };
  const row = Math.floor((stone - 1) / 10);
  const along = (stone - 1) % 10;
  const column = row % 2 ? 9 - along : along;
  return {
    x: 150 + 130 * column + 12 * Math.sin(2.1 * row + 0.7 * column),
    y: 990 - 78 * row + 10 * Math.sin(0.9 * column + 1.7 * row),
  };
}

const STONES = range(1, TEMPLE).map((stone) => ({ stone, ...spot(stone) }));
const PATH = `M72 1004L${STONES.map(({ x, y }) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L')}`;

function ridge(base: number, height: number, pace: number, shift: number): string {
  const tops = range(0, 72).map((step) => {
    const x = 20 * step;
    const wave = (times: number, by: number) => Math.abs(Math.sin(times * pace * x + by * shift));
    return `${x + 20} ${(base - height * (0.6 * wave(1, 1) ** 1.8 + 0.28 * wave(2.6, 1.9))).toFixed(1)}`;
  });
  return `M0 1100L${tops.join('L')}L1480 1100Z`;
}

const RIDGES = [ridge(470, 260, 0.0042, 0.6), ridge(640, 220, 0.0058, 2.1), ridge(850, 150, 0.0075, 4.2)];

export type Daylight = 'day' | 'dusk' | 'night';
export function daylight({ phase, round }: State): Daylight {
  if (phase === 'setup' || (round > 7 && round < 15)) return 'dusk';
  return round < 8 ? 'day' : 'night';
}

function Ladder({ from, to }: Way) {
  const a = spot(from);
  const b = spot(to);
  const length = Math.hypot(b.x - a.x, b.y - a.y);
  const angle = (Math.atan2(b.y - a.y, b.x - a.x) * 180) / Math.PI;
  const rungs = range(0, Math.floor((length - 52) / 30)).map((rung) => `M${30 + 30 * rung} -15v30`);
  return (
    <g class="sg-ladder" transform={`translate(${a.x} ${a.y}) rotate(${angle})`}>
      <path class="shade" d={`M16 4H${length - 16}`} />
      <path class="rungs" d={rungs.join('')} />
      <path class="rails" d={`M16 -15H${length - 16}M16 15H${length - 16}`} />
      <path class="shine" d={`M16 -17H${length - 16}M16 13H${length - 16}`} />
    </g>
  );
}

function Serpent({ from, to, gold }: Way & { gold: boolean }) {
  const p = spot(from);
  const q = spot(to);
  const [dx, dy] = [q.x - p.x, q.y - p.y];
  const length = Math.hypot(dx, dy);
  const push = Math.min(100, 0.35 * length) / length;
  const first = { x: p.x + 0.3 * dx - dy * push, y: p.y + 0.3 * dy + dx * push };
  const second = { x: p.x + 0.7 * dx + dy * push, y: p.y + 0.7 * dy - dx * push };
  const body = `M${p.x} ${p.y}C${first.x} ${first.y} ${second.x} ${second.y} ${q.x} ${q.y}`;
  const angle = (Math.atan2(p.y - first.y, p.x - first.x) * 180) / Math.PI;
  return (
    <g class={classes('sg-serpent', gold && 'gold')}>
      <path class="shade" d={body} transform="translate(5 9)" />
      <path class="edge" d={body} />
      <path class="body" d={body} />
      <path class="scales" d={body} />
      <circle class="tail" cx={q.x} cy={q.y} r="8" />
      <g transform={`translate(${p.x} ${p.y}) rotate(${angle})`}>
        <path class="tongue" d="M24 0h16l8 -6m-8 6l8 6" />
        <path class="head" d="M-16 -12Q4 -24 26 -9Q32 0 26 9Q4 24 -16 12Z" />
        <circle cx="10" cy="-9" r="4.5" fill="#fff" />
        <circle cx="10" cy="9" r="4.5" fill="#fff" />
        <circle cx="12" cy="-9" r="2.2" />
        <circle cx="12" cy="9" r="2.2" />
      </g>
    </g>
  );
}

const Temple = () => (
  <g class="sg-temple" transform="translate(190 232)">
    <path fill="#7a1220" d="M-62 0V-44H62V0ZM-44 -62V-92H44V-62Z" />
    <path class="lit" d="M-46 -6v-28h20v28zM-10 -6v-32h20v32zM26 -6v-28h20v28zM-26 -66v-18h16v18zM10 -66v-18h16v18z" />
    <path
      fill="#c8102e"
      stroke="#e8b923"
      stroke-width="4"
      d="M-92 -38Q-60 -46 -48 -66H48Q60 -46 92 -38ZM-70 -86Q-40 -96 0 -132Q40 -96 70 -86Z"
    />
    <path fill="#e8b923" d="M-84 0h168v10h-168zM-3 -150h6v22h-6z" />
  </g>
);

export function Lantern({ seat }: { seat: number }) {
  return (
    <svg class="sg-lantern" viewBox="-40 -42 80 84" aria-hidden="true">
      <LanternShape seat={seat} />
    </svg>
  );
}

const LanternShape = ({ seat }: { seat: number }) => (
  <>
    <ellipse rx="34" ry="27" fill={COLOURS[seat]} stroke="#fff3c4" stroke-width="3" />
    <path d="M-14 -25Q-24 0 -14 25M0 -27V27M14 -25Q24 0 14 25" fill="none" stroke="#00000038" stroke-width="3" />
    <ellipse rx="13" ry="16" fill="#fff6c8" opacity="0.55" />
    <path d="M-17 -31h34v8h-34zM-17 23h34v8h-34zM-2 31h4v10h-4z" fill="#e8b923" />
  </>
);

function Lanterns({ turn }: { turn: number }) {
  const stones = lanterns.value;
  return (
    <>
      {stones.map((stone, seat) => {
        const level = stones.flatMap((other, index) => (other === stone ? [index] : []));
        const { x, y } = spot(stone);
        const aside = 44 * (level.indexOf(seat) - (stone ? (level.length - 1) / 2 : 0));
        return (
          <g
            key={seat}
            class={classes('sg-token', seat === turn && 'up')}
            style={{ transform: `translate(${x + aside}px, ${y - 30}px)` }}
          >
            <LanternShape seat={seat} />
          </g>
        );
      })}
    </>
  );
}

/** `fills` its place to the edges, as a backdrop does. */
export function Board({ state, fills }: { state: State; fills?: boolean }) {
  const { serpents, envelope, turn } = state;
  const gift = envelope === null ? null : spot(envelope);
  return (
    <svg
      class={classes('sg-board', daylight(state))}
      viewBox="30 60 1390 980"
      preserveAspectRatio={fills ? 'xMidYMid slice' : 'xMidYMid meet'}
      role="img"
      aria-label="Path to the temple"
    >
      <rect class="sky" x="0" y="0" width="1480" height="1100" />
      <circle class="sun" cx="1120" cy="180" r="62" />
      {RIDGES.map((d) => (
        <path key={d} class="ridge" d={d} />
      ))}
      <path class="path" d={PATH} />
      <Temple />
      {STONES.map(({ stone, x, y }) => (
        <g key={stone} class={classes('stone', stone % 10 === 0 && 'tenth', stone === TEMPLE && 'last')}>
          <ellipse class="under" cx={x} cy={y + 6} rx="42" ry="25" />
          <ellipse cx={x} cy={y} rx="42" ry="25" />
          <text x={x} y={y + 9}>
            {stone}
          </text>
        </g>
      ))}
      {LADDERS.map((way) => (
        <Ladder key={way.from} {...way} />
      ))}
      {serpents.map((way, index) => (
        <Serpent key={way.from} {...way} gold={index % 2 === 1} />
      ))}
      {gift && (
        <g class="gift" transform={`translate(${gift.x} ${gift.y - 24})`}>
          <rect x="-20" y="-28" width="40" height="54" rx="5" />
          <text y="9">福</text>
        </g>
      )}
      <Lanterns turn={turn} />
    </svg>
  );
}
