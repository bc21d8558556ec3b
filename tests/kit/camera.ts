import type { Page } from '@playwright/test';
import type { CameraArea, CameraDevice, CameraGeo, CameraOverlay } from '../../src/contract/camera';
import { dart } from './darts';
import { goNative, nativeEvent, refusal } from './native';

type StartOptions = CameraArea & { setup?: CameraOverlay };

const GEO_MS = 200;
const RADII = [300, 380, 420, 380, 320, 380, 420, 380];
const CENTRE = { w: 1920, h: 1080, cx: 960, cy: 540, luma: 120 };

/** What the camera sees. */
export const SIGHT = {
  /** From the best place: it can score. */
  ready: { ...CENTRE, n: 6, ready: true, stable: 10, r: RADII },
  /** From the wrong side, and too far. */
  askew: { ...CENTRE, n: 6, ready: false, stable: 10, r: [160, 155, 160, 155, 140, 155, 160, 155] },
  nothing: { w: 1920, h: 1080, luma: 120, n: 0, ready: false, stable: 0 },
  dark: { w: 1920, h: 1080, luma: 20, n: 0, ready: false, stable: 0 },
} satisfies Record<string, CameraGeo>;

/** Stands in for the native camera plugin: a coloured box lies where its live picture would. */
export class FakeCamera {
  status: { available: boolean; reason?: string; permission?: string } = { available: true };
  devices: CameraDevice[] = [{ id: 'back', name: 'Back camera', kind: 'back' }];
  /** What every start is refused with. */
  refuses: { code?: string; message?: string } | null = null;
  /** Every start waits for it, as for a person who is asked for access. */
  startsAfter: Promise<void> = Promise.resolve();
  running = false;
  area: CameraArea | null = null;
  /** The method's name and what it was given, oldest first. */
  readonly calls: [method: string, options: unknown][] = [];

  private constructor(private readonly page: Page) {}

  /** Before the app is opened. */
  static async install(page: Page, platform: 'ios' | 'android' = 'ios', others: Parameters<typeof goNative>[2] = {}) {
    const camera = new FakeCamera(page);
    const noted =
      (method: string, run: (options: never) => unknown = () => {}) =>
      (options: never) => {
        camera.calls.push([method, options]);
        return run(options);
      };
    await goNative(page, platform, {
      ...others,
      PlixCamera: {
        status: noted('status', () => camera.status),
        cameras: noted('cameras', () => ({ cameras: camera.devices, current: camera.devices[0]?.id, mac: false })),
        setDevice: noted('setDevice'),
        start: noted('start', (options: StartOptions) => camera.#start(options)),
        stop: noted('stop', () => camera.#show(null)),
        setFrame: noted('setFrame', (area: CameraArea) => camera.#show(area)),
        setOverlay: noted('setOverlay', ({ lip = 0 }: Partial<CameraOverlay>) => camera.#cover(lip)),
        zoom: noted('zoom'),
        capture: noted('capture', () => ({ image: 'picture', width: 1920, height: 1080, zoom: 1, device: 'fake' })),
        openSettings: noted('openSettings'),
      },
    });
    await camera.sees(SIGHT.nothing);
    return camera;
  }

  /** From now on, five times a second while it runs; with null it sends no geometry. */
  async sees(geo: CameraGeo | null): Promise<void> {
    const send = ({ geo, every }: { geo: CameraGeo | null; every: number }) => {
      clearInterval(Reflect.get(window, 'cameraSight'));
      const tell = () => {
        if (document.getElementById('fake-camera'))
          window.nativeEvents?.dispatchEvent(new CustomEvent('geo', { detail: geo }));
      };
      if (geo) Reflect.set(window, 'cameraSight', setInterval(tell, every));
    };
    const sight = { geo, every: GEO_MS };
    if (this.page.url() === 'about:blank') await this.page.addInitScript(send, sight);
    else await this.page.evaluate(send, sight);
  }

  /** "T20 S5 MISS", as the camera reports them: in one go. */
  async throws(shots: string): Promise<void> {
    for (const label of shots.split(' ')) {
      const { segment, multiplier } = dart(label);
      await this.event('dart', { segment: String(segment), multiplier, label });
    }
  }

  /** The darts are out of the board. */
  takeout = (): Promise<unknown> => this.event('takeout');

  event = (name: 'dart' | 'takeout' | 'recalibrate' | 'undo' | 'setup', detail: object = {}): Promise<unknown> =>
    nativeEvent(this.page, name, detail);

  async #start(options: StartOptions): Promise<void> {
    await this.startsAfter;
    if (this.refuses) throw refusal(this.refuses);
    await this.#show(options);
    await this.#cover(options.setup?.lip ?? 0);
    this.running = true;
  }

  /** The set-up screen's panel reaches into the picture. */
  #cover = (lip: number): Promise<void> =>
    this.page.evaluate((px) => document.documentElement.style.setProperty('--fake-lip', `${px}px`), lip);

  async #show(area: CameraArea | null): Promise<void> {
    this.area = area;
    if (!area) this.running = false;
    await this.page.evaluate((place) => {
      document.getElementById('fake-camera')?.remove();
      if (!place) return;
      const view = Object.assign(document.createElement('div'), { id: 'fake-camera', textContent: 'LIVE PICTURE' });
      const { top, height, left = 0, width = innerWidth } = place;
      view.style.cssText = `position: fixed; z-index: 9999; pointer-events: none; top: ${top}px; left: ${left}px;
        width: ${width}px; height: ${height}px; overflow: hidden; clip-path: inset(0 0 var(--fake-lip, 0) 0); background: #2a6b8f; color: white; font: 20px sans-serif;
        display: grid; place-content: center`;
      document.body.append(view);
    }, area);
  }
}
