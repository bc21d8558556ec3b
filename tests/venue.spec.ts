/*
 * Runs the app as a venue would: a tablet that reports to the service, shares its address, locks
 * its settings and signs in by itself, with customers who take a seat by phone. Most of it is a
 * matter of time, so the tests that depend on it install the page's clock before the app opens and
 * then move it by hand. What the app did is read from the calls that reached the test service, or
 * from a route that steps in front of it.
 */
import type { Route } from '@playwright/test';
import { recordsOf } from '../src/common/fields';
import type { AccountRecord } from '../src/service/account';
import { expect, Game, GUEST, launchGame, openApp } from './kit';
import { button, storedJson } from './kit/app';
import { goTo, tile } from './kit/menus';
import { goNative } from './kit/native';
import { openWithService, test } from './kit/service';
import type { TestService } from './service/test-service';

/**
 * The first global names the venue, the second marks the tablet as the venue's own. Only with both
 * does a test here expect the tablet to sign in as Arms Darts.
 */
const OWN_TABLET = { PLIX_VENUE: { key: 'arms', name: 'The Arms' }, PLIX_VENUE_HOME: { name: 'Arms Darts' } };

const actions = (calls: { path: string; fields: Record<string, unknown> }[], path: string) =>
  calls.filter((call) => call.path === path).map(({ fields }) => fields);

test('a venue’s tablet signs in and reports what it shows, and loses no entry to a failed report', async ({
  page,
  service,
}) => {
  await page.addInitScript(() => Object.assign(window, { PLIX_VENUE: { key: 'arms', name: 'The Arms' } }));
  await page.clock.install();
  await openWithService(page, service, GUEST);
  const reports = () => actions(service.calls, '/kiosk').filter(({ action }) => action === 'heartbeat');
  // Time also passes by itself: a slow machine may send another one meanwhile.
  const nextReport = async () => {
    // The count before the wait is also the index of the first report to come after it, so a
    // further report in the meantime doesn't change which one is returned.
    const before = reports().length;
    await page.clock.runFor(10_000);
    await expect.poll(() => reports().length).toBeGreaterThan(before);
    return reports()[before] as { status: Record<string, unknown>; events: { type: string; detail: unknown }[] };
  };
  await nextReport();
  // The name comes from the service's answer; the page itself was given The Arms.
  await expect.poll(() => page.evaluate(() => window.plixVenue)).toEqual({ name: 'The Test Arms' });
  await expect.poll(() => storedJson(page, 'plix-events')).toEqual([]);

  // The failed answer carries a command as well, which must not be obeyed. The route answers in
  // place of the service, so these reports are missing from its calls.
  await page.route('**/kiosk', (route) => route.fulfill({ status: 500, json: { commands: [{ type: 'calibrate' }] } }));
  await goTo(page, 'Games');
  // The wait is set up before the clock moves, since the answer could otherwise be over before
  // anyone listens.
  const failed = page.waitForResponse('**/kiosk');
  await page.clock.runFor(10_000);
  await failed;
  // Taken while reports still fail, so this index belongs to the very first one that gets through.
  const before = reports().length;
  // The second command is unknown to the app and must not keep it from carrying out the first.
  service.kioskCommands.push({ type: 'calibrate' }, { type: 'no such command' });
  await page.unroute('**/kiosk');
  await nextReport();
  const kept = reports()[before] ?? {};
  expect(kept.status).toMatchObject({ screen: 'games', game: null, board: 'idle' });
  // The list must match in length too. It holds the change of screen from the time of the failure,
  // and nothing of the calibration that the failed answer asked for.
  expect(kept.events).toMatchObject([{ type: 'screen', detail: { screen: 'games' } }]);

  await launchGame(page, 'clock', ['Ann']);
  const playing = await nextReport();
  expect(playing.status).toMatchObject({ screen: 'in-game', game: 'Around the Clock' });
  // Searches every report so far, because the one that carries the calibration depends on timing.
  const calibrated = reports().flatMap(({ events }) => recordsOf(events).filter(({ type }) => type === 'calibrate'));
  expect(calibrated[0]?.detail).toEqual({ requested: 'admin' });
});

test('a tablet that shares the app keeps its code while its address stays', async ({ page, service }) => {
  let url = 'http://10.0.0.2:8080';
  // Reads the address afresh at each call, so changing the variable below is enough to move the
  // tablet to another network address.
  const status = () => ({ running: true, url, clients: 1 });
  await goNative(page, 'android', {
    WebServer: { start: status, stop: () => undefined, getStatus: status, setBoard: () => undefined },
  });
  await page.clock.install();
  await openWithService(page, service, { ...GUEST, 'plix-web': '1' });
  const shown = () => page.evaluate(() => ({ ...window.plixWeb?.status }));
  // A registration appears as its address and any other call as its action, which puts both in one
  // list in order.
  const registered = () => actions(service.calls, '/web').map((fields) => fields.url ?? fields.action);
  await expect.poll(shown).toMatchObject({ running: true, url, code: expect.any(String) });
  const { code } = await shown();
  await page.clock.runFor(15_000);
  expect(await shown()).toMatchObject({ code });
  // Fifteen seconds on, there is still one registration: an unchanged address is not registered
  // again, and the code stays valid for phones that have it.
  expect(registered()).toEqual([url]);

  url = 'http://10.0.0.7:8080';
  await page.clock.runFor(15_000);
  await expect.poll(registered).toEqual(['http://10.0.0.2:8080', url]);
  // A new address brings a new code along with the second registration.
  await expect.poll(async () => (await shown()).code).not.toBe(code);
  await page.evaluate(() => window.plixWeb?.stop());
  expect(await shown()).toEqual({ running: false });
  // Two registrations and the call that ends the sharing. The stored setting is gone as well, so
  // it is no longer marked as on.
  await expect.poll(registered).toHaveLength(3);
  expect(await page.evaluate(() => localStorage.getItem('plix-web'))).toBeNull();
});

test('a pub’s evening: league night, offers, and settings behind the staff’s PIN', async ({ page }) => {
  await openApp(page, { globals: { PLIX_EDITION: 'venue', PLIX_VENUE_PIN: '2580' } });
  const heading = (name: string) => page.getByRole('heading', { name });
  const type = async (pin: string) => {
    for (const digit of pin) await button(page, digit).click();
  };
  await expect(page.getByText('Welcome to The Grelling Oakbury')).toBeVisible();
  await goTo(page, 'League');
  await button(page, 'Set up tonight').click();
  await button(page, 'Demo: organiser scanned →').click();
  await button(page, 'Start match night').click();
  await expect(page.getByText('LIVE · GAME 6 OF 9')).toBeVisible();
  await goTo(page, 'Offers');
  await button(page, 'Preview TV advert').click();
  await button(page, 'Skip').click();
  await expect(heading('What are we playing?')).toBeVisible();

  await goTo(page, 'STAFF');
  await type('1234');
  await expect(page.getByRole('alert')).toHaveText('Wrong PIN, try again');
  // Going straight to the settings by name must end at the PIN as well, not just the way through
  // the menu.
  await page.evaluate(() => window.plixGo?.('owner'));
  await expect(heading('Staff only')).toBeVisible();
  await type('2580');
  await expect(heading('Venue and board settings')).toBeVisible();
  await goTo(page, 'Games');
  // No PIN is typed here: once unlocked, the settings stay open through a visit to another screen
  // until somebody locks them.
  await goTo(page, 'STAFF');
  await button(page, 'Lock and exit').click();
  await goTo(page, 'STAFF');
  await type('2580');
  await button(page, 'Turn off Pub mode').click();
  await expect(heading('What are we playing?')).toBeVisible();
  await goTo(page, 'Profile');
  // Anyone may switch the mode on from the profile, but that leads to the PIN and not into the
  // settings.
  await page.getByRole('switch', { name: 'Pub / Club mode' }).click();
  await expect(heading('Staff only')).toBeVisible();
});

// Takes the venue's sign-in through an error, an answer without a session, success, an ended
// session and a rival who signs in first. Every request to the auth address is noted before it is
// answered, so the length of the list shows how often the tablet tried.
test('a venue’s own tablet signs in as the venue, but never over somebody who was quicker', async ({
  page,
  service,
}) => {
  const asked: unknown[] = [];
  // The route looks this variable up at each request, so assigning another function changes how
  // the service seems to behave from then on.
  let answer = async (route: Route) => route.fulfill({ status: 500, json: {} });
  await page.route('**/auth', (route) => {
    asked.push(route.request().postDataJSON());
    return answer(route);
  });
  await page.addInitScript((globals) => Object.assign(window, globals), OWN_TABLET);
  await page.clock.install();
  const player = async () => ((await storedJson(page, 'plix-account')) as AccountRecord | null)?.player.name;
  await openWithService(page, service);
  await expect.poll(() => asked).toEqual([{ action: 'venue', venue_key: 'arms', name: 'Arms Darts' }]);
  // A successful status alone is not enough: without a session in the answer nobody may be stored
  // as signed in.
  answer = async (route) => route.fulfill({ json: { player: { id: 'no session' } } });
  // Half a minute is enough for the next attempt, and the list grows by exactly one.
  await page.clock.runFor(30_000);
  await expect.poll(() => asked).toHaveLength(2);
  expect(await player()).toBeUndefined();
  answer = async (route) => route.continue();
  await page.clock.runFor(30_000);
  await expect.poll(player).toBe('Arms Darts');
  const token = () =>
    page.evaluate(() => JSON.parse(localStorage.getItem('plix-account') ?? '{}').session.access_token);
  // Replaces both tokens in the stored account and asks for a new one, as if the service had ended
  // the session. Refreshing can't help then, and the tablet has to sign in as the venue again.
  await page.evaluate(() => {
    const { session, ...account } = JSON.parse(localStorage.getItem('plix-account') ?? '{}');
    const ended = { ...session, access_token: 'ended', refresh_token: 'ended' };
    localStorage.setItem('plix-account', JSON.stringify({ ...account, session: ended }));
    void window.plixAuthToken?.('ended');
  });
  // A service that refuses every session is not asked for one after the other.
  await expect.poll(() => asked.splice(3)).toMatchObject([{ action: 'refresh' }]);
  await page.clock.runFor(30_000);
  await expect.poll(token).not.toBe('ended');
  // Cutting the list back to three entries returns the later ones, so this sees what was asked
  // since the refresh: a single sign-in.
  expect(asked.splice(3)).toMatchObject([{ action: 'venue' }]);

  let release = () => {};
  // The executor runs at once, so release is the real resolver before the route can need it. Until
  // it is called the fourth answer hangs.
  const late = new Promise<void>((resolve) => (release = resolve));
  answer = async (route) => late.then(() => route.continue());
  await page.evaluate(() => localStorage.removeItem('plix-account'));
  await page.reload();
  await expect.poll(() => asked).toHaveLength(4);
  const ann = service.signIn('ann@example.com', 'Ann');
  // Ann's account is stored while the venue's sign-in is still under way. When its answer arrives
  // it must not replace hers, and a further minute must bring no fifth attempt.
  await page.evaluate((record) => localStorage.setItem('plix-account', JSON.stringify(record)), ann);
  const answered = page.waitForResponse('**/auth');
  release();
  await answered;
  await page.clock.runFor(60_000);
  expect([await player(), asked.length]).toEqual(['Ann', 4]);
});

/** Scans whatever code the tablet shows by now, or confirms an earlier one. */
function scanAs(service: TestService, name: string, code = [...service.phoneCodes.keys()].at(-1)): void {
  // Does nothing while there is no code, so it can be called from a poll until the tablet shows
  // one.
  if (code) service.confirm(code, service.signIn(`${name}@example.com`, name).session.access_token);
}

test('on a venue’s own tablet a seat goes with its customer, who is nobody’s friend there', async ({
  page,
  service,
}) => {
  await page.addInitScript((globals) => Object.assign(window, globals), OWN_TABLET);
  await page.clock.install();
  // A customer left over from an earlier session is in the stored line-up and must not be in the
  // first seat when the app opens.
  await openWithService(page, service, { 'plix-lineup': [{ t: 'linked', name: 'Yesterday', player_id: 'gone' }] });
  await expect.poll(() => storedJson(page, 'plix-account')).toMatchObject({ player: { name: 'Arms Darts' } });
  await goTo(page, 'Games');
  await tile(page, '501').click();
  const first = page.getByLabel('Name of player 1');
  await expect(first).toHaveValue('Player 1');
  await first.fill('Cat');
  await expect.poll(() => service.phoneCodes.size).toBe(1);
  // Kept for later: the phone confirms this code only after the seat has been cleared.
  const [code] = service.phoneCodes.keys();
  // Ten minutes without use empty a seat, and the typed name goes back to the default.
  await page.clock.fastForward('10:00');
  await expect(first).toHaveValue('Player 1');
  // He was still signing up on his phone as Cat’s name went.
  scanAs(service, 'Bob', code);
  await expect(first).toHaveValue('Bob');
  await expect(page.getByText('Add Bob as a friend?')).toBeHidden();
  const game = await Game.open(page, () => button(page, 'Start 501').click());
  // Eleven minutes of play don't cost Bob his seat. The ten minutes count from when the game is
  // left: after nine he is still there, and one more clears the seat.
  await page.clock.fastForward('11:00');
  await game.leave();
  await page.clock.fastForward('09:00');
  await expect(first).toHaveValue('Bob');
  await page.clock.fastForward('01:00');
  await expect(first).toHaveValue('Player 1');
  await expect
    .poll(() => {
      // The tablet may need a moment to show a new code, so each round of the poll scans whatever
      // is newest.
      scanAs(service, 'Bob');
      return first.inputValue();
    })
    .toBe('Bob');
});

test('a customer signs in by phone on a venue’s own tablet, undisturbed, and has a seat', async ({ page, service }) => {
  await page.addInitScript((globals) => Object.assign(window, globals), OWN_TABLET);
  // Keeps the venue from signing in, so that the customer finds the tablet signed out.
  await page.route('**/auth', (route) => route.abort());
  await page.clock.install();
  await openWithService(page, service);
  await goTo(page, 'Profile');
  await button(page, 'Sign up or log in').click();
  await page.unrouteAll();
  // Past the half minute after which the venue would try again, now that the way is free. The
  // sign-in screen must still be there for the customer.
  await page.clock.fastForward(31_000);
  await button(page, 'Use your phone instead').click();
  await expect
    .poll(() => {
      scanAs(service, 'Ann');
      return button(page, 'Sign out').isVisible();
    })
    .toBe(true);
  expect(await storedJson(page, 'plix-lineup')).toMatchObject([{ name: 'Ann' }, { name: 'Player 2' }]);
});
