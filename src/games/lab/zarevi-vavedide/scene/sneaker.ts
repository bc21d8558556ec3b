/*
 * Moves the one figure who stands in for each player, and hangs his sack, name tag and gem count
 * on him. `go` asks `route` for a path round the cave, works out how long it may take and passes
 * both to the base class, while `update` eases the crouch, runs the base animation, and then
 * brings the sack and the tags after it. `play` recolours him for whoever throws, and `carry`
 * changes the sack and its tag together.
 */
import { Color, Group, type Sprite, type Vector3 } from 'three';
import { cutName } from '../../../../common/names';
import { range } from '../../../../common/numbers';
import { approach, lerp, wrapAngle } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { blobShadow, card, Painting } from '../../../scene/painting';
import { Actor } from '../../../scene/rig/actor';
import type { RigCharacter } from '../../../scene/rig/character';
import { pill } from './labels';
import { angleAt, HOME, SECTOR, spot, WALK_RADIUS } from './layout';
import { Sack } from './sack';

const SIZE = 1.55;
const NAME_LETTERS = 12;
const PALE = 0.45;
const TO_CAVE = Math.PI / 2;
/**
 * `speed` is in units per second and `mostS` caps the length of a walk, so tiptoeing further than
 * 6.27 units (3.3 * 1.9) goes faster than 3.3.
 */
const GAIT = { tiptoe: { speed: 3.3, mostS: 1.9, phasePerS: 13 }, run: { speed: 8.5, mostS: 1.3, phasePerS: 19 } };
const { abs, atan2, ceil, hypot, max, min, sin } = Math;

/**
 * Scratch for `play`, overwritten by each call, so nothing may keep a reference to it.
 */
const tone = new Color();
const hsl = { h: 0, s: 0, l: 0 };

/**
 * The points on the way to a place of the cave: straight across where it is near, else along the walkway round the
 * planks, the short way.
 */
export function route(from: Vector3, to: Vector3): Vector3[] {
  // Already there: an empty path, for which `go` answers 0 and starts no walk.
  if (hypot(to.x - from.x, to.z - from.z) < 0.05) return [];
  const [here, there] = [angleAt(from), angleAt(to)];
  const [radius, target] = [hypot(from.x, from.z), hypot(to.x, to.z)];
  const turn = wrapAngle(there - here);
  const within = (one: number) => one < WALK_RADIUS - 0.4;
  // Straight lines are kept for two cases: both ends well inside the walkway and at most 3.2
  // sectors apart, or both on or beyond it with less than 0.5 radians between them.
  const inside = within(radius) && within(target) && abs(turn) <= 3.2 * SECTOR;
  const outside = !within(radius) && !within(target) && abs(turn) < 0.5;
  if (inside || outside) return [to];
  // Steps of at most half a sector keep the straight legs close to the circle. A turn of 2.2
  // sectors makes 5 of them, and the last lies on the walkway at the angle of the goal.
  const steps = ceil(abs(turn) / (SECTOR / 2));
  // Goes out or in to the walkway at his own angle first, unless he is nearly on it or hardly has
  // to turn.
  const leaves = abs(radius - WALK_RADIUS) > 0.25 && abs(turn) > 0.3;
  return [
    ...(leaves ? [spot(WALK_RADIUS, here)] : []),
    ...range(1, steps).map((step) => spot(WALK_RADIUS, here + (turn * step) / steps)),
    to,
  ];
}

/** One treasure hunter, whom every player borrows in turn. */
export class Sneaker extends Actor {
  readonly sack: Sack;
  /**
   * What `character.b` eases to while he stands. While he moves, 0.17 takes its place.
   */
  crouch = 0;
  readonly #tint = new Tint('#fff', 0.14);
  readonly #nameMap = new Painting(384, 108);
  readonly #name = card(this.#nameMap, 0.56, true);
  readonly #countMap = new Painting(256, 122);
  readonly #count: Sprite = card(this.#countMap, 0.72, true);
  readonly #tags = new Group();
  #pop = 0;
  #beside = 0;
  #left = true;

  constructor(character: RigCharacter, light: boolean) {
    super(character, SIZE);
    const { mesh, ring, root } = character;
    this.#tint.applyTo(mesh);
    ring.position.y = 0.1;
    ring.scale.setScalar(1.15);
    ring.renderOrder = 6;
    ring.material.toneMapped = false;
    this.sack = new Sack(root);
    if (light) this.add(blobShadow(1.1, 1.1));
    this.#count.visible = false;
    this.#tags.add(this.#name, this.#count);
    this.#tags.scale.setScalar(1 / SIZE);
    this.add(this.#tags);
  }

  play(name: string, color: string): void {
    this.#tint.color.set(color);
    this.character.ring.material.color.set(color);
    // Dark ink goes on light colours: pure red has a lightness of 0.5, above PALE, so it gets the
    // dark one.
    const ink = tone.set(color).getHSL(hsl).l > PALE ? '#1a1030' : '#ffffff';
    const shown = cutName(name, NAME_LETTERS).toUpperCase();
    this.#nameMap.show(`${shown} ${color}`, (pen, width, height) => pill(pen, width, height, color, shown, ink));
  }

  /**
   * The text is read back from the sack after `hold` has rounded it, so tag and sack agree: 2.7
   * shows as 2. The tag pops on each call, even if the count stays the same.
   */
  carry(gems: number): void {
    this.sack.hold(gems);
    this.#pop = 1;
    const text = String(this.sack.gems);
    this.#countMap.show(text, (pen, width, height) => pill(pen, width, height, '#fff6d8', text, '#3a1c08', true));
  }

  showTags(shows: boolean): void {
    this.#tags.visible = shows;
  }

  /** Answers the seconds that it takes. */
  go(to: Vector3, gait: keyof typeof GAIT = 'tiptoe', mostS = GAIT[gait].mostS): number {
    const path = route(this.position, to);
    const { speed, phasePerS } = GAIT[gait];
    let length = 0;
    // The first point has none before it, so its leg is measured from where he stands now.
    for (const [at, point] of path.entries()) length += point.distanceTo(path[at - 1] ?? this.position);
    if (length < 0.05) return 0;
    // The same as the smaller of `length / speed` and `mostS`. Tiptoeing 3.3 units takes 1 second;
    // 9.9 units would take 3 but is done in 1.9.
    const seconds = length / max(speed, length / mostS);
    this.follow(path, { seconds, phasePerS });
    return seconds;
  }

  faceHeap(): this {
    return this.face(0, 0);
  }

  /**
   * Puts him back at once, with no walk. Both `crouch` and `character.b` are cleared, or he would
   * still be easing out of the old crouch, and the sack returns even if it was blown off.
   */
  goHome(): void {
    this.crouch = 0;
    this.act('idle').stand(HOME, TO_CAVE);
    this.character.b = 0;
    this.sack.pickUp();
  }

  override update(dt: number, t: number): void {
    const { character } = this;
    const { moving } = character;
    character.b = approach(character.b, moving ? 0.17 : this.crouch, 7, dt);
    super.update(dt, t);
    character.ring.material.opacity = 0.8 + 0.15 * sin(5 * t);
    // Comes after the base update, so the bob of the sack uses this frame's phase and not the last
    // one's.
    this.sack.update(dt, character.phase, character.moving);
    this.#hang(dt);
  }

  /** Beside him, where a tag over his head would hide the numbers behind; above in the end. */
  #hang(dt: number): void {
    const { x, z } = this.position;
    // Over the heap. Elsewhere it would hide numbers, and the HUD has it.
    if (abs(x) > 0.2) this.#left = x > 0;
    // Hidden for an empty sack, and from the walkway outwards.
    this.#count.visible = this.sack.gems > 0 && hypot(x, z) < WALK_RADIUS;
    this.#name.visible = this.character.party;
    this.#beside = lerp(this.#beside, this.character.party ? 0 : 1, min(1, 6 * dt));
    // A sprite's centre is the point of it that sits at its position, from 0 to 1 across. 1.28
    // lies past its right edge, so the tag hangs to the left on screen, -0.28 hangs it to the
    // right, and 0.5 puts it in the middle.
    const side = lerp(0.5, this.#left ? 1.28 : -0.28, this.#beside);
    this.#name.center.set(side, 0.5);
    // On top of the name, however steeply they are seen.
    this.#count.center.set(side, -0.45);
    this.#name.position.y = this.#count.position.y = lerp(3.3, 1.25, this.#beside);
    this.#pop = max(0, this.#pop - 4 * dt);
    const size = 0.75 * (1 + 0.35 * this.#pop);
    // Keeps the proportions of the 256 by 122 painting; a fresh pop makes it 35% larger, gone
    // after a quarter of a second.
    this.#count.scale.set((size * 256) / 122, size, 1);
  }
}

/** The yaw that looks at whoever throws. */
export const toPlayers = ({ x, z }: Vector3): number => atan2(-(14 - z), -x);
