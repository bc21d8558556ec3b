/*
 * Builds a duck from lofted shapes and poses it anew from a flyer of the flock. Body and wings sit
 * in one group that turns, pitches and tumbles, while the sign hangs beside that group and so
 * keeps facing the viewer. After carry has painted the number, follow sets the whole pose from the
 * flyer's values, and hang changes it for a duck that the dog holds. No motion is kept here: time
 * comes in through the flyer's flap and shotS.
 */
import { Group, Mesh, MeshBasicMaterial, MeshLambertMaterial, PlaneGeometry, SphereGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { clamp } from '../../../../common/numbers';
import { loft, painted } from '../../../scene/loft';
import { heavyText, Painting } from '../../../scene/painting';
import { type Flyer, feathersOf } from '../flock';

const SIZE = 1.25;
const SIGN = { size: 2.5, texels: 256, fadeS: 0.33 };
const BILL = '#f29a2e';

type Feathers = ReturnType<typeof feathersOf>;

const eye = (side: number, size: number, colour: string, out: number) =>
  painted(new SphereGeometry(size, 8, 6).translate(side * out, 0.74, 0.98), colour);

/**
 * Modelled along z with the bill in front, from the tail at -1.2 to the bill's tip at 1.5. The
 * turning in follow relies on that direction.
 */
function body({ head, breast, back }: Feathers) {
  const trunk = loft(
    [
      [0, 0.3, -1.2, 0.05, 0.03, '#2b2622'],
      [0, 0.2, -0.95, 0.24, 0.1, '#f3ead8'],
      [0, 0.04, -0.45, 0.44, 0.36, back],
      [0, -0.02, 0.1, 0.46, 0.43, back],
      [0, 0.04, 0.45, 0.38, 0.38, breast],
      [0, 0.3, 0.7, 0.2, 0.22, breast],
      [0, 0.46, 0.77, 0.18, 0.19, '#ffffff'],
      [0, 0.62, 0.84, 0.26, 0.26, head],
      [0, 0.74, 1.0, 0.27, 0.27, head],
      [0, 0.7, 1.2, 0.12, 0.13, head],
    ],
    { around: 12 },
  );
  const bill = loft([
    [0, 0.68, 1.15, 0.13, 0.1, BILL],
    [0, 0.64, 1.35, 0.15, 0.05, BILL],
    [0, 0.63, 1.5, 0.12, 0.03, '#d97c17'],
  ]);
  const shapes = [trunk, bill];
  for (const side of [-1, 1]) shapes.push(eye(side, 0.11, '#ffffff', 0.21), eye(side, 0.065, '#14120f', 0.285));
  for (const side of [-1, 1]) {
    shapes.push(
      loft([
        [side * 0.16, -0.36, -0.1, 0.05, 0.05, BILL],
        [side * 0.16, -0.5, -0.3, 0.12, 0.03, BILL],
        [side * 0.16, -0.52, -0.5, 0.02, 0.02, BILL],
      ]),
    );
  }
  // Merging needs the same attributes on all shapes, and an index on all or none, so both are
  // evened out first.
  return mergeGeometries(shapes.map((shape) => shape.toNonIndexed().deleteAttribute('uv')));
}

/** Half a wing, outwards along x: its chord at the root, the middle and the tip, which may lie further back. */
function wing(side: number, from: string, to: string, length: number, chords: readonly number[], back = 0) {
  const [root = 0, middle = 0, tip = 0] = chords;
  // Lofted along z, then given a quarter turn that brings the length out to its side. The sideways
  // shift of side * back thereby lands at z = -back, so both tips point backwards.
  return loft(
    [
      [0, 0, -0.06, root * 0.5, 0.01, from],
      [0, 0, 0, root, 0.05, from],
      [side * back * 0.3, 0.03, length * 0.55, middle, 0.045, from],
      [side * back * 0.8, 0.01, length * 0.9, tip, 0.03, to],
      [side * back, 0, length, tip * 0.3, 0.005, to],
    ],
    { around: 8 },
  ).rotateY((side * Math.PI) / 2);
}

/** A duck with its number on a sign that it carries. */
export class Bird extends Group {
  readonly #body = new Group();
  readonly #wings: { inner: Group; outer: Group; side: number }[] = [];
  readonly #sign: Mesh<PlaneGeometry, MeshBasicMaterial>;
  /**
   * Each bird has its own picture, as each carries its own number.
   */
  readonly #painting = new Painting(SIGN.texels, SIGN.texels);

  constructor(place: number) {
    super();
    const feathers = feathersOf(place);
    const material = new MeshLambertMaterial({ vertexColors: true });
    const trunk = new Mesh(body(feathers), material);
    trunk.castShadow = true;
    this.#body.add(trunk);
    for (const side of [-1, 1]) {
      const inner = new Group();
      const outer = new Group();
      inner.position.set(side * 0.3, 0.2, 0.05);
      // The outer half starts at 0.72, a little inside the inner half's length of 0.82, so no gap
      // opens as the wing bends. Being a child of the inner half, it swings along with it.
      outer.position.x = side * 0.72;
      inner.rotation.order = 'YZX';
      outer.add(new Mesh(wing(side, feathers.wing, '#f7f2e6', 0.95, [0.36, 0.34, 0.14], 0.4), material));
      inner.add(new Mesh(wing(side, feathers.back, feathers.wing, 0.82, [0.34, 0.4, 0.37]), material), outer);
      this.#body.add(inner);
      this.#wings.push({ inner, outer, side });
    }
    const ink = new MeshBasicMaterial({ map: this.#painting, transparent: true, toneMapped: false, fog: false });
    // A sign that fades would punch a hole into the one behind it.
    ink.depthWrite = false;
    this.#sign = new Mesh(new PlaneGeometry(SIGN.size, SIGN.size), ink);
    this.#sign.position.set(0, -SIGN.size * 0.5 - 0.35, 0.1);
    this.#sign.renderOrder = 3;
    this.#body.scale.setScalar(SIZE);
    this.add(this.#body, this.#sign);
    // Stays hidden until follow shows it; hang doesn't change this.
    this.visible = false;
  }

  /**
   * The strings come first, as they end just inside the disc, which then covers their ends. The
   * disc reaches down to 0.96 of the height, and half its rim's width still fits below that.
   */
  carry(num: number): void {
    this.#painting.paint((pen, size) => {
      const middle = size / 2;
      const centre = size * 0.6;
      pen.strokeStyle = '#5a3d24';
      pen.lineWidth = size * 0.02;
      for (const side of [-1, 1]) {
        pen.beginPath();
        pen.moveTo(middle + side * size * 0.08, 0);
        pen.lineTo(middle + side * size * 0.2, centre - size * 0.28);
        pen.stroke();
      }
      pen.beginPath();
      pen.arc(middle, centre, size * 0.36, 0, 2 * Math.PI);
      pen.fillStyle = '#fff8e6';
      pen.strokeStyle = '#c8862a';
      pen.lineWidth = size * 0.055;
      pen.fill();
      pen.stroke();
      heavyText(pen, String(num), middle, centre + size * 0.02, size * 0.44, '#1c1712', false);
    });
  }

  follow({ place, x, y, vy, facing, flap, shotS, falling, fleeing, size }: Flyer): void {
    this.visible = true;
    this.scale.setScalar(size);
    // Each place in the wave has a depth of its own, so ducks that cross don't cut into each
    // other's signs.
    this.position.set(x, y, 0.5 * place);
    // Once shot, the wings stop beating and stay raised.
    const beat = shotS === null ? Math.sin(2 * Math.PI * flap) : 0.9;
    for (const { inner, outer, side } of this.#wings) {
      inner.rotation.z = side * (0.15 + 0.75 * beat);
      // The outer half runs 1.1 radians behind the inner one, which makes the wing bend as it
      // beats.
      outer.rotation.z = side * (shotS === null ? 0.55 * Math.sin(2 * Math.PI * flap - 1.1) : 0.5);
    }
    // A negative turn about x lifts the bill, hence the minus below. Climbing at 4 or more gives
    // the full 0.5, and fleeing has a steeper pitch of its own.
    const climb = clamp(vy / 8, -0.4, 0.5);
    // Sideways it looks along its way; in between it turns past the camera.
    this.#body.rotation.set(0, (facing * Math.PI) / 2.35, 0);
    // These turns add to the present rotation, so the set above must come first in each frame, or
    // they would pile up.
    this.#body.rotateX(fleeing ? -0.7 : -climb);
    this.#body.position.y = 0.12 * -beat;
    // The 0.35 matches the flock's delay before a fall, so the spin starts from zero. At 0.85 s it
    // has turned by 9 × 0.5 = 4.5 radians.
    if (falling && shotS !== null) this.#body.rotateX(9 * (shotS - 0.35)).rotateZ(2);
    // Half the pace of the wings: the sign swings once in two beats.
    this.#sign.rotation.z = shotS === null ? 0.09 * Math.sin(2 * Math.PI * flap * 0.5) : 0;
    // Faded out after 0.33 s, just before the fall begins, so the sign never drops with the duck.
    this.#sign.material.opacity = shotS === null ? 1 : Math.max(0, 1 - shotS / SIGN.fadeS);
    this.#sign.visible = !fleeing && this.#sign.material.opacity > 0;
  }

  /** Held by the feet in one of the paws (1 and -1), or crosswise in the mouth (0). */
  hang(side: number): void {
    this.#sign.visible = false;
    this.position.set(side * 1.34, side ? 1.05 : 0.88, side ? 0.5 : 1.25);
    // By the feet it is tipped almost bill down; in the mouth it lies across, seen from the side.
    this.#body.rotation.set(side ? 1.4 : 0, side ? 0 : Math.PI / 2, side ? 0 : 0.3);
    for (const { inner, outer, side: wing } of this.#wings) {
      // Limp, close to the body.
      inner.rotation.z = -wing * (side ? 1.15 : 0.7);
      outer.rotation.z = -wing * 0.35;
    }
  }
}
