import { Vector3 } from 'three';
import type { RuneKey } from '../runes';

export const GOLD = '#ffc93c';
export const VIOLET = '#b48cff';
/** The gems of pale runes are deeper than their runes, or their signs would be lost on them. */
export const GEM_COLORS: Partial<Record<RuneKey, string>> = { sun: '#f0a400', moon: '#8f9cc8' };

export const PLINTH_Y = 0.42;
export const CHEST_WIDTH = 2.15;
/** Where the other chests wait. */
export const SHELF = { y: 1.555, z: -3 };
export const WIZARD = { x: -2.95, z: 1.1, yaw: -0.672, excitedYaw: -1.201, size: 1.26 };

const STONE_GAP = 1.24;

export const stoneAt = (pos: number): Vector3 => new Vector3(STONE_GAP * (pos - 1), 0, 2.15);
/** Where runes come to rest on a stone. */
export const faceAt = (pos: number): Vector3 => new Vector3(STONE_GAP * (pos - 1), 0.7, 2.1);
export const gemAt = (rune: number): Vector3 => new Vector3(1.1 * (rune - 2), 4.3 - 0.05 * (rune - 2) ** 2, -0.5);
export const answerAt = (gem: number): Vector3 => new Vector3(0.62 * (gem - 1), 2.5, 0.7);
export const SCROLL = { x: 3.62, y: 1.85, z: 0.9, yaw: -0.42 };
/** How far the wizard steps in. */
export const STEPS_IN = { wide: 0, narrow: 0.2, upright: 0.65 };
/** Over the chest's rim. */
export const LID = new Vector3(0, 1.62, 0.4);
