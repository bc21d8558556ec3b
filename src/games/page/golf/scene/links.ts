// The hole as it lies: what moves from one hole to the next, and the flag.
import {
  CircleGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  PlaneGeometry,
  SphereGeometry,
  type Texture,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { approach, seededRandom } from '../../../scene/easing';
import { painted } from '../../../scene/loft';
import { heavyText, Painting, type Pen, tex, withStops } from '../../../scene/painting';
import { placed } from '../../../scene/shapes';
import { BUNKER, GREEN, type Hole } from '../course';

/**
 * `up` is the middle of the cloth: 1.13 high round 2.8, it ends at about 3.37, just below the top
 * of the pole.
 */
const FLAG = { wide: 1.7, high: 1.13, up: 2.8, pole: 3.4 };
const FAR_FLAG = 2.2;
/**
 * A kick of 0.5 that loses 0.6 a second has died down after about 0.8 seconds.
 */
const SWAY = { reach: 0.25, perS: 2.2, kick: 0.5, kickFadesPerS: 0.6, flutterPerS: 18 };

/**
 * Laid flat first and stretched afterwards, so that the two halves act along the ground and turn
 * the circle into an ellipse.
 */
const disc = (halfX: number, halfZ: number) => new CircleGeometry(1, 56).rotateX(-Math.PI / 2).scale(halfX, 1, halfZ);

function flat(halfX: number, halfZ: number, y: number, map: Texture | null, color = '#ffffff'): Mesh {
  const mesh = new Mesh(disc(halfX, halfZ), new MeshLambertMaterial({ map, color }));
  // The flat pieces lie almost on one plane, and only their small differences in height decide
  // which covers which: fairway 0.012, fringe 0.025, bunkers 0.035, water 0.045, green 0.05, cup
  // 0.07. A new piece needs a height of its own.
  mesh.position.y = y;
  mesh.receiveShadow = true;
  return mesh;
}

/** Turf mown in stripes, with the grain of grass. */
function mown(stripes: number, light: string, dark: string, across = false): Texture {
  return tex(256, 1024, (pen, width, height) => {
    for (let stripe = 0; stripe < stripes; stripe++) {
      pen.fillStyle = stripe % 2 ? light : dark;
      // One pixel wider than its share, so that no gap shows where a stripe ends on a fraction:
      // 256 / 14 is about 18.3.
      if (across) pen.fillRect((stripe * width) / stripes, 0, width / stripes + 1, height);
      else pen.fillRect(0, (stripe * height) / stripes, width, height / stripes + 1);
    }
    grain(pen, width, height, 5000, 0.05);
  });
}

function grain(pen: Pen, width: number, height: number, specks: number, alpha: number): void {
  // Seeded afresh in each call, so the specks fall in the same pattern every time.
  const random = seededRandom(6);
  for (let speck = 0; speck < specks; speck++) {
    pen.fillStyle = `rgba(${random() < 0.5 ? '255, 255, 210' : '10, 50, 10'}, ${alpha})`;
    pen.fillRect(random() * width, random() * height, 2, 4);
  }
}

const sand = () =>
  tex(128, 128, (pen, width, height) => {
    // The outer radius is half the texture, which is where the edge of a `CircleGeometry` falls,
    // so the dark last stops become the bunker's rim.
    pen.fillStyle = withStops(pen.createRadialGradient(64, 70, 10, 64, 64, 64), [
      [0, '#f6e6b4'],
      [0.75, '#ecd592'],
      [0.9, '#cfae66'],
      [1, '#a98a4c'],
    ]);
    pen.fillRect(0, 0, width, height);
    grain(pen, width, height, 500, 0.08);
  });

const water = () =>
  tex(256, 128, (pen, width, height) => {
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0, '#c8ecf4'],
      [0.5, '#63b7dc'],
      [1, '#2b7fb0'],
    ]);
    pen.fillRect(0, 0, width, height);
    const random = seededRandom(3);
    pen.fillStyle = 'rgba(255, 255, 255, 0.4)';
    for (let ripple = 0; ripple < 40; ripple++) pen.fillRect(random() * width, random() * height, 8 + 20 * random(), 1);
  });

/** The pin, whose flag is hinged on its pole. */
class Pin extends Group {
  readonly #hinge = new Group();
  readonly #number = new Painting(256, 170);
  #kick = 0;

  constructor() {
    super();
    const pole = new Mesh(
      painted(new CylinderGeometry(0.045, 0.06, FLAG.pole, 8).translate(0, FLAG.pole / 2, 0), '#f2c14e', '#ffffff'),
      new MeshLambertMaterial({ vertexColors: true }),
    );
    pole.castShadow = true;
    // Moved by half its width so that its edge and not its middle lies on the hinge, and it swings
    // like a flag. The material is unlit and double-sided, which keeps the number bright and the
    // back visible.
    const cloth = new Mesh(
      new PlaneGeometry(FLAG.wide, FLAG.high, 8, 1).translate(FLAG.wide / 2, 0, 0),
      new MeshBasicMaterial({ map: this.#number, side: 2, toneMapped: false }),
    );
    this.#hinge.position.y = FLAG.up;
    this.#hinge.add(cloth);
    this.add(pole, this.#hinge);
  }

  fly(hole: number): void {
    // Repaints the one picture that the cloth already uses, so no texture is added from hole to
    // hole.
    this.#number.paint((pen, width, height) => {
      pen.fillStyle = '#d8232f';
      pen.fillRect(0, 0, width, height);
      pen.fillStyle = 'rgba(255, 255, 255, 0.14)';
      pen.fillRect(0, 0, width, height * 0.12);
      heavyText(pen, String(hole), width / 2, height * 0.54, height * 0.78, '#ffffff', false);
    });
  }

  kick(): void {
    // Sets the strength and does not add to it, so bursts in quick succession cannot swing the
    // flag ever wider.
    this.#kick = SWAY.kick;
  }

  /** From the tee its number could not be read, so it is larger there. */
  step(dt: number, t: number, far: boolean): void {
    // Scales the hinge alone: the cloth grows to 3.74 wide while the pole keeps its size.
    this.#hinge.scale.setScalar(approach(this.#hinge.scale.x, far ? FAR_FLAG : 1, 5, dt));
    this.#kick = Math.max(0, this.#kick - SWAY.kickFadesPerS * dt);
    // A slow sway of 0.25 with the fast flutter of a kick on top, at most 0.75 radians together.
    this.#hinge.rotation.y = SWAY.reach * Math.sin(SWAY.perS * t) + this.#kick * Math.sin(SWAY.flutterPerS * t);
  }
}

export class Links extends Group {
  /**
   * Open to the scene, which steps it, kicks it and offers it as a sight.
   */
  readonly pin = new Pin();
  readonly #green = new Group();
  readonly #cup = flat(0.3, 0.3, 0.07, null, '#0d120c');
  readonly #bunkers = [0, 1].map(() => flat(BUNKER.long, BUNKER.wide, 0.035, sand()));
  readonly #pond = new Group();
  readonly #sign = new Painting(256, 192);

  constructor() {
    super();
    // Reaches 24 either way from z -14, so from 10, behind the tee, to -38; 16 stripes make each 3
    // long.
    const fairway = flat(8.5, 24, 0.012, mown(16, '#8ac44e', '#74b03e'));
    fairway.position.z = -14;
    this.#green.add(
      flat(GREEN.fringe, GREEN.fringe, 0.025, mown(10, '#7fbd4a', '#77b544')),
      flat(GREEN.radius, GREEN.radius, 0.05, mown(14, '#a9dc6c', '#97cf5c', true)),
    );
    const shine = new Mesh(disc(5, 3.2), new MeshBasicMaterial({ map: water() }));
    shine.position.y = 0.045;
    // The bank is half a unit larger than the water all round and lies lower, so only its rim
    // shows.
    this.#pond.add(flat(5.5, 3.7, 0.03, null, '#c2ab72'), shine);
    this.add(fairway, this.#green, this.#cup, ...this.#bunkers, this.#pond, this.pin, this.#tee());
  }

  /**
   * Moves and repaints what the constructor made, and builds nothing. The heights are given again
   * because `set` replaces all three coordinates.
   */
  show({ index, green, pin, bunkers, pond }: Hole): void {
    this.#green.position.set(green.x, 0, green.z);
    this.#cup.position.set(pin.x, 0.07, pin.z);
    this.pin.position.set(pin.x, 0, pin.z);
    this.#pond.position.set(pond.x, 0, pond.z);
    for (const [k, { x, z, turn }] of bunkers.entries()) {
      // There are two bunker meshes, and a further entry in the list would find none and be
      // skipped.
      const bunker = this.#bunkers[k];
      bunker?.position.set(x, 0.035, z);
      // In three.js a positive turn about y carries x towards negative z; with the sign reversed,
      // `turn` counts from x towards positive z.
      bunker?.rotation.set(0, -turn, 0);
    }
    // The index counts from 0, and the number on flag and sign from 1.
    this.pin.fly(index + 1);
    this.#sign.paint((pen, width, height) => {
      pen.fillStyle = '#1f5c3a';
      pen.fillRect(0, 0, width, height);
      pen.strokeStyle = '#f2c14e';
      pen.lineWidth = 10;
      pen.strokeRect(10, 10, width - 20, height - 20);
      heavyText(pen, 'HOLE', width / 2, height * 0.25, height * 0.2, '#f2c14e', false);
      heavyText(pen, String(index + 1), width / 2, height * 0.62, height * 0.55, '#ffffff', false);
    });
  }

  /** The tee's mat and markers, and the sign beside it. */
  #tee(): Group {
    const wood = new MeshLambertMaterial({ vertexColors: true });
    const posts = [-0.75, 0.75].map((x) =>
      painted(new CylinderGeometry(0.07, 0.07, 1.9, 7).translate(x, 0.95, 0), '#5f4630', '#8a6a48'),
    );
    // The board is 1.9 by 1.42, nearly the proportions of its 256 by 192 picture, so the lettering
    // is not stretched. At z 0.09 it clears the posts, whose radius is 0.07.
    const sign = new Group().add(
      new Mesh(mergeGeometries(posts), wood),
      placed(new Mesh(new PlaneGeometry(1.9, 1.42), new MeshBasicMaterial({ map: this.#sign })), 0, 1.4, 0.09),
    );
    const markers = [-1.9, 1.9].map((x) =>
      painted(new SphereGeometry(0.2, 10, 8).scale(1, 0.8, 1).translate(x, 0.14, 1.6), '#c4202c', '#ff5a4f'),
    );
    const mat = flat(2.5, 1.6, 0.02, null, '#9ad15f');
    mat.position.z = 1.9;
    return new Group().add(mat, new Mesh(mergeGeometries(markers), wood), placed(sign, -3.7, 0, -1.6, 0.35));
  }
}
