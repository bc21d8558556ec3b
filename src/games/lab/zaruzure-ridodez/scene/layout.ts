import { Vector3 } from 'three';

export const WREATH = { at: new Vector3(0, 4.02, -0.12), radius: 1.25 };
/** The mantel shelf's upper side. */
export const SHELF_Y = 1.86;
export const HOOKS = { y: 1.75, z: 0.64 };
/** Beside the fireplace, where the backdrop's tree stands. */
export const UNDER_TREE = new Vector3(-4.6, 1, 0.6);
export const TREAT_SIZE = 0.46;
export const TREAT_COLORS = ['#2f7dff', '#ff3448', '#c9772f', '#ff9612', '#a9bccd'];
export const SEAT_COLORS = ['#ff4040', '#3d9bff', '#ffd23a', '#3ddc84', '#ff6fb5', '#b383ff', '#ff8c2a', '#2fe0d8'];
export const GOLD = '#ffd23a';
