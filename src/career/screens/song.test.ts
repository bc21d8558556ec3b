/*
 * Checks findSongs from the typed text to the addresses it asks for and the songs it returns,
 * without a network. A stub in place of fetch notes each address in asked and answers for both
 * services. Tests that need another answer replace the stub themselves, and the hooks set
 * everything up afresh around each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MINUTE_MS } from '../../common/calendar';
import { findSongs } from './song';

const TRACK = { kind: 'song', trackName: 'Waterloo', artistName: 'ABBA', previewUrl: 'https://clips/1' };
let asked: URL[];

// One address ends in a slash and the other doesn't, yet the paths expected below start with a
// single slash.
beforeEach(() => {
  asked = [];
  vi.stubGlobal('PLIX_MUSIC_URL', 'https://music/');
  vi.stubGlobal('PLIX_OEMBED_URL', 'https://embed');
  // The catalogue's answer holds three tracks, of which one should survive: the second has no
  // clip, and the third is a podcast.
  vi.stubGlobal('fetch', async (address: string) => {
    asked.push(new URL(address));
    const silent = { ...TRACK, previewUrl: undefined };
    const results = [TRACK, silent, { ...TRACK, kind: 'podcast' }];
    return Response.json(address.startsWith('https://embed') ? { title: 'Spotify Embed: Waterloo' } : { results });
  });
});
afterEach(() => vi.unstubAllGlobals());

// Each query lists just the parameters that matter to its case, as toMatchObject lets others be
// present.
test.each([
  ['abba & co', 'search', { term: 'abba & co', entity: 'song', limit: '10', country: 'GB' }],
  ['https://open.spotify.com/intl-de/track/4vp2?si=x', 'search', { term: 'Waterloo' }],
  ['https://music.apple.com/gb/album/waterloo/1440?i=1443', 'lookup', { id: '1443', country: 'GB' }],
  ['https://music.apple.com/gb/song/waterloo/1443', 'lookup', { id: '1443' }],
])('"%s" is looked up by its %s', async (text, path, query) => {
  const { songs } = await findSongs(text);
  expect(songs).toEqual([{ name: 'Waterloo', artist: 'ABBA', art: '', preview: 'https://clips/1', url: '' }]);
  // A Spotify link causes two requests, first for the title and then for the search; the last one
  // is the catalogue's.
  const last = asked.at(-1);
  expect(last?.pathname).toBe(`/${path}`);
  expect(Object.fromEntries(last?.searchParams ?? [])).toMatchObject(query);
});

test('a linked song that the catalogue lacks leaves nothing to pick from', async () => {
  // One body serves both requests: the first reads the title from it, the second the empty
  // results.
  vi.stubGlobal('fetch', async () => Response.json({ title: 'Waterloo', results: [] }));
  expect(await findSongs('https://open.spotify.com/track/4vp2')).toEqual({ songs: [] });
});

test('a link to anywhere else is not searched for, and a missing catalogue is a failure', async () => {
  // The capitals check that a link is recognised whatever its case; asked must stay empty, as no
  // request may go out.
  expect(await findSongs('HTTPS://example.com/track/1')).toMatchObject({
    songs: [],
    note: expect.stringContaining('isn’t a song'),
  });
  expect(asked).toEqual([]);
  // With no address set, the call has to reject rather than report that nothing was found.
  vi.stubGlobal('PLIX_MUSIC_URL', undefined);
  await expect(findSongs('abba')).rejects.toThrow();
});

test('a search that is never answered ends', async () => {
  // Has to come before the search, so that the time limit is set on the false clock.
  vi.useFakeTimers();
  // Settles only when the caller aborts, so a request without a time limit would hang here.
  const never = (_: string, init?: RequestInit) =>
    new Promise((_, reject) => init?.signal?.addEventListener('abort', reject));
  vi.stubGlobal('fetch', never);
  const ended = vi.fn();
  void findSongs('abba').catch(ended);
  // A minute is the upper bound for giving up; the test doesn't pin the exact limit.
  await vi.advanceTimersByTimeAsync(MINUTE_MS);
  expect(ended).toHaveBeenCalled();
  vi.useRealTimers();
});
