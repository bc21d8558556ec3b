/*
 * Paints a dartboard by appetite: the craved number is hottest, its neighbours cool off outwards
 * and the rest stay purple. The groups come from lit, nearest first, so a group's index picks its
 * look in HEAT. Whatever is passed as children lies over the board.
 */
import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import { BOARD_ORDER } from '../../../../common/board';
import { BoardSVG } from '../../kit/board-svg';
import { lit, type Zone } from '../craving';
import { GOLD, ORANGE, PINK, YELLOW } from '../view';

interface RingProps {
  /** 0 lights nothing. */
  craving: number;
  zone: Zone;
  children?: ComponentChildren;
}

/** From the craving outwards: its colour, that of its doubles and trebles, and the size of its number. */
const HEAT = [
  { fill: GOLD, rim: '#ff9d00', size: 24 },
  { fill: ORANGE, rim: '#d85f08', size: 18 },
  { fill: YELLOW, rim: '#d9bb2c', size: 16 },
] as const;
const PURPLES = [
  { fill: '#4a2a6e', rim: '#35195a' },
  { fill: '#613a8c', rim: '#472668' },
] as const;

/** What he wants, and what comes near it. */
export function Ring({ craving, zone, children }: RingProps) {
  const draw = () => {
    const steps = lit(craving, zone);
    // A number in no group gives index -1, and so undefined, which both callers replace with a
    // plain look. With 20 craved in the wide zone, 18 is in the third group and turns yellow.
    const heat = (number: number) => HEAT[steps.findIndex((numbers) => numbers.includes(number))];
    return (
      <BoardSVG
        rim="#24123a"
        cell={(number, bed) => {
          const look = heat(number) ?? PURPLES[BOARD_ORDER.indexOf(number) % 2 ? 1 : 0];
          const wide = bed === 'O' || bed === 'I';
          return { fill: wide ? look.fill : look.rim, stroke: '#1c0c30', sw: 0.8 };
        }}
        num={(number) => {
          const look = heat(number);
          return look ? { color: look.fill, size: look.size } : { color: '#cdb6ec', size: 12 };
        }}
        bull={(bed) => ({ fill: bed === 'B' ? PINK : '#ffb3d4' })}
      />
    );
  };
  // New children alone don't rebuild the board.
  const board = useMemo(draw, [craving, zone]);
  return (
    <div class="lk-layers">
      {board}
      {children}
    </div>
  );
}
