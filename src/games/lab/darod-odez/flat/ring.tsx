import { BED_RADIANS, BOARD_ORDER, pointAt } from '../../../../common/board';
import { BoardSVG } from '../../kit/board-svg';
import { GOLD, PLAIN, type Robot, SHINY, SLOT_OF, upgradeSlot } from '../robot';
import { GOLDEN, PINK, SLOT_COLORS, shineColor } from '../view';
import { PARTS } from './parts';

/** Held out by a robot, it would look upside down here. */
const UMBRELLA = 11;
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

/**
 * Which part each number is, by its slot's colour and picture. Doubles are shiny and trebles gold, as the parts that they
 * give. The slot to throw at is lit; a gold one has nothing left to give.
 */
export function Ring({ robot, pictures }: { robot: Pick<Robot, 'slots'>; pictures?: boolean }) {
  const aim = upgradeSlot(robot);
  const slotOf = (number: number) => SLOT_OF.get(number) ?? 0;
  const done = (number: number) => robot.slots[slotOf(number)]?.shine === GOLD;
  return (
    <BoardSVG
      zones={ZONES}
      cell={(number, zone) => {
        const slot = slotOf(number);
        const ring = zone === 'D' ? SHINY : zone === 'T' ? GOLD : PLAIN;
        return {
          fill: done(number) ? DONE : ring === PLAIN ? SLOT_COLORS[slot] : shineColor(ring),
          look: slot === aim && ring === PLAIN ? 'da-aim' : undefined,
          stroke: '#10191b',
          sw: 0.8,
        };
      }}
      num={(number) => ({ color: done(number) ? GOLDEN : '#f3efe6', size: slotOf(number) === aim ? 17 : 13 })}
      bull={(ring) => ({ fill: ring === 'B' ? PINK : '#a9ded6' })}
    >
      {pictures &&
        BOARD_ORDER.map((number, place) => {
          const { x, y } = pointAt(PICTURES.radius, place * BED_RADIANS);
          const middle = MIDDLES[slotOf(number)] ?? 0;
          return (
            <g
              key={number}
              class="da-part plain"
              transform={`translate(${x.toFixed(1)} ${(-y).toFixed(1)}) scale(${PICTURES.size})${number === UMBRELLA ? ' rotate(180)' : ''} translate(0 ${-middle})`}
              opacity={done(number) ? 0.4 : 1}
            >
              {PARTS[number]}
            </g>
          );
        })}
    </BoardSVG>
  );
}
