/*
 * Builds an additive sprite from a white disc, so the material's colour alone gives the tint, and
 * each call makes a new material that its caller can fade or recolour on its own.
 */
import { AdditiveBlending, type ColorRepresentation, Sprite, SpriteMaterial } from 'three';
import { softDisc, tex } from '../../../scene/painting';

/** A soft light that faces the camera. */
export function glow(color: ColorRepresentation, size: number, opacity = 1): Sprite {
  const map = tex(64, 64, (pen) => softDisc(pen, 32, 32, 32, '255, 255, 255'));
  const light = { map, color, opacity, blending: AdditiveBlending, transparent: true, depthWrite: false };
  const sprite = new Sprite(new SpriteMaterial(light));
  sprite.scale.setScalar(size);
  return sprite;
}
