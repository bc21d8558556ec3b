/*
 * Puts the ring page in an iframe on a blank page and steers it by posted messages, as an
 * embedding page would. What the ring posts back gathers in an array that lives in the outer page.
 * The second test opens the ring page by itself, with its markup changed on the way.
 */
import { expect, siteUrl, test } from './kit';

test('the ring shows itself when asked, and tells when the viewer has seen enough', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 240 });
  await page.route(siteUrl('embeds.html'), (route) =>
    route.fulfill({ body: '<!doctype html>', contentType: 'text/html' }),
  );
  await page.goto(siteUrl('embeds.html'));
  // The handle points at the array inside the page, so each `jsonValue()` copies whatever has been
  // pushed by then.
  const heard = await page.evaluateHandle((address) => {
    const done: unknown[] = [];
    window.addEventListener('message', ({ data }) => 'ringShowDone' in data && done.push(data.ringShowDone));
    document.body.replaceChildren(Object.assign(document.createElement('iframe'), { src: address, id: 'ring-frame' }));
    return done;
  }, siteUrl('ring.html'));
  const ring = page.frameLocator('#ring-frame');
  const tell = (message: object) =>
    page.evaluate((data) => {
      document.querySelector<HTMLIFrameElement>('#ring-frame')?.contentWindow?.postMessage(data, '*');
    }, message);

  await expect(ring.getByRole('img', { name: 'Animated 3D model of the Plix Games ring' })).toBeVisible();
  await expect(ring.getByRole('status')).toBeHidden();
  const first = ring.getByRole('heading', { name: 'Every dart. Seen.' });
  const caption = ring.getByRole('heading');
  await tell({ ringShow: true });
  await expect(first).toBeVisible();
  await tell({ ringPaused: true });
  await expect(caption).toBeHidden();
  // Pausing hides the caption without reporting it as done. Only the Close button below adds the
  // one `true`.
  expect(await heard.jsonValue()).toEqual([]);

  await tell({ ringShow: true });
  await expect(first).toBeVisible();
  await ring.getByRole('button', { name: 'Close' }).click();
  await expect(caption).toBeHidden();
  await expect.poll(() => heard.jsonValue()).toEqual([true]);
});

test('a ring without a sound model says so', async ({ page }) => {
  await page.route('**/ring.html', async (route) => {
    const response = await route.fetch();
    // `$1` puts the matched opening back, so only the text after it becomes `none`.
    await route.fulfill({ response, body: (await response.text()).replace(/(id="qgModel">)[^<]+/, '$1none') });
  });
  await page.goto(siteUrl('ring.html'));
  await expect(page.getByText('The model could not load. Reload the page to try again.')).toBeVisible();
});
