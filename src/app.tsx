import './host/host.css';
import { render } from 'preact';
import { startBoard } from './board';
import { FinderPill } from './board/finder';
import { HealthBanner } from './board/watchdog';
import { publishEdition } from './common/edition';
import { startHost } from './host';
import { FullScreenButton } from './host/chrome/full-screen';
import { chooseLook } from './host/duties';
import { GameOverlay } from './host/overlay';
import { createStage } from './host/stage';
import { Toast } from './host/toast';
import { startMenus } from './menus';

chooseLook();
publishEdition();

const stage = createStage();
render(
  <>
    <GameOverlay />
    <FullScreenButton />
    <HealthBanner />
    <FinderPill />
    <Toast />
  </>,
  document.body.appendChild(document.createElement('div')),
);

startHost(stage);
startBoard();
startMenus(stage);
