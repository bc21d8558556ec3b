/** Hands on where a surface lies and faces. */
export const SURFACE_VERTEX = `
varying vec3 vNormal, vPlace;
void main() {
  vNormal = normalize(mat3(modelMatrix) * normal);
  vec4 place = modelMatrix * vec4(position, 1.0);
  vPlace = place.xyz;
  gl_Position = projectionMatrix * viewMatrix * place;
}`;

/** What a glossy thing mirrors: a bright window at the upper left, a lamp's soft box on the right, and the room. */
export const MIRRORED = `
float pane(vec2 at, vec2 centre, vec2 half_, float soft) {
  vec2 edge = smoothstep(half_ + soft, half_ - soft, abs(at - centre));
  return edge.x * edge.y;
}
vec3 mirrored(vec3 way) {
  vec2 at = way.xy / (1.001 + way.z);
  vec3 room = mix(vec3(0.1, 0.03, 0.2), vec3(0.62, 0.5, 0.8), smoothstep(-0.7, 0.9, way.y));
  room += vec3(0.5, 0.1, 0.3) * smoothstep(0.2, 1.0, -way.x) + vec3(0.05, 0.4, 0.22) * smoothstep(0.2, 1.0, way.x);
  float window = pane(at, vec2(-0.52, 0.62), vec2(0.24, 0.27), 0.035);
  window *= 1.0 - 0.8 * pane(at, vec2(-0.52, 0.62), vec2(0.018, 0.4), 0.012);
  window *= 1.0 - 0.8 * pane(at, vec2(-0.52, 0.62), vec2(0.4, 0.018), 0.012);
  float box = pane(at, vec2(0.95, -0.1), vec2(0.1, 0.62), 0.07);
  float ceiling = pane(at, vec2(-0.1, 0.26), vec2(0.34, 0.07), 0.1);
  return room + vec3(1.7, 1.65, 1.8) * ceiling + vec3(9.0, 8.8, 8.4) * window + vec3(2.2, 2.3, 2.6) * box;
}
float sheen(vec3 normal, vec3 eye) {
  return 0.05 + 0.95 * pow(1.0 - clamp(dot(normal, eye), 0.0, 1.0), 5.0);
}`;
