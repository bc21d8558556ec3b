/*
 * Puts the state and the view into the words and numbers around the board. Turn, round and advice
 * come from the state, so they speak of the next dart, while points, bolts and chips come from the
 * view, so they agree with the robots on screen. The 2D board already shows ring and scores, so
 * pills and plan are left to 3D.
 */
import { VISIT_DARTS } from '../../../common/dart';
import { dotted } from '../../../common/wording';
import { colorOf, nameOf } from '../kit/players';
import type { HudModel } from '../kit/types';
import { PartIcon } from './flat/figure';
import { Ring } from './flat/ring';
import { type Robot, SLOT_KEYS, SLOT_NUMS, score, upgradeSlot } from './robot';
import type { OdezState } from './state';
import { type OdezView, ORANGE, type RobotView, SLOT_COLORS, SLOT_WORDS } from './view';

/** "5, 20, 1 or 18". */
const either = (numbers: readonly number[]): string => `${numbers.slice(0, -1).join(', ')} or ${numbers.at(-1)}`;

/**
 * The slot decides the sentence: none left means all gold, a filled one asks for a treble, an
 * empty one for any of its numbers. With only the head and right arm filled, slot 2 is named as
 * still empty.
 */
function aimText(robot: RobotView): string {
  const slot = upgradeSlot(robot);
  if (slot === null) return `All GOLD! ${robot.jetpack ? 'Every dart is a victory lap' : 'Bullseye for a jetpack'}`;
  const word = SLOT_WORDS[slot] ?? '';
  const numbers = either(SLOT_NUMS[slot] ?? []);
  if (robot.slots[slot]) return `Treble a ${word} number for GOLD: ${numbers}`;
  return `${word.charAt(0).toUpperCase()}${word.slice(1)} still empty: ${numbers}`;
}

/** Over the 3D view: which number is which part, and what the thrower's robot has. */
const Plan = ({ robot, task, color }: { robot: RobotView; task: Robot; color: string }) => (
  <div class="lk-plan da-plan">
    <Ring robot={robot} task={task} />
    <div class="da-chips">
      {robot.slots.map((part, slot) => (
        <i key={SLOT_KEYS[slot]} style={{ '--slot': SLOT_COLORS[slot] }} class={part ? `has-${part.shine}` : 'none'}>
          {part ? <PartIcon slot={slot} part={part} color={color} /> : '?'}
        </i>
      ))}
    </div>
  </div>
);

export function hud(state: OdezState, view: OdezView, { flat }: { flat: boolean }): HudModel {
  const { cur, round, rounds, visitDart, boltsAt, players } = state;
  const { robots, winners } = view;
  // Once the view has winners, the Bolts and Points boxes switch to the first of them; in a shared
  // win the others are not shown there.
  const up = winners[0] ?? cur;
  const robot = robots[up];
  const next = players[cur];
  // Two darts into a visit of three this is 1, hence the singular below.
  const left = VISIT_DARTS - visitDart;
  const color = colorOf(state, cur);
  const points = robots.map(score);
  return {
    who: {
      name: `${nameOf(state, cur)} to throw`,
      color,
      sub: dotted(`ROUND ${round} OF ${rounds}`, `${left} ${left === 1 ? 'DART' : 'DARTS'} LEFT`),
    },
    // The 2D shelf tells the same, with the robots.
    pills: flat
      ? undefined
      : players.map(({ name }, seat) => ({
          k: name,
          v: String(points[seat]),
          color: colorOf(state, seat),
          on: seat === cur && !state.over,
        })),
    aim: next && { k: 'AIM', text: aimText(next) },
    tiles: [
      { k: 'Round', v: `${round}/${rounds}` },
      { k: 'Bolts', v: `${robot?.bolts}/${boltsAt}` },
    ],
    readout: { k: 'Points', v: String(points[up]), color: ORANGE },
    side: !flat && robot && !state.over && <Plan robot={robot} task={next ?? robot} color={color} />,
  };
}
