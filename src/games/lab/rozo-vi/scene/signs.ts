/*
 * Builds a neon sign and a chalk board whose words are painted on canvases. The writing is done in
 * write, while the per-frame updates change only colours, opacity or scale, so animation needs no
 * repainting. In the neon sign one eased brightness drives the lettering, both tubes and the halo,
 * which keeps them in step. Each constructor writes a first text, so there is a picture before the
 * first real one arrives.
 */
import {
  BoxGeometry,
  CatmullRomCurve3,
  Color,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  TubeGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { luck, randomIn } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { Painting, type Pen, plate } from '../../../scene/painting';
import { placed, shadowed } from '../../../scene/shapes';
import { CHALK_AT, COIL_BLUE, NEON, SIGN } from './layout';

const { PI, cos, sin, min, exp } = Math;
const FACE = { width: 1024, height: 448 };
const CORNER = 0.2;
const TYPE = '"Archivo Black", "Arial Black", Impact, Arial, sans-serif';

/** A rectangle with round corners, as glass is bent. */
function bentTube(width: number, height: number, radius: number): TubeGeometry {
  // The order matters: each corner's place in this list gives the quarter turn at which its arc
  // begins.
  const corners = [
    [1, 1],
    [-1, 1],
    [-1, -1],
    [1, -1],
  ] as const;
  const path = corners.flatMap(([x, y], corner) =>
    range(0, 6).map((step) => {
      // Corner 1 at step 3 gives 1.5 quarter turns, or 135 degrees, the middle of the upper left
      // bend.
      const angle = ((corner + step / 6) * PI) / 2;
      return new Vector3(
        x * (width / 2 - CORNER) + CORNER * cos(angle),
        y * (height / 2 - CORNER) + CORNER * sin(angle),
        0,
      );
    }),
  );
  // The curve is closed, and its very low tension keeps the long sides almost straight between the
  // corner arcs.
  return new TubeGeometry(new CatmullRomCurve3(path, true, 'catmullrom', 0.05), 120, radius, 6, true);
}

function neonText(pen: Pen, text: string, y: number, px: number, light: string, fill: string): void {
  pen.font = `${px}px ${TYPE}`;
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
  pen.lineJoin = 'round';
  pen.shadowColor = pen.strokeStyle = light;
  // Blur and line width follow the letter size: 300 px gives a glow of 66 and a stroke of 21.
  pen.shadowBlur = 0.22 * px;
  pen.lineWidth = 0.07 * px;
  pen.strokeText(text, FACE.width / 2, y);
  // The second pass fills the letters with a paler colour and a tighter glow. The shadow colour
  // from the first pass still applies.
  pen.shadowBlur = 0.1 * px;
  pen.fillStyle = fill;
  pen.fillText(text, FACE.width / 2, y);
}

class Tube extends Mesh<TubeGeometry, MeshBasicMaterial> {
  /**
   * The unchanged base colour. Each shine starts from it, since scaling the material's colour
   * again and again would build up.
   */
  readonly #color: Color;

  constructor(shape: TubeGeometry, color: string) {
    super(shape, new MeshBasicMaterial({ toneMapped: false, fog: false }));
    this.#color = new Color(color);
  }

  shine(brightness: number): void {
    this.material.color.copy(this.#color).multiplyScalar(brightness);
  }
}

/** Hangs over the bench and tells the Target. */
export class NeonSign extends Group {
  /** Blinks steadily, for a party. */
  blinks = false;
  readonly #painting = new Painting(FACE.width, FACE.height);
  readonly #face = plate(this.#painting, 0.88 * SIGN.height);
  readonly #outer = new Tube(bentTube(SIGN.width, SIGN.height, 0.042), COIL_BLUE);
  readonly #inner = new Tube(bentTube(0.93 * SIGN.width, 0.87 * SIGN.height, 0.03), NEON);
  readonly #halo = glow(COIL_BLUE, 1, 0.2);
  #bright = 1;
  #flickersS = 0;

  constructor() {
    super();
    const steel = new MeshStandardMaterial({ color: '#141927', roughness: 0.5, metalness: 0.4 });
    this.add(
      placed(new Mesh(new BoxGeometry(SIGN.width + 0.25, SIGN.height + 0.25, 0.08), steel), 0, 0, -0.07),
      ...[-1.3, 1.3].map((x) =>
        placed(new Mesh(new CylinderGeometry(0.014, 0.014, 2.6, 5), steel), x, SIGN.height / 2 + 1.3, -0.05),
      ),
    );
    this.#halo.scale.set(1.9 * SIGN.width, 2.3 * SIGN.height, 1);
    this.#halo.position.z = -0.15;
    this.#inner.position.z = 0.02;
    this.#face.position.z = 0.03;
    // Keeps the lettering as bright as the tubes, which ignore fog as well.
    this.#face.material.fog = false;
    this.add(this.#outer, this.#inner, this.#face, this.#halo);
    this.position.copy(SIGN.at);
    this.write('BANG ON');
  }

  write(text: string, head = ''): void {
    // Heading and text both belong in the key, since the picture depends on both.
    this.#painting.show(`${head} ${text}`, (pen) => {
      if (head) neonText(pen, head, 66, 78, '#7dff3a', '#e9ffd8');
      // With a heading the text is a large number, made smaller from three characters on. Without
      // one it is words, which need 200 px to fit.
      const px = head ? (text.length > 2 ? 300 : 330) : 200;
      neonText(pen, text, head ? 274 : 230, px, NEON, '#fff1d6');
    });
  }

  flicker(seconds: number): void {
    this.#flickersS = seconds;
  }

  update(dt: number, t: number): void {
    let goal = 1;
    // A flicker takes precedence over the party blink until its time runs out.
    if (this.#flickersS > 0) {
      this.#flickersS -= dt;
      // The step that ends the flicker aims at full light, so the sign is not left dark.
      goal = this.#flickersS <= 0 || (sin(61 * t) > 0.1 && luck() > 0.3) ? 1 : 0.12;
    } else if (this.blinks) goal = sin(9 * t) > 0 ? 1 : 0.6;
    // At 1/60 s this closes half the distance. A dt of 0 takes the goal at once.
    this.#bright += (goal - this.#bright) * (dt ? min(1, 30 * dt) : 1);
    // Never quite black: at the flicker's low of 0.12 the lettering keeps about 0.21.
    this.#face.material.color.setScalar(0.1 + 0.95 * this.#bright);
    this.#outer.shine(0.2 + 1.3 * this.#bright);
    this.#inner.shine(0.2 + 1.1 * this.#bright);
    this.#halo.material.opacity = 0.22 * this.#bright;
  }
}

/** Tells the Start, in chalk. */
export class ChalkBoard extends Group {
  readonly #painting = new Painting(512, 384);
  #pop = 0;

  constructor() {
    super();
    const wood = new MeshStandardMaterial({ color: '#8a5228', roughness: 0.8 });
    const face = plate(this.#painting, 0.95);
    face.position.z = 0.05;
    this.add(shadowed(new Mesh(new BoxGeometry(1.43, 1.11, 0.07), wood)), face);
    this.position.copy(CHALK_AT);
    this.rotation.set(0, -0.12, 0.04);
    this.write('');
  }

  write(text: string): void {
    // The key falls back to a dash when there is no text, but the text itself is drawn as given.
    this.#painting.show(text || '-', (pen, width, height) => {
      pen.fillStyle = '#1f2b26';
      pen.fillRect(0, 0, width, height);
      pen.fillStyle = 'rgba(220, 230, 225, 0.05)';
      for (const smudge of range(0, 24)) {
        pen.beginPath();
        pen.ellipse(randomIn(0, width), randomIn(0, height), 40 + 4 * smudge, 26, randomIn(0, 3), 0, 2 * PI);
        pen.fill();
      }
      pen.textAlign = 'center';
      pen.textBaseline = 'middle';
      pen.fillStyle = 'rgba(250, 248, 235, 0.95)';
      pen.font = `74px ${TYPE}`;
      pen.fillText('START', width / 2, 78);
      pen.strokeStyle = 'rgba(245, 245, 235, 0.6)';
      pen.lineWidth = 6;
      pen.beginPath();
      pen.moveTo(110, 126);
      pen.quadraticCurveTo(width / 2, 136, 402, 124);
      pen.stroke();
      pen.font = `220px ${TYPE}`;
      pen.fillText(text, width / 2, 256);
      // Rubs out small specks at 30% each, through chalk and board alike. They start below y 150,
      // so the heading and its line stay whole.
      pen.globalCompositeOperation = 'destination-out';
      pen.fillStyle = 'rgba(0, 0, 0, 0.3)';
      for (const _ of range(1, 500)) pen.fillRect(randomIn(60, width - 60), randomIn(150, 360), randomIn(2, 5), 2);
      // Fills in behind what is left, so the rubbed specks show board colour and not holes. It has
      // to follow the rubbing out.
      pen.globalCompositeOperation = 'destination-over';
      pen.fillStyle = '#1f2b26';
      pen.fillRect(0, 0, width, height);
    });
  }

  pop(): void {
    this.#pop = 1;
  }

  update(dt: number): void {
    // The exponential makes the fade independent of frame rate: after 0.2 s about 37% of the
    // swelling is left.
    this.#pop *= exp(-5 * dt);
    this.scale.setScalar(1 + 0.12 * this.#pop);
  }
}
