// Which sights of a game's scene can't be seen as its page stands now, and why.
import type { Mesh, Object3D } from 'three';
import type {} from '../../../src/games/scene/game-scene';
import { type Body, bodiesIn } from './bodies';
import { Boxes, nameOf } from './boxes';
import { type Letters, lettersIn, type Point } from './letters';
import { Picture } from './picture';

export interface Finding {
  sight: string;
  fault: string;
  /** On the page. */
  box: { x: number; y: number; width: number; height: number };
}

/** Everything that is written and what the scene names, or that alone. */
export type Scope = 'all' | 'named';

type Spot = Pick<Point, 'x' | 'y'>;
type Scene = NonNullable<Window['plixGameScene']>;

/** The least share of a sight that is seen. */
const ENOUGH = { letters: 0.85, figure: 0.6 };
/** So much of its letters' height may lie beyond the room. */
const LEEWAY = 0.5;
/** Words may be smaller than figures by this, since they are known by their shape. */
const WORDS = 0.6;
const LEAST_FIGURE_PX = 24;
/** Of the picture's height: a lower room is no place for a picture. */
const STRIP = 0.3;
/**
 * Five by three points on each word. More than 2.25 of the 15 must fail, so three hidden points
 * condemn it and two don't.
 */
const ACROSS = [0.1, 0.3, 0.5, 0.7, 0.9];
const DOWN = [0.15, 0.5, 0.85];
const SAMPLES = 60;

const between = (one: number, other: number, share: number) => one + share * (other - one);

/**
 * Needs at least one spot, since the least of none is infinite.
 */
function boxOf(spots: readonly Spot[]): Finding['box'] {
  const [xs, ys] = [spots.map(({ x }) => x), spots.map(({ y }) => y)];
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}

/** What hides most of a sight. */
function most(faults: readonly string[]): string {
  const count = (fault: string) => faults.filter((each) => each === fault).length;
  // Sorting is stable, so of equally frequent faults the one met first wins.
  return [...new Set(faults)].sort((one, other) => count(other) - count(one))[0] ?? '';
}

/**
 * Takes every nth, evenly spread. Up to 119 entries all stay, while 150 give a step of 2 and leave
 * 75.
 */
const some = <T>(all: readonly T[]): T[] => {
  const every = Math.max(1, Math.floor(all.length / SAMPLES));
  return all.filter((_, index) => index % every === 0);
};

/**
 * Holds the page and scene as they are when it is made: the canvas's place, the picture and the
 * letters are not renewed, so a change to any of them needs a new one.
 */
class View {
  readonly #canvas: DOMRect;
  readonly #picture: Picture;
  readonly #letters: readonly Letters[];
  readonly #boxes = new Boxes();

  constructor(private readonly scene: Scene) {
    const { world, camera, renderer } = scene;
    // The order matters: bodies and the picture read these matrices, and the letters are projected
    // by the finished picture.
    world.updateMatrixWorld();
    camera.updateMatrixWorld();
    this.#canvas = renderer.domElement.getBoundingClientRect();
    const { width, height } = this.#canvas;
    this.#picture = new Picture(bodiesIn(world, camera), camera, width, height);
    this.#letters = lettersIn(this.#picture, camera);
  }

  /** What is written several times, as on a fence, is read where it can be seen. */
  writing(leastPx: number): Finding[] {
    // The same text on another texture is another sight, so one readable copy excuses only those
    // that share its texture.
    const keyOf = ({ text, body }: Letters) => `${text}|${body.map?.uuid}`;
    const judged = this.#letters.map((letters) => ({ letters, fault: this.#faultOf(letters, leastPx) }));
    const read = new Set(judged.filter(({ fault }) => !fault).map(({ letters }) => keyOf(letters)));
    return judged.flatMap(({ letters, fault }) =>
      fault && !read.has(keyOf(letters)) ? [this.#find(letters.text, fault, letters.corners)] : [],
    );
  }

  /**
   * Draws the figure alone to learn which points it would cover, then asks the full picture and
   * the page's boxes who has those points now.
   */
  figure(name: string, object: Object3D): Finding[] {
    const parts = new Set<Object3D>();
    object.traverseVisible((part) => void parts.add(part));
    const mine = new Set(
      this.#picture.bodies.filter((body) => body.solid && !body.material.transparent && parts.has(body.object)),
    );
    const corners = [...mine].flatMap((body) => this.#cornersOf(body));
    // Nothing solid to look at, such as a figure that is hidden at present, is no fault.
    if (!corners.length) return [];
    const shown = corners.filter((corner) => corner !== undefined);
    // Corners behind the lens are missing from `shown` but still count below the line: of 10
    // corners, 2 behind and 3 off the canvas leave 0.5, which is too little.
    const inside = shown.filter((corner) => !this.#outside(corner)).length / corners.length;
    const { camera } = this.scene;
    // Must be as large as the main picture, or the spots of one would not match the cells of the
    // other.
    const alone = new Picture([...mine], camera, this.#canvas.width, this.#canvas.height).spotsOf(mine);
    if (inside < ENOUGH.figure || !alone.length) return [this.#find(name, 'outside the picture', shown)];

    const samples = some(alone);
    const faults = samples.flatMap((spot) => {
      const box = this.#boxAt(spot);
      const body = this.#picture.seenAt(spot);
      // The page lies over the canvas, so its box is blamed before any body. A spot where the full
      // picture has nobody counts as seen.
      if (box) return [`under ${nameOf(box)}`];
      return !body || mine.has(body) ? [] : [`behind ${this.#titleOf(body)}`];
    });
    const { width, height } = boxOf(alone);
    if (faults.length > (1 - ENOUGH.figure) * samples.length) return [this.#find(name, most(faults), alone)];
    // The longer side decides, so a thin but long figure is large enough.
    const size = Math.max(width, height);
    return size < LEAST_FIGURE_PX ? [this.#find(name, `too small, ${size.toFixed(0)} px`, alone)] : [];
  }

  /**
   * Spreads sample points between the four corners, and judges size only when enough of them can
   * be seen.
   */
  #faultOf({ text, body, corners: [a, b, c, d], heightPx, high }: Letters, leastPx: number): string | undefined {
    const faults: string[] = [];
    for (const across of ACROSS) {
      for (const down of DOWN) {
        // Also blends `w`, as each point is compared by its own depth when the word recedes.
        const at = (part: keyof Point) =>
          between(between(a[part], b[part], across), between(d[part], c[part], across), down);
        const spot = { x: at('x'), y: at('y'), w: at('w') };
        // Being hidden goes before being out of the room, so a point gives one fault at most.
        const fault = this.#hidden(body, spot, high) ?? (this.#beyond(spot, LEEWAY * heightPx) && 'outside the room');
        if (fault) faults.push(fault);
      }
    }
    if (faults.length > (1 - ENOUGH.letters) * ACROSS.length * DOWN.length) return most(faults);
    // For a `leastPx` of 14, text with a digit needs 14 px after rounding, other text 8.4, which
    // means 9.
    const least = /\d/.test(text) ? leastPx : WORDS * leastPx;
    return Math.round(heightPx) < least ? `too small, ${heightPx.toFixed(0)} px` : undefined;
  }

  #hidden(body: Body, spot: Point, high: number): string | undefined {
    if (this.#outside(spot)) return 'outside the picture';
    const box = this.#boxAt(spot);
    if (box) return `under ${nameOf(box)}`;
    // What lies barely in front doesn't hide, such as the surface that carries the letters. At
    // distance 20 with letters 0.5 high, the slack is the larger of 0.3 and 0.2.
    const hider = this.#picture.hiderOf(body, spot, Math.max(0.015 * spot.w, 0.4 * high));
    return hider && `behind ${this.#titleOf(hider)}`;
  }

  #outside({ x, y }: Spot): boolean {
    return x < 0 || y < 0 || x > this.#canvas.width || y > this.#canvas.height;
  }

  /**
   * `room` holds its middle in x and y and its size in z and w, as shares of the canvas. With 0.5
   * and 0.5 across 800 px it runs from 200 to 600, so x = 650 is 50 px beyond.
   */
  #beyond({ x, y }: Spot, leeway: number): boolean {
    const { room } = this.scene;
    const { width, height } = this.#canvas;
    const aside = Math.abs(x - room.x * width) - (room.z * width) / 2;
    return Math.max(aside, Math.abs(y - room.y * height) - (room.w * height) / 2) > leeway;
  }

  #boxAt({ x, y }: Spot): Element | undefined {
    // Spots count from the canvas's corner, boxes from the window's.
    return this.#boxes.at(this.#canvas.left + x, this.#canvas.top + y);
  }

  /** None where it is behind the lens. */
  #cornersOf({ points, places }: Body): (Point | undefined)[] {
    // Only a vector to work in: `fromArray` overwrites the camera's position before each use.
    const at = this.scene.camera.position.clone();
    const corners = some(Array.from({ length: points.length / 3 }, (_, corner) => 3 * corner));
    return places.flatMap((place) =>
      corners.map((corner) => this.#picture.project(at.fromArray(points, corner).applyMatrix4(place))),
    );
  }

  /** By what is written on it, or as its model or its scene calls it. */
  #titleOf(body: Body): string {
    const texts = this.#letters.filter((letters) => letters.body === body).map(({ text }) => text);
    if (texts.length) return `"${texts.join(' ').slice(0, 24)}"`;
    // Goes up from the body to the nearest ancestor with a name.
    for (let part: Object3D | null = body.object; part; part = part.parent) if (part.name) return part.name;
    // A `BoxGeometry` becomes "a box"; an object without geometry is "a shape".
    const { geometry } = body.object as Partial<Mesh>;
    return `a ${geometry?.type.replace(/(Buffer)?Geometry/, '').toLowerCase() || 'shape'}`;
  }

  #find(sight: string, fault: string, spots: readonly Spot[]): Finding {
    // A figure wholly behind the lens has no spots, so its box shrinks to the canvas's corner.
    const { x, y, width, height } = boxOf(spots.length ? spots : [{ x: 0, y: 0 }]);
    return { sight, fault, box: { x: x + this.#canvas.left, y: y + this.#canvas.top, width, height } };
  }
}

/** Whether the page leaves a scene so little room that it is only a backdrop. Then the page itself tells what counts. */
function isBackdrop(canvas: Element): boolean {
  // Without marks the scene is no backdrop. If there are marks but none has a size, the room's
  // height counts as 0 and it is one.
  const marks = [...document.querySelectorAll('.scene-room')].map((mark) => mark.getBoundingClientRect());
  const room = marks.find(({ width, height }) => width && height);
  return marks.length > 0 && (room?.height ?? 0) < STRIP * canvas.getBoundingClientRect().height;
}

export function look(scope: Scope, leastPx: number): Finding[] {
  const scene = window.plixGameScene;
  if (!scene || isBackdrop(scene.renderer.domElement)) return [];
  // Names whose object isn't there at present are dropped. If none remain, a named look ends
  // before the costly view is built.
  const named = Object.entries(scene.sights).flatMap(([name, object]) => (object ? [{ name, object }] : []));
  if (scope === 'named' && !named.length) return [];
  const view = new View(scene);
  const writing = scope === 'all' ? view.writing(leastPx) : [];
  return [...writing, ...named.flatMap(({ name, object }) => view.figure(name, object))];
}
