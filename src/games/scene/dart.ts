import { ConeGeometry, CylinderGeometry, Group, MeshLambertMaterial, PlaneGeometry } from 'three';
import { merged } from './shapes';

/** One dart, its point at the origin's front and looking along +z. The flights' paint sees both sides. */
export function dartModel(flights: MeshLambertMaterial): Group {
  const along = (shape: CylinderGeometry, z: number) => shape.rotateX(Math.PI / 2).translate(0, 0, z);
  const tip = along(new ConeGeometry(0.02, 0.2, 6), 0.1);
  const barrel = along(new CylinderGeometry(0.045, 0.045, 0.3, 8), -0.14);
  const shaft = along(new CylinderGeometry(0.018, 0.018, 0.26, 6), -0.4);
  const wing = () => new PlaneGeometry(0.24, 0.24).rotateX(Math.PI / 2).translate(0, 0, -0.56);
  const steel = new MeshLambertMaterial({ color: '#3a4048' });
  return new Group().add(merged([tip, barrel, shaft], steel), merged([wing(), wing().rotateZ(Math.PI / 2)], flights));
}
