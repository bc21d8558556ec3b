/*
 * Holds one drawing for each face and hands out the one asked for. The drawings are SVG fragments
 * built once, when the module loads, so Landmark only looks up a key. They share a frame: y grows
 * downwards, so heights are negative, and the ground is y = 0. Within a drawing later shapes cover
 * earlier ones, so walls come before the doors and windows in them. Placing and scaling are left
 * to the caller, whose SVG group must surround the result.
 */
import type { ComponentChildren } from 'preact';
import { range } from '../../../../common/numbers';
import type { Face } from '../faces';

/**
 * Shared by the clubhouse and the windmill, so a change here recolours both.
 */
const WALL = '#f4eede';
/**
 * Covers the small house in the oak as well as the clubhouse.
 */
const ROOF = '#c4523c';
/**
 * Shared by the castle, the church and the foot of the monument.
 */
const STONE = '#b9b2a4';
const SLATE = '#566b84';

/** One unit to the metre, their feet at the origin. */
const SHAPES: Record<Face, ComponentChildren> = {
  clubhouse: (
    <>
      <path d="M-5 0V-3.4H5V0Z" fill={WALL} />
      <path d="M-5.7 -3.3L-3.6 -5.6H3.6L5.7 -3.3ZM-1.5 -5.6L0 -7.8L1.5 -5.6Z" fill={ROOF} />
      <path d="M-1.1 0V-5.6H1.1V0Z" fill="#fffaf0" />
      <circle cy="-4.5" r="0.65" fill="#2a3138" />
      <path d="M-4.3 -1V-2.2H-3.3V-1ZM-2.8 -1V-2.2H-1.8V-1ZM1.8 -1V-2.2H2.8V-1ZM3.3 -1V-2.2H4.3V-1Z" fill="#3f6d8a" />
    </>
  ),
  windmill: (
    <>
      <path d="M-2 0L-1.3 -7H1.3L2 0Z" fill={WALL} />
      <path d="M-1.6 -6.9Q0 -9.6 1.6 -6.9ZM-.5 0V-1.6H.5V0Z" fill="#8a5a3a" />
      <g transform="translate(0 -6.6)">
        <g class="gf-sails">
          {range(0, 3).map((arm) => (
            <path
              key={arm}
              d="M-.1 0V-4.2H.1V-1H1.1V-4.1H.1"
              transform={`rotate(${90 * arm})`}
              fill="#fffaf0"
              stroke="#5f4630"
              stroke-width="0.14"
            />
          ))}
        </g>
      </g>
    </>
  ),
  lighthouse: (
    <>
      <path d="M-1.6 0L-.9 -9H.9L1.6 0Z" fill="#fffaf0" />
      <path
        d="M-1.6 0L-1.46 -1.8H1.46L1.6 0ZM-1.32 -3.6L-1.18 -5.4H1.18L1.32 -3.6ZM-1.04 -7.2L-.9 -9H.9L1.04 -7.2Z"
        fill="#d8232f"
      />
      <path d="M-.6 -9V-10.2H.6V-9Z" fill="#ffe9a0" />
      <path d="M-1 -10.1L0 -11.2L1 -10.1ZM-1.2 -9.1H1.2V-8.8H-1.2Z" fill="#2a3138" />
    </>
  ),
  oak: (
    <>
      <path d="M-.9 0L-.5 -5H.5L.9 0Z" fill="#7a5a3c" />
      <path
        d="M-4.4 -5.4a2.4 2.4 0 0 1 1.6 -3.6a3.2 3.2 0 0 1 5.6 -.6a2.6 2.6 0 0 1 1.8 4.4a2.2 2.2 0 0 1 -3 1.2H-2.4a2 2 0 0 1 -2 -1.4Z"
        fill="#3f7d34"
      />
      <path d="M-3.4 -6.6a1.5 1.5 0 0 1 1.6 -1.8a2.2 2.2 0 0 1 4 -.4a1.6 1.6 0 0 1 -1.4 2.2H-2Z" fill="#76b04a" />
      <path d="M-.2 -2.8V-4.6H2.2V-2.8Z" fill="#c08a50" />
      <path d="M-.6 -4.5L1 -5.9L2.6 -4.5Z" fill={ROOF} />
    </>
  ),
  castle: (
    <>
      <path
        d="M-3 0V-4.4H-2V-3.7H-1V-4.4H0V-3.7H1V-4.4H2V-3.7H3V0ZM-5.3 0V-6.4H-2.1V0ZM2.1 0V-5.4H5.3V0Z"
        fill={STONE}
      />
      <path d="M-5.7 -6.3L-3.7 -9.2L-1.7 -6.3ZM1.7 -5.3L3.7 -8.2L5.7 -5.3Z" fill="#4a74b8" />
      <path d="M-.8 0V-1.6A.8 .8 0 0 1 .8 -1.6V0Z" fill="#4a3524" />
    </>
  ),
  balloon: (
    <g class="gf-floats">
      <path d="M-.8 -5L-1.9 -7H1.9L.8 -5" fill="none" stroke="#5f4630" stroke-width="0.1" />
      <path d="M-3 -9.6a3 3.2 0 0 1 6 0Q2.6 -7.6 .8 -6.2H-.8Q-2.6 -7.6 -3 -9.6Z" fill="#e23b3b" />
      <path d="M-1.5 -7Q-3 -10.4 0 -12.8Q3 -10.4 1.5 -7L.8 -6.2H-.8Z" fill="#ffd34d" />
      <path d="M-.5 -6.2Q-1 -10 0 -12.8Q1 -10 .5 -6.2Z" fill="#2f78e0" />
      <path d="M-.7 -3.8V-5H.7V-3.8Z" fill="#a8723e" />
    </g>
  ),
  barn: (
    <>
      <path d="M-4.4 0V-3.4L-3.4 -5.2L-1.2 -6L1 -5.2L2 -3.4V0Z" fill="#b8402f" />
      <path
        d="M-4.7 -3.2L-3.6 -5.4L-1.2 -6.4L1.2 -5.4L2.3 -3.2L1.8 -3.1L.9 -5L-1.2 -5.8L-3.3 -5L-4.2 -3.1Z"
        fill="#6a5a52"
      />
      <path d="M-2.2 0V-2.4H-.2V0Z" fill="#fffaf0" />
      <path d="M2.8 0V-6a1.3 1.3 0 0 1 2.6 0V0Z" fill="#ccd4d9" />
    </>
  ),
  church: (
    <>
      <path d="M-1.4 0V-3.2H4.6V0ZM-3.6 0V-6.4H-1.2V0Z" fill={STONE} />
      <path d="M-1.4 -3.1L-.4 -5.6H3.8L5 -3.1ZM-3.9 -6.3L-2.4 -11.2L-.9 -6.3Z" fill={SLATE} />
      <path d="M0 -.9V-2.2H.7V-.9ZM1.5 -.9V-2.2H2.2V-.9ZM3 -.9V-2.2H3.7V-.9Z" fill="#f0c65a" />
    </>
  ),
  monument: (
    <>
      <path d="M-2.6 0L-2.2 -.9H2.2L2.6 0Z" fill={STONE} />
      <path d="M-.5 -.8L-1.7 -3.8H1.7L.5 -.8Z" fill="#e0a436" />
      <circle cy="-6.1" r="2.7" fill="#eef2f5" />
      {range(0, 8).map((dimple) => (
        <circle
          key={dimple}
          cx={1.3 * ((dimple % 3) - 1)}
          cy={-7.3 + 1.2 * Math.floor(dimple / 3)}
          r="0.26"
          fill="#c9d3dc"
        />
      ))}
    </>
  ),
};

/**
 * SHAPES is a Record over Face, so the type checker demands a drawing for a newly added face and
 * the lookup needs no fallback. Two drawings are partly computed: the sails are one path turned by
 * 0, 90, 180 and 270 degrees about the hub at y = -6.6, and the dimples form a 3 by 3 grid centred
 * on the ball, where dimple 5 sits at x = 1.3, y = -7.3 + 1.2 = -6.1.
 */
export const Landmark = ({ face }: { face: Face }) => <>{SHAPES[face]}</>;
