import { pluginDoor } from './platform';

export interface IosBuild {
  build?: number;
  /** Installed by a developer. */
  developer?: boolean;
  testFlight?: boolean;
}

/** Only on iOS, and not in its older builds. */
export const buildInfo = pluginDoor<{ get(): Promise<IosBuild> }>('PlixBuildInfo');
