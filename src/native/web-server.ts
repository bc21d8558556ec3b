import { pluginDoor } from './platform';

export interface ServerStatus {
  running: boolean;
  /** What a computer on the same Wi-Fi opens; none while the tablet has no address there. */
  url?: string;
  /** How many browsers are connected. */
  clients?: number;
}

/** The tablet's own server, which serves the app to desktop browsers and tells them where the board is. */
export const webServer = pluginDoor<{
  start(options: { port: number; board: string | null }): Promise<ServerStatus>;
  stop(): Promise<ServerStatus | undefined>;
  getStatus(): Promise<ServerStatus>;
  setBoard(board: { ip: string }): Promise<void>;
}>('WebServer');
