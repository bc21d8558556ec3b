/*
 * Draws the frame's slot and the layers over it: camera, loading cover, pad, notices, break cover
 * and panels. What shows follows from signals that other modules set, above all `running`, `cover`
 * and `onBreak`. The only state changed here directly is the break, which the button on its cover
 * ends through `setBreak`.
 */
import { Pause } from 'lucide';
import type { ComponentChildren } from 'preact';
import { classes } from '../ui/classes';
import { Icon } from '../ui/icon';
import { boardConnected } from './board-state';
import { CameraPlace } from './camera-place';
import { Chrome } from './chrome';
import { ComputerPill } from './computer/pill';
import { TurnBoard } from './computer/turn-board/view';
import { panel } from './fix';
import { GameBar } from './game-bar';
import { coverPicture } from './game-table';
import { cover, setBreak } from './launch';
import { portraitGame } from './layout';
import { NoticePlace } from './notice';
import { liveMatch, peerName } from './online';
import { Pad } from './pad/pad';
import { gameButton, padShown } from './pad/state';
import { TakeoutNotice } from './router/strip';
import { RovevurPanel } from './rovevur/panel';
import { inDrill, onBreak, running } from './session';

const WASH = 'linear-gradient(rgb(13 15 14 / 0.35), rgb(13 15 14 / 0.85) 75%)';

/**
 * The cover's state doubles as its class, so the element stays through 'fading' and leaves the
 * page at 'gone'. A game without a picture gets no inline background.
 */
function LoadingCover() {
  const game = running.value;
  if (!game || cover.value === 'gone') return null;
  const picture = coverPicture(game.key);
  return (
    <div id="gload" class={cover.value} style={picture && { backgroundImage: `${WASH}, url("${picture}")` }}>
      <i />
      <h1 id="gloadt">{game.title}</h1>
      <p>Loading game…</p>
    </div>
  );
}

function BreakCover() {
  if (!onBreak.value) return null;
  // A break pauses a local game only. In a live match the peer's darts go on counting, so the text
  // must not promise that the game stands still.
  const text = liveMatch()
    ? `Your darts count again once you’re back. ${peerName()}’s count all the while.`
    : 'No darts count until you’re back. The game and scores are just as you left them.';
  return (
    <div id="gbreak-cover" role="dialog" aria-label="Toilet break">
      <Icon of={Pause} />
      <p class="q-label">{liveMatch() ? 'THE GAME GOES ON' : 'GAME PAUSED'}</p>
      <h1>Toilet break</h1>
      <p>{text}</p>
      <button type="button" id="gback2" class="pl-btn" data-close onClick={() => setBreak(false)}>
        I’m back
      </button>
    </div>
  );
}

/** The game frame and everything shown over it; `children` are notices that others have for the thrower. */
export function GameOverlay({ children }: { children: ComponentChildren }) {
  const game = running.value;
  // A drill takes precedence over an upright screen: a drill held upright gets 'drill', not 'bar'.
  // The place also decides where the notices are rendered, in the game bar for 'bar' and in the
  // game area otherwise.
  const place = inDrill.value ? 'drill' : portraitGame.value ? 'bar' : 'rail';
  const notices = game && (
    <NoticePlace in={place}>
      <TakeoutNotice />
      {children}
      <ComputerPill />
    </NoticePlace>
  );
  // Without a game the overlay is hidden but stays mounted, so `gslot` remains in the document
  // between games.
  return (
    <div
      id="gover"
      hidden={!game}
      class={classes(
        inDrill.value && 'pl-drill',
        padShown.value && 'qm-open',
        gameButton.value && 'g-button',
        !boardConnected.value && 'pl-noboard',
      )}
    >
      <GameBar>{place === 'bar' && notices}</GameBar>
      <div id="garea">
        <div id="gslot" />
        <CameraPlace />
        <LoadingCover />
        {game && !inDrill.value && <Pad />}
        {place !== 'bar' && notices}
        <TurnBoard />
        <BreakCover />
        <RovevurPanel />
        {panel.value && <panel.value.FixPanel />}
        <Chrome />
      </div>
    </div>
  );
}
