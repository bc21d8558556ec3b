/*
 * Draws one player's floating rock with its rune, glow, life crystals and winner's cup. Calls to
 * show() store what should be seen, and step() moves the parts towards it frame by frame, so
 * nothing changes on screen until the next step. The place to float at is set from outside through
 * the home vector, which step() reads each time.
 */
import { CylinderGeometry, Group, Mesh, MeshStandardMaterial, OctahedronGeometry, TorusGeometry, Vector3 } from 'three';
import { range } from '../../../../common/numbers';
import { goldCup } from '../../../scene/cup';
import { approach } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { SIDES } from '../look';
import type { Seat } from '../state';

/**
 * All crystals are built in the constructor and then shown or hidden, so a life count above this
 * adds none.
 */
const MOST = 9;
/**
 * One geometry serves the crystals of both seats, so it must not be altered or disposed of for a
 * single platform.
 */
const crystalShape = new OctahedronGeometry(0.15).scale(1, 1.75, 1);

/** A player's rock in the lava, with a crystal over it for every life left. */
export class Platform extends Group {
  readonly #crystals;
  readonly #shine;
  /** Where it floats while its player lives. */
  readonly home = new Vector3();
  #lives = 0;
  #active = false;
  #drop = 0;
  /**
   * The eased place is kept apart from position, which also carries the drop and the bobbing.
   * Easing from position itself would feed those back into the movement.
   */
  readonly #at = new Vector3();
  readonly #cup = goldCup(0.75);
  #fate: 'stands' | 'sinks' | 'rises' = 'stands';

  constructor(seat: Seat) {
    super();
    const { colour } = SIDES[seat];
    const rock = new Mesh(
      new CylinderGeometry(0.62, 0.45, 0.5, 9),
      new MeshStandardMaterial({ color: '#3a2a2c', roughness: 0.95, flatShading: true }),
    );
    // The ring is turned to lie flat at 0.26, just above the rock's top face at 0.25.
    const rune = new Mesh(
      new TorusGeometry(0.46, 0.025, 6, 32).rotateX(Math.PI / 2).translate(0, 0.26, 0),
      new MeshStandardMaterial({ color: colour, emissive: colour, emissiveIntensity: 0.8 }),
    );
    this.#crystals = range(1, MOST).map(() => {
      const material = new MeshStandardMaterial({ color: colour, emissive: colour, roughness: 0.2, flatShading: true });
      return new Mesh(crystalShape, material);
    });
    this.#shine = glow(colour, 2.2, 0.5);
    this.#shine.position.y = 0.7;
    this.#cup.position.y = 0.27;
    this.add(rock, rune, this.#shine, this.#cup, ...this.#crystals);
  }

  /**
   * A fate of 'rises' is what brings out the cup and the larger scale; 'sinks' lowers and tilts
   * the rock.
   */
  show(lives: number, active: boolean, fate: 'stands' | 'sinks' | 'rises'): void {
    this.#lives = lives;
    this.#active = active;
    this.#fate = fate;
  }

  step(dt: number, t: number): void {
    const sinks = this.#fate === 'sinks';
    this.#drop = approach(this.#drop, { stands: 0, sinks: -1.3, rises: 0.2 }[this.#fate], 1.2, dt);
    // A dt of zero is passed on as 9, so a step without elapsed time still carries the rock
    // towards home. The drop, scale and tilt take dt as it is.
    this.#at.x = approach(this.#at.x, this.home.x, 2, dt || 9);
    this.#at.y = approach(this.#at.y, this.home.y, 2, dt || 9);
    this.#at.z = approach(this.#at.z, this.home.z, 2, dt || 9);
    // Using home.x as a phase makes rocks with different homes bob out of step.
    this.position.copy(this.#at).y += this.#drop + 0.03 * Math.sin(1.1 * t + this.home.x);
    const wins = this.#fate === 'rises';
    this.scale.setScalar(approach(this.scale.x, wins ? 1.7 : 1, 2, dt));
    this.#cup.visible = wins;
    this.#cup.rotation.y = 0.8 * t;
    this.rotation.z = approach(this.rotation.z, sinks ? 0.5 : 0, 1.2, dt);
    // On the last life the light wavers between 0.1 and 1; with any other count, zero included, it
    // is steady at 1.
    const flicker = this.#lives === 1 ? 0.55 + 0.45 * Math.sin(9 * t) * Math.sin(5.3 * t) : 1;
    this.#shine.material.opacity = (this.#active ? 0.65 : 0.25) * flicker;
    for (let index = 0; index < MOST; index++) {
      const crystal = this.#crystals[index];
      if (!crystal) continue;
      crystal.visible = index < this.#lives;
      // Crystals share the circle evenly: three lives stand 120 degrees apart. The floor of 1
      // avoids dividing by zero when no lives are left.
      const angle = 0.5 * t + (2 * Math.PI * index) / Math.max(1, this.#lives);
      // A lone crystal sits over the middle, unless its player has won: then the circle widens to
      // 0.62, around the cup.
      const across = wins ? 0.62 : this.#lives > 1 ? 0.34 : 0;
      crystal.position.set(across * Math.cos(angle), 0.72 + 0.05 * Math.sin(2 * t + index), across * Math.sin(angle));
      crystal.rotation.y = t + index;
      crystal.material.emissiveIntensity = (this.#active ? 0.6 : 0.2) * flicker;
    }
  }
}
