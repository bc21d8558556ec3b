/*
 * Turns the page into one running drill. Darts from the host go into the session, and the
 * session's events and signals drive the banners, sounds, sheets and messages back to the host.
 * The listeners are attached before the first render, so nothing thrown after that is missed.
 */
import { render } from 'preact';
import { urlParam } from '../../common/device';
import { recordOf } from '../../common/fields';
import { storage } from '../../common/storage';
import type { Hit } from '../../contract/dart';
import { acceptDarts, inApp, postToHost } from '../bridge';
import { playSound } from '../sound/synth';
import { ACCENTS, CATALOGUE } from './catalogue';
import { bannersOf, NEW_BEST, soundOf } from './effects';
import { closePage, openHub, sound } from './host';
import { bestReading, type DrillKey, type DrillState } from './rules';
import { clearBanners, raiseBanner } from './screen/banners';
import { DrillScreen } from './screen/drill-screen';
import { sheet } from './screen/sheets';
import { createSession } from './session';
import { viewOf } from './views';

const TICK_MS = 250;

/**
 * A field that is missing or not a number becomes 0, because `|| 0` also replaces NaN.
 */
function parseDart(input: unknown): Hit {
  const { segment, multiplier } = recordOf(input);
  return { segment: Number(segment) || 0, multiplier: Number(multiplier) || 0 };
}

function announceGo(state: DrillState): void {
  clearBanners();
  if (state.game === 'leveltest' && !state.counts) raiseBanner(['PRACTICE GO', 'Your counted test this week is done']);
}

function playEvents(state: DrillState): void {
  if (!sound.value) return;
  bannersOf(state).forEach(raiseBanner);
  const tones = soundOf(state.events);
  if (tones.length) playSound(tones);
}

/** Runs one drill as the whole page. */
export function runDrill(key: DrillKey): void {
  const session = createSession(key, postToHost, storage);
  const fromHub = urlParam('from') === 'hub';
  const leave = () => {
    session.leave();
    if (fromHub) openHub();
    else closePage();
  };
  // The host is asked to show practice only inside the app and when the hub was not the way in.
  const toPractice = () => {
    session.leave();
    if (fromHub || !inApp) openHub();
    else postToHost({ type: 'plix:goto', to: 'practice' });
  };

  session.restarted.on(announceGo);
  session.stepped.on(playEvents);
  session.undone.on(clearBanners);
  // A signal's `subscribe` also calls back at once, so the host learns the starting state before
  // any dart.
  session.missing.subscribe((darts) => postToHost({ type: 'plix:keys', on: darts > 0 }));
  session.recorded.subscribe((recorded) => {
    if (!recorded) return;
    // An open sheet would cover the end screen.
    sheet.value = null;
    if (recorded.entry.pb && sound.peek()) playSound(NEW_BEST);
  });
  acceptDarts((input) => session.dart(parseDart(input)));
  window.plixUndo = session.undo;
  window.plixBest = (readings) => bestReading(session.state.value, readings);
  Object.assign(window, { plixPracticeDebug: { state: () => session.state.value } });
  // The app can take the frame away without asking, as on a remote's Back.
  window.addEventListener('pagehide', session.recordIfEnded);
  // Bull Run can end on time alone, with no dart to trigger it, so it is checked four times a
  // second.
  if (key === 'bullrun') setInterval(session.tick, TICK_MS);

  document.documentElement.style.setProperty('--pl-accent-rgb', ACCENTS[CATALOGUE[key].accent]);
  if (viewOf(key).opensWithSetup) sheet.value = 'setup';
  // The first go is announced here, as `announceGo` is otherwise tied to restarts.
  announceGo(session.state.value);
  render(<DrillScreen session={session} leave={leave} toPractice={toPractice} />, document.body);
}
