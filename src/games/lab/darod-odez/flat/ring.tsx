import { useMemo } from 'preact/hooks';
import { BED_RADIANS, BOARD_ORDER, pointAt, sectorPath } from '../../../../common/board';
import { BoardSVG } from '../../kit/board-svg';
import { GOLD, PLAIN, type Robot, SHINY, SLOT_OF, SPARE, upgradeSlot } from '../robot';
import { GOLDEN, PINK, SLOT_COLORS, shineColor } from '../view';
import { PARTS } from './parts';

/** Held out by a robot, it would look upside down here. */
const UMBRELLA = 11;
const SLOT_SIZE = 4;
const DONE = '#33403f';
/** Wide singles, for what they hold. */
const ZONES = [
  ['D', 87, 97],
  ['O', 51, 87],
  ['T', 41, 51],
  ['I', 15, 41],
] as const;
const PICTURES = { radius: 70, size: 0.5 };
/** The middle of a part, seen from its joint, by slot. */
const MIDDLES = [-19, 15, 4, 0, 15];

const VIEW = '-120 -120 240 240';

const Pictures = ({ faded }: { faded(number: number): boolean }) => (
  <svg viewBox={VIEW} aria-hidden="true">
    {BOARD_ORDER.map((number, place) => {
      const { x, y } = pointAt(PICTURES.radius, place * BED_RADIANS);
      const middle = MIDDLES[SLOT_OF.get(number) ?? 0] ?? 0;
      const turn = number === UMBRELLA ? 180 : 0;
      return (
        <g
          key={number}
          class="da-part plain"
          transform={`translate(${x.toFixed(1)} ${(-y).toFixed(1)}) scale(${PICTURES.size}) rotate(${turn}) translate(0 ${-middle})`}
          opacity={faded(number) ? 0.4 : 1}
        >
          {PARTS[number]}
        </g>
      );
    })}
  </svg>
);

/** Over a slot's four numbers. A layer of its own, so that its pulse draws nothing else again. */
function Aim({ slot }: { slot: number }) {
  const from = (BOARD_ORDER.indexOf(SPARE[slot] ?? 0) - 0.5) * BED_RADIANS;
  const singles = [ZONES[1], ZONES[3]].map(([, inner, outer]) =>
    sectorPath(inner, outer, from, from + SLOT_SIZE * BED_RADIANS),
  );
  return (
    <svg class="da-aim" viewBox={VIEW} aria-hidden="true">
      <path fill="#fff" d={singles.join('')} />
    </svg>
  );
}

interface Props {
  /** As the screen shows it. */
  robot: Pick<Robot, 'slots'>;
  /** The same robot as the next dart finds it. */
  task: Pick<Robot, 'slots'>;
  pictures?: boolean;
}

/**
 * Which part each number is, by its slot's colour and picture. Doubles are shiny and trebles gold, as the parts that they
 * give. The slot to throw at is lit; a gold one has nothing left to give.
 */
export function Ring({ robot, task, pictures }: Props) {
  const shines = robot.slots.map((part) => part?.shine ?? 0);
  const aim = upgradeSlot(task);
  const slotOf = (number: number) => SLOT_OF.get(number) ?? 0;
  const done = (number: number) => shines[slotOf(number)] === GOLD;
  const draw = () => (
    <div class="lk-layers da-ring">
      <BoardSVG
        zones={ZONES}
        cell={(number, zone) => {
          const shine = zone === 'D' ? SHINY : zone === 'T' ? GOLD : PLAIN;
          const fill = shine === PLAIN ? SLOT_COLORS[slotOf(number)] : shineColor(shine);
          return { fill: done(number) ? DONE : fill, stroke: '#10191b', sw: 0.8 };
        }}
        num={(number) => ({ color: done(number) ? GOLDEN : '#f3efe6', size: slotOf(number) === aim ? 17 : 13 })}
        bull={(ring) => ({ fill: ring === 'B' ? PINK : '#a9ded6' })}
      />
      {aim !== null && <Aim slot={aim} />}
      {pictures && <Pictures faded={done} />}
    </div>
  );
  // Two hundred shapes, which few darts change.
  return useMemo(draw, [shines.join(), aim, pictures]);
}
