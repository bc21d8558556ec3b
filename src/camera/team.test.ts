/*
 * Runs followTeam on fake timers and a fake fetch, to check that a member's access outlasts a dead
 * line but not a sign-out.
 */
import { expect, test, vi } from 'vitest';
import { memoryStore, storage } from '../common/storage';
import { setAccount } from '../service/account';
import { allowed, followTeam } from './team';

test('a member whose sign-in can’t be renewed without a line keeps the camera', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('document', { addEventListener() {} });
  vi.stubGlobal('PLIX_API', 'https://service.test/api');
  Object.assign(storage, memoryStore());
  const session = { access_token: 'a', refresh_token: 'b', expires_at: Date.now() / 1000 + 300 };
  setAccount({ email: '', player: { id: 'ann', name: 'Ann' }, session });
  const fetch = vi.fn(async () => Response.json({ camera: 'team', member: true, role: 'watch' }));
  vi.stubGlobal('fetch', fetch);
  followTeam();
  // The mode is 'team' by now, but membership is first asked for after 4 s.
  await vi.advanceTimersByTimeAsync(0);
  expect(allowed.value).toBe(false);
  await vi.advanceTimersByTimeAsync(5000);
  expect(allowed.value).toBe(true);

  fetch.mockRejectedValue(new TypeError('offline'));
  // Long enough for the 300 s session to run out and for the next membership check to fail.
  await vi.advanceTimersByTimeAsync(700_000);
  expect(allowed.value).toBe(true);
  setAccount(null);
  expect(allowed.value).toBe(false);
});
