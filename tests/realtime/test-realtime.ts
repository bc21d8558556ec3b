// A stand-in for the realtime service: passes each broadcast on to everybody else on its topic, as badly as asked.
import type { AddressInfo } from 'node:net';
import { type WebSocket, WebSocketServer } from 'ws';
import { recordOf, textOf } from '../../src/common/fields';

interface Frame {
  topic: string;
  event: string;
  payload: unknown;
  ref: string | null;
}

export class TestRealtime {
  /** The value for the PLIX_REALTIME_URL setting. */
  url = '';
  /** Every broadcast that arrived here, oldest first, lost ones included. */
  readonly heard: { topic: string; message: Record<string, unknown> }[] = [];
  /** Each broadcast takes this long; a random time lets them overtake each other. */
  delayMs = (): number => 0;
  /** Whether this broadcast never arrives. */
  loses: (message: Record<string, unknown>, topic: string) => boolean = () => false;
  /** Takes everything and answers nothing, as a router does that has dropped the connection without a word. */
  silent = false;
  /** The answer to a join. */
  admits: (topic: string) => boolean = () => true;
  #server!: WebSocketServer;
  /** By connection: the topics that it has joined, each with the join's ref. */
  readonly #joined = new Map<WebSocket, Map<string, string | null>>();

  async listen(address = '127.0.0.1', port = 0): Promise<this> {
    this.#server = new WebSocketServer({ host: address, port });
    await new Promise((resolve, reject) => this.#server.once('listening', resolve).once('error', reject));
    this.url = `ws://${address}:${(this.#server.address() as AddressInfo).port}/realtime/v1`;
    this.#server.on('connection', (socket) => {
      this.#joined.set(socket, new Map());
      socket.on('message', (data) => this.#take(socket, JSON.parse(String(data))));
      socket.on('close', () => this.#joined.delete(socket));
    });
    return this;
  }

  get connections(): number {
    return this.#joined.size;
  }

  /** How many devices are on a topic. */
  on(topic: string): number {
    return [...this.#joined.values()].filter((topics) => topics.has(`realtime:${topic}`)).length;
  }

  /** Closes every connection. */
  cut(): void {
    for (const socket of this.#joined.keys()) socket.terminate();
  }

  /** Ends a topic for all who joined it, and leaves them connected. */
  closeTopic(name: string): void {
    const topic = `realtime:${name}`;
    for (const [socket, topics] of this.#joined) {
      const ref = topics.get(topic);
      if (topics.delete(topic)) this.#send(socket, { topic, event: 'phx_close', payload: {}, ref: ref ?? null });
    }
  }

  close(): Promise<void> {
    this.cut();
    return new Promise((resolve) => this.#server.close(() => resolve()));
  }

  #take(socket: WebSocket, { topic, event, payload, ref }: Frame): void {
    if (this.silent) return;
    const topics = this.#joined.get(socket);
    const admitted = event !== 'phx_join' || this.admits(topic.replace('realtime:', ''));
    if (event === 'phx_join' && admitted) topics?.set(topic, ref);
    if (event === 'phx_leave') topics?.delete(topic);
    if (event !== 'broadcast') {
      const answer = { status: admitted ? 'ok' : 'error', response: {} };
      this.#send(socket, { topic, event: 'phx_reply', payload: answer, ref });
    } else if (topics?.has(topic)) this.#pass(socket, topic, recordOf(payload));
  }

  #pass(from: WebSocket, topic: string, payload: Record<string, unknown>): void {
    const message = recordOf(payload.payload);
    const name = textOf(topic).replace('realtime:', '');
    this.heard.push({ topic: name, message });
    if (this.loses(message, name)) return;
    for (const [socket, topics] of this.#joined) {
      if (socket === from || !topics.has(topic)) continue;
      const pass = () => this.#send(socket, { topic, event: 'broadcast', payload, ref: null });
      const delay = this.delayMs();
      if (delay > 0) setTimeout(pass, delay);
      else pass();
    }
  }

  #send(socket: WebSocket, frame: Frame): void {
    if (!this.silent) socket.send(JSON.stringify(frame));
  }
}
