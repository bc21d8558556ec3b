/*
 * Draws the page for signing in by phone from a single signal, which the polling in link.ts fills
 * and renews. Nothing is asked or checked here; the buttons merely lead to the email form or on as
 * a guest.
 */
import './sign-in.css';
import { show } from '../navigation';
import { CodeTile, joinAddress } from '../phone-code';
import { playAsGuest } from './gate';
import { link } from './link';

export function LinkScreen() {
  // Three states matter. Null means no code has been fetched yet: dashes and "Waiting for your
  // phone…". An object with an empty code means the fetch failed: dashes and "No internet, trying
  // again…". With a code, the code itself is shown.
  const opened = link.value;
  return (
    <section class="m-page m-link q-scroll">
      <div class="m-link-code">
        <CodeTile opened={opened} offline="TRYING AGAIN…" />
        <p>{opened?.code || '— — —'}</p>
      </div>
      <div class="m-link-steps">
        <p class="q-label">SAVE YOUR STATS</p>
        <h1>Sign in with your phone</h1>
        <ol>
          <li>
            <span>
              Scan the code with your phone’s camera, or open <b>{joinAddress(opened)}</b> and type the code.
            </span>
          </li>
          <li>Sign up or sign in with your email. We send you a 6-digit code.</li>
          <li>Tap “Sign in on the tablet”. This screen signs in by itself.</li>
        </ol>
        <p class="m-link-status" role="status">
          {opened && !opened.code ? 'No internet, trying again…' : 'Waiting for your phone…'}
        </p>
        <div class="m-link-actions">
          <button type="button" class="pl-btn ghost" onClick={() => show('login')}>
            Use email on this tablet
          </button>
          <button type="button" class="pl-btn" data-main onClick={playAsGuest}>
            Keep playing as guest
          </button>
        </div>
      </div>
    </section>
  );
}
