/*
 * Supplies the screens before and after a game, filling the shared setup and end layouts with this
 * game's words and colours. The rules text is worked out from the house settings, so it follows a
 * change in lives or burn length. The end screen reads the final state for its winner, loser and
 * number of rounds.
 */
import { at } from '../../../../common/lists';
import { counted } from '../../../../common/wording';
import type { Page } from '../../frame';
import { ChoiceField, EndScreen, SetupScreen } from '../../frame/screens';
import type { LavaGame } from '../game';
import { SIDES } from '../look';
import meta from '../meta.json';
import { type House, other, type State } from '../state';
import { LavaBoard } from './board';
import { Gem } from './gem';

const swatch = (seat: number) => <Gem seat={seat} />;

const lives = (count: number) => `${count} ${count === 1 ? 'life' : 'lives'}`;

/**
 * With singleRounds at 2, the text gives a single 2 rounds and a double 3.
 */
const rules = (house: House) =>
  [
    ['Hit it, heat it', meta.line],
    ['Touch lava, lose a life', `Hit your opponent’s lava and a crystal shatters. ${lives(house.lives)} each.`],
    [
      'How long it burns',
      `Single ${counted(house.singleRounds, 'round')}, double ${house.singleRounds + 1}, treble forever.`,
    ],
    [
      'Bull erupts',
      'Hit the bull to blast every lava number off the board. Both on 1 life: sudden death, all lava permanent.',
    ],
  ] as const;

export function Setup({ page, lava, house }: { page: Page; lava: LavaGame; house: House }) {
  const { names } = page.frame.lineUp;
  // Splits off the title's last word so that it can be styled by itself. Since pop() shortens the
  // array, the join further down yields just the words before it; a title of one word leaves that
  // part empty.
  const first = meta.title.toUpperCase().split(' ');
  const last = first.pop();
  return (
    <SetupScreen
      page={page}
      kicker="PLIX Games presents · 1 v 1"
      title={
        <>
          {first.join(' ')} <span class="lv-hot">{last}</span>
        </>
      }
      rules={rules(house)}
      swatch={swatch}
      start="LIGHT IT UP"
      hint="Or throw any dart to start"
    >
      <ChoiceField label="Throws first" of={lava.first} text={(seat) => at(names, seat).toUpperCase()} />
    </SetupScreen>
  );
}

export function End({ page, state, flat }: { page: Page; state: State; flat: boolean }) {
  const { names, round } = state;
  // The winner may be null by type, and then seat 0 stands in so that names and colours can still
  // be looked up.
  const winner = state.winner ?? 0;
  // The loser is derived from the winner and not from whose turn it is, so the two result rows
  // cannot name the same seat.
  const loser = other(winner);
  return (
    <>
      <div class="lv-after">{flat ? <LavaBoard state={state} /> : <div class="lv-room scene-room" />}</div>
      <EndScreen
        page={page}
        kicker="Last one standing"
        winner={at(names, winner).toUpperCase()}
        colour={SIDES[winner].colour}
        line={`${names[loser]} sank into the lava · ${counted(round, 'round')}`}
        rows={[
          { seat: winner, placed: 1, name: at(names, winner), text: `${lives(state.lives[winner])} left` },
          { seat: loser, placed: 2, name: at(names, loser), text: 'in the lava' },
        ]}
        swatch={swatch}
        rematch="REMATCH"
        newGame="NEW PLAYERS"
      />
    </>
  );
}
