/*
 * Supplies the wording and the choices for the screens before and after a game, while the shared
 * frame's components do the layout. The setup screen lets a player claim the first throw through a
 * value held by the game, and the end screen reads the result from the state. Both mark the
 * players with the swatch used during play.
 */
import { at } from '../../../../common/lists';
import { classes } from '../../../../ui/classes';
import type { Page } from '../../frame';
import { EndScreen, SetupScreen } from '../../frame/screens';
import type { BalloonGame } from '../game';
import { SIDES } from '../look';
import meta from '../meta.json';
import { other, type Seat, type State } from '../state';
import { Swatch, share } from './hud';

const swatch = (seat: number) => <Swatch seat={seat} />;

/**
 * The number of rounds is passed in so that the last rule agrees with the game being set up.
 */
const rules = (rounds: number) =>
  [
    ['Pop to paint', 'Hit a number with a balloon on it. It pops and splats your colour over that bit of the board.'],
    [
      'Bigger splats',
      'Pop your own colour for a double splat. Treble a balloon for a mega splat. Miss and you only drip.',
    ],
    [
      'Gold and rain',
      'A golden balloon paints the whole number. Bull brings a rain cloud that washes off 10% of their paint.',
    ],
    [
      'Cover the board',
      `Paint over their colour to steal it. Watch for gusts. After ${rounds} rounds, most paint wins.`,
    ],
  ] as const;

/**
 * The chips of both seats compare themselves with one chosen value, so picking one releases the
 * other. Pressing the chip that is already on changes nothing.
 */
function First({ seat, of: { chosen } }: { seat: Seat; of: BalloonGame['first'] }) {
  const on = chosen.value === seat;
  return (
    <button
      type="button"
      class={classes('pl-chip', on && 'on')}
      aria-pressed={on}
      onClick={() => (chosen.value = seat)}
    >
      {on ? 'THROWS FIRST' : 'GO FIRST'}
    </button>
  );
}

export function Setup({ page, balloon, state }: { page: Page; balloon: BalloonGame; state: State }) {
  // The title's first two words take the colours of seats 0 and 1; a third word would not be
  // shown.
  const [first, second] = meta.title.toUpperCase().split(' ');
  return (
    <SetupScreen
      page={page}
      kicker="PLIX Games presents"
      title={
        <>
          <span style={{ color: SIDES[0].colour }}>{first}</span>{' '}
          <span style={{ color: SIDES[1].colour }}>{second}</span>
        </>
      }
      rules={rules(state.rounds)}
      swatch={swatch}
      start="LET'S GET MESSY"
      hint="Or throw any dart to start"
      beside={(seat) => <First seat={seat ? 1 : 0} of={balloon.first} />}
    />
  );
}

export function End({ page, state }: { page: Page; state: State }) {
  // This coverage was counted once at the end, so it can't drift from the winner beside it as a
  // running count might.
  const { names, rounds, winner, coverage } = state;
  // Compared with null because seat 0 is a winner too, though falsy.
  const draw = winner === null;
  // In a draw seat 0 merely comes first in the rows. If seat 1 wins, the rows run 1, 0 with places
  // 1 and 2; in a draw both are placed 1 and show an equals sign.
  const best = winner ?? 0;
  return (
    <EndScreen
      page={page}
      kicker={draw ? 'IT’S A DRAW' : 'MASTERPIECE BY'}
      winner={draw ? 'DEAD HEAT' : at(names, best).toUpperCase()}
      colour={draw ? undefined : SIDES[best].colour}
      line={`Most of the board after ${rounds} rounds wins.`}
      draw={draw}
      rows={[best, other(best)].map((seat, index) => ({
        seat,
        placed: draw ? 1 : index + 1,
        place: draw ? '=' : String(index + 1),
        name: at(names, seat),
        text: share(coverage[seat]),
      }))}
      swatch={swatch}
      rematch="REMATCH"
      newGame="NEW PLAYERS"
    />
  );
}
