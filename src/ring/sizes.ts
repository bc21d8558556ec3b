// Millimetres, from the ring's middle.
export const RING_RADIUS = 366;

/** The name plate at the ring's top, which hides its lower half from behind: radii, depths and half its width. */
export const BADGE = { inner: 329, outer: 402, halfAngle: 0.27, back: 26, face: 40 };
