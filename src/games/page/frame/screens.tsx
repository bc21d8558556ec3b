import type { ComponentChildren } from 'preact';
import { range } from '../../../common/numbers';
import { ordinal } from '../../../common/wording';
import { Chips } from '../../../ui/chips';
import { classes } from '../../../ui/classes';
import { Field, NameFields, type ResultRow, Results, Sheet, SheetButton } from '../../../ui/sheet';
import { GoOnButton } from '../../bridge/go-on';
import type { Page } from '.';
import type { Choice } from './choice';

const LONG_NAME = 9;

interface ScreenProps {
  page: Page;
  kicker: string;
  /** A seat's colour, as a small mark. */
  swatch(seat: number): ComponentChildren;
}

interface ChoiceFieldProps<Value> {
  label: string;
  of: Choice<Value>;
  text(value: Value): string;
  /** Some of them only, where the rest is set in another way. */
  values?: readonly Value[];
}

/** A choice as chips under its label. */
export function ChoiceField<Value>({ label, of: choice, text, values = choice.values }: ChoiceFieldProps<Value>) {
  return (
    <Field label={label}>
      <Chips
        options={values.map((value) => [value, text(value)] as const)}
        current={choice.chosen.value}
        set={(value) => (choice.chosen.value = value)}
      />
    </Field>
  );
}

interface SetupProps extends ScreenProps {
  /** In place of the game's plain name. */
  title?: ComponentChildren;
  lede?: string;
  /** What the players are called. */
  players?: string;
  /** An empty name field's text, where it is not the default name. */
  placeholder?(seat: number): string;
  /** Follows a seat's name field, as a name of its own for a horse. */
  beside?(seat: number): ComponentChildren;
  rules?: readonly (readonly [title: string, line: string])[];
  start: string;
  hint?: string;
  /** Stands beside the sheet, or under it on a narrow screen. */
  aside?: ComponentChildren;
  /** The game's own options. */
  children?: ComponentChildren;
}

export function SetupScreen({ page, players = 'Players', swatch, start, hint, children, ...more }: SetupProps) {
  const { frame } = page;
  const { lineUp } = frame;
  const { seats, nameLength, title } = frame.page;
  const { rules, beside, placeholder, ...sheet } = { title: title.toUpperCase(), ...more };
  const counts = range(seats.least, seats.most).map((count) => [count, String(count)] as const);
  return (
    <Sheet {...sheet}>
      {rules && (
        <ul class="pg-rules">
          {rules.map(([name, line]) => (
            <li key={name} class="pl-panel">
              <b>{name}</b>
              {line}
            </li>
          ))}
        </ul>
      )}
      <Field label={players}>
        {counts.length > 1 && (
          <Chips numeric options={counts} current={lineUp.count.value} set={(count) => (lineUp.count.value = count)} />
        )}
        <NameFields
          names={lineUp.typed}
          rename={(seat, name) => lineUp.rename(seat, name)}
          placeholder={placeholder ?? ((seat) => lineUp.defaultName(seat))}
          maxLength={nameLength}
          badge={swatch}
          beside={beside}
        />
      </Field>
      {children}
      <div class="pl-actions">
        {!frame.online && <SheetButton label={start} onClick={() => frame.start()} />}
        {hint && <span class="pl-hint">{hint}</span>}
      </div>
    </Sheet>
  );
}

interface EndProps extends ScreenProps {
  winner: string;
  /** Sets the title smaller. */
  long?: boolean;
  colour?: string;
  line?: string;
  /** Best first. `place` stands in for "1st", "2nd" and so on. */
  rows: readonly (ResultRow & { seat: number; place?: string })[];
  /** Nobody won: no row stands out. */
  draw?: boolean;
  /** Over the rows' figures. */
  legend?: string;
  /** Stands beside the sheet, or under it on a narrow screen. */
  aside?: ComponentChildren;
  rematch: string;
  newGame: string;
}

/** Drawn while the frame's `screen` is over: its `state` may be so while the last shot still shows. */
export function EndScreen({ page, winner, colour, line, rows, swatch, rematch, newGame, ...more }: EndProps) {
  const { draw, legend, long = winner.length > LONG_NAME, ...sheet } = more;
  const { frame } = page;
  const { endDart } = frame.page;
  const letters = Math.max(...winner.split(' ').map((word) => word.length));
  const title = (
    <span class={classes('pg-winner', long && 'long')} style={{ color: colour, '--letters': letters }}>
      {winner}
    </span>
  );
  return (
    <Sheet center {...sheet} title={title} lede={line}>
      {legend && <p class="pl-label pg-legend">{legend}</p>}
      <Results
        rows={rows}
        draw={draw}
        badge={({ placed, place = ordinal(placed), seat }) => (
          <>
            <span class="pg-place">{place}</span>
            {swatch(seat)}
          </>
        )}
      />
      <div class="pl-actions">
        <GoOnButton
          label={rematch}
          note={frame.online || endDart !== 'ignored' ? 'Throw the bull' : undefined}
          onClick={() => frame.start()}
        />
        {!frame.online && (
          <SheetButton
            ghost
            label={newGame}
            note={endDart === 'bull-or-miss' ? 'Throw a miss' : undefined}
            onClick={() => frame.backToSetup()}
          />
        )}
      </div>
    </Sheet>
  );
}
