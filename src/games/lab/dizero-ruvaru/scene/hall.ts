// The theatre itself: curtains, boards, footlights and the painted scenery behind it all.
import {
  AdditiveBlending,
  BoxGeometry,
  BufferGeometry,
  CylinderGeometry,
  DirectionalLight,
  DoubleSide,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  Points,
  PointsMaterial,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from 'three';
import { clamp, range } from '../../../../common/numbers';
import { lerp, seededRandom, smoothStep } from '../../../scene/easing';
import { lightPool } from '../../../scene/glow';
import { keyLight } from '../../../scene/lights';
import { painted } from '../../../scene/loft';
import { type Painting, type Pen, softDisc, tex, trace, withStops } from '../../../scene/painting';
import { merged, shadowed } from '../../../scene/shapes';

const { sin, abs, PI, min, max, sqrt } = Math;
const SIDES = [-1, 1] as const;
const VELVET = { low: '#6d0a12', high: '#c02028' };
const GILT = ['#c8902c', '#f6cc60'] as const;
/**
 * The gilt cups, the bulbs and the glow points are all built from these xs, so a change here moves
 * the three together.
 */
const FOOTLIGHTS = range(-5, 5).map((place) => 0.82 * place);
/**
 * The gilt bar is placed from `y` too. The cloth's top edge is at 4.55 + 0.75 = 5.3, and the bar
 * spans 5.24 to 5.46, which hides it.
 */
const VALANCE = { width: 11.2, height: 1.5, swags: 7, y: 4.55, z: 2.75 };

/**
 * Takes 0 at the hem and 1 at the top, and answers the share of the width that is left there. It
 * must stay above 0, as `draped` divides by its root.
 */
type Gather = (up: number) => number;

/** Cloth that hangs in folds, gathered towards `anchor` by a width for each height. */
function draped(width: number, height: number, folds: number, depth: number, gather: Gather = () => 1, anchor = 0) {
  // Eight columns to a fold keep each wave round; fewer would turn the folds into zigzags.
  const cloth = new PlaneGeometry(width, height, 8 * folds, 18);
  const position = cloth.getAttribute('position');
  for (let corner = 0; corner < position.count; corner++) {
    const [x, y] = [position.getX(corner), position.getY(corner)];
    const along = x / width + 0.5;
    const narrow = gather(y / height + 0.5);
    // The x that stays put while the cloth narrows: -1 holds the left edge, 0 the middle, 1 the
    // right edge. With width 3.4, anchor 1 and a share of 0.42, the right edge stays at 1.7 and
    // the left one moves from -1.7 to 0.27.
    const hold = (anchor * width) / 2;
    // Gathered cloth folds deeper: at a share of 0.42 the main wave grows by about 1.54. The
    // second, weaker sine runs at another rate, so that neighbouring folds differ.
    const fold = sin(2 * PI * folds * along) / sqrt(narrow) + 0.18 * sin(5.1 * folds * along + 1);
    position.setXYZ(corner, hold + (x - hold) * narrow, y, depth * fold);
  }
  // The plane's own normals all point forward. Without new ones the folds would be lit as if the
  // cloth were flat.
  cloth.computeVertexNormals();
  return cloth;
}

/** Held by a cord below its middle. */
const waisted: Gather = (up) =>
  up < 0.38
    ? lerp(0.42, 0.62, clamp((0.38 - up) / 0.38, 0, 1) ** 0.8)
    : lerp(0.42, 1, clamp((up - 0.38) / 0.62, 0, 1) ** 0.7);

/** The swags' lower edge, and the fringe that follows it. */
function valance(): { cloth: BufferGeometry; fringe: BufferGeometry } {
  const { width, height, swags, y, z } = VALANCE;
  // Bends a flat strip by a rule for each corner, then hangs it in the valance's place. Cloth and
  // fringe both go through here with the same width and columns, so their swags line up.
  const shaped = (
    shape: PlaneGeometry,
    move: (hang: number, wave: number, up: number, y: number) => [number, number],
  ) => {
    const position = shape.getAttribute('position');
    for (let corner = 0; corner < position.count; corner++) {
      // Counts swags from the left, 0 to 7. The sine of PI times this is 0 where two swags meet
      // and 1 in the middle of each, which is what `hang` means below.
      const along = (position.getX(corner) / width + 0.5) * swags;
      const own = position.getY(corner);
      const [ny, nz] = move(abs(sin(PI * along)), sin(3.2 * PI * along), own / height + 0.5, own);
      position.setY(corner, ny);
      position.setZ(corner, nz);
    }
    shape.computeVertexNormals();
    return shape.translate(0, y, z);
  };
  // The hem rises by 0.42 where swags meet and stays down at their middles. For the cloth, the
  // factor 1 - up fades this out towards the straight top edge. The fringe takes the whole lift,
  // as it only follows the hem, 0.03 below it. Change both 0.42s together or the fringe comes off
  // the cloth.
  return {
    cloth: shaped(new PlaneGeometry(width, height, 140, 6), (hang, wave, up, own) => [
      own + (1 - up) * (1 - hang) * 0.42,
      0.05 * wave + 0.12 * hang * (1 - up),
    ]),
    fringe: shaped(new PlaneGeometry(width, 0.14, 140, 1), (hang, _wave, _up, own) => [
      own - height / 2 - 0.03 + (1 - hang) * 0.42,
      0.12 * hang + 0.03,
    ]),
  };
}

function boards(): Painting {
  // A fixed seed paints the same floor each time. All boards draw from this one sequence, so an
  // added or removed call to `random` changes everything painted after it.
  const random = seededRandom(11);
  return tex(1024, 1024, (pen) => {
    for (const row of range(0, 7)) {
      // Starting up to 300 pixels left of the edge keeps the joints of different rows from lining
      // up. The loop has no step of its own: `x` grows by the board's length at the end, at least
      // 260, so it ends.
      for (let x = -300 * random(); x < 1024; ) {
        const length = 260 + 380 * random();
        pen.fillStyle = `hsl(${22 + 8 * random()} ${52 + 12 * random()}% ${30 + 10 * random()}%)`;
        pen.fillRect(x, 128 * row, length, 128);
        for (const _ of range(1, 14)) {
          pen.strokeStyle = random() < 0.5 ? 'rgba(60, 25, 10, 0.1)' : 'rgba(255, 200, 140, 0.09)';
          pen.lineWidth = 1 + 2 * random();
          const y = 128 * (row + random());
          pen.beginPath();
          pen.moveTo(x, y);
          pen.bezierCurveTo(x + 0.3 * length, y + 5, x + 0.6 * length, y - 5, x + length, y + 3);
          pen.stroke();
        }
        // The joint is painted after the grain, and the groove after the whole row, so both stay
        // dark on top.
        pen.fillStyle = 'rgba(40, 14, 4, 0.85)';
        pen.fillRect(x, 128 * row, 3, 128);
        x += length;
      }
      pen.fillStyle = 'rgba(35, 12, 3, 0.9)';
      pen.fillRect(0, 128 * row, 1024, 4);
    }
  }).tiled(4, 2.2);
}

/**
 * `foot` is the height of the valleys, and y grows downwards. Each top is a control point, which
 * the curve reaches only halfway: foot 380 with top 300 gives a summit at 340.
 */
function hill(pen: Pen, fill: string, foot: number, tops: readonly number[]): void {
  pen.beginPath();
  pen.moveTo(0, 512);
  pen.lineTo(0, foot);
  for (const [index, top] of tops.entries()) {
    const width = 1024 / tops.length;
    pen.quadraticCurveTo((index + 0.5) * width, top, (index + 1) * width, foot);
  }
  // Runs down to the lower right corner; the fill then closes the shape along the bottom edge.
  pen.lineTo(1024, 512);
  pen.fillStyle = fill;
  pen.fill();
}

/** A flat of painted scenery: a sun with its rays, clouds on strings and three rows of hills. */
const scenery = (): Painting =>
  tex(1024, 512, (pen) => {
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, 420), [
      [0, '#b9503f'],
      [0.55, '#f0a468'],
      [1, '#ffd99a'],
    ]);
    pen.fillRect(0, 0, 1024, 512);
    for (const ray of range(0, 17)) {
      // Rays stand 20 degrees apart.
      const angle = (ray * PI) / 9;
      // No corner of the picture is further than about 610 from the sun, so at 1100 the rays end
      // out of sight.
      const [x, y] = [1100 * Math.cos(angle), 1100 * sin(angle)];
      // (-y, x) is at right angles to the ray, so 0.07 of it to either side makes a wedge about 8
      // degrees wide with its point in the sun.
      trace(pen, [512, 330, 512 + x - 0.07 * y, 330 + y + 0.07 * x, 512 + x + 0.07 * y, 330 + y - 0.07 * x]);
      pen.fillStyle = 'rgba(255, 240, 190, 0.2)';
      pen.fill();
    }
    softDisc(pen, 512, 330, 260, '255, 240, 180', 0.9);
    pen.fillStyle = '#fff0b8';
    pen.beginPath();
    // Any end angle beyond 2 PI draws the full circle, so 7 will do.
    pen.arc(512, 330, 92, 0, 7);
    pen.fill();
    for (const [x, y, size] of [
      [270, 150, 1],
      [350, 60, 0.7],
      [690, 76, 0.8],
      [760, 170, 1.1],
    ] as const) {
      pen.fillStyle = '#fff4dc';
      pen.beginPath();
      for (const [dx, dy, radius] of [
        [-46, 6, 26],
        [0, -8, 38],
        [44, 4, 28],
      ] as const) {
        // Starts a new subpath for each puff, so that no edge runs across from the one before.
        pen.moveTo(x + size * dx, y + size * dy);
        pen.arc(x + size * dx, y + size * dy, size * radius, 0, 7);
      }
      pen.roundRect(x - 84 * size, y + 2 * size, 168 * size, 32 * size, 16 * size);
      pen.fill();
    }
    // Painted from far to near: each row has a lower foot than the last and covers its lower part.
    hill(pen, '#a65a56', 380, [300, 350, 290, 340, 310]);
    hill(pen, '#7d4a5e', 420, [360, 330, 380, 345]);
    hill(pen, '#4f3a4e', 460, [420, 400, 430, 405, 425, 410]);
  });

/** Curtains, from 0 open to 1 shut. */
export class Hall extends Group {
  /** Where the curtains are bound for. */
  shut = 0;
  readonly #curtains: Mesh[];
  readonly #glow: Points<BufferGeometry, PointsMaterial>;
  readonly #sky = new HemisphereLight('#ffe8c8', '#7a3a28', 1.5);
  /**
   * The share shown now, which `update` moves towards `shut`.
   */
  #at = 0;
  #flash = 0;

  constructor() {
    super();
    // Shared by the fixed drapes and both moving curtains, so a change shows on all of them.
    // Colours come from the geometry, and both sides are drawn because folded cloth shows its
    // back.
    const velvet = new MeshStandardMaterial({ vertexColors: true, roughness: 0.75, side: DoubleSide });
    const gilt = new MeshStandardMaterial({ vertexColors: true, roughness: 0.3, metalness: 0.35, side: DoubleSide });
    const cloth = (shape: BufferGeometry, x: number, y: number, z: number) =>
      painted(shape, VELVET.low, VELVET.high).translate(x, y, z);
    const { cloth: swags, fringe } = valance();
    // What never moves is joined into one mesh for each material. The curtains stay separate
    // because `update` moves and stretches them.
    const drapes = merged(
      [
        ...SIDES.map((side) => cloth(draped(3.4, 7.4, 5, 0.12), 5.6 * side, 3.6, -1.4)),
        cloth(draped(15, 1.6, 14, 0.1), 0, 5.9, -1.6),
        ...SIDES.map((side) => cloth(draped(3.4, 7.6, 5, 0.16, waisted, side), 3.75 * side, 3.55, 2.65)),
        // What wider pictures see beside the arch.
        ...SIDES.map((side) => cloth(draped(8, 9, 12, 0.12), 9.3 * side, 4, 2.4)),
        painted(swags, VELVET.low, VELVET.high),
        cloth(draped(26, 5, 30, 0.1), 0, 7.7, 2.7),
      ],
      velvet,
    );
    const gold = (shape: BufferGeometry) => painted(shape, ...GILT);
    const trims = merged(
      [
        gold(fringe),
        gold(new BoxGeometry(26, 0.22, 0.3).translate(0, VALANCE.y + 0.8, 2.8)),
        gold(new BoxGeometry(26, 0.1, 0.4).translate(0, -0.03, 3.42)),
        ...FOOTLIGHTS.map((x) => gold(new CylinderGeometry(0.17, 0.2, 0.1, 14).translate(x, 0.05, 3.25))),
        ...SIDES.flatMap((side) => [
          gold(
            new TorusGeometry(0.78, 0.05, 8, 30)
              .scale(1, 0.5, 1)
              .rotateX(PI / 2 - 0.55)
              .translate(4.75 * side, 2.64, 2.65),
          ),
          gold(new SphereGeometry(0.09, 10, 8).translate(4 * side, 2.6, 2.98)),
          gold(new CylinderGeometry(0.05, 0.14, 0.4, 10).translate(4 * side, 2.32, 2.98)),
        ]),
      ],
      gilt,
    );
    // Unlit and without tone mapping, so the bulbs keep their colour whatever the stage lights do.
    const bulbs = merged(
      FOOTLIGHTS.map((x) => new SphereGeometry(0.13, 10, 8).translate(x, 0.2, 3.25)),
      new MeshBasicMaterial({ color: '#ffdf9a', toneMapped: false }),
    );
    // Reaches from z = -3.9 to 3.3, just past the apron's back at 3.25, so no gap shows between
    // them.
    const floor = new Mesh(
      new PlaneGeometry(20, 7.2).rotateX(-PI / 2).translate(0, 0, -0.3),
      new MeshStandardMaterial({ map: boards(), roughness: 0.5 }),
    );
    floor.receiveShadow = true;
    const apron = new Mesh(
      new BoxGeometry(30, 5, 0.3).translate(0, -2.5, 3.4),
      new MeshStandardMaterial({ color: '#4a1d0e', roughness: 0.8 }),
    );
    // Twice as wide as high, like its 1024 by 512 picture, so the sun stays round. It ignores
    // light and fog, so a flash leaves it as it is.
    const behind = new Mesh(
      new PlaneGeometry(15.5, 7.75).translate(0, 3.4, -3.2),
      new MeshBasicMaterial({ map: scenery(), color: '#e8d2c0', fog: false }),
    );
    const pool = lightPool('#ffc488', 1, 0.42);
    pool.scale.set(5.4, 1, 2.5);
    // Lifted a hair above the boards; at the same height the two surfaces would flicker through
    // each other.
    pool.position.set(0, 0.008, 1);
    // Built in the order of `SIDES`, on which `update` relies to tell left from right. They hang
    // at z = 2.35, behind the tied drapes and the valance. Both stand at x = 0 until the first
    // `update`.
    this.#curtains = SIDES.map(() => {
      const curtain = new Mesh(painted(draped(4.6, 6.4, 7, 0.14), VELVET.low, VELVET.high), velvet);
      curtain.position.set(0, 3.1, 2.35);
      return curtain;
    });
    // Soft discs that add their light to the picture. They write no depth, otherwise the square of
    // one would cut into its neighbour.
    this.#glow = new Points(
      new BufferGeometry().setFromPoints(FOOTLIGHTS.map((x) => new Vector3(x, 0.22, 3.32))),
      new PointsMaterial({
        map: tex(64, 64, (pen) => softDisc(pen, 32, 32, 32, '255, 255, 255')),
        color: '#ff9a3a',
        size: 1.1,
        opacity: 0.7,
        transparent: true,
        depthWrite: false,
        fog: false,
        blending: AdditiveBlending,
      }),
    );
    const key = keyLight({
      color: '#ffe2b8',
      intensity: 2.4,
      position: new Vector3(-2.5, 9, 8),
      reach: { x: 6, y: 5 },
      shadowTexels: 1024,
    });
    const rim = new DirectionalLight('#ff9a6a', 1);
    rim.position.set(4, 6, -6);
    shadowed(drapes, false);
    shadowed(trims, false);
    shadowed(bulbs, false);
    this.add(behind, floor, apron, pool, drapes, trims, bulbs, ...this.#curtains, this.#glow, this.#sky, key, rim);
  }

  /** Where they stand now. */
  get curtain(): number {
    return this.#at;
  }

  settle(shut: number): void {
    // With goal and present share equal, the next `update` has nothing to ease and places the
    // curtains there at once.
    this.#at = this.shut = shut;
    this.#flash = 0;
  }

  flash(strength: number): void {
    // The stronger one wins, so a weak flash cannot dim a bright one that is still fading.
    this.#flash = max(this.#flash, strength);
  }

  update(t: number, dt: number): void {
    const closing = this.shut > this.#at;
    // Goes a share of the way left in each frame, faster when closing. The cap matters on long
    // frames: closing with dt = 0.5 would give 2.25 and shoot past the goal, but 1 lands on it.
    this.#at += (this.shut - this.#at) * min(1, dt * (closing ? 4.5 : 2.6));
    const drawn = smoothStep(this.#at);
    for (const [index, curtain] of this.#curtains.entries()) {
      const side = SIDES[index] ?? 1;
      curtain.visible = drawn > 0.005;
      // Each curtain is 4.6 wide. Open, it is bunched to 0.46 at x = 5.6. Shut, it is 4.88 wide
      // about x = 2.28, so its inner edge passes the middle by 0.16 and the two overlap without a
      // gap.
      curtain.scale.x = lerp(0.1, 1.06, drawn);
      curtain.position.x = side * lerp(5.6, 2.28, drawn);
    }
    // Fades at the same pace at any frame rate: about 37% is left after a quarter of a second.
    this.#flash *= Math.exp(-4 * dt);
    // Starts from the same 1.5 that the light was made with; a flash of 1 doubles it to 3.
    this.#sky.intensity = 1.5 * (1 + this.#flash);
    this.#glow.material.opacity = 0.7 + 0.05 * sin(1.7 * t);
  }
}
