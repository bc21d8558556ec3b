import { type Insets, keyboardIsUp, type Size, stageBox, usableInsets } from './stage-fit';

/** A web view goes on settling its size and insets for a while after it starts. */
const SETTLE_MS = [120, 400, 900, 1600];
/** The keyboard comes a moment after a field gets the focus, and goes a moment after the field has lost it. */
const AFTER_FOCUS_MS = [80, 350, 800];
const KEYBOARD_GOES_MS = 700;

const root = document.documentElement;
let full: Size | undefined;
let typedMs = Number.NEGATIVE_INFINITY;

function safeInsets(probe: HTMLElement): Insets {
  const { paddingLeft, paddingRight, paddingBottom } = getComputedStyle(probe);
  const px = (text: string) => Number.parseFloat(text) || 0;
  return { l: px(paddingLeft), r: px(paddingRight), b: px(paddingBottom) };
}

function orientationAngle(): number {
  const angle: unknown = Reflect.get(window, 'orientation');
  if (typeof angle === 'number') return angle;
  return screen.orientation?.type.endsWith('secondary') ? -90 : 90;
}

function viewportSize(): Size {
  const visual = window.visualViewport;
  const width = Math.max(root.clientWidth, innerWidth, Math.round(visual?.width ?? 0));
  const height = Math.max(root.clientHeight, innerHeight, Math.round(visual?.height ?? 0));
  if (width >= 200 && height >= 200) return { width, height };
  return {
    width: Math.max(width, screen.width, screen.height),
    height: Math.max(height, Math.min(screen.width, screen.height)),
  };
}

const isField = (target: unknown): boolean => !!(target as Element | null)?.matches(':is(input, textarea):read-write');

function fit(stage: HTMLElement, probe: HTMLElement): void {
  const { l, r, b } = usableInsets(safeInsets(probe), Math.min(screen.width, screen.height), orientationAngle());
  for (const [side, px] of Object.entries({ L: l, R: r, B: b })) root.style.setProperty(`--q${side}`, `${px}px`);

  const viewport = viewportSize();
  const visible = { width: viewport.width - l - r, height: viewport.height - b };
  const typing = performance.now() - typedMs < KEYBOARD_GOES_MS || isField(document.activeElement);
  const keyboard = typing && !!full && keyboardIsUp(full, visible);
  if (!keyboard || !full) full = visible;

  // Zoom, not a transform: Android web views cannot scroll by touch inside a transformed element.
  const { zoom, width, height } = stageBox(full, visible);
  Object.assign(stage.style, { zoom: String(zoom), width: `${width}px`, height: `${height}px` });
  stage.style.setProperty('--stage-zoom', String(zoom));
  stage.style.setProperty('--stage-width', `${width}px`);
  // For a query of its width, WebKit would measure the zoomed stage in the screen's pixels.
  stage.classList.toggle('wide', width >= 1300);

  if (keyboard === root.classList.contains('plix-kb')) return;
  root.classList.toggle('plix-kb', keyboard);
  window.plixKeyboard?.(keyboard);
}

/** Adds the stage that the menus draw on, and keeps it fitted to the screen. */
export function createStage(): HTMLElement {
  const stage = Object.assign(document.createElement('div'), { id: 'qstage' });
  const probe = document.createElement('div');
  probe.style.cssText = `position: fixed; visibility: hidden;
    padding: 0 env(safe-area-inset-right) env(safe-area-inset-bottom) env(safe-area-inset-left)`;
  document.body.append(stage, probe);

  const refit = () => fit(stage, probe);
  const refitAfter = (...delays: number[]) => {
    for (const ms of delays) setTimeout(refit, ms);
  };
  refit();
  refitAfter(...SETTLE_MS);
  window.addEventListener('resize', refit);
  window.visualViewport?.addEventListener('resize', refit);
  window.addEventListener('orientationchange', () => refitAfter(60));
  for (const type of ['focusin', 'focusout']) document.addEventListener(type, () => refitAfter(...AFTER_FOCUS_MS));
  document.addEventListener('focusout', ({ target }) => isField(target) && (typedMs = performance.now()));
  return stage;
}
