/*
 * Holds the drill's sheets: the menu, the setup, the rules and the question before leaving. The
 * shared `sheet` signal names the open one, and `Sheets` draws it, so opening, swapping and
 * closing are all a matter of setting that signal. `Settings` serves both the menu and the setup,
 * and passes choices on to the session.
 */
import './sheets.css';
import { signal } from '@preact/signals';
import { CircleHelp, Hand, type IconNode, RotateCcw, Volume2 } from 'lucide';
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { Field, SheetButton } from '../../../ui/sheet';
import { CATALOGUE } from '../catalogue';
import { chooseHand, handOnly, scoresByHand, setSound, sound } from '../host';
import type { Session } from '../session';
import type { DrillSettings } from '../settings';
import { viewOf } from '../views';

/**
 * One value for the whole page, so two sheets cannot be open together; null means none.
 */
export const sheet = signal<'menu' | 'setup' | 'how' | 'leave' | null>(null);

function closeSheet(): void {
  sheet.value = null;
}

/**
 * Opens itself as a modal when mounted, and is closed by being removed from the page once the
 * signal changes.
 */
function Dialog({ title, look, children }: { title: string; look: string; children: ComponentChildren }) {
  const dialog = useRef<HTMLDialogElement>(null);
  // This runs once per mount and before the browser paints, so the dialog is not seen in its
  // closed state.
  useLayoutEffect(() => {
    dialog.current?.showModal();
    // Left to itself the browser would ring the first button, as if it had been picked.
    dialog.current?.focus();
  }, []);
  // Escape arrives as `cancel`, which must clear the signal too, or it would still name a dialog
  // the browser has closed. A click counts as outside when its target is the dialog element
  // itself, since clicks on the content have an inner element as target.
  return (
    <dialog
      ref={dialog}
      class={`drill-sheet ${look}`}
      aria-label={title}
      tabIndex={-1}
      data-close
      onCancel={closeSheet}
      onClick={({ target }) => target === dialog.current && closeSheet()}
    >
      <div>
        <h2>{title}</h2>
        {children}
      </div>
    </dialog>
  );
}

/**
 * `chosen` runs before each change. The menu uses it to close itself, while the setup leaves it
 * out and stays open for more choices until Start.
 */
function Settings({ session, chosen }: { session: Session; chosen?(): void }) {
  const settings = session.settings.value;
  // A choice may change several settings, and is lit only when all of them already hold. A change
  // of { t9Num: 25, t9Mode: 'all' } stays unlit while the mode is 'doubles'.
  const lit = (change: Partial<DrillSettings>) =>
    Object.entries(change).every(([name, value]) => Reflect.get(settings, name) === value);
  const choose = (change: Partial<DrillSettings>) => {
    chosen?.();
    session.choose(change);
  };
  // A view without settings gives no rows.
  const rows = viewOf(session.game).settings?.(settings) ?? [];
  return rows.map(({ label, choices, note }) => (
    <Field key={label} label={label}>
      <div class="pl-chips">
        {choices.map(([text, change]) => (
          <button
            key={text}
            type="button"
            class={classes('pl-chip', text.length <= 2 && 'num', lit(change) && 'on')}
            aria-pressed={lit(change)}
            onClick={() => choose(change)}
          >
            {text}
          </button>
        ))}
      </div>
      {note && <p class="pl-lede">{note}</p>}
    </Field>
  ));
}

interface MenuRowProps {
  icon: IconNode;
  text: string;
  /** With it, the row is a switch. */
  on?: boolean;
  disabled?: boolean;
  press(): void;
}

function MenuRow({ icon, text, on, disabled, press }: MenuRowProps) {
  // `on` must be compared with undefined: false is a switch that is off, and still needs its role
  // and state.
  const asSwitch = on === undefined ? {} : ({ role: 'switch', 'aria-checked': on } as const);
  return (
    <button type="button" class="drill-menu-row" disabled={disabled} onClick={press} {...asSwitch}>
      <Icon of={icon} />
      {text}
    </button>
  );
}

export function Sheets({ session, leave }: { session: Session; leave(): void }) {
  const { name, how } = CATALOGUE[session.game];
  // The sheet closes first, so the new go starts in plain view.
  const restart = () => {
    closeSheet();
    session.restart();
  };
  // The different `key` values matter when the menu is swapped for the rules: a new dialog is
  // mounted, so it is opened and focused afresh instead of being the old one with other content.
  switch (sheet.value) {
    case 'menu':
      return (
        <Dialog key="menu" title={name} look="side">
          <div class="drill-menu-rows">
            <MenuRow icon={RotateCcw} text="Restart" press={restart} />
            <MenuRow icon={CircleHelp} text="How to play" press={() => (sheet.value = 'how')} />
            <MenuRow icon={Volume2} text="Sound" on={sound.value} press={() => setSound(!sound.value)} />
            <MenuRow
              icon={Hand}
              text="Score by hand"
              on={scoresByHand.value}
              disabled={handOnly.value}
              press={() => chooseHand(!scoresByHand.value)}
            />
          </div>
          <Settings session={session} chosen={closeSheet} />
        </Dialog>
      );
    case 'setup':
      return (
        <Dialog key="setup" title={name} look="wide">
          <Settings session={session} />
          <SheetButton label="Start" onClick={closeSheet} />
        </Dialog>
      );
    case 'how':
      return (
        <Dialog key="how" title={name} look="wide">
          <p class="drill-how">{how}</p>
          <SheetButton label="Got it" onClick={closeSheet} />
        </Dialog>
      );
    // `data-main` marks Keep going, the answer that loses nothing.
    case 'leave':
      return (
        <Dialog key="leave" title={`Leave ${name}?`} look="question">
          <p class="pl-lede">This go won’t be saved.</p>
          <div class="drill-answers">
            <button type="button" class="pl-btn ghost" data-main onClick={closeSheet}>
              Keep going
            </button>
            <button type="button" class="pl-btn danger" onClick={leave}>
              Leave
            </button>
          </div>
        </Dialog>
      );
    default:
      return null;
  }
}
