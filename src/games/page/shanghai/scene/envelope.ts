/*
 * Builds a glowing paper letter with a seal on both faces and keeps it floating over one stone.
 * `put` sets its place and shows or hides it, and `step` then bobs it around the height that `put`
 * stored in `#floor`. So `put` with a stone has to come before `step`.
 */
import { BoxGeometry, Group, Mesh, MeshStandardMaterial, type Sprite } from 'three';
import { glow } from '../../../scene/glow';
import { Painting, plate } from '../../../scene/painting';
import { shadowed } from '../../../scene/shapes';
import { SIGN_FONT } from '../signs';
import { stoneAt } from './path';

/** The red envelope that floats over its stone. */
export class Envelope extends Group {
  readonly #halo: Sprite = glow('#ffd866', 4.5, 0.6);
  #floor = 0;

  constructor() {
    super();
    const paper = new MeshStandardMaterial({
      color: '#d0122f',
      emissive: '#7a0014',
      emissiveIntensity: 0.5,
      roughness: 0.55,
    });
    const seal = new Painting(128, 128).paint((pen) => {
      pen.fillStyle = '#e0aa1c';
      pen.beginPath();
      // The angle runs to 7, a little past a full turn of about 6.28, so the disc closes.
      pen.arc(64, 64, 54, 0, 7);
      pen.fill();
      pen.fillStyle = '#9e0c24';
      pen.textAlign = 'center';
      pen.textBaseline = 'middle';
      pen.font = `84px ${SIGN_FONT}`;
      pen.fillText('福', 64, 68);
    });
    const front = plate(seal, 0.7);
    front.position.z = 0.07;
    const back = front.clone();
    back.position.z = -0.07;
    back.rotation.y = Math.PI;
    const letter = new Group().add(shadowed(new Mesh(new BoxGeometry(0.9, 1.25, 0.12), paper)), front, back);
    this.add(this.#halo, letter);
    this.scale.setScalar(1.5);
    this.visible = false;
  }

  put(stone: number | null): void {
    this.visible = stone !== null;
    if (stone === null) return;
    stoneAt(stone, this.position).y += 1.8;
    this.#floor = this.position.y;
  }

  step(t: number): void {
    this.position.y = this.#floor + 0.2 * Math.sin(2 * t);
    // Child 1 is the letter, because the constructor adds the halo first; another order would spin
    // the halo.
    this.children[1]?.rotation.set(0, 1.6 * t, 0);
    this.#halo.material.opacity = 0.5 + 0.2 * Math.sin(4 * t);
  }
}
