/*
 * Ties the board to the rest of the app. Darts and takeouts go through `afterFix` to the router,
 * while link changes go to the menus, the activity log and the web server. `startBoard` attaches
 * these handlers before it looks for a board, so the first status and the first dart find them in
 * place. A launched game then restarts the count of a connected board, or has an idle one linked.
 */
import { urlParam } from '../common/device';
import { isHomeEdition } from '../common/edition';
import { attempt } from '../common/guard';
import { boardChosen, boardScreens, boardSetupOpen, boardState, noBoard } from '../host/board-state';
import { afterFix } from '../host/fix/held';
import { postToGame } from '../host/frame';
import { boardPort, route, turn } from '../host/router/router';
import { dartsInTurn } from '../host/router/rules';
import { gameLaunched } from '../host/session';
import { webServer } from '../native/web-server';
import { plixLog } from '../service/activity-log';
import { calibrateBoard } from './calibrate';
import { askOnFirstLaunch, findBoard } from './finder';
import { askOnly, board, linkBoard, searchBoard, stopLooking, storedAddress, tellMenus } from './link';
import { openConn, openWizard } from './screens';
import { startWatchdog } from './watchdog';

const FIGURES_MS = 3000;
const HAND_SCORING_CHECK_MS = 1000;
/** For menus that mount late. */
const FIRST_STATUS_MS = [400, 1200];

function routeDarts(): void {
  // `endsVisit` is worked out as the dart arrives, not inside the callback, so it reflects the
  // turn at that moment.
  board.thrown.on((dart) => {
    attempt(() => window.plixTrainDoza?.(dart));
    // The board makes up the misses of a short visit as its darts are pulled.
    const endsVisit = !dart.segment && dartsInTurn(turn.value) > 0;
    afterFix('dart', (at, stray) => route({ type: 'board-dart', dart, stray }, at), endsVisit);
  });
  const pass = (kind: 'takeout' | 'other', type: 'board-counted-three' | 'board-takeout' | 'board-empty') =>
    afterFix(kind, (at) => route({ type }, at));
  board.removeDarts.on(() => pass('other', 'board-counted-three'));
  board.takeout.on(() => pass('takeout', 'board-takeout'));
  // The event carries a flag; only a board that has become empty is passed on.
  board.boardEmpty.on((empty) => empty && pass('takeout', 'board-empty'));
  // The index counts from 0 and the log from 1. The loop posts one message per missed dart: a
  // report of 5 gives three, and 0 gives none.
  board.gap.on((lost, dartIndex) => {
    plixLog('board', { missed: lost, at_dart: dartIndex + 1, transport: board.stats?.transport });
    // A visit has three darts, whatever index a faulty report names.
    for (let told = 0; told < Math.min(lost, 3); told++) postToGame({ type: 'plix:noread', why: 'gap' });
  });
  boardPort.restartCount = () => board.startGame();
}

function reportStatus(): void {
  board.status.on((state) => {
    // Must come before `tellMenus`, which reads the state from `boardState`.
    boardState.value = state;
    if (board.connected) afterFix('other', () => route({ type: 'board-linked' }));
    plixLog('board', { state, ip: board.ip });
    tellMenus();
    if (board.connected && board.ip)
      webServer()
        ?.setBoard({ ip: board.ip })
        .catch(() => {});
  });
  for (const ms of FIRST_STATUS_MS) setTimeout(tellMenus, ms);
  setInterval(() => {
    const { stats, state } = board;
    // `state` stands after the spread so that it wins over a field of the same name. A missing or
    // zero `rtt` is passed on unrounded.
    if (stats) postToGame({ type: 'plix:boardstat', ...stats, rtt: stats.rtt && Math.round(stats.rtt), state });
  }, FIGURES_MS);
}

async function readyForGame(): Promise<void> {
  if (board.connected) {
    board.send('info');
    // The board may hold darts from before the launch, so its count starts over.
    board.startGame();
  } else if (board.state === 'idle' && !noBoard() && !askOnly()) {
    // The network is searched only when no address is stored. Without a result the board stays
    // idle.
    const address = storedAddress() ?? (await searchBoard());
    if (address) linkBoard(address);
  }
}

export function startBoard(): void {
  startWatchdog();
  routeDarts();
  reportStatus();
  gameLaunched.on(readyForGame);
  // A game page can choose scoring by hand too, by writing the setting.
  setInterval(
    () => noBoard() && board.state !== 'idle' && !boardSetupOpen.value && stopLooking(),
    HAND_SCORING_CHECK_MS,
  );

  // Opens the wizard at the furthest step that makes sense: calibration needs a connected board,
  // and Wi-Fi a chosen one.
  boardScreens.calibrate = () => openWizard(board.connected ? 'configure' : boardChosen() ? 'wifi' : 'choose');
  boardScreens.open = () => (isHomeEdition() && !board.connected ? openWizard() : openConn());
  Object.assign(window, {
    plixBoard: board,
    plixBoardLog: board.log,
    // Wrapped so that an argument from the caller isn't taken for a step.
    plixBoardWizard: () => openWizard(),
    plixOpenConn: openConn,
    plixCalibrate: calibrateBoard,
  });

  // Skips only the start-up search and the first-launch question; the handlers above stay
  // attached.
  if (urlParam('noboard') !== null) return;
  findBoard();
  askOnFirstLaunch();
}
