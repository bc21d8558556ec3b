/*
 * Lays out the whole drill page from the session's signals. `DrillScreen` reads the state once per
 * render and hands it to the header, target card, visit and info, which ask the game's view what
 * to show. The keys, the banners, the sheets and, once a go is recorded, the end screen complete
 * the page. A new drill therefore needs a view and a catalogue entry, not changes here.
 */
import './screen.css';
import '../views/card.css';
import '../views/progress.css';
import './end-screen.css';
import { Menu, X } from 'lucide';
import { useRef } from 'preact/hooks';
import { shortLabel } from '../../../common/dart';
import { storage } from '../../../common/storage';
import { grouped } from '../../../common/wording';
import { classes } from '../../../ui/classes';
import { Icon } from '../../../ui/icon';
import { Trailing } from '../../../ui/trailing';
import { type Slot, useLingering, VisitSlots } from '../../../ui/visit-slots';
import { CATALOGUE } from '../catalogue';
import { scorer, scoresByHand } from '../host';
import { storedBest } from '../record';
import { type DrillState, result } from '../rules';
import type { Thrown } from '../rules/frame';
import type { Session } from '../session';
import { viewOf } from '../views';
import { Dial, LiveScore } from '../views/card-parts';
import { FigureBox, Figures } from '../views/figures';
import { Banners } from './banners';
import { CameraRound } from './camera-round';
import { EndScreen } from './end-screen';
import { Keys } from './keys';
import { Sheets, sheet } from './sheets';

const SCORERS = { board: 'BOARD 1 · AUTO', camera: 'CAMERA · AUTO', hand: 'BY HAND' };

/**
 * A bust replaces the figure, while the text still comes from the result.
 */
function DoneCard({ state, kicker }: { state: DrillState; kicker: string }) {
  const { bust, value, text } = result(state);
  return (
    <>
      <Dial kicker={kicker} figure={bust ? 'BUST' : grouped(value)} />
      <p>{text}</p>
    </>
  );
}

function Target({ state }: { state: DrillState }) {
  const view = viewOf(state.game);
  // A finished go shows its result only if the view gives a kicker for it. Otherwise the view's
  // usual card stays, as it does during play.
  const doneKicker = state.over && view.doneKicker?.(state);
  return (
    <div class="drill-target">{doneKicker ? <DoneCard state={state} kicker={doneKicker} /> : view.card(state)}</div>
  );
}

function TargetCard({ state }: { state: DrillState }) {
  const view = viewOf(state.game);
  const corner = view.corner?.(state);
  // The live score is withdrawn with `undefined` once the go is over, so a part that reads it from
  // the context has none to show beside the final result.
  return (
    <section class="drill-card">
      <p class={classes('drill-board', scorer.value !== 'hand' && 'auto')}>{SCORERS[scorer.value]}</p>
      {corner && <FigureBox instant class="drill-corner" of={corner} />}
      <LiveScore.Provider value={state.over ? undefined : view.score?.(state)}>
        <Trailing>
          <Target state={state} />
        </Trailing>
      </LiveScore.Provider>
    </section>
  );
}

/**
 * Any dart worth more than 0 looks like a hit, whatever its ring.
 */
const slots = (visit: readonly Thrown[]): Slot[] =>
  visit.map(({ d, v }) => ({ label: shortLabel(d), look: v > 0 ? 'hit' : 'miss' }));

/**
 * Shows the darts of the open visit, or for a while those of the visit just ended. `useLingering`
 * decides which, from the dart count and the visit.
 */
function Visit({ state }: { state: DrillState }) {
  const { darts, visit, lastVisit, events } = state;
  const view = viewOf(state.game);
  const lingers = useLingering(darts, visit);
  // Keeps the last state drawn while nothing lingered, which is the state from before the visit
  // closed. The drill may already be on its next target, and the old figure must still be worked
  // out for the old one.
  const open = useRef(state);
  if (!lingers) open.current = state;
  // Its figure lingers with the darts, as it was named for them. A bust leaves them worth nothing.
  const bust = events.some(({ t }) => t === 'bust');
  // The kept state can lack the dart that closed the visit, so `lastVisit` takes the place of its
  // darts. If two darts were drawn and the third closed the visit, the figure then covers all
  // three. A view with `countsOn` gets the current state even while the darts linger.
  const told = lingers && !view.countsOn ? { ...open.current, visit: bust ? [] : lastVisit } : state;
  return (
    <section class="drill-visit">
      <div aria-hidden={lingers}>
        <VisitSlots darts={slots(lingers ? lastVisit : visit)} />
      </div>
      <FigureBox instant class="drill-visit-figure" of={view.figure(told)} />
    </section>
  );
}

function Header({ state, close }: { state: DrillState; close(): void }) {
  const view = viewOf(state.game);
  const { name, tag } = CATALOGUE[state.game];
  return (
    <header class="drill-top">
      <button type="button" class="pl-round drill-round" aria-label="Close" data-close onClick={close}>
        <Icon of={X} />
      </button>
      <hgroup>
        <h1>{name}</h1>
        <p class="pl-kicker">{view.tag?.(state) ?? tag}</p>
      </hgroup>
      <CameraRound />
      <button type="button" class="pl-round drill-round" aria-label="Menu" onClick={() => (sheet.value = 'menu')}>
        <Icon of={Menu} />
      </button>
      {view.strip?.(state)}
    </header>
  );
}

function Info({ state }: { state: DrillState }) {
  const view = viewOf(state.game);
  return (
    <div class="drill-info">
      <section class="drill-progress">{view.progress(state)}</section>
      <Figures class="drill-stats" of={view.stats(state, storedBest(state, storage))} />
    </div>
  );
}

interface DrillScreenProps {
  session: Session;
  /** To where the drill was opened. */
  leave(): void;
  toPractice(): void;
}

export function DrillScreen({ session, leave, toPractice }: DrillScreenProps) {
  const state = session.state.value;
  const recorded = session.recorded.value;
  const view = viewOf(state.game);
  // With a board or camera scoring there are normally no target keys. After an undo, `missing` is
  // above 0 and the keys appear until enough darts have been entered in place of the lost ones.
  const keys = scoresByHand.value || session.missing.value > 0 ? view.keys(state) : null;
  const close = () => {
    // The question is asked only when an unfinished go would be lost. With no dart thrown, or with
    // the go over, closing leaves at once.
    const { darts, over } = session.state.value;
    if (darts > 0 && !over) sheet.value = 'leave';
    else leave();
  };
  // `inert` blocks clicks and focus behind the end screen. The banners, end screen and sheets
  // stand outside `main`, so it does not reach them.
  return (
    <>
      <main class={classes('drill', keys === 'pad' && 'with-pad', !keys && 'with-board')} inert={!!recorded}>
        <Trailing>
          <Header state={state} close={close} />
        </Trailing>
        <TargetCard state={state} />
        <div class="drill-column">
          <Visit state={state} />
          <Trailing>
            <Info state={state} />
          </Trailing>
          <Keys session={session} keys={keys} />
        </div>
      </main>
      <Banners />
      {recorded && <EndScreen state={state} recorded={recorded} again={session.restart} toPractice={toPractice} />}
      <Sheets session={session} leave={leave} />
    </>
  );
}
