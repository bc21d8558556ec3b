import type { Object3D, Texture, Vector3 } from 'three';
import type { SceneClock } from '../../../scene/timers';
import type { SOUNDS } from '../sounds';
import type { Effects } from './effects';

export type Moment = keyof typeof SOUNDS;

/** What the parts of the world share. */
export interface Props {
  models: ReadonlyMap<string, Object3D>;
  pictures: ReadonlyMap<string, Texture>;
  light: boolean;
  /** What polished metal mirrors. */
  shine: Texture;
  clock: SceneClock;
  effects: Effects;
  mood: Mood;
  /** Tells the page, which makes the sound. */
  tell(moment: Moment): void;
  jolt(amount: number): void;
  /** Draws the camera's eye to a point for a while. */
  look(at: Vector3, weight: number, seconds: number, back?: number): void;
}

/** The hall's state of mind, which lights, crowd and camera follow. */
export interface Mood {
  mode: 'lobby' | 'play' | 'win';
  /** The crowd's excitement. It dies down by itself. */
  boost: number;
  /** A flash of the key light. */
  flash: number;
  /** The Sudden Death look, 0 to 1, and where it is bound for. */
  death: number;
  deathTarget: number;
  /** The ropes shake along an axis. */
  ropes: { strength: number; axis: 'x' | 'z' };
  /** The bell's swing. */
  bell: number;
}

export const excite = (mood: Mood, amount: number): void => {
  mood.boost = Math.max(mood.boost, amount);
};
