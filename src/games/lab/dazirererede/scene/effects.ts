/*
 * Holds four pools, for puffs, sparks, rubble and confetti, and gives the rest of the scene short
 * calls to fill them. Pieces are given a random size, colour, velocity and spin when taken, and
 * `update` then steps the pools. Rubble gets its own gravity and bounce from `#tumble`, confetti a
 * sideways sway. `keepsRubble` is set from outside and read on each tumble, so it also affects
 * pieces already lying about.
 */
import {
  BoxGeometry,
  Color,
  DoubleSide,
  Group,
  MeshBasicMaterial,
  MeshLambertMaterial,
  PlaneGeometry,
  Vector3,
} from 'three';
import { luck, randomAround, randomIn } from '../../../scene/easing';
import { type ParticleKind, ParticlePool } from '../../../scene/particles';
import { type Piece, PiecePool } from '../../../scene/pieces';
import { type PuffKind, PuffPool } from '../../../scene/puffs';
import { BRIDGE_HALF_DEPTH, CREAM, GOLD } from './layout';

export const PUFFS = {
  dust: { color: 0xf0d9b8, speed: 0.9, size: 0.6, opacity: 0.75 },
  archDust: { color: 0xe6d2b4, speed: 0.4, size: 0.45, spread: 0.8, gravity: 4, up: 0 },
  blast: { color: 0xe8cfae, speed: 4.2, size: 1.5, lifeS: 1.6, spread: 1.1, opacity: 0.8 },
  smoke: { color: 0x6a6468, speed: 0.5, size: 1.1, lifeS: 2.4, spread: 0.7, gravity: -1.8, opacity: 0.55 },
  sparks: { color: 0xffc23e, additive: true, speed: 5, size: 0.6, growth: 0, gravity: 7, up: 1.3, opacity: 1 },
  gleam: { color: 0xffffff, additive: true, speed: 2.4, size: 0.9, spread: 0.9 },
  flare: { color: 0xff8a2a, additive: true, speed: 0.7, size: 1.6, spread: 0.1, gravity: -4, opacity: 1 },
} satisfies Record<string, PuffKind>;

const GLOWING = { color: 0xffb23e, color2: 0xfff0b0 };
export const SPARKS = {
  ember: { ...GLOWING, speed: 0.6, upSpeed: 1.2, lifeS: 1.5, size: 0.11, gravity: 0.4, drag: 0.8, jitter: 0.3 },
  burst: { ...GLOWING, speed: 9, upSpeed: 3, lifeS: 0.9, size: 0.16, gravity: -9, drag: 1.5 },
} satisfies Record<string, ParticleKind>;

const GRAVITY = 15;
const WOODS = [0x8a5528, 0xb57a3e] as const;
const STONES = [0xb9a790, 0x8f8274] as const;
const WHITE = new Color(0xffffff);
const PAPER_GOLD = new Color(GOLD);
const PAPER_CREAM = new Color(CREAM);

const either = (colours: readonly [number, number]): number => colours[luck() < 0.5 ? 0 : 1];
/**
 * Shared by every `puff` and `spark` call and overwritten by the next one.
 */
const origin = new Vector3();

/** Dust, sparks, rubble and confetti. */
export class Effects extends Group {
  /** Rubble stays where it has come to lie. */
  keepsRubble = false;
  readonly puffs: PuffPool;
  readonly #sparks: ParticlePool;
  readonly #debris: PiecePool;
  readonly #confetti: PiecePool;

  constructor(light: boolean) {
    super();
    const paper = new MeshBasicMaterial({ side: DoubleSide });
    // The light version gets pools of half the size or less, so bursts run short sooner there.
    this.puffs = new PuffPool(light ? 50 : 100);
    this.#sparks = new ParticlePool(light ? 80 : 200);
    // `#tumble` is declared further down but is already set here, because field initialisers run
    // before the rest of the constructor.
    this.#debris = new PiecePool(new BoxGeometry(), new MeshLambertMaterial(), light ? 28 : 56, this.#tumble);
    this.#confetti = new PiecePool(new PlaneGeometry(0.22, 0.14), paper, light ? 60 : 140, (piece, dt) => {
      // The random spin doubles as a phase, so the pieces do not all sway together.
      piece.position.x += 0.8 * Math.sin(3 * piece.lifeS + piece.spin.x) * dt;
    });
    this.#debris.castShadow = true;
    this.add(this.puffs, this.#sparks, this.#debris, this.#confetti);
  }

  puff(kind: PuffKind, count: number, x: number, y: number, z: number, sideways = 0): void {
    this.puffs.puff(origin.set(x, y, z), count, kind, sideways);
  }

  spark(kind: ParticleKind, count: number, x: number, y: number, z: number): void {
    this.#sparks.emit(origin.set(x, y, z), count, kind);
  }

  /** Throws up to `count` pieces of rubble along `way` on x. */
  chunk(from: Vector3, count: number, way: number, force: number, plankShare: number): void {
    for (let i = 0; i < count; i++) {
      const piece = this.#debris.take(randomIn(1.6, 2.6));
      // An empty pool ends the burst. This is what lets `breakOpen` ask for an infinite count and
      // get every piece that is free.
      if (!piece) return;
      const plank = luck() < plankShare;
      if (plank) piece.scale.set(randomIn(0.5, 1.3), randomIn(0.12, 0.2), randomIn(0.2, 0.34));
      else piece.scale.setScalar(randomIn(0.2, 0.5));
      piece.color.set(either(plank ? WOODS : STONES));
      piece.position.set(randomAround(0.4), randomAround(1.2), randomAround(0.9)).add(from);
      // Depth speed leans towards positive z, so most rubble flies at the camera, which looks
      // along -z.
      piece.velocity.set(way * randomIn(1.5, 7), randomIn(2, 9), randomIn(-1.5, 6)).multiplyScalar(force);
      piece.spin.set(randomAround(9), randomAround(9), randomAround(9));
    }
  }

  rain(count: number, color: Color, centreX: number, reach: number): void {
    for (let i = 0; i < count; i++) {
      const piece = this.#confetti.take(randomIn(2.4, 4));
      if (!piece) return;
      const pick = luck();
      // Six pieces in ten take the team's colour, paled by up to a quarter; of the rest about 25
      // in a hundred are gold and 15 cream.
      if (pick < 0.6) piece.color.lerpColors(color, WHITE, randomIn(0, 0.25));
      else piece.color.copy(pick < 0.85 ? PAPER_GOLD : PAPER_CREAM);
      piece.position.set(centreX + randomAround(reach), randomIn(8.5, 12), randomIn(-2, 4));
      piece.velocity.set(randomAround(0.8), randomIn(-3.2, -1.6), randomAround(0.4));
      piece.spin.set(randomAround(7), randomAround(7), randomAround(7));
    }
  }

  sweepUp(): void {
    // Puffs and sparks are left to run out by themselves.
    this.#debris.removeAll();
    this.#confetti.removeAll();
  }

  update(dt: number): void {
    this.puffs.step(dt);
    this.#sparks.step(dt);
    this.#debris.step(dt);
    this.#confetti.step(dt);
  }

  /**
   * An arrow function because the pool calls it on its own, and it needs `this` for `keepsRubble`.
   */
  readonly #tumble = (piece: Piece, dt: number): void => {
    const { position, velocity, rotation } = piece;
    // Positions are centres, so a plank 0.16 thick lies with its centre at 0.08.
    const restY = piece.scale.y / 2;
    // Pieces outside these bounds miss the deck and go on falling. The lower limit on y stops one
    // that is already well below from being pulled back up.
    const overDeck = Math.abs(position.z) < BRIDGE_HALF_DEPTH && Math.abs(position.x) < 30 && position.y > -1;
    velocity.y -= GRAVITY * dt;
    if (overDeck && position.y < restY) {
      position.y = restY;
      // Landing at 6 units a second sends the piece back up at 1.8, with half its sideways speed.
      velocity.set(velocity.x * 0.5, Math.abs(velocity.y) * 0.3, velocity.z * 0.5);
      piece.spin.multiplyScalar(0.4);
      // Each touch turns the piece nearer to lying flat. An angle of 4 radians loses a half turn,
      // leaving 0.86, and then shrinks to 0.60.
      rotation.set((rotation.x % Math.PI) * 0.7, rotation.y, (rotation.z % Math.PI) * 0.7);
    }
    // A piece whose time ends in the air must not hang there.
    piece.lingers = this.keepsRubble && overDeck && position.y < restY + 0.2;
  };
}
