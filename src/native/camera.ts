import type { CameraArea, CameraDevice, CameraGeo, CameraOverlay } from '../contract/camera';
import { pluginDoor } from './platform';

/** Numbers may come as text. */
export interface CameraDart {
  segment?: number | string;
  multiplier?: number | string;
  ring?: string;
  /** The shot's name, for the log. */
  label?: string;
}

export interface CameraShot {
  image: string;
  width: number;
  height: number;
  zoom: number;
  device: string;
}

export interface CameraPlugin {
  status(): Promise<{ available?: boolean; reason?: string; permission?: string }>;
  cameras(): Promise<{ cameras?: CameraDevice[]; current?: string; mac?: boolean }>;
  /** No id chooses the default. */
  setDevice(options: { id?: string }): Promise<void>;
  /** Rejects with the code "denied" when camera access is refused, else with a message that the player may see. */
  start(options: CameraArea & { deviceId?: string; setup?: CameraOverlay }): Promise<void>;
  stop(): Promise<void>;
  setFrame(area: CameraArea): Promise<void>;
  /** An empty one clears the view's drawing. Older apps lack it. */
  setOverlay?(overlay: CameraOverlay | Record<string, never>): Promise<void>;
  /** Older apps lack it. */
  zoom?(options: { z: number }): Promise<void>;
  capture(): Promise<CameraShot>;
  openSettings(): Promise<void>;
  addListener(event: 'dart', listener: (dart: CameraDart) => void): unknown;
  /** "recalibrate": the device was moved. "undo": the view's own button. */
  addListener(event: 'takeout' | 'recalibrate' | 'undo', listener: () => void): unknown;
  addListener(event: 'geo', listener: (geo: CameraGeo) => void): unknown;
  /** The header's buttons. */
  addListener(event: 'setup', listener: (press: { action?: 'back' | 'camera' }) => void): unknown;
}

/** Scores by the device's own camera, whose live picture it shows in a native view over the page. */
export const cameraPlugin = pluginDoor<CameraPlugin>('PlixCamera');
