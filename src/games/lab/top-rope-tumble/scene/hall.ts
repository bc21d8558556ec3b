/*
 * Builds the surroundings of the fight: a round wall with the backdrop, floor and mat, barriers,
 * the bell and the ring itself. Where the ring's model or the backdrop's picture is missing, a
 * plain box or a painted gradient takes its place, so the scene can be built without them. After
 * that only update changes anything, driven by the mood. It also wears down the mood's rope and
 * bell strengths itself, so it should run once a frame.
 */
import {
  BackSide,
  BoxGeometry,
  CircleGeometry,
  Color,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  RepeatWrapping,
  SphereGeometry,
  type Texture,
} from 'three';
import { range } from '../../../../common/numbers';
import { hashNoise } from '../../../scene/easing';
import { softDisc, tex, withStops } from '../../../scene/painting';
import { fit, merged, placed, shadowed } from '../../../scene/shapes';
import { FLOOR_MAT, HALL_RADIUS, RING } from './layout';
import type { Mood, Props } from './show';

export const BACKDROP = 'backdrop.webp';
/**
 * Width by height of the picture. panorama works out the wall's height from it.
 */
const BACKDROP_SHAPE = 1344 / 576;
const BACKDROP_TINT = new Color('#d8ccff');
const BACKDROP_DEATH = new Color('#ff7a6a');
/**
 * How fast the shaking dies down, how quick it is, and how far the ring moves at full strength.
 */
const ROPES_SHAKE = { decayPerS: 6, radiansPerS: 40, reach: 0.035 };

function panorama(picture: Texture | undefined): Mesh<CylinderGeometry, MeshBasicMaterial> {
  // The picture goes round twice, so each copy covers half the circumference, about 42.4 units.
  // Divided by the shape this makes a wall some 18.2 high, on which nothing is stretched.
  const height = (Math.PI * HALL_RADIUS) / BACKDROP_SHAPE;
  const map =
    picture ??
    tex(16, 256, (pen, width, tall) => {
      pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, tall), [
        [0, '#0a0620'],
        [0.6, '#281650'],
        [0.8, '#4a1d5a'],
        [1, '#100a24'],
      ]);
      pen.fillRect(0, 0, width, tall);
    });
  // Without wrapping, the second time round would only smear the picture's edge.
  map.wrapS = RepeatWrapping;
  map.repeat.x = 2;
  // Seen from inside, hence the back faces. Fog would swallow a wall this far off.
  const paint = new MeshBasicMaterial({ map, side: BackSide, fog: false });
  const wall = new Mesh(new CylinderGeometry(HALL_RADIUS, HALL_RADIUS, height, 64, 1, true), paint);
  // Sinks the lowest 22.5% of the wall, about 4 units, below the floor.
  return placed(wall, 0, height * (0.5 - 0.225), 0, (3 * Math.PI) / 4);
}

const hallFloor = (): Mesh => {
  const map = tex(512, 512, (pen, size) => {
    const middle = size / 2;
    pen.fillStyle = withStops(pen.createRadialGradient(middle, middle, 0.05 * size, middle, middle, middle), [
      [0, '#2a2060'],
      [0.45, '#1a1342'],
      [0.8, '#2a1240'],
      [1, '#0c0a22'],
    ]);
    pen.fillRect(0, 0, size, size);
    // An even number of lamps, so that the two colours still alternate where the circle closes.
    for (const lamp of range(0, 25)) {
      const angle = (lamp / 26) * 2 * Math.PI;
      const [x, y] = [middle + 0.45 * size * Math.cos(angle), middle + 0.45 * size * Math.sin(angle)];
      softDisc(pen, x, y, 0.07 * size, lamp % 2 ? '255, 60, 160' : '255, 190, 60', 0.22);
    }
  });
  const floor = new Mesh(new CircleGeometry(HALL_RADIUS, 48), new MeshLambertMaterial({ map }));
  floor.receiveShadow = true;
  floor.rotation.x = -Math.PI / 2;
  return floor;
};

const floorMat = (): Mesh => {
  const map = tex(512, 512, (pen, size) => {
    // Eight tiles a side. Each is painted 2 pixels short on every edge, which leaves dark joints
    // of 4 between them.
    const tile = size / 8;
    pen.fillStyle = '#070822';
    pen.fillRect(0, 0, size, size);
    for (const row of range(0, 7)) {
      for (const column of range(0, 7)) {
        // The remainder spreads five shades from 20% to 28% without neighbours in a row matching:
        // row 1, column 2 gives 17 % 5 = 2 and so 24%.
        pen.fillStyle = `hsl(${229 + 8 * hashNoise(row, column)}, 62%, ${20 + 2 * ((7 * column + 3 * row) % 5)}%)`;
        pen.fillRect(column * tile + 2, row * tile + 2, tile - 4, tile - 4);
      }
    }
    pen.strokeStyle = '#ff2f8f';
    pen.lineWidth = 10;
    // The line is 10 wide and centred on its path, so an inset of 5 keeps all of it on the canvas.
    pen.strokeRect(5, 5, size - 10, size - 10);
  });
  const mat = new Mesh(new PlaneGeometry(2 * FLOOR_MAT, 2 * FLOOR_MAT), new MeshLambertMaterial({ map }));
  mat.receiveShadow = true;
  mat.rotation.x = -Math.PI / 2;
  // Just above the hall's floor, so that the two do not flicker through each other.
  mat.position.y = 0.01;
  return mat;
};

/** Along the two sides away from the camera. */
function barriers(): Object3D[] {
  const box = (width: number, height: number, depth: number, y: number) => {
    const shape = new BoxGeometry(width, height, depth).translate(0, y, -FLOOR_MAT);
    // The box stands on the -z side, and a quarter turn brings its copy to the -x side.
    return [shape, shape.clone().rotateY(Math.PI / 2)];
  };
  const walls = merged(box(2 * FLOOR_MAT, 1, 0.16, 0.5), new MeshLambertMaterial({ color: '#1f1940' }));
  const pink = new MeshLambertMaterial({ color: '#ff2f8f', emissive: '#5a0830', emissiveIntensity: 0.6 });
  return [walls, merged(box(2 * FLOOR_MAT + 0.1, 0.13, 0.3, 1.05), pink)];
}

/** The timekeeper's. */
class Bell extends Group {
  /**
   * Dome and hammer are groups of their own, so that swing can turn each about its own origin
   * while the table stands still.
   */
  readonly #dome = new Group();
  readonly #hammer = new Group();

  constructor(shine: Texture) {
    super();
    const brass = new MeshStandardMaterial({ color: '#e8b13a', metalness: 0.85, roughness: 0.25, envMap: shine });
    const dark = new MeshLambertMaterial({ color: '#221a44' });
    const gold = new MeshLambertMaterial({ color: '#ffc21a' });
    const wood = new MeshLambertMaterial({ color: '#7a4a24' });
    // The last angle stops the sphere at its equator, which leaves the upper half as a cup.
    const cup = new SphereGeometry(0.2, 20, 10, 0, 2 * Math.PI, 0, Math.PI / 2).translate(0, 0.02, 0);
    this.#dome.add(merged([cup, new SphereGeometry(0.045, 10, 8).translate(0, 0.23, 0)], brass));
    const head = new CylinderGeometry(0.06, 0.06, 0.16, 12).rotateZ(Math.PI / 2);
    const handle = new CylinderGeometry(0.018, 0.018, 0.4, 8).rotateX(Math.PI / 2).translate(0, 0, 0.2);
    this.#hammer.add(merged([head], brass), merged([handle], wood));
    this.add(
      merged([new BoxGeometry(1.7, 0.86, 0.75).translate(0, 0.43, 0)], dark),
      merged([new BoxGeometry(1.72, 0.1, 0.77).translate(0, 0.8, 0)], gold),
      merged([new BoxGeometry(0.46, 0.12, 0.34).translate(0.2, 0.92, 0)], wood),
      placed(this.#dome, 0.2, 1, 0),
      placed(this.#hammer, -0.35, 0.9, 0.05),
    );
    placed(this, -RING.half - 1.25, 0, 1.4, Math.PI / 2);
  }

  swing(t: number, strength: number): void {
    // The dome trembles to both sides. The hammer uses only the upper half of its sine, so it
    // swings out one way and rests in between. At strength 0 both are back at rest.
    this.#dome.rotation.z = 0.12 * strength * Math.sin(60 * t);
    this.#hammer.rotation.z = 0.6 * strength * Math.max(0, Math.sin(14 * t));
  }
}

/** All that stands still, but for the ropes and the bell. */
export class Hall extends Group {
  readonly #wall: ReturnType<typeof panorama>;
  /**
   * The shaking moves this group, so whatever position fit gave the model inside is left alone.
   */
  readonly #ring = new Group();
  readonly #bell: Bell;

  constructor({ models, pictures, shine }: Props) {
    super();
    const model = models.get('wrestlingring');
    const plain = new BoxGeometry(2 * RING.half, RING.matY, 2 * RING.half).translate(0, RING.matY / 2, 0);
    const ring = model ? fit(model, 2 * RING.half) : merged([plain], new MeshLambertMaterial({ color: '#f2efe8' }));
    this.#wall = panorama(pictures.get(BACKDROP));
    this.#bell = new Bell(shine);
    this.add(this.#wall, hallFloor(), floorMat(), ...barriers(), this.#bell, this.#ring.add(shadowed(ring)));
  }

  update(t: number, dt: number, mood: Mood): void {
    const { ropes } = mood;
    // An exponential of the time passed gives the same decay at any frame rate. The ropes are down
    // to 5% after half a second, the bell after a whole one.
    ropes.strength *= Math.exp(-ROPES_SHAKE.decayPerS * dt);
    mood.bell *= Math.exp(-3 * dt);
    // All three axes go to zero before one is set, so nothing is left over when the next shake
    // runs along the other axis.
    this.#ring.position.set(0, 0, 0)[ropes.axis] =
      ropes.strength > 0.001 ? Math.sin(ROPES_SHAKE.radiansPerS * t) * ROPES_SHAKE.reach * ropes.strength : 0;
    this.#bell.swing(t, mood.bell);
    // Always mixed from the two fixed tints, so a death of 0 brings back the usual one. At 1 it
    // goes 80% of the way to red.
    this.#wall.material.color.lerpColors(BACKDROP_TINT, BACKDROP_DEATH, 0.8 * mood.death);
  }
}
