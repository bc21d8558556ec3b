/*
 * Gathers the skins by id and tells whether a value is such an id.
 */
import { christmas } from './christmas';
import { easter } from './easter';
import { halloween } from './halloween';
import type { Skin, SkinId } from './skin';
import { summer } from './summer';

export const SKINS: Record<SkinId, Skin> = { christmas, halloween, summer, easter };

/**
 * Inherited names such as "toString" don't count.
 */
export const isSkin = (id: unknown): id is SkinId => typeof id === 'string' && Object.hasOwn(SKINS, id);
