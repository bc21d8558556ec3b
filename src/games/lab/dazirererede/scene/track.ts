/*
 * Builds the ram's measuring pieces: a painted board with a gold pointer along the front, and a
 * row of torch-lit posts with numbered plaques behind. `setLength` repaints the board and decides
 * which posts stand for that track length. `update` then moves the pointer and animates the flames
 * from the current `Show`, while `flare` sends puffs out of the flames. The posts share one list
 * of those standing, which `setLength` fills, so `flare` and the posts' `update` do nothing before
 * its first call.
 */
import {
  AdditiveBlending,
  BoxGeometry,
  ConeGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  Vector3,
} from 'three';
import { range } from '../../../../common/numbers';
import { happens } from '../../../scene/easing';
import { Painting } from '../../../scene/painting';
import { Copies, type Fitted, fit, frontAt, merged, placed, shadowed } from '../../../scene/shapes';
import { PUFFS, SPARKS } from './effects';
import { GOLD, RAM_TRAVEL, WALKWAY_Y } from './layout';
import type { Props, Show } from './show';
import { drawPlaque, drawTrack, sign, TRACK_BOARD_LENGTH } from './signs';
import { flame } from './surfaces';

const BOARD = { y: -0.3, z: 3.59, height: 0.95, depth: 0.12 };
const POSTS = { y: WALKWAY_Y, z: -2.595, most: 5 };

/**
 * Leaves out both gates, as the range stops one step short of them. A length of 15 gives -10, -5,
 * 0, 5, 10, while 16 gives only -10, 0, 10. From 31 on there would be more positions than
 * `POSTS.most`, and `setLength` ignores the surplus at the right-hand end.
 */
function markedPositions(len: number): number[] {
  const every = len > 15 ? 10 : 5;
  return range(1 - len, len - 1).filter((pos) => pos % every === 0);
}

interface Marker {
  group: Group;
  plaque: Painting;
  flame: Mesh;
}

/** The numbered posts along the back of the bridge, each with a torch. */
class Posts extends Group {
  readonly #props: Props;
  readonly #copies: Copies;
  /**
   * One material serves all the torches, so they brighten together; only size, tilt and visibility
   * differ from flame to flame.
   */
  readonly #fire = new MeshBasicMaterial({ map: flame(), blending: AdditiveBlending, transparent: true });
  readonly #markers: Marker[];
  readonly #flameY: number;
  #standing: Marker[] = [];

  constructor(props: Props, post: Fitted) {
    super();
    const height = post.size.y;
    const plaqueY = 0.421 * height;
    const plaqueZ = frontAt(post, plaqueY) + 0.02;
    this.#props = props;
    this.#copies = new Copies(post, POSTS.most);
    this.#flameY = height + 0.35;
    // A transparent flame that wrote depth could cut holes in whatever is drawn behind it
    // afterwards.
    this.#fire.depthWrite = false;
    this.#markers = range(1, POSTS.most).map(() => {
      const plaque = new Painting(256, 128);
      const panel = placed(new Mesh(new PlaneGeometry(1.36, 0.68), sign(plaque)), 0, plaqueY, plaqueZ);
      const burning = placed(new Mesh(new PlaneGeometry(0.75, 1.3), this.#fire), 0, this.#flameY, 0);
      return { group: new Group().add(panel, burning), plaque, flame: burning };
    });
    placed(this, 0, POSTS.y, POSTS.z).add(this.#copies, ...this.#markers.map(({ group }) => group));
  }

  setLength(len: number): void {
    const positions = markedPositions(len);
    for (const [index, { group, plaque }] of this.#markers.entries()) {
      const pos = positions[index];
      group.visible = pos !== undefined;
      if (pos === undefined) continue;
      // Scales steps to scene units: on a track of 10, position 5 stands at half of `RAM_TRAVEL`.
      group.position.x = (pos * RAM_TRAVEL) / len;
      plaque.paint((pen) => drawPlaque(pen, this.#props.colors, pos));
    }
    // Must follow the loop, which sets both the visibility and the x that the post copies are
    // stood at.
    this.#standing = this.#markers.filter(({ group }) => group.visible);
    this.#copies.standAt(this.#standing.map(({ group }) => group.position));
  }

  flare(): void {
    for (const marker of this.#standing) {
      this.#props.effects.puffs.puff(marker.flame.getWorldPosition(new Vector3()), 2, PUFFS.flare);
    }
  }

  update({ t, dusk }: Show, dt: number): void {
    this.#fire.opacity = dusk * (0.82 + 0.1 * Math.sin(19 * t));
    for (const marker of this.#standing) {
      const { x } = marker.group.position;
      marker.flame.visible = dusk > 0.02;
      // Adding x to the phase keeps neighbouring flames from flickering in step.
      marker.flame.scale.set(1 + 0.08 * Math.sin(15 * t + x), 1 + 0.14 * Math.sin(11 * t + 3 * x), 1);
      marker.flame.rotation.z = 0.08 * Math.sin(7 * t + 2 * x);
      if (dusk > 0.6 && happens(5, dt)) this.#props.effects.spark(SPARKS.ember, 1, x, POSTS.y + this.#flameY, POSTS.z);
    }
  }
}

/** Everything that measures the ram's way: the board along the front of the bridge, and the posts behind. */
export class Track extends Group {
  readonly posts: Posts | undefined;
  readonly #props: Props;
  readonly #picture = new Painting(2048, 80);
  readonly #marker: Mesh;

  constructor(props: Props) {
    super();
    this.#props = props;
    const post = props.models.get('markerpost');
    // The plank is larger than the painted face, leaving a rim of 0.1 at each end and 0.07 above
    // and below.
    const plank = new BoxGeometry(TRACK_BOARD_LENGTH + 0.2, BOARD.height + 0.14, BOARD.depth);
    const face = new Mesh(new PlaneGeometry(TRACK_BOARD_LENGTH, BOARD.height), sign(this.#picture));
    // Four sides make the cone a pyramid; it is turned to point down and flattened to half its
    // depth.
    const pointer = new ConeGeometry(0.36, 0.62, 4).rotateX(Math.PI).scale(1, 1, 0.5);
    const gold = new MeshStandardMaterial({ color: GOLD, emissive: 0x8a5a00, roughness: 0.35, flatShading: true });
    this.#marker = placed(shadowed(new Mesh(pointer, gold)), 0, BOARD.y + BOARD.height / 2 + 0.12, BOARD.z + 0.16);
    this.add(
      placed(merged([plank], new MeshLambertMaterial({ color: 0x4a2c16 })), 0, BOARD.y, BOARD.z),
      placed(face, 0, BOARD.y, BOARD.z + BOARD.depth / 2 + 0.01),
      this.#marker,
    );
    this.posts = post && new Posts(props, fit(post, 1.59));
    if (this.posts) this.add(this.posts);
  }

  setLength(len: number): void {
    this.#picture.paint((pen) => drawTrack(pen, this.#props.colors, len));
    this.posts?.setLength(len);
  }

  update(show: Show, dt: number): void {
    this.#marker.position.x = show.run.trackX;
    this.posts?.update(show, dt);
  }
}
