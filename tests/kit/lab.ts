import type {} from '../../src/games/lab/kit/types';
import type { Game } from './game';

/** From now on the game's shows take a fiftieth of their time. A fake clock would have a scene draw every frame. */
export function hurry({ frame }: Game, times = 50): Promise<void> {
  return frame.evaluate((faster) => {
    const [before, start] = [window.setTimeout, performance.now()];
    Object.assign(window, { setTimeout: (action: () => void, ms = 0) => before(action, ms / faster) });
    // A show's timers also look at the time, and would wait on.
    const now = performance.now.bind(performance);
    performance.now = () => start + (now() - start) * faster;
  }, times);
}

/** To be run in a game's page. Its scene still moves, but paints no more: without a graphics card that takes ages. */
export function stopPainting(): void {
  const { prototype } = WebGL2RenderingContext;
  for (const call of [
    ...['drawArrays', 'drawElements', 'drawArraysInstanced', 'drawElementsInstanced', 'blitFramebuffer'],
    ...['compileShader', 'linkProgram', 'useProgram', 'bufferData', 'bufferSubData'],
    ...['texImage2D', 'texSubImage2D', 'texStorage2D', 'generateMipmap'],
  ]) {
    Reflect.set(prototype, call, () => {});
  }
  // A program that was never made is in order, and has nothing to be set.
  const { ACTIVE_UNIFORMS, ACTIVE_ATTRIBUTES } = prototype;
  prototype.getProgramParameter = (_, asked) => (asked === ACTIVE_UNIFORMS || asked === ACTIVE_ATTRIBUTES ? 0 : true);
}

/** To be run in a game's page, which then plays in 2D. */
export function refuse3D(): void {
  const { getContext } = HTMLCanvasElement.prototype;
  Reflect.set(HTMLCanvasElement.prototype, 'getContext', function (this: HTMLCanvasElement, ...args: [string]) {
    return args[0].startsWith('webgl') ? null : Reflect.apply(getContext, this, args);
  });
}

export const labState = ({ frame }: Game) => frame.evaluate(() => window.plixLabDebug?.state());
