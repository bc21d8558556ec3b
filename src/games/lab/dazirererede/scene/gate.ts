/*
 * Shows one gatehouse trembling, shedding dust and falling to the other team. `update` works out a
 * threat from the attacker's place in the gate zone and adds a jolt left behind by `knock` or
 * `breakOpen`. Once `breakOpen` has set the broken flag, `#fall` sinks the house, changes its
 * colour and unrolls the banners a little more each frame. `mend` takes all of that back and also
 * sets the starting state.
 */
import { Color, DoubleSide, Group, Mesh, MeshBasicMaterial, MeshLambertMaterial, PlaneGeometry, Vector3 } from 'three';
import { approach, easeOutBack, happens, randomAround } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { tex } from '../../../scene/painting';
import { fit, placed } from '../../../scene/shapes';
import { other } from '../logic';
import type { Team } from '../state';
import { PUFFS, SPARKS } from './effects';
import { GATE_X, pushWay } from './layout';
import type { Props, Show } from './show';
import { drawBanner } from './signs';
import { breach } from './surfaces';

const UNROLL_PER_S = 0.55;
const UNROLL_STARTS_AT = 0.35;
const JOLT_DECAY_PER_S = 4.5;

/** A team's gatehouse: it trembles under threat, and breaks. */
export class Gate extends Group {
  readonly #props: Props;
  readonly #team: Team;
  readonly #house = new Group();
  readonly #tint: Tint;
  readonly #conquered: Color;
  readonly #hole: Mesh;
  readonly #banners = new Group();
  /** In the world: the middle of the door, and the arch above it. */
  readonly #door: Vector3;
  readonly #arch: Vector3;
  #broken = false;
  #jolt = 0;
  #unroll = 0;
  #sunk = 0;
  #dustInS = 0;

  constructor(props: Props, team: Team) {
    super();
    this.#props = props;
    this.#team = team;
    this.#tint = new Tint(props.colors[team]);
    this.#conquered = new Color(props.colors[other(team)]);
    // Team 0 stands at x = -9.6 and team 1 at 9.6, each turned inwards.
    placed(this, -pushWay(team) * GATE_X, 0, -0.3, pushWay(team) * 0.8);
    // Worked out after the gate is placed, or the point would be near the origin. It also relies
    // on the gate's parent adding no transform of its own.
    this.#door = this.localToWorld(new Vector3(0, 1.8, 1.2));
    this.#arch = this.localToWorld(new Vector3(0, 4, 1.3));

    const model = props.models.get('gatehouse');
    if (model) {
      const fitted = fit(model, 9.5);
      this.#tint.applyTo(fitted);
      this.#house.add(fitted);
    }
    const dark = new MeshBasicMaterial({ map: breach(), alphaTest: 0.5 });
    this.#hole = placed(new Mesh(new PlaneGeometry(3.17, 3.93), dark), 0, 1.96, 0.6);
    this.#hangBanners();
    this.add(this.#house.add(this.#hole, this.#banners));
    // Has to come last, as it hides the hole and the banners made above.
    this.mend();
  }

  /** A push has ended `share` of the way through the gate zone. */
  knock(share: number): void {
    const { x, y, z } = this.#arch;
    // From 0.5 at the edge of the zone to 1 at the gate; a share of 2 / 3 gives 0.83.
    this.#jolt = 0.5 + 0.5 * share;
    this.#props.effects.puff(PUFFS.archDust, 8, x, y, z);
    this.#props.effects.chunk(this.#arch, 2, pushWay(this.#team), 0.25, 0);
  }

  breakOpen(): void {
    const { effects } = this.#props;
    const { x, y, z } = this.#door;
    const outwards = pushWay(this.#team);
    this.#broken = this.#hole.visible = true;
    this.#jolt = 1.6;
    // Takes every free piece of rubble; 0.6 is the share of planks.
    effects.chunk(this.#door, Number.POSITIVE_INFINITY, outwards, 1, 0.6);
    effects.puff(PUFFS.blast, 26, x, y, z, outwards * 1.5);
    effects.puff(PUFFS.sparks, 10, x, y, z, outwards * 2);
    effects.spark(SPARKS.burst, 70, x, y, z);
  }

  mend(): void {
    this.#broken = this.#hole.visible = this.#banners.visible = false;
    this.#jolt = this.#unroll = this.#sunk = 0;
    // `#fall` blends this colour towards the conqueror's, so it must be put back.
    this.#tint.color.set(this.#props.colors[this.#team]);
  }

  update(show: Show, dt: number): void {
    const threat = this.#threat(show);
    const tremble = 0.012 * threat + 0.03 * this.#jolt;
    // Fades to about a hundredth in one second.
    this.#jolt *= Math.exp(-JOLT_DECAY_PER_S * dt);
    if (this.#broken) this.#fall(show, dt);
    this.#tint.darkness.value = 0.3 * this.#sunk;
    // Set afresh from zero each frame, so the random shaking cannot make the house drift.
    this.#house.position.set(randomAround(tremble), randomAround(tremble) - 0.28 * this.#sunk, 0);
    this.#house.rotation.set(-0.05 * this.#sunk, 0, randomAround(0.6 * tremble));
    // The countdown runs only under threat. At full threat a puff comes about every 0.12 seconds.
    if (threat > 0 && (this.#dustInS -= dt) <= 0) {
      this.#dustInS = 0.5 - 0.38 * threat;
      this.#props.effects.puffs.puff(this.#arch, 1, PUFFS.archDust);
    }
  }

  #threat({ run, mode }: Show): number {
    const into = run.intoGateZone(other(this.#team));
    // With a zone of 3, an attacker one step in gives 0.33 + 0.34 = 0.67, and two steps in already
    // reach the limit of 1. The added 0.34 makes the gate tremble from the very edge of the zone.
    return into < 0 || this.#broken || mode === 'lobby' ? 0 : Math.min(1, into / run.near + 0.34);
  }

  #fall({ t, mode }: Show, dt: number): void {
    this.#sunk = approach(this.#sunk, 1, 4, dt);
    this.#tint.color.lerp(this.#conquered, 1 - Math.exp(-2.5 * dt));
    this.#unroll = Math.min(1, this.#unroll + UNROLL_PER_S * dt);
    // The banners wait for the first 0.35 of the roll, about 0.64 seconds, and are fully down
    // after about 1.8.
    const drop = easeOutBack((this.#unroll - UNROLL_STARTS_AT) / (1 - UNROLL_STARTS_AT));
    this.#banners.visible = drop > 0.01;
    // Keeps the scale above zero, where the transform could not be inverted.
    this.#banners.scale.y = Math.max(0.01, drop);
    this.#banners.rotation.x = -0.07 - 0.025 * Math.sin(1.9 * t);
    if (mode !== 'play' && happens(5, dt)) this.#props.effects.puffs.puff(this.#arch, 1, PUFFS.smoke);
  }

  /** Only the other team can break this gate, so the banners are always theirs. */
  #hangBanners(): void {
    const { colors, breeze } = this.#props;
    const map = tex(128, 384, (pen) => drawBanner(pen, colors[other(this.#team)]));
    const cloth = breeze.stir(new MeshLambertMaterial({ map, alphaTest: 0.5, side: DoubleSide }));
    // Moves the cloth's top edge to the origin, so scaling y unrolls it downwards from its fixing.
    const shape = new PlaneGeometry(1.5, 4.3, 6, 12).translate(0, -4.3 / 2, 0);
    for (const x of [-3.27, 3.27]) this.#banners.add(placed(new Mesh(shape, cloth), x, 0, 0));
    placed(this.#banners, 0, 5.76, 1.42);
  }
}
