/*
 * Holds line drawings of body parts by name, for use inside a larger drawing or alone. `DrawnPart`
 * asks `iconOf` for a picture's name and falls back on the id itself; an id that leads to no entry
 * gives an empty group. That group also sets the ink, width and rounding of the lines, so the
 * shapes name only what differs from it. `DrawnIcon` wraps the same drawing in an svg of its own.
 */
import type { ComponentChildren } from 'preact';
import { iconOf } from '../looks';

const INK = '#2a1f3d';
const MINT = '#6ee0b4';
const CREAM = '#fff0cf';

/**
 * Its centre lies between the eyes, and `x` and `y` move it on the part. The eyes switch off the
 * outline they would inherit, which would make them bigger, while the mouth keeps the inherited
 * ink and sets only a thinner line.
 */
const Smile = ({ x = 0, y = 0 }) => (
  <g transform={`translate(${x} ${y})`}>
    <circle cx="-4" r="1.5" fill={INK} stroke="none" />
    <circle cx="4" r="1.5" fill={INK} stroke="none" />
    <path fill="none" stroke-width="1.6" d="M-3.5 4q3.5 3.4 7 0" />
  </g>
);

/** Each about 44 units across, around the origin. */
const ICONS: Record<string, ComponentChildren> = {
  toe: (
    <>
      <path fill={MINT} d="M-11 21V-2C-14-15-8-21 0-21S14-15 11-2v23z" />
      <path fill={CREAM} d="M-7-7c-1-8 2-10 7-10S8-15 7-7Q0-3-7-7z" />
    </>
  ),
  finger: (
    <>
      <path fill={MINT} d="M-8 21V-12a8 9 0 0 1 16 0v33z" />
      <path fill={CREAM} d="M-5-9v-4a5 5 0 0 1 10 0v4z" />
      <path fill="none" stroke-width="1.4" d="M-5 3q5 2 10 0M-5 7q5 2 10 0" />
    </>
  ),
  'funny-bone': (
    <g transform="rotate(-25)">
      <path fill={CREAM} d="M-12-5H12a6 6 0 1 1 8 5 6 6 0 1 1-8 5H-12a6 6 0 1 1-8-5 6 6 0 1 1 8-5z" />
      <Smile y={-1.5} />
    </g>
  ),
  wishbone: (
    <path
      fill={CREAM}
      d="M-3-20h6l1 10C8 0 13 8 15 17a4 4 0 0 1-7 2C6 10 3 4 0-1c-3 5-6 11-8 20a4 4 0 0 1-7-2C-13 8-8 0-4-10z"
    />
  ),
  kneecap: (
    <>
      <ellipse rx="17" ry="19" fill={CREAM} />
      <path fill="none" stroke="#b9bfc9" stroke-width="4" stroke-linecap="round" d="M-10-4q1-8 8-10" />
    </>
  ),
  tooth: (
    <>
      <path
        fill="#fff"
        d="M-15-8C-16-20-6-20 0-16 6-20 16-20 15-8 14 2 12 8 10 18c-1 4-5 4-6 0L1 6h-2l-3 12c-1 4-5 4-6 0C-12 8-14 2-15-8z"
      />
      <Smile y={-7} />
    </>
  ),
  lungs: (
    <>
      <path fill="#ffb3c4" d="M-2-21h4v15h-4z" />
      <path fill="#ff8fa8" d="M-3-5C-14-16-21 0-20 13c1 7 14 6 16 0zM3-5C14-16 21 0 20 13c-1 7-14 6-16 0z" />
    </>
  ),
  kidney: (
    <>
      <path fill="#d8487c" d="M4-20C20-20 20 20 4 20-8 20-8 8-1 5c5-2 5-8 0-10C-8-8-8-20 4-20z" />
      <path fill="none" stroke="#ff9dc0" stroke-width="3" stroke-linecap="round" d="M7-14q6 5 6 12" />
    </>
  ),
  liver: (
    <>
      <path fill="#c8643a" d="M-20-3C-20-18 4-16 20-11c3 9-9 12-15 16C-2 20-20 18-20-3z" />
      <path fill="none" stroke="#f2a273" stroke-width="3" stroke-linecap="round" d="M-14-5q3-6 11-6" />
    </>
  ),
  heart: (
    <>
      <path fill="#f0384e" d="M0 19C-30-2-18-20-8-18q6 1 8 7 2-6 8-7C18-20 30-2 0 19z" />
      <path fill="none" stroke="#ff9aa6" stroke-width="3" stroke-linecap="round" d="M-13-6q1-6 5-7" />
    </>
  ),
  brain: (
    <>
      <path
        fill="#ff9fbd"
        d="M0-15c5-7 14-3 14 2 7 2 8 11 3 14 2 9-8 14-13 9-2 5-7 5-9 0-6 4-14-1-12-8-7-3-5-13 1-14-1-7 10-11 16-3z"
      />
      <path fill="none" stroke-width="1.8" d="M0-15v25M-11-6q6-1 6 5m-7 6q6-3 8 1M12-7q-7 0-7 5m8 7q-6-3-8 1" />
    </>
  ),
};

/** A part as a drawing of lines, by its own name or its picture's. */
export const DrawnPart = ({ id }: { id: string }) => (
  <g stroke={INK} stroke-width="2.2" stroke-linejoin="round" stroke-linecap="round">
    {ICONS[iconOf(id) || id]}
  </g>
);

/**
 * The box runs from -24 to 24 both ways, because the drawings lie around the origin. Lines scale
 * along: at size 40 the outline of 2.2 comes out about 1.8 pixels wide. It is hidden from screen
 * readers, so any name for it has to come from the text around it.
 */
export const DrawnIcon = ({ id, size = 40 }: { id: string; size?: number }) => (
  <svg viewBox="-24 -24 48 48" width={size} height={size} aria-hidden="true">
    <DrawnPart id={id} />
  </svg>
);
