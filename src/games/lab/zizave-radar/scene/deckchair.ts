/*
 * Builds a wooden deckchair whose striped cloth is reshaped as the frames fold. Callers set raised
 * and flat, and update eases the real size and fold towards them, while put jumps to the end
 * values. A change of fold goes through #setFold, which turns the frames first and then hangs the
 * cloth between their new tops.
 */
import { BoxGeometry, DoubleSide, Group, Mesh, MeshLambertMaterial, PlaneGeometry, Vector3 } from 'three';
import { approach, easeOutBack, lerp } from '../../../scene/easing';
import { painted } from '../../../scene/loft';
import { tex } from '../../../scene/painting';
import { merged, shadowed } from '../../../scene/shapes';
import { RED } from './layout';

const ROWS = 12;
const WIDTH = 0.62;
const OAK = '#c8935a';
const ACROSS = new Vector3(1, 0, 0);

/** Two legs and a bar at their top. */
function frame(height: number, reach: number): Group {
  const legs = [-1, 1].map((side) => new BoxGeometry(0.045, height, 0.05).translate(reach * side, height / 2, 0));
  const bar = new BoxGeometry(2 * reach + 0.05, 0.045, 0.05).translate(0, height, 0);
  const shapes = [...legs, bar].map((shape) => painted(shape, OAK));
  return new Group().add(merged(shapes, new MeshLambertMaterial({ vertexColors: true })));
}

/** Pops up for whoever is full, and gives way under the load. */
export class Deckchair extends Group {
  /** Whether it stands there, and whether it has collapsed. */
  raised = false;
  flat = false;
  readonly #back = frame(1.2, 0.31);
  readonly #front = frame(0.78, 0.36);
  readonly #cloth: Mesh<PlaneGeometry>;
  readonly #tops = [new Vector3(), new Vector3()] as const;
  #shown = 0;
  #fold = 0;

  constructor(readonly size: number) {
    super();
    const stripes = tex(256, 64, (pen) => {
      for (let stripe = 0; stripe < 8; stripe++) {
        pen.fillStyle = stripe % 2 ? '#fffaf0' : RED;
        pen.fillRect(32 * stripe, 0, 32, 64);
      }
    });
    this.#cloth = new Mesh(
      new PlaneGeometry(WIDTH, 1, 1, ROWS),
      new MeshLambertMaterial({ map: stripes, side: DoubleSide }),
    );
    // three keeps the bounds it first worked out while the vertices move, so culling by them could
    // hide cloth that is in view.
    this.#cloth.frustumCulled = false;
    this.#back.position.z = -0.42;
    this.#front.position.z = 0.42;
    this.add(this.#back, this.#front, shadowed(this.#cloth));
    this.#setFold(0);
  }

  /** At once. */
  put(up: boolean, flat: boolean): void {
    this.raised = up;
    this.flat = flat;
    this.#shown = up ? 1 : 0;
    this.#setFold(flat ? 1 : 0);
  }

  update(dt: number): void {
    this.#shown = approach(this.#shown, this.raised ? 1 : 0, 9, dt);
    this.visible = this.#shown > 0.01;
    // Kept above zero, as a zero scale leaves a matrix that can't be inverted.
    this.scale.setScalar(this.size * Math.max(0.001, easeOutBack(this.#shown)));
    const fold = approach(this.#fold, this.flat ? 1 : 0, 12, dt);
    // A new fold rewrites the cloth's vertices and normals, so a chair at rest skips it.
    if (Math.abs(fold - this.#fold) > 0.0001) this.#setFold(fold);
  }

  #setFold(fold: number): void {
    this.#fold = fold;
    this.#back.rotation.x = lerp(-0.62, -1.5, fold);
    this.#front.rotation.x = lerp(-0.42, 1.45, fold);
    this.#back.position.y = lerp(0, 0.03, fold);
    this.#front.position.y = lerp(0, 0.06, fold);
    const [back, front] = this.#tops;
    // These points lie just under the bars at 1.2 and 0.78, so the lengths must follow the frame
    // heights. Open, the back one is about 0.96 high; flat, about 0.11.
    back.set(0, 1.18, 0).applyAxisAngle(ACROSS, this.#back.rotation.x).add(this.#back.position);
    front.set(0, 0.76, 0).applyAxisAngle(ACROSS, this.#front.rotation.x).add(this.#front.position);
    const sag = lerp(0.42, 0.04, fold);
    const places = this.#cloth.geometry.getAttribute('position');
    for (let point = 0; point < places.count; point++) {
      // There are two vertices to a row: points 12 and 13 make row 6, share 0.5, where the cloth
      // hangs by the whole sag below the line between the tops.
      const share = Math.floor(point / 2) / ROWS;
      const hang = Math.sin(Math.PI * share) * sag;
      places.setY(point, lerp(back.y, front.y, share) - hang + 0.02);
      places.setZ(point, lerp(back.z, front.z, share) + 0.25 * hang);
    }
    places.needsUpdate = true;
    this.#cloth.geometry.computeVertexNormals();
  }
}
