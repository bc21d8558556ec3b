/*
 * Puts the whole page together: the scene's mount and the flat view below, and the HUD above them
 * with the play screen, banner, setup, results, help and cover. All of these stay mounted and hide
 * themselves by the runner's display signals, so changing the screen builds nothing anew. Later
 * siblings come after earlier ones in the document, which puts the help sheet and the cover behind
 * none of the other sheets in source order.
 */
import { SheetButton } from '../../../../ui/sheet';
import type { KitScene, LabState } from '../../kit/types';
import type { Display } from '../display';
import { Banner } from './banner';
import { FlatView, PlayScreen } from './play-screen';
import type { PageProps } from './props';
import { ResultsSheet } from './results-sheet';
import { SetupScreen } from './setup-screen';

/**
 * Each line is its own key, so a game's help lines have to differ from one another.
 */
function HelpSheet({ display, title, lines }: { display: Display; title: string; lines: readonly string[] }) {
  return (
    <section id="lk-help" class="pl-sheet center" hidden={!display.helpOpen.value}>
      <div class="pl-stack">
        <p class="pl-kicker">HOW TO PLAY</p>
        <h1 class="pl-title">{title}</h1>
        <ol id="lk-how">
          {lines.map((line) => (
            <li key={line}>{line}</li>
          ))}
        </ol>
        <div class="pl-actions">
          <SheetButton id="lk-help-x" label="BACK" closes onClick={() => (display.helpOpen.value = false)} />
        </div>
      </div>
    </section>
  );
}

/**
 * While there is no cover the button stays in the page, hidden and empty. A cover without onTap
 * still takes the tap, and nothing follows from it.
 */
function Cover({ display }: { display: Display }) {
  const cover = display.cover.value;
  return (
    <button id="lk-cover" type="button" data-main hidden={!cover} onClick={() => cover?.onTap?.()}>
      <div>{cover?.content}</div>
    </button>
  );
}

/** Reads no signal itself, so the scene's mount is drawn once and left alone. */
export function Page<State extends LabState, Scene extends KitScene, View>({ runner }: PageProps<State, Scene, View>) {
  // A game's own help lines, if it has them, replace those of its meta data.
  const { display, game } = runner;
  return (
    <div id="lk">
      <div id="lk-m" />
      <FlatView runner={runner} />
      <div id="lk-hud" class="pl-hud">
        <PlayScreen runner={runner} />
        <Banner display={display} />
        <SetupScreen runner={runner} />
        <ResultsSheet runner={runner} />
        <HelpSheet display={display} title={game.meta.title} lines={game.how ?? game.meta.how} />
        <Cover display={display} />
      </div>
    </div>
  );
}
