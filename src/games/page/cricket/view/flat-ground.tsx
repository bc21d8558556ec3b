// The ground in 2D, for TVs and weak devices, seen from behind the striker's stumps. Every ball is bowled here too.
import { useEffect, useMemo, useState } from 'preact/hooks';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { hashNoise } from '../../../scene/easing';
import { type Ball, ballOf, batAngle, CONTACT_S, GUARD, moveBall, type Point } from '../film';
import { venue } from '../game';
import { batter, other } from '../logic';
import type { Seat, State } from '../state';
import { Batter, Cup, Fielder, Umpire } from './figures';
import { SIDES } from './sides';

/**
 * Ground units: x runs across, y up and z towards the viewer. The striker's stumps stand at z 0
 * and the far ones at z -16, so this eye is 8 behind the near stumps and 2 above the grass.
 */
const EYE = { x: 0.15, y: 2, z: 8 };
/**
 * Radians by which the view tips down. Points on the grass approach -29 * tan(0.116), about -3.4
 * in the picture, as they recede; the painted grass starts a little lower, at -2.8, so figures far
 * out still stand on it.
 */
const TILT = 0.116;
/**
 * Picture units per ground unit at depth 1. At depth 29 the two are the same size; a larger value
 * zooms in and pushes the near figures out of the viewBox.
 */
const FOCUS = 29;
/**
 * Least depth used for scaling. A ball that comes level with the eye or passes it would otherwise
 * divide by zero or flip over.
 */
const NEAREST = 1.2;
/** Just before the bat: the label and the banner are already there. */
const STARTS_S = 1.5;
/** A shot keeps within the picture. */
const NARROWED = 0.5;
/**
 * Handed to moveBall for each sample of the flight. It lies just in front of the far stumps, at a
 * raised arm's height.
 */
const HAND: Point = { x: 0.4, y: 2.15, z: -15.6 };

/**
 * Projects a ground point into the picture: turn by the tilt, then divide by depth. The foot of
 * the middle stump (0, 0, 0) has ahead 8 and up -2, so depth is 8.18, unit 3.55 and the result
 * about (-0.53, 3.76). The y is negated because SVG counts downwards. The unit is returned too, so
 * that callers can scale what stands there.
 */
function seen({ x, y, z }: Point) {
  const [ahead, up] = [EYE.z - z, y - EYE.y];
  const depth = Math.max(NEAREST, ahead * Math.cos(TILT) - up * Math.sin(TILT));
  const unit = FOCUS / depth;
  return { x: unit * (x - EYE.x), y: -unit * (ahead * Math.sin(TILT) + up * Math.cos(TILT)), unit };
}

/**
 * Puts a group's origin on the grass at (x, z) and scales it by depth. Figures inside are drawn in
 * ground units with their feet at 0 and negative y upwards; they are scaled as flat cards, without
 * perspective of their own.
 */
const at = (x: number, z: number): string => {
  const foot = seen({ x, y: 0, z });
  return `translate(${foot.x.toFixed(2)} ${foot.y.toFixed(2)}) scale(${foot.unit.toFixed(3)})`;
};

/**
 * Outlines a rectangle lying on the grass. Straight edges stay straight in this projection, so
 * four corners are enough. They must go round in order, or the shape would cross itself.
 */
function strip(left: number, right: number, near: number, far: number): string {
  const corners = [
    [left, near],
    [right, near],
    [right, far],
    [left, far],
  ].map(([x = 0, z = 0]) => seen({ x, y: 0, z }));
  return `M${corners.map((corner) => `${corner.x.toFixed(2)} ${corner.y.toFixed(2)}`).join('L')}Z`;
}

const CROWD = ['#ffd400', '#33b4ff', '#ff6b5a', '#ffffff', '#3ddc84', '#ffb38a'];

/** People on benches, each with a seat of their own. */
function Stand({ x, width, night }: { x: number; width: number; night: boolean }) {
  // Each fan's colour and delay come from hashNoise, so a redraw gives the same crowd. The colour
  // index needs noise below 1 to stay inside CROWD. Negative delays start each fan part of the way
  // through the animation, which keeps them from moving in step.
  const rows = range(0, 4);
  return (
    <g transform={`translate(${x} -2.72)`}>
      <path d={`M0 0V-2.1L.3 -2.5H${width - 0.3}L${width} -2.1V0Z`} fill={night ? '#1b2647' : '#8a97a8'} />
      {rows.flatMap((row) =>
        range(0, Math.floor(width / 0.3) - 1).map((seat) => (
          <circle
            key={`${row} ${seat}`}
            class="ck-fan"
            cx={0.2 + 0.3 * seat + 0.08 * (row % 2)}
            cy={-0.2 - 0.38 * row}
            r=".125"
            fill={CROWD[Math.floor(CROWD.length * hashNoise(seat, row, x))]}
            style={{ animationDelay: `${-hashNoise(seat, row).toFixed(2)}s` }}
          />
        )),
      )}
      <path d={`M-.2 -2.45L.2 -2.85H${width - 0.2}L${width + 0.2} -2.45Z`} fill={night ? '#2d3d73' : '#f4efe0'} />
    </g>
  );
}

/**
 * Placed in picture units, not through the projection. Its foot is at -2.72 and the grass, painted
 * later from -2.8 down, covers the bottom edge.
 */
const Pavilion = () => (
  <g transform="translate(-7.6 -2.72)">
    <path d="M0 0V-1.7H5V0Z" fill="#fbf6e6" />
    <path d="M-.35 -1.6L.7 -2.9H4.3L5.35 -1.6Z" fill="#b8442f" />
    <path d="M1.7 -2.5L2.5 -3.6L3.3 -2.5Z" fill="#9c3626" />
    <circle cx="2.5" cy="-2.75" r=".32" fill="#fff" stroke="#6b4a32" stroke-width=".08" />
    <path d="M2.5 -2.93V-2.75H2.63" stroke="#333" stroke-width=".06" fill="none" />
    {range(0, 5).map((post) => (
      <path key={post} d={`M${0.3 + 0.85 * post} 0V-1.25H${0.78 + 0.85 * post}V0Z`} fill="#5d7f93" />
    ))}
    <path d="M0 0V-.35H5V0Z" fill="#fff" opacity=".8" />
  </g>
);

/**
 * The glow refers to the gradient ck-glow, which Scenery defines in the same SVG.
 */
const Lamps = ({ x }: { x: number }) => (
  <g transform={`translate(${x} -4.6)`}>
    <path d="M-.12 2V-2.6H.12V2Z" fill="#39404c" />
    <circle cy="-3" r="2.6" fill="url(#ck-glow)" />
    <path d="M-.9 -2.5V-3.6H.9V-2.5Z" fill="#fffbe6" />
  </g>
);

/**
 * Painted from back to front, as SVG has no depth: sky, buildings, grass, mown stripes, boards,
 * rope, pitch and creases. The result depends on night alone, which is what lets FlatGround keep
 * it between frames.
 */
function Scenery({ night }: { night: boolean }) {
  return (
    <>
      <defs>
        <linearGradient id="ck-sky" x2="0" y2="1">
          <stop offset="0" stop-color={night ? '#070d26' : '#3d9be4'} />
          <stop offset="1" stop-color={night ? '#27407e' : '#d8eef2'} />
        </linearGradient>
        <radialGradient id="ck-glow">
          <stop offset="0" stop-color="#fffbe6" stop-opacity=".8" />
          <stop offset="1" stop-color="#fffbe6" stop-opacity="0" />
        </radialGradient>
      </defs>
      <path d="M-30 -12H30V-2.6H-30Z" fill="url(#ck-sky)" />
      {night ? (
        <>
          <Lamps x={-9.5} />
          <Lamps x={9.5} />
          {range(0, 4).map((stand) => (
            <Stand key={stand} x={-16 + 6.5 * stand} width={6.2} night />
          ))}
        </>
      ) : (
        <>
          <path
            class="ck-cloud"
            d="M-11 -6.5a1 1 0 0 1 1.6 -.9a1.4 1.4 0 0 1 2.6 .1a.9 .9 0 0 1 .9 .8ZM5 -7.4a.9 .9 0 0 1 1.4 -.8a1.3 1.3 0 0 1 2.4 .1a.8 .8 0 0 1 .8 .7Z"
            fill="#fff"
            opacity=".85"
          />
          <path d="M-30 -2.6V-4Q-20 -5.6 -12 -4.2T4 -4.6T18 -4T30 -4.4V-2.6Z" fill="#9ccb8c" />
          {range(0, 21).map((tree) => {
            // Noise from the tree's number, not a random one, keeps every tree in place when the
            // scenery is drawn again.
            const x = -16 + 1.55 * tree + hashNoise(tree);
            const size = 0.8 + 0.5 * hashNoise(tree, 2);
            return <circle key={tree} cx={x} cy={-3.1} r={size} fill={tree % 3 ? '#4f9a3c' : '#6fb34a'} />;
          })}
          <Pavilion />
          <Stand x={-2} width={4.2} night={false} />
          <Stand x={3.2} width={5.2} night={false} />
          <Stand x={-15} width={6} night={false} />
          <Stand x={9.4} width={6} night={false} />
        </>
      )}
      <path d="M-30 -2.8H30V30H-30Z" fill={night ? '#2f9a44' : '#5fb23f'} />
      {range(0, 9).map((stripe) => (
        <path
          key={stripe}
          d={strip(-40, 40, 4 - 5.5 * stripe, 1.2 - 5.5 * stripe)}
          fill={night ? '#38a84d' : '#70c24b'}
        />
      ))}
      <path d="M-30 -2.78H30V-2.42H-30Z" fill="#0d0f16" />
      {range(0, 11).map((board) => (
        <text
          key={board}
          class="ck-board"
          transform={`translate(${-13.7 + 2.5 * board} -2.5) scale(0.01)`}
          fill={board % 2 ? '#ffd400' : '#fff'}
        >
          PLIX
        </text>
      ))}
      <path d="M-30 -2.36H30" stroke="#fff" stroke-width=".07" />
      <path d={strip(-1.5, 1.5, 2.5, -18.5)} fill="#dcc88d" />
      <path d={strip(-0.55, 0.55, 2.5, -18.5)} fill="#e8d7a4" />
      {[-1.2, -14.8].map((z) => (
        <path key={z} d={strip(-1.8, 1.8, z, z - 0.09 + z / 60)} fill="#fff" />
      ))}
      <path d={strip(-1.3, 1.3, 0.04, -0.05)} fill="#fff" />
    </>
  );
}

/** `fallen` goes from 0 to 1. */
function Stumps({ fallen }: { fallen: number }) {
  // Each stump turns about its own foot. At fallen 1 the angles are -38, 7 and 52 degrees, so they
  // splay apart.
  return (
    <>
      {[-0.12, 0, 0.12].map((x, stump) => (
        <path
          key={x}
          d={`M${x - 0.024} 0V-.86H${x + 0.024}V0Z`}
          fill={stump === 1 ? '#f6dc9c' : '#eac987'}
          stroke="#9c7434"
          stroke-width=".012"
          transform={`rotate(${fallen * (45 * stump - 38)} ${x} 0)`}
        />
      ))}
      {[-1, 1].map((way) => {
        // The bails fly outwards and follow a parabola, where smaller y is higher: from -0.88 at
        // rest to about -1.28 when fallen is 0.37, then down to -0.08 at 1.
        const [x, y] = [way * (0.06 + 0.7 * fallen), -0.88 - 2.2 * fallen + 3 * fallen * fallen];
        return (
          <path
            key={way}
            d="M-.065 -.018H.065V.018H-.065Z"
            fill="#d9a952"
            transform={`translate(${x} ${Math.min(-0.02, y)}) rotate(${way * 500 * fallen})`}
          />
        );
      })}
    </>
  );
}

/** The film of the newest ball, or null once it is over. A ball that an undo brings back is not shown again. */
function useBall({ ball: delivery }: State): { ball: Ball; seconds: number } | null {
  // State rather than a ref, as every frame of the film has to draw the ground again.
  const [film, show] = useState<{ ball: Ball; seconds: number } | null>(null);
  // Starts at the current count, so a ball bowled before this component was mounted is not played.
  const [last, setLast] = useState(delivery.count);
  // Runs when the ball object changes, so a state that keeps the same object lets the film run on.
  // Last follows the count down as well: after an undo from 5 to 4 nothing plays, but the next
  // ball, 5 again, is greater than 4 and does.
  useEffect(() => {
    setLast(delivery.count);
    if (delivery.count <= last) {
      show(null);
      return;
    }
    const ball = ballOf(delivery);
    const began = performance.now();
    let frame = 0;
    // Time comes from the clock and not from counted frames, so a slow device skips pictures but
    // keeps the pace. The film stays 1.4 seconds past the outcome and then clears itself.
    const draw = () => {
      const seconds = STARTS_S + (performance.now() - began) / 1000;
      const over = seconds > ball.outcomeS + 1.4;
      show(over ? null : { ball, seconds });
      if (!over) frame = requestAnimationFrame(draw);
    };
    // Called directly, so the first picture does not wait for an animation frame.
    draw();
    // A new ball or an unmount stops the old loop; two loops would overwrite each other's film.
    return () => cancelAnimationFrame(frame);
  }, [delivery]);
  return film;
}

/**
 * Scratch point, overwritten for each sample in Flying. Read it before the next moveBall and keep
 * no reference to it.
 */
const spot: Point = { x: 0, y: 0, z: 0 };

function Flying({ ball, seconds }: { ball: Ball; seconds: number }) {
  // Up to eight moments, 0.028 seconds apart, newest first. Those before the film's start are
  // dropped: at 1.55 only 1.55 and 1.522 remain.
  const trail = range(0, 7)
    .map((step) => seconds - 0.028 * step)
    .filter((time) => time >= STARTS_S);
  return (
    <>
      {trail.reverse().map((time, index) => {
        // After the reversal the oldest sample is drawn first, so the ball itself lies on top of
        // its tail. Share rises to 1 at the ball.
        const share = (index + 1) / trail.length;
        moveBall(spot, ball, HAND, time);
        // Applied after contact only; the delivery itself keeps its true line.
        if (time > CONTACT_S) spot.x *= NARROWED;
        const { x, y, unit } = seen(spot);
        // The floor of 0.14 keeps a distant ball visible. The oldest of eight samples is drawn at
        // 0.475 of full size.
        const size = Math.max(0.14, 0.13 * unit) * (0.4 + 0.6 * share);
        const whole = index === trail.length - 1;
        return (
          <circle
            key={index}
            cx={x}
            cy={y}
            r={size}
            fill={whole ? '#d8232f' : '#ff5a4a'}
            opacity={whole ? 1 : 0.5 * share}
          />
        );
      })}
    </>
  );
}

/**
 * Ground x and z of the fielders. The x doubles as the key, so no two may share it.
 */
const FIELD = [
  [6.5, -17],
  [-7, -21],
  [10, -27],
] as const;

/** The winner's two players with the cup between them; after a tied leg, one of each side. */
function Celebration({ winner }: { winner: Seat | null }) {
  // Seat 0 is a valid winner, so the tests here are for null and not for falsehood. Without a
  // winner each place takes its own seat's colour and the cup is left out.
  return (
    <>
      {([0, 1] as const).map((place) => (
        <g key={place} transform={at(place ? 1.5 : -1.5, -2.2)}>
          <Fielder colour={SIDES[winner ?? place]} joy />
        </g>
      ))}
      {winner !== null && (
        <g transform={at(0, -2.2)}>
          <Cup />
        </g>
      )}
    </>
  );
}

interface FlatGroundProps {
  state: State;
  /** The result is up. */
  ended: boolean;
}

export function FlatGround({ state, ended }: FlatGroundProps) {
  const film = useBall(state);
  // Value 1 is the second ground, played under lights.
  const night = venue.chosen.value === 1;
  // Not drawn again with every frame of a ball.
  const scenery = useMemo(() => <Scenery night={night} />, [night]);
  // Until a wicket's film is over, whoever lost it stays in.
  const now = batter(state);
  // Seconds since bat met ball, negative before it; 0 when no film runs.
  const after = film ? film.seconds - CONTACT_S : 0;
  const out = film?.ball.kind === 'wicket' && after > 0;
  // The state moves on before the film ends. If a wicket is on film in the second innings while
  // the side now batting has lost none, it was the other side's last one, so that side is kept at
  // the crease until the film is over.
  const changed = film?.ball.kind === 'wicket' && state.innings === 1 && state.role === 'bat' && !state.wkts[now];
  const side = changed ? other(now) : now;
  const [batting, bowling] = [SIDES[side], SIDES[other(side)]];
  // True from the outcome to the end of the film, so the sparks of a four or six wait until the
  // ball has got there.
  const signal = film && film.seconds > film.ball.outcomeS;
  const big = signal && (film.ball.kind === 'six' || film.ball.kind === 'four');
  // Order again stands in for depth: the far end first, then batter, ball and the near stumps.
  // Once the result is up, the celebration replaces the striker's end. The near stumps take 0.45
  // seconds to fall: 0.18 after contact they are 0.4 of the way.
  return (
    <svg
      class={classes('ck-flat', (big || out || ended) && 'loud', ended && 'ended')}
      viewBox="-16 -9 32 18"
      preserveAspectRatio="xMidYMid slice"
      aria-hidden="true"
    >
      {scenery}
      {FIELD.map(([x, z]) => (
        <g key={x} transform={at(x, z)}>
          <Fielder colour={bowling} joy={out} />
        </g>
      ))}
      <g transform={at(-1.5, -17.4)}>
        <Umpire finger={!!out} />
      </g>
      <g transform={at(0, -16)}>
        <Stumps fallen={0} />
      </g>
      <g transform={at(0.9, -14.6)}>
        <Fielder colour={bowling} joy={out} />
      </g>
      {ended ? (
        <Celebration winner={state.legWinner} />
      ) : (
        <>
          <g transform={at(-0.95, -1.15)}>
            <Batter colour={batting} bat={film ? batAngle(film.ball, film.seconds) : GUARD} out={out} />
          </g>
          {film && <Flying {...film} />}
          <g transform={at(0, 0)}>
            <Stumps fallen={out ? Math.min(1, after / 0.45) : 0} />
          </g>
        </>
      )}
      {big && (
        <g class="ck-sparks">
          {range(0, 23).map((dot) => (
            <circle key={dot} r=".2" fill={CROWD[dot % CROWD.length]} style={{ '--turn': `${dot * 15}deg` }} />
          ))}
        </g>
      )}
    </svg>
  );
}
