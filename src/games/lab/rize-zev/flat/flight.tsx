/*
 * Flies a lifted part's icon from its slot in the picture to its place in the tray. Both ends are
 * looked up in the page, so the slot and the tray's entry must be rendered by the time the layout
 * effect measures them. The size doubles as the switch: 0 hides the flyer, measuring sets it, and
 * the end of the animation puts it back to 0.
 */
import { useLayoutEffect, useRef, useState } from 'preact/hooks';
import { PartIcon } from './pictures';

const FLIGHT_MS = 750;
const LIFT_PX = 60;
const SHARE_OF_SLOT = 0.8;
const SMALLEST_PX = 24;

const middle = ({ left, top, width, height }: DOMRect) => ({ x: left + width / 2, y: top + height / 2 });

/** A lifted part on its way from the patient to the tray, where it lies hidden until this has landed. */
export function Flight({ id }: { id: string }) {
  const flyer = useRef<HTMLDivElement>(null);
  const [size, setSize] = useState(0);
  useLayoutEffect(() => {
    const slot = document.getElementById(`bo-p-${id}`)?.getBoundingClientRect();
    const place = document.querySelector(`[data-tray="${id}"]`)?.getBoundingClientRect();
    const element = flyer.current;
    // If an end can't be measured or the browser can't animate, the size stays 0 and no flyer is
    // seen.
    if (!slot?.width || !place || !element?.animate) return;
    // A slot 20 px wide would give 16, so it is raised to 24.
    const width = Math.max(SMALLEST_PX, SHARE_OF_SLOT * slot.width);
    const from = middle(slot);
    const to = middle(place);
    // From x 100 to x 300, a share of 0.45 lies at 190. The lift is subtracted because y grows
    // downwards.
    const way = (share: number, lift = 0) =>
      `translate(${from.x + share * (to.x - from.x)}px, ${from.y + share * (to.y - from.y) - lift}px) translate(-50%, -50%)`;
    setSize(width);
    element.animate(
      [
        { transform: way(0) },
        { transform: `${way(0.45, LIFT_PX)} scale(1.25) rotate(-12deg)`, offset: 0.45 },
        { transform: `${way(1)} scale(${Math.max(0.3, place.width / width)})` },
      ],
      { duration: FLIGHT_MS, easing: 'ease-in-out' },
    ).onfinish = () => setSize(0);
  }, [id]);
  return (
    <div ref={flyer} class="rz-flyer" hidden={!size}>
      <PartIcon id={id} size={size || SMALLEST_PX} />
    </div>
  );
}
