import { signal } from '@preact/signals';
import { attempt, isRecord } from '../../../common/guard';
import { Timer } from '../../../common/time';

const RETRY_MS = 3000;

export type LinkState = 'none' | 'connecting' | 'linked' | 'retrying' | 'bad-address';

function dartIn(frame: unknown): unknown {
  const content: unknown = attempt(() => JSON.parse(String(frame))) ?? frame;
  return isRecord(content) ? (content.dart ?? content.hit ?? content) : content;
}

/** A WebSocket on which a scorer delivers darts, reopened for as long as the page lives. */
export class ScorerLink {
  readonly state = signal<LinkState>('none');
  readonly #retry = new Timer();
  #socket: WebSocket | undefined;

  constructor(private readonly onDart: (raw: unknown) => void) {}

  /** Replaces the link there was. Without an address there is none. */
  connect(address: string | null): void {
    this.#retry.cancel();
    if (this.#socket) Object.assign(this.#socket, { onclose: null }).close();
    this.#socket = address ? attempt(() => new WebSocket(address)) : undefined;
    if (!this.#socket) {
      this.state.value = address ? 'bad-address' : 'none';
      return;
    }
    this.state.value = 'connecting';
    this.#socket.onopen = () => (this.state.value = 'linked');
    this.#socket.onmessage = ({ data }) => this.onDart(dartIn(data));
    this.#socket.onclose = () => {
      this.state.value = 'retrying';
      this.#retry.start(RETRY_MS, () => this.connect(address));
    };
  }
}
