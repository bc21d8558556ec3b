/*
 * Holds the screens around play: the setup form, the result between legs and the end of the match.
 * The setup controls write straight into the choices of the game module, so there is no form state
 * to submit. The two result screens only read the state and turn it into rows for shared
 * components; the winner is the leg's own in one and the top of the standings in the other.
 */
import { at } from '../../../../common/lists';
import { counted } from '../../../../common/wording';
import { Chips } from '../../../../ui/chips';
import { classes } from '../../../../ui/classes';
import { Field, Results, Sheet } from '../../../../ui/sheet';
import { GoOnButton } from '../../../bridge/go-on';
import type { Page } from '../../frame';
import { ChoiceField, EndScreen, SetupScreen } from '../../frame/screens';
import { base, bestOf, firstBat, standings, venue, wktLimit } from '../game';
import { scoreOf } from '../logic';
import meta from '../meta.json';
import type { Seat, State } from '../state';
import { SIDES } from './sides';

/**
 * Shortcuts to common scores. The buttons beside them reach the values in between.
 */
const BASES = [20, 30, 40, 50, 60, 80];
/**
 * Indexed by the venue's value, so the order must match the choice in the game module.
 */
const GROUNDS = ['Village green', 'Stadium'];
/**
 * Longest name still set at the normal size: 8 letters fit, 9 get the long style.
 */
const LONG_NAME = 8;
/**
 * Used in the spoken labels only. The buttons move one place in the list of values, so the labels
 * hold as long as those are 5 apart.
 */
const STEP = 5;

const swatch = (seat: number) => <i class="ck-swatch" style={{ background: SIDES[seat as Seat] }} />;

function BaseScore() {
  const { values, chosen } = base;
  // Past either end the lookup gives undefined, and the fallback keeps the present value; the
  // buttons therefore stop at the limits without being disabled.
  const step = (by: number) => (chosen.value = values[values.indexOf(chosen.value) + by] ?? chosen.value);
  return (
    <Field label="Base score">
      <div class="ck-base">
        <button type="button" class="pl-chip" aria-label={`${STEP} less`} onClick={() => step(-1)}>
          −
        </button>
        <output>{chosen.value}</output>
        <button type="button" class="pl-chip" aria-label={`${STEP} more`} onClick={() => step(1)}>
          +
        </button>
        <Chips
          numeric
          options={BASES.map((value) => [value, String(value)] as const)}
          current={chosen.value}
          set={(value) => (chosen.value = value)}
        />
      </div>
    </Field>
  );
}

/**
 * Seats count from 0, so the placeholder adds 1.
 */
export const Setup = ({ page }: { page: Page }) => (
  <SetupScreen
    page={page}
    kicker="PLIX Games presents"
    lede={meta.about}
    swatch={swatch}
    placeholder={(seat) => `Player ${seat + 1} name`}
    start="START MATCH"
  >
    <BaseScore />
    <div class="ck-options">
      <ChoiceField label="Wickets per innings" of={wktLimit} text={String} />
      <ChoiceField label="Best of (legs)" of={bestOf} text={String} />
      <ChoiceField label="Ground" of={venue} text={(ground) => at(GROUNDS, ground)} />
      <ChoiceField label="Bats first" of={firstBat} text={(seat) => at(page.frame.lineUp.names, seat)} />
    </div>
  </SetupScreen>
);

export function LegResult({ page, state }: { page: Page; state: State }) {
  const { legWinner, names, leg, legs } = state;
  // Null means a tie. Seat 0 can win, so a plain truth test would be wrong here.
  const title = legWinner === null ? 'LEG TIED' : `${at(names, legWinner).toUpperCase()} WINS`;
  const long = legWinner !== null && at(names, legWinner).length > LONG_NAME;
  // Undefined sets no colour, which leaves a tie in the style sheet's own. In a tie both rows are
  // placed 1, and as the sort is stable seat 0 stays on top.
  const colour = legWinner === null ? undefined : SIDES[legWinner];
  return (
    <Sheet
      center
      kicker={`LEG ${leg + 1} RESULT`}
      title={
        <span class={classes('pg-winner', long && 'long')} style={{ color: colour }}>
          {title}
        </span>
      }
    >
      <Results
        draw={legWinner === null}
        rows={([0, 1] as const)
          .map((seat) => ({
            seat,
            placed: legWinner === null || seat === legWinner ? 1 : 2,
            name: at(names, seat),
            text: [scoreOf(state, seat), counted(legs[seat], 'leg')],
          }))
          .sort((a, b) => a.placed - b.placed)}
        badge={({ seat }) => swatch(seat)}
      />
      <div class="pl-actions">
        <GoOnButton label="NEXT LEG" note="or throw any dart" onClick={() => page.frame.moveOn()} />
      </div>
    </Sheet>
  );
}

export function End({ page, state }: { page: Page; state: State }) {
  const rows = standings(state);
  // Relies on the standings being sorted with the winner first, and on there being at least one
  // row.
  const winner = at(rows, 0).seat;
  return (
    <EndScreen
      page={page}
      kicker="Match over"
      winner={`${at(state.names, winner).toUpperCase()} WINS`}
      long={at(state.names, winner).length > LONG_NAME}
      colour={SIDES[winner]}
      rows={rows.map(({ seat, placed }) => ({
        seat,
        placed,
        name: at(state.names, seat),
        text: [`last leg ${scoreOf(state, seat)}`, String(state.legs[seat])],
      }))}
      swatch={swatch}
      rematch="REMATCH"
      newGame="NEW SETUP"
    />
  );
}
