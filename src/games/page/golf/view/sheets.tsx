import { at } from '../../../../common/lists';
import type { Page } from '../../frame';
import { ChoiceField, EndScreen, SetupScreen } from '../../frame/screens';
import { dpd, holes, rule, standings } from '../game';
import { totalText } from '../logic';
import type { State } from '../state';

const LEDE =
  'Hole 1 means aim for 1. Treble is −2, double −1, the small inner single (between the bull and the treble) is par, the big outer single is +1 and missing the number is +2. Lowest total after the last hole wins.';

const swatch = (seat: number) => <span class="pl-badge">{seat + 1}</span>;

export const Setup = ({ page }: { page: Page }) => (
  <SetupScreen page={page} kicker="PLIX Games presents" title="VADE ZARI" lede={LEDE} swatch={swatch} start="TEE OFF">
    <div class="gf-options">
      <ChoiceField label="Holes" of={holes} text={(count) => `${count} HOLES`} />
      <ChoiceField label="Darts per hole" of={dpd} text={(count) => (count > 1 ? `${count} DARTS` : '1 DART')} />
      <ChoiceField label="Which dart counts" of={rule} text={(which) => which.toUpperCase()} />
    </div>
  </SetupScreen>
);

function headline(names: readonly string[], rows: ReturnType<typeof standings>): string {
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
      kicker="Round complete · Vade Zari"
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
