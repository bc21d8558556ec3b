/*
 * Turns the raster of paint, one owner code to a pixel, into a smooth texture on the graphics
 * card. The raster is uploaded, blurred across into one target, then blurred down into a second,
 * whose texture is handed out. Each pass blurs narrowly and widely at once, in separate channels.
 * Paint at rest is drawn only once, while moving paint is drawn at each call.
 */
import {
  DataTexture,
  HalfFloatType,
  LinearFilter,
  Mesh,
  NearestFilter,
  OrthographicCamera,
  PlaneGeometry,
  RedFormat,
  ShaderMaterial,
  type Texture,
  UnsignedByteType,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { PICTURE_VERTEX } from '../../../scene/vertices';
import { type Paint, SIZE } from '../paint';

const FILM_PX = SIZE / 2;

// The raster's rows run down from the top, and so does the film.
const ACROSS = `
uniform sampler2D pixels;
varying vec2 vAt;
vec2 seats(float x) {
  float owner = floor(texture2D(pixels, vec2(x, vAt.y)).r * 255.0 + 0.5);
  return vec2(owner == 1.0, owner == 2.0);
}
void main() {
  vec4 sum = vec4(0.0);
  vec2 weight = vec2(0.0);
  for (float k = -12.0; k <= 12.0; k++) {
    vec2 share = exp(-k * k / vec2(5.0, 90.0));
    vec2 here = seats(vAt.x + k * 1.5 / ${SIZE}.0);
    sum += vec4(here * share.x, here * share.y);
    weight += share;
  }
  gl_FragColor = sum / weight.xxyy;
}`;

/**
 * Samples here lie one film row apart, which is two raster rows, against 1.5 raster pixels in the
 * pass across. The divisors allow for that: 2.8 × 2² = 11.2 matches 5 × 1.5² = 11.25, and 50 × 2²
 * = 200 is close to 90 × 1.5² = 202.5, so the blur is round. Change them together.
 */
const DOWN = `
uniform sampler2D rows;
varying vec2 vAt;
void main() {
  vec4 sum = vec4(0.0);
  vec2 weight = vec2(0.0);
  for (float k = -9.0; k <= 9.0; k++) {
    vec2 share = exp(-k * k / vec2(2.8, 50.0));
    vec4 here = texture2D(rows, vec2(vAt.x, vAt.y + k / ${FILM_PX}.0));
    sum += here * share.xxyy;
    weight += share;
  }
  gl_FragColor = sum / weight.xxyy;
}`;

/**
 * Half floats keep finer steps than bytes, which matters because the board's shader takes small
 * differences between neighbouring points as slopes.
 */
const target = () =>
  new WebGLRenderTarget(FILM_PX, FILM_PX, { type: HalfFloatType, depthBuffer: false, generateMipmaps: false });

/**
 * The paint as the graphics card has it. Red and green are how much of each seat's paint lies at a point, smooth to the
 * pixel; blue and alpha are the same from further around, which is how thick it stands there.
 */
export class Film {
  readonly #pixels = new DataTexture(null, SIZE, SIZE, RedFormat, UnsignedByteType);
  readonly #rows = target();
  readonly #film = target();
  readonly #square = new PlaneGeometry();
  /**
   * Fields are set up in the order written, so the square, the raster and the targets must stand
   * above the passes that use them.
   */
  readonly #across = this.#pass(ACROSS, { pixels: this.#pixels });
  readonly #down = this.#pass(DOWN, { rows: this.#rows.texture });
  readonly #camera = new OrthographicCamera();
  /**
   * The paint last drawn at rest, or null if the next call has to draw in any case.
   */
  #drawn: Paint | null = null;

  constructor() {
    // Owner codes must not be blended: halfway between 0 and 2 would read as 1, a thin line of the
    // other seat's paint.
    this.#pixels.minFilter = this.#pixels.magFilter = NearestFilter;
    this.#film.texture.minFilter = this.#film.texture.magFilter = LinearFilter;
  }

  get texture(): Texture {
    return this.#film.texture;
  }

  /** Draws the paint anew if it has changed. */
  follow(paint: Paint, renderer: WebGLRenderer): void {
    if (this.#drawn === paint) return;
    // Moving paint is not remembered, so it is drawn again next time, and once more after it has
    // come to rest.
    this.#drawn = paint.moving ? null : paint;
    this.#pixels.image.data = paint.pixels;
    this.#pixels.needsUpdate = true;
    const before = renderer.getRenderTarget();
    for (const [pass, to] of [
      [this.#across, this.#rows],
      [this.#down, this.#film],
    ] as const) {
      renderer.setRenderTarget(to);
      renderer.render(pass, this.#camera);
    }
    // The caller's own target is put back, or whatever it draws next would land in the film.
    renderer.setRenderTarget(before);
  }

  dispose(): void {
    // Three.js does not free textures, targets, geometries and materials by itself, so each one
    // made here is released here.
    for (const part of [this.#pixels, this.#rows, this.#film, this.#square]) part.dispose();
    for (const pass of [this.#across, this.#down]) pass.material.dispose();
  }

  #pass(fragmentShader: string, textures: Record<string, Texture>): Mesh<PlaneGeometry, ShaderMaterial> {
    const uniforms = Object.fromEntries(Object.entries(textures).map(([name, value]) => [name, { value }]));
    const paint = new ShaderMaterial({ vertexShader: PICTURE_VERTEX, fragmentShader, uniforms, depthTest: false });
    const pass = new Mesh(this.#square, paint);
    pass.frustumCulled = false;
    return pass;
  }
}
