/*
 * Runs the app as if inside its native shell: goNative supplies plugin handlers from the test
 * before openApp loads the page, and some of them note what the app asks for. Updates come from a
 * site that serveSite answers out of a plain object, so a test changes the site by changing that
 * object. Speech arrives as native events, and its effect is read from the running game.
 */
import { createHash } from 'node:crypto';
import type { Page } from '@playwright/test';
import type { Manifest } from '../src/native/live-update';
import { expect, GUEST, launchGame, openApp, test } from './kit';
import { ANY_ORIGIN, expectToast, openFix, stopClock } from './kit/app';
import { goNative, nativeEvent } from './kit/native';

const PLIX_SITE = 'https://site.test';
const VOICE_ON = { ...GUEST, 'plix-voice': '1' };

/** Serves the makers' site from `files`, as they are at each request. */
async function serveSite(page: Page, files: Record<string, unknown>): Promise<void> {
  await page.route(`${PLIX_SITE}/**`, (route) => {
    // A path without an entry, or with undefined, is aborted like a site out of reach. The headers
    // are needed because the site is another origin than the app.
    const json = files[new URL(route.request().url()).pathname];
    return json ? route.fulfill({ json, headers: ANY_ORIGIN }) : route.abort();
  });
}

test('a build below the minimum is held until a check finds it current', async ({ page }) => {
  // Versions are compared part by part: 10 is more than 9, so build 1.9 is below 1.10, though as
  // text or as a decimal it would come out above. The tags in the message must appear as
  // characters, not as markup.
  const rule = { url: 'https://store.test/plix', minVersion: '1.10', message: '<b>New</b> games' };
  const files: Record<string, unknown> = { '/app-min.json': { android: rule } };
  await serveSite(page, files);
  await goNative(page, 'android', { PlixLiveUpdate: { builtInVersion: () => ({ version: '1.9' }) } });
  await openApp(page, { globals: { PLIX_SITE } });
  const screen = page.getByRole('alertdialog', { name: 'Time to update' });
  await expect(screen).toContainText('<b>New</b> games');
  await expect(screen.getByRole('link', { name: 'Update now' })).toHaveAttribute('href', rule.url);
  await expect(page.locator('#qfs')).toHaveCount(0);
  expect(await page.evaluate(() => window.plixPaused?.())).toBe(true);

  const comeBack = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  // The next check fails, and a failed check must not release the screen. A launch does open a
  // game, but neither that nor Escape gets past the notice. A minimum of 1.9, equal to the build,
  // does.
  files['/app-min.json'] = undefined;
  await Promise.all([page.waitForEvent('requestfailed'), comeBack()]);
  await page.evaluate(() => window.plixLaunch?.('clock', [{ name: 'Ann' }]));
  await page.keyboard.press('Escape');
  await expect(screen).toBeVisible();
  expect(await page.evaluate(() => window.plixInGame?.())).toBe(true);
  files['/app-min.json'] = { android: { ...rule, minVersion: '1.9' } };
  await comeBack();
  await expect(screen).toBeHidden();
});

test('a bundle whose checksum differs is refused; a sound one is switched in once the app is idle', async ({
  page,
}) => {
  const checksum = createHash('sha256').update('the bundle').digest('hex');
  const manifest = { version: '20270101-000000', url: `${PLIX_SITE}/bundle.zip`, checksum: 'tampered' };
  const calls: string[] = [];
  await serveSite(page, { '/app-update-home/manifest.json': manifest });
  await goNative(page, 'ios', {
    PlixLiveUpdate: {
      markGood: () => calls.push('good'),
      // Throws before there is an id to hand back, so after a wrong checksum nothing can be queued
      // or switched to.
      download(asked: Manifest) {
        calls.push('download');
        if (asked.checksum !== checksum) throw new Error('Checksum differs');
        return { id: 'new', version: asked.version };
      },
      queueForNextStart: ({ id }: { id: string }) => calls.push(`queue ${id}`),
      switchTo: ({ id }: { id: string }) => calls.push(`switch ${id}`),
    },
  });
  await page.clock.install();
  const refused = page.waitForEvent('console', (line) => line.text().includes('Checksum differs'));
  await openApp(page, { globals: { PLIX_SITE }, stored: { ...GUEST, 'plix-version': '20261117-000000' } });
  await expect(page.getByText('✓ PLIX updated')).toBeVisible();
  // Without a name of its own, a build would be fetched again for ever.
  expect(await page.evaluate(() => window.PLIX_VERSION)).not.toBe('dev');
  await page.clock.fastForward(4000);
  await refused;
  expect(calls).toEqual(['good', 'download']);

  // The site serves this same object, so the next check sees the right checksum. The bundle is
  // queued for the next start first and then switched in, within two and a half minutes on the
  // page's clock.
  manifest.checksum = checksum;
  await page.evaluate(() => window.plixCheckUpdate?.());
  await page.clock.fastForward('02:30');
  await expect.poll(() => calls).toEqual(['good', 'download', 'download', 'queue new', 'switch new']);
});

test('spoken totals score, the announcer’s do not, and undo takes back only a spoken score', async ({ page }) => {
  let listening = false;
  await goNative(page, 'ios', { PlixVoice: { start: () => (listening = true), stop: () => (listening = false) } });
  await page.clock.install();
  await openApp(page, { stored: { ...VOICE_ON, 'plix-ann-v1': '1', 'plix-caller': 'off' } });
  let game = await launchGame(page, 'x01', ['Ann']);
  await expect(page.locator('#qvglow')).toHaveClass('idle');
  // Returns what is left after the phrase, so an unchanged number means that it was ignored. 501 -
  // 140 = 361; 179 cannot be scored with three darts, and an undo right after it takes nothing
  // back.
  const say = async (text: string) => {
    await nativeEvent(page, 'session');
    await nativeEvent(page, 'heard', { text, final: true });
    await game.send({ type: 'plix:sound', on: true });
    return (await game.turn())?.rem;
  };
  expect(await say('score one forty')).toBe(361);
  await expect(page.locator('#qvnum')).toHaveText('140');
  expect(await say('one seventy nine')).toBe(361);
  expect(await say('undo')).toBe(361);
  await openFix(page);
  expect(await say('forty')).toBe(361);
  await page.keyboard.press('Escape');

  const sounding = await page.evaluateHandle(() => {
    window.plixCaller?.set(true);
    const clip = { started: false, sounding: 0 };
    const { start } = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function () {
      // A buffer of a single sample does not count as a clip. sounding rises at the start and
      // falls at ended, so it is back at 0 when everything has played out.
      clip.started ||= (this.buffer?.length ?? 0) > 1;
      clip.sounding++;
      this.addEventListener('ended', () => clip.sounding--);
      start.call(this);
    };
    return clip;
  });
  await stopClock(page);
  expect(await say('sixty')).toBe(301);
  await expect.poll(() => sounding.evaluate(({ started }) => started)).toBe(true);
  // This sixty comes while the page's clock stands still after the caller has begun to speak, and
  // is taken for the caller's own: the score stays 301. A correction is no such echo and brings
  // back 361.
  expect(await say('sixty')).toBe(301);
  expect(await say('that’s wrong')).toBe(361);

  await page.evaluate(() => window.plixCaller?.set(false));
  await expect.poll(() => sounding.evaluate((clip) => clip.sounding)).toBe(0);
  // The clip has played out, but not by a clock that stood still.
  await page.clock.fastForward(3000);
  await page.clock.resume();
  game = await launchGame(page, 'x01', ['Ann', { name: 'Rusty', cpu: 'easy' }]);
  await say('sixty');
  // Four dart messages mean that the computer has replied, so undo has to reach back over its
  // darts to Ann's spoken sixty.
  await expect.poll(() => game.heard('plix:dart')).toHaveLength(4);
  await say('undo');
  await game.expectUp(0, 501);

  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'Voice scoring', pressed: true }).click();
  await expect.poll(() => listening).toBe(false);
});

test('a microphone that cannot start says why and turns voice scoring off', async ({ page }) => {
  // The text of the rejection is what the player gets to read in the toast.
  await goNative(page, 'android', { PlixVoice: { start: () => Promise.reject(new Error('Allow the microphone')) } });
  await openApp(page, { stored: VOICE_ON });
  await launchGame(page, 'x01', ['Ann']);
  await expectToast(page, 'Allow the microphone');
  expect(await page.evaluate(() => window.plixVoice?.on())).toBe(false);
});
