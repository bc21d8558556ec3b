import type { Assets } from '../../../scene/assets';
import type { TargetCamera } from '../../../scene/camera';
import type { Breeze } from '../../../scene/materials';
import type { ByTeam, Team } from '../state';
import type { Effects } from './effects';
import type { Mode } from './layout';
import type { RamRun } from './ram-run';

/** What is on: every part of the world draws itself from this. */
export interface Show {
  /** Scene time in seconds. */
  t: number;
  mode: Mode;
  winner: Team | null;
  /** The win was, or is being, made by breaking the gate. */
  smashed: boolean;
  /** The Final Heave's nightfall and the Sudden Heave's stillness, each 0 to 1. */
  dusk: number;
  hush: number;
  readonly run: RamRun;
}

/** What the parts of the world are built from. */
export interface Props extends Assets {
  light: boolean;
  colors: ByTeam<string>;
  effects: Effects;
  breeze: Breeze;
  camera: TargetCamera;
}
