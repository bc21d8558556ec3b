/*
 * Runs one villager: the figure, its tool, its name tag and its moves towards the beastie and
 * back. enter() gives name, colour and role and belongs before liveAt(), which picks the resting
 * pose by role. bash(), knockDown(), celebrate() and despair() each stop what was under way and
 * then queue their own steps. show() has to run every frame, since it moves the actor on and eases
 * swing, ring and tag. Where a villager returns to depends on `active`, so the way home is checked
 * again on arrival.
 */
import { CylinderGeometry, Group, MeshStandardMaterial, type Object3D, type Sprite, Vector3 } from 'three';
import { cutName } from '../../../../common/names';
import { clamp } from '../../../../common/numbers';
import { approach, randomIn } from '../../../scene/easing';
import { Tint } from '../../../scene/materials';
import { card, fittedText, Painting, type Pen } from '../../../scene/painting';
import { Actor } from '../../../scene/rig/actor';
import { buildRigCharacter } from '../../../scene/rig/builder';
import { hold } from '../../../scene/rig/hands';
import { fit, merged } from '../../../scene/shapes';
import { ROLE } from '../logic';
import type { Role } from '../state';

const SIZE = 1.25;
const TAG = { width: 320, height: 128, units: 0.64 };
const NAME_LETTERS = 10;
const GLOW = 0.12;
const RUN = { speed: 13 };
const UP = { leastZ: 7.9, seenFromZ: 18.6 };
/** How each job is waited out. */
const RESTS: Record<Role, string> = { basher: 'idle', mender: 'keep', warden: 'keep', lookout: 'look' };
/** The prop's turn in the hand: ready, drawn back and through. */
const SWING = { ready: 0, back: -0.9, through: 1.5, perS: 18 };

/**
 * Three tubes along z, each wider than the one before. Neighbours overlap by 0.05, so no gap shows
 * between them.
 */
function telescope(): Object3D {
  const tube = (radius: number, from: number, to: number) =>
    new CylinderGeometry(radius, radius, to - from, 10).rotateX(Math.PI / 2).translate(0, 0, (from + to) / 2);
  const brass = new MeshStandardMaterial({ color: '#e0a93a', roughness: 0.35 });
  return merged([tube(0.05, -0.25, 0), tube(0.065, -0.05, 0.25), tube(0.085, 0.2, 0.5)], brass);
}

/** Each job's tool, as its holder's hand has it. */
function toolOf(role: Role, models: ReadonlyMap<string, Object3D>): Object3D {
  const made = (name: string, size: number, turn: Vector3, away = 0) => {
    const model = models.get(name);
    const tool = new Group();
    // A missing model gives an empty group, so the caller still has something to put in the hand.
    if (!model) return tool;
    const thing = fit(model, size);
    thing.rotation.set(turn.x, turn.y, turn.z);
    thing.position.set(0, 0, away);
    return tool.add(thing);
  };
  if (role === 'basher') return made('rollingpin', 0.22, new Vector3(-Math.PI / 2, 0, 0));
  if (role === 'mender') return made('plaster', 0.75, new Vector3(Math.PI, 0, 0));
  if (role === 'warden') return made('dustbinlid', 0.8, new Vector3(Math.PI / 2, 0, 0));
  return telescope();
}

/** A villager with a job, a tool and a name. */
export class Hero extends Actor {
  readonly home = new Vector3();
  /** Running at the beastie. */
  out = false;
  active = false;
  tagged = true;
  role: Role = 'basher';
  readonly #tint = new Tint('#fff', GLOW);
  readonly #painting = new Painting(TAG.width, TAG.height);
  readonly #tag: Sprite;
  readonly #tagY: number;
  #tool: Group | undefined;
  #swing = 0;
  #swingT = 0;
  #step = new Vector3();

  constructor(
    model: Object3D,
    private readonly models: ReadonlyMap<string, Object3D>,
    seat: number,
  ) {
    super(buildRigCharacter(model, seat), SIZE);
    const { mesh, ring, table } = this.character;
    this.#tint.applyTo(mesh);
    ring.scale.setScalar(1.2);
    this.#tag = card(this.#painting, TAG.units, true);
    // Anchored at its bottom edge, so the tag grows upwards and not into the head.
    this.#tag.center.set(0.5, 0);
    this.#tagY = Math.max(...table.map(([, top]) => top)) + 0.06;
    this.character.seed = 1.7 * seat + 0.3;
    this.carries = true;
    this.add(this.#tag);
  }

  enter(name: string, color: string, role: Role): void {
    // The role starts as basher, so a first basher looks unchanged; the check for a tool makes
    // sure one is still made.
    if (this.role !== role || !this.#tool) {
      this.#tool?.removeFromParent();
      this.#tool = hold(this.character, 1, toolOf(role, this.models));
    }
    this.role = role;
    this.#tint.color.set(color);
    this.character.ring.material.color.set(color);
    const job = ROLE[role];
    this.#painting.show(`${name} ${color} ${role}`, (pen) => paintTag(pen, name, color, job.name, job.color));
  }

  liveAt(home: Vector3): void {
    this.home.copy(home);
    this.settleIn();
  }

  /** At home, on both feet, whatever was under way. */
  settleIn(): void {
    this.out = false;
    this.#swing = this.#swingT = SWING.ready;
    this.rest = RESTS[this.role];
    this.stand(this.post);
    // Looks from where it stands, so this has to come after stand().
    this.#look();
    this.settle();
  }

  /** Home, or for whoever is up nearer to the camera than the others. */
  get post(): Vector3 {
    const { x, z } = this.home;
    // Answers the one shared vector, which the next read overwrites. Copy it to keep it.
    if (!this.active) return this.#step.copy(this.home);
    const nearer = Math.max(z + 0.6, UP.leastZ);
    // Coming forward, x shrinks with the distance to z = 18.6, so seen from there the villager
    // keeps its direction. A home at x = -4.9, z = 7.4 gives z = 8 and x = -4.9 * 10.6 / 11.2,
    // about -4.64.
    return this.#step.set((x * (UP.seenFromZ - nearer)) / (UP.seenFromZ - z), 0, nearer);
  }

  /** Half towards the beastie, half towards the camera. */
  #look(): void {
    // Uses the side of home, so both groups turn inwards; a home at x = 0 would face straight
    // ahead.
    this.face(this.position.x - Math.sign(this.home.x) * 0.7, this.position.z + 0.72);
  }

  goHome(then?: () => void): this {
    // Cloned because `post` is read again on arrival, which would change the target itself.
    this.walk(this.post.clone(), RUN);
    return this.call(() => {
      this.out = false;
      // Whose turn it is may have changed on the way.
      if (this.position.distanceTo(this.post) > 0.1) {
        // Passes `then` on, so it runs once, at the place that finally counts.
        this.goHome(then);
        return;
      }
      this.#look();
      then?.();
    });
  }

  setActive(active: boolean): void {
    if (active === this.active) return;
    this.active = active;
    // Someone out or busy is left alone; a way home already queued reads the new post when it
    // starts or ends.
    if (!this.out && !this.busy) this.goHome();
  }

  /** Runs at a point beside the beastie and swings. Answers the seconds until the blow. */
  bash(to: Vector3, hits: () => void, pleased: boolean): number {
    // Read before `out` is set: a villager already at the beastie needs only 0.16 s for the next
    // blow, one from home 0.5 s.
    const windS = this.out ? 0.16 : 0.5;
    this.stop();
    this.out = true;
    this.#swingT = SWING.back;
    // Lasts slightly longer than the run, so the pose holds until the blow takes over.
    this.act('six', windS + 0.02);
    this.run(to, { seconds: windS })
      .call(() => {
        this.#swingT = SWING.through;
        this.act('keep', 0.45);
        hits();
      })
      .wait(0.6)
      .call(() => {
        this.#swingT = SWING.ready;
      });
    // Queued behind the blow, the pause of 0.6 s and the lowering of the tool.
    this.goHome(() => pleased && this.act('pump', 1));
    return windS;
  }

  knockDown(): void {
    const { character } = this;
    this.stop();
    this.out = false;
    character.flailT = 0.9;
    character.fallT = 1;
    // A random time, so villagers knocked down together get up one after another.
    this.wait(randomIn(0.9, 1.2)).call(() => {
      character.fallT = 0;
    });
    this.wait(0.3).goHome();
  }

  /** Comes to the party. */
  celebrate(at: Vector3): void {
    this.stop();
    this.run(at, { speed: 7 }).call(() => {
      // Faces a far point along +z, where the camera is, and starts the party only once there.
      this.face(0, 40);
      this.character.party = true;
    });
  }

  despair(odd: boolean): void {
    this.stop();
    this.act('slump');
    this.act(odd ? 'clap' : 'six', 1.2);
  }

  show(t: number, dt: number): void {
    const { character, active } = this;
    const { ring } = character;
    // Comes first, since the lines below read how far the figure has fallen and whether it is in
    // the air.
    this.update(dt, t);
    this.#swing = approach(this.#swing, this.#swingT, SWING.perS, dt);
    if (this.#tool) this.#tool.children[0]?.rotation.set(-this.#swing, 0, 0);
    const down = clamp(character.fall, 0, 1);
    ring.visible = down < 0.4 && !this.airborne;
    ring.material.opacity = active ? 1 : 0.7;
    ring.scale.setScalar(active ? 1.6 + 0.16 * Math.sin(6 * t) : 1.2);
    this.#tag.visible = this.tagged;
    const size = (active ? 1.15 : 1) * TAG.units;
    // Only the width is eased and the height is worked out from it, so the tag keeps its shape. At
    // rest the width goes to 0.64 * 320 / 128 / 1.25 = 1.28, and the height to 0.512.
    this.#tag.scale.x = approach(this.#tag.scale.x, (size * TAG.width) / TAG.height / SIZE, 8, dt);
    this.#tag.scale.y = (this.#tag.scale.x * TAG.height) / TAG.width;
    // Lying flat, the tag sinks to 40 percent of its height.
    this.#tag.position.y = this.#tagY * (1 - 0.6 * down) + (active ? 0.05 + 0.04 * Math.sin(5 * t) : 0);
    // Draws the active villager's tag over the others.
    this.#tag.renderOrder = active ? 21 : 20;
  }
}

function paintTag(pen: Pen, name: string, color: string, job: string, jobColor: string): void {
  const { width } = TAG;
  const pill = (y: number, height: number, half: number, fill: string, edge: string) => {
    pen.beginPath();
    pen.roundRect(width / 2 - half, y, 2 * half, height, height / 2);
    pen.fillStyle = fill;
    pen.strokeStyle = edge;
    pen.lineWidth = 6;
    pen.stroke();
    pen.fill();
  };
  const shown = cutName(name, NAME_LETTERS).toUpperCase();
  // Half the pill's width grows by 14 a letter: 3 letters or fewer give 66, 9 or more give 150,
  // which leaves room for the edge on the 320 wide canvas.
  pill(6, 64, clamp(24 + 14 * shown.length, 66, 150), color, '#fffaf0');
  fittedText(pen, shown, width / 2, 41, { px: 46, width: 272 });
  // In the lobby the jobs introduce themselves.
  if (shown === job.toUpperCase()) return;
  pill(82, 38, 14 + 8.5 * job.length, '#1c140e', '#1c140e');
  fittedText(pen, job.toUpperCase(), width / 2, 102, { px: 25, width: 150, fill: jobColor, outline: false });
}
