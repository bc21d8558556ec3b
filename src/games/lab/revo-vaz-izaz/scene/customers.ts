/*
 * Runs the line of customers at the counter and the order card that the front one holds. The cast
 * is fixed, while a second list keeps the present standing order, and moveUp() rotates that list
 * and queues the hops on each actor. Every update() moves the actors first, then hangs the card on
 * whoever is in front, and last puts that one's hands on its edges. The card therefore changes
 * hands by itself when the order changes.
 */
import { Group, Mesh, MeshLambertMaterial, type Object3D, PlaneGeometry, Vector3 } from 'three';
import { approach, happens, heading } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { blobShadow, Painting } from '../../../scene/painting';
import { Actor } from '../../../scene/rig/actor';
import { tryRigCharacter } from '../../../scene/rig/builder';
import { reach } from '../../../scene/rig/hands';
import { QUEUE } from './layout';
import type { OrderCard } from './moments';
import { drawCard } from './signs';

const CAST = [
  { model: 'mouse', dress: '#ff7fb4', size: 0.84 },
  { model: 'rabbit', dress: '#4fc79b', size: 0.94 },
  { model: 'mouse', dress: '#ffa53c', size: 0.78 },
];
const GLOW = 0.16;
/** Out of the picture on the right, and round to the end of the queue. */
const AWAY = new Vector3(4.9, 0, 1.5);
/**
 * Also the place for anyone beyond the queue's last spot.
 */
const BEHIND = new Vector3(5.2, 0, -2);
/**
 * In the proportions of the 512 x 360 painting: 1.02 * 360 / 512 = 0.717.
 */
const CARD = { width: 1.02, height: 0.717 };

/**
 * Scratch vector, overwritten by update() and by each grip, so nothing may hold on to it.
 */
const hand = new Vector3();

/** The one in front holds up the order. */
class Card extends Group {
  /** 0 lies back, 1 is up. */
  shown = 0;
  /**
   * Only the goal. update() eases the visible state towards it.
   */
  raised = false;
  readonly #flip = new Group();
  readonly #painting = new Painting(512, 360);

  constructor() {
    super();
    const paint = { map: this.#painting, emissive: '#ffffff', emissiveMap: this.#painting, emissiveIntensity: 0.4 };
    // Moved up by half its height, so that the card tips about its lower edge.
    const sheet = new PlaneGeometry(CARD.width, CARD.height).translate(0, CARD.height / 2, 0);
    const face = new Mesh(sheet, new MeshLambertMaterial({ ...paint, transparent: true, alphaTest: 0.4 }));
    face.castShadow = true;
    this.add(this.#flip.add(face));
  }

  paint(order: OrderCard | null, header: string, color: string): void {
    // The key has to contain everything that drawCard reads, so that equal keys stand for equal
    // pictures.
    this.#painting.show(JSON.stringify([order, header, color]), (pen) => drawCard(pen, order, header, color));
  }

  update(dt: number): void {
    this.shown = approach(this.shown, this.raised ? 1 : 0, 7, dt);
    this.visible = this.shown > 0.03;
    // At 0 the card lies about 86 degrees back and at 0.4 of its size; at 1 it is upright and full
    // size.
    this.#flip.rotation.x = -1.5 * (1 - this.shown);
    this.#flip.scale.setScalar(0.4 + 0.6 * this.shown);
  }
}

/** Two mice and a rabbit, who take turns at the counter. */
export class Queue extends Group {
  readonly card = new Card();
  /** In the order that they stand in. */
  #line: Actor[] = [];
  readonly #all: Actor[] = [];
  #excited = false;

  constructor(models: ReadonlyMap<string, Object3D>, light: boolean) {
    super();
    for (const [index, { model, dress, size }] of CAST.entries()) {
      const character = tryRigCharacter(models.get(model), index);
      // A character that cannot be rigged is left out, so the line may be shorter than the cast,
      // or empty.
      if (!character) continue;
      new Tint(dress, GLOW).applyTo(character.mesh);
      character.ring.visible = false;
      const customer = new Actor(character, size);
      if (light) customer.add(blobShadow(0.8, 0.6));
      this.#all.push(customer);
    }
    this.add(...this.#all, this.card);
    this.reset();
  }

  /** Where the one in front stands, in the world. */
  get head(): Vector3 {
    // A new vector, which the caller may keep. With nobody in line it is the first place. Only
    // this group's own offset is added, not a turn or a scale.
    return new Vector3().copy(this.#line[0]?.position ?? QUEUE[0]).add(this.position);
  }

  /** At their places at once. */
  reset(): void {
    this.#line = [...this.#all];
    this.settle();
    this.excited = false;
  }

  /** Nobody is on the way any more. */
  settle(): void {
    // Keeps the present order and changes only where they stand.
    for (const [place, customer] of this.#line.entries()) customer.stand(QUEUE[place] ?? BEHIND, heading(-0.35, 1));
  }

  set excited(excited: boolean) {
    this.#excited = excited;
    for (const customer of this.#all) customer.act(excited ? 'clap' : 'idle');
  }

  cheer(seconds: number, frontSeconds = seconds): void {
    for (const customer of this.#line) customer.character.cheerT = customer === this.#line[0] ? frontSeconds : seconds;
  }

  sigh(): void {
    for (const customer of this.#line) customer.act('slump', 1.2);
  }

  /** The one who has been served skips off, and comes back to the end of the line. */
  moveUp(): void {
    const [served, ...others] = this.#line;
    // After quick serves nobody would be left at the counter.
    if (!served || this.#line.some(({ busy }) => busy)) return;
    // The order changes at once and the hops follow, so the next customer already counts as the
    // front one while still on the way.
    this.#line = [...others, served];
    const facing = heading(-0.35, 1);
    for (const [place, customer] of others.entries()) {
      // Each starts 0.15 later than the one before, so the line closes up like a wave.
      this.#skip(customer.stop().wait(0.35 + 0.15 * place), customer.position, QUEUE[place] ?? BEHIND, 3);
      customer.call(() => void (customer.character.yawT = facing));
    }
    this.#skip(served.stop(), served.position, AWAY, 3);
    served.call(() => served.position.copy(BEHIND)).wait(0.1);
    // Starts from the constant, not from the customer's position: the targets are worked out now,
    // before the queued jump behind the scene has happened.
    this.#skip(served, BEHIND, QUEUE[others.length] ?? BEHIND, 4);
    served.call(() => void (served.character.yawT = facing));
  }

  update(t: number, dt: number): void {
    for (const customer of this.#line) {
      if (this.#excited && customer.character.cheerT <= 0 && happens(0.3, dt)) customer.character.cheerT = 1.2;
      customer.update(dt, t);
    }
    const { card } = this;
    const [front] = this.#line;
    card.update(dt);
    if (!front) return;
    // Must come before the grips, which measure from the card's position.
    card.position.copy(front.position).add(hand.set(-0.06, 0.42, 0.44));
    card.rotation.y = -0.12;
    // The hands are left to the actor while the card is low, or while a cheer or a queued move is
    // using the body.
    if (card.shown < 0.5 || front.character.cheerT > 0 || front.busy) return;
    this.#grip(front, 0);
    this.#grip(front, 1);
  }

  /** Holds the card's edge. */
  #grip({ character }: Actor, side: 0 | 1): void {
    // Side 0 takes the edge at x = 0.51 and side 1 the one at -0.51, each 0.3 above the card's
    // foot.
    hand.set((0.5 - side) * CARD.width, 0.3, 0.02).add(this.card.position);
    reach(character, side, hand.add(this.position));
  }

  /**
   * Splits the way into equal hops, with the last one exactly on the goal. The targets are fixed
   * when this is called, though the hops are played later.
   */
  #skip(customer: Actor, from: Vector3, to: Vector3, hops: number): void {
    customer.call(() => customer.face(to.x, to.z));
    for (let hop = 1; hop <= hops; hop++) {
      const target = new Vector3().lerpVectors(from, to, hop / hops);
      customer.leap(target, { seconds: 0.28, height: 0.24, soft: true });
    }
  }
}
