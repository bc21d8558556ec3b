import { expect, GUEST, launchGame } from './kit';
import { storedJson } from './kit/app';
import { goTo } from './kit/menus';
import { goNative } from './kit/native';
import { openWithService, test } from './kit/service';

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
  const nextReport = async () => {
    const before = reports().length;
    await page.clock.runFor(10_000);
    await expect.poll(() => reports().length).toBeGreaterThan(before);
    return reports().at(-1) as { status: Record<string, unknown>; events: { type: string; detail: unknown }[] };
  };
  await nextReport();
  expect(await page.evaluate(() => window.plixVenue)).toEqual({ name: 'The Test Arms' });
  await expect.poll(() => storedJson(page, 'plix-events')).toEqual([]);

  await page.route('**/kiosk', (route) => route.fulfill({ status: 500, json: { commands: [{ type: 'calibrate' }] } }));
  await goTo(page, 'Games');
  const failed = page.waitForResponse('**/kiosk');
  await page.clock.runFor(10_000);
  await failed;
  await page.unroute('**/kiosk');
  service.kioskCommands.push({ type: 'calibrate' }, { type: 'no such command' });
  const kept = await nextReport();
  expect(kept.status).toMatchObject({ screen: 'games', game: null, board: 'idle' });
  expect(kept.events).toMatchObject([{ type: 'screen', detail: { screen: 'games' } }]);

  await launchGame(page, 'clock', ['Ann']);
  const playing = await nextReport();
  expect(playing.status).toMatchObject({ screen: 'in-game', game: 'Around the Clock' });
  expect(playing.events.filter(({ type }) => type === 'calibrate')[0]?.detail).toEqual({ requested: 'admin' });
});

test('a tablet that shares the app keeps its code while its address stays', async ({ page, service }) => {
  let url = 'http://10.0.0.2:8080';
  const status = () => ({ running: true, url, clients: 1 });
  await goNative(page, 'android', {
    WebServer: { start: status, stop: () => undefined, getStatus: status, setBoard: () => undefined },
  });
  await page.clock.install();
  await openWithService(page, service, { ...GUEST, 'plix-web': '1' });
  const shown = () => page.evaluate(() => ({ ...window.plixWeb?.status }));
  const registered = () => actions(service.calls, '/web').map((fields) => fields.url ?? fields.action);
  await expect.poll(shown).toMatchObject({ running: true, url, code: expect.any(String) });
  const { code } = await shown();
  await page.clock.runFor(15_000);
  expect(await shown()).toMatchObject({ code });
  expect(registered()).toEqual([url]);

  url = 'http://10.0.0.7:8080';
  await page.clock.runFor(15_000);
  await expect.poll(registered).toEqual(['http://10.0.0.2:8080', url]);
  await expect.poll(async () => (await shown()).code).not.toBe(code);
  await page.evaluate(() => window.plixWeb?.stop());
  expect(await shown()).toEqual({ running: false });
  await expect.poll(registered).toHaveLength(3);
  expect(await page.evaluate(() => localStorage.getItem('plix-web'))).toBeNull();
});
