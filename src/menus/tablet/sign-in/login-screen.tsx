/*
 * Draws the email sign-in, first the address and then the code, from the form signal in email.ts.
 * Input goes back through typeIn and typeCode, which also make answers to earlier input count for
 * nothing, and submitting calls sendCode or verifyCode according to the step. When email.ts needs
 * a particular field filled, it emits the field's name and this screen moves the focus there.
 * Leaving goes through gate.ts, or through link.ts for the phone.
 */
import './sign-in.css';
import { ArrowLeft, ArrowRight, ChartLine, Smartphone, Trophy, UsersRound } from 'lucide';
import { useEffect } from 'preact/hooks';
import { hasService } from '../../../common/api';
import { NO_SERVICE } from '../../../service/failure';
import { classes } from '../../../ui/classes';
import { Dartboard } from '../../../ui/dartboard';
import { Icon } from '../../../ui/icon';
import { Wordmark } from '../../../ui/wordmark';
import { NAME_LENGTH } from '../../players/seats';
import { PrivacyLink, Segments } from '../parts';
import {
  backToEmail,
  editForm,
  fieldWanted,
  form,
  keyboardUp,
  sendCode,
  skipSignIn,
  typeCode,
  typeIn,
  verifyCode,
} from './email';
import { deferred, leaveSignIn } from './gate';
import { signInByPhone } from './link';

/** Long enough for a field that is about to appear to have been drawn. */
const FOCUS_MS = 60;
/**
 * The button's id and the target that the last field of each step names in data-go; the two must
 * stay the same.
 */
const SUBMIT_ID = 'auth-go';

/**
 * The first entries are the values of the form's mode, so a chosen segment can be stored as it is.
 */
const MODES = [
  ['up', 'Sign up'],
  ['in', 'Log in'],
] as const;

const PERKS = [
  [ChartLine, 'Your average, game by game'],
  [Trophy, 'Levels, wins and 180s'],
  [UsersRound, 'Friends join with one scan'],
] as const;

/**
 * Takes the part of the id after "auth-": "code" finds auth-code. The wait is needed because
 * sendCode emits right after changing the mode or step, when the field may not be in the page yet.
 * A field that is still missing after it is passed over.
 */
function focusField(field: string): void {
  setTimeout(() => document.getElementById(`auth-${field}`)?.focus(), FOCUS_MS);
}

/**
 * The step is looked at before the mode, since the code step reads the same for signing up and
 * logging in.
 */
function headings(): [kicker: string, title: string, line: string] {
  const { step, mode, email } = form.value;
  if (step === 'code') {
    const line = `We sent a 6-digit code to ${email}. It can take a minute, so check spam too.`;
    return ['ONE LAST STEP', 'Check your email', line];
  }
  // A waiting action means that sign-in stepped in before a game, and the kicker says so.
  const kicker = deferred.value ? 'FREE ACCOUNT · TO PLAY' : 'FREE ACCOUNT';
  return mode === 'in'
    ? [kicker, 'Welcome back', 'Enter your email and we’ll send you a 6-digit code.']
    : [kicker, 'Create your account', 'Free, and it saves your averages, wins and badges.'];
}

/**
 * Typing goes through typeIn rather than editForm: it raises the count that sendCode compares
 * after each wait, so an answer about the old address is dropped, and it clears busy so that the
 * new one can be sent.
 */
function EmailFields() {
  const { mode, email, name } = form.value;
  const signingUp = mode === 'up';
  function onEmailKey(event: KeyboardEvent): void {
    // While signing up, Enter in the email field moves on to the name, and preventDefault keeps
    // the form from being submitted without it. While logging in there is no name field, so Enter
    // is left to submit.
    if (event.key !== 'Enter' || !signingUp) return;
    event.preventDefault();
    focusField('name');
  }
  return (
    <>
      <label class="m-field">
        <span>Email</span>
        <input
          type="email"
          value={email}
          placeholder="you@example.com"
          autocomplete="email"
          autocapitalize="off"
          autocorrect="off"
          spellcheck={false}
          enterkeyhint={signingUp ? 'next' : 'send'}
          data-go={signingUp ? 'auth-name' : SUBMIT_ID}
          onInput={(event) => typeIn({ email: event.currentTarget.value, error: '' })}
          onKeyDown={onEmailKey}
        />
      </label>
      {signingUp && (
        <label class="m-field">
          <span>Your name</span>
          <input
            id="auth-name"
            value={name}
            maxLength={NAME_LENGTH}
            placeholder="Scoreboard name"
            autocomplete="nickname"
            autocapitalize="words"
            enterkeyhint="send"
            data-go={SUBMIT_ID}
            onInput={(event) => typeIn({ name: event.currentTarget.value })}
          />
        </label>
      )}
    </>
  );
}

/** It has no length limit of its own, which would cut a pasted "123 456" short. */
function CodeField() {
  // The raw text goes to typeCode, which keeps the digits only, so "123 456" is stored as 123456.
  // A complete code is then verified shortly after without a press of the button.
  return (
    <label class="m-field code">
      <span>6-digit code</span>
      <input
        id="auth-code"
        value={form.value.code}
        placeholder="000000"
        inputmode="numeric"
        autocomplete="one-time-code"
        enterkeyhint="go"
        data-go={SUBMIT_ID}
        onInput={(event) => typeCode(event.currentTarget.value)}
      />
    </label>
  );
}

function Footer() {
  // Going back keeps the email and name and clears the code. Sending anew uses the stored address,
  // and the old code stays in the field until the new one has been sent.
  if (form.value.step === 'code') {
    return (
      <footer>
        <button type="button" onClick={backToEmail}>
          Use a different email
        </button>
        <button type="button" onClick={sendCode}>
          Send a new code
        </button>
      </footer>
    );
  }
  return (
    <footer>
      {hasService() && (
        <button type="button" onClick={signInByPhone}>
          <Icon of={Smartphone} />
          Use your phone instead
        </button>
      )}
      <span>
        No password needed. <PrivacyLink />
      </span>
    </footer>
  );
}

function Showpiece() {
  return (
    <aside class="m-login-art">
      {/* WebKit would cut off the glow of the drawing itself. */}
      <div class="m-login-board">
        <Dartboard />
      </div>
      <ul>
        {PERKS.map(([icon, text]) => (
          <li key={text}>
            <Icon of={icon} />
            {text}
          </li>
        ))}
      </ul>
    </aside>
  );
}

export function LoginScreen() {
  // Subscribes once, when the screen appears; what on() returns serves as the clean-up when it
  // goes.
  useEffect(() => fieldWanted.on(focusField), []);
  const { step, mode, error, busy } = form.value;
  const [kicker, title, line] = headings();
  const atCode = step === 'code';
  // Without a service the explanation gives way to NO_SERVICE, and the ghost style moves from the
  // guest button to the submit button, so that playing as a guest stands out.
  const offered = hasService();
  function submit(event: Event): void {
    // Keeps the browser from sending the form itself, which would load the page anew. A second
    // submit while one is under way does no harm, as both functions return when busy, and
    // verifyCode also cancels the automatic try that the last digit started.
    event.preventDefault();
    void (atCode ? verifyCode() : sendCode());
  }
  // The Sign up and Log in segments use editForm, not typeIn, so switching doesn't discard a
  // request under way; sendCode sets the mode itself once it knows whether the address has an
  // account.
  return (
    <section class={classes('m-login', keyboardUp.value && 'tight')} data-own-taps>
      <Showpiece />
      <div class="m-login-side q-scroll">
        <header>
          <button type="button" data-close onClick={leaveSignIn}>
            <Icon of={ArrowLeft} />
            Back to games
          </button>
          <Wordmark />
        </header>
        <form noValidate onSubmit={submit}>
          <p class="q-label">{kicker}</p>
          <h1>{title}</h1>
          <p class="m-login-line">{offered ? line : NO_SERVICE}</p>
          {!atCode && <Segments options={MODES} current={mode} set={(next) => editForm({ mode: next, error: '' })} />}
          <div class="m-login-fields">
            {atCode ? <CodeField /> : <EmailFields />}
            <button id={SUBMIT_ID} type="submit" class={classes('pl-btn', !offered && 'ghost', busy && 'm-faded')}>
              {busy ? 'Please wait…' : atCode ? 'Log in' : 'Send my code'}
            </button>
          </div>
          {error && <p role="alert">{error}</p>}
          <button
            type="button"
            class={classes('pl-btn m-login-guest', offered && 'ghost')}
            data-main
            onClick={skipSignIn}
          >
            Keep playing as guest
            <Icon of={ArrowRight} />
          </button>
          <Footer />
        </form>
      </div>
    </section>
  );
}
