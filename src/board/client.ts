import type { Socket } from 'socket.io-client';
import { Emitter } from '../common/emitter';
import { recordOf } from '../common/fields';
import { sleep, Timer } from '../common/time';
import type { BoardState, BoardTransport, Dart } from '../contract/dart';
import { plixLog } from '../service/activity-log';
import { discover, type Progress } from './discovery';
import {
  type BoardCommand,
  type BoardMessage,
  forCalibrationLog,
  forMessageLog,
  mapThrow,
  readMessage,
} from './protocol';
import { makeSocket, sendCommand } from './socket';

const PING_MS = 5000;
const PING_PATIENCE_MS = 4000;
const RECLAIM_PAUSE_MS = 400;
const CONNECTED_CHECK_MS = 250;
const LOG_LENGTH = 40;
const LINK = { transports: ['polling', 'websocket'], reconnectionDelay: 2000, timeout: 9000 };

interface LinkStats {
  transport: BoardTransport;
  /** The ping's round trip in ms, smoothed. */
  rtt: number | null;
  /** Darts whose report never came. */
  gaps: number;
}

type LogEntry = [at: number, messageType: unknown, responseType: unknown, isEmpty: unknown];

/** The app's link to a scoring board. It knows no game and filters nothing. */
export class DozaBoard {
  ip: string | null = null;
  state: BoardState = 'idle';
  /** Null until the first connect. */
  stats: LinkStats | null = null;
  lastMsgAt = 0;
  /** When the last calibration report came. */
  lastReport = 0;
  /** Until then, every message goes to the activity log. */
  calLogUntil = 0;
  readonly log: LogEntry[] = [];

  readonly status = new Emitter<[BoardState]>('[board] status');
  readonly thrown = new Emitter<[Dart]>('[board] throw');
  readonly gap = new Emitter<[lost: number, dartIndex: number]>('[board] gap');
  /** The board has counted three darts, and reads no more until they are pulled or its count is restarted. */
  readonly removeDarts = new Emitter('[board] remove darts');
  readonly takeout = new Emitter('[board] takeout');
  readonly boardEmpty = new Emitter<[boolean]>('[board] empty');
  /** One camera's word, from a status reply or a calibration report. */
  readonly camera = new Emitter<[camera: number, ready: boolean]>('[board] camera');

  #socket: Socket | undefined;
  /** Counts the links opened and closed, so that one which loads late can tell that it is no longer wanted. */
  #link = 0;
  #lastIdx = -1;
  #pinging: ReturnType<typeof setInterval> | undefined;
  #pingAt: number | null = null;
  readonly #reclaim = new Timer();
  #inbox = Promise.resolve();

  /**
   * After a stall the board's messages arrive in a heap. Each waits until the one before is `digested`, or a hand at
   * the board would be scored before the end of the visit is known.
   */
  constructor(private readonly digested?: () => Promise<void>) {}

  discover(onProgress?: Progress, hint?: string | null, maxMs?: number): Promise<string | null> {
    const linked = () => (this.ip && this.state !== 'idle' ? { ip: this.ip, connected: this.connected } : null);
    return discover({ onProgress, hint, maxMs, linked });
  }

  get connected(): boolean {
    return this.state === 'connected';
  }

  connect(ip: string): void {
    if (!ip || (ip === this.ip && this.state !== 'idle')) return;
    this.ip = ip;
    this.disconnect();
    const stats: LinkStats = { transport: 'polling', rtt: null, gaps: 0 };
    const link = this.#link;
    this.stats = stats;
    this.#setState('connecting');
    makeSocket(ip, LINK).then(
      (socket) => link === this.#link && this.#open(socket, stats),
      () => link === this.#link && this.disconnect(),
    );
  }

  disconnect(): void {
    this.#link++;
    this.#reclaim.cancel();
    clearInterval(this.#pinging);
    this.#socket?.removeAllListeners().close();
    this.#socket = undefined;
    this.#setState('idle');
  }

  /** The board talks only to its newest connection, so a fresh one takes it back from another app. */
  reconnect(): void {
    const { ip } = this;
    if (!ip) return;
    this.disconnect();
    this.#reclaim.start(RECLAIM_PAUSE_MS, () => this.connect(ip));
  }

  async waitConnected(ms: number): Promise<boolean> {
    const since = Date.now();
    while (!this.connected && Date.now() - since <= ms) await sleep(CONNECTED_CHECK_MS);
    return this.connected;
  }

  send(command: BoardCommand): void {
    if (this.#socket?.connected) sendCommand(this.#socket, command);
  }

  /** Restarts the board's count of three darts. */
  startGame(): void {
    this.#lastIdx = -1;
    this.send('StartGame');
  }

  calibrate(): void {
    this.send('Calibrate');
  }

  #setState(state: BoardState): void {
    this.state = state;
    this.status.emit(state);
  }

  #open(socket: Socket, stats: LinkStats): void {
    this.#socket = socket;
    socket.io.on('open', () => {
      const note = ({ name }: { name: string }) => (stats.transport = name as BoardTransport);
      note(socket.io.engine.transport);
      socket.io.engine.on('upgrade', note);
    });
    socket.on('connect', () => {
      this.send('info');
      this.startGame();
      this.#setState('connected');
    });
    socket.on('disconnect', (reason) => {
      this.#setState('disconnected');
      // The library retries after every loss but this one.
      if (reason === 'io server disconnect') this.#reclaim.start(LINK.reconnectionDelay, () => socket.connect());
    });
    socket.on('connect_error', () => this.#setState('connecting'));
    socket.on('message', (data) => {
      const message = readMessage(data);
      if (!message) return;
      this.#inbox = this.#inbox.then(() => this.#receive(message, stats)).then(this.digested, console.error);
    });
    socket.connect();
    this.#pinging = setInterval(() => {
      this.#pingAt = socket.connected ? performance.now() : null;
      this.send('info');
    }, PING_MS);
  }

  #record(message: BoardMessage): void {
    const { messageType, responseType } = message;
    this.lastMsgAt = Date.now();
    if (this.calLogUntil > this.lastMsgAt) plixLog('board_cal', forCalibrationLog(message));
    this.log.push([this.lastMsgAt, messageType ?? '?', responseType ?? message.state ?? '', message.is_empty]);
    if (this.log.length > LOG_LENGTH) this.log.shift();
    if (messageType === 'report' || responseType === 'cam_status' || responseType === 'info') {
      plixLog('board_msg', forMessageLog(message));
    }
  }

  #receive(message: BoardMessage, stats: LinkStats): void {
    this.#record(message);
    if (message.messageType === 'info') this.#receiveInfo(message, stats);
    else if (message.messageType === 'report') this.#receiveReport(message);
    else if (message.messageType)
      plixLog('board_other', { type: message.messageType, resp: message.responseType ?? null });
  }

  #receiveReport(report: BoardMessage): void {
    this.lastReport = Date.now();
    for (const camera of [1, 2, 3, 4]) {
      const ready = report[`cam${camera}`];
      if (typeof ready === 'boolean') this.camera.emit(camera, ready);
    }
  }

  #receiveInfo(message: BoardMessage, stats: LinkStats): void {
    switch (message.responseType) {
      case 'throw':
        this.#checkGap(message.dartIndex, stats);
        this.thrown.emit(mapThrow(message));
        break;
      case 'remove_darts':
        this.#lastIdx = -1;
        this.removeDarts.emit();
        break;
      case 'playerchange':
        this.#lastIdx = -1;
        this.takeout.emit();
        break;
      case 'board_empty_state':
        this.boardEmpty.emit(!!message.is_empty);
        if (!message.is_empty) this.send('BoardEmpty');
        break;
      case 'cam_status': {
        const { camNumber, succeeded } = recordOf(message.camera);
        if (camNumber) this.camera.emit(Number(camNumber), !!succeeded);
        break;
      }
      case 'info':
        this.#measurePing(stats);
        break;
    }
  }

  #checkGap(dartIndex: unknown, stats: LinkStats): void {
    if (typeof dartIndex !== 'number') return;
    const lost = this.#lastIdx >= 0 ? dartIndex - this.#lastIdx - 1 : 0;
    this.#lastIdx = dartIndex;
    if (lost <= 0) return;
    stats.gaps += lost;
    this.gap.emit(lost, dartIndex);
  }

  #measurePing(stats: LinkStats): void {
    if (this.#pingAt === null) return;
    const sample = performance.now() - this.#pingAt;
    this.#pingAt = null;
    if (sample <= PING_PATIENCE_MS) stats.rtt = stats.rtt === null ? sample : 0.7 * stats.rtt + 0.3 * sample;
  }
}
