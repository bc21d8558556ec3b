/*
 * Draws the dartboard as a chart: beds coloured by the boats on them, the boats themselves, a
 * galleon for each side and the shots under way. Boats come through the lookout and not straight
 * from the state, and both the water and the drawn fleet use that one list. Shots come from the
 * guns' signal, and each becomes a Volley whose start, end and delay go to the stylesheet as
 * custom properties. The bed lookup is shared with the panels' test board, so the two agree on who
 * lies where.
 */
import type { Bed } from '../../../../common/board';
import { BULL } from '../../../../common/dart';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { Dartboard } from '../../../../ui/dartboard';
import { anchorage } from '../berths';
import { afloat, SEATS } from '../fleet';
import { dartsThrown } from '../logic';
import { SIDES } from '../look';
import type { Lookout } from '../lookout';
import type { Boat, State } from '../state';
import { Anchored, Ship } from './boat';
import { GALLEONS, type Guns, type Shot } from './guns';

/**
 * Leaves room for the rope drawn at a radius of 212, just inside it.
 */
const RIM_MM = 214;

/** The boat on a bed, sunk or not. */
export function boatOn({ segment, multiplier, ring }: Bed, ships: readonly Boat[]): Boat | undefined {
  // An outer single gives false, which equals no ring, so only a boat on the whole number is found
  // there. A treble 20 gives T and finds a boat on 20 whose ring is T or ALL.
  const berth = multiplier === 1 ? ring === 'inner' && 'IS' : multiplier === 2 ? 'D' : 'T';
  // The first match wins, so if two boats claimed one bed the earlier in the list would hide the
  // other. A flagship is found under either of its two numbers.
  return ships.find((boat) => boat.nums.includes(segment) && (boat.ring === 'ALL' || boat.ring === berth));
}

function water(bed: Bed, ships: readonly Boat[]): string {
  if (bed.segment === BULL) return bed.multiplier === 2 ? '#f2a93b' : '#e3c48a';
  const boat = boatOn(bed, ships);
  // Doubles and trebles get the brighter shades so that these thin beds stand out from the
  // singles.
  const narrow = bed.multiplier > 1;
  if (boat && afloat(boat)) {
    // The owner is a seat, 0 or 1, so this plain test picks blue for seat 1 and falls through to
    // red for seat 0.
    if (boat.owner) return narrow ? '#3f8fdc' : bed.dark ? '#22588f' : '#27639f';
    return narrow ? '#e0574c' : bed.dark ? '#8d3237' : '#9c393c';
  }
  // Wrecks lose their side's colour and also the light and dark pattern of the board, which sets
  // them apart from open water.
  if (boat) return narrow ? '#26393f' : '#172a31';
  if (narrow) return bed.dark ? '#2a8089' : '#318d95';
  return bed.dark ? '#0d4854' : '#125663';
}

/**
 * Spreads points evenly round a circle, starting on the right. Stopping at count - 1 matters,
 * since a step equal to count would land on the first point again. For 9 points at radius 22 the
 * step is 40 degrees: the first is at (22, 0), the second at about (16.9, 14.1).
 */
const turned = (count: number, radius: number) =>
  range(0, count - 1).map((step) => {
    const angle = (step / count) * 2 * Math.PI;
    return { step, x: radius * Math.cos(angle), y: radius * Math.sin(angle) };
  });

/** Treasure island, on the bull. */
const Island = () => (
  <g class="cp-island">
    <circle r="17.5" fill="none" stroke="#bff3ee" stroke-width="1.6" opacity="0.7" />
    <path d="M-7 2Q-8 -12 -3 -21" fill="none" stroke="#8a5a2c" stroke-width="3" stroke-linecap="round" />
    <path
      d="M-3 -21Q-14 -28 -19 -17Q-11 -21 -3 -21Q-12 -17 -13 -8Q-6 -15 -3 -21Q4 -16 5 -9Q6 -18 -3 -21Q6 -29 13 -19Q5 -22 -3 -21Z"
      fill="#3fae5a"
      stroke="#1f6d38"
      stroke-width="0.8"
    />
    <path d="M-1 2H13V10H-1Z" fill="#8b4f20" stroke="#f2c14e" stroke-width="1.2" />
    <path d="M-1 2Q6 -6 13 2Z" fill="#a9652c" stroke="#f2c14e" stroke-width="1.2" />
    <circle cx="6" cy="4" r="1.7" fill="#ffe27a" />
  </g>
);

/** The beaten captain, off the end of the plank. */
const Plank = ({ colour }: { colour: string }) => (
  <>
    <path d="M30 -4H82V0H30Z" fill="#b07a3f" stroke="#4a2b14" stroke-width="1" />
    <g class="cp-walker">
      <path d="M-5 -10L-4 0H-1L0 -8L2 0H5L5 -10Z" fill="#2b2118" />
      <path d="M-7 -9Q-8 -25 0 -26Q8 -25 7 -9Z" fill={colour} stroke="#2b1208" stroke-width="0.8" />
      <circle cy="-31" r="6" fill="#f0c9a4" />
      <path d="M-11 -33Q0 -48 11 -33Q0 -37 -11 -33Z" fill="#1d1714" stroke="#f2c14e" stroke-width="0.9" />
      <path d="M1 -32H5" stroke="#1d1714" stroke-width="2.6" />
    </g>
  </>
);

function Volley({ kind, from, to, delayMs }: Shot) {
  // Set on the outer group so that the ball and the burst both inherit them and run on the same
  // delay. The px values are units of the drawing, the same as those in the transforms.
  const path = {
    '--from': `${from.x}px, ${from.y}px`,
    '--to': `${to.x}px, ${to.y}px`,
    '--fired': `${delayMs}ms`,
  };
  // The Kraken has no ball, so from goes unused and the arms rise round the boat itself. Arms
  // right of the middle are mirrored, and each starts 90 ms after the one before: with a delay of
  // 900 the four begin at 900, 990, 1080 and 1170.
  if (kind === 'kraken') {
    return (
      <g transform={`translate(${to.x} ${to.y})`}>
        {[-20, -8, 9, 21].map((x, index) => (
          <g key={x} transform={`translate(${x} 14) scale(${x < 0 ? 1 : -1} 1)`}>
            <path
              class="cp-arm"
              style={{ '--fired': `${delayMs + 90 * index}ms` }}
              d="M-6 0Q-14 -22 -4 -38Q4 -50 14 -42Q18 -36 11 -33Q8 -40 3 -32Q-3 -20 6 0Z"
              fill="#3f8f6b"
              stroke="#17412f"
              stroke-width="1.5"
            />
          </g>
        ))}
      </g>
    );
  }
  // The burst sits at the target from the start, and its kind is also its class, so a splash, a
  // hit and a sinking can be styled apart. Of its nine drops the even steps are the larger.
  return (
    <g style={path}>
      <g class="cp-ball">
        <circle r="5" fill="#12100e" stroke="#e8d9b8" stroke-width="1" />
      </g>
      <g transform={`translate(${to.x} ${to.y})`}>
        <g class={classes('cp-burst', kind)}>
          <circle r="17" class="ring" />
          <circle r="11" class="heart" />
          {turned(9, 22).map(({ step, x, y }) => (
            <circle key={step} cx={x} cy={y} r={step % 2 ? 3 : 4.6} class="drop" />
          ))}
        </g>
      </g>
    </g>
  );
}

/** The board as a sea, with both fleets at anchor and a galleon of each side at its foot. */
export function Sea({ state, guns, lookout }: { state: State; guns: Guns; lookout: Lookout }) {
  const { turn, phase, winner } = state;
  const ships = lookout.seen(state.ships);
  // Shots carry the count of the dart that fired them, and those above this count are not drawn.
  // After an undo from 7 darts to 6, a shot stamped 7 vanishes at once, although the guns keep it
  // in their list until their next event.
  const thrown = dartsThrown(state);
  // Boats lower on the chart are drawn later and so overlap those behind them. The map makes a
  // fresh array, so sorting it leaves the order of the fleet untouched.
  const byDepth = ships.map((boat) => ({ boat, ...anchorage(boat) })).sort((a, b) => a.y - b.y);
  return (
    <div class="cp-sea">
      <Dartboard rim={RIM_MM} fill={(bed) => water(bed, ships)} wire="#bdf0ec55" numberFill={() => '#fbe9bf'}>
        <g pointer-events="none">
          <circle r="191" class="cp-rim" />
          <circle r="212" class="cp-rope" />
          {[45, 82, 134].map((radius) => (
            <circle key={radius} r={radius} class="cp-ripple" />
          ))}
          <Island />
          {byDepth.map(({ boat, x, y }) => (
            <Anchored key={`${boat.id} ${boat.type} ${boat.nums}`} boat={boat} x={x} y={y} />
          ))}
          {SEATS.map((seat) => (
            <g
              key={seat}
              transform={`translate(${GALLEONS[seat].x} ${GALLEONS[seat].y}) scale(${seat ? -0.85 : 0.85} 0.85)`}
            >
              <g class={classes('cp-galleon', phase === 'play' && turn === seat && 'up')}>
                <Ship type="flagship" seat={seat} />
              </g>
              {phase === 'over' && winner !== seat && <Plank colour={SIDES[seat].colour} />}
            </g>
          ))}
          {guns.shots.value.map((shot) => shot.dart <= thrown && <Volley key={shot.id} {...shot} />)}
        </g>
      </Dartboard>
    </div>
  );
}
