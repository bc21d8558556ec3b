import { CareerEngine } from '../engine/engine';
import * as words from '../words';
import { WORLD } from '../world';

/** The career's engine with its people and words. */
export const engine = new CareerEngine({ world: WORLD, words });
