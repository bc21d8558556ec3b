/*
 * Shows a round hatch opening onto space, with the air and loose scraps that leave through it.
 * Callers set `open`, `rush` and `alarm`, and `update` reads them each frame: it eases `opening`,
 * from which the mask, rim and lights take their size or strength, then fills and steps two pools
 * of pieces. The pools call back into `#stream` and `#drift`, which steer each piece towards the
 * same point, the middle of the hole. `shut` puts everything back at once, without easing.
 */
import {
  AdditiveBlending,
  BoxGeometry,
  CircleGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  PointLight,
  RingGeometry,
  type Texture,
  TorusGeometry,
  Vector3,
} from 'three';
import { approach, luck, randomAround, randomIn } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { type Piece, PiecePool } from '../../../scene/pieces';
import { fit, placed } from '../../../scene/shapes';
import { DOOR, HATCH } from './layout';

const SPACE_WIDTH = 34;
const STREAKS = 28;
const SCRAPS = 14;
const CREEP_PER_S = 0.06;
const WALKWAY_EDGE_Z = -1.05;

const hole = new Vector3(0, HATCH.y, HATCH.z);
/**
 * Scratch vector shared by both steering callbacks; each fills it afresh for its piece before
 * reading it.
 */
const pull = new Vector3();

/** The airlock's door. Opened, everything loose in the bay goes out through it. */
export class Hatch extends Group {
  /** 0 to 1. */
  opening = 0;
  open = false;
  /** Air rushes out. */
  rush = false;
  /** Loose parts rattle on the deck. */
  alarm = false;
  readonly #mask: Mesh;
  readonly #rim: Mesh<RingGeometry, MeshBasicMaterial>;
  readonly #glow = glow('#7fb0ff', 5.4, 0);
  readonly #light = new PointLight('#8fb4ff', 0, 10);
  readonly #streaks: PiecePool;
  readonly #scraps: PiecePool;
  /**
   * One material for all scraps, so changing its opacity fades them together.
   */
  readonly #plate = new MeshStandardMaterial({ color: '#aab4c8', metalness: 0.4, roughness: 0.5, transparent: true });
  #scattered = false;

  constructor(door: Object3D | undefined, space: Texture | undefined) {
    super();
    const sky = new Mesh(
      new PlaneGeometry(SPACE_WIDTH, (SPACE_WIDTH * 9) / 16),
      new MeshBasicMaterial({ map: space, color: space ? '#fff' : '#0b1a4a', fog: false, depthWrite: false }),
    );
    // Space is drawn first. Then the mask claims the hole, so that the door and the wall are not drawn over it.
    placed(sky, 0, 3.2, -38).renderOrder = -10;
    // With colour writes off the disc still fills the depth buffer. Later surfaces behind it fail
    // the depth test, while the sky's pixels stay as they were.
    this.#mask = new Mesh(new CircleGeometry(1, 48), new MeshBasicMaterial({ colorWrite: false }));
    this.#mask.renderOrder = -5;
    const shine = { color: '#bcd6ff', transparent: true, blending: AdditiveBlending, depthWrite: false };
    this.#rim = new Mesh(new RingGeometry(0.96, 1.02, 64), new MeshBasicMaterial(shine));
    for (const part of [this.#mask, this.#rim]) part.position.copy(hole);
    this.#glow.position.copy(hole).z += 0.3;
    this.#light.position.copy(hole).z += 1;

    const rod = new BoxGeometry(0.015, 0.015, 0.7);
    this.#streaks = new PiecePool(
      rod,
      new MeshBasicMaterial({ ...shine, color: '#dfe9ff', opacity: 0.5 }),
      STREAKS,
      this.#stream,
    );
    this.#scraps = new PiecePool(new BoxGeometry(0.17, 0.02, 0.11), this.#plate, SCRAPS, this.#drift);
    this.add(sky, this.#mask, this.#rim, this.#glow, this.#light, this.#streaks, this.#scraps, frame(door));
  }

  shut(): void {
    this.open = this.rush = this.alarm = false;
    this.opening = 0;
    this.#streaks.removeAll();
    this.#sweepUp();
  }

  update(t: number, dt: number): void {
    this.opening = approach(this.opening, this.open ? 1 : 0, this.open ? 3.2 : 3.6, dt);
    // The mask and rim show for any opening above 0, so the tail of the easing is cut off here to
    // make them disappear.
    if (!this.open && this.opening < 0.01) this.opening = 0;
    const { opening } = this;
    this.#mask.visible = this.#rim.visible = opening > 0;
    // The floor keeps the scale from reaching zero, which would leave a matrix that cannot be
    // inverted.
    this.#mask.scale.setScalar(Math.max(0.001, HATCH.radius * opening));
    this.#rim.scale.copy(this.#mask.scale);
    this.#rim.material.opacity = 0.55 + 0.2 * Math.sin(31 * t);
    this.#glow.material.opacity = 0.3 * opening;
    this.#light.intensity = 14 * opening;
    // The body is empty because `#blow` does the work: it launches one streak per call and returns
    // false once the pool has none left to give, which ends the loop.
    while (this.rush && this.#blow());
    const loose = this.alarm || this.open;
    // Scraps are laid out once per alarm or opening. The flag is cleared by `#sweepUp`, which
    // waits below until they have faded almost fully, so an alarm that returns sooner keeps the
    // same scraps.
    if (loose && !this.#scattered) this.#scatter();
    this.#plate.opacity = approach(this.#plate.opacity, loose ? 1 : 0, 3, dt);
    if (!loose && this.#plate.opacity < 0.02) this.#sweepUp();
    this.#streaks.step(dt);
    this.#scraps.step(dt);
  }

  #blow(): boolean {
    const streak = this.#streaks.take(3);
    if (!streak) return false;
    streak.position.set(randomAround(4.5), randomIn(-0.5, 3.1), randomIn(1, 4));
    streak.spin.set(0, 0, 0);
    streak.velocity.set(0, 0, -randomIn(6, 13));
    return true;
  }

  /**
   * Turns a streak towards the hole at each step. The speed is read before the velocity is
   * overwritten, then grows by 2% up to 26: 10 becomes 10.2. Yaw is applied before pitch, so the
   * rod's long z axis lies along its path. Near the hole, or once the rush stops, its life is set
   * to 0.
   */
  readonly #stream = (streak: Piece): void => {
    pull.subVectors(hole, streak.position);
    const distance = pull.length();
    const speed = streak.velocity.length();
    streak.velocity.copy(pull).setLength(Math.min(26, speed * 1.02));
    streak.rotation.set(-Math.atan2(pull.y, Math.hypot(pull.x, pull.z)), Math.atan2(pull.x, pull.z), 0, 'YXZ');
    if (distance < 0.5 || !this.rush) streak.lifeS = 0;
  };

  #sweepUp(): void {
    this.#scattered = false;
    this.#plate.opacity = 0;
    this.#scraps.removeAll();
  }

  #scatter(): void {
    this.#scattered = true;
    // Takes until the pool is empty. The huge lifetime means that scraps do not expire by
    // themselves; `#drift` or `#sweepUp` ends them.
    for (let scrap = this.#scraps.take(1e6); scrap; scrap = this.#scraps.take(1e6)) {
      const onWalkway = luck() < 0.6;
      scrap.position.set(
        randomAround(3.7),
        onWalkway ? 0.03 : -0.67,
        onWalkway ? randomIn(-0.7, 0.8) : randomIn(-3.4, -1.6),
      );
      scrap.rotation.set(0, randomAround(3), 0);
      scrap.velocity.set(0, 0, 0);
      scrap.spin.set(0, 0, 0);
      scrap.scale.setScalar(randomIn(0.7, 1.6));
    }
  }

  /**
   * Works in two stages. Until the hatch is 0.3 open, scraps rattle and creep along the floor they
   * lie on; after that they fly to the hole.
   */
  readonly #drift = (scrap: Piece, dt: number): void => {
    pull.subVectors(hole, scrap.position);
    if (this.opening < 0.3) {
      scrap.rotation.z = randomAround(0.12);
      // Towards the hatch, as far as the walkway or the deck goes.
      const edge = scrap.position.y > 0 ? WALKWAY_EDGE_Z : DOOR.z + 1.2;
      if (scrap.position.z > edge) scrap.position.addScaledVector(pull.setY(0).normalize(), CREEP_PER_S * dt);
      return;
    }
    const distance = Math.max(0.6, pull.length());
    // `pull` still has its full length, so the last division makes it a direction. Two units away,
    // the acceleration is 6 + 10 / 2 = 11. The 0.6 floor on the distance limits how strong this
    // gets close to the hole.
    scrap.velocity.multiplyScalar(Math.exp(-0.8 * dt)).addScaledVector(pull, ((6 + 10 / distance) * dt) / distance);
    scrap.spin.set(5, 3, 6);
    if (distance <= 0.6 || scrap.position.z < HATCH.z) scrap.lifeS = 0;
  };
}

function frame(door: Object3D | undefined): Object3D {
  if (door) {
    const fitted = fit(door, DOOR.height, { along: 'y' });
    // This reverses the sum behind `HATCH.y`, giving -0.7, the deck's height, so the model's hatch
    // meets the hole.
    return placed(fitted, 0, HATCH.y - 0.535 * DOOR.height, DOOR.z + fitted.size.z / 2);
  }
  const metal = new MeshStandardMaterial({ color: '#5b616c', roughness: 0.55 });
  const ring = new Mesh(new TorusGeometry(0.36 * DOOR.height, 0.18, 12, 48), metal);
  const leaf = new Mesh(new CircleGeometry(0.36 * DOOR.height, 48), metal);
  // The leaf sits just behind the mask's plane, so an open hatch hides it. The ring's radius of
  // 1.53 exceeds the hole's 1.40.
  leaf.position.z = -0.1;
  return placed(new Group().add(ring, leaf), 0, HATCH.y, HATCH.z);
}
