// For tests of a real scene on its real models. Only the drawing is stood in for:
//
//     vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));
//     beforeEach(() => void setStage());
import { readFileSync } from 'node:fs';
import { expect, it, vi } from 'vitest';

export const withoutDrawing = <Three extends object>(three: Three): Three => ({
  ...three,
  WebGLRenderer: class {
    shadowMap = {};
    domElement = Object.assign(new EventTarget(), { style: {}, remove: vi.fn() });
    setDrawingBufferSize = vi.fn();
    getDrawingBufferSize = vi.fn();
    render = vi.fn();
    dispose = vi.fn();
    forceContextLoss() {}
    async compileAsync() {}
  },
  PMREMGenerator: class {
    fromEquirectangular = <Picture>(texture: Picture) => ({ texture });
    dispose() {}
  },
});

/** Takes any call and any property, as a canvas's pen does. */
const anything: object = new Proxy(() => {}, {
  get: (_, key) => (key === Symbol.toPrimitive ? () => 1 : anything),
  apply: () => anything,
});

/** Has no size yet. */
export const mount = { clientWidth: 0, clientHeight: 0, append() {} } as unknown as HTMLElement;

/** What a scene has told its page, a line for each call of a `note`; `setStage` starts it anew. */
export const heard: string[] = [];

export const note =
  (name: string) =>
  (...what: unknown[]) =>
    void heard.push([name, ...what].join(' '));

/** Stands in for the page. `frame` runs the frame that a scene has asked for; false when it has asked for none. */
export function setStage() {
  heard.length = 0;
  let next: FrameRequestCallback | undefined;
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const globals = {
    window: { devicePixelRatio: 3 },
    location: { search: '' },
    document: {
      fonts: { load: async () => {} },
      createElement: () => ({ getContext: () => anything }),
      getElementsByClassName: () => [],
    },
    matchMedia: () => ({ matches: false }),
    Path2D: class {},
    ResizeObserver: class {
      observe() {}
      disconnect() {}
    },
    requestAnimationFrame: (callback: FrameRequestCallback) => (next = callback),
    cancelAnimationFrame: () => {},
    fetch: async (path: string) => {
      const { gltf, bin } = JSON.parse(readFileSync(path, 'utf8'));
      return Response.json({ gltf: { ...gltf, materials: [{}] }, bin });
    },
  };
  for (const [name, value] of Object.entries(globals)) vi.stubGlobal(name, value);
  return {
    frame(ms: number): boolean {
      const callback = next;
      next = undefined;
      callback?.(ms);
      return !!callback;
    },
  };
}

/** What each is called, how it is played, and what the page hears of it. */
export type Moments<Scene> = readonly (readonly [name: string, play: (scene: Scene) => number, sounds: string])[];

/** Every moment is over in the time that it says, and an undo leaves nothing of it. */
export function testMoments<Scene extends { advance(seconds: number): void }>(
  moments: Moments<Scene>,
  open: () => Promise<Scene>,
  restore: (scene: Scene) => void,
): void {
  it.each(moments)('shows %s within the time that it says', async (_, play, sounds) => {
    const scene = await open();
    heard.length = 0;
    scene.advance(play(scene) / 1000 + 0.1);
    expect(heard.join(' ')).toBe(sounds);
    scene.advance(3);
    expect(heard.join(' ')).toBe(sounds);
  });

  it.each(moments)('drops %s when its step is taken back', async (_, play) => {
    const scene = await open();
    play(scene);
    scene.advance(0.1);
    heard.length = 0;
    restore(scene);
    scene.advance(7);
    expect(heard).toEqual([]);
  });
}
