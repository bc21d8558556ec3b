// The way for two devices to pass small messages to each other: topics on one socket to the realtime service.
import { type Channel, Socket, type SocketConnectOption } from 'phoenix';
import { MINUTE_MS } from '../common/calendar';
import { attempt } from '../common/guard';

const HEARTBEAT_MS = 25_000;
const RETRY_MS = 2000;
const ANSWER_MS = 4000;
const SEND_ONLY_MS = 10 * MINUTE_MS;
/** How long a topic that is being left may wait for its last messages to go out. */
const LAST_WORDS_MS = MINUTE_MS;

const JOIN = { config: { broadcast: { self: false, ack: false }, presence: { key: '' }, private: false } };

interface Frame {
  topic: string;
  event: string;
  payload: unknown;
  ref: string | null;
  join_ref?: string | null;
}

/** Version 1.0.0 of the protocol: plain objects. Only a topic's end names the join it belongs to, by `ref`. */
const OBJECTS = {
  vsn: '1.0.0',
  encode: ({ topic, event, payload, ref }: Frame, done: (text: string) => void) =>
    done(JSON.stringify({ topic, event, payload, ref })),
  decode: (text: string, done: (frame: Frame) => void) => {
    const frame = attempt((): Frame => JSON.parse(text));
    if (!frame?.topic || !frame.event) return;
    const ends = frame.event === 'phx_close' || frame.event === 'phx_error';
    done({ ...frame, payload: frame.payload ?? {}, join_ref: ends ? frame.ref : null });
  },
};

export type Handler = (message: unknown) => void;

interface Topic {
  channel: Channel | null;
  handler: Handler;
  /** Joined only so that this app may broadcast on it. */
  sendOnlySince: number | null;
  waiting: object[];
  /** Set while it is left as soon as `waiting` is out. */
  leaving?: ReturnType<typeof setTimeout>;
}

export interface LinkSettings {
  url: string;
  key: string;
}

export class RealtimeLink {
  readonly #topics = new Map<string, Topic>();
  readonly #socket: Socket;
  /** Topics were joined (again), so messages may have been missed. */
  onJoined: (topic: string) => void = () => {};

  constructor({ url, key }: LinkSettings, transport?: unknown) {
    const options = {
      ...OBJECTS,
      params: { apikey: key },
      heartbeatIntervalMs: HEARTBEAT_MS,
      timeout: ANSWER_MS,
      reconnectAfterMs: () => RETRY_MS,
      rejoinAfterMs: () => RETRY_MS,
      // A phone scoring from a board may well lie there with its screen off.
      reconnectWhenHidden: true,
      ...(transport ? { transport } : {}),
    };
    this.#socket = new Socket(url.replace(/\/websocket$/, ''), options as unknown as Partial<SocketConnectOption>);
    setInterval(() => this.#sweep(), MINUTE_MS);
  }

  get up(): boolean {
    return this.#socket.isConnected();
  }

  has(name: string): boolean {
    return this.#topics.has(name);
  }

  /** Messages on this topic get through. */
  joined(name: string): boolean {
    const topic = this.#topics.get(name);
    return !!topic && this.#isJoined(topic);
  }

  rtJoin(name: string, handler: Handler): void {
    const topic = this.#topics.get(name);
    if (!topic) {
      this.#register(name, { channel: null, handler, sendOnlySince: null, waiting: [] });
      return;
    }
    clearTimeout(topic.leaving);
    Object.assign(topic, { handler, sendOnlySince: null, leaving: undefined });
  }

  /** What still waits to be sent on it goes out first. */
  rtLeave(name: string): void {
    const topic = this.#topics.get(name);
    if (!topic) return;
    topic.handler = () => {};
    if (topic.waiting.length > 0) topic.leaving ??= setTimeout(() => this.#drop(name), LAST_WORDS_MS);
    else this.#drop(name);
  }

  /** `late`: still worth sending when the topic is joined only later. */
  rtSend(name: string, message: object, late = true): void {
    const topic =
      this.#topics.get(name) ??
      this.#register(name, { channel: null, handler: () => {}, sendOnlySince: Date.now(), waiting: [] });
    if (late || this.#isJoined(topic)) topic.waiting.push(message);
    this.#flush(name, topic);
  }

  /** Reconnects at once when the socket only looks alive, as after a sleep or a lost Wi-Fi. */
  check(): void {
    if (!this.up) return;
    const dead = setTimeout(() => this.#reconnect(), ANSWER_MS);
    this.#socket.ping(() => clearTimeout(dead));
  }

  close(): void {
    for (const name of [...this.#topics.keys()]) this.#drop(name);
    this.#socket.disconnect();
  }

  #reconnect(): void {
    this.#socket.disconnect();
    this.#socket.connect();
  }

  #register(name: string, topic: Topic): Topic {
    this.#topics.set(name, topic);
    this.#socket.connect();
    this.#join(name, topic);
    return topic;
  }

  #join(name: string, topic: Topic): void {
    const channel = this.#socket.channel(`realtime:${name}`, JOIN);
    topic.channel = channel;
    const isCurrent = () => this.#topics.get(name) === topic && topic.channel === channel;
    channel.on('broadcast', (frame?: { payload?: unknown }) => {
      if (isCurrent()) topic.handler(frame?.payload ?? {});
    });
    // The library forgets a topic that the service has closed.
    channel.onClose(() => {
      if (isCurrent()) setTimeout(() => isCurrent() && this.#join(name, topic), RETRY_MS);
    });
    channel.join().receive('ok', () => {
      if (!isCurrent()) return;
      // The channel counts as joined once all who wait for this answer have heard it.
      queueMicrotask(() => {
        this.#flush(name, topic);
        this.onJoined(name);
      });
    });
  }

  #isJoined = ({ channel }: Topic): boolean => this.up && channel?.state === 'joined';

  #flush(name: string, topic: Topic): void {
    if (!this.#isJoined(topic)) return;
    for (const payload of topic.waiting.splice(0)) {
      topic.channel?.push('broadcast', { type: 'broadcast', event: 'msg', payload });
    }
    if (topic.leaving) this.#drop(name);
  }

  #drop(name: string): void {
    const topic = this.#topics.get(name);
    this.#topics.delete(name);
    clearTimeout(topic?.leaving);
    topic?.channel?.leave();
  }

  #sweep(): void {
    for (const [name, { sendOnlySince }] of this.#topics) {
      if (sendOnlySince !== null && Date.now() - sendOnlySince > SEND_ONLY_MS) this.rtLeave(name);
    }
  }
}
