/*
 * Boots the app in three steps. The look, the edition and the updates are dealt with first, before
 * anything is on screen. Then one tree of overlays, notices and dialogs is mounted, and after it
 * the host, board, camera, online, web, kiosk and menu parts are started in turn.
 */
import './host/host.css';
import { startBoard } from './board';
import { FinderPill } from './board/finder';
import { HealthNotice, HealthPanel } from './board/watchdog';
import { CameraLayer, CameraNotice, startCamera } from './camera';
import { startCareers } from './career';
import { isHomeEdition, publishEdition } from './common/edition';
import { startHost } from './host';
import { AskModal } from './host/chrome/ask';
import { chooseLook } from './host/duties';
import { KeyboardHelp } from './host/keyboard/help';
import { GameOverlay } from './host/overlay';
import { createStage } from './host/stage';
import { Toast } from './host/toast';
import { startMenus } from './menus';
import { startOnline } from './online';
import { startWebMode } from './service/web-mode';
import { mount } from './ui/mount';
import { startUpdates } from './updates';
import { startKiosk } from './venue/kiosk';

chooseLook();
publishEdition();
startUpdates();

/**
 * Created once and handed to both startHost and startMenus, so the two work on the same stage.
 */
const stage = createStage();
mount(
  <>
    <GameOverlay>
      <HealthNotice />
      <CameraNotice />
    </GameOverlay>
    <AskModal />
    <HealthPanel />
    <CameraLayer />
    <FinderPill />
    <Toast />
    <KeyboardHelp />
  </>,
);

startHost(stage);
startBoard();
startCamera();
startOnline();
startWebMode();
startKiosk();
startMenus(stage);
// Depends on the edition, so any other edition runs without careers.
if (isHomeEdition()) startCareers();
