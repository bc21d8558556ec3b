/*
 * Overrides the arms or head of a pose for some acts, using `t` to keep the moving ones in motion.
 * Flailing, walking and cheering take precedence, and acts without a branch keep the pose they
 * came with.
 */
import type { PoseVariant } from '../../../scene/rig/poser';

export type Act =
  'idle' | 'look' | 'fold' | 'point' | 'pump' | 'shake' | 'slump' | 'salute' | 'wave' | 'tumble' | 'aim';

const { sin } = Math;

/** The astronauts' own poses. Their suits are bulky, so the arms stand further out than other people's. */
export const suited: PoseVariant = (pose, { flailT, moving }, t) => {
  const [left, right] = pose.arms;
  if (flailT > 0 || moving || pose.cheering) return;
  if (pose.act === 'fold') for (const arm of pose.arms) arm.set(0.34, 0.62, 1.72, 0.95);
  else if (pose.act === 'point') right.set(0.32, 1.42, 0.04);
  else if (pose.act === 'aim') right.set(1.2, 0.8, 2.1 + 0.14 * sin(3 * t), -0.6);
  else if (pose.act === 'salute') right.set(1.35, 0.5, 2.3, 0.35);
  else if (pose.act === 'shake') pose.headYaw = 0.5 * sin(13 * t);
  else if (pose.act === 'tumble') {
    // The right arm's swing is offset in phase, so the two do not beat together.
    left.set(1.9 + 0.35 * sin(6 * t), 0.5 * sin(5 * t), 0.35);
    right.set(1.9 + 0.35 * sin(6 * t + 2), 0.5 * sin(5 * t + 1), 0.35);
  }
};
