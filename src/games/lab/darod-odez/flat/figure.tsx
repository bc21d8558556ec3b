/*
 * Draws a robot as an SVG from its view: a stand, a body with limbs, and five slots that show
 * either a part or an empty outline with a question mark. The latest act supplies classes and
 * keys. A new key makes Preact build the group afresh, so an animation tied to its class can start
 * over. `Figure` hands the act to every slot, and a slot ignores it unless it names that slot.
 * `PartIcon` shows a single part through the same `PartArt`.
 */
import type { ComponentChildren } from 'preact';
import { classes } from '../../../../ui/classes';
import { GOLD, type Part, SHINY } from '../robot';
import { type Act, type RobotView, SLOT_COLORS } from '../view';
import { LEG_LIFT, PARTS } from './parts';

/**
 * Indexed by `shine`, so the order has to match the shine constants of the robot module. Index 0
 * adds no class.
 */
const LOOKS = ['', 'plain', 'shiny', 'gold'];
const STAR = 'M0-5Q.8-.8 5 0 .8.8 0 5-.8.8-5 0-.8-.8 0-5Z';

/** Where each slot's joint is, how its part hangs there, and where the middle of a part is, seen from the joint. */
const SLOTS = [
  { joint: 'translate(0 -20)', upright: 0, middle: -18, empty: <circle cy="-16" r="14" /> },
  {
    joint: 'translate(-15 -12) rotate(38) translate(0 20)',
    upright: -38,
    middle: 15,
    empty: <rect x="-8" width="16" height="26" rx="8" />,
  },
  {
    joint: 'translate(0 36)',
    upright: 0,
    middle: 0,
    empty: <path d="M-17 0a8 5 0 1 1 16 0 8 5 0 1 1-16 0M1 0a8 5 0 1 1 16 0 8 5 0 1 1-16 0" />,
  },
  { joint: 'translate(0 0)', upright: 0, middle: 0, empty: <rect x="-11" y="-12" width="22" height="24" rx="5" /> },
  {
    joint: 'translate(15 -12) rotate(-38) translate(0 20)',
    upright: 38,
    middle: 15,
    empty: <rect x="-8" width="16" height="26" rx="8" />,
  },
] as const;

/** A part in its colours. Shiny ones glint, gold ones more. */
function PartArt({ style, shine }: Part) {
  return <g class={classes('da-part', LOOKS[shine])}>{PARTS[style]}</g>;
}

/**
 * Relies on the shine levels being in order: below `SHINY` there is no star, from there on one,
 * and `GOLD` adds a second, smaller one.
 */
function Glints({ shine, middle }: { shine: number; middle: number }) {
  if (shine < SHINY) return null;
  return (
    <g class="glints" transform={`translate(0 ${middle})`}>
      <path d={STAR} transform="translate(9 -8)" />
      {shine === GOLD && <path d={STAR} transform="translate(-10 5) scale(.8)" />}
    </g>
  );
}

/** A slot's part, or what shows that it has none. `act` is what has just happened to it. */
function Slot({ slot, part, act }: { slot: number; part: Part | null | undefined; act: Act | null }) {
  // The arm joints are turned by 38 and -38 degrees. `upright` holds the opposite angle, so the
  // question mark of an empty arm still stands straight.
  const place = SLOTS[slot];
  if (!place) return null;
  // Acts that have no slot, such as `alive`, and acts on another slot count as none here. The id
  // keys several sibling groups below, hence the "old" and "new" prefixes, without which two
  // siblings would share a key.
  const mine = act && 'slot' in act && act.slot === slot ? act : null;
  return (
    <g transform={place.joint}>
      {mine?.t === 'swap' && (
        <g key={`old ${mine.id}`} class="old">
          <PartArt {...mine.old} />
        </g>
      )}
      {part ? (
        <g key={mine?.id} class={mine ? `act-${mine.t}` : undefined}>
          <PartArt {...part} />
          <Glints shine={part.shine} middle={place.middle} />
        </g>
      ) : (
        <g class="empty" style={{ '--slot': SLOT_COLORS[slot] }}>
          {place.empty}
          <text transform={`translate(0 ${place.middle}) rotate(${place.upright})`} y="5">
            ?
          </text>
        </g>
      )}
      {mine && mine.t !== 'fit' && mine.t !== 'swap' && (
        <g key={`new ${mine.id}`} class={`burst ${mine.t}`} transform={`translate(0 ${place.middle})`}>
          <path d={STAR} transform="scale(6)" />
        </g>
      )}
    </g>
  );
}

const Jetpack = () => (
  <g class="jetpack">
    <path class="flame" d="M-24 16Q-20 34-16 16ZM16 16Q20 34 24 16Z" />
    <rect x="-26" y="-12" width="12" height="26" rx="6" fill="#e8362c" />
    <rect x="14" y="-12" width="12" height="26" rx="6" fill="#e8362c" />
    <path stroke="#ffc928" stroke-width="3" d="M-26-4H-14M14-4H26" />
  </g>
);

/**
 * Sides are the robot's own. It faces us, so its right arm is the one at negative x, on our left.
 */
const Arm = ({ side, children }: { side: 'left' | 'right'; children: ComponentChildren }) => (
  <g class={`arm ${side}`}>{children}</g>
);

/**
 * The same path lies twice on top of itself with the same class, so only the order of the two
 * tells them apart for styling.
 */
const Limb = ({ path }: { path: string }) => (
  <>
    <path class="limb" d={path} />
    <path class="limb" d={path} />
  </>
);

interface FigureProps {
  robot: RobotView;
  color: string;
  act?: Act | null;
  happy?: boolean;
}

/** A robot that faces us, on its stand. */
export function Figure({ robot, color, act = null, happy }: FigureProps) {
  const { slots, jetpack, done } = robot;
  // The style in slot 2 sets how far the body is raised. An empty slot reads entry 0, and a style
  // without an entry raises it by 0.
  const lift = LEG_LIFT[slots[2]?.style ?? 0] ?? 0;
  // SVG paints in document order, so the order of the calls below matters. The jetpack, slot 2 and
  // the arms come before the torso and lie behind it; slots 3 and 0 come after and lie in front.
  // The torso reaches 17 to each side and the tanks run from 14 to 26, so it hides their inner 3
  // units.
  const slot = (index: number) => <Slot slot={index} part={slots[index]} act={act} />;
  // Only these three acts move the whole body. A new id here rebuilds everything inside the group,
  // the slots included; other acts leave the key undefined and play within their slot.
  const moves = act && (act.t === 'alive' || act.t === 'jetpack' || act.t === 'fit') ? act : null;
  return (
    <svg
      class={classes('da-figure', done && 'alive', happy && 'happy')}
      viewBox="-56 -88 112 136"
      style={{ '--player': color }}
      aria-hidden="true"
    >
      <ellipse cy="42" rx="30" ry="5.5" fill="#0b1517" opacity=".45" />
      <ellipse cy="40" rx="27" ry="5" fill={color} stroke="#16282c" stroke-width="1.2" />
      <g key={moves?.id} class={moves ? `does-${moves.t}` : undefined}>
        <g class="lifted" style={{ '--lift': lift }}>
          <g class="bob">
            {jetpack && <Jetpack />}
            <Limb path="M-8 16L-9 34M8 16L9 34" />
            <path fill="#2b363b" d="M-15 34Q-9 29-3 34V38H-15ZM3 34Q9 29 15 34V38H3Z" />
            {slot(2)}
            <Arm side="right">
              <Limb path="M-15-12L-27 4" />
              {slot(1)}
            </Arm>
            <Arm side="left">
              <Limb path="M15-12L27 4" />
              {slot(4)}
            </Arm>
            <rect x="-4" y="-24" width="8" height="8" fill="#41464e" />
            <rect x="-17" y="-19" width="34" height="38" rx="9" fill={color} />
            <path fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="2" d="M-13-9Q-13-15-7-15" />
            {slot(3)}
            {slot(0)}
          </g>
        </g>
      </g>
    </svg>
  );
}

/** By slot: the square that holds any of its parts. */
const BOXES = ['-24 -48 48 50', '-19 -4 38 38', '-22 -17 44 44', '-17 -19 34 36', '-19 -4 38 38'];

/** One part alone. */
export const PartIcon = ({ slot, part, color }: { slot: number; part: Part; color?: string }) => (
  <svg class="da-icon" viewBox={BOXES[slot]} style={{ '--player': color }} aria-hidden="true">
    <PartArt {...part} />
  </svg>
);
