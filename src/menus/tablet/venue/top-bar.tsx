/*
 * Shows the clock, the board's status and, in pub mode, the venue's name; a tap on the status
 * opens the board screens.
 */
import { boardScreens } from '../../../host/board-state';
import { refreshed } from '../../refreshed';
import { boardStatus } from '../board-status';
import { VENUE } from './content';
import { Badge } from './page';
import { pubMode } from './pub';

/** "20:15", "Tue 14 Oct". */
function clockText(now: Date): [time: string, date: string] {
  // The en-GB text may have a comma after the weekday, which is taken out below.
  const date = now.toLocaleDateString('en-GB', { weekday: 'short', day: 'numeric', month: 'short' });
  return [now.toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit' }), date.replace(',', '')];
}

export function TopBar() {
  // The time itself is no signal. Reading this one subscribes the bar, so it draws again with a
  // new time.
  void refreshed.value;
  const [time, date] = clockText(new Date());
  const { colour, line } = boardStatus.value;
  return (
    <header class="v-bar">
      <p>
        <b>{time}</b> {date}
      </p>
      {pubMode.value && (
        <p class="v-bar-venue">
          <Badge />
          {VENUE.name} · Pub mode
        </p>
      )}
      <button type="button" onClick={() => boardScreens.open()}>
        <i class="h-dot" style={{ color: colour }} />
        {line}
      </button>
    </header>
  );
}
