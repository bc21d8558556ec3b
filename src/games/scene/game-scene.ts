import {
  type Color,
  type ColorRepresentation,
  Fog,
  Mesh,
  NeutralToneMapping,
  type Object3D,
  Points,
  Scene,
  SkinnedMesh,
  Sprite,
  Texture,
  type Vector4,
  WebGLRenderer,
} from 'three';
import { prefersReducedMotion } from '../../common/device';
import { Timer } from '../../common/time';
import { type Assets, loadAssets } from './assets';
import { Bloom, type Shine } from './bloom';
import { type Lens, TargetCamera } from './camera';
import { approach } from './easing';
import { loadTypeface, Painting } from './painting';
import { Rest } from './rest';
import { RoomWatch, WHOLE } from './room';
import { SceneClock } from './timers';

/** A scene's callbacks to its page: for each name, the arguments it is called with. */
type Calls = Record<string, unknown[]>;

export type SceneOptions<C extends Calls> = {
  /** The game's asset folder, ending in "/". */
  base?: string;
  maxDpr?: number;
  /** The light look, for weak devices. */
  light?: boolean;
  /** No frame loop: the owner steps the scene with `advance`. */
  manual?: boolean;
} & Callbacks<C>;

type Callbacks<C extends Calls> = { [Name in keyof C]?: (...args: C[Name]) => void };

/** What the frame needs to know of a world before it is built. */
export interface Setting {
  /** Where its models and pictures lie, from the games' folder. */
  base?: string;
  models?: readonly string[];
  pictures?: readonly string[];
  exposure: number;
  /** The colour of the background and the fog. */
  haze: ColorRepresentation;
  fog: { near: number; far: number };
  lens: Lens;
  /** For devices that can keep up with it. */
  shine?: Shine;
}

/** Everything that exists before a scene's constructor runs. */
export interface Stage<C extends Calls> extends Assets {
  mount: HTMLElement;
  options: SceneOptions<C>;
  setting: Setting;
  renderer: WebGLRenderer;
}

/** What a game's `scene/pictures.ts` exports. Only the tool that takes the pictures loads it. */
export interface Pictures<S> {
  /** Names of further pictures, for the game's 2D view. */
  STILLS?: readonly string[];
  /**
   * Stages a still, or a picture for the menus: 'card', 'hero' or 'logo'. The game's name goes across the card's lower
   * third, and under the logo's cut-out. Answers what is cut out, or nothing where the whole view is the picture. What
   * isn't in the world yet joins it for the picture alone.
   */
  pose(scene: S, name: string): readonly Object3D[] | undefined;
}

declare global {
  interface Window {
    /** For the tests, and the tools that take pictures and timings. */
    plixGameScene?: Pick<
      GameScene<Calls>,
      | ('advance' | 'pause' | 'photograph' | 'update' | 'render' | 'settle')
      | ('renderer' | 'world' | 'camera' | 'room' | 'sights' | 'listStills')
    >;
  }
}

const MAX_STEP_S = 0.05;
/** After a longer break the page was hidden, and its scene goes on from where it stood. */
const LONGEST_FRAME_S = 1.5;
const MANUAL_STEP_S = 1 / 30;
/** Who takes longer for a frame does better without what shines. */
const SLOW_FRAME_S = 0.045;
const CUT_OUT_LAYER = 1;
const UNSIZED_PX = { width: 960, height: 540 };
/** A browser that gives a lost context back does so within moments. */
const CONTEXT_BACK_WITHIN_MS = 3000;

/**
 * Loads a world's assets, has `build` make the scene from them and starts it.
 * Rejects, leaving nothing behind, on a device that cannot draw it.
 */
export async function openScene<C extends Calls, S extends GameScene<C>>(
  mount: HTMLElement,
  options: SceneOptions<C>,
  setting: Setting,
  build: (stage: Stage<C>) => S,
): Promise<S> {
  const renderer = new WebGLRenderer({ antialias: !options.light, preserveDrawingBuffer: !!options.manual });
  let scene: S | undefined;
  try {
    const loading = loadAssets(options.base ?? setting.base ?? '', setting.models ?? [], setting.pictures ?? []);
    const [assets] = await Promise.all([loading, loadTypeface()]);
    scene = build({ mount, options, setting, renderer, ...assets });
    return await scene.init();
  } catch (error) {
    (scene ?? renderer).dispose();
    throw error;
  }
}

function release(object: Object3D): void {
  if (!(object instanceof Mesh || object instanceof Points || object instanceof Sprite)) return;
  object.geometry.dispose();
  for (const material of [object.material].flat()) {
    for (const value of Object.values(material)) if (value instanceof Texture) value.dispose();
    material.dispose();
  }
}

/**
 * Takes one object out of a world that goes on, with all that is its own: materials, skeletons and painted labels. The
 * shapes and pictures of a loaded model stay, for its other copies.
 */
export function discard(object: Object3D): void {
  object.removeFromParent();
  object.traverse((part) => {
    if (!(part instanceof Mesh || part instanceof Points || part instanceof Sprite)) return;
    if (part instanceof SkinnedMesh) part.skeleton.dispose();
    for (const material of [part.material].flat()) {
      for (const value of Object.values(material)) if (value instanceof Painting) value.dispose();
      material.dispose();
    }
  });
}

/**
 * The frame of every 3D world. A scene builds its world in its constructor and moves it in `animate`.
 * Its moments return their length in ms; its setters jump to a state without show.
 */
export abstract class GameScene<C extends Calls> {
  readonly world = new Scene();
  readonly camera: TargetCamera;
  readonly renderer: WebGLRenderer;
  /** Settles when the device has taken the drawing away for good, and the page must go on without the scene. */
  readonly lost: Promise<void>;
  protected readonly clock = new SceneClock();
  protected readonly haze: Color;
  protected bloom: Bloom | null = null;
  /** The picture's height on the page, for what must be large enough to read. */
  protected heightPx = UNSIZED_PX.height;
  readonly #stage: Stage<C>;
  readonly #sizeWatch = new ResizeObserver(() => this.#resize());
  readonly #roomWatch: RoomWatch;
  readonly #contextLimit = new Timer();
  readonly #rest = prefersReducedMotion() ? new Rest() : null;
  #frame = 0;
  #lastFrameMs: number | undefined;
  /** How long a frame takes by now. */
  #frameS = 0;
  /** How much faster than time it moves. */
  speed = 1;
  #dead = false;

  constructor(stage: Stage<C>) {
    const { renderer, setting, options } = stage;
    this.#stage = stage;
    this.renderer = renderer;
    renderer.toneMapping = NeutralToneMapping;
    renderer.toneMappingExposure = setting.exposure;
    renderer.shadowMap.enabled = !options.light;
    this.camera = new TargetCamera(setting.lens);
    this.world.fog = new Fog(setting.haze, setting.fog.near, setting.fog.far);
    this.world.background = this.haze = this.world.fog.color;
    this.#roomWatch = new RoomWatch(stage.mount);
    this.lost = new Promise((resolve) => {
      const canvas = renderer.domElement;
      canvas.addEventListener('webglcontextlost', () => {
        if (!this.#dead) this.#contextLimit.start(CONTEXT_BACK_WITHIN_MS, resolve);
      });
      canvas.addEventListener('webglcontextrestored', () => {
        this.#contextLimit.cancel();
        // It comes back empty, and a paused scene has no next frame.
        if (!this.#dead) this.render();
      });
    });
  }

  /** Moves the world on by `dt` seconds and aims the camera. Runs every frame, so it must not allocate. */
  protected abstract animate(dt: number): void;

  /** Something goes on that none of the page's calls has told the length of. It keeps a calm world from resting. */
  protected get busy(): boolean {
    return false;
  }

  /** Scene time in seconds. */
  get t(): number {
    return this.clock.t;
  }

  async init(): Promise<this> {
    const { mount, options, setting } = this.#stage;
    this.animate(0);
    this.camera.snap();
    if (setting.shine && !options.light)
      this.bloom = await Bloom.open(this.renderer, this.world, this.camera, setting.shine);
    // Also what is hidden for now, so that no moment stutters on its first showing.
    const compile = () => this.renderer.compileAsync(this.world, this.camera);
    await (this.bloom?.during(compile) ?? compile());
    this.renderer.domElement.style.cssText = 'display: block; width: 100%; height: 100%';
    mount.append(this.renderer.domElement);
    this.#resize();
    this.#sizeWatch.observe(mount);
    window.plixGameScene = this;
    if (options.manual) this.advance(MANUAL_STEP_S);
    else this.#frame = requestAnimationFrame(this.#onFrame);
    return this.#rest?.disturbedBy(this) ?? this;
  }

  later(seconds: number, fn: () => void): void {
    this.clock.later(seconds, fn);
  }

  update(dt: number): void {
    const moving = this.#rest ? dt * this.#rest.pace(dt, this.busy) : dt;
    this.clock.tick(moving);
    this.animate(moving);
    if (this.#rest) this.camera.shake = 0;
    this.#roomWatch.update();
    this.camera.follow(dt, this.#roomWatch.room);
  }

  render(): void {
    if (this.bloom) this.bloom.render();
    else this.renderer.render(this.world, this.camera);
  }

  advance(seconds: number): void {
    if (this.#dead) return;
    for (let done = 0; done < seconds - 1e-6; done += MANUAL_STEP_S) this.update(MANUAL_STEP_S);
    this.render();
  }

  /** Ends the frame loop; `advance` still steps the scene. */
  pause(): void {
    cancelAnimationFrame(this.#frame);
    this.#lastFrameMs = undefined;
  }

  resume(): void {
    this.pause();
    if (!this.#dead) this.#frame = requestAnimationFrame(this.#onFrame);
  }

  /**
   * What people look for in the picture at this moment, by name: who plays, what they aim at, where it happens. A test
   * sees that it isn't hidden. What is written, on `Painting`s and `NumberDiscs`, is a sight by itself.
   */
  get sights(): Readonly<Record<string, Object3D | undefined>> {
    return {};
  }

  /** What the page leaves free, as shares of the picture. */
  get room(): Vector4 {
    return this.#roomWatch.room;
  }

  /** Brings the camera at once to where it is bound for. */
  settle(): void {
    this.camera.snap(this.room);
    this.animate(0);
    this.camera.snap();
  }

  /** How its pictures are staged. Without it the game is photographed as it stands. */
  protected readonly pictures?: () => Promise<Pictures<this>>;

  async listStills(): Promise<readonly string[]> {
    return (await this.pictures?.())?.STILLS ?? [];
  }

  /** Draws a picture for the menus, or one of the stills, with no page around it. */
  async photograph(name: string): Promise<void> {
    const pictures = await this.pictures?.();
    this.#roomWatch.dispose();
    this.#roomWatch.room.copy(WHOLE);
    this.camera.snap(WHOLE);
    const subjects = pictures?.pose(this, name);
    const guests = subjects?.filter(({ parent }) => !parent) ?? [];
    this.world.add(...guests);
    if (subjects) this.#cutOut(subjects);
    else this.render();
    this.world.remove(...guests);
  }

  dispose(): void {
    if (this.#dead) return;
    this.#dead = true;
    delete window.plixGameScene;
    this.pause();
    this.#contextLimit.cancel();
    this.#sizeWatch.disconnect();
    this.#roomWatch.dispose();
    this.clock.clear();
    this.world.traverse(release);
    this.bloom?.dispose();
    this.renderer.dispose();
    this.renderer.forceContextLoss();
    this.renderer.domElement.remove();
  }

  /** Draws these objects alone, under the world's lights, on a clear ground. */
  #cutOut(subjects: readonly Object3D[]): void {
    const enter = (object: Object3D) => object.layers.enable(CUT_OUT_LAYER);
    const leave = (object: Object3D) => object.layers.disable(CUT_OUT_LAYER);
    for (const subject of subjects) subject.traverse(enter);
    this.world.getObjectsByProperty('isLight', true).forEach(enter);
    this.camera.layers.set(CUT_OUT_LAYER);
    this.world.background = null;
    this.renderer.setClearColor(0, 0);
    this.renderer.render(this.world, this.camera);
    this.camera.layers.set(0);
    this.world.background = this.haze;
    for (const subject of subjects) subject.traverse(leave);
  }

  protected cb<Name extends keyof C>(name: Name, ...args: C[Name]): void {
    const callbacks: Callbacks<C> = this.#stage.options;
    try {
      callbacks[name]?.(...args);
    } catch (error) {
      console.warn(`scene callback ${String(name)}`, error);
    }
  }

  readonly #onFrame = (nowMs: number): void => {
    if (this.#dead) return;
    // Asked for first, so that an error in this frame does not end the loop.
    this.#frame = requestAnimationFrame(this.#onFrame);
    const elapsedS = (nowMs - (this.#lastFrameMs ?? nowMs)) / 1000;
    this.#lastFrameMs = nowMs;
    if (this.bloom) this.#watchSpeed(elapsedS);
    // However slowly frames come, the scene keeps time with its page, in steps that no movement skips over.
    let leftS = elapsedS > LONGEST_FRAME_S ? MAX_STEP_S : Math.max(0, elapsedS) * this.speed;
    do this.update(Math.min(leftS, MAX_STEP_S));
    while ((leftS -= MAX_STEP_S) > 0);
    this.render();
  };

  #watchSpeed(elapsedS: number): void {
    if (elapsedS < LONGEST_FRAME_S) this.#frameS = approach(this.#frameS, elapsedS, 0.5, elapsedS);
    if (this.#frameS < SLOW_FRAME_S) return;
    const { bloom } = this;
    this.#frameS = 0;
    void this.renderer.compileAsync(this.world, this.camera).then(() => {
      bloom?.dispose();
      this.bloom = null;
    });
  }

  #resize(): void {
    const { mount, options } = this.#stage;
    const sized = mount.clientWidth > 0 && mount.clientHeight > 0;
    const { width, height } = sized ? { width: mount.clientWidth, height: mount.clientHeight } : UNSIZED_PX;
    this.renderer.setDrawingBufferSize(width, height, Math.min(options.maxDpr ?? 2, window.devicePixelRatio || 1));
    this.heightPx = height;
    this.camera.reshape(width / height);
    // Sizing wipes the canvas after this frame's drawing, which would show as a flash.
    this.render();
  }
}
