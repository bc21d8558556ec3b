/*
 * Draws what surrounds the board: the title, a card for each player, the tools and a test
 * dartboard coloured by what each bed does now. The cards and the board's colours follow the
 * current state, though a card paints most of its content from a trailing copy of it.
 */
import type { Bed } from '../../../../common/board';
import { BULL, VISIT_DARTS } from '../../../../common/dart';
import { Trailing, useTrailing } from '../../../../ui/trailing';
import type { Page } from '../../frame';
import { TestBoard, Tools } from '../../frame/controls';
import { Pips, PlayerCard } from '../../frame/duel';
import { SEATS, type Seat } from '../grid';
import { BOARD_BLUE, LIGHT_BLUE, SIDES } from '../look';
import meta from '../meta.json';
import type { State } from '../state';
import { Counter } from './counter';

const GOLD = SIDES[1].colour;
/**
 * Indexed by multiplier less one: blue for a single, gold for a double, the colour of side 0 for a
 * treble.
 */
const BY_MULTIPLIER = [BOARD_BLUE, GOLD, SIDES[0].colour];

function bedFill({ segment, multiplier, dark }: Bed, nums: readonly number[]): string {
  if (segment === BULL) return multiplier === 2 ? LIGHT_BLUE : BOARD_BLUE;
  // A number that stands over no column, or a multiplier without a colour, falls through to the
  // plain dark or lighter shade.
  return (nums.includes(segment) && BY_MULTIPLIER[multiplier - 1]) || (dark ? '#11151d' : '#1b212c');
}

/**
 * The state holds one list of darts, for the seat whose turn it is; the other seat gets an empty
 * one.
 */
const dartsOf = (seat: Seat, { turn, darts }: State) => (seat === turn ? darts : []);

function Player({ seat, state }: { seat: Seat; state: State }) {
  // The card's newest darts come from the live state, everything else in it from this copy.
  const painted = useTrailing(state);
  const { names, wins, bestOf, turn, winLine } = painted;
  const throwing = seat === turn && !winLine;
  const darts = dartsOf(seat, painted);
  const ended = darts.length === VISIT_DARTS;
  // Counts the dart about to be thrown, so one dart in the list reads DART 2. A full visit gives
  // false, which leaves the status empty.
  const status = throwing ? !ended && `AIM FOR A COLUMN · DART ${darts.length + 1}` : 'WAITING';
  return (
    <PlayerCard
      seat={seat}
      name={names[seat] ?? ''}
      shades={SIDES[seat]}
      badge={<Counter seat={seat} />}
      up={throwing}
      waiting={seat !== turn}
      darts={darts}
      newest={dartsOf(seat, state)}
      status={!winLine && status}
    >
      <Pips label="Games" count={wins[seat]} most={bestOf} />
    </PlayerCard>
  );
}

export function Hud({ page, state }: { page: Page; state: State }) {
  const { game, bestOf, nums } = state;
  return (
    <>
      <header class="c4-head">
        <h1>{meta.title.toUpperCase()}</h1>
        <p class="pl-kicker">{`GAME ${game} · FIRST TO ${bestOf}`}</p>
      </header>
      {SEATS.map((seat) => (
        <Player key={seat} seat={seat} state={state} />
      ))}
      <Tools page={page} />
      <Trailing>
        <TestBoard
          page={page}
          fill={(bed) => bedFill(bed, nums)}
          numberFill={(segment) => (nums.includes(segment) ? GOLD : '#ffffff40')}
        />
      </Trailing>
    </>
  );
}
