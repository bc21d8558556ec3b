/*
 * Runs a fixed pool of cake trays that slide, hop, bounce and tumble around the box, each a board
 * with buns and a number plate. A tray is taken from the pool and relabelled, then animated by
 * tweens on the scene clock that carry its uuid as tag. A tray that finds room joins the ordered
 * stack, and the trays already there shift to the new spacing. One that finds none hits the stack,
 * tumbles back and slides off into the pool again. Callbacks tell the owner about landings,
 * bounces, pops and shakes as the motion reaches them.
 */
import { Color, Group, type Mesh, type MeshBasicMaterial, type Object3D, type PlaneGeometry, Vector3 } from 'three';
import { clamp, range } from '../../../../common/numbers';
import { easeOutBack, easeOutCubic, happens, lerp, sineBump, smoothStep } from '../../../scene/easing';
import { Painting, plate } from '../../../scene/painting';
import { Copies, fit } from '../../../scene/shapes';
import type { SceneClock } from '../../../scene/timers';
import { bunRows } from '../view';
import type { Effects } from './effects';
import { BAKER_AT, BOX_AT } from './layout';
import { drawLabel } from './signs';

const POOL = 12;
const TRAY_WIDTH = 1.06;
const LABEL_HEIGHT = 0.17;
const BUN_WIDTH = 0.236;
const MOST_BUNS = 20;
/** Where trays come from and go to, in the box's frame. */
const OFF = new Vector3(-4.1, 0, 0.32);
const PERFECT_GLOW_S = 3.2;
const GLOWING = new Color('#fff0a0');
const PLAIN = new Color('#ffffff');

/**
 * Scratch vector shared by all trays, so its value holds only until the next `to.set`. Whoever
 * needs the target beyond the current call must copy it, as `#arc` does.
 */
const to = new Vector3();

/** The upper edge of a stack may not pass the lid, so many trays lie closer. */
const spacing = (count: number): number => (count <= 3 ? 0.225 : Math.max(0.095, 0.47 / (count - 1)));

class Tray extends Group {
  /**
   * Set from `#grab` until the tray lands or is freed. While it is set, `#keep` leaves the tray's
   * position to the tween that is moving it.
   */
  busy = false;
  /**
   * Set as soon as the tray is promised a place in the stack, before it has landed there.
   */
  inBox = false;
  glowS = 0;
  readonly plate: Mesh<PlaneGeometry, MeshBasicMaterial>;

  /**
   * Undefined when there is no 'bun' model. `load` then does nothing and the tray shows only its
   * plate and, if there is one, its board.
   */
  readonly #buns: Copies | undefined;

  constructor(models: ReadonlyMap<string, Object3D>, blank: Painting) {
    super();
    const [board, bun] = [models.get('buntray'), models.get('bun')];
    if (board) this.add(fit(board, TRAY_WIDTH));
    if (bun) {
      this.#buns = new Copies(fit(bun, BUN_WIDTH), MOST_BUNS);
      this.#buns.frustumCulled = false;
      this.add(this.#buns);
    }
    this.plate = plate(blank, LABEL_HEIGHT);
    this.plate.position.set(0, 0.04, 0.36);
    this.plate.rotation.x = -0.18;
    this.add(this.plate);
    this.visible = false;
  }

  /** As many buns as the label says. */
  load(label: string): void {
    // Label '7' gives rows [5, 2]. A front row of five needs size 0.8, so buns stand 0.196 apart:
    // x runs from -0.392 to 0.392 in front, and is -0.098 and 0.098 behind. From 16 buns on there
    // are four rows, which shrink to 0.64. The star is no number and gives one row of four at full
    // size.
    const buns = this.#buns;
    if (!buns) return;
    const rows = bunRows(label);
    const size = rows.length > 3 ? 0.64 : (rows[0] ?? 0) > 4 ? 0.8 : 1;
    const [across, deep] = [0.245 * size, 0.235 * size];
    let next = 0;
    for (const [row, count] of rows.entries()) {
      const z = deep * ((rows.length - 1) / 2 - row);
      for (const place of range(0, count - 1)) {
        const x = across * (place - (count - 1) / 2);
        // `next` has already gone up when the yaw is worked out, so the first bun turns by 2.4 and
        // each further one by 2.4 more.
        buns.place(next++, new Vector3(x, 0.035 + 0.015 * row, z), { size, yaw: 2.4 * next });
      }
    }
    // A reused tray may have carried more buns before, so the count is cut to those just placed.
    buns.count = next;
  }

  /** As it lies on the counter. */
  flatten(): void {
    // Clears whatever tilt or scale an interrupted hop, tumble or drop has left behind.
    this.rotation.set(0, 0, 0);
    this.scale.setScalar(1);
  }
}

export interface TrayCalls {
  /** The nth of a delivery is in the box. */
  lands(nth: number): void;
  /**
   * Called when a tray hits a stack without room; `lands` is not called for that delivery.
   */
  bounces(): void;
  pops(): void;
  /**
   * 0.35 for a landing, 1 for a bounce.
   */
  shakes(amount: number): void;
}

/** The trays on the counter, in the cake box's frame: at home in the box, or on their way. */
export class Trays extends Group {
  /** From the bottom up. */
  #inBox: Tray[] = [];
  readonly #trays: readonly Tray[];
  readonly #labels = new Map<string, Painting>();

  constructor(
    models: ReadonlyMap<string, Object3D>,
    private readonly wallTop: number,
    private readonly clock: SceneClock,
    private readonly effects: Effects,
    private readonly calls: TrayCalls,
  ) {
    super();
    // Any label would do here: the trays stay hidden until `#grab` gives them their own.
    const blank = this.#labelled('5');
    this.#trays = range(1, POOL).map(() => new Tray(models, blank));
    this.add(...this.#trays);
  }

  /**
   * Counts trays still hopping in, since `#keep` adds them before they fly.
   */
  get held(): number {
    return this.#inBox.length;
  }

  /** How high the stack is. */
  get top(): number {
    return this.held ? this.#slot(this.held - 1).y + 0.25 : this.wallTop;
  }

  /** Straight into the box. */
  fill(labels: readonly string[]): void {
    // Freeing every tray also empties `#inBox`, so the stack is built anew from the bottom.
    for (const tray of this.#trays) this.#free(tray);
    for (const label of labels) {
      const tray = this.#grab(label);
      if (tray) this.#keep(tray);
    }
    // Positions wait until all trays are in, because the spacing depends on the final count. Until
    // then they stay busy, so `#keep` starts no tweens to make room.
    for (const [place, tray] of this.#inBox.entries()) {
      tray.busy = false;
      tray.position.copy(this.#slot(place));
    }
  }

  hide(): void {
    // They stay in the stack, so `held` and `top` do not change.
    for (const tray of this.#inBox) tray.visible = false;
  }

  /** Seconds until the last of them lies in the box, or has hit the stack. */
  deliver(
    label: string,
    mult: number,
    { hand, tooMany, after }: { hand: boolean; tooMany: boolean; after?(): void },
  ): number {
    // Even a multiplier of 0 brings one tray.
    const count = clamp(mult, 1, 3);
    let done = 0;
    for (const place of range(0, count - 1)) {
      const tray = this.#grab(label);
      if (!tray) break;
      // The trays of one delivery share `done`. With room, `after` waits for the last landing;
      // without, it runs at the first hit.
      const ends = () => {
        done++;
        if (!tooMany) this.calls.lands(done);
        if (done === (tooMany ? 1 : count)) after?.();
      };
      if (hand) this.#dropIn(tray, 0.25 * place, tooMany, ends);
      else this.#slideIn(tray, 0.3 * place, tooMany, ends);
    }
    // The sums must match the tweens: 0.55 sliding plus 0.42 hopping makes 0.97, 0.45 growing plus
    // 0.55 hopping makes 1, and a hit comes after 0.85 either way (0.55 + 0.3 or 0.45 + 0.4).
    // Three sliding trays with room take 0.6 + 0.97 = 1.57 s.
    const lastS = hand ? 0.25 * (count - 1) : 0.3 * (count - 1);
    return lastS + (tooMany ? 0.85 : hand ? 1 : 0.97);
  }

  /** The baker's own trays grow out of the flour. Answers how many it took. */
  conjure(): number {
    // Fills the stack up to three: with one tray held, two sprout, after 0.25 and 0.37 s.
    const count = Math.max(0, 3 - this.held);
    for (const place of range(0, count - 1)) {
      this.clock.later(0.25 + 0.12 * place, () => this.#sprout());
    }
    return count;
  }

  /** Every tray sparkles in turn, the lowest first. */
  gleam(nth: number): void {
    // Counts from 0 at the bottom; a place without a tray is ignored.
    const tray = this.#inBox[nth];
    if (!tray) return;
    tray.glowS = PERFECT_GLOW_S;
    this.#sparkle(tray, 34);
  }

  /** All go back off the counter, the topmost first. */
  sendBack(): number {
    // A reversed copy, as `#inBox` is replaced each time a tray leaves.
    const leaving = [...this.#inBox].reverse();
    for (const [place, tray] of leaving.entries()) {
      this.clock.later(0.18 * place, () => {
        this.#inBox = this.#inBox.filter((other) => other !== tray);
        // Out of the stack but still busy, so `#grab` takes it only when no idle tray is left.
        Object.assign(tray, { inBox: false, busy: true });
        this.#arc(tray, to.set(-1.4, 0, 0.32), { seconds: 0.45, height: 0.3 }, () => this.#slideOff(tray, 0.5));
      });
    }
    return leaving.length;
  }

  update(t: number, dt: number): void {
    for (const tray of this.#trays) {
      // Read before the countdown. Plate size and colour are written on every update, so a glow
      // that has run out or been reset leaves nothing behind. The pulse adds up to a quarter and
      // fades over the last second: with 0.5 s left, at most an eighth.
      const on = tray.glowS > 0;
      tray.glowS = Math.max(0, tray.glowS - dt);
      tray.plate.scale.setScalar(on ? 1 + 0.25 * Math.abs(Math.sin(8 * t)) * Math.min(1, tray.glowS) : 1);
      tray.plate.material.color.copy(on ? GLOWING : PLAIN);
      if (on && happens(14, dt)) this.#sparkle(tray, 1);
    }
  }

  #sparkle({ position: { x, y, z } }: Tray, count: number): void {
    this.effects.sparkle(BOX_AT.x + x, BOX_AT.y + y + 0.15, BOX_AT.z + z + 0.4, count, '#fff2a0', 1.1);
  }

  /**
   * One painting per label text, shared by all trays that show it and kept for later ones.
   */
  #labelled(label: string): Painting {
    const known = this.#labels.get(label);
    if (known) return known;
    const painting = new Painting(256, 108).paint((pen) => drawLabel(pen, label));
    this.#labels.set(label, painting);
    return painting;
  }

  /**
   * Places alternate 0.03 to either side. Three trays lie 0.02, 0.245 and 0.47 above `wallTop`;
   * with five the gap shrinks to 0.1175, and from six on it stays at 0.095.
   */
  #slot(place: number, count = this.held): Vector3 {
    return new Vector3(place % 2 ? 0.03 : -0.03, this.wallTop + 0.02 + place * spacing(count), 0.04);
  }

  /** A free tray, or else one that is still on its way. */
  #grab(label: string): Tray | undefined {
    // Undefined only when all trays of the pool are in the box.
    const tray = this.#trays.find(({ busy, inBox }) => !busy && !inBox) ?? this.#trays.find(({ inBox }) => !inBox);
    if (!tray) return undefined;
    // It may be on its way still.
    this.clock.clear(tray.uuid);
    tray.flatten();
    Object.assign(tray, { busy: true, visible: true, glowS: 0 });
    tray.plate.material.map = this.#labelled(label);
    tray.load(label);
    return tray;
  }

  #free(tray: Tray): void {
    Object.assign(tray, { busy: false, visible: false, inBox: false, glowS: 0 });
    this.#inBox = this.#inBox.filter((other) => other !== tray);
  }

  /** The others make room. */
  #keep(tray: Tray): void {
    // The tray must be in the list before `#slot` is asked, since the spacing follows `held`. Busy
    // trays are skipped because their own tween or `#land` brings them to their slot.
    tray.inBox = true;
    this.#inBox.push(tray);
    for (const [place, other] of this.#inBox.entries()) {
      const home = this.#slot(place);
      if (other.busy || other.position.distanceTo(home) < 0.005) continue;
      this.#arc(other, home, { seconds: 0.3, height: 0 });
    }
  }

  #land(tray: Tray, ends: () => void): void {
    tray.busy = false;
    tray.flatten();
    // Snaps to the slot as it is now, which may have moved if the stack grew during the flight.
    tray.position.copy(this.#slot(this.#inBox.indexOf(tray)));
    ends();
  }

  #arc(tray: Tray, target: Vector3, { seconds, height }: { seconds: number; height: number }, end?: () => void): void {
    let start: Vector3 | undefined;
    // Cloned because the target is often the shared `to`, which other trays overwrite while this
    // one flies.
    const goal = target.clone();
    this.clock.tween({
      seconds,
      tag: tray.uuid,
      end,
      step: (share) => {
        start ??= tray.position.clone();
        tray.position.lerpVectors(start, goal, smoothStep(share)).y += height * sineBump(share);
      },
    });
  }

  #slideOff(tray: Tray, seconds: number): void {
    const startX = tray.position.x;
    // Only x changes from here, slowly at first; at the end the tray returns to the pool.
    tray.rotation.set(0, 0, 0);
    this.clock.tween({
      seconds,
      tag: tray.uuid,
      step: (share) => tray.position.setX(lerp(startX, OFF.x, share * share)),
      end: () => this.#free(tray),
    });
  }

  /** Along the counter and over the box's wall. */
  #slideIn(tray: Tray, delayS: number, tooMany: boolean, ends: () => void): void {
    // Set at once, so a tray with a delay waits out there and not where it last lay.
    tray.position.copy(OFF);
    this.clock.tween({
      seconds: 0.55,
      delayS,
      tag: tray.uuid,
      step: (share) => {
        tray.position.lerpVectors(OFF, to.set(-1.2, 0, 0.3), easeOutCubic(share));
        tray.rotation.y = 0.03 * Math.sin(6 * share);
      },
      end: () => (tooMany ? this.#bounce(tray, 0.3, ends) : this.#hopIn(tray, 0.42, 0.45, ends)),
    });
  }

  #hopIn(tray: Tray, seconds: number, height: number, ends: () => void): void {
    // Joining first lets the others make room while this one is in the air.
    this.#keep(tray);
    const start = tray.position.clone();
    this.clock.tween({
      seconds,
      tag: tray.uuid,
      step: (share) => {
        // The slot is asked for anew at each step: trays of one delivery start 0.3 s apart but hop
        // for 0.42 s, so the next one joins, and can change the spacing, before this one lands.
        tray.position.lerpVectors(start, this.#slot(this.#inBox.indexOf(tray)), smoothStep(share));
        tray.position.y += height * sineBump(share);
        tray.rotation.set(0, 0, 0.14 * sineBump(share));
      },
      end: () => {
        const { x, y } = tray.position;
        this.effects.puff(BOX_AT.x + x, BOX_AT.y + y + 0.1, BOX_AT.z + 0.3, 5, '#fff4e6', 0.6, 0.2);
        this.calls.shakes(0.35);
        this.#land(tray, ends);
      },
    });
  }

  /** Onto a stack that has no room for it, and head over heels back. */
  #bounce(tray: Tray, seconds: number, ends: () => void): void {
    // Sinks 0.12 below the stack's top, but never under the wall: one tray held gives `wallTop` +
    // 0.15, an empty box `wallTop` itself.
    const top = Math.max(this.wallTop, this.top - 0.12);
    this.#arc(tray, to.set(-0.5, top, 0.2), { seconds, height: 0.2 }, () => {
      this.calls.shakes(1);
      this.calls.bounces();
      // The delivery counts as finished at the hit; the tumble back goes on after it.
      ends();
      const start = tray.position.clone();
      this.clock.tween({
        seconds: 0.75,
        tag: tray.uuid,
        step: (share) => {
          tray.position.set(lerp(start.x, -2.3, share), lerp(start.y, 0, share * share), lerp(start.z, 0.36, share));
          tray.position.y += 0.55 * sineBump(share);
          // One full turn, so the tray ends level and `#slideOff` can reset the rotation without a
          // visible jump.
          tray.rotation.z = 2 * Math.PI * smoothStep(share);
        },
        end: () => {
          this.effects.puff(BOX_AT.x - 2.3, BOX_AT.y + 0.1, BOX_AT.z + 0.5, 7, '#fff4e6', 0.8, 0.25);
          this.#slideOff(tray, 0.5);
        },
      });
    });
  }

  /** On the house: it pops up beside the baker. */
  #dropIn(tray: Tray, delayS: number, tooMany: boolean, ends: () => void): void {
    // The baker's place, turned into the box's frame by taking `BOX_AT` away.
    const start = new Vector3(BAKER_AT.x + 0.75 - BOX_AT.x, 0.62, BAKER_AT.z + 0.45 - BOX_AT.z);
    tray.position.copy(start);
    // Not quite 0, as a scale of 0 gives a matrix that cannot be inverted.
    tray.scale.setScalar(0.001);
    // Same delay and tag as the tween below, so the sparkle comes as the tray starts to grow and
    // is cleared along with it.
    this.clock.later(
      delayS,
      () => {
        this.effects.sparkle(BOX_AT.x + start.x, BOX_AT.y + 0.75, BOX_AT.z + start.z + 0.2, 44);
        this.calls.pops();
      },
      tray.uuid,
    );
    this.clock.tween({
      seconds: 0.45,
      delayS,
      tag: tray.uuid,
      step: (share) => {
        tray.scale.setScalar(Math.max(0.001, easeOutBack(1.5 * share, 1.9)));
        tray.rotation.z = 0.6 * (1 - smoothStep(1.5 * share));
      },
      end: () => (tooMany ? this.#bounce(tray, 0.4, ends) : this.#hopIn(tray, 0.55, 0.18, ends)),
    });
  }

  #sprout(): void {
    const tray = this.#grab('★');
    if (!tray) return;
    // After this the new tray is the topmost, so its place is `held - 1`. It grows where it lies,
    // and `lands` is not called for it.
    this.#keep(tray);
    tray.position.copy(this.#slot(this.held - 1));
    this.clock.tween({
      seconds: 0.35,
      tag: tray.uuid,
      step: (share) => tray.scale.setScalar(Math.max(0.001, easeOutBack(share, 1.9))),
      end: () => this.#land(tray, () => {}),
    });
  }
}
