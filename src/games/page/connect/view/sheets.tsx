/*
 * Lays out the sheets before and after a match by filling the frame's shared setup and end screens
 * with this game's words, colours and choices. Setup reads the line-up and hands the game's own
 * option objects to the choice fields, while End takes names, wins and winner from the state.
 */
import { counted } from '../../../../common/wording';
import type { Page } from '../../frame';
import { ChoiceField, EndScreen, SetupScreen } from '../../frame/screens';
import { type ConnectFour, standings } from '../game';
import { SEATS } from '../grid';
import { SIDES } from '../look';
import meta from '../meta.json';
import type { State } from '../state';
import { Counter } from './counter';

const TITLE = meta.title.toUpperCase();

const RULES = [
  ['Hit the column', 'Every column has a number on top. Hit that number and your counter drops in. 3 darts a turn.'],
  ['Double = pop', 'A double drops your counter and knocks out one of your opponent’s top counters.'],
  ['Treble = two', 'A treble drops two counters straight into that column.'],
  ['Bull shuffles', 'Bull or outer puts new numbers on every column. First to line up four wins the game.'],
] as const;

/**
 * Serves both as the screens' swatch and as a callback for SEATS.map, whose extra index argument
 * it ignores.
 */
const swatch = (seat: number) => <Counter seat={seat} />;

/**
 * The first throw is either the word flip or a seat, whose number looks up the player's name. A
 * seat without a name gives an empty text.
 */
export function Setup({ page, connect: { bestOf, firstPick } }: { page: Page; connect: ConnectFour }) {
  const { names } = page.frame.lineUp;
  return (
    <SetupScreen
      page={page}
      kicker="PLIX Games presents · darts edition"
      title={
        <>
          {TITLE}
          {SEATS.map(swatch)}
        </>
      }
      rules={RULES}
      swatch={swatch}
      start="DROP IN"
      hint="Or throw any dart to start"
    >
      <div class="c4-options">
        <ChoiceField label="First to" of={bestOf} text={(games) => counted(games, 'game').toUpperCase()} />
        <ChoiceField
          label="Throws first"
          of={firstPick}
          text={(pick) => (pick === 'flip' ? 'COIN FLIP' : (names[pick]?.toUpperCase() ?? ''))}
        />
      </div>
    </SetupScreen>
  );
}

export function End({ page, state }: { page: Page; state: State }) {
  const { names, wins, bestOf } = state;
  // The winner may be null in the state; seat 0 then stands in, so that the lookups of name and
  // colour still work. The ?? is needed because 0 is itself a seat.
  const winner = state.winner ?? 0;
  return (
    <EndScreen
      page={page}
      kicker={`WINNER · ${TITLE}`}
      winner={names[winner]?.toUpperCase() ?? ''}
      colour={SIDES[winner].colour}
      line={`${names[0]} ${wins[0]} – ${wins[1]} ${names[1]} · first to ${bestOf}`}
      rows={standings(state).map((row) => ({ ...row, name: names[row.seat] ?? '', text: counted(row.score, 'game') }))}
      swatch={swatch}
      rematch="REMATCH"
      newGame="NEW PLAYERS"
    />
  );
}
