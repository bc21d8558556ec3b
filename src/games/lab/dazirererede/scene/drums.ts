/*
 * Beats two drums in time with `show.t` and poses a drummer beside each. `update` derives the beat
 * number and the share of the beat gone by from the time alone, so both drums and their rings stay
 * in step. It calls `onBeat` as each new beat is first seen while the drums are sounding. Without
 * the drum model the list is empty and nothing is drawn, though `onBeat` still fires.
 */
import { AdditiveBlending, Group, Mesh, MeshBasicMaterial, type Object3D, RingGeometry } from 'three';
import { Tint } from '../../../scene/materials';
import type { RigCharacter } from '../../../scene/rig/character';
import { poseRigCharacter } from '../../../scene/rig/poser';
import { fit, placed } from '../../../scene/shapes';
import { TEAMS } from '../logic';
import type { Team } from '../state';
import { pushWay } from './layout';
import type { Props, Show } from './show';
import { enlist } from './soldiers';

const BEATS_PER_S = 2.6;
const LEDGE_Y = 2.2;

interface Drum {
  team: Team;
  drum: Object3D;
  ring: Mesh<RingGeometry, MeshBasicMaterial>;
  drummer: RigCharacter | undefined;
}

function drummerAct(team: Team, { mode, winner, hush }: Show, beating: boolean): string {
  if (mode === 'final' && winner !== team) return 'slump';
  if (beating) return 'pump';
  return hush > 0.5 ? 'look' : 'idle';
}

/** The two war drums on their rocks behind the bridge. */
export class Drums extends Group {
  readonly #drums: Drum[];
  readonly #onBeat: () => void;
  /**
   * Matches no beat number, so a first frame that is already beating counts as a new beat.
   */
  #beat = -1;

  constructor(props: Props, onBeat: () => void) {
    super();
    const model = props.models.get('wardrum');
    this.#onBeat = onBeat;
    this.#drums = model ? TEAMS.map((team) => this.#setUp(props, model, team)) : [];
    this.position.y = LEDGE_Y;
  }

  update(show: Show): void {
    const beating = show.mode === 'final' || (show.dusk > 0.4 && show.hush < 0.5);
    const beat = Math.floor(show.t * BEATS_PER_S);
    const share = show.t * BEATS_PER_S - beat;
    // A sharp hit that dies away within the beat: 1 at its start, about 0.03 halfway through.
    const thump = beating ? Math.exp(-7 * share) : 0;
    if (beating && beat !== this.#beat) this.#onBeat();
    // Kept up to date in silence too, so drums that start in the middle of a beat wait for the
    // next one to sound.
    this.#beat = beat;
    for (const { team, drum, ring, drummer } of this.#drums) {
      drum.scale.setScalar(1 + 0.07 * thump);
      drum.position.y = 0.1 * thump;
      ring.visible = beating && share < 0.5;
      // Reaches 0 at half a beat, exactly when the ring is hidden; beyond that the value would be
      // negative.
      ring.material.opacity = 0.7 * (1 - 2 * share);
      ring.scale.setScalar(1 + 4.8 * share);
      if (!drummer) continue;
      drummer.act = drummerAct(team, show, beating);
      poseRigCharacter(drummer, show.t);
    }
  }

  #setUp(props: Props, model: Object3D, team: Team): Drum {
    const way = pushWay(team);
    const color = props.colors[team];
    const drum = placed(fit(model, 2.5), -way * 3.9, 0, -7.8, way * 0.25);
    const glow = new MeshBasicMaterial({ color, blending: AdditiveBlending, transparent: true, depthWrite: false });
    // The height is relative to the group, which is itself raised by `LEDGE_Y`.
    const ring = placed(new Mesh(new RingGeometry(0.8, 1, 48), glow), -way * 3.9, 4.6 - LEDGE_Y, -6.8);
    const drummer = props.light ? undefined : enlist(props, team, 2 + team, 1.1);
    new Tint(color).applyTo(drum);
    this.add(drum, ring);
    if (drummer) this.add(Object.assign(drummer, { x: -way * 2.15, z: -7.5, yaw: -Math.PI / 2 - way * 0.5 }).root);
    return { team, drum, ring, drummer };
  }
}
