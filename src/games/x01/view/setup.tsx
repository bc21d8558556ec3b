/*
 * Edits the settings of the next match and starts it. The choices and name fields all write
 * through change, which merges into the settings signal and passes the result through offered, so
 * one choice can correct others. Setup reads the signal once per render and hands the value down
 * to Format and LineUp.
 */
import { range } from '../../../common/numbers';
import { MOST_FIRST_TO } from '../../../contract/x01';
import { Chips } from '../../../ui/chips';
import { Field, NameFields, Sheet, SheetButton } from '../../../ui/sheet';
import { PlixStats } from '../../bridge';
import { settings, startMatch } from '../controller';
import meta from '../meta.json';
import { offered, type Settings, sideCount, TEAM_LETTERS, withMode } from '../rules/settings';
import { teamColour } from './side';

const RULES = "Count down to zero. Go below zero, or leave 1 on a double out, and it's bust: the visit doesn't count.";
/**
 * Odd numbers, so that a match can't end level; withMode also moves an even count up to the next
 * odd one.
 */
const BEST_OF = [1, 3, 5, 7, 9];

/**
 * Going from four players in two teams to three players drops the teams, which leaves three sides,
 * and so a "best of" match turns into "first to".
 */
const change = (changes: Partial<Settings>) => (settings.value = offered({ ...settings.value, ...changes }));

/**
 * Key ties the values, the text and the follow-up to the type of one setting, so a choice can't
 * offer a value that its field doesn't take.
 */
interface ChoiceProps<Key extends keyof Settings> {
  label: string;
  of: Key;
  values: readonly Settings[Key][];
  text?(value: Settings[Key]): string;
  /** What else follows from the choice. */
  also?(value: Settings[Key]): Partial<Settings>;
}

/**
 * What `also` returns is spread after the chosen value and wins where both set the same field.
 * Without a text of its own, a value is shown in capitals.
 */
function Choice<Key extends keyof Settings>({ label, of, values, text, also }: ChoiceProps<Key>) {
  return (
    <Field label={label}>
      <Chips
        numeric={of === 'n' || of === 'count'}
        options={values.map((value) => [value, text?.(value) ?? String(value).toUpperCase()] as const)}
        current={settings.value[of]}
        set={(value) => change({ [of]: value, ...also?.(value) })}
      />
    </Field>
  );
}

/**
 * Changing the mode must also fix the count, as the two modes offer different ones: first to 4
 * becomes best of 5. Choosing 301 presets a double in and 501 a straight one, but "Check in" can
 * still be changed afterwards.
 */
function Format({ now }: { now: Settings }) {
  const best = now.mode === 'best';
  return (
    <div class="x01-choices">
      <Choice
        label="Match"
        of="mode"
        values={sideCount(now) === 2 ? ['first', 'best'] : ['first']}
        text={(mode) => (mode === 'best' ? 'BEST OF' : 'FIRST TO')}
        also={(mode) => withMode(now, mode)}
      />
      <Choice label={best ? 'Best of' : 'First to'} of="count" values={best ? BEST_OF : range(1, MOST_FIRST_TO)} />
      <Choice label="Legs or sets" of="unit" values={['legs', 'sets']} />
      {now.unit === 'sets' && (
        <Choice label="Each set" of="setLegs" values={[2, 3]} text={(legs) => `BEST OF ${2 * legs - 1}`} />
      )}
      <Choice
        label="Game"
        of="x01"
        values={[301, 501]}
        also={(x01) => ({ inn: x01 === 301 ? 'Double' : 'Straight' })}
      />
      <Choice label="Check in" of="inn" values={['Straight', 'Double']} />
      <Choice label="Check out" of="out" values={['Double', 'Straight']} />
      <Choice label="Checkout rate" of="coRate" values={[true, false]} text={(on) => (on ? 'ON' : 'OFF')} />
    </div>
  );
}

function LineUp({ now: { n, teams, names } }: { now: Settings }) {
  // Gives the letters in turn, A, B, A, B for four players in two teams, the same dealing as
  // finishRows uses. It needs teams above 0 and is passed on only then.
  const teamBadge = (seat: number) => {
    const letter = TEAM_LETTERS.charAt(seat % teams);
    return <span class={`pl-badge ${teamColour(letter)}`}>{letter}</span>;
  };
  // The fields show the first n names, but a rename maps over the full list. Names beyond n are
  // kept, and come back when the number of players is raised again.
  return (
    <>
      <Choice label="Players" of="n" values={range(1, meta.max)} />
      <Choice
        label={teams ? 'Teams · players take turns' : 'Teams'}
        of="teams"
        values={[0, 2, 3, 4].filter((count) => 2 * count <= n)}
        text={(count) => `${count || 'NO'} TEAMS`}
      />
      <div class="x01-names" style={{ '--columns': n > 6 ? 3 : 2 }}>
        <NameFields
          names={names.slice(0, n)}
          rename={(seat, name) => change({ names: names.map((old, index) => (index === seat ? name : old)) })}
          badge={teams ? teamBadge : undefined}
        />
      </div>
    </>
  );
}

export function Setup() {
  const now = settings.value;
  return (
    <Sheet kicker="PLIX Games · Match" title={String(now.x01)} lede={RULES}>
      <Format now={now} />
      <LineUp now={now} />
      <div class="pl-actions x01-start">
        {!PlixStats.online && <SheetButton label="GAME ON" onClick={startMatch} />}
        <span class="pl-hint">Or throw the bull to start</span>
      </div>
    </Sheet>
  );
}
