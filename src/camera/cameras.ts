// What this device's camera can do, and which of its cameras is in use.
import { signal } from '@preact/signals';
import { storage } from '../common/storage';
import type { CameraDevice } from '../contract/camera';
import { toast } from '../host/toast';
import { cameraPlugin } from '../native/camera';
import { device } from './state';

const CHOICE_KEY = 'plix-camera-device';

const list = signal<CameraDevice[]>([]);
let inUse = '';

export const chosenCamera = (): string => storage.get(CHOICE_KEY) ?? '';
export const currentCamera = (): string => inUse || chosenCamera();
export const cameras = (): CameraDevice[] => list.value;

const named = (matches: (camera: CameraDevice) => boolean): string | undefined => list.value.find(matches)?.name;

export const cameraName = (): string =>
  named(({ id }) => id === currentCamera()) ?? named(({ kind }) => kind === 'back') ?? list.value[0]?.name ?? 'Camera';

export function pickCamera(id: string, quietly = false): void {
  storage.set(CHOICE_KEY, id);
  cameraPlugin()
    ?.setDevice({ id: id || undefined })
    .catch(() => {});
  inUse = id;
  if (!quietly) toast(`Camera: ${named((camera) => camera.id === id) ?? 'Back camera'}`);
}

export async function listCameras(): Promise<CameraDevice[]> {
  const answer = await cameraPlugin()
    ?.cameras()
    .catch(() => null);
  list.value = answer?.cameras ?? [];
  inUse = answer?.current ?? '';
  const usb = list.value.find(({ kind }) => kind === 'usb');
  if (answer?.mac && usb && !chosenCamera()) pickCamera(usb.id, true);
  return list.value;
}

/** Asks the device again; null when it does not answer. */
export async function probeDevice() {
  const status = await cameraPlugin()
    ?.status()
    .catch(() => null);
  if (!status) return null;
  const { available = false, reason = '', permission } = status;
  device.value = { available, reason, denied: permission === 'denied' };
  if (available) await listCameras();
  return device.value;
}
