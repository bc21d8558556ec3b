import { at } from '../../../../common/lists';
import type { Page } from '../../frame';
import { ChoiceField, EndScreen, SetupScreen } from '../../frame/screens';
import type { BalloonGame } from '../game';
import { SIDES } from '../look';
import { other, type State } from '../state';
import { Swatch, share } from './hud';

const swatch = (seat: number) => <Swatch seat={seat} />;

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

export function Setup({ page, balloon, state }: { page: Page; balloon: BalloonGame; state: State }) {
  const { names } = page.frame.lineUp;
  return (
    <SetupScreen
      page={page}
      kicker="PLIX Games presents"
      title={
        <>
          <span style={{ color: SIDES[0].colour }}>ZEVURUV</span> <span style={{ color: SIDES[1].colour }}>AVAVO</span>
        </>
      }
      rules={rules(state.rounds)}
      swatch={swatch}
      start="LET'S GET MESSY"
      hint="Or throw any dart to start"
    >
      <ChoiceField label="Throws first" of={balloon.first} text={(seat) => at(names, seat).toUpperCase()} />
    </SetupScreen>
  );
}

export function End({ page, state }: { page: Page; state: State }) {
  const { names, rounds, winner, coverage } = state;
  const draw = winner === null;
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
