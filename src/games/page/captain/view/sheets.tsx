/*
 * Fills the two shared screens that come before and after a match with this game's words, colours
 * and rows. `Setup` passes fixed texts and the frame's redeploy action, while `End` works its
 * texts out from the finished state. Both mark a side by the same swatch, and nothing here changes
 * the state directly.
 */
import { counted } from '../../../../common/wording';
import { SheetButton } from '../../../../ui/sheet';
import type { Page } from '../../frame';
import { EndScreen, SetupScreen } from '../../frame/screens';
import { fleetOf, other } from '../fleet';
import { standings } from '../game';
import { rounds } from '../logic';
import { SIDES } from '../look';
import type { State } from '../state';

const RULES = [
  [
    'Every dart is a cannonball',
    'Rowing boats on trebles, sloops on doubles, a brig on an inner single, a frigate on a whole number, a flagship across two.',
  ],
  ['Mind your own', 'Hit an enemy boat to damage it. Hit your own and the parrot will never let you forget it.'],
  [
    'Treasure and rum',
    'Bull is treasure: a broadside on every burning enemy boat. Outer bull is rum: repair one of yours.',
  ],
  [
    'Beware the Kraken',
    'Every 4 rounds the Kraken drags one boat from each side to the deep. Sink the enemy fleet to win.',
  ],
] as const;

/**
 * Folds a plain number into one of the two sides: 0 is the first, anything else the second.
 */
const swatch = (seat: number) => <i class="cp-swatch" style={{ background: SIDES[seat ? 1 : 0].colour }} />;

export function Setup({ page }: { page: Page }) {
  const { frame } = page;
  return (
    <SetupScreen
      page={page}
      kicker="PLIX Games presents"
      rules={RULES}
      players="Captains"
      swatch={(seat) => (
        <>
          {swatch(seat)}
          <small class="cp-side">{SIDES[seat ? 1 : 0].fleet}</small>
        </>
      )}
      start="SET SAIL"
      hint="Or throw any dart to start"
    >
      {!frame.online && (
        <div class="cp-redeploy">
          <SheetButton ghost label="REDEPLOY BOATS" onClick={() => frame.backToSetup()} />
        </div>
      )}
    </SetupScreen>
  );
}

/**
 * Turns seats into names and standings into text. A missing winner falls back to seat 0, so the
 * lookups below have a side to work with. One `total`, counted from the winner's fleet, serves
 * both rows: a score of 3 with a total of 5 reads "3/5 afloat", and a score of 0 reads "Fleet
 * sunk".
 */
export function End({ page, state }: { page: Page; state: State }) {
  const { names, ships } = state;
  const winner = state.winner ?? 0;
  const total = fleetOf(ships, winner).length;
  return (
    <EndScreen
      page={page}
      kicker="KING OF THE SEVEN SEAS"
      winner={names[winner]?.toUpperCase() ?? ''}
      colour={SIDES[winner].colour}
      line={`${names[other(winner)]} walks the plank · ${counted(rounds(state), 'round')}`}
      rows={standings(state).map((row) => ({
        ...row,
        place: String(row.placed),
        name: names[row.seat] ?? '',
        text: row.score ? `${row.score}/${total} afloat` : 'Fleet sunk',
      }))}
      swatch={swatch}
      rematch="REMATCH"
      newGame="NEW PLAYERS"
    />
  );
}
