/*
 * Shows the standard darts screen: a card for 501/301, one for Around the Clock, and the recent
 * matches. Both cards write straight to the shared settings in `chosen`, so there is nothing to
 * save before moving on. Their buttons then call `setUpGame` with just the game, and the choices
 * made here wait in those settings.
 */
import './match.css';
import { ArrowRight } from 'lucide';
import { classes } from '../../../ui/classes';
import { Dartboard } from '../../../ui/dartboard';
import { Icon } from '../../../ui/icon';
import { CLOCK, X01 } from '../../catalogue/catalogue';
import type { GameChoice } from '../../catalogue/tiles';
import { gameOpts, match, setGameOpts, setMatch } from '../../settings/chosen';
import { countsOf, plain } from '../../settings/game-options';
import { startingOn } from '../../settings/match';
import { checkRows, matchRow } from '../../settings/rows';
import { RecentMatches } from '../home/player';
import { ScreenHead, Segments } from '../parts';
import { SettingRows } from '../settings/setting-rows';
import { setUpGame } from '../start-game';

/**
 * The second text only describes the rule. The check in is really set by `startingOn` when the
 * button is tapped, so the two must agree: 301 brings Double in, 501 Straight.
 */
const STARTS = [
  [501, 'DOUBLE OUT'],
  [301, 'DOUBLE IN · DOUBLE OUT'],
] as const;

/**
 * Widened to `string` because `plain` would otherwise infer the three exact words, while the
 * current value below comes from `String()` as any text.
 */
const CLOCK_COUNTS = plain<string>('Singles', 'Doubles', 'Trebles');

/**
 * The 501/301 button is the main one on the screen; any other game gets the quieter ghost style.
 */
function ChoosePlayers({ game, label }: { game: GameChoice; label: string }) {
  return (
    <button type="button" class={classes('pl-btn', game !== X01 && 'ghost')} onClick={() => setUpGame(game)}>
      {label}
      <Icon of={ArrowRight} />
    </button>
  );
}

function X01Card() {
  const settings = match.value;
  // A shorter list than `matchRows` gives, with three leg counts. If another number was chosen
  // elsewhere, such as 4, no chip is lit until one is tapped. The check rows are shared, so their
  // wording stays the same in both places.
  const rows = [matchRow(settings, 'First to', 'legs', countsOf('leg', [1, 3, 5])), ...checkRows(settings)];
  // The two players are a fixed sample, not the line-up; the real seats are chosen after the
  // button at the bottom.
  return (
    <section class="m-card m-match">
      <div class="m-starts">
        {STARTS.map(([x01, rule]) => (
          <button key={x01} type="button" aria-pressed={x01 === settings.x01} onClick={() => setMatch(startingOn(x01))}>
            <b>{x01}</b>
            <small>{rule}</small>
          </button>
        ))}
      </div>
      <SettingRows rows={rows} set={setMatch} />
      <div class="m-row m-sample">
        <span>Players</span>
        <p class="m-sample-seats">
          {[1, 2].map((seat) => (
            <span key={seat}>
              <b>P{seat}</b>Player {seat}
            </span>
          ))}
          <i>+</i>
        </p>
      </div>
      <ChoosePlayers game={X01} label={`Choose players for ${settings.x01}`} />
    </section>
  );
}

/**
 * Its one option is stored under the clock game's key, apart from the match settings. `String()`
 * turns the stored option into text for the comparison with the choices.
 */
function ClockCard() {
  return (
    <section class="m-card m-match m-clock">
      <Dartboard class="m-clock-board" />
      <p class="q-label">1–8 PLAYERS</p>
      <h2>Around the Clock</h2>
      <p class="m-about">Hit 1 to 20 in order, then the bull. Fewest darts wins.</p>
      <Segments
        options={CLOCK_COUNTS}
        current={String(gameOpts(CLOCK.key).clock)}
        set={(clock) => setGameOpts(CLOCK.key, { clock })}
      />
      <ChoosePlayers game={CLOCK} label="Choose players" />
    </section>
  );
}

export function MatchScreen() {
  return (
    <section class="m-page q-scroll">
      <ScreenHead kicker="MATCH" title="Standard darts" />
      <div class="m-matches">
        <X01Card />
        <ClockCard />
      </div>
      <RecentMatches />
    </section>
  );
}
