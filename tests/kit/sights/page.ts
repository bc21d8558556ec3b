// Runs in a game's page: holds its time, and looks at its scene.
import type {} from '../../../src/games/scene/game-scene';
import { breath, flow, installClock, layout, pass } from './clock';
import { type Finding, look, type Scope } from './look';
import { watchWriting } from './words';

declare global {
  interface Window {
    plixSights: {
      /** From then on time goes only as far as `pass` takes it. */
      ready: Promise<void>;
      pass(ms: number): Promise<void>;
      /** Figures must be so many pixels high. Waits until the page is laid out, and the camera where it comes to rest. */
      look(scope: Scope, leastPx: number): Promise<Finding[]>;
      /** Draws the scene, with these marked in it. */
      draw(findings: readonly Finding[]): Promise<void>;
    };
  }
}

/**
 * What lets taps through covers all the same, and each movement of the page is looked at where it ends. The app hides
 * the board for tests.
 */
const LOOKS = `
*, ::before, ::after {
  pointer-events: auto !important;
  transition-duration: 0s !important;
  animation-duration: 1ms !important;
  animation-iteration-count: 1 !important;
}
.pl-testboard, .pl-boardtoggle { display: none !important; }
#plix-findings { position: fixed; inset: 0; z-index: 99999; }
#plix-findings > * {
  position: absolute;
  border: 2px solid #f0f;
  color: #fff;
  font: 10px sans-serif;
  text-shadow: 0 0 3px #000, 0 0 3px #000;
  white-space: nowrap;
}`;

const marks = Object.assign(document.createElement('div'), { id: 'plix-findings' });

installClock();
watchWriting();
document.addEventListener('DOMContentLoaded', () => {
  document.head.append(Object.assign(document.createElement('style'), { textContent: LOOKS }));
});

let resize = () => {};

/** What a frame looks like matters only where it is drawn for somebody. */
function sceneLoaded(): boolean {
  const scene = window.plixGameScene;
  if (window.plixLabDebug?.flat()) throw new Error('This game plays in 2D');
  if (!scene) return false;
  const { renderer } = scene;
  const really = renderer.setDrawingBufferSize.bind(renderer);
  renderer.setDrawingBufferSize = (...size) => void (resize = () => really(...size));
  Object.assign(scene, { render: () => {} });
  return true;
}

window.plixSights = {
  ready: flow(sceneLoaded, () => window.parent.heard.some(({ type }) => type === 'plix:painted')),
  pass,
  async look(scope, leastPx) {
    marks.remove();
    await layout();
    await pass(1);
    await layout();
    await breath();
    window.plixGameScene?.settle();
    return look(scope, leastPx);
  },
  async draw(findings) {
    const scene = window.plixGameScene;
    marks.replaceChildren(
      ...findings.map(({ sight, fault, box: { x, y, width, height } }) => {
        const mark = Object.assign(document.createElement('div'), { textContent: `${sight}: ${fault}` });
        const [left, top] = [Math.max(0, x - 3), Math.max(0, y - 3)];
        mark.style.cssText = `left: ${left}px; top: ${top}px; width: ${width + 6}px; height: ${height + 6}px`;
        return mark;
      }),
    );
    document.body.append(marks);
    resize();
    if (scene) Object.getPrototypeOf(scene).render.call(scene);
    await layout();
  },
};
