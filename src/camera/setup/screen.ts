// Opens, runs and closes the screen.

import { prefersReducedMotion } from '../../common/device';
import { Emitter } from '../../common/emitter';
import { storage } from '../../common/storage';
import { Timer } from '../../common/time';
import type { CameraGeo, CloseReason, OpenOptions } from '../../contract/camera';
import { openAppSettings } from '../../native/app-settings';
import { cheer, tick } from '../../native/haptics';
import { S, setup } from '../guide';
import { gauges } from './advice';
import type { Scene } from './demo';
import { host, inDemo, native } from './host';
import { fed, INITIAL, type Live, opened, type Reading, type View } from './live';
import { endLost, lockedOn, ring, watchBoard } from './lost';
import { areaNow, clearOverlay, forgetSent, isBlocked, measureSafeTop, sendArea, sendOverlay } from './place';
import { drawnPose, FIRST_POSE, moved } from './pose';
import * as shown from './shown';
import { stepped } from './step';

/**
 * Storage key, written by draw on a device when the time of the lock changes, and read by
 * openScreen as quickStart.
 */
const LOCKED_ON_BEFORE = 'plix-cam-ok';
/**
 * On a 60 Hz display frames come about 16.7 ms apart, so every second one is skipped and the
 * screen is drawn about 30 times a second.
 */
const LEAST_FRAME_MS = 30;
/**
 * After a pause of 5 s the step is still 100 ms, so nothing that moves with time leaps ahead.
 */
const LONGEST_STEP_MS = 100;
const FADE_MS = 260;
/** "Camera ready" stays so long. */
export const READY_MS = 1500;

/**
 * Replaced as a whole and not changed in place, so draw can keep the old one and compare.
 */
let live: Live = INITIAL;
let pose = FIRST_POSE;
let frameMs = 0;
let nextFrame = 0;
let windowSize = '';
const hiding = new Timer();

/** The screen has closed because the camera has locked on. */
export const finished = new Emitter('A listener to the camera’s lock failed');

/** What a browser's demo sees; null leaves the readings as they are. */
let source: ((ms: number, upright: boolean) => Scene | null) | null = null;
export function drawFrom(scenes: typeof source): void {
  source = scenes;
}

const now = (): number => performance.now();

const view = (): View => ({
  native: native(),
  upright: innerHeight > innerWidth,
  reducedMotion: prefersReducedMotion(),
  still: shown.still.peek(),
});

/**
 * Readings come between frames and only change live; while the screen is open, the next draw shows
 * them. watchBoard gets them even when it is closed.
 */
export function take(reading: Reading): void {
  const ms = now();
  live = fed(live, reading, ms);
  watchBoard(reading, ms);
}

export function takeGeo(event: CameraGeo): void {
  speed.readings++;
  take(setup(event));
}

/**
 * The order matters: live is fed and stepped, the signals are written, and only then do the area
 * and overlay go out, because those peek at the state, upright and cameras signals. Sent earlier,
 * they would describe the frame before.
 */
function draw(ms: number, sinceMs: number): void {
  const seen = view();
  const size = `${innerWidth} ${innerHeight}`;
  // Measuring can force a layout, so it waits for a new window size. It comes before sendOverlay,
  // which passes the height on.
  if (size !== windowSize) measureSafeTop();
  windowSize = size;
  const scene = source?.(ms, seen.upright);
  if (scene) live = fed(live, scene.reading, ms);

  const before = live;
  const step = stepped(live, ms, sinceMs, seen);
  live = step.live;
  for (const tap of step.taps) tap === 'success' ? cheer() : tick();
  // Only a zoom that the step itself has changed goes out here; a chosen one has been sent by
  // setZoom.
  if (seen.native && live.zoom !== before.zoom) host.value.zoom?.(live.zoom);
  if (seen.native && live.lockedMs !== before.lockedMs) storage.set(LOCKED_ON_BEFORE, '1');
  const jumps = seen.reducedMotion || seen.still;
  pose = moved(pose, live, ms, sinceMs, jumps);

  const { luma } = live.reading ?? { luma: -1 };
  shown.upright.value = seen.upright;
  shown.state.value = live.state;
  shown.liveView.value = seen.native && !isBlocked(live.state);
  shown.show(shown.instruction, live.instruction && { ...live.instruction, turn: live.instructedMs });
  shown.show(shown.gauges, gauges(live, seen.upright));
  shown.lock.value = Math.round(live.lock * 10) / 10;
  // A luma equal to S.darkLuma lights 6 segments; twice that would be 12 and is cut to 10. A
  // negative luma, as when there is no reading, counts as 15.
  shown.light.value = Math.min(10, Math.round(((luma < 0 ? 15 : luma) / S.darkLuma) * 6));
  shown.show(shown.drawn, drawnPose(pose, ms, live.openedMs, jumps));
  shown.hero.value = live.hero;
  shown.zoom.value = live.zoom;
  shown.show(shown.picture, scene?.picture ?? null);
  shown.show(shown.area, areaNow());
  sendArea();
  sendOverlay(ms);
}

function run(): void {
  // Asked for before anything else, so that finish can cancel it through closeScreen. Asked for
  // last, it would start the loop again after closing.
  nextFrame = requestAnimationFrame(run);
  const ms = now();
  const sinceMs = ms - frameMs;
  // frameMs stays as it is, so the skipped time counts towards the next drawing.
  if (sinceMs < LEAST_FRAME_MS) return;
  frameMs = ms;
  draw(ms, Math.min(sinceMs, LONGEST_STEP_MS));
  speed.note(ms, sinceMs);
  // Nobody who chooses a camera is thrown out meanwhile.
  const full = live.lockedMs !== null && ms - live.lockedMs >= READY_MS;
  if (full && !shown.still.peek() && !shown.menuOpen.peek()) finish();
}

/** For whoever tunes the screen on a device. */
const speed = {
  sinceMs: 0,
  frames: 0,
  longest: 0,
  readings: 0,
  start(ms: number): void {
    Object.assign(this, { sinceMs: ms, frames: 0, longest: 0, readings: 0 });
  },
  note(ms: number, frame: number): void {
    this.frames++;
    this.longest = Math.max(this.longest, frame);
    const passed = ms - this.sinceMs;
    if (passed < 2000) return;
    // 60 frames in 2000 ms give 30 fps and 33 ms on average.
    const [perSecond, average] = [(this.frames * 1000) / passed, passed / this.frames].map(Math.round);
    console.debug(
      `[camperf] ${perSecond} fps, ${average} ms, longest ${Math.round(this.longest)} ms, ${this.readings} readings,`,
      `${live.state} ${Math.round(live.lock)}`,
    );
    this.start(ms);
  },
};

async function listCameras(): Promise<void> {
  // A host without a list, or one whose list fails, leaves the former cameras in place.
  const list = await host.value.cameras?.().catch(() => null);
  if (!list) return;
  shown.cameras.value = list;
  shown.currentCamera.value = host.value.current?.() ?? '';
  // The overlay depends on the number of cameras, and the screen may have closed during the wait.
  if (shown.open.peek()) sendOverlay(now());
}

export function openScreen({ state, keepData = false }: OpenOptions = {}): void {
  const ms = now();
  const forced = state === 'denied' || state === 'unsupported' ? state : null;
  live = opened(live, ms, { forced, keepData, quickStart: storage.get(LOCKED_ON_BEFORE) === '1' });
  // A close that is still fading would otherwise take the reopened screen off the page.
  hiding.cancel();
  shown.present.value = true;
  shown.open.value = true;
  endLost();
  void listCameras();
  frameMs = ms;
  speed.start(ms);
  // The game has had the picture meanwhile.
  forgetSent();
  // The camera starts in the picture's place at once, so that is settled now.
  draw(ms, 0);
  // Opening a screen that is open already must not leave two loops running.
  cancelAnimationFrame(nextFrame);
  nextFrame = requestAnimationFrame(run);
}

/**
 * Does nothing when closed, so onClose is called once for an opening. The loop has to stop, or its
 * next frame would send the overlay again.
 */
export function closeScreen(why: CloseReason = 'back'): void {
  if (!shown.open.peek()) return;
  cancelAnimationFrame(nextFrame);
  shown.open.value = false;
  shown.menuOpen.value = false;
  clearOverlay();
  if (live.zoom !== live.homeZoom) setZoom(live.homeZoom);
  hiding.start(prefersReducedMotion() ? 0 : FADE_MS, () => (shown.present.value = false));
  host.value.onClose?.(why);
}

/**
 * Both run and the "Start now" button come here; the check keeps a second call from emitting
 * again. Listeners hear of it when the screen is closed already, so they are free to open it anew.
 */
export function finish(): void {
  if (!shown.open.peek()) return;
  closeScreen('ready');
  lockedOn();
  ring();
  finished.emit();
}

/** The camera has started, and knows nothing of what it was told before. */
export function resync(): void {
  forgetSent();
  // It has started with this screen's drawing, even when the player has long gone on to the game.
  if (!shown.open.peek()) clearOverlay();
  if (native() && live.zoom !== 1) host.value.zoom?.(live.zoom);
}

/**
 * Sets the home zoom too, so that closeScreen finds nothing to undo. The signal is written here
 * because no frame may follow.
 */
function setZoom(zoom: number): void {
  live = { ...live, zoom, homeZoom: zoom };
  shown.zoom.value = zoom;
  if (native()) host.value.zoom?.(zoom);
}

export function chooseZoom(zoom: number): void {
  live = { ...live, zoomMs: now(), zoomTapMs: now() };
  setZoom(zoom);
  tick();
}

export function enlarge(hero: boolean): void {
  live = { ...live, hero };
}

/** With one camera there is nothing to choose. */
export function toggleMenu(): void {
  // Closing always works; opening needs an open screen and at least two cameras.
  shown.menuOpen.value = !shown.menuOpen.peek() && shown.open.peek() && shown.cameras.peek().length > 1;
}

const PICKED_MS = 300;

export function pickCamera(id: string): void {
  shown.menuOpen.value = false;
  host.value.pick?.(id);
  // The mark follows what the host reports after the wait, not the id that was tapped.
  setTimeout(() => (shown.currentCamera.value = host.value.current?.() ?? ''), PICKED_MS);
}

export function openSettings(): void {
  if (host.value.openSettings) host.value.openSettings();
  else openAppSettings().catch(() => {});
}

/** Back from the system's settings, perhaps with the camera allowed. */
document.addEventListener('visibilitychange', async () => {
  // Asked again after the wait, since the screen may have closed or been opened in another state
  // by then.
  const waits = () => shown.open.peek() && live.forced === 'denied' && !inDemo.peek();
  if (document.hidden || !waits()) return;
  const answer = await host.value.recheck?.().catch(() => null);
  if (answer === 'ok' && waits()) live = { ...live, forced: null, state: '' };
});
