import { counted } from '../../../../common/wording';
import { Chips } from '../../../../ui/chips';
import { Field } from '../../../../ui/sheet';
import type { Page } from '../../frame';
import { EndScreen, SetupScreen } from '../../frame/screens';
import { type ConnectFour, standings } from '../game';
import { SEATS } from '../grid';
import type { Match } from '../logic';
import { SIDES } from '../look';
import type { State } from '../state';
import { Counter } from './counter';

const RULES = [
  ['Hit the column', 'Every column has a number on top. Hit that number and your counter drops in. 3 darts a turn.'],
  ['Double = pop', 'A double drops your counter and knocks out one of your opponent’s top counters.'],
  ['Treble = two', 'A treble drops two counters straight into that column.'],
  ['Bull shuffles', 'Bull or outer puts new numbers on every column. First to line up four wins the game.'],
] as const;

const LENGTHS = [1, 2, 3].map((games) => [games, counted(games, 'game').toUpperCase()] as const);

const swatch = (seat: number) => <Counter seat={seat} />;

export function Setup({ page, connect: { bestOf, firstPick } }: { page: Page; connect: ConnectFour }) {
  const { names } = page.frame.lineUp;
  const seats = SEATS.map((seat) => [seat, names[seat]?.toUpperCase() ?? ''] as const);
  return (
    <SetupScreen
      page={page}
      kicker="PLIX Games presents · darts edition"
      title={<>CONNECT FOUR{SEATS.map(swatch)}</>}
      rules={RULES}
      swatch={swatch}
      start="DROP IN"
      hint="Or throw any dart to start"
    >
      <div class="c4-options">
        <Field label="First to">
          <Chips options={LENGTHS} current={bestOf.value} set={(games) => (bestOf.value = games)} />
        </Field>
        <Field label="Throws first">
          <Chips<Match['firstPick']>
            options={[...seats, ['flip', 'COIN FLIP']]}
            current={firstPick.value}
            set={(pick) => (firstPick.value = pick)}
          />
        </Field>
      </div>
    </SetupScreen>
  );
}

export function End({ page, state }: { page: Page; state: State }) {
  const { names, wins, bestOf } = state;
  const winner = state.winner ?? 0;
  return (
    <EndScreen
      page={page}
      kicker="WINNER · CONNECT FOUR"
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
