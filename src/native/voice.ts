import { pluginDoor } from './platform';

/** `text` is all that was heard since the run began; a later report may reword it, and even shorten it. */
export interface Heard {
  text: string;
  final: boolean;
}

export interface VoicePlugin {
  /** Rejects with a message that the player may see. */
  start(): Promise<void>;
  stop(): Promise<void>;
  addListener(event: 'session', listener: () => void): unknown;
  addListener(event: 'heard', listener: (heard: Heard) => void): unknown;
  addListener(event: 'problem', listener: (problem: { message?: string; code?: unknown }) => void): unknown;
}

/** Speech recognition on the device. */
export const voicePlugin = pluginDoor<VoicePlugin>('PlixVoice');
