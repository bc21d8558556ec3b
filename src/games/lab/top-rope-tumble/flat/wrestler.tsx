/*
 * Draws one masked figure of the flat ring as SVG, with its feet at the spot it is handed. The
 * feat under way decides the classes of the moving group, and the way to the target goes to the
 * stylesheet as CSS variables, so the component itself animates nothing.
 */
import { classes } from '../../../../ui/classes';
import type { Feat } from '../view';
import type { Spot } from './places';

interface WrestlerProps {
  name: string;
  color: string;
  spot: Spot;
  where: 'ring' | 'side' | 'gone';
  /** What it does or suffers, and towards whom. */
  feat: Feat | null;
  seat: number;
  target: Spot | undefined;
  look: string;
  rungs: number;
}

const Limb = ({ look, children }: { look: string; children?: preact.ComponentChildren }) => (
  <g class={look}>
    <rect x="-5" y="-4" width="10" height="30" rx="5" class="skin" />
    <rect x="-6" y="15" width="12" height="7" class="dye" />
    {children}
  </g>
);

/** A masked wrestler whose feet are at the origin. */
export function Wrestler({ name, color, spot, where, feat, seat, target, look, rungs }: WrestlerProps) {
  // Without a feat this compares undefined with the seat and gives false, so no class is added.
  const does = feat?.by === seat && `does ${feat.kind}`;
  const suffers = !!feat?.victims.includes(seat) && 'suffers';
  // The group sits inside a scaled parent, so picture distances are divided by the scale: a target
  // 130 away at size 1.3 becomes 100px, which the parent enlarges to 130 again.
  const way = target
    ? { '--dx': `${(target.x - spot.x) / spot.size}px`, '--dy': `${(target.y - spot.y) / spot.size}px` }
    : {};
  // The moving group's key is the feat's id for whoever does or suffers it, so the same move twice
  // running mounts the group anew and restarts its animation; the others keep key 0. The ladder
  // shifts down by 19 a rung because the figure's own spot rises as it climbs.
  return (
    <g
      class={classes('tr-man', where, look)}
      style={{ '--tint': color, transform: `translate(${spot.x}px, ${spot.y}px) scale(${spot.size})` }}
    >
      {where === 'side' && (
        <g class="tr-ladder" style={{ transform: `translateY(${rungs * 19}px)` }}>
          <path d="M-17 0 L-11 -74 M17 0 L11 -74 M-16 -16 H16 M-14 -35 H14 M-13 -54 H13" />
        </g>
      )}
      <ellipse class="tr-shadow" rx="24" ry="6" />
      <g key={feat && (does || suffers) ? feat.id : 0} class={classes('tr-move', does, suffers)} style={way}>
        <g class="tr-body">
          <rect x="-15" y="-30" width="12" height="28" rx="5" class="skin" />
          <rect x="3" y="-30" width="12" height="28" rx="5" class="skin" />
          <path d="M-17 -16 h15 v16 h-17 z M17 -16 h-15 v16 h17 z" class="dye" />
          <path d="M-19 -62 q19 -9 38 0 l-4 26 h-30 z" class="skin" />
          <path d="M-16 -40 h32 l1 14 h-13 l-4 -6 l-4 6 h-13 z" class="dye" />
          <rect x="-16" y="-42" width="32" height="5" class="trim" />
          <g class="tr-arm left">
            <Limb look="arm" />
          </g>
          <g class="tr-arm right">
            <Limb look="arm" />
          </g>
          <g class="tr-head">
            <circle cy="-80" r="20" class="dye" />
            <path d="M0 -100 l5 17 l-5 8 l-5 -8 z" class="trim" />
            <path d="M-15 -86 l13 5 q-1 8 -8 7 q-6 -2 -5 -12 z M15 -86 l-13 5 q1 8 8 7 q6 -2 5 -12 z" class="trim" />
            <circle cx="-7" cy="-79" r="2.4" />
            <circle cx="7" cy="-79" r="2.4" />
            <path d="M-7 -68 q7 -5 14 0 q-7 5 -14 0 z" class="skin mouth" />
          </g>
        </g>
        {suffers && <path class="tr-pow" d={POW} />}
      </g>
      <text class="tr-name" y="-108">
        {name}
      </text>
    </g>
  );
}

/**
 * A star of 20 corners, 18° apart, alternating between 32 and 15 from a centre 60 above the feet.
 * Corner 0 gives `M32.0 -60.0`, corner 5 gives `L0.0 -45.0`.
 */
const POW = Array.from({ length: 20 }, (_, corner) => {
  const reach = corner % 2 ? 15 : 32;
  const angle = (corner * Math.PI) / 10;
  return `${corner ? 'L' : 'M'}${(reach * Math.cos(angle)).toFixed(1)} ${(reach * Math.sin(angle) - 60).toFixed(1)}`;
}).join(' ');
