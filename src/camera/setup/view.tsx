/*
 * Draws the camera setup screen from the signals in shown, and sends taps back to the functions of
 * screen, which change those signals in turn. Components read a signal's value while they render,
 * so each is drawn again when that signal changes. Where the camera's live view lies over the
 * page, the picture's place is left empty; otherwise the page draws the picture, cover and chip
 * itself. The screen stays on the page while it fades, but takes no input then.
 */
import './setup.css';
import { CameraOff, ChevronDown, ChevronLeft, Cpu, Play, Search, SwitchCamera, X } from 'lucide';
import { useEffect, useRef, useState } from 'preact/hooks';
import { Timer } from '../../common/time';
import { classes } from '../../ui/classes';
import { Icon } from '../../ui/icon';
import { BODIES } from './bodies';
import { ICONS } from './icons';
import { modeOf, STATUS } from './overlay';
import { DrawnPicture } from './picture';
import { chooseZoom, closeScreen, finish, openSettings, pickCamera, toggleMenu } from './screen';
import * as shown from './shown';

const back = () => closeScreen('back');
const play = () => closeScreen('play');

const severalCameras = () => shown.cameras.value.length > 1;

/**
 * Falls back step by step: the camera in use, else the first one at the back, else the first of
 * the list, and a plain word while the list is empty.
 */
function cameraName(): string {
  const list = shown.cameras.value;
  const is = (id: string) => list.find((camera) => camera.id === id);
  const used = is(shown.currentCamera.value) ?? list.find(({ kind }) => kind === 'back') ?? list[0];
  return used?.name ?? 'Camera';
}

function Cover() {
  if (shown.state.value === 'denied') {
    return (
      <div class="pls-cover red">
        <Icon of={CameraOff} />
        <b>Camera is off</b>
        <span>Waiting for permission</span>
      </div>
    );
  }
  if (shown.state.value !== 'unsupported') return null;
  return (
    <div class="pls-cover blue">
      <Icon of={Cpu} />
      <b>No camera scoring here</b>
      <span>Tap scoring works on every device</span>
    </div>
  );
}

const CHIP_ICONS = { search: Search, adjust: ICONS.target, locking: ICONS.hold, locked: ICONS.tick, dark: ICONS.bulb };

/**
 * A state without a mode has no chip; for the same states sendOverlay sends nothing.
 */
function StatusChip() {
  const mode = modeOf(shown.state.value);
  if (!mode) return null;
  return (
    <>
      <p class={classes('pls-chip', mode)}>
        <Icon of={CHIP_ICONS[mode]} />
        {STATUS[mode]}
      </p>
      <p class="pls-live">LIVE</p>
    </>
  );
}

/** The live view draws all this itself. */
function CameraPicture() {
  // With liveView on, this stays as an empty box, so nothing is drawn twice.
  return (
    <div class="pls-camera">
      {!shown.liveView.value && (
        <>
          <DrawnPicture />
          <Cover />
          <StatusChip />
          {shown.upright.value && (
            <header>
              <button type="button" aria-label="Back" data-close onClick={back}>
                <Icon of={ChevronLeft} />
              </button>
              <h1>CAMERA SETUP</h1>
              {severalCameras() && (
                <button type="button" aria-label="Choose camera" onClick={toggleMenu}>
                  <Icon of={SwitchCamera} />
                </button>
              )}
            </header>
          )}
        </>
      )}
    </div>
  );
}

/**
 * Only for a window that isn't upright; an upright one has its header in the picture.
 */
const Head = () => (
  <header class="pls-head">
    <h1>CAMERA SETUP</h1>
    {severalCameras() && (
      <button type="button" class="picker" aria-label="Choose camera" onClick={toggleMenu}>
        <span>{cameraName()}</span>
        <Icon of={ChevronDown} />
      </button>
    )}
    <button type="button" class="close" aria-label="Close camera setup" data-close onClick={back}>
      <Icon of={X} />
    </button>
  </header>
);

const FADE_OUT_MS = 160;

/**
 * Keeps the old text on show while it fades out. Say turn goes from 5 to 9: reached is still 5, so
 * the card keeps the text in last and gets the class "leaves". After 160 ms reach(9) draws it
 * again, and now the new text takes its place. Without an instruction turn is null, nothing fades
 * and the card goes at once.
 */
function InstructionCard() {
  const now = shown.instruction.value;
  const turn = now?.turn ?? null;
  const [reached, reach] = useState(turn);
  const last = useRef(now);
  const fades = !!last.current && turn !== null && turn !== reached;
  // The new text may change by the frame, as the lock's does; only its turn starts the fade.
  useEffect(() => {
    const timer = new Timer();
    // Runs even when nothing fades, with no delay, because reached must catch up with turn;
    // otherwise a later turn would be compared with an outdated one.
    timer.start(fades ? FADE_OUT_MS : 0, () => reach(turn));
    // Another turn within the 160 ms starts the wait again, and the text between the two is never
    // shown.
    return () => timer.cancel();
  }, [turn]);

  // Text that changes within the same turn, such as the lock's percentage, passes straight through
  // here.
  if (!fades) last.current = now;
  const said = last.current;
  if (!said) return null;
  return (
    <div class={classes('pls-say', said.tone, fades && 'leaves')} role="status">
      <i class="tile">
        <Icon of={ICONS[said.icon]} />
      </i>
      <p>
        <b>{said.ins}</b>
        <span>{said.sub}</span>
      </p>
    </div>
  );
}

const ZOOMS = [1, 1.5, 2, 3];

function ZoomRow() {
  const away = (zoom: number) => Math.abs(zoom - shown.zoom.value);
  // The zoom can lie between the buttons, since the camera's own steps don't match them: at 2.2
  // the 2 is marked. At an equal distance the smaller one stays, so 1.25 marks 1.
  const nearest = ZOOMS.reduce((best, zoom) => (away(zoom) < away(best) ? zoom : best));
  return (
    <div class="pls-zoom">
      <span>ZOOM</span>
      {ZOOMS.map((zoom) => (
        <button key={zoom} type="button" aria-pressed={zoom === nearest} onClick={() => chooseZoom(zoom)}>
          {zoom}×
        </button>
      ))}
    </div>
  );
}

const ASKED_MS = 1600;
const asked = new Timer();

/**
 * The request takes itself back after 1.6 s, so a later tap can raise it anew.
 */
function showDevices(): void {
  shown.devicesAsked.value = true;
  asked.start(ASKED_MS, () => (shown.devicesAsked.value = false));
}

const PlayButton = ({ label, first }: { label: string; first?: boolean }) => (
  <button type="button" class={classes('pl-btn', !first && 'ghost')} onClick={play}>
    <Icon of={Play} />
    {label}
  </button>
);

/**
 * The main button depends on what the player can do next: start at once, allow the camera, or play
 * by tapping. In the other states the camera is still at work, so playing without waiting for it
 * is the quieter choice.
 */
function Footer() {
  switch (shown.state.value) {
    case 'locked':
      // The same finish that run calls by itself once READY_MS has passed; whichever comes second
      // finds the screen closed.
      return (
        <footer>
          <button type="button" class="pl-btn" onClick={finish}>
            Start now
          </button>
          <p>Starting in a moment</p>
        </footer>
      );
    case 'denied':
      return (
        <footer data-stacked>
          <button type="button" class="pl-btn" onClick={openSettings}>
            Open Settings
          </button>
          <PlayButton label="Play without camera" />
        </footer>
      );
    case 'unsupported':
      return (
        <footer data-stacked>
          <PlayButton first label="Play with tap scoring" />
          <button type="button" class="pl-btn ghost" onClick={showDevices}>
            Which devices work?
          </button>
        </footer>
      );
    default:
      return (
        <footer>
          <PlayButton label="Play now" />
          <p>{NOTES.get(shown.state.value) ?? 'The camera keeps trying while you play.'}</p>
        </footer>
      );
  }
}

const NOTES = new Map<string, string>([
  ['noboard', 'You can set the camera up later.'],
  ['dark', 'Tap scoring until it’s brighter.'],
]);

/**
 * A tap on the menu's own ground closes it, while one on a camera has another target and picks.
 * The tap then goes on to tapped, which finds the menu closed and the target not the screen
 * itself, so the screen stays open.
 */
function CameraMenu() {
  if (!shown.menuOpen.value) return null;
  return (
    <div
      class="pls-menu"
      role="menu"
      aria-label="Cameras"
      data-close
      onClick={({ target, currentTarget }) => target === currentTarget && toggleMenu()}
    >
      <h2>CAMERA</h2>
      {shown.cameras.value.map(({ id, name, kind }) => (
        <button
          key={id}
          type="button"
          role="menuitemradio"
          aria-checked={id === shown.currentCamera.value}
          onClick={() => pickCamera(id)}
        >
          <span>{name}</span>
          {kind === 'usb' && <small>USB</small>}
          {id === shown.currentCamera.value && <Icon of={ICONS.tick} />}
        </button>
      ))}
    </div>
  );
}

/** A tap beside the open menu closes it. The remote's Back taps the screen itself. */
function tapped({ target, currentTarget }: MouseEvent): void {
  const { menuOpen } = shown;
  if (menuOpen.peek()) {
    // The button that opens the menu is left out because its tap gets here after toggleMenu has
    // opened it; without that, the menu would close at once.
    if (!(target as Element).closest('.pls-menu, [aria-label="Choose camera"]')) menuOpen.value = false;
  } else if (target === currentTarget) {
    back();
  }
}

/**
 * The element pls-safe is drawn even while the screen is away: openScreen measures it in its first
 * draw, before the dialog has been rendered.
 */
export function SetupScreen() {
  // The picture's size reaches the style sheet as two variables, from the same area that is sent
  // to the camera, so the layout and the live view agree.
  const { width, height } = shown.area.value;
  // Before the first state there is no body, and the panel leaves its place empty.
  const Body = shown.state.value && BODIES[shown.state.value];
  return (
    <>
      <i id="pls-safe" />
      {shown.present.value && (
        <div
          id="pls"
          class={classes(shown.upright.value ? 'phone' : 'pad', shown.open.value && 'on')}
          data-state={shown.state.value}
          style={{ '--cam-w': `${width}px`, '--cam-h': `${height}px` }}
          role="dialog"
          aria-modal="true"
          aria-label="Camera setup"
          data-close
          inert={!shown.open.value}
          onClick={tapped}
        >
          <CameraPicture />
          <section class="pls-panel">
            {!shown.upright.value && <Head />}
            <InstructionCard />
            <ZoomRow />
            <div class="pls-body">{Body && <Body />}</div>
            <Footer />
            <CameraMenu />
          </section>
        </div>
      )}
    </>
  );
}
