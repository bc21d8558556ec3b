// The race in 2D, for TVs and weak devices: the ground slides and the horses move by transforms alone.
import { signal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { range } from '../../../../common/numbers';
import { classes } from '../../../../ui/classes';
import { stepLabel } from '../logic';
import { HALF, type Race } from '../race';
import { silksOf } from '../silks';
import { STEPS } from '../state';

/**
 * The longest step that one frame may take. After a pause of 10 s in a hidden tab the race goes on
 * by 0.05 s instead of leaping.
 */
const MAX_STEP_S = 0.05;
/** How many units of the track the page's width shows, with the pack a little right of its middle. */
const VIEW = { width: 38, middle: 0.54, horse: 3.5 };
/** From the middle of a horse's picture to its nose, as a share of its width. */
const NOSE = 0.48;

/**
 * SVG paints in the order of the markup, so the far legs come before the body and the near legs
 * after it.
 */
function Horse({ seat }: { seat: number }) {
  const { colour, trim, coat } = silksOf(seat);
  // Place and swing sit on separate groups, since a CSS transform on the outer one would replace
  // its `translate`. The shin is nested, so it goes wherever the leg goes.
  const leg = (x: number, look: string) => (
    <g transform={`translate(${x} 14)`}>
      <g class={`db-leg ${look}`}>
        <path d="M-6 -6L5 -6L3 20L-3 20Z" fill={coat} />
        <g transform="translate(0 18)">
          <g class="db-shin">
            <path d="M-3 0H3L2 20H-2Z" fill={coat} />
            <path d="M-3 18H4V24H-3Z" fill="#1a120c" />
          </g>
        </g>
      </g>
    </g>
  );
  return (
    <svg viewBox="-70 -62 150 124" aria-hidden="true">
      <ellipse cy="57" rx="52" ry="5" fill="#0003" />
      <g class="db-bound">
        {leg(-27, 'far hind')}
        {leg(25, 'far fore')}
        <path class="db-tail" d="M-42 -6Q-62 -2 -68 18Q-56 10 -40 6Z" fill="#1a120c" />
        <path
          d="M-44 2Q-44 -18 -22 -17Q2 -13 22 -18Q36 -24 46 -40Q50 -46 58 -44L74 -32Q76 -26 68 -26L56 -28Q48 -12 38 2Q28 18 2 17Q-20 20 -34 17Q-44 14 -44 2Z"
          fill={coat}
        />
        <path d="M20 -18Q36 -26 46 -42L50 -50L54 -44Q46 -30 30 -14Z" fill="#1a120c" />
        <circle cx="60" cy="-37" r="1.8" fill="#0c0806" />
        <path d="M-16 -16H12V6H-16Z" fill={colour} stroke={trim} stroke-width="2" />
        <text x="-2" y="1" fill={trim}>
          {seat + 1}
        </text>
        {leg(-32, 'near hind')}
        {leg(20, 'near fore')}
        <g class="db-rider">
          <path d="M-10 -20L4 -16L2 -4L-6 -4Z" fill="#f4f1ea" />
          <path d="M-14 -22Q-4 -42 18 -40L20 -32Q4 -32 -2 -18Z" fill={colour} />
          <path d="M2 -38L8 -40L4 -28L-2 -26Z" fill={trim} />
          <path d="M14 -38L30 -26L28 -22L12 -30Z" fill={colour} />
          <circle cx="23" cy="-44" r="7" fill="#f0c9a4" />
          <path d="M15 -44A8.4 8.4 0 0 1 31 -46L34 -44Z" fill={trim} />
          <g class="db-cup">
            <path d="M10 -38L2 -62L8 -64L18 -40Z" fill={colour} />
            <path d="M-6 -90H14Q14 -76 7 -74V-67H11V-62H-3V-67H1V-74Q-6 -76 -6 -90Z" fill="#ffc93c" stroke="#a86a0c" />
            <path
              d="M-6 -87Q-13 -86 -11 -80Q-9 -77 -4 -77M14 -87Q21 -86 19 -80Q17 -77 12 -77"
              fill="none"
              stroke="#e09a1c"
              stroke-width="2.4"
            />
          </g>
        </g>
        <g class="db-wreath">
          {range(0, 8).map((flower) => (
            <circle
              key={flower}
              cx={26 + 2.9 * flower}
              cy={4 - 4.4 * flower + 0.32 * flower * flower}
              r="4.2"
              fill={['#e0303f', '#ffffff', '#ffd400'][flower % 3]}
            />
          ))}
        </g>
      </g>
    </svg>
  );
}

/**
 * The part of the race that the markup depends on. Positions are left out, as they change with the
 * frames and are written straight to the elements.
 */
interface Shown {
  count: number;
  active: number;
  steps: string;
  winner: number | null;
}

/**
 * Works on two paths: `draw` moves things by styles without rendering, and the signal renders
 * again when the runners, the aims, the active seat or the winner change.
 */
export function FlatRace({ race }: { race: Race }) {
  const ground = useRef<HTMLDivElement>(null);
  const lanes = useRef<HTMLOListElement>(null);
  const shown = useRef(signal<Shown>({ count: 0, active: -1, steps: '', winner: null })).current;

  // With no dependencies the loop keeps the race of the first render, so another race needs a new
  // mount.
  useEffect(() => {
    let last: number | undefined;
    let frame = 0;
    const draw = (now: number) => {
      // Asked for first, so that `frame` holds the pending request whenever the cleanup cancels
      // it.
      frame = requestAnimationFrame(draw);
      // The first frame has no predecessor and steps by 0.
      race.step(Math.min(MAX_STEP_S, (now - (last ?? now)) / 1000));
      last = now;
      const { mounts, active, winner } = race;
      // Joined into one string so that two frames compare by value. No label may contain a space,
      // because the render splits it there again.
      const steps = mounts.map(({ to }) => stepLabel(to)).join(' ');
      const { value } = shown;
      const same = value.count === mounts.length && value.active === active && value.winner === winner;
      // Each assignment is a new object and would render again, hence the comparison before it.
      if (!same || value.steps !== steps) shown.value = { count: mounts.length, active, steps, winner };
      // Pixels for one unit of the track: a page 1140 px wide gives 30. It is 0 while the ground
      // has no width.
      const unit = (ground.current?.clientWidth ?? 0) / VIEW.width;
      ground.current?.style.setProperty('--scroll', `${-race.scroll * unit}px`);
      // Beside the results there is less room for the field than for the ground.
      const width = lanes.current?.clientWidth ?? 0;
      const middle = width * (winner === null ? VIEW.middle : 0.5);
      // Measured during the race alone, as the narrower room beside the results would pull the
      // field together. The test for `unit` keeps the divisions from running on 0.
      if (winner === null && unit > 0) {
        // Half the lanes' width in units, less room for a horse: 1140 px at 30 px a unit give 19 -
        // 3.5 = 15.5, unless `HALF` is less.
        race.reach = Math.min(HALF, width / unit / 2 - VIEW.horse);
        race.nose = (NOSE * (lanes.current?.firstElementChild?.clientWidth ?? 0)) / unit;
      }
      for (const { seat, x, surge } of mounts) {
        // Items are rendered in the order of seats, so the seat is also the index. A runner who
        // has just joined may have no item yet and is passed over until a later frame.
        const lane = lanes.current?.children[seat];
        if (!(lane instanceof HTMLElement)) continue;
        lane.style.transform = `translateX(${middle + x * unit}px)`;
        // Falls from 1 to 0.7 as the surge rises from 0 to 1.
        lane.style.setProperty('--effort', String(1 - 0.3 * surge));
      }
      const { gate } = race;
      // Without a gate the element is parked half a screen to the left of the origin.
      ground.current?.style.setProperty('--gate', gate === null ? '-50vw' : `${middle + gate * unit}px`);
    };
    frame = requestAnimationFrame(draw);
    return () => cancelAnimationFrame(frame);
  }, []);

  // Reading the value here is what subscribes the component to the signal.
  const { count, active, steps, winner } = shown.value;
  const aims = steps.split(' ');
  return (
    <div ref={ground} class="db-flat" style={{ '--lanes': count }}>
      <i class="db-hills" />
      <i class="db-stand" />
      <i class="db-turf" />
      <i class="db-gate" />
      <ol ref={lanes}>
        {range(0, count - 1).map((seat) => (
          <li
            key={seat}
            class={classes(seat === active && 'up', seat === winner && 'winner')}
            style={{ '--lane': seat, '--beat': `${-0.13 * seat}s` }}
          >
            <Horse seat={seat} />
            {active >= 0 && <b>{aims[seat] === stepLabel(STEPS) ? '✓' : aims[seat]}</b>}
          </li>
        ))}
      </ol>
    </div>
  );
}
