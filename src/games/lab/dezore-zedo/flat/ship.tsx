/*
 * Draws the balloon, its basket and the crew as one SVG. The share of the target that is filled,
 * from 0 to 1, sets the balloon's size, height and ropes as well as the place of the figures on
 * it. The current act picks the face, the short-lived drawing on top and the crew's poses at the
 * end. The width of the picture follows from the number of players.
 */
import { at } from '../../../../common/lists';
import { clamp, range } from '../../../../common/numbers';
import { signed } from '../../../../common/wording';
import { classes } from '../../../../ui/classes';
import { colorOf } from '../../kit/players';
import type { ShipState } from '../state';
import type { Act, ShipView } from '../view';

const BASKET_Y = 172;
/** The drawing's own radius, which the balloon's size scales. */
const RADIUS = 50;
/**
 * The x of the left half's places, from the basket outwards. The right half mirrors them around
 * the middle at 80, so 44 becomes 116. Four places a side make room for eight players.
 */
const SPOTS = [44, 17, -10, -37];
const KID_SIZE = 1.7;
/** Of the outermost. */
const MARGIN = 16;
const PUFFS = range(0, 9);

type Mood = 'calm' | 'pumped' | 'leaks' | 'won' | 'lost';

/**
 * No act, or one that is not listed, such as a miss, leaves the face calm.
 */
function moodOf({ act }: ShipView): Mood {
  const moods = { pump: 'pumped', patch: 'pumped', ballast: 'pumped', leak: 'leaks', launch: 'won', fizzle: 'lost' };
  return (act && (moods as Record<string, Mood>)[act.t]) ?? 'calm';
}

/** It looks at whoever looks at it, and worries about its air. */
function Face({ mood }: { mood: Mood }) {
  // Leaks and a lost game have no entry and fall back to the mouth that turns down.
  const mouth = { calm: 'M -8 -8 Q 0 -3 8 -8', pumped: 'M -10 -10 Q 0 4 10 -10 Z', won: 'M -12 -10 Q 0 6 12 -10 Z' };
  return (
    <g class="face">
      {[-1, 1].map((side) => (
        <g key={side} transform={`translate(${13 * side} -20)`}>
          <ellipse rx="7" ry="8.5" fill="#fff" />
          <circle class="pupil" cx={-1.5 * side} cy="1" r="3.6" fill="#2c2118" stroke="none" />
        </g>
      ))}
      <path
        d={(mouth as Record<string, string>)[mood] ?? 'M -6 -4 Q 0 -9 6 -4'}
        fill={mood === 'calm' ? 'none' : '#7a2a22'}
      />
    </g>
  );
}

/**
 * Empty, the balloon has a half-width of 30 and a half-height of 25.5, with its middle at 92.
 * Full, both are 70 and the middle has risen to 62.
 */
function Balloon({ f, mood }: { f: number; mood: Mood }) {
  const r = 30 + 40 * f;
  const ry = r * (0.85 + 0.15 * f);
  const cy = 92 - 30 * f;
  // The ropes are drawn 100 high and stretched to this length, so they keep reaching from the
  // basket into the balloon: about 62 when it is empty, 61 when it is full.
  const rope = BASKET_Y - cy - 0.7 * ry;
  return (
    <g class={classes('balloon', mood)}>
      <g class="eased" style={{ transform: `translateY(${BASKET_Y}px) scaleY(${rope / 100})` }}>
        <path class="ropes" d="M 70 0 L 62 -100 M 90 0 L 98 -100" />
      </g>
      <rect class="basket" x="64" y="170" width="32" height="20" rx="4" />
      <path class="weave" d="M 65 177 H 95 M 65 183 H 95" />
      <g class="eased" style={{ transform: `translate(80px, ${cy}px) scale(${r / RADIUS}, ${ry / RADIUS})` }}>
        <g class="skin">
          <ellipse rx={RADIUS} ry={RADIUS} fill="#ffcf3a" />
          <path d="M 0 -50 C -34 -34 -34 26 -8 49 L -20 46 C -56 20 -50 -34 0 -50 Z" fill="#e8473c" />
          <path d="M 0 -50 C 34 -34 34 26 8 49 L 20 46 C 56 20 50 -34 0 -50 Z" fill="#19b8a8" />
          <ellipse class="shine" cx="-17" cy="-36" rx="9" ry="5" transform="rotate(-30 -17 -36)" />
          <ellipse class="edge" rx={RADIUS} ry={RADIUS} />
          <Face mood={mood} />
        </g>
      </g>
    </g>
  );
}

interface KidProps {
  x: number;
  color: string;
  look: string;
  sits: boolean;
}

const Kid = ({ x, color, look, sits }: KidProps) => (
  <g transform={`translate(${x} ${sits ? 205 : 204}) scale(${KID_SIZE})`}>
    {sits && <path class="chair" d="M -9 0 L 8 -9 M 9 0 L -6 -14 L -10 -15" />}
    <g class={classes('kid', look)}>
      <path class="limbs" d={sits ? 'M -2 -5 L 7 -4' : 'M -2.5 -6 V 0 M 2.5 -6 V 0'} />
      <path class="arms" d={look === 'up' ? 'M -4 -12 L -8 -6 M 4 -12 L 8 -6' : 'M -4 -12 L -7 -16 M 4 -12 L 7 -16'} />
      <path class="body" d="M -4.5 -5 Q -5.5 -14 0 -14 Q 5.5 -14 4.5 -5 Z" style={{ fill: color }} />
      <circle class="head" cy="-18" r="5" />
      {look === 'fizzler' && <path class="mask" d="M -5 -20 H 5 L 4 -16.5 L 0 -17.8 L -4 -16.5 Z" />}
      <path class="cap" d="M -5.2 -18.6 Q -5 -24 0 -24 Q 5 -24 5.2 -18.6 Z" style={{ fill: color }} />
    </g>
  </g>
);

/**
 * The act's id is the key, so a new act builds new elements and its animation starts over, even
 * after one of the same kind. A launch or a fizzle is left to the class on the whole picture. Zero
 * puffs get no number.
 */
function Happening({ act: { id, t, puffs } }: { act: Act }) {
  if (t === 'launch' || t === 'fizzle') return null;
  return (
    <g key={id} class={classes('happening', t)}>
      {t === 'ballast' && <path class="bag" d="M 60 178 q -8 4 -7 13 q 7 4 14 0 q 1 -9 -7 -13 Z" />}
      {t === 'patch' && (
        <g class="patch">
          <path d="M 98 62 L 120 84 M 120 62 L 98 84" />
        </g>
      )}
      {t === 'leak' && PUFFS.map((puff) => <circle key={puff} r="5" style={{ '--n': puff }} />)}
      {puffs !== 0 && (
        <text x="80" y="48" class={classes(puffs < 0 && 'less')}>
          {signed(puffs)}
        </text>
      )}
    </g>
  );
}

/** The Big Wobble over its crew. */
export function Ship({ state, view }: { state: ShipState; view: ShipView }) {
  const { puffs, act } = view;
  const { target, n, order, cur } = state;
  const over = act?.t === 'launch' || act?.t === 'fizzle';
  // A fizzle empties the balloon whatever the count says, and more puffs than the target draw it
  // no bigger than full.
  const f = act?.t === 'fizzle' ? 0 : clamp(puffs / target, 0, 1);
  const half = Math.ceil(n / 2);
  const throwing = state.phase === 'throw';
  // The same formula as in the balloon; the two must change together, or the figures drift off it.
  const cy = 92 - 30 * f;
  // The outermost place in use sets the edge. Four players use two places a side: 17 - 16 = 1, so
  // the picture is 158 wide. Eight reach -37, which gives -53 and 266.
  const left = at(SPOTS, half - 1) - MARGIN;
  return (
    <svg
      class={classes('lk-board dz-ship', act?.t)}
      preserveAspectRatio="xMidYMax"
      viewBox={`${left} -10 ${160 - 2 * left} 220`}
    >
      <title>The Big Wobble</title>
      <ellipse class="shade" cx="80" cy="203" rx={76 - left} ry="7" />
      <g class="craft">
        <g class="sway">
          <Balloon f={f} mood={moodOf(view)} />
          <text class="puffs" x="80" y={cy + 10 + 6 * f} style={{ fontSize: `${16 + 10 * f}px` }}>
            {puffs}
          </text>
          <text class="of" x="80" y={cy + 21 + 10 * f}>
            OF {target}
          </text>
        </g>
      </g>
      {range(0, n - 1).map((seat) => {
        // Seats run from left to right. With five players, seats 0 to 2 stand at -10, 17 and 44,
        // and seats 3 and 4 at 116 and 143.
        const x = seat < half ? SPOTS[half - 1 - seat] : 160 - (SPOTS[seat - half] ?? 0);
        const sits = throwing && !order.includes(seat);
        const ended = act?.t === 'launch' ? 'cheer' : 'slump';
        const playing = over ? ended : throwing && seat === cur ? 'up' : '';
        // The mask goes before the cheer or the slump, so an unmasked Fizzler can be told from the
        // rest.
        const look = view.unmasked.some(({ id }) => id === seat) ? 'fizzler' : playing;
        return <Kid key={seat} x={x ?? 0} color={colorOf(state, seat)} look={look} sits={sits} />;
      })}
      {act && <Happening act={act} />}
    </svg>
  );
}
