/*
 * Wires the page to its host and starts it: darts, no-reads, board status and the roster come in
 * through the bridge, while the host reaches undo and the current aim through functions on
 * `window`. Changes go through the intake functions into the shared state, which the rendered page
 * shows.
 */
import './activity';
import { render } from 'preact';
import { acceptDarts, onHostMessage, PlixStats } from '../bridge';
import { plixPLog, windowSize } from './activity';
import { startAccount } from './coach/account';
import { takeDart, takeNoRead, takeRoster, undo } from './intake';
import { boardStatus, checkDate, journal, log, target } from './state';
import { aimOf } from './target';
import { Page } from './view/page';

const DATE_CHECK_MS = 5000;

acceptDarts(takeDart);
onHostMessage('plix:noread', takeNoRead);
onHostMessage('plix:boardstat', (status) => (boardStatus.value = status));
window.plixUndo = undo;
window.plixTurn = () => {
  const aim = aimOf(target.value);
  return aim ? { seat: 0, aim } : { seat: 0 };
};

window.addEventListener('pagehide', () => journal.fold());
// Folds on hiding too, because a browser may discard a hidden page without firing `pagehide`.
document.addEventListener('visibilitychange', () => document.hidden && journal.fold());
setInterval(checkDate, DATE_CHECK_MS);
startAccount();

render(<Page />, document.body);
PlixStats.onRoster(takeRoster);
const { clientWidth, clientHeight } = document.body;
plixPLog('rendered', { ...windowSize(), wrap: `${clientWidth}x${clientHeight}`, darts: log.value.darts.length });
