// Runs in a game's page: looks at its 3D scene as it stands, and says which sights can't be seen.
import type { Object3D } from 'three';
import type {} from '../../../src/games/scene/lab-scene';
import { type Body, bodiesIn } from './bodies';
import { Boxes, nameOf } from './boxes';
import { breath, hold, installClock, layout, pass } from './clock';
import { lettersIn, type Point } from './letters';
import { Picture } from './picture';
import { watchWriting } from './words';

export interface Finding {
  sight: string;
  fault: string;
  /** On the page. */
  box: { x: number; y: number; width: number; height: number };
}

/** Which sights are looked for: everything that is written too, or only what the scene names. */
type Scope = 'all' | 'named';

declare global {
  interface Window {
    plixSights: {
      hold(): void;
      pass(ms: number): Promise<void>;
      /** Until the page is laid out anew, with the camera where it comes to rest. */
      settle(): Promise<void>;
      look(scope: Scope, leastPx: number): Finding[];
      draw(findings: readonly Finding[]): Promise<void>;
    };
  }
}

/** Shares of a sight that are seen. */
const ENOUGH = { letters: 0.85, figure: 0.6 };
/** Beyond the room by no more than this share of the letters' height. */
const LEEWAY = 0.5;
const LEAST_FIGURE_PX = 24;
/** Words may be smaller than figures by this, since they are known by their shape. */
const WORDS = 0.6;
const ACROSS = [0.1, 0.3, 0.5, 0.7, 0.9];
const DOWN = [0.15, 0.5, 0.85];

const between = (one: number, other: number, share: number) => one + share * (other - one);

function boxOf(points: readonly { x: number; y: number }[]): Finding['box'] {
  const [xs, ys] = [points.map(({ x }) => x), points.map(({ y }) => y)];
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}

/** What hides most of a sight. */
function most(names: readonly string[]): string {
  const counts = new Map<string, number>();
  for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1);
  return [...counts].sort(([, one], [, other]) => other - one)[0]?.[0] ?? '';
}

/** What a body is called, in its model or by its scene. */
function titleOf({ object }: Body): string {
  for (let part: Object3D | null = object; part; part = part.parent) if (part.name) return part.name;
  return 'a body';
}

function look(scope: Scope, leastPx: number): Finding[] {
  const scene = window.plixLabScene;
  document.querySelector('#plix-findings')?.remove();
  if (!scene) return [];
  const { world, camera, renderer, sights, room } = scene;
  if (scope === 'named' && !Object.values(sights).some(Boolean)) return [];
  world.updateMatrixWorld();
  camera.updateMatrixWorld();
  const canvas = renderer.domElement.getBoundingClientRect();
  const picture = new Picture(bodiesIn(world, camera), camera, canvas.width, canvas.height);
  const boxes = new Boxes();
  const free = {
    left: (room.x - room.z / 2) * canvas.width,
    right: (room.x + room.z / 2) * canvas.width,
    top: (room.y - room.w / 2) * canvas.height,
    bottom: (room.y + room.w / 2) * canvas.height,
  };
  const beyond = ({ x, y }: { x: number; y: number }, leeway: number) =>
    x < free.left - leeway || x > free.right + leeway || y < free.top - leeway || y > free.bottom + leeway;
  const outside = ({ x, y }: { x: number; y: number }) => x < 0 || y < 0 || x > canvas.width || y > canvas.height;
  const over = ({ x, y }: { x: number; y: number }) => boxes.at(canvas.left + x, canvas.top + y);
  const findings: Finding[] = [];
  const find = (sight: string, fault: string, points: readonly { x: number; y: number }[]) => {
    const box = boxOf(points);
    findings.push({ sight, fault, box: { ...box, x: box.x + canvas.left, y: box.y + canvas.top } });
  };

  const letters = lettersIn(picture, camera);
  const texts = new Map<Body, string>();
  for (const { body, text } of letters) texts.set(body, texts.has(body) ? `${texts.get(body)} ${text}` : text);
  const bodyName = (body: Body) => (texts.has(body) ? `"${texts.get(body)?.slice(0, 24)}"` : titleOf(body));

  for (const { text, body, corners, heightPx, high } of scope === 'all' ? letters : []) {
    const [a, b, c, d] = corners;
    const faults: string[] = [];
    for (const across of ACROSS) {
      for (const down of DOWN) {
        const at = (part: keyof Point) =>
          between(between(a[part], b[part], across), between(d[part], c[part], across), down);
        const point = { x: at('x'), y: at('y') };
        const box = outside(point) ? undefined : over(point);
        const hider = picture.hiderOf(body, point.x, point.y, at('w'), Math.max(0.015 * at('w'), 0.4 * high));
        if (outside(point)) faults.push('outside the picture');
        else if (box) faults.push(`under ${nameOf(box)}`);
        else if (hider) faults.push(`behind ${bodyName(hider)}`);
        else if (beyond(point, LEEWAY * heightPx)) faults.push('outside the room');
      }
    }
    if (faults.length > (1 - ENOUGH.letters) * ACROSS.length * DOWN.length) find(text, most(faults), corners);
    else if (Math.round(heightPx) < (/\d/.test(text) ? leastPx : WORDS * leastPx))
      find(text, `too small, ${heightPx.toFixed(0)} px`, corners);
  }

  for (const [name, object] of Object.entries(sights)) {
    if (!object) continue;
    const parts = new Set<Object3D>();
    object.traverseVisible((part) => void parts.add(part));
    const mine = picture.bodies.filter((body) => body.solid && parts.has(body.object) && body.material.depthTest);
    if (!mine.length) continue;
    const alone = new Picture(mine, camera, canvas.width, canvas.height).pointsOf(new Set(mine));
    const corners = mine.flatMap(({ points, places }) => {
      const every = 3 * Math.max(1, Math.floor(points.length / 3 / 60));
      return places.flatMap((place) => {
        const seen = [];
        for (let at = 0; at < points.length; at += every) {
          const { x, y, z } = camera.position.clone().fromArray(points, at).applyMatrix4(place);
          seen.push(picture.project(x, y, z));
        }
        return seen;
      });
    });
    const shown = corners.filter((corner) => corner !== undefined);
    const out = corners.filter((corner) => !corner || outside(corner)).length / corners.length;
    if (out > 1 - ENOUGH.figure || !alone.length) {
      find(name, 'outside the picture', shown.length ? shown : [{ x: 0, y: 0 }]);
      continue;
    }
    const seen = new Set(picture.pointsOf(new Set(mine)).map(({ x, y }) => `${x} ${y}`));
    const every = Math.max(1, Math.floor(alone.length / 60));
    const samples = alone.filter((_, index) => index % every === 0);
    const faults = samples.flatMap((point) => {
      const box = over(point);
      if (box) return [`under ${nameOf(box)}`];
      return seen.has(`${point.x} ${point.y}`) ? [] : ['behind a body'];
    });
    const { width, height } = boxOf(alone);
    if (faults.length > (1 - ENOUGH.figure) * samples.length) find(name, most(faults), alone);
    else if (Math.max(width, height) < LEAST_FIGURE_PX) find(name, `too small, ${height.toFixed(0)} px`, alone);
  }
  return findings;
}

async function settle(): Promise<void> {
  await layout();
  await pass(1);
  await layout();
  await breath();
  window.plixLabScene?.settle();
}

/** Marks them in the picture. */
async function draw(findings: readonly Finding[]): Promise<void> {
  const scene = window.plixLabScene;
  document.querySelector('#plix-findings')?.remove();
  const layer = Object.assign(document.createElement('div'), { id: 'plix-findings' });
  layer.style.cssText = 'position: fixed; inset: 0; z-index: 99999; pointer-events: none';
  for (const { sight, fault, box } of findings) {
    const mark = Object.assign(document.createElement('div'), { textContent: `${sight}: ${fault}` });
    const [left, top] = [Math.max(0, box.x - 3), Math.max(0, box.y - 3)];
    mark.style.cssText = `position: absolute; left: ${left}px; top: ${top}px; width: ${box.width + 6}px;
      height: ${box.height + 6}px; border: 2px solid #f0f; color: #fff; font: 10px sans-serif; white-space: nowrap;
      text-shadow: 0 0 3px #000, 0 0 3px #000`;
    layer.append(mark);
  }
  document.body.append(layer);
  if (scene) Object.getPrototypeOf(scene).render.call(scene);
  await layout();
}

installClock();
watchWriting();
document.addEventListener('DOMContentLoaded', () => {
  // What lets taps through covers all the same, and each movement of the page is looked at where it ends.
  const textContent = `*, ::before, ::after { pointer-events: auto !important; transition-duration: 0s !important;
    animation-duration: 1ms !important; animation-iteration-count: 1 !important; }`;
  document.head.append(Object.assign(document.createElement('style'), { textContent }));
});
window.plixSights = {
  hold() {
    hold();
    const scene = window.plixLabScene;
    // What a frame looks like matters only where somebody looks.
    if (scene) Object.assign(scene, { render: () => {} });
  },
  pass,
  settle,
  look,
  draw,
};
