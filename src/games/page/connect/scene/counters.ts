/*
 * Keeps a set of 3D counters in step with the grid. `match` compares the pieces with a new grid
 * and starts drops, knocks or removals; `step` then moves them frame by frame and lights a winning
 * line. A piece is in `#pieces` while it belongs to the grid and in `#flying` once knocked out.
 * The listener hears of drops, bounces and knocks.
 */
import { Group, type LatheGeometry, Mesh, type MeshPhongMaterial, type Vector3 } from 'three';
import { approach } from '../../../scene/easing';
import { type Cell, EVERY_CELL, type Grid, ownerAt, type Seat } from '../grid';
import { SIDES } from '../look';
import { discGeometry, discMaterial } from './disc';
import { cellX, cellY, FLOOR_Y, TOP_Y } from './layout';

/**
 * `bounceOver` is the landing speed needed to bounce, and `rebound` the share of speed kept. A
 * landing at 10 bounces back at 3.2, lands again at about that speed, leaves at about 1 and then
 * comes to rest.
 */
const DROP = { above: 1.5, queued: 1.1, gravity: 30, bounceOver: 2.2, rebound: 0.32, mostBounces: 3 };
const FLIGHT = { up: 4, out: 7, gravity: 18, spin: 9 };
const GLOW = { emission: 0.35, swell: 0.08, radiansPerS: 8 };
const BEATEN_SHADE = 0.3;

interface Listener {
  dropped(column: number): void;
  bounced(bounce: number): void;
  knocked(at: Vector3, seat: Seat): void;
}

class Piece extends Mesh<LatheGeometry, MeshPhongMaterial> {
  speed = 0;
  bounces = 0;
  /**
   * Stays true through the bounces, until the piece comes to rest.
   */
  falling = true;

  constructor(
    readonly cell: Cell,
    readonly seat: Seat,
    geometry: LatheGeometry,
    material: MeshPhongMaterial,
  ) {
    super(geometry, material);
    this.castShadow = true;
  }
}

/** The counters on screen, which fall, fly out or vanish until they match the grid. */
export class Counters extends Group {
  readonly #shapes = [discGeometry(0), discGeometry(1)] as const;
  /**
   * Two materials are shared by the pieces, so one change of shade or glow shows on every piece
   * that wears it.
   */
  readonly #plain = discMaterial();
  readonly #glowing = discMaterial();
  #pieces: Piece[] = [];
  #flying: Piece[] = [];
  #line: Piece[] = [];

  constructor(private readonly listener: Listener) {
    super();
  }

  /** There is a winning line, and its last counter has landed. */
  get lineStands(): boolean {
    // The first bounce counts as landed, so the glow need not wait for the piece to settle.
    for (const piece of this.#line) if (piece.falling && !piece.bounces) return false;
    return this.#line.length > 0;
  }

  match(grid: Grid, winLine: readonly Cell[] | null, knockedColumn: number | null): void {
    // A cell that changed hands counts as gone too. Old pieces must leave before the new ones are
    // added, or `#at` would find them and no drop would start.
    const gone = this.#pieces.filter(({ cell, seat }) => ownerAt(grid, cell) !== seat);
    this.#pieces = this.#pieces.filter((piece) => !gone.includes(piece));
    for (const piece of gone) {
      if (piece.cell[0] === knockedColumn) this.#knock(piece);
      else this.remove(piece);
    }
    // Goes from the bottom up, so the lower counter of a double drop is queued first.
    for (const cell of EVERY_CELL) {
      const seat = ownerAt(grid, cell);
      if (seat !== undefined && !this.#at(cell)) this.#drop(cell, seat);
    }
    // Must follow the drops, because the winning counter may have been added just now.
    this.#line = winLine?.flatMap((cell) => this.#at(cell) ?? []) ?? [];
    for (const piece of this.#pieces) {
      piece.material = this.#line.includes(piece) ? this.#glowing : this.#plain;
      // Undoes the swelling of a piece that was in a line before.
      piece.scale.setScalar(1);
    }
    this.#glowing.emissive.set(SIDES[this.#line[0]?.seat ?? 0].colour);
  }

  step(dt: number, t: number): void {
    for (const piece of this.#pieces) if (piece.falling) this.#fall(piece, dt);
    for (const piece of this.#flying) if (piece.parent) this.#fly(piece, dt);

    const won = this.lineStands;
    // Swings between 0 and 2, so the glow peaks at 0.7 and the scale at 1.08.
    const pulse = won ? 1 + Math.sin(GLOW.radiansPerS * t) : 0;
    this.#glowing.emissiveIntensity = GLOW.emission * pulse;
    for (const piece of this.#line) piece.scale.setScalar(1 + (GLOW.swell * pulse) / 2);
    // Dims the pieces outside the line while it stands, and brings them back afterwards.
    this.#plain.color.setScalar(approach(this.#plain.color.r, won ? BEATEN_SHADE : 1, 6, dt));
  }

  #at([column, row]: Cell): Piece | undefined {
    return this.#pieces.find(({ cell }) => cell[0] === column && cell[1] === row);
  }

  #drop(cell: Cell, seat: Seat): void {
    const [column] = cell;
    // Counters still falling in the column push the start higher: the first begins 1.5 above the
    // top, a second 2.6, so they do not overlap.
    const ahead = this.#pieces.filter((piece) => piece.falling && piece.cell[0] === column).length;
    const piece = new Piece(cell, seat, this.#shapes[seat], this.#plain);
    piece.position.set(cellX(column), TOP_Y + DROP.above + DROP.queued * ahead, 0);
    this.#pieces.push(piece);
    this.add(piece);
    this.listener.dropped(column);
  }

  #fall(piece: Piece, dt: number): void {
    const restY = cellY(piece.cell[1]);
    piece.speed -= DROP.gravity * dt;
    piece.position.y = Math.max(restY, piece.position.y + piece.speed * dt);
    if (piece.position.y > restY) return;
    // Decided on the landing speed, which is negative here, so it must come before the next line
    // turns it round.
    piece.falling = -piece.speed > DROP.bounceOver && piece.bounces < DROP.mostBounces;
    piece.speed *= -DROP.rebound;
    if (piece.falling) this.listener.bounced(piece.bounces++);
  }

  #knock(piece: Piece): void {
    piece.speed = FLIGHT.up;
    // The piece stays a child of the group and so stays visible. Pieces that have already left the
    // scene are cleared from the list here.
    this.#flying = [...this.#flying.filter(({ parent }) => parent), piece];
    // Hands over the piece's own position, which goes on changing as it flies; a listener that
    // needs the starting point must copy it.
    this.listener.knocked(piece.position, piece.seat);
  }

  #fly(piece: Piece, dt: number): void {
    piece.speed -= FLIGHT.gravity * dt;
    piece.position.y += piece.speed * dt;
    piece.position.z += FLIGHT.out * dt;
    piece.rotation.x += FLIGHT.spin * dt;
    piece.rotation.y += (FLIGHT.spin / 3) * dt;
    // Lets the piece fall 3 units below the floor before taking it out of the scene.
    if (piece.position.y < FLOOR_Y - 3) this.remove(piece);
  }
}
