import { signal } from '@preact/signals';
import { type ComponentChildren, render } from 'preact';
import { MISS } from '../../common/dart';
import { attempt } from '../../common/guard';
import { seatName } from '../../common/names';
import { range } from '../../common/numbers';
import type { Hit } from '../../contract/dart';
import type { LaunchOptions, TurnHint } from '../../contract/launch';
import type { FinishRow, ScoreOrder } from '../../contract/record';
import { Banner, hideBanner } from '../../ui/banner';
import { Chips } from '../../ui/chips';
import { Field, NameFields, type ResultRow, Results, Sheet, SheetButton } from '../../ui/sheet';
import { acceptDarts, PlixStats } from '../bridge';
import { parse } from './parse';

const MAX_PLAYERS = 8;
const UNDO_DEPTH = 150;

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
}

/** A classic game: three darts a visit, a setup sheet, a play screen and a results sheet. */
export interface ClassicGame<State extends ClassicState> {
  key: string;
  title: string;
  scoreOrder: ScoreOrder;
  lede: string;
  /** The game's own rows of the setup sheet. */
  Settings(): ComponentChildren;
  takeOptions(options: LaunchOptions): void;
  /** Both may show banners; the rules they call stay pure. */
  begin(names: string[]): State;
  play(state: State, dart: Hit): { state: State; visitEnded: boolean };
  aim(state: State): Hit;
  outcome(state: State): Outcome;
  /** Draws a `pl-hud`, with `children` (the page's own Undo and Miss) at its foot. */
  Play(props: { state: State; children: ComponentChildren }): ComponentChildren;
}

/** Runs a classic game as the whole page. */
export function runClassic<State extends ClassicState>(game: ClassicGame<State>): void {
  const count = signal(2);
  const names = signal<readonly string[]>([]);
  const state = signal<State | null>(null);
  let history: State[] = [];

  const seats = () => range(0, count.value - 1);
  const offline = (action: () => void) => () => PlixStats.online || action();

  function start(): void {
    const players = seats().map((seat) => seatName(names.value[seat], seat));
    history = [];
    PlixStats.start(
      game.key,
      players.map((name) => ({ name })),
      game,
    );
    state.value = game.begin(players);
  }

  function handleDart(input: unknown): void {
    const dart = parse(input);
    const before = state.value;
    if (!dart || (!before && PlixStats.online)) return;
    if (!before || before.over) {
      if (dart.segment === 25) start();
      return;
    }
    history = [...history.slice(1 - UNDO_DEPTH), before];
    PlixStats.dart(before.cur, dart);
    const step = game.play(before, dart);
    state.value = step.state;
    if (step.visitEnded) PlixStats.visitEnd();
    if (step.state.over) PlixStats.finish(game.outcome(step.state).rows);
  }

  acceptDarts(handleDart);
  window.plixUndo = () => {
    if (!state.value || state.value.over) throw new Error('No game is running');
    const before = history.pop();
    if (!before) return;
    state.value = before;
    hideBanner();
    PlixStats.undo();
  };
  window.plixTurn = (): TurnHint | null => {
    const now = state.value;
    if (now?.over && PlixStats.online) return PlixStats.rematchTurn();
    return now && !now.over ? { seat: now.cur, aim: game.aim(now) } : null;
  };

  function SetupSheet() {
    const rename = (seat: number, name: string) => (names.value = Object.assign([...names.value], { [seat]: name }));
    return (
      <Sheet kicker="Plix Games · Match" title={game.title.toUpperCase()} lede={game.lede}>
        <game.Settings />
        <Field label="Players">
          <Chips
            numeric
            options={range(1, MAX_PLAYERS).map((n) => [n, String(n)] as const)}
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

  function ResultsSheet({ kicker, headline, line, rows }: Outcome) {
    return (
      <Sheet center kicker={kicker} title={headline} lede={line}>
        <Results rows={rows} />
        <div class="pl-actions">
          <SheetButton label="PLAY AGAIN" note="Throw the bull" onClick={offline(start)} />
          <SheetButton ghost label="NEW GAME" note="Back to setup" onClick={offline(() => (state.value = null))} />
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
          <div class="pl-tools">
            <button type="button" class="pl-tool" onClick={() => attempt(() => window.plixUndo?.())}>
              UNDO
            </button>
            <button type="button" class="pl-tool" onClick={offline(() => handleDart(MISS))}>
              MISS
            </button>
          </div>
        </game.Play>
        <Banner />
      </>
    );
  }

  render(<Page />, document.body);
  PlixStats.onRoster((roster) => {
    if (state.value) return;
    game.takeOptions(PlixStats.options);
    if (!roster.length) return;
    count.value = Math.min(MAX_PLAYERS, roster.length);
    names.value = roster.map(({ name }) => name);
    if (PlixStats.options.autostart || PlixStats.online) start();
  });
}
