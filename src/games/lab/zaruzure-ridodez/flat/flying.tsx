/*
 * Animates one treat from its number on the board, over the seats in `via`, and out of the screen
 * if `away` is set. The effect measures these places in the page, `hops` turns them into
 * keyframes, and the browser plays them.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { SkinId } from '../skins/skin';
import type { Flight } from '../view';
import { Icon } from './icons';

const STEPS = 12;
/** How high it rises above the straight way, as a share of its length. */
const ARC = 0.28;
/**
 * Sizes at a stop and after leaving, as shares of the full size.
 */
const REST_SCALE = 0.62;
const AWAY_SCALE = 0.2;

type Spot = readonly [x: number, y: number];

/** A number stands in the wreath and in the list, of which one shows. */
function middleOf(root: Element, selector: string): Spot {
  // Hidden elements measure zero wide. If none shows, the middle of the root serves instead.
  const shown = [...root.querySelectorAll(selector)].find((element) => element.getBoundingClientRect().width > 0);
  const { left, top, width, height } = (shown ?? root).getBoundingClientRect();
  return [left + width / 2, top + height / 2];
}

/** Frames of a treat that hops from spot to spot. */
function hops(spots: readonly Spot[], away: boolean): Keyframe[] {
  return spots.slice(1).flatMap(([toX, toY], hop) => {
    // `slice(1)` drops the starting spot, so index `hop` in the full list is where this hop
    // begins.
    const [fromX, fromY] = spots[hop] ?? [toX, toY];
    const height = Math.hypot(toX - fromX, toY - fromY) * ARC;
    // Only the first hop starts at full size, and only the last one of a treat going away shrinks
    // to 0.2.
    const [before, after] = [hop ? REST_SCALE : 1, away && hop === spots.length - 2 ? AWAY_SCALE : REST_SCALE];
    return Array.from({ length: STEPS + 1 }, (_, step) => {
      const share = step / STEPS;
      // Slow at both ends: 0.25 becomes about 0.16, while 0.5 stays 0.5.
      const eased = share * share * (3 - 2 * share);
      const x = fromX + (toX - fromX) * eased;
      // Screen y grows downwards, so subtracting lifts the path; a hop of 100 pixels rises 28
      // halfway.
      const y = fromY + (toY - fromY) * eased - height * Math.sin(Math.PI * eased);
      const swell = 1 + 0.5 * Math.sin(Math.PI * eased);
      const scale = (before + (after - before) * eased) * swell;
      return { transform: `translate(${x}px, ${y}px) rotate(${eased * 360}deg) scale(${scale})` };
    });
  });
}

/** A treat on its way from the wreath. */
export function Flying({ flight, skin }: { flight: Flight; skin: SkinId }) {
  const flyer = useRef<HTMLDivElement>(null);
  // A layout effect runs before painting, so the treat isn't seen at its unanimated place first.
  useLayoutEffect(() => {
    const root = flyer.current?.parentElement;
    if (!root) return;
    const spots = [
      middleOf(root, `[data-number="${flight.from}"]`),
      ...flight.via.map((seat) => middleOf(root, `[data-seat="${seat}"]`)),
      ...(flight.away ? [[innerWidth * 0.55, innerHeight * 1.05] as const] : []),
    ];
    const frames = hops(spots, !!flight.away);
    const animation = flyer.current?.animate(frames, { duration: flight.ms, fill: 'both' });
    return () => animation?.cancel();
  }, [flight]);
  return (
    <div class="sf-flying" ref={flyer}>
      <svg viewBox="-36 -36 72 72" aria-hidden="true">
        <Icon skin={skin} treat={flight.treat} />
      </svg>
    </div>
  );
}
