/*
 * Draws the screens from the welcome to the typing of the code, over the one form that `flow`
 * holds. Fields write each change into it through `edit`, buttons call the steps of `flow`, and
 * those decide what is sent and which screen comes next. As the form is shared, an address typed
 * on one screen is there on the next, and `busy` and `error` show on whichever form is open.
 * Digits from the keys and from a keyboard meet in typeCode, which starts the check itself once
 * the code is full.
 */
import './sign-in.css';
import { ArrowRight, Delete, Mail } from 'lucide';
import type { ComponentChildren } from 'preact';
import { useEffect, useReducer, useRef, useState } from 'preact/hooks';
import { hasService } from '../../../common/api';
import { range } from '../../../common/numbers';
import { twoDigits } from '../../../common/wording';
import { GAMES } from '../../../host/game-table';
import { NO_SERVICE } from '../../../service/failure';
import { CODE_DIGITS } from '../../../service/sign-in';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { Wordmark } from '../../../ui/wordmark';
import { NAME_LENGTH } from '../../players/seats';
import { Row } from '../../settings/device-rows';
import { BackButton } from '../parts';
import * as flow from './flow';

const { form, edit } = flow;
/**
 * Each has to be a key of GAMES, where the picture of its card is looked up. The order here is the
 * order of the tiles.
 */
const MOSAIC = ['derby', 'captain', 'balloon', 'shanghai', 'duck', 'golf', 'lava', 'cricket'];
/**
 * Two ticks to the second keep the number shown within about half a second of the clock.
 */
const COUNTDOWN_TICK_MS = 500;

/**
 * Without a service the button for e-mail is missing, and playing as a guest takes over the look
 * of the main button.
 */
export function WelcomeScreen() {
  return (
    <section class="p-welcome">
      <div class="p-mosaic" aria-hidden="true">
        {MOSAIC.map((key) => (
          <i key={key} style={{ backgroundImage: `url("${GAMES.get(key)?.card}")` }} />
        ))}
      </div>
      <Wordmark />
      <p>3D darts games, proper 501 and your stats. Every dart scored by your board.</p>
      {hasService() && (
        <button type="button" class="pl-btn" onClick={flow.toSignUp}>
          <Icon of={Mail} />
          Continue with email
        </button>
      )}
      <button type="button" class={hasService() ? 'p-quiet' : 'pl-btn'} onClick={flow.playAsGuest}>
        Play as a guest
      </button>
    </section>
  );
}

interface FormProps {
  title: string;
  line: ComponentChildren;
  /**
   * Nothing waits for it, so the asynchronous steps of `flow` fit; they report back through `busy`
   * and `error` in the form.
   */
  submit(): void;
  button: string;
  busyButton: string;
  /** Below the button. */
  after?: ComponentChildren;
  children: ComponentChildren;
}

/**
 * The frame around the fields of the three forms. The button changes its look and words while busy
 * but can still be pressed; the steps in `flow` ignore that press. `noValidate` keeps the
 * browser's own messages away, so a bad address is reported in the error line.
 */
function FormScreen({ title, line, submit, button, busyButton, after, children }: FormProps) {
  const { busy, error } = form.value;
  return (
    <form
      class="p-scroll p-form"
      noValidate
      onSubmit={(event) => {
        // Otherwise the browser would submit the form itself and load the page anew, losing what
        // was typed.
        event.preventDefault();
        submit();
      }}
    >
      <BackButton />
      <h1>{title}</h1>
      <p>{hasService() ? line : NO_SERVICE}</p>
      {children}
      {error && (
        <p class="p-error" role="alert">
          {error}
        </p>
      )}
      <button type="submit" id="p-submit" class={classes('pl-btn', busy && 'busy')}>
        {busy ? busyButton : button}
      </button>
      {after}
    </form>
  );
}

/**
 * Typing clears the error, which spoke of the former text. Capitals, correction and spelling are
 * off because a keyboard's help would alter an address.
 */
const EmailField = () => (
  <label class="p-field">
    <span>Email</span>
    <input
      type="email"
      value={form.value.email}
      placeholder="you@example.com"
      autocomplete="email"
      autocapitalize="off"
      autocorrect="off"
      spellcheck={false}
      enterkeyhint="send"
      data-go="p-submit"
      onInput={({ currentTarget }) => edit({ email: currentTarget.value, error: '' })}
    />
  </label>
);

/**
 * Has the same limit as the names typed for guests in the line-up.
 */
const NameField = () => (
  <label class="p-field">
    <span>Name</span>
    <input
      value={form.value.name}
      placeholder="Your name"
      maxLength={NAME_LENGTH}
      autocomplete="nickname"
      autocapitalize="words"
      enterkeyhint="next"
      data-go="p-submit"
      onInput={({ currentTarget }) => edit({ name: currentTarget.value, error: '' })}
    />
  </label>
);

/**
 * Leaves signing in altogether: playAsGuest notes that the welcome was seen, so the next start can
 * open at home.
 */
const GuestWay = () => (
  <>
    <p class="p-or">OR</p>
    <button type="button" class="pl-btn ghost" data-main onClick={flow.playAsGuest}>
      Play as a guest
      <Icon of={ArrowRight} />
    </button>
  </>
);

/**
 * Serves new and known players alike: submitEmail sends a known address its code at once and leads
 * a new one to the name.
 */
export const EmailScreen = () => (
  <FormScreen
    title="What’s your email?"
    line="Signing in or new to PLIX, start here. No password: we email you a 6-digit code."
    submit={flow.submitEmail}
    button="Continue"
    busyButton="One moment…"
    after={<GuestWay />}
  >
    <EmailField />
  </FormScreen>
);

/**
 * The line below the title follows the form, naming the address once there is one. The two
 * switches change only the form: `news18` goes out with the request for a code, while `adult` is
 * stored on the phone after the code has been accepted.
 */
export function SignUpScreen() {
  const { email, adult, news18 } = form.value;
  return (
    <FormScreen
      title="Create your account"
      line={
        email
          ? `New to PLIX: welcome! Just your name for ${email} and we’ll email your code.`
          : 'Your stats, levels and leagues follow you to any board. No password: we email you a 6-digit code.'
      }
      submit={flow.sendCode}
      button="Email me a code"
      busyButton="Sending…"
      after={
        <p class="p-other">
          Already have an account?{' '}
          <button type="button" onClick={flow.toLogIn}>
            Sign in
          </button>
        </p>
      }
    >
      <NameField />
      <EmailField />
      <div class="p-card">
        <Row title="I’m 18 or over" line="Needed for league play" on={adult} press={() => edit({ adult: !adult })} />
        <Row
          title="Send me new games and offers"
          line="You can turn this off any time"
          on={news18}
          press={() => edit({ news18: !news18 })}
        />
      </div>
    </FormScreen>
  );
}

/**
 * There is no field for a name, because sendCode asks for none in the mode that toLogIn sets.
 */
export const LogInScreen = () => (
  <FormScreen
    title="Welcome back"
    line="Enter your email and we’ll send a 6-digit code. No password to remember."
    submit={flow.sendCode}
    button="Email me a code"
    busyButton="Sending…"
    after={
      <>
        <p class="p-other">
          New to PLIX?{' '}
          <button type="button" onClick={flow.toSignUp}>
            Create an account
          </button>
        </p>
        <GuestWay />
      </>
    }
  >
    <EmailField />
  </FormScreen>
);

/**
 * Works out the wait from `resendAt` at each drawing instead of counting down, so late or skipped
 * ticks cannot put it wrong.
 */
function Resend() {
  // The count is not read anywhere; raising it is only a way to have the component drawn again.
  const [, redraw] = useReducer<number, void>((count) => count + 1, 0);
  // One interval lasts as long as the component does, and is cleared with it so that it does not
  // tick on afterwards.
  useEffect(() => {
    const ticking = setInterval(redraw, COUNTDOWN_TICK_MS);
    return () => clearInterval(ticking);
  }, []);
  // Rounded up, so the button waits for the full time: 29,400 ms left show as 0:30 and 400 ms as
  // 0:01. At zero or below the button appears.
  const seconds = Math.ceil((form.value.resendAt - Date.now()) / 1000);
  return (
    <p class="p-other">
      Didn’t get it?{' '}
      {seconds > 0 ? (
        `Resend in 0:${twoDigits(seconds)}`
      ) : (
        <button type="button" onClick={flow.sendCode}>
          Send a new code
        </button>
      )}
    </p>
  );
}

/**
 * Unseen: it takes what a keyboard types. The system offers the e-mail's code on its own keyboard, which would cover
 * the keys here, so that comes only with a tap on the boxes.
 */
function CodeInput() {
  const field = useRef<HTMLInputElement>(null);
  const [tapped, setTapped] = useState(false);
  // Takes the focus once, when the screen opens, so a keyboard can type without a click.
  // `preventScroll` keeps the page from jumping to the field.
  useEffect(() => field.current?.focus({ preventScroll: true }), []);
  return (
    <input
      ref={field}
      class="p-code-input"
      aria-label="Code"
      data-main
      inputMode={tapped ? 'numeric' : 'none'}
      autocomplete="one-time-code"
      onClick={() => setTapped(true)}
      onInput={({ currentTarget }) => {
        // Only what is new may be passed on, which is why the field is emptied right after. If it
        // kept its text, typing 1 and then 2 would pass '1' and '12' and make the code '112'.
        flow.typeCode(currentTarget.value);
        // An empty field has nothing to delete and so gives no input event for Backspace; the key
        // is caught below instead.
        currentTarget.value = '';
      }}
      onKeyDown={(event) => event.key === 'Backspace' && flow.deleteDigit()}
    />
  );
}

/**
 * The boxes only mirror `code`. After '12' its length is 2, so the box with index 2, the third, is
 * marked as next; with a full code no box is.
 */
export function CodeScreen() {
  const { email, code, busy, error } = form.value;
  return (
    <section class="p-scroll p-form p-code">
      <BackButton />
      <h1>Check your email</h1>
      <p>
        We sent a 6-digit code to <b>{email}</b>. It lasts 10 minutes.
      </p>
      <div class={classes('p-digits', busy && 'busy')}>
        {range(0, CODE_DIGITS - 1).map((index) => (
          <span key={index} class={classes(index === code.length && 'next')}>
            {code[index]}
          </span>
        ))}
        <CodeInput />
      </div>
      {error && (
        <p class="p-error" role="alert">
          {error}
        </p>
      )}
      <Resend />
      <p class="p-other">
        <button type="button" onClick={flow.changeEmail}>
          Change email
        </button>
      </p>
      {/* The unseen field keeps the focus, for a keyboard. */}
      <div class="p-keys" onMouseDown={(event) => event.preventDefault()}>
        {range(1, 9).map((digit) => (
          <button key={digit} type="button" onClick={() => flow.typeCode(String(digit))}>
            {digit}
          </button>
        ))}
        <span />
        <button type="button" onClick={() => flow.typeCode('0')}>
          0
        </button>
        <button type="button" aria-label="Delete" onClick={flow.deleteDigit}>
          <Icon of={Delete} />
        </button>
      </div>
    </section>
  );
}
