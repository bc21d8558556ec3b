/*
 * Shows the computer's visit as a panel laid over the score pad or the camera's picture.
 * `TurnBoard` follows the `turnBoardVisit` signal and keeps the latest visit for a moment after it
 * ends; `OpenBoard` places the panel and hands the darts to `Board`, which draws them in
 * millimetres. The whole panel is a button, and a tap calls `skipTurnBoard`.
 */
import './view.css';
import { useLayoutEffect, useRef, useState } from 'preact/hooks';
import { prefersReducedMotion } from '../../../common/device';
import { classes } from '../../../ui/classes';
import { picture } from '../../camera-state';
import { padOpen } from '../../pad/state';
import { AimMark, Spot, Tags, VIEW_MM } from './marks';
import { skipTurnBoard, type TurnBoardVisit, turnBoardVisit } from './visit';

const PICTURE_MM = 451;
const LEAST_PAD_PX = { width: 160, height: 220 };
const JOLT_MS = 150;
const CLOSE_MS = 360;

/** The place of the score pad or the camera's picture, if that is big enough; without it the style sheet has one. */
function padPlace() {
  // `peek` reads without subscribing; `usePadPlace` does that through its dependencies.
  const pad = document.getElementById(padOpen.peek() ? 'qmanual' : 'gpicture');
  // A pad exactly 160 px wide or 220 px high still counts as too small.
  if (!pad || pad.offsetWidth <= LEAST_PAD_PX.width || pad.offsetHeight <= LEAST_PAD_PX.height) return undefined;
  return {
    inset: `${pad.offsetTop}px auto auto ${pad.offsetLeft}px`,
    width: `${pad.offsetWidth}px`,
    height: `${pad.offsetHeight}px`,
    borderRadius: getComputedStyle(pad).borderRadius,
  };
}

function usePadPlace() {
  const [place, setPlace] = useState(padPlace);
  useLayoutEffect(() => {
    // The observer also reports once for each element as it begins to watch, so the place is
    // measured anew after every change of pad or picture.
    const measure = () => setPlace(padPlace());
    const watcher = new ResizeObserver(measure);
    for (const watched of document.querySelectorAll('#garea, #qmanual, #gpicture')) watcher.observe(watched);
    return () => watcher.disconnect();
  }, [padOpen.value, picture.value]);
  return place;
}

function Board({ darts, aiming, skipped }: TurnBoardVisit) {
  const picture = useRef<SVGSVGElement>(null);
  const last = darts.at(-1);
  useLayoutEffect(() => {
    if (!last || skipped || prefersReducedMotion()) return;
    // The board gives way from the side that was hit. A dart at the upper right has x and y above
    // 0, so the picture moves 3 px left and 2 px down, since y on screen runs downwards.
    const away = `${last.x > 0 ? -3 : 3}px ${last.y > 0 ? 2 : -2}px`;
    // Depends on the last dart alone, so a new line or verdict doesn't jolt the board again.
    picture.current?.animate({ translate: ['0 0', away, '0 0'] }, JOLT_MS);
  }, [last]);
  // Centres the picture on the origin: 451 mm wide, it starts at -225.5 and leaves a margin inside
  // the 480 mm view for darts that miss.
  const corner = -PICTURE_MM / 2;
  return (
    <div class="cc-board">
      <svg ref={picture} viewBox={`${-VIEW_MM} ${-VIEW_MM} ${2 * VIEW_MM} ${2 * VIEW_MM}`} aria-hidden="true">
        <image href="img/dartboard.svg" x={corner} y={corner} width={PICTURE_MM} height={PICTURE_MM} />
        <Tags darts={darts} />
        {darts.map((dart, place) => (
          <Spot key={place} dart={dart} number={place + 1} />
        ))}
        {aiming && <AimMark at={aiming} />}
      </svg>
    </div>
  );
}

/**
 * The title's length goes to the style sheet as `--letters`.
 */
function Banner({ title, sub, out }: NonNullable<TurnBoardVisit['banner']>) {
  return (
    <div class={classes('cc-banner', out && 'out')} style={{ '--letters': title.length }} aria-hidden="true">
      <b>{title}</b>
      {sub && <span>{sub}</span>}
    </div>
  );
}

function OpenBoard({ visit }: { visit: TurnBoardVisit }) {
  const { panelIn, board, skipped, line, verdict, banner } = visit;
  const place = usePadPlace();
  return (
    <div id="gcam" class={classes(skipped && 'skipped', !!verdict && 'scored')} aria-live="polite">
      <button type="button" class={classes('cc-panel', board, panelIn && 'in')} style={place} onClick={skipTurnBoard}>
        <span class="cc-line">
          <b>{line}</b>
          {!skipped && <small>Tap to skip</small>}
        </span>
        <Board {...visit} />
        {verdict && (
          <span class={`cc-total cc-${verdict.tone}`}>
            <b>{verdict.text}</b>
            {verdict.note && <small>{verdict.note}</small>}
          </span>
        )}
      </button>
      {banner && <Banner key={banner.title} {...banner} />}
    </div>
  );
}

/** The computer's darts, shown landing where the score pad is. A visit that is cut short stays to slide away. */
export function TurnBoard() {
  const visit = turnBoardVisit.value;
  const [latest, setLatest] = useState(visit);
  useLayoutEffect(() => {
    if (visit) return setLatest(visit);
    // A new visit within the 360 ms clears this timer, which would otherwise wipe `latest` while
    // that visit is showing.
    const gone = setTimeout(() => setLatest(null), CLOSE_MS);
    return () => clearTimeout(gone);
  }, [visit]);
  // In the render where the visit turns null, `latest` still holds it, so the panel stays mounted
  // without a gap and only loses its `in` class and its banner.
  const shown = visit ?? (latest && { ...latest, panelIn: false, banner: null });
  return shown && <OpenBoard visit={shown} />;
}
