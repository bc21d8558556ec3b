/*
 * Maps names to builders of single three.js objects, the ones that the 2D view is drawn with. A
 * builder takes the map of models and answers an object, or undefined when its model isn't in
 * there. The plants need no model, and a hedgehog is put in its lobby mood before it is handed
 * over.
 */
import type { Object3D } from 'three';
import { range } from '../../../../common/numbers';
import { trees } from '../../../scene/countryside/plants';
import { seededRandom } from '../../../scene/easing';
import { fit } from '../../../scene/shapes';
import { playerColor } from '../../kit/players';
import { Hog } from './hedgehog';
import { GREENS } from './scenery';
import { LENGTH, TRAIN_LENGTH } from './traffic';

type Subject = (models: ReadonlyMap<string, Object3D>) => Object3D | undefined;

const model =
  (name: string, length: number): Subject =>
  (models) => {
    const found = models.get(name);
    return found && fit(found, length);
  };

/**
 * The generator is made anew with the same seed on each call, so a plant doesn't depend on what
 * was built before it.
 */
const plant =
  (kind: 'round' | 'bush'): Subject =>
  () =>
    trees(kind, [{ x: 0, z: 0 }], GREENS, seededRandom(3));

/** Each seat's, in the colour that the lab gives it. */
const hog =
  (seat: number): Subject =>
  (models) => {
    const found = models.get('hedgehog');
    if (!found) return undefined;
    const made = new Hog(found, seat, playerColor(seat), '', false);
    // Mood and busy come before the single update, which would otherwise run without them.
    made.mood = 'lobby';
    made.busy = true;
    made.update(0, 1);
    return made;
  };

/** What the 2D view is drawn with. */
export const SUBJECTS: Readonly<Record<string, Subject>> = {
  milkfloat: model('milkfloat', LENGTH.milkfloat),
  bus: model('bus', LENGTH.bus),
  tractor: model('tractor', LENGTH.tractor),
  log: model('riverlog', 1.96),
  train: model('toytrain', TRAIN_LENGTH),
  tree: plant('round'),
  bush: plant('bush'),
  ...Object.fromEntries(range(0, 5).map((seat) => [`hog-${seat}`, hog(seat)])),
};
