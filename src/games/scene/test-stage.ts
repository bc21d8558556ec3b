// For tests of a real scene on its real models. Only the drawing is stood in for:
//
//     vi.mock('three', async (original) => (await import('../../scene/test-stage')).withoutDrawing(await original()));
//     beforeEach(() => void setStage());
import { readFileSync } from 'node:fs';
import { vi } from 'vitest';

export const withoutDrawing = <Three extends object>(three: Three): Three => ({
  ...three,
  WebGLRenderer: class {
    shadowMap = {};
    domElement = { style: {}, remove: vi.fn(), addEventListener() {} };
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
