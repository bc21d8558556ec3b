// What the screen shows, each written only when it changes.
import { type Signal, signal } from '@preact/signals';
import type { CameraDevice } from '../../contract/camera';
import { coversGame } from '../../host/covers';
import type { Gauge, Instruction } from './advice';
import type { Picture } from './demo';
import type { ScreenState } from './live';
import type { Drawn } from './pose';

export const open = coversGame(signal(false));
/** On the page still, while it fades away. */
export const present = signal(false);
export const state = signal<ScreenState>('');
export const upright = signal(false);
/** The camera's live view lies over the page, and draws what belongs to the picture. */
export const liveView = signal(false);
/** Another `turn` fades in; without one, the text changes at once. */
export const instruction = signal<(Instruction & { turn: number | null }) | null>(null);
export const gauges = signal<Gauge[]>([]);
/** 0 to 100, to one decimal. */
export const lock = signal(0);
/** Lit segments of the darkness meter, of ten. */
export const light = signal(0);
export const drawn = signal<Drawn | null>(null);
export const hero = signal(false);
export const zoom = signal(1);
/** The picture's place in the window. */
export const area = signal({ top: 0, left: 0, width: 0, height: 0 });
export const cameras = signal<CameraDevice[]>([]);
export const currentCamera = signal('');
export const menuOpen = signal(false);
/** The player wants to know which devices can score. */
export const devicesAsked = signal(false);
/** Only in a browser's demo. */
export const picture = signal<Picture | null>(null);
/** The demo holds this moment still. */
export const still = signal(false);

export function show<Value>(in_: Signal<Value>, value: Value): void {
  if (JSON.stringify(in_.peek()) !== JSON.stringify(value)) in_.value = value;
}
