// Finds the board by knocking at every address of the likely subnets: it announces itself to nobody.
import { isTv } from '../common/device';
import { listOf, recordOf } from '../common/fields';
import { percent, range } from '../common/numbers';
import { ownAddress } from '../native/network';
import { boardUrl, isAddress, namesDevice, readMessage } from './protocol';
import { makeSocket, sendCommand } from './socket';

const HOSTS = 254;
const NET_ANSWER_MS = 1500;
const VERIFY_CONNECT_MS = 3500;
const VERIFY_MS = 4500;
const COMMON_SUBNETS = [
  ...[1, 0, 3, 31, 2, 50, 10, 100, 8, 5, 123, 128].map((third) => `192.168.${third}.`),
  '10.0.0.',
  '10.0.1.',
  '10.1.1.',
  '172.16.0.',
];

export type Progress = (percent: number, subnet: string) => void;

/** The network as a search sees it. */
export interface Network {
  /** Addresses of the machine that serves the app. */
  served(): Promise<string[]>;
  own(): Promise<string | null>;
  batchSize: number;
  /** Whether anything listens there. */
  probe(ip: string): Promise<boolean>;
  /** Whether that is a board. */
  verify(ip: string): Promise<boolean>;
}

export interface Search {
  onProgress?: Progress;
  hint?: string | null;
  /** No new subnet is begun after this long. */
  maxMs?: number;
  /** The address of the app's own link. Knocking there would take the board away from it. */
  linked(): { ip: string; connected: boolean } | null;
}

const subnetOf = (ip: string): string => ip.slice(0, ip.lastIndexOf('.') + 1);

export function subnetsToSearch(hint: string | null | undefined, served: string[], own: string | null): string[] {
  const hinted = hint && isAddress(hint) ? [subnetOf(hint)] : [];
  const listed = [...new Set([...hinted, ...served.map(subnetOf)])];
  if (own) return listed.includes(subnetOf(own)) ? listed : [subnetOf(own), ...listed];
  return listed.length > hinted.length ? listed : [...new Set([...listed, ...COMMON_SUBNETS])];
}

export async function discover({ onProgress, hint, maxMs, linked }: Search, network = wifi()): Promise<string | null> {
  const began = Date.now();
  const subnets = subnetsToSearch(hint, ...(await Promise.all([network.served(), network.own()])));
  const isOurs = (ip: string) => linked()?.ip === ip;

  for (const [index, subnet] of subnets.entries()) {
    if (maxMs && Date.now() - began > maxMs) break;
    const answered: string[] = [];
    for (let first = 1; first <= HOSTS; first += network.batchSize) {
      const batch = range(first, Math.min(HOSTS, first + network.batchSize - 1)).map((host) => subnet + host);
      const heard = await Promise.all(batch.map((ip) => !isOurs(ip) && network.probe(ip)));
      answered.push(...batch.filter((_, at) => heard[at]));
      const done = index + Math.min(1, (first + network.batchSize) / HOSTS);
      onProgress?.(Math.min(99, percent(done, subnets.length)), subnet);
    }
    const link = linked();
    if (link?.connected && subnetOf(link.ip) === subnet) return link.ip;
    for (const ip of answered) if (!isOurs(ip) && (await network.verify(ip))) return ip;
  }
  return null;
}

/** Runs a request that is given up after `ms`; null when it fails. */
async function within<T>(ms: number, request: (options: RequestInit) => Promise<T>): Promise<T | null> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), ms);
  return request({ cache: 'no-store', signal: abort.signal })
    .catch(() => null)
    .finally(() => clearTimeout(timer));
}

/** What the server of the app knows of its network, where it tells. */
export async function servedNetwork(): Promise<{ ips: string[]; board: string | null }> {
  const answer: unknown = await within(NET_ANSWER_MS, async (options) => (await fetch('/net', options)).json());
  const { ips, board } = recordOf(answer);
  const valid = (ip: unknown): ip is string => typeof ip === 'string' && isAddress(ip);
  return { ips: listOf(ips).filter(valid), board: valid(board) ? board : null };
}

export async function verify(ip: string): Promise<boolean> {
  const options = { transports: ['polling'], upgrade: false, reconnection: false, timeout: VERIFY_CONNECT_MS };
  const socket = await makeSocket(ip, options).catch(() => null);
  if (!socket) return false;
  let timer: ReturnType<typeof setTimeout>;
  return new Promise<boolean>((verdict) => {
    timer = setTimeout(verdict, VERIFY_MS, false);
    socket.on('connect', () => {
      sendCommand(socket, 'GetState');
      sendCommand(socket, 'info');
    });
    socket.on('message', (data) => namesDevice(readMessage(data) ?? {}) && verdict(true));
    socket.on('connect_error', () => verdict(false));
    socket.connect();
  }).finally(() => {
    clearTimeout(timer);
    socket.close();
  });
}

/** TV sticks choke on many requests at once, and answer late. */
function wifi(): Network {
  const probeMs = isTv() ? 2200 : 900;
  const knock = (ip: string, options: RequestInit) =>
    fetch(`${boardUrl(ip)}/socket.io/?EIO=4&transport=polling`, { ...options, mode: 'no-cors' });
  return {
    served: async () => (await servedNetwork()).ips,
    own: ownAddress,
    batchSize: isTv() ? 24 : 48,
    probe: async (ip) => (await within(probeMs, (options) => knock(ip, options))) !== null,
    verify,
  };
}
