/*
 * Puts one player's figure on stage and moves it between a place in the line, a chair and any spot
 * a caller names. The movement methods start walks or place the figure at once, while show and hop
 * only store what should appear. The frame update turns that stored state into the bounce, the
 * ring's pulse and the height and size of what floats over the head. Tag and card share a group
 * that undoes the figure's scale, so their sizes are set in world units.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { approach } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { blobShadow, card, fittedText, Painting } from '../../../scene/painting';
import { Actor } from '../../../scene/rig/actor';
import { buildRigCharacter } from '../../../scene/rig/builder';
import { CARD_PX, type Card, paintCard } from './cards';
import { CHAIR, TO_PLAYERS } from './layout';

const SIZE = 0.94;
const SPEED = 4.2;
const TAG_PX = { width: 512, height: 144 };
const HOP_S = 0.42;
const SEAT_Y = 0.42;
/**
 * A spot 1.3 in front of the seat along the chair's yaw, about (-5.57, 0, 3.27). Walks to the
 * chair end here and walks from it begin here.
 */
const BEFORE_CHAIR = new Vector3(Math.sin(CHAIR.yaw), 0, Math.cos(CHAIR.yaw)).multiplyScalar(1.3).add(CHAIR.at);

/**
 * Tested against null, so a leak of 0 counts too, and no card at all gives false.
 */
const isFizzler = (card: Card | null): boolean => card?.kind === 'role' && card.leak !== null;

/** One of the crew, with a name under the feet's ring and whatever card the moment brings. */
export class Kid extends Actor {
  where: 'line' | 'pump' | 'chair' = 'line';
  holds: Card | null = null;
  /** Stands out: up to throw, or up for the vote. */
  marked = false;
  readonly #above = new Group();
  readonly #tagMap = new Painting(TAG_PX.width, TAG_PX.height);
  readonly #tag = card(this.#tagMap, 0.32, true);
  readonly #cardMap = new Painting(CARD_PX.width, CARD_PX.height);
  readonly #card = card(this.#cardMap, 1, true);
  readonly #headY: number;
  #cardSize = 0;
  #hopS = 0;

  constructor(
    model: Object3D,
    readonly seat: number,
    readonly called: string,
    readonly color: string,
    readonly home: Vector3,
    private readonly grown: number,
    /** Every other one of a group holds cards higher, so that all can be seen. */
    private readonly high: boolean,
  ) {
    const size = SIZE * grown;
    const character = buildRigCharacter(model, seat);
    super(character, size);
    new Tint(color, 0.12).applyTo(character.mesh);
    const { ring } = character;
    ring.material.color.set(color);
    ring.material.toneMapped = false;
    this.add(blobShadow(1.1, 0.9));
    this.#headY = size * (character.table[0]?.[1] ?? 1.7) + 0.1;
    for (const part of [this.#tag, this.#card]) part.center.set(0.5, 0);
    // At grown 1.4 the tag becomes about 1.52 times as large, so names gain more than the figures
    // do.
    this.#tag.scale.multiplyScalar(grown ** 1.25);
    this.#tag.visible = called !== '';
    this.#tagMap.paint((pen, width, height) => {
      pen.fillStyle = color;
      pen.strokeStyle = '#2c2118';
      pen.lineWidth = 10;
      pen.beginPath();
      pen.roundRect(8, 8, width - 16, height - 16, 54);
      pen.fill();
      pen.stroke();
      fittedText(pen, called.toUpperCase(), width / 2, height / 2 + 4, { px: 84, width: 442 });
    });
    this.#above.add(this.#tag, this.#card);
    this.#above.scale.setScalar(1 / size);
    this.add(this.#above);
    this.goHome(true);
  }

  /** Answers the seconds that it takes. */
  go(to: Vector3, then: () => void = () => {}): number {
    this.stop();
    // Sitting leaves the figure at SEAT_Y, and the distance returned below is meant along the
    // ground.
    this.position.y = 0;
    this.walk(to, { speed: SPEED }).call(() => {
      this.character.yawT = TO_PLAYERS;
      then();
    });
    return this.position.distanceTo(to) / SPEED + 0.25;
  }

  goHome(atOnce = false): number {
    if (this.where === 'chair') this.position.copy(BEFORE_CHAIR);
    this.where = 'line';
    this.act('idle');
    // Closer than 0.05 counts as being there already, which costs no time.
    if (!atOnce) return this.position.distanceTo(this.home) < 0.05 ? 0 : this.go(this.home);
    this.stand(this.home, TO_PLAYERS);
    return 0;
  }

  sitDown(atOnce = false): void {
    this.where = 'chair';
    const sit = () => {
      this.position.copy(CHAIR.at).setY(SEAT_Y);
      this.character.yawT = TO_PLAYERS + CHAIR.yaw;
      this.character.sitT = 1;
      this.character.fallT = 0.2;
      this.act('wave');
    };
    if (!atOnce) {
      this.go(BEFORE_CHAIR, sit);
      return;
    }
    this.stop();
    // Before settle, which is to work on the pose that sit has just asked for.
    sit();
    this.settle();
  }

  hop(): void {
    this.#hopS = HOP_S;
  }

  show(what: Card | null): void {
    this.holds = what;
    if (!what) return;
    // A new card starts at half size at most, so swapping one for another still shows as a pop.
    this.#cardSize = Math.min(0.5, this.#cardSize);
    // The hundredth per seat gives cards of the same kind a fixed order: seat 3 gets 21.03, or
    // 28.03 with a leak.
    this.#card.renderOrder = (isFizzler(what) ? 28 : 21) + 0.01 * this.seat;
    this.#cardMap.show(JSON.stringify(what), (pen) => paintCard(pen, what));
  }

  override update(dt: number, t: number): void {
    super.update(dt, t);
    const { ring, root, sit } = this.character;
    this.#hopS = Math.max(0, this.#hopS - dt);
    const hop = this.#hopS > 0 ? 0.32 * Math.sin((Math.PI * this.#hopS) / HOP_S) : 0;
    // Added to the height that super.update has left, so it has to come after that call.
    root.position.y += hop;
    const pulse = this.marked ? Math.sin(7 * t) : 0;
    ring.visible = sit < 0.5;
    ring.material.opacity = this.marked ? 0.8 + 0.2 * pulse : 0.55;
    ring.scale.setScalar(this.marked ? 1.65 + 0.12 * pulse : 1.35);
    // Divided by the figure's scale because the group lives inside it. A full sit takes 28% off
    // the height.
    this.#above.position.y = (this.#headY * (1 - 0.28 * sit)) / (SIZE * this.grown) + hop;
    this.#hang(dt);
  }

  #hang(dt: number): void {
    this.#cardSize = approach(this.#cardSize, this.holds ? 1 : 0, 11, dt);
    this.#card.visible = this.#cardSize > 0.04;
    if (!this.#card.visible) return;
    // Once holds is null this is undefined, and the card shrinks away at the default width without
    // being raised.
    const kind = this.holds?.kind;
    const wide = (kind === 'review' ? 2.3 : kind === 'out' ? 1.6 : 1.9) * (this.grown > 1.3 ? 1.15 : 1);
    // A Fizzler's, over all names.
    const high = this.high || isFizzler(this.holds);
    const raised = high && (kind === 'review' ? 1.34 : kind === 'role' ? 0.82 : 0);
    this.#card.scale.set(wide, (wide * CARD_PX.height) / CARD_PX.width, 1).multiplyScalar(this.#cardSize);
    this.#card.position.y = (this.called ? 0.5 : 0.08) + (raised || 0);
  }
}
