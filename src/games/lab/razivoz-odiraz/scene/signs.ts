/*
 * Paints the kitchen's signs: a hanging board for each station, the banner with the current
 * course, and the numbered cards. Words and moving are kept apart: show repaints a sign, while pop
 * merely starts a jolt that update lets fade. For that, update has to run each frame, and it
 * changes scale, tilt and halo without touching the painting.
 */
import { BoxGeometry, Group, Mesh, MeshLambertMaterial, type Sprite } from 'three';
import { cutName } from '../../../../common/names';
import { approach } from '../../../scene/easing';
import { glow } from '../../../scene/glow';
import { fittedText, heavyText, Painting, type Pen, plate } from '../../../scene/painting';
import type { Station } from '../state';
import { STATION } from '../view';
import { STATION_X } from './layout';

const SIGN = { width: 512, height: 208, units: 0.5, y: 3.05, z: -0.95 };
const NAME_LETTERS = 14;
const INK = '#3a1f10';
const CREAM = '#f8ecd0';

function board(pen: Pen, width: number, height: number, trim: string): void {
  pen.fillStyle = CREAM;
  pen.beginPath();
  pen.roundRect(4, 4, width - 8, height - 8, 26);
  pen.fill();
  pen.lineWidth = 12;
  pen.strokeStyle = trim;
  pen.stroke();
}

/** Hangs over a station and names it, with whoever works there now. */
export class StationSign extends Group {
  readonly #map = new Painting(SIGN.width, SIGN.height);
  readonly #halo: Sprite;
  #lit = 0;
  #pop = 0;
  on = false;

  constructor(private readonly station: Station) {
    super();
    const { color } = STATION[station];
    this.#halo = glow(color, 2.3, 0);
    this.#halo.position.z = -0.1;
    const wires = [-0.42, 0.42].map((x) => {
      const wire = new Mesh(new BoxGeometry(0.015, 1.1, 0.015), new MeshLambertMaterial({ color: INK }));
      wire.position.set(x, 0.78, -0.02);
      return wire;
    });
    this.add(this.#halo, ...wires, plate(this.#map, SIGN.units));
    this.position.set(STATION_X[station], SIGN.y, SIGN.z);
    // Paints the sign at once with its station name, so it isn't blank before somebody works
    // there.
    this.show(null);
  }

  show(player: { name: string; color: string } | null): void {
    this.on = !!player;
    const { name, color } = STATION[this.station];
    const { width, height } = SIGN;
    // The key holds the two things about the player that the drawing depends on. The station needs
    // no place in it, as it never changes for a sign.
    this.#map.show(`${player?.name} ${player?.color}`, (pen) => {
      board(pen, width, height, player?.color ?? color);
      const label = name.toUpperCase();
      if (!player) {
        // With nobody at the station its name has the whole board: centred, and at 112 px instead
        // of 66.
        fittedText(pen, label, width / 2, height / 2 + 6, { px: 112, width: 440, fill: INK, outline: false });
        return;
      }
      fittedText(pen, label, width / 2, 58, { px: 66, width: 400, fill: INK, outline: false });
      pen.fillStyle = player.color;
      pen.beginPath();
      pen.roundRect(34, 96, width - 68, 86, 40);
      pen.fill();
      // Long names are cut to the letter limit first and then fitted into 402 px, which leaves a
      // margin inside the 444 px wide pill.
      const text = cutName(player.name, NAME_LETTERS).toUpperCase();
      fittedText(pen, text, width / 2, 142, { px: 70, width: width - 110, fill: '#17110c', outline: false });
    });
  }

  pop(): void {
    this.#pop = 1;
  }

  update(dt: number, t: number, panic: boolean): void {
    // In a panic the halo lights up on empty stations too.
    this.#lit = approach(this.#lit, this.on || panic ? 1 : 0, 5, dt);
    this.#pop *= Math.exp(-4 * dt);
    // The sign's x shifts the phase, so the three stations don't beat or sway in step.
    const beat = panic ? 0.6 + 0.4 * Math.abs(Math.sin(8 * t + this.position.x)) : 1;
    this.#halo.material.opacity = 0.45 * this.#lit * beat;
    // A sign that is fully lit and has just popped is 1.26 times its size; once the pop has faded,
    // 1.1 remains while it is lit.
    this.scale.setScalar(1 + 0.16 * this.#pop + 0.1 * this.#lit);
    this.rotation.z = 0.012 * Math.sin(1.1 * t + this.position.x) + 0.05 * this.#pop * Math.sin(12 * t);
  }
}

const BANNER = { width: 640, height: 176, units: 0.5 };

/** Over the hatch: what is being served. */
export class CourseBoard extends Group {
  readonly #map = new Painting(BANNER.width, BANNER.height);
  #pop = 0;

  constructor() {
    super();
    this.add(plate(this.#map, BANNER.units));
  }

  show(course: string): void {
    this.#map.show(course, (pen, width, height) => {
      board(pen, width, height, '#c9302c');
      heavyText(pen, 'NOW SERVING', width / 2, 48, 56, '#8a5a34', false);
      fittedText(pen, course.toUpperCase(), width / 2, 122, { px: 90, width: 540, fill: '#c9302c', outline: false });
    });
  }

  pop(): void {
    this.#pop = 1;
  }

  update(dt: number): void {
    this.#pop *= Math.exp(-3 * dt);
    this.scale.setScalar(1 + 0.14 * this.#pop);
  }
}

/**
 * Served outranks top: a served top table gets the green card with a tick and loses its star and
 * gold edge.
 */
export function drawCard(pen: Pen, width: number, height: number, number: number, served: boolean, top: boolean): void {
  pen.fillStyle = served ? '#4f9a2e' : CREAM;
  pen.beginPath();
  pen.roundRect(6, 6, width - 12, height - 12, 22);
  pen.fill();
  pen.lineWidth = 14;
  pen.strokeStyle = served ? '#2e6a18' : top ? '#e0a93a' : '#d8432e';
  pen.stroke();
  if (top && !served) heavyText(pen, '★', width / 2, 34, 44, '#e0a93a', false);
  const size = { px: 150, width: width - 60, fill: served ? '#fff' : INK, outline: false };
  // The number moves 10 px further down when the star takes the upper edge.
  fittedText(pen, served ? '✓' : String(number), width / 2, height / 2 + (top && !served ? 18 : 8), size);
}
