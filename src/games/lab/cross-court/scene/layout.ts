import { Vector3 } from 'three';
import type { Side } from '../state';

/** The net stands at x = 0, and z grows towards the camera. */
export const COURT = { baseline: 6.6, sideline: 2.75, service: 3.5, fence: 10.6 };
/** What a ball must clear. */
export const NET_TOP = 1.12;
/** Also its height at rest. */
export const BALL_RADIUS = 0.15;
/** People and rackets are so much larger than life. */
export const GROWN = 1.42;
export const HOME_X = 5.8;
/** The middle of the zone to hit, and the width of one of its numbers. */
export const ZONE_X = 3.3;
export const ZONE_STEP = 0.74;
export const VUDUR_AT = new Vector3(5.7, 0, 0);
export const VUDUR_MOUTH = new Vector3(4.8, 0.95, 0.43);
/** Nobody plays in pure profile: the camera sees some of every face. */
export const TO_CAMERA = { player: 0.3, vudur: 0.45 };

/** -1 on the left half, 1 on the right. */
export const signOf = (side: Side): number => (side ? 1 : -1);
export const across = (side: Side): Side => (side ? 0 : 1);
