/*
 * Ties the x01 controller to its host: darts, visit totals and undo come in, while turn hints,
 * best readings and the scoreboard's state go out.
 */
import { render } from 'preact';
import { isFiniteNumber } from '../../common/guard';
import { acceptDarts, onHostMessage, PlixStats, postToHost } from '../bridge';
import { parse } from '../classic/parse';
import { match, onScoreboard, settings, takeDart, takeRoster, takeVisit, undo } from './controller';
import { bestReading, turnBetweenLegs, turnInLeg } from './rules/aim';
import { Page } from './view/page';

acceptDarts((input) => {
  const dart = parse(input);
  if (dart) takeDart(dart);
});
onHostMessage('visit', ({ total }) => isFiniteNumber(total) && takeVisit(total));
// A signal's subscribe also runs at once, so the host is told the state at the start, before any
// match.
onScoreboard.subscribe((on) => postToHost({ type: 'plix:entry', on }));

window.plixUndo = undo;
window.plixTurn = () => {
  const now = match.value;
  if (!now) return null;
  if (onScoreboard.value) return turnInLeg(settings.value, now);
  if (!PlixStats.online) return null;
  return now.over ? PlixStats.rematchTurn() : turnBetweenLegs(now);
};
window.plixBest = (readings) => {
  const now = match.value;
  return now && !now.over ? bestReading(settings.value, now, readings) : null;
};

render(<Page />, document.body);
// Registered after the page is rendered, as a roster can start a match.
PlixStats.onRoster(takeRoster);
