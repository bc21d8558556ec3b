// A scoring board without the hardware: a real Socket.IO server that speaks the board's protocol.
import { createServer } from 'node:http';
import type { Socket as TcpSocket } from 'node:net';
import { Server, type Socket } from 'socket.io';
import { BOARD_PORT, readMessage } from '../../src/board/protocol';
import { angleOf, hitAt, type Point, pointAt } from '../../src/common/board';
import type { Dart } from '../../src/contract/dart';
import { darts } from '../kit/darts';

/** The middle of a dart's bed; a miss lands on the number ring. */
function landingOf({ segment, multiplier, ring }: Dart): Point {
  if (segment === 25) return pointAt(multiplier === 2 ? 3 : 11, 1);
  const single = ring === 'inner' ? 60 : 135;
  return pointAt([190, single, 166, 103][multiplier] ?? 0, angleOf(segment));
}

export class TestBoard {
  /** Every command received, in order. */
  readonly commands: string[] = [];
  /** What each camera answers to "Calibrate"; with null the board says nothing. */
  cameras: boolean[] | null = [true, true, true, true];
  /** Darts counted since the last takeout or "StartGame". After three it stops reading. */
  count = 0;

  /** The board talks to its newest connection alone; older ones stay open and hear nothing. */
  #owner: Socket | undefined;
  #reachable = true;
  readonly #wires = new Set<TcpSocket>();
  readonly #http;
  readonly #io;

  /** `speed` runs the protocol's own heartbeat faster, for a page whose clock does. */
  constructor(
    readonly ip: string,
    { speed = 1 } = {},
  ) {
    this.#http = createServer().on('connection', (wire) => {
      if (!this.#reachable) wire.destroy();
      this.#wires.add(wire.on('close', () => this.#wires.delete(wire)));
    });
    const pingInterval = 25_000 / speed;
    this.#io = new Server(this.#http, { cors: { origin: '*' }, pingInterval, pingTimeout: 45_000 - pingInterval });
    this.#io.on('connection', (socket) => {
      this.#owner = socket;
      socket.on('message', (data) => socket === this.#owner && this.#obey(String(readMessage(data)?.command)));
    });
  }

  listen(): Promise<void> {
    return new Promise((resolve, reject) => this.#http.once('error', reject).listen(BOARD_PORT, this.ip, resolve));
  }

  async close(): Promise<void> {
    this.setReachable(false);
    await this.#io.close();
  }

  get linked(): boolean {
    return !!this.#owner?.connected;
  }

  /** Sends any message, as the board's JSON text. */
  say(message: object): void {
    this.#owner?.emit('message', JSON.stringify(message));
  }

  /** Shot labels ("T20 S5 BULL MISS") or darts, each landing in the middle of its bed. */
  throw(shots: string | Dart[]): void {
    for (const dart of typeof shots === 'string' ? darts(shots) : shots) this.throwAt(landingOf(dart));
  }

  /** In mm, x right and y up. */
  throwAt(point: Point, more: object = {}): void {
    const { segment, multiplier } = hitAt(point);
    this.#read({
      fieldHit: segment === 25 ? 50 : segment,
      multiplier: multiplier || 1,
      coordinate_rho: Math.hypot(point.x, point.y),
      coordinate_theta: Math.atan2(point.y, point.x),
      isBounceout: false,
      has_exception: false,
      ...more,
    });
  }

  bounceOut(): void {
    this.throwAt({ x: 0, y: 103 }, { isBounceout: true });
  }

  /** A dart that the board counts but whose report gets lost. */
  loseDart(): void {
    this.#read(null);
  }

  /** The player pulls the darts. The board makes up a short visit with misses. */
  takeout(): void {
    while (this.count > 0 && this.count < 3) {
      this.#info('throw', { fieldHit: 0, multiplier: 1, dartIndex: this.count++ });
    }
    this.count = 0;
    this.#info('playerchange');
    this.#info('board_empty_state', { is_empty: true });
  }

  /** With false, as if the Wi-Fi were gone. */
  setReachable(reachable: boolean): void {
    this.#reachable = reachable;
    if (!reachable) for (const wire of this.#wires) wire.destroy();
  }

  /** As if another app had connected. */
  steal(): void {
    this.#owner = undefined;
  }

  /** Ends the session properly, as a board that restarts does. */
  hangUp(): void {
    this.#owner?.disconnect();
  }

  #info(responseType: string, fields: object = {}): void {
    this.say({ messageType: 'info', responseType, ...fields });
  }

  #read(report: object | null): void {
    if (this.count >= 3) return;
    if (report) this.#info('throw', { ...report, dartIndex: this.count });
    if (++this.count === 3) this.#info('remove_darts');
  }

  #obey(command: string): void {
    this.commands.push(command);
    if (command === 'info') this.#info('info', { deviceGuid: 'test-board', product: 'Test board' });
    if (command === 'GetState') this.say({ state: 'ready' });
    if (command === 'StartGame') this.count = 0;
    if (command === 'Calibrate' && this.cameras) {
      for (const [index, succeeded] of this.cameras.entries()) {
        this.#info('cam_status', { camera: { camNumber: index + 1, succeeded } });
      }
      this.say({ messageType: 'report', ...Object.fromEntries(this.cameras.map((ok, i) => [`cam${i + 1}`, ok])) });
    }
  }
}

/**
 * The port is fixed, so boards that run side by side each take a loopback subnet of their own. Where the system has
 * only 127.0.0.1, they take turns.
 */
export async function startTestBoard(options?: { speed?: number }): Promise<TestBoard> {
  const octet = () => 1 + Math.floor(Math.random() * 250);
  let ip = `127.${octet()}.${octet()}.77`;
  for (let tries = 0; ; tries++) {
    const board = new TestBoard(ip, options);
    try {
      await board.listen();
      return board;
    } catch (error) {
      if (tries > 200) throw new Error(`Port ${BOARD_PORT} is taken: is \`npm run board\` running?`, { cause: error });
      ip = '127.0.0.1';
      await new Promise((resolve) => setTimeout(resolve, 500));
    }
  }
}
