import { pointAt } from '../../../../common/board';
import { clamp, range } from '../../../../common/numbers';

const SWING = 75;
const RADIUS = 40;

/** Along the rim, in degrees from straight up. */
function arc(from: number, to: number): string {
  const [start, end] = [from, to].map((degrees) => {
    const { x, y } = pointAt(RADIUS, (degrees * Math.PI) / 180);
    return `${x.toFixed(2)} ${(-y).toFixed(2)}`;
  });
  return `M${start}A${RADIUS} ${RADIUS} 0 0 1 ${end}`;
}

const TICKS = range(-6, 6).map((tick) => (tick * SWING) / 6);

/** Left of straight up while the Charge is below the Target, right when it is above. */
const needle = (charge: number, target: number): number =>
  SWING * clamp((charge - target) / Math.max(25, 0.6 * target), -1, 1);

interface DialProps {
  charge: number;
  target: number;
}

/** Its centre is the origin, and its rim 46 away. */
export const Dial = ({ charge, target }: DialProps) => (
  <g class="dial">
    <circle class="face" r="46" />
    <path class="below" d={arc(-SWING, -6)} />
    <path class="above" d={arc(6, SWING)} />
    <path class="on" d={arc(-5, 5)} />
    {TICKS.map((tick) => (
      <path key={tick} class="tick" d="M0-33v5" transform={`rotate(${tick})`} />
    ))}
    <path class="needle" d="M-3 3L0-34 3 3z" style={{ transform: `rotate(${needle(charge, target)}deg)` }} />
    <circle class="hub" r="4.5" />
    <text key={charge} y="33" font-size={charge > 99 ? 28 : 33}>
      {charge}
    </text>
  </g>
);
