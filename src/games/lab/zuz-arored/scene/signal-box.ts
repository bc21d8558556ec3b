/*
 * Builds the signal box at its place in the layout, with its bell, a warm light and a signaller on
 * the balcony. Ringing starts one countdown, from which update derives the swing of the bell, the
 * brightness of the light and the circles that spread from the bell. House, bell and signaller may
 * each be missing, and the rest carries on without them.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { glow } from '../../../scene/glow';
import { tex } from '../../../scene/painting';
import { Actor } from '../../../scene/rig/actor';
import { tryRigCharacter } from '../../../scene/rig/builder';
import { shadowed } from '../../../scene/shapes';
import { BOX } from './layout';
import { SPARKS, type Steam } from './steam';

const BALCONY = new Vector3(0.1, 1.74, 1.72);
const SIZE = 1.12;
const RING_S = 1.6;
/** What goes out from the bell. */
const WAVES = { count: 3, apartS: 0.22, lifeS: 1.1, growth: 4.5 };

/** Home of the signaller, who has an opinion of every dart, and of the bell. */
export class SignalBox extends Group {
  readonly #bell: Object3D | undefined;
  readonly #signaller: Actor | undefined;
  readonly #light = glow('#ffb860', 6.5, 0.3);
  readonly #waves = range(1, WAVES.count).map(() => glow('#ffc45a', 1, 0));
  #ringS = 0;

  constructor(
    models: ReadonlyMap<string, Object3D>,
    private readonly steam: Steam,
  ) {
    super();
    this.position.set(BOX.x, 0, BOX.z);
    this.rotation.y = BOX.yaw;
    const house = models.get('signalbox')?.clone();
    if (house) this.add(shadowed(house));
    this.#bell = house?.getObjectByName('bell');
    this.#light.position.set(0, 2.6, 1.6);
    this.add(this.#light, ...this.#waves);
    const circle = tex(128, 128, (pen) => {
      pen.strokeStyle = '#fff';
      pen.lineWidth = 7;
      pen.arc(64, 64, 58, 0, 7);
      pen.stroke();
    });
    for (const wave of this.#waves) wave.material.map = circle;
    const character = tryRigCharacter(models.get('signaller'), 0);
    if (!character) return;
    character.ring.visible = false;
    this.#signaller = new Actor(character, SIZE).stand(BALCONY, -Math.PI / 2 + 0.25);
    this.add(this.#signaller);
  }

  act(name: string, seconds?: number): void {
    this.#signaller?.act(name, seconds);
  }

  cheer(seconds: number): void {
    if (this.#signaller) this.#signaller.character.cheerT = seconds;
  }

  calm(): void {
    this.#ringS = 0;
    this.#signaller?.stand(BALCONY).act('idle');
  }

  ring(): void {
    this.#ringS = RING_S;
    this.act('look', 1.6);
    if (!this.#bell) return;
    // The sparks get world coordinates, but the waves are children of this group and need local
    // ones. The conversion overwrites the same vector, so it has to come after the sparks.
    const at = this.#bell.getWorldPosition(new Vector3());
    this.steam.spark(SPARKS.bell, 26, at);
    this.worldToLocal(at);
    for (const wave of this.#waves) wave.position.copy(at);
  }

  update(t: number, dt: number): void {
    this.#ringS = Math.max(0, this.#ringS - dt);
    const rings = this.#ringS / RING_S;
    if (this.#bell) this.#bell.rotation.z = 0.7 * rings * Math.sin(20 * t);
    this.#light.material.opacity = 0.3 + 0.4 * rings;
    for (const [index, wave] of this.#waves.entries()) {
      // Each wave starts 0.22 after the one before. The third ends at 2 * 0.22 + 1.1 = 1.54,
      // within the 1.6 of the countdown. At rest the countdown stays at 0 and that wave's share at
      // 1.05, which hides it; a longer life would leave it showing.
      const share = (RING_S - this.#ringS - WAVES.apartS * index) / WAVES.lifeS;
      wave.visible = share > 0 && share < 1;
      wave.scale.setScalar(1 + WAVES.growth * share);
      wave.material.opacity = 0.9 * (1 - share);
    }
    this.#signaller?.update(dt, t);
  }
}
