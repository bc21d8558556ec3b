/*
 * Gives a page its buttons and a dartboard to tap. A tap is turned from screen pixels into
 * millimetres from the board's centre, read as a dart by `tappedDart`, and handed to
 * `frame.handleDart`. Tools and TestBoard share the page's `boardOpen` signal, and `inPanel`
 * settles which of the two draws UNDO and the toggle.
 */
import type { ComponentChildren } from 'preact';
import { type Bed, REGULATION_MM } from '../../../common/board';
import { classes } from '../../../ui/classes';
import { Dartboard } from '../../../ui/dartboard';
import { Tool } from '../../../ui/tool';
import { othersTurn, undoByHand } from '../../bridge/host-link';
import type { Page } from '.';
import type { PageSettings } from './pages';
import type { LinkState } from './scorer-link';
import { tappedDart } from './tap';

/**
 * The double ring's outer edge lies at 78% of the drawn radius, which leaves the rest for the rim.
 * With a double ending at 170 mm the rim is at about 218 mm. Drawing and tapping must use the same
 * value, or taps land in the wrong bed.
 */
const RIM_MM = REGULATION_MM.double / 0.78;

function linkText(state: LinkState, scorer: PageSettings['scorer']): string {
  // The plain word "scorer" gets its capital where it opens a sentence; another name is shown as
  // it is given.
  const named = scorer === 'scorer' ? 'Scorer' : scorer;
  return {
    none: 'Tap the board to throw',
    connecting: `Connecting to ${scorer}…`,
    linked: `${named} connected`,
    retrying: `${named} offline, retrying`,
    'bad-address': 'Bad scorer URL',
  }[state];
}

function Undo({ page: { frame } }: { page: Page }) {
  // The check comes first because `frame.undo` throws on the setup screen, where no snapshots are
  // left. Where `window.plixUndo` exists, the undo goes through the bridge instead of straight to
  // the frame.
  const undo = () => frame.canUndo.value && (window.plixUndo ? undoByHand() : frame.undo());
  return <Tool label="UNDO" look={!frame.canUndo.value && 'pl-idle'} onClick={undo} />;
}

function Toggle({ page: { boardOpen }, hide, show }: { page: Page; hide: string; show: string }) {
  const flip = () => (boardOpen.value = !boardOpen.value);
  return <Tool label={boardOpen.value ? hide : show} look="pl-boardtoggle" onClick={flip} />;
}

interface ToolsProps {
  page: Page;
  /** END VISIT also stays where the app's menu has the others: its Next player would send misses, which count here. */
  keepsEndVisit?: boolean;
}

/** The page's own buttons, less those that its test board holds. */
export function Tools({ page, keepsEndVisit }: ToolsProps) {
  const { frame, properties } = page;
  const { inPanel } = frame.page;
  // A truthy answer from `othersTurn` stops here, and the frame's visit is left as it is.
  const endVisit = () => othersTurn() || frame.endVisit();
  return (
    <div class={classes('pl-tools', keepsEndVisit && !frame.online && 'pg-kept')}>
      {!inPanel.includes('undo') && <Undo page={page} />}
      {/* The other device of an online match would not learn of it. */}
      {frame.game.endVisit && !frame.online && <Tool label="END VISIT" look="pg-end-visit" onClick={endVisit} />}
      {!inPanel.includes('toggle') && properties.value.showTestBoard && (
        <Toggle page={page} hide="HIDE BOARD" show="TEST BOARD" />
      )}
    </div>
  );
}

/**
 * Whatever is here besides `page` is passed on to Dartboard unchanged.
 */
interface TestBoardProps {
  page: Page;
  /** The game's targets stand out through these, or through marks drawn over the board. */
  fill?(bed: Bed): string;
  numberFill?(segment: number): string;
  children?: ComponentChildren;
}

/** A dartboard to tap, for a page opened on its own. The app hides it. */
export function TestBoard({ page, ...highlights }: TestBoardProps) {
  const { frame, properties, link, boardOpen } = page;
  const { inPanel, scorer, online } = frame.page;
  // A panel that holds the toggle stays up with its board closed, as nothing else could open it
  // again.
  if (!properties.value.showTestBoard || !(boardOpen.value || inPanel.includes('toggle'))) return null;

  function throwFrom(control: 'board' | 'miss', raw: unknown): void {
    // Online, a control works only if the page's settings list it; offline both do.
    if (!frame.online || online?.includes(control)) frame.handleDart(raw);
  }

  function tap(event: MouseEvent & { currentTarget: HTMLElement }): void {
    const { left, top, width, height } = event.currentTarget.getBoundingClientRect();
    // The middle of the right edge gives (1 - 0.5) * 2 = 1, a full rim to the right; three
    // quarters across gives half a rim.
    const x = ((event.clientX - left) / width - 0.5) * 2 * RIM_MM;
    // Turned round, since screen pixels count downwards and the board's y counts upwards.
    const y = (0.5 - (event.clientY - top) / height) * 2 * RIM_MM;
    throwFrom('board', tappedDart({ x, y }));
  }

  return (
    <aside class="pl-panel pl-testboard pg-testboard">
      <header>
        <div>
          <h2 class="pl-label">Test board</h2>
          <p class={classes('pg-link', scorer === 'Doza' && 'dotted', link.state.value)}>
            {linkText(link.state.value, scorer)}
          </p>
        </div>
        {inPanel.includes('undo') && <Undo page={page} />}
        <Tool label="MISS" onClick={() => throwFrom('miss', 'MISS')} />
        {inPanel.includes('toggle') && <Toggle page={page} hide="HIDE" show="SHOW" />}
      </header>
      {boardOpen.value && (
        <div class="pg-target" onClick={tap}>
          <Dartboard rim={RIM_MM} wire="#ffffff30" {...highlights} />
        </div>
      )}
    </aside>
  );
}
