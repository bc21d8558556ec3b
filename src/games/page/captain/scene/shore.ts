// What frames the sea: a wooden rim with its rope and numbers, and treasure island on the bull.
import {
  BoxGeometry,
  type BufferGeometry,
  CatmullRomCurve3,
  CylinderGeometry,
  Group,
  LatheGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  SphereGeometry,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { BED_RADIANS, BOARD_ORDER, pointAt } from '../../../../common/board';
import { range } from '../../../../common/numbers';
import { approach, seededRandom } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { lumpy, painted } from '../../../scene/loft';
import { heavyText, tex } from '../../../scene/painting';
import { merged, shadowed } from '../../../scene/shapes';
import { RIM } from './layout';

const { sin, cos, PI } = Math;
const NUMBERS = { radius: 5.5, size: 0.86, tilt: 0.42 };

function woodenRim(): Mesh {
  const grain = tex(1024, 128, (pen, width, height) => {
    // A fixed seed, so the grain comes out the same each time.
    const random = seededRandom(4);
    pen.fillStyle = '#6b4020';
    pen.fillRect(0, 0, width, height);
    for (const _ of range(1, 420)) {
      pen.fillStyle = random() < 0.5 ? 'rgba(34, 14, 4, 0.22)' : 'rgba(214, 150, 90, 0.16)';
      pen.fillRect(random() * width, random() * height, 60 + 200 * random(), 1 + 2.5 * random());
    }
    pen.fillStyle = 'rgba(24, 9, 2, 0.85)';
    for (const joint of range(0, 3)) pen.fillRect((joint * width) / 4, 0, 5, height);
  }).tiled(5, 1);
  const { inner, outer, top } = RIM;
  // Pairs of radius and height, up the outside, over the top and down the inside. Their order
  // decides which way the lathe's faces look.
  const profile = [
    [outer, -0.5],
    [outer, top - 0.08],
    [outer - 0.08, top],
    [inner + 0.06, top],
    [inner, top - 0.06],
    [inner, -0.3],
  ] as const;
  const shape = new LatheGeometry(
    profile.map(([x, y]) => new Vector2(x, y)),
    100,
  );
  return shadowed(new Mesh(shape, new MeshStandardMaterial({ map: grain, roughness: 0.62 })));
}

/** Two strands that wind about each other, all round. */
function rope(radius: number, height: number): BufferGeometry[] {
  return [0, PI].map((start) => {
    const points = range(0, 359).map((step) => {
      const around = (step / 360) * 2 * PI;
      // Sixty turns in one round. It has to be a whole number, or the closed curve would not meet
      // itself; 360 points leave six for each turn. The two strands start half a turn apart and so
      // stay on opposite sides.
      const twist = 60 * around + start;
      const out = radius + 0.035 * cos(twist);
      return new Vector3(out * sin(around), height + 0.035 * sin(twist), out * cos(around));
    });
    return new TubeGeometry(new CatmullRomCurve3(points, true), 720, 0.042, 5, true);
  });
}

/** Cream figures that lie on the rim, raised a little towards whoever plays. */
function numbers(): Mesh<BufferGeometry, MeshBasicMaterial> {
  // All the numbers share one picture of 5 by 4 cells, which lets their plates be merged into one
  // mesh.
  const [columns, rows, px] = [5, 4, 192];
  const ink = tex(columns * px, rows * px, (pen) => {
    for (const [slot, number] of BOARD_ORDER.entries()) {
      const [x, y] = [((slot % columns) + 0.5) * px, (Math.floor(slot / columns) + 0.5) * px];
      heavyText(pen, String(number), x, y + 6, 136, '#ffeec2');
    }
  });
  const plates = BOARD_ORDER.map((_, slot) => {
    const { x, y } = pointAt(NUMBERS.radius, slot * BED_RADIANS);
    const plate = new PlaneGeometry(NUMBERS.size, NUMBERS.size * 1.22);
    const uv = plate.getAttribute('uv');
    for (let corner = 0; corner < uv.count; corner++) {
      const column = slot % columns;
      // The canvas counts rows from the top and uv from the bottom. Slot 7 is drawn in column 2 of
      // the second row, so its plate takes u from 0.4 to 0.6 and v from 0.5 to 0.75.
      const row = rows - 1 - Math.floor(slot / columns);
      uv.setXY(corner, (column + uv.getX(corner)) / columns, (row + uv.getY(corner)) / rows);
    }
    // Laid flat, then tipped up by 0.42 at the far edge. That lowers the near edge by about 0.21,
    // which the lift of 0.19 over the rim nearly makes up for. The plates are moved round the
    // board but not turned, so the numbers stay upright for whoever plays.
    return plate.rotateX(NUMBERS.tilt - PI / 2).translate(x, RIM.top + 0.19, -y);
  });
  // The empty parts of a plate write no depth and so hide nothing, and without light, fog or tone
  // mapping the figures keep their colour in any weather.
  const paint = new MeshBasicMaterial({
    map: ink,
    transparent: true,
    depthWrite: false,
    toneMapped: false,
    fog: false,
  });
  return new Mesh(mergeGeometries(plates), paint);
}

function palm(): BufferGeometry[] {
  const trunk = new CatmullRomCurve3(
    [
      [-0.16, 0.1, 0],
      [-0.2, 0.4, 0],
      [-0.12, 0.72, 0],
      [0.02, 0.98, 0],
    ].map(([x, y, z]) => new Vector3(x, y, z)),
  );
  const leaves = range(0, 6).map((leaf) => {
    // Each leaf is shaped lying along +z from the trunk, and only then turned to its place among
    // the seven.
    const blade = new PlaneGeometry(0.19, 0.66, 2, 7).translate(0, 0.33, 0).rotateX(PI / 2);
    const position = blade.getAttribute('position');
    for (let corner = 0; corner < position.count; corner++) {
      const share = position.getZ(corner) / 0.66;
      const x = position.getX(corner) * (0.25 + 1.5 * sin(PI * Math.min(1, 0.15 + 0.85 * share)));
      // Rises a little near the trunk and then droops, ending about 0.27 below its start; the
      // share of x lets both edges hang lower than the middle rib.
      position.setXYZ(corner, x, 0.16 * sin(2.2 * share) - 0.4 * share * share - 0.5 * Math.abs(x), share * 0.62);
    }
    blade.computeVertexNormals();
    const green = leaf % 2 ? '#3fae52' : '#2b8a45';
    return painted(blade.rotateY((leaf / 7) * 2 * PI).translate(0.02, 0.98, 0), green, '#8bd45c');
  });
  const nuts = [-0.05, 0.05].map((x) =>
    painted(new SphereGeometry(0.045, 7, 6).translate(0.02 + x, 0.92, 0.05), '#6a3d1c'),
  );
  return [painted(new TubeGeometry(trunk, 12, 0.045, 7), '#7a4f2a', '#b98650'), ...leaves, ...nuts];
}

/** Treasure island: sand, a palm, and a chest that flares when the bull is hit. */
class Island extends Group {
  readonly #lid: Mesh;
  readonly #shine = glow('#ffc23a', 1.5, 0.6);
  /**
   * 1 when the chest has just been opened, fading to 0 in update.
   */
  #open = 0;

  constructor() {
    super();
    const sand = lumpy(new SphereGeometry(0.56, 22, 12), 0.07, 2).scale(1, 0.3, 1);
    const paint = new MeshStandardMaterial({ vertexColors: true, roughness: 0.85, side: 2 });
    const chest = (y: number) => [
      painted(new BoxGeometry(0.36, 0.15, 0.24).translate(0, y, 0), '#7b421c', '#94552a'),
      ...[-0.13, 0, 0.13].map((x) => painted(new BoxGeometry(0.035, 0.16, 0.25).translate(x, y, 0), '#f2c14e')),
    ];
    // The closing translate puts the lid's back edge on the origin, so that turning the mesh about
    // x opens it as on a hinge. The position set further down moves it back by the same 0.12; the
    // two must change together.
    const lid = [
      painted(new CylinderGeometry(0.12, 0.12, 0.36, 12, 1, false, 0, PI).rotateZ(PI / 2).rotateX(-PI / 2), '#94552a'),
      ...[-0.13, 0, 0.13].map((x) =>
        painted(
          new CylinderGeometry(0.126, 0.126, 0.035, 12, 1, false, 0, PI)
            .rotateZ(PI / 2)
            .rotateX(-PI / 2)
            .translate(x, 0, 0),
          '#f2c14e',
        ),
      ),
    ].map((part) => part.translate(0, 0, 0.12));
    const coins = painted(
      new SphereGeometry(0.15, 12, 6).scale(1.05, 0.42, 0.72).translate(0, 0.075, 0),
      '#ffb92e',
      '#ffe98a',
    );
    const box = merged([...chest(0), coins], paint);
    this.#lid = merged(lid, paint);
    const treasure = new Group().add(box, this.#lid, this.#shine);
    this.#lid.position.set(0, 0.075, -0.12);
    this.#shine.position.set(0, 0.16, 0.05);
    // The water would cut it in half.
    this.#shine.material.depthTest = false;
    treasure.position.set(0.14, 0.22, 0.2);
    treasure.rotation.y = -0.25;
    this.add(merged([painted(sand, '#b98d55', '#f4d79a'), ...palm()], paint), treasure);
  }

  /**
   * Only sets the start of the flare; update plays it and closes the lid again by itself.
   */
  open(): void {
    this.#open = 1;
  }

  shut(): void {
    this.#open = 0;
  }

  update(dt: number, t: number): void {
    this.#open = approach(this.#open, 0, 0.9, dt);
    // The lid stays wide open until #open falls below 0.625, and only then begins to close.
    const wide = Math.min(1, 1.6 * this.#open);
    // Even at rest the lid is ajar by 0.28 rad, and wide open it reaches 1.53, a little under a
    // right angle.
    this.#lid.rotation.x = -0.28 - 1.25 * wide;
    this.#shine.material.opacity = 0.38 + 0.1 * sin(2.4 * t) + 0.6 * wide;
    this.#shine.scale.setScalar(1 + 0.12 * sin(1.9 * t) + 3.6 * wide);
  }
}

export class Shore extends Group {
  readonly island = new Island();
  readonly #numbers = numbers();

  constructor() {
    super();
    const hemp = new MeshStandardMaterial({ color: '#d9b77c', roughness: 0.9 });
    // One rope on the rim's outer edge and one on its inner edge, merged into a single mesh.
    const ropes = merged([...rope(RIM.outer - 0.02, RIM.top - 0.02), ...rope(RIM.inner + 0.02, RIM.top)], hemp);
    this.add(woodenRim(), ropes, this.#numbers, this.island);
  }

  /** Masts, fire and smoke hide no number that somebody aims at. */
  set aimedAt(on: boolean) {
    // Without the depth test they could still be painted over by whatever is drawn after them, so
    // they also move back in the drawing order.
    this.#numbers.material.depthTest = !on;
    this.#numbers.renderOrder = on ? 12 : 1;
  }
}
