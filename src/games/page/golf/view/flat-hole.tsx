// The hole in 2D, for TVs and weak devices, seen from over the fairway.
import { signal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { range } from '../../../../common/numbers';
import { BALL, BUNKER, type Course, GREEN, type Hole, SHIRTS, type Spot } from '../course';
import { faceOf, seasonOf } from '../faces';
import { Landmark } from './landmark';

const EYE = { y: 9, z: -8 };
/**
 * Aims at the ground 26 units ahead of the eye, which is z = -34. That point lands on 0 0 of the
 * drawing, where a unit is 26 / 27.5, about 0.95.
 */
const TILT = Math.atan2(EYE.y, 26);
const FOCUS = 26;
const NEAREST = 1.5;
const MAX_STEP_S = 0.05;
const BURST_MS = 1300;

/** Where a point of the course is seen, and how big one unit is there. */
function seen(x: number, y: number, z: number) {
  const [ahead, up] = [EYE.z - z, y - EYE.y];
  // Turns the offset from the eye by TILT into a distance along the line of sight. The floor of
  // 1.5 keeps the division below away from zero and from negative depths, which would mirror
  // points behind the eye.
  const depth = Math.max(NEAREST, ahead * Math.cos(TILT) - up * Math.sin(TILT));
  const unit = FOCUS / depth;
  // The minus is there because y grows downwards in SVG and upwards on the course. A point held at
  // the floor is marked hidden, since its place is no longer true.
  return { x: unit * x, y: -unit * (ahead * Math.sin(TILT) + up * Math.cos(TILT)), unit, hidden: depth <= NEAREST };
}

/** An ellipse on the ground. */
function patch({ x, z }: Spot, halfX: number, halfZ: number, turn = 0): string {
  // Forty-eight corners, 7.5 degrees apart, go through seen one by one, so the near half comes out
  // larger than the far half. A plain SVG ellipse would lose that perspective. turn rotates the
  // shape on the ground, in radians.
  const corners = range(0, 47).map((corner) => {
    const angle = (corner * Math.PI) / 24;
    const [a, b] = [halfX * Math.cos(angle), halfZ * Math.sin(angle)];
    const at = seen(x + a * Math.cos(turn) - b * Math.sin(turn), 0, z + a * Math.sin(turn) + b * Math.cos(turn));
    return `${at.x.toFixed(2)} ${at.y.toFixed(2)}`;
  });
  return `M${corners.join('L')}Z`;
}

/** The flag with room for whoever stands beside it. */
function closeUp({ x, z }: Spot): string {
  const flag = seen(x, 0, z);
  // A window of 6.4 by 6.6 course units, measured at the flag's distance. 78 percent of its
  // height, about 5.1 units, lies above the foot, enough for the pole of 3.4 * 1.3 = 4.4.
  const [wide, high] = [6.4 * flag.unit, 6.6 * flag.unit];
  return `${flag.x - wide / 2} ${flag.y - 0.78 * high} ${wide} ${high}`;
}

/**
 * Worked out from the index alone, so the trees stand in the same places on each hole. Tree 3 gets
 * x = 14 + 21 % 13 = 22, z = -53.95 and size 1.5. z rises with the index: far trees are painted
 * first and nearer ones cover them.
 */
const TREES = range(0, 33).map((tree) => {
  const side = tree % 2 ? 1 : -1;
  return { x: side * (14 + ((tree * 7) % 13)), z: -58 + tree * 1.35, size: 1 + ((tree * 5) % 4) / 6 };
});

function Trees({ hole }: { hole: number }) {
  const [shade, light] = seasonOf(hole);
  return (
    <>
      {TREES.map(({ x, z, size }, index) => {
        const foot = seen(x, 0, z);
        const s = foot.unit * size * 2.1;
        return (
          <g key={index} transform={`translate(${foot.x} ${foot.y}) scale(${s})`}>
            <ellipse cx="0.3" rx="0.8" ry="0.16" fill="#0003" />
            <path d="M-.09 0V-.7H.09V0Z" fill="#6b4a32" />
            {index % 5 < 2 ? (
              <>
                <path d="M-.75 -.4L0 -1.6L.75 -.4ZM-.6 -1L0 -2.1L.6 -1Z" fill={index % 3 ? '#2f7d4c' : '#4f9a52'} />
                <path d="M0 -1.6L.75 -.4H.1ZM0 -2.1L.6 -1H.1Z" fill="#0002" />
              </>
            ) : (
              <>
                <path
                  d="M-.7 -.9a.55 .55 0 0 1 .2 -.9a.6 .6 0 0 1 1 0a.55 .55 0 0 1 .2 .9a.5 .5 0 0 1 -.5 .4H-.2a.5 .5 0 0 1 -.5 -.4Z"
                  fill={shade}
                />
                <path d="M-.5 -1.1a.4 .4 0 0 1 .2 -.7a.42 .42 0 0 1 .7 .1a.4 .4 0 0 1 -.2 .6Z" fill={light} />
              </>
            )}
          </g>
        );
      })}
    </>
  );
}

function Ground({ hole: { green, pin, bunkers, pond } }: { hole: Hole }) {
  const stripes = range(0, 7);
  return (
    <>
      <path d={patch({ x: 0, z: -14 }, 8.5, 24)} fill="#7fb944" />
      <path d={patch(pond, 5.5, 3.7)} fill="#c2ab72" />
      <path d={patch(pond, 5, 3.2)} fill="#58b0d6" />
      <path d={patch(green, GREEN.fringe, GREEN.fringe)} fill="#8ac64f" />
      <path d={patch(green, GREEN.radius, GREEN.radius)} fill="#a9dc6c" />
      {stripes.map((stripe) => {
        const x = (stripe - 3.5) * 2;
        // Half the chord of the green at this x, by Pythagoras. Math.max gives a stripe beyond the
        // radius a length of 0 instead of NaN, which would spoil the path.
        const half = Math.sqrt(Math.max(0, GREEN.radius ** 2 - x * x));
        return (
          <path key={stripe} d={patch({ x: green.x + x, z: green.z }, 0.5, half * 0.98)} fill="#97cf5c" opacity="0.7" />
        );
      })}
      {bunkers.map((bunker, index) => (
        <g key={index}>
          <path d={patch(bunker, BUNKER.long + 0.2, BUNKER.wide + 0.2, bunker.turn)} fill="#b99754" />
          <path d={patch(bunker, BUNKER.long, BUNKER.wide, bunker.turn)} fill="#f1dda2" />
        </g>
      ))}
      <path d={patch(pin, 0.36, 0.36)} fill="#12180f" />
    </>
  );
}

function Flag({ hole: { index, pin } }: { hole: Hole }) {
  const { x, y, unit } = seen(pin.x, 0, pin.z);
  return (
    <g transform={`translate(${x} ${y}) scale(${unit * 1.3})`}>
      <path d="M-.05 0V-3.4H.05V0Z" fill="#fff8e0" />
      <g class="gf-flag">
        <path d="M.05 -3.35Q.9 -3.5 1.75 -3.3V-2.2Q.9 -2.4 .05 -2.2Z" fill="#d8232f" />
        <text x="0.88" y="-2.48">
          {index + 1}
        </text>
      </g>
    </g>
  );
}

/** On either side of the flag, for winners who share a place. */
const beside = (place: number): number => (place % 2 ? 1.1 + 0.85 * (place - 1) : -0.9 - 0.85 * place);

/**
 * What the standing figures depend on. The frame loop replaces it as a whole when a part differs,
 * and that makes the component render.
 */
interface Scene {
  /** By seat: who plays, or who stands at the pin in the end. */
  seats: readonly number[];
  shot: number;
  ended: boolean;
}

/** Feet at the ball, and the green ahead. */
function Golfer({ seat, look, cup }: { seat: number; look: 'plays' | 'cheers'; cup: boolean }) {
  const shirt = SHIRTS[seat % SHIRTS.length];
  return (
    <g class={`gf-golfer ${look}`}>
      <ellipse rx="0.8" ry="0.14" fill="#0003" />
      <path d="M-.34 -.05V-1.25H.34V-.05H.06V-.9H-.06V-.05Z" fill={seat % 2 ? '#3c4a63' : '#efe3c4'} />
      <path d="M-.42 0V-.16H-.02V0ZM.04 0V-.16H.5V0Z" fill="#fff" />
      <path d="M-.4 -1.2Q-.5 -2.1 0 -2.12Q.5 -2.1 .4 -1.2Z" fill={shirt} />
      <path d="M0 -1.9L.16 -1.7L0 -1.5L-.16 -1.7Z" fill="#fff" />
      <circle cy="-2.5" r="0.44" fill={seat % 2 ? '#b97a52' : '#e8a57c'} />
      <path d="M-.46 -2.56A.46 .46 0 0 1 .46 -2.56H.86V-2.45H-.46Z" fill={shirt} />
      {look === 'cheers' ? (
        <>
          <path d="M-.34 -1.9L-.62 -2.5L-.3 -3.04M.34 -1.9L.62 -2.5L.3 -3.04" class="gf-raised" stroke={shirt} />
          {cup && (
            <path
              d="M-.46 -4.1H.46Q.44 -3.44 .12 -3.34V-3.1H.32V-2.96H-.32V-3.1H-.12V-3.34Q-.44 -3.44 -.46 -4.1Z"
              fill="#ffc93c"
            />
          )}
        </>
      ) : (
        <g class="gf-arms">
          <path d="M-.1 -.08L.62 .66L.48 .8L-.24 .1Z" fill={shirt} />
          <path d="M.55 .7L1.25 1.86L1.55 1.8" fill="none" stroke="#e8ecf2" stroke-width="0.07" />
        </g>
      )}
    </g>
  );
}

interface Burst {
  id: number;
  kind: 'cup' | 'sand';
  x: number;
  y: number;
}

/**
 * Balls move from frame to frame, so the loop writes their transforms straight into the DOM. Hole,
 * figures and bursts change seldom and go through signals, which make Preact render. Such a render
 * leaves the loop's attributes alone, because Preact compares with its previous props and not with
 * the DOM.
 */
export function FlatHole({ course }: { course: Course }) {
  const field = useRef<SVGGElement>(null);
  const hole = useRef(signal(course.hole)).current;
  const scene = useRef(signal<Scene>({ seats: [], shot: 0, ended: false })).current;
  const bursts = useRef(signal<readonly Burst[]>([])).current;

  useEffect(() => {
    let last: number | undefined;
    let frame = 0;
    let count = 0;
    const burst =
      (kind: Burst['kind']) =>
      ({ x, z }: Spot) => {
        const at = seen(x, 0, z);
        const one = { id: ++count, kind, x: at.x, y: at.y };
        // A new array, since a signal tells its readers only when its value is a different one.
        bursts.value = [...bursts.value, one];
        setTimeout(() => (bursts.value = bursts.value.filter((other) => other !== one)), BURST_MS);
      };
    const listener = { sand: burst('sand'), cup: burst('cup') };
    course.listeners.push(listener);
    const draw = (now: number) => {
      // Asked for before anything else, so frame holds the pending request whenever the cleanup
      // cancels it.
      frame = requestAnimationFrame(draw);
      // The first frame has no last and steps by 0. After a pause of 3 s, as in a hidden tab, the
      // course moves on by 0.05 s only and does not leap.
      course.step(Math.min(MAX_STEP_S, (now - (last ?? now)) / 1000));
      last = now;
      if (hole.value !== course.hole) {
        hole.value = course.hole;
        // Their positions belong to the hole just left.
        bursts.value = [];
      }
      const { winners, atBall, count: shot, players } = course;
      const ended = winners.length > 0;
      // A new object counts as a change even if its parts are equal, so the parts are compared
      // first; assigning on each frame would render on each frame.
      if (scene.value.ended !== ended || scene.value.shot !== shot || scene.value.seats[0] !== (winners[0] ?? atBall))
        scene.value = { seats: ended ? winners : players ? [atBall] : [], shot, ended };
      // Group and ball are matched by index. A group without a ball gets no position and stays
      // hidden.
      for (const [index, group] of [...(field.current?.children ?? [])].entries()) {
        const ball = course.balls[index];
        const [shadow, disc] = group.children;
        const at = ball && seen(ball.x, ball.y, ball.z);
        // The same ball at height 0: its shadow stays on the ground while the disc rises, and the
        // gap shows the height.
        const under = ball && seen(ball.x, 0, ball.z);
        group.setAttribute('visibility', at && !at.hidden && !ball.gone ? 'visible' : 'hidden');
        if (!at || !under) continue;
        shadow?.setAttribute('transform', `translate(${under.x} ${under.y}) scale(${under.unit * BALL * 1.6})`);
        disc?.setAttribute('transform', `translate(${at.x} ${at.y}) scale(${at.unit * BALL * 1.5})`);
      }
    };
    frame = requestAnimationFrame(draw);
    return () => {
      cancelAnimationFrame(frame);
      course.listeners.splice(course.listeners.indexOf(listener), 1);
    };
  }, []);

  const { seats, shot, ended } = scene.value;
  const { pin, approach, green } = hole.value;
  // Larger z is nearer to the viewer, so winners stand 1 unit in front of the pin. A player stands
  // 2.9 units left of the green's middle, down by the approach.
  const spot = ended ? { x: pin.x, z: pin.z + 1 } : { x: green.x - 2.9, z: approach.z - 0.6 };
  const back = seen(green.x + 8, 0, green.z - 17);
  const far = `translate(${back.x} ${back.y}) scale(${back.unit * 0.95})`;
  return (
    <svg
      class="gf-flat"
      viewBox={ended ? closeUp(pin) : '-15 -11 30 17'}
      preserveAspectRatio="xMidYMid meet"
      aria-hidden="true"
    >
      <path d="M-60 -60H60V-8.6H-60Z" fill="#9fd2ec" />
      <path d="M-60 -60H60V-24Q0 -12 -60 -24Z" fill="#6cb4e2" opacity="0.5" />
      <path d="M-60 -8.6Q-30 -11 -8 -9.4T30 -10T60 -9V-7H-60Z" fill="#8fc07c" />
      <path d="M-60 -8.4H60V60H-60Z" fill="#5f9c39" />
      <g transform={far}>
        <Landmark face={faceOf(hole.value.index)} />
      </g>
      <Ground hole={hole.value} />
      <Trees hole={hole.value.index} />
      <Flag hole={hole.value} />
      <g ref={field}>
        {range(1, 3).map((ball) => (
          <g key={ball} visibility="hidden">
            <ellipse rx="1" ry="0.4" fill="#0005" />
            <circle r="1" fill="#fff" stroke="#0003" stroke-width="0.15" />
          </g>
        ))}
      </g>
      {seats.map((seat, place) => {
        // beside spreads the winners to x offsets of -0.9, 1.1, -2.6 and 2.8 for places 0 to 3.
        // With the shot number in its key, a golfer is built anew for a new shot, which starts any
        // CSS animation on it again.
        const { x, y, unit } = seen(spot.x + (ended ? beside(place) : 0), 0, spot.z);
        return (
          <g key={`${seat} ${ended || shot}`} transform={`translate(${x} ${y}) scale(${unit})`}>
            <Golfer seat={seat} look={ended ? 'cheers' : 'plays'} cup={ended && seats.length === 1} />
          </g>
        );
      })}
      {bursts.value.map(({ id, kind, x, y }) => (
        <g key={id} class={`gf-burst ${kind}`} transform={`translate(${x} ${y})`}>
          {range(0, 13).map((dot) => (
            <circle key={dot} r="0.16" style={{ '--turn': `${dot * 25.7}deg` }} />
          ))}
        </g>
      ))}
    </svg>
  );
}
