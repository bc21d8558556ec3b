/*
 * Draws the state of the board, the choice of how darts are scored and the defaults for a match.
 * The card on top follows the signals for the connection, and the segments show what byHand and
 * matchDefaults return at the time of drawing. A changed default goes through storeDefault, after
 * which `refreshed` is counted up and the screen is drawn again with the new value.
 */
import { calibrateBoard } from '../../../board/calibrate';
import { setNoBoard, storedAddress } from '../../../board/link';
import { boardConnected } from '../../../host/board-state';
import { refreshed } from '../../refreshed';
import { Group, Row } from '../../settings/device-rows';
import { boardFacts, byHand, connectBoard } from '../board';
import { type MatchDefaults, matchDefaults, storeDefault } from '../match';
import { enter } from '../navigation';
import { Segments, SubPage } from '../parts';

/**
 * The value is what setNoBoard receives, so `true` means playing without a board.
 */
const MODES = [
  [false, 'Board scores'],
  [true, 'By hand'],
] as const;
/**
 * Serves both the finish of 501 and the start of 301; `true` asks for a double in either.
 */
const CHECKS = [
  [true, 'Double'],
  [false, 'Straight'],
] as const;
/**
 * `as const` keeps each entry a pair of value and label, such as [3, '3'], so the number and not
 * its text reaches the store.
 */
const LEGS = [1, 3, 5].map((legs) => [legs, String(legs)] as const);

/**
 * The connection is tested first: a connected board gets its card with address and calibration
 * even when `look` is 'hand'. Without one, `look` picks the words and also serves as a class.
 */
function BoardCard() {
  const { look, brand } = boardFacts.value;
  if (boardConnected.value) {
    return (
      <section class="p-card p-board-card on">
        <p class="p-tags">
          <span>CONNECTED</span>
        </p>
        <h2>Board 1</h2>
        <p>{brand} · same Wi-Fi</p>
        <code>{storedAddress()}</code>
        <div>
          <button type="button" class="pl-btn" onClick={() => void calibrateBoard(true)}>
            Calibrate
          </button>
          <button type="button" class="pl-btn ghost" onClick={connectBoard}>
            Change board
          </button>
        </div>
      </section>
    );
  }
  const hand = look === 'hand';
  return (
    <section class={`p-card p-board-card ${look}`}>
      <p class="p-tags">
        <span>{hand ? 'BY HAND' : 'NOT CONNECTED'}</span>
      </p>
      <h2>{hand ? 'Scoring by hand' : 'No board connected'}</h2>
      <p>
        {hand
          ? 'Every game shows the score pad. Connect a board any time.'
          : 'Connect your PLIX ring or Doza on the same Wi-Fi.'}
      </p>
      <button type="button" class="pl-btn" onClick={connectBoard}>
        Connect a board
      </button>
    </section>
  );
}

export function BoardScreen() {
  // Reading the signal is what subscribes the screen to it; the number itself is of no use.
  void refreshed.value;
  const { dout, din301, legs } = matchDefaults();
  // Takes only what has changed: choosing three legs passes { legs: 3 } and says nothing of the
  // two check options.
  const store = (part: Partial<MatchDefaults>) => {
    storeDefault(part);
    // Has to follow the storing, or the screen would be drawn with the old default.
    refreshed.value++;
  };
  return (
    <SubPage title="Board & scoring">
      <BoardCard />
      <Group title="HOW DARTS ARE SCORED">
        <div class="p-pad">
          <Segments label="How darts are scored" options={MODES} current={byHand()} set={setNoBoard} />
          <small>Board scores reads every dart from your board. By hand shows a score pad, for any board.</small>
        </div>
      </Group>
      <Group title="MATCH DEFAULTS">
        <div class="s-row">
          <b>501 finish</b>
          <Segments label="501 finish" options={CHECKS} current={dout} set={(on) => store({ dout: on })} />
        </div>
        <div class="s-row">
          <b>301 start</b>
          <Segments label="301 start" options={CHECKS} current={din301} set={(on) => store({ din301: on })} />
        </div>
        <div class="s-row">
          <b>Legs</b>
          <Segments label="Legs" options={LEGS} current={legs} set={(count) => store({ legs: count })} />
        </div>
      </Group>
      <Group title="HELP">
        <Row title="Board not showing up?" line="Same Wi-Fi, other apps, restarting" press={() => enter('help')} />
      </Group>
    </SubPage>
  );
}
