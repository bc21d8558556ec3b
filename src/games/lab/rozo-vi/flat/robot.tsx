/*
 * Draws one robot as an SVG. Its mood picks the face, its Charge and the Target go to the dial on
 * its chest, and the view's current moment adds rays, lightning or a gain if it belongs to this
 * side. The shapes are fixed, and what varies reaches them through class names and custom
 * properties. The rays are worked out once, as the module loads: 14 wedges, each as wide as the
 * gap that follows it.
 */
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { FACES, moodOf } from '../faces';
import type { RozoViState } from '../state';
import type { Moment, RozoViView } from '../view';
import { colorOf } from '../view';
import { Dial } from './dial';

/** How often lightning strikes. */
const STRIKES: Partial<Record<Moment, number>> = { up: 1, double: 2, treble: 3, lock: 4 };

/** Rays about the origin. */
const RAYS = range(0, 13)
  .map(
    (ray) =>
      `M0 0L${[ray, ray + 0.5]
        .map((turn) => {
          const angle = (turn * Math.PI) / 7;
          return `${(320 * Math.cos(angle)).toFixed(0)} ${(320 * Math.sin(angle)).toFixed(0)}`;
        })
        .join(' ')}z`,
  )
  .join('');

/**
 * Both arms use the same paths, drawn for the left. Robot mirrors the right one with a matrix that
 * turns x into 220 - x, so the shoulder at 48 lands at 172. `side` changes nothing but the class.
 */
const Arm = ({ side }: { side: 'left' | 'right' }) => (
  <g class={classes('arm', side)}>
    <path class="tube" d="M48 142q-22 14-22 52" />
    <path class="ribs" d="M48 142q-22 14-22 52" />
    <path class="hand" d="M26 192c-13 0-17 9-16 20l7 5 1-10 8-3 8 3 1 10 7-5c1-11-3-20-16-20z" />
  </g>
);

/**
 * The zigzag is drawn twice, the second time as the core on top, so a change to one path has to go
 * into the other as well. It starts at y -170, far above the viewBox, whose top is 0.
 */
const Bolt = () => (
  <g class="bolt">
    <path d="M150-170L116-104 138-98 96-46 120-40 110 14" />
    <path class="core" d="M150-170L116-104 138-98 96-46 120-40 110 14" />
  </g>
);

/**
 * `side` is an index into the view's lists and not a seat, since the two seats of a pair share one
 * robot.
 */
interface RobotProps {
  state: RozoViState;
  view: RozoViView;
  side: number;
}

/**
 * What a moment adds is keyed by its id, so a second moment of the same kind mounts new elements
 * instead of keeping the old ones. A kind that STRIKES doesn't list draws no bolt, but its gain
 * still shows if it has one.
 */
export function Robot({ state, view, side }: RobotProps) {
  const { target, curSide: up } = state;
  const { moment, locked, charges, open } = view;
  const mood = moodOf(state.start, view, side);
  const [eyes, mouth] = FACES[mood];
  // Other sides get null here, so a moment leaves their robots without rays, bolt or gain.
  const happening = moment?.side === side ? moment : null;
  // Having the turn isn't enough to look up: the view must be open too.
  const look = classes('rv-robot', mood, !!locked[side] && 'locked', open && up === side && 'up');
  // The viewBox starts at x 14 and is 192 wide, which puts its middle at x 110. Head, dial, pad
  // and the mirrored arm are all built about that line, so a change to the box has to keep it.
  // `xMidYMax` stands the robot on the bottom edge when the space has other proportions.
  return (
    <svg
      class={look}
      viewBox="14 0 192 330"
      preserveAspectRatio="xMidYMax"
      style={{ '--robot': colorOf(side), '--n': side }}
      aria-hidden="true"
    >
      {happening?.what === 'lock' && (
        <g key={happening.id} transform="translate(110 180)">
          <path class="burst" d={RAYS} />
        </g>
      )}
      <g class="pad">
        <ellipse cx="110" cy="307" rx="92" ry="20" />
        <ellipse class="ring" cx="110" cy="301" rx="84" ry="16" />
        <ellipse class="ring" cx="110" cy="301" rx="54" ry="10" />
      </g>
      <g class="whole">
        <path class="steel" d="M76 246h24v38H76zM120 246h24v38h-24z" />
        <path class="boot" d="M64 302v-8q0-16 20-16t20 16v8zM116 302v-8q0-16 20-16t20 16v8z" />
        <g class="torso">
          <Arm side="left" />
          <g transform="matrix(-1 0 0 1 220 0)">
            <Arm side="right" />
          </g>
          <path class="steel" d="M94 96h32v22H94z" />
          <rect class="paint" x="40" y="112" width="140" height="144" rx="50" />
          <path class="shade" d="M40 206v-2q70 44 140 0v2a50 50 0 0 1-50 50H90a50 50 0 0 1-50-50z" />
          <path class="gleam" d="M52 150q4-26 32-29" />
          <g transform="translate(110 184) scale(1.3)">
            <Dial charge={charges[side] ?? 0} target={target} />
          </g>
          <g class="head">
            <path class="steel" d="M108 18h4v18h-4zM44 56h14v26H44zM162 56h14v26h-14z" />
            <circle class="lamp" cx="110" cy="14" r="9" />
            <rect class="paint" x="54" y="32" width="112" height="72" rx="28" />
            <path class="gleam" d="M66 56q4-14 20-15" />
            <rect class="screen" x="66" y="44" width="88" height="50" rx="20" />
            <path class="eyes" d={eyes} />
            <path class="mouth" d={mouth} />
          </g>
        </g>
      </g>
      {happening && (
        <g key={happening.id} style={{ '--strikes': STRIKES[happening.what] ?? 0 }}>
          {STRIKES[happening.what] && <Bolt />}
          {happening.gain && (
            <text class={classes('gain', happening.what)} x="110" y="6">
              {happening.gain}
            </text>
          )}
        </g>
      )}
    </svg>
  );
}
