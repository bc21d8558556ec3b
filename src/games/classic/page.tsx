/*
 * Runs one classic game as a whole page, with the state signal deciding what is drawn: null gives
 * the setup sheet, a running state the game's own Play, and a state that is over the results
 * sheet. A dart enters through handleDart, which keeps the old state for undo, reports the dart to
 * PlixStats, lets the game's rules make the next state, and then finishes at once, after a wait or
 * not yet.
 */
import { signal } from '@preact/signals';
import { type ComponentChildren, render } from 'preact';
import { BULL, MISS } from '../../common/dart';
import { seatName } from '../../common/names';
import { range } from '../../common/numbers';
import { Timer } from '../../common/time';
import { longestWord } from '../../common/wording';
import type { Hit } from '../../contract/dart';
import type { GameMeta } from '../../contract/games';
import type { LaunchOptions, TurnHint } from '../../contract/launch';
import type { FinishRow, ScoreOrder } from '../../contract/record';
import { Banner, hideBanner } from '../../ui/banner';
import { Chips } from '../../ui/chips';
import { Field, NameFields, type ResultRow, Results, Sheet, SheetButton } from '../../ui/sheet';
import { acceptDarts, closing, PlixStats } from '../bridge';
import { GoOnButton } from '../bridge/go-on';
import { lastVisitShows } from './called';
import { offline, Tools } from './controls';
import { remember } from './history';
import { parse } from './parse';
import { Confetti } from './won';

interface ClassicState {
  /** The seat to throw. */
  cur: number;
  over: boolean;
}

export interface Outcome {
  kicker: string;
  headline: string;
  line: string;
  /** Best first. */
  rows: (ResultRow & FinishRow)[];
  /** Lies behind the results. */
  backdrop: ComponentChildren;
}

/** A classic game: three darts a visit, a setup sheet, a play screen and a results sheet. */
interface ClassicGame<State extends ClassicState> {
  meta: Pick<GameMeta, 'key' | 'title' | 'max' | 'setup'>;
  scoreOrder: ScoreOrder;
  kicker: string;
  /** The game's own rows of the setup sheet. */
  Settings?(): ComponentChildren;
  takeOptions?(options: LaunchOptions): void;
  /** Both may show banners; the rules they call stay pure. */
  begin(names: string[]): State;
  /**
   * Must return a new state and leave the given one as it was, because the undo stack holds that
   * very object.
   */
  play(state: State, dart: Hit): { state: State; visitEnded: boolean };
  /** For a game that is decided but not yet over: how long its results wait. No dart counts meanwhile; undo does. */
  resultsIn?(state: State): number | null;
  aim(state: State): Hit;
  /**
   * Called for the record and again whenever the results sheet is drawn, so it must have no side
   * effects.
   */
  outcome(state: State): Outcome;
  /** The record has gone to the host. */
  finished?(state: State): void;
  /** Draws a `pl-hud`, with `children` (the page's own Undo and Miss) at its foot. */
  Play(props: { state: State; children: ComponentChildren }): ComponentChildren;
}

/** Runs a classic game as the whole page. */
export function runClassic<State extends ClassicState>(game: ClassicGame<State>): void {
  const { key, title, max, setup } = game.meta;
  const count = signal(2);
  const names = signal<readonly string[]>([]);
  const state = signal<State | null>(null);
  const resultsTimer = new Timer();
  let history: State[] = [];

  const seats = () => range(0, count.value - 1);
  // A wait of 0 or null counts as undecided, so a game that wants its results at once has to set
  // `over` instead.
  const decided = (now: State) => now.over || !!game.resultsIn?.(now);

  function start(): void {
    const players = seats().map((seat) => seatName(names.value[seat], seat));
    history = [];
    PlixStats.start(
      key,
      players.map((name) => ({ name })),
      { title, scoreOrder: game.scoreOrder },
    );
    state.value = game.begin(players);
  }

  // Marks a copy as over, since a game that was waiting for its results has not set the flag
  // itself. Cancelling the timer keeps a finish that came early, by a rematch or by closing, from
  // being followed by a second one.
  function finish(last: State): void {
    const over = { ...last, over: true };
    resultsTimer.cancel();
    state.value = over;
    PlixStats.finish(game.outcome(over).rows, true);
    game.finished?.(over);
  }

  function handleDart(input: unknown): void {
    const dart = parse(input);
    const before = state.value;
    if (!dart || (!before && PlixStats.online)) return;
    // Either bull starts a game, as the segment alone is compared. That dart is not counted in the
    // new game.
    if (!before || before.over) {
      if (dart.segment === BULL) start();
      return;
    }
    if (decided(before)) {
      // The other device's wait may have run out already, and there this bull starts the rematch.
      if (!PlixStats.online || dart.segment !== BULL) return;
      finish(before);
      start();
      return;
    }
    history = remember(history, before);
    // The seat comes from the state before the dart, because play may already have moved `cur` on
    // to the next player.
    PlixStats.dart(before.cur, dart);
    const step = game.play(before, dart);
    state.value = step.state;
    if (step.visitEnded) PlixStats.visitEnd();
    const waitMs = game.resultsIn?.(step.state);
    if (step.state.over) finish(step.state);
    else if (waitMs) resultsTimer.start(waitMs, () => finish(step.state));
  }

  acceptDarts(handleDart);
  closing.on(() => {
    const last = state.value;
    if (last && !last.over && decided(last)) finish(last);
  });
  // Takes back one dart by restoring the whole state before it, so undoing the dart that ended a
  // visit also brings back its thrower. With an empty stack it returns quietly, but without a
  // running game it throws. The timer has to be cancelled, or it would finish the game from the
  // state just taken back.
  window.plixUndo = () => {
    if (!state.value || state.value.over) throw new Error('No game is running');
    const before = history.pop();
    if (!before) return;
    resultsTimer.cancel();
    state.value = before;
    hideBanner();
    PlixStats.undo();
  };
  window.plixTurn = (): TurnHint | null => {
    const now = state.value;
    if (!now) return null;
    if (decided(now)) return PlixStats.online ? PlixStats.rematchTurn() : null;
    return { seat: now.cur, aim: game.aim(now), ...(lastVisitShows.value && { showing: true }) };
  };

  function SetupSheet() {
    // Copies the list, so that the signal sees a new value. Names outlast a lower count: going
    // from 4 players to 2 and back shows the third and fourth again.
    const rename = (seat: number, name: string) => (names.value = Object.assign([...names.value], { [seat]: name }));
    return (
      <Sheet kicker={game.kicker} title={title.toUpperCase()} lede={setup}>
        {game.Settings && <game.Settings />}
        <Field label="Players">
          <Chips
            numeric
            options={range(1, max).map((n) => [n, String(n)] as const)}
            current={count.value}
            set={(n) => (count.value = n)}
          />
          <NameFields names={seats().map((seat) => names.value[seat] ?? '')} rename={rename} />
        </Field>
        <div class="pl-actions">
          <SheetButton label="START" onClick={offline(start)} />
          <span class="pl-hint">Or throw the bull to start</span>
        </div>
      </Sheet>
    );
  }

  function ResultsSheet({ kicker, headline, line, rows, backdrop }: Outcome) {
    const winner = (
      <span class="won-name" style={{ '--letters': headline.length, '--longest': longestWord(headline) }}>
        {headline}
      </span>
    );
    return (
      <Sheet center kicker={kicker} title={winner} lede={line}>
        <div class="won-lights" />
        {backdrop}
        <Confetti />
        <Results rows={rows} draw={rows[1]?.placed === 1} />
        <div class="pl-actions">
          <GoOnButton label="PLAY AGAIN" note="Throw the bull" onClick={start} />
          {!PlixStats.online && (
            <SheetButton ghost label="NEW GAME" note="Back to setup" onClick={() => (state.value = null)} />
          )}
        </div>
      </Sheet>
    );
  }

  function Page() {
    const now = state.value;
    if (!now) return <SetupSheet />;
    if (now.over) return <ResultsSheet {...game.outcome(now)} />;
    return (
      <>
        <game.Play state={now}>
          <Tools miss={() => handleDart(MISS)} />
        </game.Play>
        <Banner />
      </>
    );
  }

  // Once a game is on, a roster changes nothing. Before that, the options are taken even from an
  // empty one, and a longer roster than `max` is cut: 10 names with a `max` of 8 make 8 seats.
  render(<Page />, document.body);
  PlixStats.onRoster((roster) => {
    if (state.value) return;
    game.takeOptions?.(PlixStats.options);
    if (!roster.length) return;
    count.value = Math.min(max, roster.length);
    names.value = roster.map(({ name }) => name);
    if (PlixStats.options.autostart || PlixStats.online) start();
  });
}
