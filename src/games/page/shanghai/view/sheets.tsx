/*
 * Fills the shared setup and end screens with the texts, lanterns and colours of Shanghai. The end
 * screen reads the winner and the way of winning from the state, and takes its table from the
 * results in the order they come.
 */
import { at } from '../../../../common/lists';
import type { Page } from '../../frame';
import { EndScreen, SetupScreen } from '../../frame/screens';
import { results } from '../logic';
import meta from '../meta.json';
import { ROUNDS, type State, TEMPLE } from '../state';
import { COLOURS, Lantern } from './board';

/**
 * Keyed by how the game was won, so a new way of winning needs an entry here.
 */
const KICKERS = {
  shanghai: 'SHANGHAI · INSTANT WIN',
  temple: 'REACHES THE TEMPLE',
  rounds: 'CLOSEST TO THE TEMPLE',
};

const swatch = (seat: number) => <Lantern seat={seat} />;

export const Setup = ({ page }: { page: Page }) => (
  <SetupScreen
    page={page}
    kicker="PLIX Games presents · Serpents & bamboo ladders"
    title={
      <>
        <i class="sg-seal">上海</i>
        {meta.title.toUpperCase()}
      </>
    }
    lede={meta.about}
    swatch={swatch}
    start="START"
    hint={page.frame.online ? undefined : 'Throw 1–5 to choose players · bull to start'}
  />
);

interface EndProps {
  page: Page;
  state: State;
  /** The way back to the setup screen. */
  back?: string;
}

export function End({ page, state, back = 'NEW GAME' }: EndProps) {
  const { players, round, endedAt } = state;
  // With no winner in the state, seat 0 stands in with a win on rounds, which keeps the lookups
  // below valid.
  const { seat, how } = state.winner ?? { seat: 0, how: 'rounds' };
  const { name, stone } = at(players, seat);
  // A game that ended early in round 12 reads "12 of" the full count; otherwise the full count
  // stands alone.
  const rounds = endedAt ? `${endedAt} of ${ROUNDS}` : ROUNDS;
  // Places are simply the row's position, so two players on the same stone still get different
  // ones.
  return (
    <EndScreen
      page={page}
      kicker={KICKERS[how]}
      winner={name.toUpperCase()}
      colour={COLOURS[seat]}
      line={how === 'rounds' ? `Stone ${stone} after ${rounds} rounds` : `Round ${round} of ${ROUNDS}`}
      rows={results(state).map((row, index) => ({
        seat: row.seat,
        placed: index + 1,
        place: String(index + 1),
        name: at(players, row.seat).name,
        text: row.score === TEMPLE ? 'TEMPLE' : `STONE ${row.score}`,
      }))}
      swatch={swatch}
      rematch="PLAY AGAIN"
      newGame={back}
    />
  );
}
