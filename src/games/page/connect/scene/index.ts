/*
 * Runs the 3D board: it turns each game state into counters, number labels, a hovering counter and
 * a win line, and a press on the page into a column. States come in through show, with knockOut
 * called before the one that lacks a popped counter, and animate moves the parts on. The counters
 * report back through callbacks, which pop labels, shake the camera, throw sparks and pass bounces
 * on to the page. One particle pool serves both the knocks and the win line.
 */
import { Mesh, Vector3 } from 'three';
import { prefersReducedMotion } from '../../../../common/device';
import { WEAK } from '../../../scene/device';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../../scene/game-scene';
import { ParticlePool } from '../../../scene/particles';
import { EVERY_COLUMN, hasRoom } from '../grid';
import { SIDES } from '../look';
import type { State } from '../state';
import { Counters } from './counters';
import { discGeometry, discMaterial } from './disc';
import { board, room } from './furniture';
import { Label } from './label';
import { cellX, cellY, FRONT_Z, LABEL_Y, TOP_Y } from './layout';
import { SPARK, WinLine } from './win-line';

type Calls = { onBounce: [bounce: number] };

const SETTING: Setting = {
  exposure: 1,
  haze: '#05070f',
  fog: { near: 30, far: 90 },
  // Sees the board from its feet to the hovering counter.
  lens: { fov: 32, near: 1, far: 60, rate: 20, minAspect: 0.9 },
};
const EYE = { y: 4, z: 16.6, looksAtY: 3.55 };
const MAX_DPR = 1.5;
const SPARK_POOL = 1600;
const POP_SPARKS = 40;
const SHAKE = { landing: 0.07, pop: 0.25 };
/** How far a press may lie above a label's centre, and below the bottom cell's. */
const PRESS_REACH = { above: 0.55, below: 0.5 };

export class BoardScene extends GameScene<Calls> {
  readonly #sparks = new ParticlePool(SPARK_POOL);
  readonly #winLine = new WinLine(this.#sparks);
  readonly #labels = EVERY_COLUMN.map((column) => new Label(column));
  readonly #hoverShapes = [discGeometry(0), discGeometry(1)] as const;
  readonly #hover = new Mesh(this.#hoverShapes[0], discMaterial());
  readonly #counters = new Counters({
    dropped: (column) => this.#labels[column]?.pop(),
    // Bounce 0 is the landing and alone shakes the camera; later bounces are just passed on.
    bounced: (bounce) => {
      if (!bounce) this.camera.jolt(SHAKE.landing);
      this.cb('onBounce', bounce);
    },
    knocked: (at, seat) => {
      const { colour, light } = SIDES[seat];
      // Cloned because setZ changes the vector in place. At the front face the board does not
      // cover the sparks.
      this.#sparks.emit(at.clone().setZ(FRONT_Z), POP_SPARKS, { ...SPARK, color: colour, color2: light, upSpeed: 1.5 });
      this.camera.jolt(SHAKE.pop);
    },
  });
  readonly #still = prefersReducedMotion();
  /**
   * Set by knockOut and used up by the next show.
   */
  #knockedColumn: number | null = null;

  constructor(stage: Stage<Calls>) {
    super(stage);
    Object.assign(this.#hover.material, { transparent: true, opacity: 0.75 });
    this.world.add(room(), board(), this.#counters, this.#hover, this.#winLine, this.#sparks, ...this.#labels);
  }

  override get sights() {
    return { counter: this.#hover.visible ? this.#hover : undefined };
  }

  /** The counter that the next state lacks in this column flies out, where any other would just vanish. */
  knockOut(column: number): void {
    this.#knockedColumn = column;
  }

  show({ phase, grid, nums, turn, winLine }: State): void {
    this.#counters.match(grid, winLine, this.#knockedColumn);
    // Cleared at once, so that a later state does not knock out a counter in the same column.
    this.#knockedColumn = null;
    this.#winLine.show(winLine, SIDES[turn]);
    this.#hover.visible = phase === 'play' && !winLine;
    this.#hover.geometry = this.#hoverShapes[turn];
    for (const [column, number] of nums.entries()) {
      this.#labels[column]?.show({ number, ring: SIDES[turn].colour }, !!winLine || !hasRoom(grid, column));
    }
  }

  /** The column under a point of the page, whose label then pops. */
  press(x: number, y: number): number | undefined {
    // Each column becomes an upright strip on the page, from above its label to below its bottom
    // cell. The camera sways, so both ends are projected anew for each press and their x averaged.
    const columns = EVERY_COLUMN.map((column) => {
      const top = this.#onPage(cellX(column), LABEL_Y + PRESS_REACH.above);
      const bottom = this.#onPage(cellX(column), cellY(0) - PRESS_REACH.below);
      return { column, away: Math.abs((top.x + bottom.x) / 2 - x), alongside: y >= top.y && y <= bottom.y };
    });
    // Half the distance between two columns, so a press well to the side of the outer ones finds
    // no column.
    const halfWidth = (this.#onPage(cellX(1), LABEL_Y).x - this.#onPage(cellX(0), LABEL_Y).x) / 2;
    const [nearest] = columns.sort((a, b) => a.away - b.away);
    if (!nearest?.alongside || nearest.away > halfWidth) return undefined;
    this.#labels[nearest.column]?.pop();
    return nearest.column;
  }

  protected animate(dt: number): void {
    // With reduced motion the sway rests at its middle, where the sines are 0. The steps below
    // still get dt, so labels turn and sparks fly.
    const t = this.#still ? 0 : this.t;
    this.camera.from(0.9 * Math.sin(0.18 * t), EYE.y + 0.15 * Math.sin(0.13 * t), EYE.z).towards(0, EYE.looksAtY, 0);
    this.#hover.position.set(3 * Math.sin(0.9 * t), TOP_Y + 1.35 + 0.06 * Math.sin(3 * t), 0);
    this.#hover.rotation.y = 0.4 * Math.sin(1.7 * t);
    // The counters go before the win line, which needs their fresh lineStands, and the sparks go
    // last, after the steps that may emit them.
    this.#counters.step(dt, t);
    for (const label of this.#labels) label.step(dt, t);
    this.#winLine.step(dt, this.#counters.lineStands);
    this.#sparks.step(dt);
  }

  #onPage(x: number, y: number): { x: number; y: number } {
    const { left, top, width, height } = this.renderer.domElement.getBoundingClientRect();
    const seen = new Vector3(x, y, FRONT_Z).project(this.camera);
    // Projected points run from -1 to 1 with y upwards, while the page counts down from the top: a
    // y of 1 lands on the canvas's top edge.
    return { x: left + ((1 + seen.x) / 2) * width, y: top + ((1 - seen.y) / 2) * height };
  }
}

/**
 * The caller's options are spread last, so they override the light and density given here.
 */
export const createConnectFour = (mount: HTMLElement, options: SceneOptions<Calls>) =>
  openScene<Calls, BoardScene>(
    mount,
    { light: WEAK, maxDpr: MAX_DPR, ...options },
    SETTING,
    (stage) => new BoardScene(stage),
  );
