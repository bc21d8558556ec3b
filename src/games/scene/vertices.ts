// The vertex halves of shaders that differ only in what they paint.

/** `vAt` is the place on the body itself, as a sky's colours or a sea's waves need it. */
export const BODY_VERTEX = `
varying vec3 vAt;
void main() {
  vAt = position;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
}`;

/** A plane of 1 by 1 fills the picture, whatever the camera; `vAt` runs over it from 0 to 1. */
export const PICTURE_VERTEX = `
varying vec2 vAt;
void main() {
  vAt = uv;
  gl_Position = vec4(2.0 * position.xy, 0.0, 1.0);
}`;
