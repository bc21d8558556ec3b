import type { ComponentChildren } from 'preact';
import { range } from '../../../common/numbers';
import { ordinal } from '../../../common/wording';
import { Chips } from '../../../ui/chips';
import { classes } from '../../../ui/classes';
import { Field, NameFields, type ResultRow, Results, Sheet, SheetButton } from '../../../ui/sheet';
import type { Page } from '.';

const LONG_NAME = 9;

interface ScreenProps {
  page: Page;
  kicker: string;
  /** A seat's colour, as a small mark. */
  swatch(seat: number): ComponentChildren;
}

interface SetupProps extends ScreenProps {
  title: ComponentChildren;
  lede?: string;
  rules?: readonly (readonly [title: string, line: string])[];
  start: string;
  hint?: string;
  /** The game's own options. */
  children?: ComponentChildren;
}

export function SetupScreen({ page, kicker, title, lede, rules, swatch, start, hint, children }: SetupProps) {
  const { frame, offline } = page;
  const { lineUp } = frame;
  const { seats, nameLength } = frame.page;
  const counts = range(seats.least, seats.most).map((count) => [count, String(count)] as const);
  return (
    <Sheet kicker={kicker} title={title} lede={lede}>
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
      <Field label="Players">
        {counts.length > 1 && (
          <Chips numeric options={counts} current={lineUp.count.value} set={(count) => (lineUp.count.value = count)} />
        )}
        <NameFields
          names={lineUp.typed}
          rename={(seat, name) => lineUp.rename(seat, name)}
          placeholder={(seat) => lineUp.defaultName(seat)}
          maxLength={nameLength}
          badge={swatch}
        />
      </Field>
      {children}
      <div class="pl-actions">
        <SheetButton label={start} onClick={offline(() => frame.start())} />
        {hint && <span class="pl-hint">{hint}</span>}
      </div>
    </Sheet>
  );
}

interface EndProps extends ScreenProps {
  winner: string;
  colour?: string;
  line: string;
  /** Best first. */
  rows: readonly (ResultRow & { seat: number })[];
  rematch: string;
  newGame: string;
}

export function EndScreen({ page, kicker, winner, colour, line, rows, swatch, rematch, newGame }: EndProps) {
  const { frame, offline } = page;
  const { endDart } = frame.page;
  const title = (
    <span class={classes('pg-winner', winner.length > LONG_NAME && 'long')} style={{ color: colour }}>
      {winner}
    </span>
  );
  return (
    <Sheet center kicker={kicker} title={title} lede={line}>
      <Results
        rows={rows}
        badge={({ placed, seat }) => (
          <>
            <span class="pg-place">{ordinal(placed)}</span>
            {swatch(seat)}
          </>
        )}
      />
      <div class="pl-actions">
        <SheetButton
          label={rematch}
          note={frame.online || endDart !== 'ignored' ? 'Throw the bull' : undefined}
          onClick={offline(() => frame.start())}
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
