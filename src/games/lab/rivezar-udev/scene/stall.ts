/*
 * Builds a stall from simple shapes, with awning, table and cakes kept apart because each gives
 * way differently. Callers set `flat`, from 0 for standing to 1 for squashed, and `update` eases
 * the inner flatness towards it and reshapes the parts. `settle` skips the easing, but the parts
 * change only with the next `update`.
 */
import { BoxGeometry, CylinderGeometry, Group, Mesh, MeshLambertMaterial, SphereGeometry } from 'three';
import { range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { painted } from '../../../scene/loft';
import { tex } from '../../../scene/painting';
import { merged, placed, shadowed } from '../../../scene/shapes';
import { STALL } from './layout';

const CAKES = [
  ['#fff1d0', '#f7a8c4'],
  ['#8a5230', '#fff6e6'],
  ['#ffe08a', '#7fd6c8'],
  ['#f3c9a0', '#ffffff'],
  ['#a85a3a', '#ffd23d'],
] as const;

const CHERRY = '#d9142b';

const stripes = (color: string, count: number) =>
  tex(256, 32, (pen) => {
    for (const stripe of range(0, 2 * count - 1)) {
      pen.fillStyle = stripe % 2 ? '#fff3d6' : color;
      // With a count of 7 there are 14 bands of about 18.3 pixels. The extra pixel covers the
      // seams between such broken widths.
      pen.fillRect((stripe * 128) / count, 0, 128 / count + 1, 32);
    }
  });

/** The cakes that all of this is about. Whoever sits on them flattens them. */
export class Stall extends Group {
  flat = 0;
  #flatness = 0;
  readonly #awning = new Group();
  readonly #table: Group;
  readonly #cakes: Mesh;

  constructor() {
    super();
    const cloth = new MeshLambertMaterial({ map: stripes('#d9342b', 7) });
    // Three sides make a prism, which is laid along x as a ridged roof and then lowered to 0.7 of
    // its height.
    const roof = new CylinderGeometry(1.25, 1.25, 4.6, 3, 1).rotateZ(Math.PI / 2).scale(1, 0.7, 1);
    const poles = [-1, 1].flatMap((x) =>
      [-1, 1].map((z) => new CylinderGeometry(0.07, 0.07, 3.1, 8).translate(1.9 * x, 1.55, 0.8 * z)),
    );
    this.#awning.add(
      placed(shadowed(new Mesh(roof, cloth)), 0, 3.4, 0),
      merged(poles, new MeshLambertMaterial({ color: '#fff1d6' })),
    );
    const board = new BoxGeometry(4.1, 0.12, 1.8).translate(0, 1.02, 0);
    this.#table = new Group().add(
      shadowed(new Mesh(new BoxGeometry(4, 1, 1.7).translate(0, 0.5, 0), cloth)),
      merged([board], new MeshLambertMaterial({ color: '#c98a4b' })),
    );
    // Five places from x -1.5 to 1.5, in turns nearer and farther back. The sponge is 0.34 high,
    // so a centre at 1.25 puts its foot at 1.08, just on top of the board. Colours sit in the
    // vertices, so one material does for all.
    const cakes = CAKES.flatMap(([sponge, icing], place) =>
      [
        painted(new CylinderGeometry(0.3, 0.32, 0.34, 18), sponge, sponge),
        painted(new CylinderGeometry(0.31, 0.34, 0.14, 18).translate(0, 0.2, 0), icing, icing),
        painted(new SphereGeometry(0.09, 10, 8).translate(0, 0.34, 0), CHERRY, CHERRY),
      ].map((part) => part.translate(-1.5 + 0.75 * place, 1.25, place % 2 ? -0.25 : 0.3)),
    );
    this.#cakes = merged(cakes, new MeshLambertMaterial({ vertexColors: true }));
    this.add(this.#awning, this.#table, this.#cakes);
    this.position.copy(STALL);
    this.rotation.y = -0.38;
  }

  settle(): void {
    this.#flatness = this.flat;
  }

  update(dt: number): void {
    const flat = (this.#flatness = approach(this.#flatness, this.flat, 14, dt));
    // Fully flat, the awning keeps 0.14 of its height and the table half. The cakes aren't
    // squashed but vanish halfway.
    this.#awning.scale.y = 1 - 0.86 * flat;
    this.#awning.rotation.x = 0.5 * flat;
    this.#table.scale.y = 1 - 0.5 * flat;
    this.#cakes.visible = flat < 0.5;
  }
}
