/*
 * Builds the lit surroundings of the table once, in the Room's constructor, and afterwards only
 * animates lights, glows and lanterns. kick() and flash() just store a strength; update() turns it
 * into swing or brightness and lets it die away, so nothing shows unless update() runs for each
 * frame. The decay uses exp() of the elapsed time and therefore doesn't depend on the frame rate.
 * Lanterns and fire flicker by sums of sines of unequal speed, which need no random numbers.
 */
import {
  CircleGeometry,
  ConeGeometry,
  CylinderGeometry,
  DirectionalLight,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  PointLight,
  type Sprite,
  type Texture,
  TorusGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { backdrop } from '../../../scene/backdrop';
import { seededRandom } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import { type Pen, tex } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import { TABLE } from './layout';

const { sin, PI } = Math;
const WALL = { z: -3.6, height: 8 };
const LANTERNS = [-3.7, 3.9];
/**
 * Length of the cord. A lantern's origin is its upper end, so turning the group swings it from
 * there.
 */
const HANGS = 1.5;
/**
 * Sky light at rest; a flash of 1 triples it to 3.75.
 */
const SKY = 1.25;

function tiles(pen: Pen, width: number, height: number): void {
  // A fixed seed, so the floor looks the same each time.
  const random = seededRandom(7);
  pen.fillStyle = '#3f2540';
  pen.fillRect(0, 0, width, height);
  for (const row of range(0, 7)) {
    for (const column of range(-1, 7)) {
      pen.fillStyle = `hsl(${322 + 14 * random()}, ${22 + 8 * random()}%, ${36 + 8 * random()}%)`;
      // Odd rows move right by half a tile, and column -1 fills the gap that this leaves at the
      // left edge.
      const x = (column + 0.5 * (row % 2)) * (width / 8);
      pen.beginPath();
      pen.roundRect(x + 3, (row * height) / 8 + 3, width / 8 - 6, height / 8 - 6, 9);
      pen.fill();
    }
  }
}

function rings(pen: Pen, width: number): void {
  const middle = width / 2;
  for (const [nth, fill] of ['#d9a02c', '#6e2f80', '#d06a9c', '#6e2f80', '#d9a02c', '#a34a80'].entries()) {
    pen.fillStyle = fill;
    pen.beginPath();
    // Each disc covers the middle of the one before, so they must go from large to small. An end
    // angle of 7 is more than 2 * PI and closes the circle.
    pen.arc(middle, middle, middle * (1 - 0.15 * nth), 0, 7);
    pen.fill();
  }
}

class Lantern extends Group {
  readonly #halo: Sprite = glow('#ffa040', 2.8, 0.6);
  /**
   * Extra swing in radians on top of the steady 0.035.
   */
  kick = 0;

  constructor(private readonly phase: number) {
    super();
    const brass = new MeshStandardMaterial({ color: '#7a4a22', roughness: 0.4, metalness: 0.3 });
    const frame = [
      new CylinderGeometry(0.012, 0.012, HANGS, 5).translate(0, -HANGS / 2, 0),
      new ConeGeometry(0.3, 0.24, 8).translate(0, -HANGS - 0.1, 0),
      new CylinderGeometry(0.24, 0.26, 0.07, 8).translate(0, -HANGS - 0.72, 0),
      new TorusGeometry(0.06, 0.015, 6, 12).translate(0, -HANGS + 0.06, 0),
      ...range(0, 5).map((bar) =>
        new CylinderGeometry(0.014, 0.014, 0.5, 5).translate(
          0.21 * sin((bar * PI) / 3),
          -HANGS - 0.45,
          0.21 * Math.cos((bar * PI) / 3),
        ),
      ),
    ];
    // Unlit and not tone mapped, so the glass keeps its bright colour whatever the lights do.
    const glass = new MeshBasicMaterial({ color: '#ffd58a', toneMapped: false });
    const light = placed(new Mesh(new CylinderGeometry(0.17, 0.17, 0.46, 12), glass), 0, -HANGS - 0.45, 0);
    this.#halo.position.y = -HANGS - 0.45;
    this.add(merged(frame, brass), light, this.#halo);
  }

  update(t: number, dt: number, flickers: boolean): void {
    // After one second 45% of the kick is left.
    this.kick *= Math.exp(-0.8 * dt);
    this.rotation.set(0.02 * sin(1.3 * t + this.phase), 0, (0.035 + this.kick) * sin(1.9 * t + this.phase));
    // Up to 0.5 more in short bursts, at a different moment for each lantern because of its phase.
    const flare = flickers ? 0.5 * Math.max(0, sin(8 * t + 3 * this.phase)) : 0;
    const bright = 0.85 + 0.05 * sin(11 * t + this.phase) + 0.04 * sin(23 * t + this.phase) + flare;
    // Even at the peak, 0.85 + 0.05 + 0.04 + 0.5 = 1.44, the opacity stays at 0.94, below 1.
    this.#halo.material.opacity = 0.65 * bright;
  }
}

/** Over the fire in the picture, on the left. */
const POT = new Vector3(-6.5, 2.35, WALL.z + 0.2);

/** All round the table. */
export class Room extends Group {
  /** Where it steams. */
  readonly pot = POT;
  readonly #lanterns: Lantern[];
  /**
   * update() sets the intensity anew around its own 14, so both numbers have to change together.
   */
  readonly #fire = new PointLight('#ff9a4a', 14, 11, 1.6);
  readonly #blaze = placed(glow('#ff8a30', 3.4, 0.35), POT.x, 0.7, POT.z);
  readonly #sky = new HemisphereLight('#ffdcc0', '#6a3a8a', SKY);
  #flash = 0;

  constructor(picture: Texture | undefined, light: boolean) {
    super();
    const key = keyLight({
      color: '#ffe0ba',
      intensity: 2.3,
      position: new Vector3(-4, 8.5, 7.5),
      shadowTexels: 1024,
      reach: { x: 4.2, y: 4.6 },
    });
    const rim = new DirectionalLight('#a9c8ff', 1.5);
    rim.position.set(5, 4.5, -4);
    this.#fire.position.set(-3.4, 2.2, 0.6);
    const floor = new MeshLambertMaterial({ map: tex(512, 512, tiles).tiled(4, 2) });
    const ground = new Mesh(new PlaneGeometry(26, 13).rotateX(-PI / 2), floor);
    // Half the depth of 13 in front of the wall, so the floor's back edge meets it.
    ground.position.z = WALL.z + 6.5;
    ground.receiveShadow = true;
    const rug = new Mesh(
      new CircleGeometry(3.1, 64).rotateX(-PI / 2),
      new MeshLambertMaterial({ map: tex(512, 512, rings) }),
    );
    // Raised a little, or rug and floor would flicker through each other.
    rug.position.set(0, 0.01, TABLE.z - 0.3);
    rug.receiveShadow = true;
    this.add(this.#sky, key, rim, ground, rug, this.#blaze);
    // With `light` set the fire stays out of the scene and shines on nothing, though update()
    // still changes its intensity.
    if (!light) this.add(this.#fire);
    if (picture) this.add(placed(backdrop(picture, { height: WALL.height }, 1), 0, WALL.height / 2 - 0.1, WALL.z));
    this.#lanterns = LANTERNS.map((x, nth) => placed(new Lantern(1.7 * nth), x, 5.7, -0.8));
    this.add(...this.#lanterns);
  }

  kick(by: number): void {
    // A weaker kick never calms a stronger swing, and repeated kicks don't add up.
    for (const lantern of this.#lanterns) lantern.kick = Math.max(lantern.kick, by);
  }

  /** Lights everything up for a moment. */
  flash(by: number): void {
    // Replaces what is left of an earlier flash, even a stronger one.
    this.#flash = by;
  }

  update(t: number, dt: number, festive: boolean): void {
    // Quick: half a second later 14% is left, and the sky is at 1.25 * 1.27 = 1.59 after a flash
    // of 1.
    this.#flash *= Math.exp(-4 * dt);
    this.#sky.intensity = SKY * (1 + 2 * this.#flash);
    this.#blaze.material.opacity = 0.3 + 0.05 * sin(13 * t) + 0.05 * sin(7 * t);
    for (const lantern of this.#lanterns) lantern.update(t, dt, festive);
    this.#fire.intensity = 14 * (0.92 + 0.05 * sin(9 * t) + 0.03 * sin(17 * t));
  }
}
