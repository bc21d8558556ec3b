/*
 * Paints a stand full of spectators into one texture, four times as wide as it is high. Rows go
 * from the top down, so each row's band cuts off the shirts of the row behind it, while raised
 * cards reach up over that row. A final dark gradient shades the whole picture.
 */
import { seededRandom } from './easing';
import { type Painting, tex, withStops } from './painting';

const SKINS = ['#f0c9a4', '#e3ae84', '#c98d62', '#8a5a3a'];
const HAIR = ['#2a1c14', '#5a3a22', '#a87a44', '#8d8a86', '#1b1b20'];
const SHIRTS = ['#d8232f', '#1f5fbf', '#ffd400', '#ffffff', '#2a2a34', '#ff7a00', '#00a35a', '#e84aa0', '#8fd0ff'];
const CROWD = { px: 2048, rows: 11, seats: 84, gangwayEvery: 14 };

/** Rows of people from the shoulders up, between gangways. Some wave, and some hold up a card. */
export const crowd = (): Painting =>
  tex(CROWD.px, CROWD.px / 4, (pen, width, height) => {
    // The fixed seed gives the same crowd each time. Everybody draws from this one stream, so an
    // added or dropped `random()` call changes all who are painted after it.
    const random = seededRandom(7);
    const pick = (from: readonly string[]) => from[Math.floor(random() * from.length)] ?? '';
    const row = height / CROWD.rows;
    const seat = width / CROWD.seats;
    const disc = (x: number, y: number, radius: number, colour: string) => {
      pen.fillStyle = colour;
      pen.beginPath();
      pen.arc(x, y, radius, 0, 2 * Math.PI);
      pen.fill();
    };
    pen.fillStyle = '#39424f';
    pen.fillRect(0, 0, width, height);
    for (let y = 0; y < CROWD.rows; y++) {
      pen.fillStyle = y % 2 ? '#465162' : '#3f4959';
      pen.fillRect(0, y * row, width, row);
      for (let x = 0; x < CROWD.seats; x++) {
        // Columns 0, 14, 28, 42, 56 and 70 stay free as gangways, and about 8% of the other seats
        // are empty.
        if (x % CROWD.gangwayEvery === 0 || random() < 0.08) continue;
        const at = { x: (x + 0.5 + 0.3 * (random() - 0.5)) * seat, y: (y + 0.52 + 0.16 * random()) * row };
        const skin = pick(SKINS);
        const shirt = pick(SHIRTS);
        pen.fillStyle = shirt;
        pen.beginPath();
        pen.roundRect(at.x - 0.42 * seat, at.y + 0.1 * row, 0.84 * seat, row, 0.3 * seat);
        pen.fill();
        // The arms take the shirt's colour still set on the pen, so they must come before `disc`
        // changes it.
        if (random() < 0.16) {
          pen.fillRect(at.x - 0.44 * seat, at.y - 0.42 * row, 0.16 * seat, 0.7 * row);
          pen.fillRect(at.x + 0.28 * seat, at.y - 0.42 * row, 0.16 * seat, 0.7 * row);
        }
        disc(at.x, at.y - 0.06 * row, 0.25 * seat, skin);
        // About three in ten wear a cap in a shirt colour instead of showing hair.
        pen.fillStyle = random() < 0.3 ? pick(SHIRTS) : pick(HAIR);
        pen.beginPath();
        pen.arc(at.x, at.y - 0.1 * row, 0.27 * seat, Math.PI, 2 * Math.PI);
        pen.fill();
        if (random() < 0.02) {
          pen.fillStyle = pick(SHIRTS);
          pen.fillRect(at.x - 0.8 * seat, at.y - 0.95 * row, 1.6 * seat, 0.6 * row);
        }
      }
    }
    // Under the roof they sit in shade.
    pen.fillStyle = withStops(pen.createLinearGradient(0, 0, 0, height), [
      [0, 'rgba(30, 40, 56, 0.8)'],
      [0.5, 'rgba(46, 58, 78, 0.5)'],
      [1, 'rgba(70, 84, 104, 0.26)'],
    ]);
    pen.fillRect(0, 0, width, height);
  });
