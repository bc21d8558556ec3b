/*
 * Lets pins rain: begin() spreads the whole pool over heights from 3 to 9, and the step handed to
 * the pool then speeds the pins up and sends those that sink below the floor back to the top.
 */
import type { BufferGeometry } from 'three';
import { range } from '../../../../common/numbers';
import { randomAround, randomIn } from '../../../scene/easing';
import { type Piece, PiecePool } from '../../../scene/pieces';
import { pinPaint } from './rack';

const PINS = 26;
const SIZE = 0.7;
const GRAVITY = 3;
const FLOOR_Y = -0.5;
const PARTY_S = 60;

/**
 * Sets a new velocity too, or a pin that comes round again would keep the speed gathered in its
 * last fall.
 */
function drop(piece: Piece, y: number): void {
  piece.position.set(randomAround(3.5), y, -randomIn(1, 7));
  piece.velocity.set(0, -randomIn(1, 2), 0);
}

/** What a perfect game brings down. */
export class PinRain extends PiecePool {
  constructor(shape: BufferGeometry) {
    super(shape, pinPaint(), PINS, (piece, dt) => {
      piece.velocity.y -= GRAVITY * dt;
      if (piece.position.y < FLOOR_Y) drop(piece, randomIn(5, 7));
    });
    this.visible = false;
  }

  begin(): void {
    for (const _ of range(1, PINS)) {
      const piece = this.takeOldest(PARTY_S);
      drop(piece, randomIn(3, 9));
      piece.scale.setScalar(SIZE);
      piece.rotation.set(randomAround(3), randomAround(3), randomAround(3));
      piece.spin.set(randomAround(2.5), randomAround(2.5), randomAround(2.5));
    }
  }
}
