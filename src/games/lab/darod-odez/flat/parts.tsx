// Every board number's own robot part, drawn where its joint is at 0, 0: heads stand on it, arms and legs hang from it.
// The colours are variables, so that a part can be gold.
import type { ComponentChildren } from 'preact';

/**
 * Draws two eyes centred on x, gap to either side, so number 20 with x -3.5 and gap 6.2 has them
 * at -9.7 and 2.7. Each is drawn with radius 5 and scaled by size / 5, which makes size the radius
 * in the part's own units; the outline scales along with it. SVG's y grows downwards, so a head,
 * standing above its joint, passes a negative y. The lid comes last because later shapes cover
 * earlier ones: it lies over the upper half of white and pupil. The positions are also the keys,
 * so gap must not be 0.
 */
function Eyes({ y, gap, size, x = 0 }: { y: number; gap: number; size: number; x?: number }) {
  return (
    <g class="eyes" stroke-width=".8">
      {[x - gap, x + gap].map((at) => (
        <g key={at} transform={`translate(${at} ${y}) scale(${size / 5})`}>
          <circle class="white" r="5" />
          <circle class="pupil" cx=".6" cy=".8" r="2.7" stroke="none" />
          <circle cx="1.7" cy="-.5" r=".9" fill="#fff" stroke="none" />
          <path class="lid" d="M-5.3 .4A5.3 5.3 0 0 1 5.3 .4Z" />
        </g>
      ))}
    </g>
  );
}

/**
 * Drawn around its own 0, 0, with the nose at 4.5 and the tail at -7.5, so whoever uses it sets
 * the place with a group around it. Number 18 moves it to 1, -9.5 inside the bowl, and number 16
 * leaves it at the middle of the chest. Only the stroke's width is set here; its colour is
 * inherited from the surrounding drawing. A change to this one shape shows in both parts.
 */
const fish = (
  <g class="fish" stroke-width=".7">
    <path fill="#ff8a1a" d="M-4 0Q0-4 4.5 0 0 4-4 0L-7.5-3V3Z" />
    <circle cx="2" cy="-.7" r=".7" fill="#fff" stroke="none" />
  </g>
);
/**
 * Rooted at 0, 0 and growing up to y -9, so a translate names the spot where it stands: at -7, 7
 * in number 16 its tip reaches y -2. It is an open line, and without fill="none" SVG would fill
 * the area between its curve and the straight line from end to end.
 */
const weed = <path fill="none" stroke="#2fbf6c" stroke-width="1.6" d="M0 0Q-2-3 0-5T0-9" />;
/**
 * Covers an arm's joint, from y -2 to 4 around 0, 0. Numbers 13, 10, 14, 9 and 12 draw it last, so
 * that it hides the upper end of what they hold. Number 4 draws it first, because its round hub
 * has to lie over it. Numbers 6 and 11 do without.
 */
const cuff = <rect x="-5.5" y="-2" width="11" height="6" rx="2" fill="var(--metal)" />;

/** One of a pair of feet, on the left and on the right. */
const pair = (foot: ComponentChildren) => (
  <>
    <g transform="translate(-9)">{foot}</g>
    <g transform="translate(9)">{foot}</g>
  </>
);

/** How far each kind of legs lifts the body. */
export const LEG_LIFT: Readonly<Record<number, number>> = { 15: 13, 2: 2, 17: 6, 3: 19 };

/**
 * Looked up by board number, 1 to 20, four to a slot; another number finds nothing and so draws
 * nothing. Within a part, order is depth: what comes later covers what came before. The ring
 * shifts each picture by its slot's middle, -19 for a head and 15 for an arm, so a part of quite
 * another height would sit off its number. Legs are tied to LEG_LIFT: number 15 reaches down to 19
 * with a lift of 13, number 3 to 25.5 with 19, which leaves each sole about 6 below the lift.
 * Change a leg's length and its lift together.
 */
export const PARTS: Readonly<Record<number, ComponentChildren>> = {
  // Heads
  5: (
    <>
      <path fill="none" stroke="var(--dark)" stroke-width="2.5" d="M-10-31Q0-45 10-31" />
      <path fill="var(--metal)" d="M-12-32H12L17-4H-17Z" />
      <path fill="var(--accent)" stroke="none" d="M-12.6-27H12.6L13.5-22.5H-13.5Z" />
      <rect x="-19" y="-6" width="38" height="6" rx="3" fill="var(--metal)" />
      <Eyes y={-14.5} gap={6.5} size={5} />
    </>
  ),
  20: (
    <>
      <path fill="none" stroke="var(--metal)" stroke-width="1.8" d="M-3-32L-11-43M3-32L11-43" />
      <circle cx="-11" cy="-43" r="2.3" fill="var(--red)" />
      <circle cx="11" cy="-43" r="2.3" fill="var(--red)" />
      <rect x="-7" y="-4" width="14" height="5" rx="1" fill="var(--dark)" />
      <rect x="-21" y="-33" width="42" height="30" rx="5" fill="var(--accent)" />
      <rect x="-17.5" y="-29.5" width="28" height="23" rx="5" fill="#1d3c46" />
      <path fill="#2c5a68" stroke="none" d="M-14-27H-4L-11-12-15-14Z" />
      <Eyes y={-18} x={-3.5} gap={6.2} size={5} />
      <circle cx="15.5" cy="-24" r="2.5" fill="var(--yellow)" />
      <circle cx="15.5" cy="-16" r="2.5" fill="var(--yellow)" />
    </>
  ),
  1: (
    <>
      <path fill="none" stroke="var(--pink)" stroke-width="4" d="M-13-20Q-25-22-23-12-21-5-12-7" />
      <path fill="var(--pink)" d="M12-9Q20-10 20-21L18-24 26-26 25-22Q24-4 12-3Z" />
      <path fill="var(--pink)" d="M-9-28Q-17-22-16-12-15-2-8 0H8Q15-2 16-12 17-22 9-28Z" />
      <ellipse cy="-28" rx="10" ry="3.2" fill="var(--white)" />
      <circle cy="-33" r="3" fill="var(--yellow)" />
      <path fill="none" stroke="var(--white)" stroke-width="1.8" d="M-14.5-6Q0-1 14.5-6" />
      <Eyes y={-15} gap={6.2} size={5} />
    </>
  ),
  18: (
    <>
      <rect x="-12" y="-5" width="24" height="5" rx="2" fill="var(--metal)" />
      <path fill="#dff6ff" fill-opacity=".5" d="M-9-35A18 18 0 1 0 9-35Z" />
      <path fill="#1f9cf0" fill-opacity=".75" stroke="none" d="M-17.5-22A18 18 0 0 0 17.5-22Q9-25 0-22T-17.5-22Z" />
      <g transform="translate(-9 -5)">{weed}</g>
      <g transform="translate(10 -6)">{weed}</g>
      <g transform="translate(1 -9.5)">{fish}</g>
      <ellipse cy="-35" rx="9.5" ry="2.5" fill="var(--metal)" />
      <Eyes y={-22} gap={7} size={5} />
    </>
  ),

  // Right arms
  4: (
    <>
      {cuff}
      <path fill="var(--accent)" d="M-3 6Q-17 14-8 29L-4 26Q-9 17 1 12ZM3 6Q17 14 8 29L4 26Q9 17-1 12Z" />
      <circle cy="8" r="5" fill="var(--metal)" />
    </>
  ),
  13: (
    <>
      <g fill="var(--pink)">
        <ellipse cx="-7" cy="18" rx="4" ry="9" transform="rotate(32 -7 18)" />
        <ellipse cx="7" cy="18" rx="4" ry="9" fill="var(--yellow)" transform="rotate(-32 7 18)" />
        <ellipse cx="-4" cy="21" rx="4" ry="9" fill="var(--accent)" transform="rotate(14 -4 21)" />
        <ellipse cx="4" cy="21" rx="4" ry="9" fill="var(--body)" transform="rotate(-14 4 21)" />
        <ellipse cy="22" rx="4" ry="9.5" />
      </g>
      <rect x="-2" y="3" width="4" height="10" rx="1" fill="var(--wood)" />
      {cuff}
    </>
  ),
  6: (
    <>
      <path fill="var(--red)" d="M-5 6Q-14 9-13 19-11 30 1 30 13 30 13 19 13 9 5 6Z" />
      <path fill="var(--red)" d="M-9 10Q-19 12-16 20-13 25-7 20" />
      <path fill="none" stroke="#fff" stroke-opacity=".6" stroke-width="2" d="M5 11Q9 14 9 19" />
      <rect x="-6.5" y="0" width="13" height="7" rx="2" fill="var(--white)" />
    </>
  ),
  10: (
    <>
      <g fill="none" stroke="var(--metal)" stroke-width="1.7" class="whisk">
        <ellipse cy="21" rx="9" ry="10" />
        <ellipse cy="21" rx="4.5" ry="10" />
        <path d="M0 11V31" />
      </g>
      <rect x="-2.8" y="3" width="5.6" height="9" rx="2" fill="var(--accent)" />
      {cuff}
    </>
  ),

  // Legs, which stand on what they lift the body by
  15: pair(
    <>
      <path fill="none" stroke="var(--metal)" stroke-width="2.2" d="M-4 0L4 3-4 6 4 9-4 12 4 15" />
      <rect x="-5.5" y="-3" width="11" height="4" rx="1.5" fill="var(--dark)" />
      <rect x="-7" y="15" width="14" height="4" rx="2" fill="var(--accent)" />
    </>,
  ),
  2: pair(
    <>
      <path fill="var(--yellow)" d="M-5-13H5V0Q9 1 9 6H-6Z" />
      <rect x="-6" y="5" width="16" height="3.5" rx="1.5" fill="var(--dark)" />
      <rect x="-6" y="-14" width="12" height="4" rx="2" fill="var(--accent)" />
    </>,
  ),
  17: pair(
    <>
      <path fill="var(--red)" d="M-5-10H4V-2Q9-1 9 4H-6Z" />
      <rect x="-7.5" y="3" width="17" height="3" rx="1.5" fill="var(--metal)" />
      <circle cx="-3.5" cy="9" r="3.3" fill="var(--yellow)" />
      <circle cx="5.5" cy="9" r="3.3" fill="var(--yellow)" />
      <path fill="none" stroke="#fff" stroke-width="1.3" d="M-2-7H3M-2-4H3" />
    </>,
  ),
  3: pair(
    <>
      <path fill="var(--wood)" d="M-2-8H3V24H-2Z" />
      <rect x="-6" y="-1" width="13" height="4" rx="1" fill="var(--wood)" />
      <rect x="-3.5" y="-7" width="8" height="3" rx="1" fill="var(--accent)" />
      <rect x="-3" y="22" width="7" height="3.5" rx="1.5" fill="#25262b" />
    </>,
  ),

  // Chests
  19: (
    <>
      <rect x="-13" y="-14" width="26" height="28" rx="3" fill="var(--white)" />
      <path fill="var(--body)" stroke="none" d="M-12-13H12V-8H-12Z" />
      <circle cx="-8" cy="-10.5" r="1.7" fill="var(--accent)" stroke="none" />
      <circle cx="8.5" cy="-10.5" r="1.3" fill="var(--red)" stroke="none" />
      <circle cy="3" r="9" fill="var(--metal)" />
      <circle cy="3" r="6.3" fill="#cdeeff" />
      <path class="wave" fill="#1f9cf0" stroke="none" d="M-6 3Q-3 1 0 3T6 3A6 6 0 0 1-6 3Z" />
    </>
  ),
  7: (
    <>
      <path fill="var(--accent)" d="M-13 14V-3A13 13 0 0 1 13-3V14Z" />
      <path fill="var(--dark)" d="M-9 8V-3A9 9 0 0 1 9-3V8Z" />
      <g class="bars" stroke="none">
        <rect x="-7" y="-4" width="2.8" height="11" fill="#ff4d4d" />
        <rect x="-3.3" y="-8" width="2.8" height="15" fill="#ffd400" />
        <rect x=".5" y="-8" width="2.8" height="15" fill="#3ddc84" />
        <rect x="4.2" y="-4" width="2.8" height="11" fill="#33b4ff" />
      </g>
      <circle cy="11" r="1.6" fill="var(--metal)" stroke="none" />
    </>
  ),
  16: (
    <>
      <rect x="-14" y="-12" width="28" height="25" rx="3" fill="var(--body)" />
      <rect x="-11.5" y="-9.5" width="23" height="20" rx="1" fill="#1f9cf0" />
      <path fill="var(--yellow)" stroke="none" d="M-11 10.5V7Q-5 5 0 7T11 7V10.5Z" />
      <g transform="translate(-7 7)">{weed}</g>
      <g transform="translate(8 7)">{weed}</g>
      {fish}
    </>
  ),
  8: (
    <>
      <g class="toast" fill="#e9b06a">
        <path d="M-8-5V-13Q-8-17-4-16.5-1-17-1-13V-5ZM1-5V-13Q1-17 5-16.5 8-17 8-13V-5Z" />
      </g>
      <path fill="var(--metal)" d="M-14 11V-3Q-14-9-8-9H8Q14-9 14-3V11Q14 13 12 13H-12Q-14 13-14 11Z" />
      <path fill="var(--accent)" stroke="none" d="M-13.3 5H13.3V8.5H-13.3Z" />
      <rect x="8" y="-5" width="3" height="8" rx="1.5" fill="var(--dark)" />
    </>
  ),

  // Left arms
  11: (
    <>
      <path fill="none" stroke="var(--dark)" stroke-width="2.2" d="M0 16V-4Q0-8-4-7.5" />
      <path fill="var(--accent)" d="M-18 16A18 17 0 0 0 18 16Q14 12 9.5 16 4.5 12 0 16-4.5 12-9.5 16-14 12-18 16Z" />
      <path fill="var(--body)" d="M-9.5 16Q-8 29 0 33 8 29 9.5 16 4.5 12 0 16-4.5 12-9.5 16Z" />
      <path fill="none" stroke-width="2" d="M0 33V36" />
    </>
  ),
  14: (
    <>
      <path fill="var(--player)" d="M-9 5H9V18H3V28Q3 33-1 33T-5 28V18H-9Z" />
      <path fill="var(--player)" d="M8 8Q15 9 14 16 12 19 8 17" />
      <rect x="-5" y="8" width="9" height="6" rx="1" fill="#fff" stroke="none" />
      {cuff}
    </>
  ),
  9: (
    <>
      <path fill="var(--yellow)" d="M-2 2H2V16Q3 25 13 29 0 33-13 29-3 25-2 16Z" />
      <ellipse cy="29" rx="13" ry="3" fill="var(--metal)" />
      <g fill="var(--accent)">
        <rect x="2" y="6" width="6" height="2.5" rx="1" />
        <rect x="2" y="10" width="6" height="2.5" rx="1" />
        <rect x="2" y="14" width="6" height="2.5" rx="1" />
      </g>
      {cuff}
    </>
  ),
  12: (
    <>
      <path fill="var(--red)" d="M-12 24V17A12 12 0 0 1 12 17V24H5.5V17A5.5 5.5 0 0 0-5.5 17V24Z" />
      <path fill="var(--metal)" d="M-12 24H-5.5V30H-12ZM5.5 24H12V30H5.5Z" />
      {cuff}
    </>
  ),
};
