/*
 * Makes a gold plaque that hangs out of sight until `lowered` is set, then eases down to its shown
 * height. `engrave` repaints the canvas that serves as the front's texture, so one plaque can
 * carry any name. `update` must run each frame for it to move, while `stow` lifts it away at once.
 */
import { BoxGeometry, CylinderGeometry, Group, Mesh, MeshStandardMaterial, type Texture, Vector3 } from 'three';
import { cutName } from '../../../../common/names';
import { approach } from '../../../scene/easing';
import { heavyText, Painting, type Pen, withStops } from '../../../scene/painting';
import { DOOR, GOLD } from './layout';

const INK = '#3a2206';
const STOWED_Y = 7;
const SHOWN_Y = 2.15;

function engrave(pen: Pen, name: string, wins: number): void {
  const { width, height } = pen.canvas;
  pen.fillStyle = withStops(pen.createLinearGradient(0, 0, width, height), [
    [0, '#fff0b0'],
    [0.35, '#f0b83a'],
    [0.6, '#ffe184'],
    [1, '#b8780e'],
  ]);
  pen.fillRect(0, 0, width, height);
  pen.strokeStyle = INK;
  for (const [inset, line] of [
    [24, 8],
    [42, 3],
  ] as const) {
    pen.lineWidth = line;
    pen.strokeRect(inset, inset, width - 2 * inset, height - 2 * inset);
  }
  const write = (text: string, y: number, px: number) => {
    // The pale copy goes down first, slightly right and below, so the dark letters drawn over it
    // look cut into the metal.
    heavyText(pen, text, width / 2 + 2, y + 4, px, 'rgba(255, 250, 220, 0.8)', false);
    heavyText(pen, text, width / 2, y, px, INK, false);
  };
  write('HALL OF FAME', 122, 86);
  const shown = cutName(name, 12).toUpperCase() || 'CHAMPION';
  // Long names shrink to fit: 5 letters would allow 230 and are held at 150, while 12 letters get
  // about 96.
  write(shown, 262, Math.min(150, 1150 / shown.length));
  write(`${wins} WINS · UNDEFEATED`, 402, 60);
}

/** Comes down on its wires for a Champion who retires. */
export class Plaque extends Group {
  lowered = false;
  /** Where the crown comes to rest. */
  readonly top = new Vector3(0, SHOWN_Y + 0.66, DOOR.z + 1.4);
  readonly #face = new Painting(1024, 512);

  constructor(mirrored: Texture) {
    super();
    const gold = new MeshStandardMaterial({ color: GOLD, metalness: 0.85, roughness: 0.3, envMap: mirrored });
    // The painting also drives the glow, so the lettering stays readable where little light falls.
    const face = new MeshStandardMaterial({
      map: this.#face,
      emissiveMap: this.#face,
      emissive: '#777',
      metalness: 0.2,
      roughness: 0.5,
    });
    // A box takes its materials in the order +x, -x, +y, -y, +z, -z, so the fifth is the front.
    const slab = new Mesh(new BoxGeometry(2.5, 1.25, 0.08), [gold, gold, gold, gold, face, gold]);
    const wires = [-0.8, 0.8].map((x) => {
      const wire = new Mesh(new CylinderGeometry(0.012, 0.012, 5), gold);
      // Each wire is 5 long and centred at 3.1, so it starts at 0.6, just inside the slab's top
      // edge at 0.625.
      wire.position.set(x, 3.1, 0);
      return wire;
    });
    this.add(slab, ...wires);
    this.position.set(0, STOWED_Y, DOOR.z + 1.4);
  }

  engrave(name: string, wins: number): void {
    this.#face.paint((pen) => engrave(pen, name, wins));
  }

  stow(): void {
    this.lowered = false;
    this.position.y = STOWED_Y;
  }

  update(dt: number): void {
    this.position.y = approach(this.position.y, this.lowered ? SHOWN_Y : STOWED_Y, 2.4, dt);
    // Hidden from 6.8 upwards, so it need not reach its stowed height exactly.
    this.visible = this.position.y < STOWED_Y - 0.2;
  }
}
