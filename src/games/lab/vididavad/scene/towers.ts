/*
 * Builds a tower for each side and animates its flag, rail and halo. The still parts are merged
 * into one vertex-coloured mesh, while the moving ones stay separate objects. The owner sets `lit`
 * and calls `flyFor`; these only store the wanted state, and `update` brings the towers to it
 * frame by frame. It also reads the shared `places` again each time, so moving those vectors moves
 * the towers.
 */
import {
  type BufferGeometry,
  CylinderGeometry,
  Group,
  IcosahedronGeometry,
  Mesh,
  MeshLambertMaterial,
  PlaneGeometry,
  type Sprite,
  TorusGeometry,
  type Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { approach } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { painted } from '../../../scene/loft';
import { tex } from '../../../scene/painting';
import { merged, placed } from '../../../scene/shapes';
import { SIDES } from '../logic';
import type { BySide, Side } from '../state';
import { DECK_Y, SIDE_COLOR, wayTo } from './layout';

/**
 * Heights of the flag's centre within its tower. They do not follow `DECK_Y`, which carries the
 * pole, so a change there needs one here as well.
 */
const FLAG_Y = { rest: 3.55, won: 3.67, lost: 2.3 };
const STONE = '#f1e9d8';
const ROCK = '#9a9088';
const WOOD = '#a8743f';

/** One tower's unmoving parts, about its own centre. */
function tower(side: Side): BufferGeometry[] {
  // Multiplying x by `way` puts the smaller rocks and the bushes on one side of the tower and the
  // flagpole, with its minus sign, on the other.
  const way = wayTo(side);
  const rock = (x: number, y: number, z: number, size: number) =>
    painted(new IcosahedronGeometry(size, 1).scale(1, 0.62, 1).translate(x, y, z), ROCK);
  const bush = (x: number, z: number, size: number) =>
    painted(new IcosahedronGeometry(size, 1).translate(x, 0.55, z), '#4f9a45');
  // Ten posts, 36 degrees apart, on the rail's own radius of 0.98. Each is 0.5 high and stands on
  // `DECK_Y`, so the tops meet the rail at `DECK_Y + 0.5`.
  const posts = range(0, 9).map((post) => {
    const angle = (post / 10) * 2 * Math.PI;
    const shape = new CylinderGeometry(0.035, 0.035, 0.5, 6);
    return painted(shape.translate(0.98 * Math.sin(angle), DECK_Y + 0.25, 0.98 * Math.cos(angle)), '#f7f3e8');
  });
  return [
    rock(0, -0.05, 0, 1.55),
    rock(way * 1.2, 0, -0.5, 0.8),
    rock(way * 0.5, -0.05, 1.1, 0.6),
    bush(way * 1.25, -0.2, 0.36),
    bush(way * 0.95, -0.75, 0.28),
    painted(new CylinderGeometry(0.88, 0.98, 0.95, 28).translate(0, DECK_Y - 0.5, 0), STONE),
    painted(new CylinderGeometry(0.93, 0.95, 0.26, 28).translate(0, DECK_Y - 0.42, 0), SIDE_COLOR[side]),
    painted(new CylinderGeometry(1.1, 1.0, 0.13, 28).translate(0, DECK_Y - 0.05, 0), WOOD),
    ...posts,
    painted(new CylinderGeometry(0.03, 0.045, 2.9, 8).translate(-0.55 * way, DECK_Y + 1.45, -0.55), '#d9d2c2'),
    painted(new IcosahedronGeometry(0.085, 1).translate(-0.55 * way, DECK_Y + 2.95, -0.55), '#f2c14e'),
  ];
}

function anchorFlag(color: string) {
  return tex(256, 170, (pen, width, height) => {
    pen.fillStyle = color;
    pen.fillRect(0, 0, width, height);
    pen.strokeStyle = pen.fillStyle = '#fff';
    pen.lineWidth = 13;
    pen.lineCap = 'round';
    pen.beginPath();
    pen.arc(128, 40, 12, 0, 2 * Math.PI);
    // Each `moveTo` starts a new stroke within the one path; without it a line would join the
    // ring, shank, bar and hook.
    pen.moveTo(128, 54);
    pen.lineTo(128, 138);
    pen.moveTo(98, 70);
    pen.lineTo(158, 70);
    pen.moveTo(76, 98);
    pen.quadraticCurveTo(84, 138, 128, 140);
    pen.quadraticCurveTo(172, 138, 180, 98);
    pen.stroke();
  });
}

class Flag extends Mesh<PlaneGeometry, MeshLambertMaterial> {
  readonly #time = { value: 0 };
  targetY = FLAG_Y.rest;

  constructor(side: Side) {
    const paint = new MeshLambertMaterial({ map: anchorFlag(SIDE_COLOR[side]), side: 2 });
    // Shifted by half its width so that x is 0 at the pole, about which the flag turns. The 12
    // segments across give the wave vertices to bend.
    super(new PlaneGeometry(1.25, 0.82, 12, 1).translate(0.625, 0, 0), paint);
    // Adds the wave to the built-in Lambert shader, right after the chunk that defines
    // `transformed`; if that include were not found, the flag would stay flat. The swing grows
    // with x, from 0 at the pole to 0.125 at the free end, and runs outwards.
    paint.onBeforeCompile = (shader) => {
      // The shader holds this very object, so setting its `value` in `update` is enough.
      shader.uniforms.time = this.#time;
      shader.vertexShader = `uniform float time;\n${shader.vertexShader}`.replace(
        '#include <begin_vertex>',
        '#include <begin_vertex>\ntransformed.z += 0.1 * position.x * sin(5.0 * position.x - 6.0 * time);',
      );
    };
    const way = wayTo(side);
    placed(this, -0.55 * way, FLAG_Y.rest, -0.55, side === 'red' ? 0.4 : Math.PI - 0.4);
  }

  update(t: number, dt: number): void {
    this.#time.value = t;
    // Eases towards the target, so a new result makes the flag glide rather than jump.
    this.position.y = approach(this.position.y, this.targetY, 1.6, dt);
  }
}

/** One side's tower, with all that moves on it. */
class Tower extends Group {
  readonly flag: Flag;
  readonly #rail: Mesh<TorusGeometry, MeshLambertMaterial>;
  readonly #halo: Sprite;

  constructor(side: Side) {
    super();
    const color = SIDE_COLOR[side];
    const ring = new TorusGeometry(0.98, 0.055, 8, 36).rotateX(Math.PI / 2);
    this.flag = new Flag(side);
    this.#rail = placed(new Mesh(ring, new MeshLambertMaterial({ color, emissive: color })), 0, DECK_Y + 0.5, 0);
    this.#halo = placed(glow(color, 3.4, 0), 0, DECK_Y + 0.3, 0);
    this.add(merged(tower(side), new MeshLambertMaterial({ vertexColors: true, flatShading: true })));
    this.add(this.#rail, this.flag, this.#halo);
  }

  update(t: number, dt: number, lit: boolean): void {
    this.flag.update(t, dt);
    const halo = this.#halo.material;
    // The rail switches at once between a pulse of 0.4 to 1 and a dim 0.1, while the halo eases in
    // and out, so a change of turn does not cut off its light.
    this.#rail.material.emissiveIntensity = lit ? 0.7 + 0.3 * Math.sin(4 * t) : 0.1;
    halo.opacity = approach(halo.opacity, lit ? 0.55 + 0.12 * Math.sin(4 * t) : 0, 4, dt);
  }
}

/** The two sides' towers. The one whose turn it is shines. */
export class Towers extends Group {
  lit: Side | null = null;
  readonly #towers: BySide<Tower> = { red: new Tower('red'), blue: new Tower('blue') };

  constructor(private readonly places: BySide<Vector3>) {
    super();
    this.add(this.#towers.red, this.#towers.blue);
  }

  /** The winner's flag rises a little and the loser's falls to half-mast. */
  flyFor(winner: Side | null): void {
    for (const side of SIDES) {
      // No winner sends both flags back to rest, which also undoes the last game's result.
      this.#towers[side].flag.targetY = FLAG_Y[winner === null ? 'rest' : winner === side ? 'won' : 'lost'];
    }
  }

  update(t: number, dt: number): void {
    for (const side of SIDES) {
      this.#towers[side].position.copy(this.places[side]);
      this.#towers[side].update(t, dt, side === this.lit);
    }
  }
}
