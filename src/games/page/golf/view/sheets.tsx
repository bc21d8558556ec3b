/*
 * Supplies the golf wording for the shared setup and end screens. Setup offers three choices and
 * passes the text for their values; End gets its rows from standings, then maps them to names and
 * texts for the screen. A seat is an index throughout and turns into a name, or a number from 1,
 * only for display.
 */
import { at } from '../../../../common/lists';
import type { Page } from '../../frame';
import { ChoiceField, EndScreen, SetupScreen } from '../../frame/screens';
import { dpd, holes, rule, standings } from '../game';
import { totalText } from '../logic';
import meta from '../meta.json';
import type { State } from '../state';

const swatch = (seat: number) => <span class="pl-badge">{seat + 1}</span>;

export const Setup = ({ page }: { page: Page }) => (
  <SetupScreen page={page} kicker="PLIX Games presents" lede={meta.setup} swatch={swatch} start="TEE OFF">
    <div class="gf-options">
      <ChoiceField label="Holes" of={holes} text={(count) => `${count} HOLES`} />
      <ChoiceField label="Darts per hole" of={dpd} text={(count) => (count > 1 ? `${count} DARTS` : '1 DART')} />
      <ChoiceField label="Which dart counts" of={rule} text={(which) => which.toUpperCase()} />
    </div>
  </SetupScreen>
);

function headline(names: readonly string[], rows: ReturnType<typeof standings>): string {
  // Takes the rows as ordered best first, so the second row alone decides on a tie: -3 and -3 give
  // TIED AT THE TOP, -3 and -1 a winner. A lone player has nobody to beat and gets the total
  // instead.
  const { seat, score } = at(rows, 0);
  const name = at(names, seat).toUpperCase();
  if (rows.length < 2) return `${name} ${totalText(score)}`;
  return rows[1]?.score === score ? 'TIED AT THE TOP' : `${name} WINS`;
}

export function End({ page, state }: { page: Page; state: State }) {
  const rows = standings(state);
  return (
    <EndScreen
      page={page}
      kicker={`Round complete · ${meta.title}`}
      winner={headline(state.names, rows)}
      rows={rows.map(({ seat, placed, score }, index) => ({
        seat,
        placed,
        place: String(index + 1),
        name: at(state.names, seat),
        text: totalText(score),
      }))}
      swatch={() => null}
      rematch="PLAY AGAIN"
      newGame="NEW SETUP"
    />
  );
}
