/*
 * Covers the app with an update screen while the installed build falls short of the site's
 * minimum. A check fetches this platform's rule, compares the build with it and stores the outcome
 * in one signal. The screen is mounted once and draws from that signal, so it comes and goes
 * without further calls. Checks run at the start and whenever the page becomes visible again.
 */
import './gate.css';
import { signal } from '@preact/signals';
import { recordOf } from '../common/fields';
import { coversGame } from '../host/covers';
import { buildInfo } from '../native/build-info';
import { liveUpdateFacility } from '../native/live-update';
import { platform } from '../native/platform';
import { mount } from '../ui/mount';
import { Wordmark } from '../ui/wordmark';
import { androidIsStale, iosIsStale, parseRule, type Rule } from './minimum';
import { siteFile } from './site-file';

/** The rule that this app falls short of. */
const heldBy = coversGame(signal<Rule | null>(null));

/**
 * On iOS an unread build answers null, which leaves the gate as it was. Elsewhere an unread
 * version is compared as '0'.
 */
async function isStale(rule: Rule): Promise<boolean | null> {
  const unknown = () => undefined;
  if (platform() === 'ios') return iosIsStale(rule, (await buildInfo()?.get().catch(unknown)) ?? {});
  const builtIn = await liveUpdateFacility()?.builtInVersion().catch(unknown);
  return androidIsStale(rule, builtIn?.version ?? '0');
}

/** A check that learns nothing changes nothing: being offline neither holds the app nor lets it go. */
async function check(): Promise<void> {
  const file = recordOf(await siteFile('/app-min.json').catch(() => null));
  const rule = parseRule(platform() === 'ios' ? file.ios : file.android);
  const stale = rule && (await isStale(rule));
  if (stale !== null) heldBy.value = stale ? rule : null;
}

function UpdateScreen() {
  const rule = heldBy.value;
  if (!rule) return null;
  return (
    <div id="qupdate" role="alertdialog" aria-modal="true" aria-label={rule.title}>
      <Wordmark />
      <h1>{rule.title}</h1>
      <p>{rule.message}</p>
      <a class="pl-btn" href={rule.url} target="_blank" rel="noreferrer">
        {rule.button}
      </a>
      {rule.help && <small>{rule.help}</small>}
    </div>
  );
}

export function startGate(): void {
  mount(<UpdateScreen />);
  void check();
  document.addEventListener('visibilitychange', () => document.hidden || void check());
}
