/*
 * Shows the tide number in a harbour scene, on a wooden sign with a flipping tile and on a
 * floating buoy, next to a sandbank with a striped pole. Bay takes each new number and hands it to
 * both, either at once or dealt with a flip and a swinging bell. The sign runs on timers that
 * update moves forward by the frame's seconds, while the buoy's motion is worked out afresh from
 * the absolute time. The number may be null, for which the sign shows dashes and the buoy stays
 * blank.
 */
import {
  BoxGeometry,
  ConeGeometry,
  CylinderGeometry,
  Group,
  type Mesh,
  MeshLambertMaterial,
  SphereGeometry,
} from 'three';
import { glow } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { heavyText, Painting, type Pen, plate } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import { BUOY, SANDBANK, TIDE_BOARD } from './layout';

const RED = '#d6402f';
const CREAM = '#fff0d4';
const WOOD = ['#8a5836', '#9a6540', '#7d4f30'];
const TILE = { width: 512, height: 320 };
const FLIP_S = 0.7;
const BELL_RINGS_S = 3;

function panel(pen: Pen, tide: number | null): void {
  const { width, height } = TILE;
  pen.fillStyle = '#20222c';
  pen.fillRect(0, 0, width, height);
  pen.strokeStyle = '#f4b942';
  pen.lineWidth = 14;
  pen.strokeRect(12, 12, width - 24, height - 24);
  const text = tide === null ? '--' : String(tide);
  // Longer texts are drawn smaller to stay within the tile: 99 gets size 255, 100 gets 215.
  heavyText(pen, text, width / 2, height * 0.53, text.length > 2 ? 215 : 255, '#fff3d6', false);
  // A dark seam across the middle, from 158 to 162 of 320, makes the tile look like two flaps.
  pen.fillStyle = 'rgba(0,0,0,.45)';
  pen.fillRect(18, height / 2 - 2, width - 36, 4);
}

function disc(pen: Pen, tide: number | null): void {
  pen.beginPath();
  // An end angle of 7 is more than a full turn of about 6.28, so the canvas draws a closed circle.
  // With half the stroke its edge reaches 125.5, just inside the 128 that there is.
  pen.arc(128, 128, 118, 0, 7);
  pen.fillStyle = '#fff4dc';
  pen.fill();
  pen.lineWidth = 15;
  pen.strokeStyle = RED;
  pen.stroke();
  if (tide !== null) heavyText(pen, String(tide), 128, 134, tide > 99 ? 104 : 132, '#2a1a1c', false);
}

function sign(): Mesh {
  // Planks are 1.12 high but set 1.14 apart, which leaves thin gaps. Their centres lie at 3, 4.14
  // and 5.28, and the side posts are centred on the middle one.
  const planks = WOOD.map((color, row) =>
    painted(new BoxGeometry(4.9, 1.12, 0.2), color).translate(0, 3 + 1.14 * row, -0.12),
  );
  const piles = [-1.9, 1.9].map((x) =>
    painted(new CylinderGeometry(0.17, 0.2, 8.6, 10), '#5c3a25').translate(x, 1.4, -0.32),
  );
  const frame = [-2.5, 2.5].map((x) => painted(new BoxGeometry(0.2, 3.7, 0.34), '#4c2f1e').translate(x, 4.14, -0.1));
  const roof = painted(new BoxGeometry(5.6, 0.2, 0.8), '#4c2f1e').translate(0, 6.05, -0.05);
  return merged([...planks, ...piles, ...frame, roof], new MeshLambertMaterial({ vertexColors: true }));
}

/** The Tide, on a tile that flips over to the next one under a bell. */
class TideBoard extends Group {
  readonly #painting = new Painting(TILE.width, TILE.height);
  readonly #tile = plate(this.#painting, 2.35);
  readonly #bell: Group;
  #next: number | null = null;
  /**
   * Both timers count up and rest at their full length, so a new board neither flips nor rings.
   */
  #flipS = FLIP_S;
  #ringS = BELL_RINGS_S;

  constructor() {
    super();
    const title = new Painting(256, 64).paint((pen) => heavyText(pen, 'TIDE', 128, 34, 54, CREAM, false));
    const brass = new MeshLambertMaterial({ vertexColors: true, emissive: '#4a2c00' });
    const bell = [
      painted(new CylinderGeometry(0.16, 0.42, 0.6, 18), '#f0b23c').translate(0, -0.5, 0),
      painted(new SphereGeometry(0.11, 10, 8), '#8a5a10').translate(0, -0.86, 0),
    ];
    // The parts hang below the group's own origin, so turning the group about z swings the bell
    // from its top. The yoke is a separate mesh and stays still.
    this.#bell = new Group().add(merged(bell, brass));
    this.add(
      sign(),
      placed(plate(title, 0.62), 0, 5.48, 0.02),
      placed(this.#tile, 0, 4, 0.08),
      placed(this.#bell, 0, 7.1, 0),
    );
    const yoke = [
      painted(new BoxGeometry(1.3, 0.12, 0.14), '#4c2f1e').translate(0, 7.15, 0),
      ...[-0.6, 0.6].map((x) => painted(new BoxGeometry(0.12, 1.1, 0.14), '#4c2f1e').translate(x, 6.6, 0)),
    ];
    this.add(merged(yoke, new MeshLambertMaterial({ vertexColors: true })));
    placed(this, TIDE_BOARD.at.x, TIDE_BOARD.at.y, TIDE_BOARD.at.z, TIDE_BOARD.yaw);
  }

  /**
   * Sets both timers to their ends, which also breaks off a flip or a ring under way, and paints
   * now instead of waiting for update.
   */
  show(tide: number | null): void {
    this.#next = tide;
    this.#flipS = FLIP_S;
    this.#ringS = BELL_RINGS_S;
    this.#paint();
  }

  /**
   * Only restarts the timers. The old number stays on the tile until update reaches the middle of
   * the flip.
   */
  flip(tide: number): void {
    this.#next = tide;
    this.#flipS = this.#ringS = 0;
  }

  update(dt: number): void {
    this.#flipS = Math.min(FLIP_S, this.#flipS + dt);
    this.#ringS = Math.min(BELL_RINGS_S, this.#ringS + dt);
    const share = this.#flipS / FLIP_S;
    // The number changes while the tile is edge on, from 0.35 s of the 0.7 s onwards, so the swap
    // isn't seen.
    if (share >= 0.5) this.#paint();
    // Height follows the cosine from 1 down to nearly 0 and back to 1. The floor of 0.02 keeps the
    // tile from being scaled to nothing at the midpoint, where the tilt below is greatest.
    this.#tile.scale.y = Math.max(0.02, Math.abs(Math.cos(Math.PI * share)));
    this.#tile.rotation.x = -0.35 * Math.sin(Math.PI * share);
    const rings = this.#ringS < BELL_RINGS_S;
    // The swing dies away by itself: after 3 s the factor is about 0.001, so the cut to zero
    // doesn't show.
    this.#bell.rotation.z = rings ? 0.45 * Math.sin(14 * this.#ringS) * Math.exp(-2.2 * this.#ringS) : 0;
  }

  #paint(): void {
    this.#painting.show(String(this.#next), (pen) => panel(pen, this.#next));
  }
}

class Buoy extends Group {
  readonly #painting = new Painting(256, 256);

  constructor() {
    super();
    const body = [
      painted(new CylinderGeometry(0.62, 0.85, 0.55, 18), RED).translate(0, 0.1, 0),
      painted(new CylinderGeometry(0.3, 0.62, 0.9, 18), CREAM).translate(0, 0.8, 0),
      painted(new CylinderGeometry(0.1, 0.3, 1, 12), RED).translate(0, 1.7, 0),
    ];
    const lamp = glow('#ffd27a', 1.5, 0.9);
    lamp.position.y = 3.05;
    this.add(merged(body, new MeshLambertMaterial({ vertexColors: true })), lamp);
    this.add(placed(plate(this.#painting, 1.9), 0, 1.75, 0.66));
    this.position.copy(BUOY);
  }

  show(tide: number | null): void {
    this.#painting.show(String(tide), (pen) => disc(pen, tide));
  }

  update(t: number): void {
    // Replaces whatever height the constructor copied from the layout. Height and the two tilts
    // run at different rates, so that the motion doesn't look like one repeated swing.
    this.position.y = 0.08 * Math.sin(1.4 * t);
    this.rotation.set(0.05 * Math.sin(0.9 * t + 1), 0, 0.06 * Math.sin(1.1 * t));
  }
}

/** Whoever brings too much off the Tide ends here. */
function sandbank(): Mesh {
  // The upper half of a sphere, flattened and then turned and moved. Scaling must come first, or
  // the turn would skew the mound. Its rim sits at -0.08, a little below the water line at 0.
  const mound = (x: number, z: number, wide: number, high: number, color: string) =>
    painted(new SphereGeometry(1, 22, 10, 0, 7, 0, Math.PI / 2), color)
      .scale(wide, high, 0.45 * wide)
      .rotateY(0.3)
      .translate(x, -0.08, z);
  const pole = [RED, CREAM, RED, CREAM, RED].map((color, band) =>
    painted(new CylinderGeometry(0.07, 0.07, 0.52, 8), color).translate(-2.1, 0.5 + 0.52 * band, -1.2),
  );
  const shapes = [
    mound(0, -0.5, 3.3, 0.3, '#c79a63'),
    mound(-0.2, -1.1, 2.7, 0.9, '#f7d99c'),
    mound(1.4, -0.9, 1.4, 0.6, '#e8c284'),
    ...pole,
    painted(new ConeGeometry(0.34, 0.55, 12), RED)
      .rotateX(Math.PI)
      .translate(-2.1, 3.2, -1.2),
  ];
  return placed(merged(shapes, new MeshLambertMaterial({ vertexColors: true })), SANDBANK.x, 0, SANDBANK.z);
}

/** What tells the Tide, and what lies in its way. */
export class Bay extends Group {
  readonly #board = new TideBoard();
  readonly #buoy = new Buoy();
  tide: number | null = null;

  constructor() {
    super();
    this.add(sandbank(), this.#board, this.#buoy);
    // Paints both faces for the first time, with no number yet.
    this.show(null);
  }

  /** At once. */
  show(tide: number | null): void {
    this.tide = tide;
    this.#board.show(tide);
    this.#buoy.show(tide);
  }

  /**
   * The buoy changes immediately, but the board follows at the middle of its flip, so for a moment
   * the two differ.
   */
  deal(tide: number): void {
    this.tide = tide;
    this.#board.flip(tide);
    this.#buoy.show(tide);
  }

  update(t: number, dt: number): void {
    this.#board.update(dt);
    this.#buoy.update(t);
  }
}
