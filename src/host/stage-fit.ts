// The arithmetic of fitting the menus' design stage to a screen.
import { clamp } from '../common/numbers';

const DESIGN = { width: 1180, height: 820, minHeight: 760 };
/** An upright tablet has height to spare, so it shows the menus nearly as large as a landscape one. */
const UPRIGHT_WIDTH = 900;
/** An upright phone gets a narrow stage, on which the menus reflow. */
const NARROW = { below: 700, minWidth: 380 };

export interface Size {
  width: number;
  height: number;
}

export interface Insets {
  l: number;
  r: number;
  b: number;
}

/** A phone on its side reports the notch's inset for both ends; only the end that has the notch needs it. */
export function usableInsets(safe: Insets, screenShortSide: number, angle: number): Insets {
  if (screenShortSide >= 500 || safe.l <= 0 || safe.r <= 0) {
    return { l: Math.round(safe.l), r: Math.round(safe.r), b: Math.round(Math.min(safe.b, 10)) };
  }
  const cut = Math.round(Math.max(safe.l, safe.r) - 4);
  const b = Math.round(Math.min(safe.b, 8));
  return angle === 90 ? { l: cut, r: 14, b } : { l: 14, r: cut, b };
}

export const keyboardIsUp = (full: Size, visible: Size): boolean =>
  Math.abs(visible.width - full.width) <= 4 && visible.height < 0.85 * full.height;

/** The scale comes from the full screen, so it holds still while the keyboard covers part of it. */
export function stageBox(full: Size, visible: Size): Size & { zoom: number } {
  const designHeight = clamp((full.height * DESIGN.width) / full.width, DESIGN.minHeight, DESIGN.height);
  const upright = full.width < full.height;
  const zoom =
    upright && full.width < NARROW.below
      ? Math.min(1, full.width / NARROW.minWidth)
      : Math.min(full.width / (upright ? UPRIGHT_WIDTH : DESIGN.width), full.height / designHeight);
  const inDesignPixels = (px: number) => Math.floor(px / zoom + 1e-6);
  return { zoom, width: inDesignPixels(full.width), height: inDesignPixels(visible.height) };
}
