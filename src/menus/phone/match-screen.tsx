/*
 * Draws the Match screen, where a 501, a 301 or a round of the clock is set up and started. Its
 * controls write to the shared `setup` signal through `change`, `chooseMode` and `stepLegs`, and
 * the screen redraws from that signal, so it keeps no state of its own. The seats come from the
 * phone's lineup, and their number decides how the legs are worded. `startMatch` is called by the
 * button at the foot.
 */
import { Minus, Play, Plus } from 'lucide';
import { Icon } from '../../ui/icon';
import { Row } from '../settings/device-rows';
import { startMatch } from './actions';
import { change, chooseMode, gameOf, lengthText, setup, stepLegs } from './match';
import { Segments } from './parts';
import { seats } from './players/lineup';
import { SeatList } from './players/seat-list';
import { TopBar } from './top-bar';

/**
 * Pairs of value and text. `as const` keeps the values literal, so that they fit `MatchMode` in
 * `chooseMode`.
 */
const MODES = [
  ['501', '501'],
  ['301', '301'],
  ['Clock', 'Clock'],
] as const;

const COUNTS = [
  ['Singles', 'Any hit'],
  ['Doubles', 'Doubles'],
  ['Trebles', 'Trebles'],
] as const;

/**
 * Steps by two, which keeps the number odd: 3 becomes 5 or 1. The buttons stop at 1 and 11, the
 * same bounds that `stepLegs` clamps to, so a change there must be made here as well. With 5 legs
 * the text is "Best of 5" for two seats and "First to 3" for three.
 */
function Legs() {
  const { legs } = setup.value;
  return (
    <div class="s-row">
      <b>Legs</b>
      <span class="p-stepper">
        <button
          type="button"
          class="pl-round"
          aria-label="Fewer legs"
          disabled={legs <= 1}
          onClick={() => stepLegs(-2)}
        >
          <Icon of={Minus} />
        </button>
        <output>{lengthText(legs, seats.value.length)}</output>
        <button type="button" class="pl-round" aria-label="More legs" disabled={legs >= 11} onClick={() => stepLegs(2)}>
          <Icon of={Plus} />
        </button>
      </span>
    </div>
  );
}

export function MatchScreen() {
  const { mode, dout, din, clockCount } = setup.value;
  const game = gameOf(mode);
  // The clock swaps the legs and doubles for a count. What was set for legs and double out stays
  // in `setup` and is there again on return to a 501.
  const isClock = mode === 'Clock';
  return (
    <>
      <div class="p-scroll p-match">
        <TopBar />
        <div class="p-page">
          <header>
            <h1>Match</h1>
            <p>{isClock ? '1 to 20, then the bull. Fewest darts wins.' : 'Standard darts, scored for you'}</p>
          </header>
          <div class="p-modes">
            <Segments label="Game" options={MODES} current={mode} set={chooseMode} />
          </div>
          {isClock ? (
            <div class="p-card p-count">
              <b>Count</b>
              <Segments
                label="Count"
                options={COUNTS}
                current={clockCount}
                set={(count) => change({ clockCount: count })}
              />
            </div>
          ) : (
            <div class="p-card">
              <Legs />
              <Row title="Double out" line="Finish on a double" on={dout} press={() => change({ dout: !dout })} />
              <Row title="Double in" line="Start scoring on a double" on={din} press={() => change({ din: !din })} />
            </div>
          )}
          <section>
            <h2>Players</h2>
            <SeatList game={game} compact />
          </section>
        </div>
      </div>
      <footer class="p-start">
        <button type="button" class="pl-btn" onClick={startMatch}>
          <Icon of={Play} />
          Start {game.title}
        </button>
      </footer>
    </>
  );
}
