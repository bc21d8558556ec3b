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
/** The app runs on a Mac, which has no back camera. */
export const onMac = signal(false);

export const chosenCamera = (): string => storage.get(CHOICE_KEY) ?? '';
export const currentCamera = (): string => inUse || chosenCamera();
export const cameras = (): CameraDevice[] => list.value;

const cameraInUse = (): CameraDevice | undefined =>
  list.value.find(({ id }) => id === currentCamera()) ??
  list.value.find(({ kind }) => kind === 'back') ??
  list.value[0];

export const cameraName = (): string => cameraInUse()?.name ?? 'Camera';

export function pickCamera(id: string, quietly = false): void {
  storage.set(CHOICE_KEY, id);
  cameraPlugin()
    ?.setDevice({ id: id || undefined })
    .catch(() => {});
  inUse = id;
  if (!quietly) toast(`Camera: ${list.value.find((camera) => camera.id === id)?.name ?? 'Back camera'}`);
}

/** The one after the camera in use, and from the last the first. */
export function nextCamera(): void {
  const current = cameraInUse();
  const next = current && list.value[(list.value.indexOf(current) + 1) % list.value.length];
  if (next) pickCamera(next.id);
}

export async function listCameras(): Promise<CameraDevice[]> {
  const answer = await cameraPlugin()
    ?.cameras()
    .catch(() => null);
  list.value = answer?.cameras ?? [];
  inUse = answer?.current ?? '';
  onMac.value = answer?.mac === true;
  const usb = list.value.find(({ kind }) => kind === 'usb');
  if (onMac.value && usb && !chosenCamera()) pickCamera(usb.id, true);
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
