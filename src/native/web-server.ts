import { pluginDoor } from './platform';

/** The tablet's own server, which serves the app to desktop browsers and tells them where the board is. */
export const webServer = pluginDoor<{ setBoard(board: { ip: string }): Promise<void> }>('PlixWeb');
