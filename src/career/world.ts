// Every career's players, made by tools/career. Saved careers hold their ids: never renumber them.
import type { CareerWorld } from './state';
import world from './world.json';

export const WORLD = world as CareerWorld;
