import type { CameraArea } from '../contract/camera';
import type { Place } from '../host/camera-state';

const EDGE_PX = 10;
const GAP_PX = 8;

export interface Room {
  /** Of the window. */
  width: number;
  height: number;
  /** Where the game's area begins, under the game bar. */
  top: number;
  /** The inset of a notch on the right. */
  right: number;
}

/** In whole pixels, as two pictures have to meet there: the page's and the device's. */
export function pictureArea(place: Place, { width, height, top, right }: Room): CameraArea {
  if (place === 'top') return { top, height: Math.round(Math.min(0.46 * height, 1.15 * width)) };
  const wide = Math.round(Math.min(0.42 * width, 0.9 * (height - top - 16)));
  return {
    top: top + GAP_PX,
    left: Math.round(width - wide - right - EDGE_PX),
    width: wide,
    height: Math.round(height - top - 20),
  };
}

/** The live view can't be hidden, only made small. */
export const OUT_OF_SIGHT: CameraArea = { top: 0, left: 0, width: 1, height: 1 };
