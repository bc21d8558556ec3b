/*
 * Lets a player choose or change their username, and allows saving only once the service has found
 * the name free. Each edit is tidied and handed to a checker, which waits for a pause, asks the
 * service and reports a status to the sheet. That status is both the line under the field and the
 * condition for the Save button. After a save the sheet hides itself first and then calls back
 * whoever opened it.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import { errorMessage } from '../../common/guard';
import { Timer } from '../../common/time';
import { toast } from '../../host/toast';
import { ownProfile, saveUsername, whyTaken } from '../../service/online-profile';
import { classes } from '../../ui/classes';
import { Layer } from './layer';
import { hideSheet } from './sheet';

/**
 * The message in NameCheck spells this number out, so the two must change together.
 */
const LEAST = 3;
const MOST = 20;
const CHECK_MS = 350;
const FOCUS_MS = 200;

const tidy = (typed: string): string => typed.trim().replace(/^@+/, '').toLowerCase();

/**
 * The tone is also a CSS class, and 'good' is the one that unlocks saving.
 */
type Status = { tone: 'none' | 'wait' | 'good' | 'bad'; text: string };
const NOTHING: Status = { tone: 'none', text: '' };
const bad = (text: string): Status => ({ tone: 'bad', text });

/** Checks the name once typing pauses. Only the answer for the newest text counts. */
class NameCheck {
  #newest = '';
  readonly #timer = new Timer();

  constructor(private readonly show: (status: Status) => void) {}

  change(name: string, waitMs = CHECK_MS): void {
    // Set before anything else, so that an answer still on its way for an older text no longer
    // matches, even when the new text is too short to ask about.
    this.#newest = name;
    this.#timer.cancel();
    if (name.length < LEAST) {
      this.show(name ? bad('At least 3 characters') : NOTHING);
      return;
    }
    this.show({ tone: 'wait', text: 'Checking…' });
    this.#timer.start(waitMs, () => void this.#ask(name));
  }

  stop(): void {
    // Names that are asked about have at least three characters, so none equals the empty string
    // and a late answer can't reach a sheet that is gone.
    this.#newest = '';
    this.#timer.cancel();
  }

  async #ask(name: string): Promise<void> {
    const answer = await whyTaken(name).then(
      (reason) => (reason === null ? { tone: 'good' as const, text: `@${name} is yours if you want it` } : bad(reason)),
      (error) => bad(errorMessage(error)),
    );
    // Compares texts, not turns: after "bob", "bobby" and "bob" again, the first answer for "bob"
    // still holds.
    if (name === this.#newest) this.show(answer);
  }
}

export function UsernameSheet({ saved }: { saved(username: string): void }) {
  const current = ownProfile()?.username ?? '';
  const [status, setStatus] = useState(NOTHING);
  const [saving, setSaving] = useState(false);
  // The initialiser runs once, so one checker with its timer lasts as long as the sheet.
  const [check] = useState(() => new NameCheck(setStatus));
  const field = useRef<HTMLInputElement>(null);
  const canSave = status.tone === 'good' && !saving;

  useEffect(() => {
    // A name that is already there is checked without the typing pause.
    if (current) check.change(current, 0);
    const focus = setTimeout(() => field.current?.focus(), FOCUS_MS);
    return () => {
      clearTimeout(focus);
      check.stop();
    };
  }, []);

  function typed(input: HTMLInputElement, composing: boolean): void {
    const name = tidy(input.value);
    // Rewriting the text while a keyboard still composes the word would double its letters.
    if (!composing && name !== input.value) {
      const caret = Math.max(0, (input.selectionStart ?? name.length) - (input.value.length - name.length));
      input.value = name;
      input.setSelectionRange(caret, caret);
    }
    check.change(name);
  }

  async function save(): Promise<void> {
    if (!canSave) return;
    setSaving(true);
    try {
      const username = await saveUsername(tidy(field.current?.value ?? ''));
      toast(`You’re @${username}`);
      // Hiding must come before the callback, which may open a sheet of its own, as the one from
      // the play sheet does. The other way round, that sheet would vanish at once.
      hideSheet();
      saved(username);
    } catch (error) {
      setStatus(bad(errorMessage(error)));
      // Needed only after a failure, where the sheet stays open for another try.
      setSaving(false);
    }
  }

  return (
    <Layer id="onl-sheet" title={current ? 'Change your @username' : 'Pick your @username'} close={hideSheet}>
      <p class="onl-text">
        {current ? `You’re @${current}. ` : 'To play online you need a username. '}
        It’s how friends find you, so nobody else can have it. Letters, numbers, _ and . only.
      </p>
      <form
        onSubmit={(event) => {
          event.preventDefault();
          void save();
        }}
      >
        <label class="onl-field">
          <span>@</span>
          <input
            ref={field}
            defaultValue={current}
            maxLength={MOST}
            placeholder="yourname"
            aria-label="Username"
            autocomplete="off"
            autocapitalize="none"
            autocorrect="off"
            spellcheck={false}
            enterkeyhint="done"
            onInput={(event) => typed(event.currentTarget, event.isComposing)}
            onCompositionEnd={(event) => typed(event.currentTarget, false)}
          />
        </label>
        <p class={classes('onl-status', status.tone)} role="status">
          {status.text}
        </p>
        <button type="submit" class="pl-btn onl-wide" disabled={!canSave}>
          {saving ? 'Saving…' : 'Save'}
        </button>
      </form>
    </Layer>
  );
}
