/*
 * Makes a flat lawn from two painted canvases: a turf tile that repeats across the plane, and a
 * gradient that hides the far edge. The seed is fixed, so the blades and daisies fall in the same
 * places each time.
 */
import { Mesh, MeshLambertMaterial, PlaneGeometry } from 'three';
import { range } from '../../../common/numbers';
import { seededRandom } from '../easing';
import { tex } from '../painting';

/** Mown in stripes, with daisies, and fading into whatever lies behind it. */
export function mownLawn(width = 110, depth = 60): Mesh<PlaneGeometry, MeshLambertMaterial> {
  const random = seededRandom(7);
  const turf = tex(512, 512, (pen) => {
    for (const stripe of range(0, 3)) {
      pen.fillStyle = stripe % 2 ? '#6cc032' : '#58ad26';
      pen.fillRect(stripe * 128, 0, 128, 512);
    }
    for (const blade of range(1, 4200)) {
      pen.fillStyle = ['rgba(40,110,10,.25)', 'rgba(170,230,90,.2)', 'rgba(90,170,40,.3)'][blade % 3] ?? '';
      pen.fillRect(512 * random(), 512 * random(), 2, 4 + 6 * random());
    }
    for (const _ of range(1, 9)) {
      const [x, y] = [20 + 470 * random(), 20 + 470 * random()];
      pen.fillStyle = '#fff';
      for (const petal of range(0, 4)) pen.fillRect(x + 2 * Math.cos(petal), y + 3 * Math.sin(petal), 2, 3);
      pen.fillStyle = '#ffd034';
      pen.fillRect(x, y, 2, 3);
    }
  }).tiled(Math.round(width / 12), Math.round(depth / 10));
  // An alpha map, where black is clear and white solid. Its top falls on the plane's far edge, so
  // at a depth of 60 the furthest 18 units fade.
  const fade = tex(8, 128, (pen) => {
    const down = pen.createLinearGradient(0, 0, 0, 128);
    down.addColorStop(0, '#000');
    down.addColorStop(0.3, '#fff');
    pen.fillStyle = down;
    pen.fillRect(0, 0, 8, 128);
  });
  const grass = new MeshLambertMaterial({ map: turf, alphaMap: fade, transparent: true });
  const ground = new Mesh(new PlaneGeometry(width, depth).rotateX(-Math.PI / 2), grass);
  ground.receiveShadow = true;
  // Being transparent, the lawn is sorted among the transparent things; this draws it before those
  // of the default order.
  ground.renderOrder = -1;
  return ground;
}
