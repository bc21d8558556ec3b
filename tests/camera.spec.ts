import { expect, GUEST, launchGame, openApp, SCREENS, test } from './kit';
import { padKey } from './kit/app';
import { FakeCamera, SIGHT } from './kit/camera';

/** The camera has found the board on this device before. */
const KNOWN = { ...GUEST, 'plix-cam-ok': '1' };

const thrown = (record: { darts: { segment: number; multiplier: number }[] }) =>
  record.darts.map(({ segment, multiplier }) => `${segment}x${multiplier}`).join(' ');

for (const screen of ['tablet', 'sideways', 'phone'] as const) {
  test(`${screen}: a 301 is scored by camera, and by hand while it has lost the board`, async ({ page }) => {
    await page.setViewportSize(SCREENS[screen]);
    const camera = await FakeCamera.install(page);
    await camera.sees(SIGHT.ready);
    await openApp(page, { stored: KNOWN });
    const game = await launchGame(page, 'x01', ['Ann', 'Bob'], { x01: 301, legs: 1 });
    const picture = () => (camera.area?.height ?? 0) > 300;
    await expect.poll(picture).toBe(true);
    await expect(padKey(page, '20')).toBeHidden();

    await camera.throws('T20 T20');
    await camera.takeout();
    await game.expectUp(1, 301);

    await camera.sees(SIGHT.nothing);
    await expect(padKey(page, 'OK')).toBeVisible();
    expect(picture()).toBe(false);
    for (const key of ['6', '0', 'OK']) await padKey(page, key).click();
    await game.expectUp(0, 181);

    await camera.sees(SIGHT.ready);
    await expect.poll(picture).toBe(true);
    await expect(padKey(page, '20')).toBeHidden();
    await camera.throws('T20 T20 S1');
    await camera.takeout();
    await game.expectUp(1, 241);
    await camera.throws('S1');
    await camera.takeout();
    await game.expectUp(0, 60);
    await camera.throws('S20 D20');
    const { darts, players } = await game.record();
    expect(players).toMatchObject([{ placed: 1 }, { placed: 2 }]);
    expect(thrown({ darts })).toContain('20x3 20x3 0x0');
    expect(thrown({ darts })).toMatch(/20x3 20x3 1x1 1x1 0x0 0x0 20x1 20x2$/);
  });
}
