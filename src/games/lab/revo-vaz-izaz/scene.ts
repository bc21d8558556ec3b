/*
 * Plays the moments of the game as a 3D scene. A caller sets the position with lobby, play or
 * setState, hands over orders with setTask and then calls one moment per dart. Moments return at
 * once, mostly with their length in milliseconds, while their later steps wait on the shared
 * clock. #deliver and #finish hold the timing that several moments share, and animate moves
 * everything frame by frame. Clearing the clock drops the waiting steps, so the code that does so
 * must itself restore what they would have finished.
 */
import { Vector3 } from 'three';
import { clamp } from '../../../common/numbers';
import { happens, heading } from '../../scene/easing';
import { GameScene, openScene, type SceneOptions, type Setting, type Stage } from '../../scene/game-scene';
import { Tint } from '../../scene/materials';
import { blobShadow, Painting } from '../../scene/painting';
import { Actor } from '../../scene/rig/actor';
import { tryRigCharacter } from '../../scene/rig/builder';
import { CakeBox } from './scene/cake-box';
import { Queue } from './scene/customers';
import { Effects } from './scene/effects';
import { daylight, Fete } from './scene/fete';
import { BAKER_AT, BAKER_HEIGHT, BOARD_AT, BOX_AT, PINK, SKY, TEAM_COLORS, UPRIGHT_QUEUE } from './scene/layout';
import type { Delivery, OrderCard, StallMoments } from './scene/moments';
import { drawMenu, type Menu, SAMPLE } from './scene/signs';
import { Stall } from './scene/stall';

/**
 * Each tuple lists the arguments that its callback is given.
 */
type StallCalls = {
  onBell: [];
  /** The nth tray of a delivery is in the box. */
  onTray: [nth: number];
  onBoing: [];
  onTada: [];
  /** The nth tray from the bottom sparkles. */
  onPerfect: [nth: number];
  onServe: [];
  onCheer: [];
  onFanfare: [];
  onShutter: [];
  onMiss: [];
  onReveal: [];
};

const SETTING: Setting = {
  base: './revo-vaz-izaz-assets/',
  models: ['dotbaker', 'bun', 'buntray', 'cakebox', 'mouse', 'rabbit'],
  pictures: [],
  exposure: 1.05,
  haze: SKY,
  fog: { near: 22, far: 90 },
  lens: { fov: 37, near: 0.1, far: 200, rate: 2.6, minAspect: 1.4, minUprightAspect: 1.14 },
};
const RIG_HEIGHT = 1.74;
/**
 * In seconds, so a cheer of this length outlasts any game.
 */
const FOREVER_S = 1e9;
/** After the lid has been called for. */
const SERVED_S = 0.5;
const HANDED_S = 0.9;
/**
 * Counted from the lid like the two above: cheers at 0.5 s, take-off at 0.9 s, and the moment is
 * over at 1.9 s.
 */
const SERVING_S = 1.9;
/** How long the baker is white all over, and how white. */
const FLOURY_S = 3;
const MOST_FLOUR = 0.5;

/**
 * Shared and copied from in each frame, so it must not be changed.
 */
const ORIGIN = new Vector3();

const inMs = (seconds: number): number => Math.round(1000 * seconds);

/** A cake stall at a school fete: a badger bakes, trays slide into the box, and whoever is in front carries it off. */
export class VudaScene extends GameScene<StallCalls> implements StallMoments {
  readonly #effects: Effects;
  readonly #fete = new Fete();
  readonly #menuPainting = new Painting(1024, 400);
  readonly #stall = new Stall(this.#menuPainting);
  readonly #box: CakeBox;
  readonly #queue: Queue;
  /**
   * Undefined if the model can't be rigged; the stall then runs without a baker.
   */
  readonly #baker: Actor | undefined;
  readonly #flour = new Tint('#ffffff');
  #teams: { names: readonly string[]; colors: readonly string[] } = { names: [], colors: TEAM_COLORS };
  #team = 0;
  #mode: 'lobby' | 'play' | 'final' = 'lobby';
  #menu: Menu = blankMenu();
  /** The box is bound for its customer. */
  #served = false;
  /** The queue moves up with the next order, if it hasn't by then. */
  #shuffles = false;
  /**
   * How far the camera leans in: 1 during a serve, 0.6 for the winners, otherwise 0.
   */
  #push = 0;

  constructor(stage: Stage<StallCalls>) {
    super(stage);
    const { models, options } = stage;
    const light = !!options.light;
    this.#effects = new Effects(light);
    this.#box = new CakeBox(models, this.clock, this.#effects, {
      lands: (nth) => this.cb('onTray', nth),
      bounces: () => this.cb('onBoing'),
      pops: () => this.cb('onTada'),
    });
    this.#queue = new Queue(models, light);
    const badger = tryRigCharacter(models.get('dotbaker'), 0);
    if (badger) {
      badger.ring.visible = false;
      this.#flour.applyTo(badger.mesh);
      this.#baker = new Actor(badger, BAKER_HEIGHT / RIG_HEIGHT);
      if (light) this.#baker.add(blobShadow(0.9, 0.7));
      this.world.add(this.#baker);
    }
    this.world.add(...daylight(), this.#fete, this.#stall, this.#box, this.#queue, this.#effects);
    // Comes last, as it resets the box, the queue and the baker made above.
    this.lobby();
  }

  lobby(): number {
    this.#reset();
    this.#mode = 'lobby';
    this.#box.trays.fill(['5', '5', '5']);
    this.#hold(SAMPLE, true);
    this.#queue.excited = true;
    this.#bake('wave');
    return 0;
  }

  /**
   * Without colours the default ones are used. The bunting shows one colour per team, but at least
   * two.
   */
  setTeams({ names, colors }: { names: string[]; colors: string[] }): number {
    this.#teams = { names, colors: colors.length ? colors : TEAM_COLORS };
    const playing = Math.max(2, names.length || colors.length);
    this.#stall.bunting.color(this.#teams.colors.slice(0, playing));
    this.#paint();
    return 0;
  }

  play(): number {
    this.#reset();
    this.#mode = 'play';
    this.#paint();
    return 0;
  }

  /**
   * Calling this again with the same team and key does nothing, so a running moment isn't cut
   * short. A change of team takes the order even if its key is the same.
   */
  setTask(team: number, order: OrderCard): void {
    const called = team !== this.#team;
    // Set before #take, which paints the card with this team's name and colour.
    this.#team = team;
    if (called || order.key !== this.#menu.order?.key) this.#take(order);
    // Follows the look that #take starts, so a newly called team is waved at instead.
    if (called) this.#bake('wave', 1.2);
  }

  #take(order: OrderCard): void {
    const box = this.#box;
    // Read before the reset below wipes these signs of use.
    const used = this.#served || box.lidded || box.trays.held > 0;
    // Drops whatever is left of the last moment. If that included the queue's move, #shuffles is
    // still set and the move is made up for below.
    this.clock.clear();
    // The tween that fades the flour went with the clock, so the white has to be taken off here.
    this.#flour.flash.value = 0;
    box.reset(used);
    if (this.#shuffles) this.#moveUp();
    this.#mode = 'play';
    this.#menu = { ...blankMenu(), mode: 'order', order };
    this.#served = false;
    this.#push = 0;
    this.#queue.card.shown = 0;
    this.#hold(order);
    this.#stall.bell.ring();
    this.cb('onBell');
    this.#queue.excited = false;
    this.#bake('look', 1.2);
  }

  reveal(): number {
    // Happens once per order; the blank menu of the next one allows it again.
    if (this.#menu.revealed) return 0;
    this.#write({ revealed: true });
    this.#effects.sparkle(BOARD_AT.x + 0.66, BOARD_AT.y, BOARD_AT.z + 0.1, 24, '#ffb3d1', 0.6);
    this.cb('onReveal');
    return 600;
  }

  trayIn(num: number, mult: number, delivery: Delivery): number {
    // The menu's total is handed over as a callback, to be written by the delivery and not right
    // now.
    const seconds = this.#deliver(num, mult, delivery, false, () => this.#write({ total: delivery.total }));
    // For a delivery by hand #deliver has already started a wave, which a clap would replace.
    if (!delivery.hand) this.#bake('clap', 1.4);
    return inMs(seconds) + 200;
  }

  tooMany(num: number, mult: number, delivery: Delivery): number {
    // No callback here, so the total on the menu stays as it was.
    const seconds = this.#deliver(num, mult, delivery, true);
    this.later(0.55 * seconds, () => {
      this.#bake('slump', 1.6);
      this.#queue.sigh();
    });
    return inMs(seconds) + 500;
  }

  serve(num: number, mult: number, delivery: Delivery): number {
    // Counted before the new trays set off. A perfect box with one tray and a double on its way
    // has 1 + 2 trays to sparkle; any other box has none.
    const before = this.#box.trays.held;
    const seconds = this.#deliver(num, mult, delivery, false, () => this.#write({ total: delivery.total }));
    return inMs(this.#finish(seconds + 0.15, delivery.perfect ? before + mult : 0));
  }

  /** The bullseye: a cloud of flour, and the box is full. */
  special(): number {
    const { x, y, z } = BOX_AT;
    this.#cheer(2.4);
    this.cb('onFanfare');
    this.#effects.burst(x, y + 0.45, z + 0.2);
    this.#effects.sparkle(x, y + 0.8, z, 60, '#ffe8f2', 1.4);
    this.camera.jolt(0.12);
    this.clock.tween({
      seconds: FLOURY_S,
      // Stays at full strength for the first three quarters of the tween, then fades to nothing in
      // the last.
      step: (share) => void (this.#flour.flash.value = MOST_FLOUR * clamp(4 - 4 * share, 0, 1)),
      end: () => this.#effects.puff(BAKER_AT.x, 2, BAKER_AT.z + 0.3, 10),
    });
    const conjured = this.#box.trays.conjure();
    // Taken now, so the step below fills in this order's total, such as 3 × 5 = 15, whatever the
    // menu holds by then.
    const { order } = this.#menu;
    this.later(0.7, () => order && this.#write({ total: order.k * order.u }));
    return inMs(this.#finish(0.85 + 0.12 * conjured, 0));
  }

  miss(): number {
    this.#bake('look', 1.4);
    this.#effects.puff(-2.3, 1.05, 0.45, 8, '#efe2c8', 0.7, 0.28);
    this.cb('onMiss');
    return 700;
  }

  clearBox(): number {
    this.#bake('slump', 1.2);
    const trays = this.#box.trays.sendBack();
    this.later(0.3, () => this.#write({ total: 0 }));
    // Each tray sent back adds 0.18 s; an empty box still takes the full second.
    return inMs(0.18 * trays + 1);
  }

  celebrate(winner: { name: string; color: string } | { team: number }): number {
    const { names, colors } = this.#teams;
    // A winner is given either as a seat, looked up among the teams, or with a name and colour of
    // its own.
    const shown =
      'team' in winner
        ? { name: names[winner.team] ?? `Team ${winner.team + 1}`, color: colors[winner.team % colors.length] ?? PINK }
        : winner;
    // The last box may still be closing or flying off. Its waiting steps are dropped and the box
    // is reset, so that there is one to show to the winners.
    if (this.#served) {
      this.clock.clear();
      this.#flour.flash.value = 0;
      this.#box.reset(true);
    }
    this.#mode = 'final';
    this.#write({ mode: 'win', winner: shown });
    this.#queue.card.raised = false;
    this.#stall.shutter.down = true;
    this.cb('onShutter');
    this.#box.showOff();
    this.later(1.6, () => {
      this.cb('onFanfare');
      this.#cheer(FOREVER_S);
      this.#queue.cheer(FOREVER_S);
      for (const x of [-3, 3]) this.#effects.cannon(x);
    });
    this.#push = 0.6;
    return 2600;
  }

  /**
   * Jumps straight to a position: the clock is cleared first and no callback is called, so nothing
   * is heard from the old moment or the new one.
   */
  setState({ team, order, revealed, trays, total }: Parameters<StallMoments['setState']>[0]): number {
    this.clock.clear();
    this.#flour.flash.value = 0;
    this.#effects.removeAll();
    this.#box.reset();
    this.#queue.settle();
    this.#stall.shutter.lift();
    this.#mode = 'play';
    this.#team = team;
    this.#served = this.#shuffles = false;
    this.#push = 0;
    // Each pair is a number and how many trays of it: [5, 2] becomes two trays marked 5.
    this.#box.trays.fill(trays.flatMap(([num, count]) => Array<string>(count).fill(String(num))));
    this.#menu = { ...blankMenu(), mode: order ? 'order' : 'title', order, revealed, total };
    // The card is shown at once instead of starting from hidden.
    this.#hold(order, true);
    this.#paint();
    this.#bake('idle');
    return 0;
  }

  protected override readonly pictures = () => import('./scene/pictures');

  /** For the pictures. */
  get cast() {
    return { baker: this.#baker, box: this.#box };
  }

  protected animate(dt: number): void {
    const { t } = this;
    this.#fete.update(dt);
    this.#stall.update(t, dt);
    this.#box.update(t, dt);
    this.#queue.update(t, dt);
    this.#baker?.update(dt, t);
    this.#effects.update(dt);
    if (this.#mode === 'final' && happens(20, dt)) this.#effects.rain();
    // The camera drifts by 0.12 in the lobby and about 0.04 in play.
    const sway = this.#mode === 'lobby' ? 1 : 0.35;
    const x = 0.12 * sway * Math.sin(0.17 * t);
    const push = this.#push;
    const { camera } = this;
    // A low room leaves out the awning and the lawn, and has the menu beside the thrower's name.
    const low = clamp(camera.shape - 2, 0, 1);
    // Screens up to twice as wide as high stay centred; from three times on, the full 0.9 applies.
    const aside = camera.upright ? -0.12 : -0.9 * low;
    // The set-up leaves less than half of a screen for the whole menu.
    const fov = this.#mode === 'lobby' ? 58 : 37 - 6 * low;
    this.#queue.position.copy(camera.upright ? UPRIGHT_QUEUE : ORIGIN);
    // The eye drifts three times as far as the point it looks at, which shows some depth.
    camera
      .from(aside + 0.05 + 3 * x, 2.5 - 0.12 * push, 5.6 - 0.35 * push)
      .towards(aside + x, 1.56 + 0.04 * push + 0.16 * low, 0, fov);
  }

  #deliver(num: number, mult: number, { hand, reveal }: Delivery, tooMany: boolean, after?: () => void): number {
    const seconds = this.#box.trays.deliver(String(num), mult, { hand, tooMany, after });
    // The order is revealed at 70% of the delivery: after 0.68 s for a single tray that takes 0.97
    // s.
    if (reveal) this.later(0.7 * seconds, () => this.reveal());
    if (hand) this.#bake('wave', 1.4);
    return seconds;
  }

  /** The lid, the cheers, and the box in its customer's arms. Answers when it all ends. */
  #finish(startS: number, gleaming: number): number {
    // Set now and not when the lid drops, so that a new order or the winners' show coming in
    // between knows this box is spoken for.
    this.#served = this.#shuffles = true;
    for (let tray = 0; tray < gleaming; tray++) {
      this.later(startS + 0.28 * tray, () => {
        this.#box.trays.gleam(tray);
        this.cb('onPerfect', tray + 1);
      });
    }
    // Waits for the last sparkle: from 1.42 s with three trays, the lid comes at 1.42 + 0.84 +
    // 0.45 = 2.71 s.
    const lidS = gleaming ? startS + 0.28 * gleaming + 0.45 : startS;
    this.later(lidS, () => this.#box.close());
    this.later(lidS + SERVED_S, () => {
      this.cb('onServe');
      this.#write({ served: true });
      this.#box.shaking = 0.6;
      this.#queue.cheer(1.6, 2.2);
      this.#cheer(2);
      this.#queue.card.raised = false;
      this.#push = 1;
      this.cb('onCheer');
      this.#effects.sparkle(BOARD_AT.x - 0.4, BOARD_AT.y + 0.2, BOARD_AT.z + 0.1, 30, '#ffe27a', 0.8);
    });
    this.later(lidS + HANDED_S, () => {
      // Read when the box takes off, since the head of the queue may have moved since the serve
      // began.
      const { x, z } = this.#queue.head;
      this.#box.flyTo(x - 0.2, 0.98, z + 0.2, () => {
        this.#effects.sparkle(x - 0.2, 1.3, z + 0.2, 50);
        this.#effects.puff(x - 0.2, 1.1, z + 0.2, 8, '#fff4e6', 0.8, 0.25);
        this.#push = 0;
        // The usual way for the queue to move; a new order that comes sooner does it through
        // #take.
        this.later(0.35, () => this.#moveUp());
      });
    });
    return lidS + SERVING_S;
  }

  #moveUp(): void {
    // The flag makes it one move per serve, whichever caller gets here first.
    if (this.#shuffles) this.#queue.moveUp();
    this.#shuffles = false;
  }

  #bake(act: string, seconds = 0): void {
    const baker = this.#baker;
    if (!baker) return;
    // Ends a running cheer, so a cheer meant to go with an act has to be started after it.
    baker.character.cheerT = 0;
    // An act without a length also becomes the pose to rest in.
    if (!seconds) baker.rest = act;
    baker.act(act, seconds);
  }

  #cheer(seconds: number): void {
    if (this.#baker) this.#baker.character.cheerT = seconds;
  }

  /** Shows the order in the front customer's hands. */
  #hold(order: OrderCard | null, atOnce = false): void {
    const { card } = this.#queue;
    card.raised = !!order;
    if (atOnce) card.shown = order ? 1 : 0;
    // Changes the menu in place, so each menu must be an object of its own.
    this.#menu.order = order;
    this.#paint();
  }

  #write(changes: Partial<Menu>): void {
    this.#menu = { ...this.#menu, ...changes };
    this.#paint();
  }

  /** Both pictures repaint only when they change. */
  #paint(): void {
    const { names, colors } = this.#teams;
    const menu = this.#menu;
    const lobby = this.#mode === 'lobby';
    // The whole menu as text tells whether it has changed, so anything drawn on it has to be a
    // field of Menu.
    this.#menuPainting.show(JSON.stringify(menu), (pen) => drawMenu(pen, menu));
    // An empty name falls back to the team's number too.
    const header = lobby ? 'ORDER' : names[this.#team] || `Team ${this.#team + 1}`;
    this.#queue.card.paint(menu.order, header, colors[this.#team % colors.length] ?? PINK);
  }

  /**
   * Leaves names and colours alone and doesn't paint; lobby and play do that once they have set
   * the mode.
   */
  #reset(): void {
    this.clock.clear();
    this.#flour.flash.value = 0;
    this.#effects.removeAll();
    this.#box.reset();
    this.#queue.reset();
    this.#queue.card.raised = false;
    this.#queue.card.shown = 0;
    this.#stall.shutter.lift();
    this.#menu = blankMenu();
    this.#served = this.#shuffles = false;
    this.#push = this.#team = 0;
    this.camera.shake = 0;
    this.#baker?.stand(BAKER_AT, heading(0.32, 1));
    this.#bake('idle');
  }
}

/**
 * A function, as #hold writes into the menu it gets. The class can use it from above, because no
 * scene is built before the module has run.
 */
const blankMenu = (): Menu => ({
  mode: 'title',
  order: null,
  total: 0,
  revealed: false,
  served: false,
  winner: { name: '', color: PINK },
});

export const createDiroZodIvov = (mount: HTMLElement, options: SceneOptions<StallCalls> = {}): Promise<VudaScene> =>
  openScene(mount, options, SETTING, (stage: Stage<StallCalls>) => new VudaScene(stage));
