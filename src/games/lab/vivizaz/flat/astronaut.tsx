/** 260 units tall, standing on the origin. The style sheet gives the suit its colours and moves the parts. */
const arm = (side: -1 | 1) => (
  <g class={side < 0 ? 'arm left' : 'arm right'} transform={`scale(${side} 1)`}>
    <g class="bend">
      <path class="suit" d="M48-168q30-6 38 26l10 46q2 22-18 24t-24-16l-14-52z" />
      <path class="trim" d="M70-98l26-5 3 16-26 6z" />
      <path class="dart" d="M84-66l-8 44M70-28l12 3-2 16-12-4zM94-66" />
      <circle class="glove" cx="84" cy="-66" r="18" />
    </g>
  </g>
);

/**
 * Drawn as the right leg and flipped for the left, with the inner edge 4 units off the middle so
 * that a gap of 8 stays between the two. The top, at 92 units up, reaches behind the body, whose
 * lower edge is at 76, so no seam shows at the hip.
 */
const leg = (side: -1 | 1) => (
  <g transform={`scale(${side} 1)`}>
    <path class="suit" d="M4-92h48l2 64H8z" />
    <path class="trim" d="M6-52h47v12H7z" />
    <path class="boot" d="M4-30h52q10 14 8 28H4z" />
  </g>
);

/**
 * Its base lies on its own origin and the points rise to 58 units, so whoever uses it has to move
 * it into place. The astronaut puts it 258 units up, 10 below the top of the helmet, so that it
 * sits on the head instead of balancing on it.
 */
export const CROWN = (
  <g class="crown">
    <path
      fill="#ffc531"
      stroke="#a86a08"
      stroke-width="4"
      stroke-linejoin="round"
      d="M-42 0l-8-48 26 20L0-58l24 30 26-20-8 48z"
    />
    <path fill="#fff1b0" d="M-40-6h80v-8h-80z" />
    <circle cy="-20" r="6" fill="#ff3b30" />
    <g fill="#ff3b30">
      <circle cx="-24" cy="-16" r="4" />
      <circle cx="24" cy="-16" r="4" />
    </g>
  </g>
);

/**
 * Keeps no state: the flag only adds the crown. The crown goes inside the head's group, so it
 * follows any movement of the head.
 */
export function Astronaut({ crowned }: { crowned: boolean }) {
  // SVG paints in document order, so the order here is the depth: flames and pack behind, then
  // legs, body, arms and head. The ground's ellipse stays outside the `whole` group, so moving
  // that group leaves it where it is.
  return (
    <g class="al-man">
      <ellipse class="ground" rx="74" ry="11" />
      <g class="whole">
        <g class="flames">
          <path fill="#ff7a1a" d="M-50-84q6 60 18 96 14-40 16-96zM50-84q-6 60-18 96-14-40-16-96z" />
          <path fill="#ffe27a" d="M-42-84q3 36 10 60 8-26 9-60zM42-84q-3 36-10 60-8-26-9-60z" />
        </g>
        <path class="pack" d="M-68-182q0-14 14-14H54q14 0 14 14v96q0 12-14 12H-54q-14 0-14-12z" />
        {leg(-1)}
        {leg(1)}
        <path class="suit" d="M-56-150q0-30 30-30h52q30 0 30 30v54q0 20-20 20h-72q-20 0-20-20z" />
        <path class="shade" d="M22-180h4q30 0 30 30v54q0 20-20 20H16q14-50 6-104z" />
        <path class="trim" d="M-56-98H56v14H-56z" />
        <path fill="#2b3242" d="M-30-148h60q6 0 6 6v26q0 6-6 6h-60q-6 0-6-6v-26q0-6 6-6z" />
        <path fill="#3ddc84" d="M-26-138h14v14h-14z" />
        <path fill="#ffc531" d="M-6-138H8v14H-6z" />
        <path class="beat" fill="#ff4d4a" d="M14-138h14v14H14z" />
        {arm(-1)}
        {arm(1)}
        <g class="head">
          <circle class="suit" cy="-212" r="56" />
          <path class="shade" d="M14-266a56 56 0 0 1 0 108q26-52 0-108z" />
          <path class="trim" d="M-64-226h12v28h-12zM52-226h12v28H52z" />
          <path fill="#1a2030" d="M-42-232q0-14 14-14h56q14 0 14 14v26q0 26-42 26t-42-26z" />
          <path class="visor" d="M-36-230q0-10 10-10h52q10 0 10 10v22q0 22-36 22t-36-22z" />
          <path fill="#fff" opacity=".75" d="M-28-230q2-5 8-5h14q-18 8-20 30-5-14-2-25z" />
          {crowned && <g transform="translate(0 -258)">{CROWN}</g>}
        </g>
      </g>
    </g>
  );
}
