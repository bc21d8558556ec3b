/*
 * The screens before and after a race. `Setup` edits the horses' names, the finish and the end of
 * the race, which live in the game's shared values and not in the components, and `End` reads the
 * finished state through `ranking`. Both mark players with the same `swatch`.
 */
import { at } from '../../../../common/lists';
import { counted, ordinal } from '../../../../common/wording';
import type { Page } from '../../frame';
import { ChoiceField, EndScreen, SetupScreen } from '../../frame/screens';
import { ends, finish, horseNames } from '../game';
import { HORSES, ranking, stepLabel } from '../logic';
import meta from '../meta.json';
import { STEPS, type State } from '../state';
import { Silks } from './hud';

/**
 * The input holds typing to this length, counted in UTF-16 units.
 */
const HORSE_NAME_LENGTH = 18;

const swatch = (seat: number) => <Silks seat={seat} />;

function HorseName({ seat }: { seat: number }) {
  // Assigns a copy, because a change inside the old array would not be noticed. Naming seat 2
  // first leaves gaps before it, which the input shows as empty.
  const rename = (name: string) => (horseNames.value = Object.assign([...horseNames.value], { [seat]: name }));
  return (
    <label class="pl-name">
      <input
        value={horseNames.value[seat] ?? ''}
        maxLength={HORSE_NAME_LENGTH}
        placeholder={HORSES[seat]}
        aria-label={`Horse ${seat + 1}`}
        autocomplete="off"
        onInput={(event) => rename(event.currentTarget.value)}
      />
    </label>
  );
}

export const Setup = ({ page }: { page: Page }) => (
  <SetupScreen
    page={page}
    kicker="PLIX Games presents"
    lede={meta.about}
    players="Runners"
    swatch={swatch}
    beside={(seat) => <HorseName seat={seat} />}
    start="THEY'RE OFF"
    hint={page.frame.online ? undefined : 'Throw 1–8 to pick runners · bull to start'}
  >
    <div class="db-options">
      <ChoiceField label="Finish" of={finish} text={(way) => (way === 'bull' ? 'BULL ONLY' : 'OUTER + BULL')} />
      <ChoiceField
        label="Race ends"
        of={ends}
        text={(at) => (at === 'first' ? 'FIRST PAST POST' : 'FINISH THE ROUND')}
      />
    </div>
  </SetupScreen>
);

/**
 * The first row of the ranking supplies the winner and the headline. In the table a horse at step
 * 23 shows its darts, such as "31 darts", and one still on its way shows its step, such as "on
 * 17".
 */
export function End({ page, state }: { page: Page; state: State }) {
  const rows = ranking(state);
  const { player, horse, darts } = at(rows, 0);
  return (
    <EndScreen
      page={page}
      kicker={`WINNER · ${meta.title.toUpperCase()}`}
      winner={player.toUpperCase()}
      colour="#ffd400"
      line={`${horse} crossed the line in ${counted(darts, 'dart')}`}
      rows={rows.map((row, index) => ({
        seat: row.seat,
        placed: row.placed,
        place: ordinal(index + 1),
        name: `${row.player} · ${row.horse}`,
        text: row.pos >= STEPS ? counted(row.darts, 'dart') : `on ${stepLabel(row.pos).toLowerCase()}`,
      }))}
      swatch={swatch}
      rematch="RACE AGAIN"
      newGame="NEW RACE"
    />
  );
}
