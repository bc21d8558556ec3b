/*
 * Puts the people of the match on the field, poses them between balls and keeps a bat in each
 * batter's hands. The two batters hold fixed slots, and one index says which of them is on strike,
 * so a change of ends moves nobody until takePlaces runs. That method clears everybody first and
 * then sets the poses, some of which riseBehind and appeal change later. holdBats reads the
 * skeletons as they stand, so it belongs after whatever moves the bones.
 */
import { Group, Matrix4, Mesh, type Object3D, Vector3 } from 'three';
import { heading } from '../../../scene/easing';
import { fit } from '../../../scene/shapes';
import { GUARD } from '../film';
import { Cricketer } from './cricketer';

/** Where the striker stands, and where the bowler's run begins. */
export const CREASE = { x: -0.62, z: -1.15 };
export const MARK = { x: 0.75, z: -25.5 };
const FIELDERS = [
  [9, -6],
  [-11, -10],
  [8, -22],
] as const;
const BAT = { length: 0.95, overGrip: 0.22 };
const SQUAT = 1.15;

/** Everybody on the field. */
export class Players extends Group {
  readonly batters: readonly [Cricketer, Cricketer];
  readonly bowler: Cricketer;
  readonly field: readonly [Cricketer, Cricketer, Cricketer];
  readonly keeper: Cricketer;
  readonly umpire: Cricketer;
  readonly all: readonly Cricketer[];
  readonly #bats: readonly [Object3D, Object3D];
  /** Which of the batters is at the striker's end. */
  #striker: 0 | 1 = 0;

  constructor(models: ReadonlyMap<string, Object3D>) {
    super();
    const person = (name: string, height: number) => {
      const model = models.get(name);
      if (!model) throw new Error(`${name} missing`);
      return new Cricketer(model, height);
    };
    this.batters = [person('batter', 0), person('batter', 5)];
    this.bowler = person('bowler', 2);
    this.field = [person('bowler', 1), person('bowler', 3), person('bowler', 5)];
    this.keeper = person('keeper', 3);
    this.umpire = person('umpire', 5);
    this.all = [...this.batters, this.bowler, ...this.field, this.keeper, this.umpire];
    this.#bats = [newBat(models.get('bat')), newBat(models.get('bat'))];
    this.add(...this.all.map(({ character }) => character.root), ...this.#bats);
  }

  get striker(): Cricketer {
    return this.batters[this.#striker];
  }

  get runner(): Cricketer {
    return this.batters[this.#striker ? 0 : 1];
  }

  swapEnds(): void {
    this.#striker = this.#striker ? 0 : 1;
  }

  /** A side comes in to bat, against the other. */
  dress(batting: string, fielding: string): void {
    this.#striker = 0;
    for (const batter of this.batters) batter.wear(batting);
    for (const one of [this.bowler, ...this.field, this.keeper]) one.wear(fielding);
    this.umpire.wear('#ffffff');
  }

  /** Ends all that anybody does, and shows everybody. */
  rest(): void {
    for (const one of this.all) one.clear().character.root.visible = true;
  }

  /** Sends everybody to their places for the next ball. */
  takePlaces(): void {
    // Comes first, since it ends what people do, and the poses below must outlast it.
    this.rest();
    const striker = this.striker.go(CREASE.x, CREASE.z, 0);
    striker.character.golf = GUARD;
    striker.character.fwd = 0.2;
    striker.character.b = 0.1;
    striker.crouchT = 0.3;
    // The step (-1.5, 15.4) from (1.5, -15.4) leads to the origin, so the runner looks there, as
    // the bowler and the umpire do from their own places.
    this.runner.go(1.5, -15.4, heading(-1.5, 15.4)).character.golf = 0.35;
    this.bowler.go(MARK.x, MARK.z, heading(-MARK.x, -MARK.z));
    const keeper = this.keeper.go(0.1, 2.9, heading(0.65, -28));
    keeper.crouchT = SQUAT;
    keeper.character.act = 'keep';
    keeper.character.fwd = 0.5;
    this.umpire.go(-0.2, -18.2, heading(0.2, 18.2));
    // Fielders look at (0, -1): from (9, -6) that is the step (-9, 5).
    for (const [index, [x, z]] of FIELDERS.entries()) this.field[index]?.go(x, z, heading(-x, -1 - z));
  }

  snap(): void {
    for (const one of this.all) one.snap();
  }

  /** The keeper comes up with the ball, by this share of the way. */
  riseBehind(share: number): void {
    // A share of 0 keeps the full squat, and 1 leaves 1.15 - 0.4 = 0.75.
    this.keeper.crouchT = SQUAT - 0.4 * share;
  }

  appeal(): void {
    this.keeper.crouchT = 0;
    this.keeper.character.fwd = 0;
    this.keeper.character.cheerT = 3;
    this.bowler.character.party = true;
    this.umpire.character.act = 'out';
  }

  /** Both hands are on the handle, so the bat goes on from the shoulders through them. */
  holdBats(): void {
    for (let index = 0; index < this.#bats.length; index++) {
      const [bat, character] = [this.#bats[index], this.batters[index]?.character];
      if (!bat || !character) continue;
      // Compared with null because a golf of 0 still counts as holding the bat.
      bat.visible = character.golf != null && character.root.visible;
      if (!bat.visible) continue;
      // Without this the hands could be read where an earlier frame left them.
      character.root.updateWorldMatrix(true, true);
      const left = character.bones.get('LeftHand');
      const right = character.bones.get('RightHand');
      const spine = character.bones.get('Spine');
      if (!left || !right || !spine) continue;
      // The middle of the hands is a world position stored as a local one, which agrees only while
      // this group and its parents stay unmoved, unturned and unscaled.
      bat.position
        .setFromMatrixPosition(left.matrixWorld)
        .add(hand.setFromMatrixPosition(right.matrixWorld))
        .multiplyScalar(0.5);
      const up = chest.setFromMatrixPosition(spine.matrixWorld).sub(bat.position).normalize();
      // Its face looks where the batter's left side does: at the bowler.
      const face = hand.setFromMatrixColumn(character.root.matrixWorld, 0);
      // Taking out the part along up squares the face to the bat, as makeBasis needs perpendicular
      // unit axes to give a pure rotation.
      face.addScaledVector(up, -face.dot(up)).normalize();
      bat.quaternion.setFromRotationMatrix(axes.makeBasis(edge.crossVectors(up, face), up, face));
    }
  }
}

const hand = new Vector3();
const chest = new Vector3();
const edge = new Vector3();
const axes = new Matrix4();

function newBat(model: Object3D | undefined): Object3D {
  const holder = new Mesh();
  // With no model the empty mesh still goes back: it draws nothing, and bats stay paired with
  // batters by index.
  if (!model) return holder;
  const bat = fit(model, BAT.length, { along: 'y' });
  bat.position.y = BAT.overGrip - BAT.length;
  return holder.add(bat);
}
