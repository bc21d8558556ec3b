import { pluginDoor } from './platform';

/** A copy of the app's web content on this device. The one that came with the native app has the id "builtin". */
export interface Bundle {
  id: string;
  version: string;
}

export interface Manifest {
  version: string;
  url: string;
  checksum: string;
}

export interface LiveUpdateFacility {
  /** A new bundle that is never marked good is dropped for the one before. */
  markGood(): Promise<void>;
  current(): Promise<{ bundle?: Bundle }>;
  /** The native app's version name. */
  builtInVersion(): Promise<{ version: string }>;
  /** Rejects when the download fails or does not match the checksum. */
  download(manifest: Manifest): Promise<Bundle>;
  queueForNextStart(bundle: { id: string }): Promise<void>;
  /** Restarts the app into the bundle. */
  switchTo(bundle: { id: string }): Promise<void>;
}

export const liveUpdateFacility = pluginDoor<LiveUpdateFacility>('PlixLiveUpdate');
