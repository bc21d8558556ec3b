/*
 * Checks how a raw feed turns into the cards on show, how one card is parsed, and how a device is
 * told apart. The helper `shown` runs the same chain as the app, from `feedCards` through
 * `parseBanner` to `chooseNews`, for one fixed audience at one fixed time, and returns the titles
 * that are left.
 */
import { expect, it } from 'vitest';
import { type Audience, chooseNews, feedCards, newsPlatform, parseBanner } from './news';

const NOON = '2025-10-15T12:00:00Z';
const AUDIENCE: Audience = { now: Date.parse(NOON), edition: 'home', platform: 'web', hidden: ['seen'] };

const shown = (feed: unknown) => chooseNews(feedCards(feed).map(parseBanner), AUDIENCE).map(({ title }) => title);

// The start is inclusive and the end exclusive. Dates that cannot be read become NaN, whose
// comparisons are false, so they set no limit. An empty list of editions or platforms admits
// everybody.
it.each([
  [{ start: NOON }, true],
  [{ start: '2025-10-15T12:00:01Z' }, false],
  [{ end: NOON }, false],
  [{ start: 'soon', end: 'never' }, true],
  [{ on: false }, false],
  [{ title: { text: 'News' } }, false],
  [{ editions: ['venue'] }, false],
  [{ editions: [], platforms: ['ios', 'web'] }, true],
  [{ platforms: ['android'] }, false],
  [{ id: 'seen' }, false],
])('a card with %j shows: %s', (card, shows) => {
  // The card is spread last so that a row can replace the title, as the one with an object for a
  // title does.
  expect(shown([{ title: 'News', ...card }])).toEqual(shows ? ['News'] : []);
});

// The limit of three comes after the filters. Cut earlier, the untitled `{}` would use up a place
// and C would be missing.
it('shows the first three cards that may be shown, whatever else the feed holds', () => {
  const banners = [null, { title: 'A' }, 7, {}, { title: 'B' }, { title: 'C' }, { title: 'D' }];
  expect([shown({ banners }), shown({ banners: 'none' }), shown(null)]).toEqual([['A', 'B', 'C'], [], []]);
});

// The short #abc is refused as well, since the card appends opacity digits to a six-digit colour.
it.each([
  [{ action: 'game:connect', color: '#AB12CD' }, { kind: 'game', target: 'connect' }, '#AB12CD'],
  [{ action: 'https://example.com/', color: '#abc' }, { kind: 'link', target: 'https://example.com/' }, '#f2c14e'],
  [{ action: 'http://example.com/', color: 'red' }, null, '#f2c14e'],
  [{ action: 'javascript:alert(1)', color: '#000000;top:0' }, null, '#f2c14e'],
])('trusts only known actions and colours: %j', (card, action, color) => {
  expect(parseBanner(card)).toMatchObject({ action, color });
});

it.each([
  ['Macintosh', 'MacIntel', 5, 'ios'],
  ['Macintosh', 'MacIntel', 0, 'web'],
  ['Linux; Android 13', 'Linux armv8l', 5, 'android'],
])('%s on %s with %d touch points is %s', (userAgent, platform, maxTouchPoints, name) => {
  expect(newsPlatform({ userAgent, platform, maxTouchPoints })).toBe(name);
});
