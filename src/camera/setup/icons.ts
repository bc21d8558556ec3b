/*
 * Gives the advice's icon names their Lucide drawings; the Record type makes a name without a
 * drawing a type error.
 */
import {
  ArrowDown,
  ArrowLeft,
  ArrowRight,
  ArrowUp,
  CameraOff,
  Check,
  Cpu,
  type IconNode,
  Lightbulb,
  Locate,
  Minus,
  Scan,
  Target,
  Undo,
} from 'lucide';
import type { IconName } from './advice';

export const ICONS: Record<IconName, IconNode> = {
  tick: Check,
  in: Scan,
  left: ArrowLeft,
  right: ArrowRight,
  up: ArrowUp,
  down: ArrowDown,
  round: Undo,
  dash: Minus,
  hold: Locate,
  target: Target,
  bulb: Lightbulb,
  camoff: CameraOff,
  chip: Cpu,
};
