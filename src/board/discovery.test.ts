/*
 * Checks which subnets a board search visits, in which order, and what it does in each. The
 * searches run on a made-up network, where `listening` names the addresses that answer a knock and
 * `boards` those that prove to be boards. Its probe and verify are spies, so a test can also tell
 * which addresses were left alone.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { discover, type Network, subnetsToSearch } from './discovery';

afterEach(() => vi.useRealTimers());

function network(listening: string[], boards: string[]) {
  return {
    // Two served addresses and no own one leave just 10.0.0. and 10.0.1. to search, without the
    // common ranges.
    served: async () => ['10.0.0.9', '10.0.1.9'],
    own: async () => null,
    batchSize: 48,
    probe: vi.fn(async (ip: string) => listening.includes(ip)),
    verify: vi.fn(async (ip: string) => boards.includes(ip)),
  } satisfies Network;
}

// An own subnet that is not yet listed goes first; one that is already listed keeps its place, so
// the hint stays ahead in the last case.
test.each([
  ['192.168.1.20', [], '10.0.0.4', ['10.0.0.', '192.168.1.']],
  ['192.168.1.20', ['10.0.0.4', '192.168.1.3'], null, ['192.168.1.', '10.0.0.']],
  ['192.168.1.20', ['10.0.0.4'], '10.0.0.5', ['192.168.1.', '10.0.0.']],
])('with the hint %s, served from %j and the own address %s, it searches %j', (hint, served, own, subnets) => {
  expect(subnetsToSearch(hint, served, own)).toEqual(subnets);
});

test('knowing no more than the hint, it goes on to the common home ranges', () => {
  const subnets = subnetsToSearch('192.168.3.7', [], null);
  expect(subnets.slice(0, 4)).toEqual(['192.168.3.', '192.168.1.', '192.168.0.', '192.168.31.']);
  // There are 16 common ranges, and the hinted 192.168.3. is one of them, so it moves to the front
  // and is not searched twice.
  expect(subnets).toHaveLength(16);
});

test('it passes over other servers, and reports its progress', async () => {
  const percents: number[] = [];
  const wifi = network(['10.0.0.5', '10.0.1.254', '10.0.1.3'], ['10.0.1.254']);
  expect(await discover({ linked: () => null, onProgress: (percent) => percents.push(percent) }, wifi)).toBe(
    '10.0.1.254',
  );
  expect(wifi.verify.mock.calls.flat()).toEqual(['10.0.0.5', '10.0.1.3', '10.0.1.254']);
  // Six batches of up to 48 cover a subnet. The first gives 49 / 254 of one subnet in two, about
  // 10%; the sixth counts as a whole subnet, 50%; the very last is capped at 99.
  expect(percents).toEqual([10, 19, 29, 38, 47, 50, 60, 69, 79, 88, 97, 99]);
});

test.each([
  [true, '10.0.0.5'],
  [false, null],
])('it never touches the app’s own link (connected: %s)', async (connected, found) => {
  const wifi = network(['10.0.0.5'], ['10.0.0.5']);
  // A connected link is the answer once its subnet has been searched; an unconnected one is merely
  // skipped, which leaves nothing to find.
  expect(await discover({ linked: () => ({ ip: '10.0.0.5', connected }) }, wifi)).toBe(found);
  expect([...wifi.probe.mock.calls, ...wifi.verify.mock.calls].flat()).not.toContain('10.0.0.5');
});

test('a spent budget ends the search between subnets, never inside one', async () => {
  vi.useFakeTimers();
  const wifi = network(['10.0.1.3'], ['10.0.1.3']);
  // Each batch costs 9 s, so the 20 s are spent during the third. The other three still run,
  // making 254 probes, and the board in the second subnet is never reached.
  const found = await discover(
    { linked: () => null, maxMs: 20_000, onProgress: () => vi.advanceTimersByTime(9000) },
    wifi,
  );
  expect(found).toBeNull();
  expect(wifi.probe).toHaveBeenCalledTimes(254);
});
