// Web mode: this tablet serves the app to browsers on its Wi-Fi, and the service hands out a short code for its address.
import { post } from '../common/api';
import { textOf } from '../common/fields';
import { storage } from '../common/storage';
import type { WebStatus } from '../contract/hooks';
import { keepAwake } from '../native/keep-awake';
import { type ServerStatus, webServer } from '../native/web-server';
import { deviceId } from './device-id';

const KEY = 'plix-web';
const PORT = 8080;
const LOOK_MS = 15_000;
/** The service forgets a tablet that it hasn't heard of for a while. */
const LOOKS_PER_REGISTRATION = 4;

const OFF: WebStatus = { running: false };
let status = OFF;
let looks = 0;

/** The code belongs to an address: it stays until that changes. */
function webChanged(next: ServerStatus | undefined): void {
  const code = next?.running && next.url === status.url ? status.code : undefined;
  status = next ? { ...next, code } : OFF;
  keepAwake('web', status.running);
  window.plixWebChanged?.(status);
}

async function webRegister(): Promise<void> {
  const { running, url } = status;
  if (!running || !url) return;
  const answer = await post('/web', { action: 'register', device_id: deviceId(), url });
  const code = answer?.ok && textOf(answer.body.code);
  if (!code || !status.running || status.url !== url) return;
  status = { ...status, code };
  window.plixWebChanged?.(status);
}

/** Rejects with the plugin's own text. */
async function start(): Promise<WebStatus> {
  const server = webServer();
  if (!server) throw new Error('Could not start web mode');
  const started = await server.start({ port: PORT, board: storage.get('plix-board-ip') });
  storage.set(KEY, '1');
  webChanged(started);
  looks = 0;
  void webRegister();
  return status;
}

async function stop(): Promise<WebStatus> {
  storage.remove(KEY);
  void post('/web', { action: 'off', device_id: deviceId() });
  webChanged(await webServer()?.stop());
  return status;
}

async function look(): Promise<void> {
  if (!status.running) return;
  const before = status.url;
  const now = await webServer()
    ?.getStatus()
    .catch(() => null);
  // Switched off while the plugin was being asked.
  if (!now || !status.running) return;
  webChanged(now);
  if (++looks % LOOKS_PER_REGISTRATION === 0 || now.url !== before) void webRegister();
}

export function startWebMode(): void {
  const available = webServer() !== null;
  window.plixWeb = {
    available,
    get status() {
      return status;
    },
    start,
    stop,
  };
  if (!available) return;
  setInterval(() => void look(), LOOK_MS);
  if (storage.get(KEY) === '1') start().catch(() => {});
}
