/** Stands behind the counter, whose top is the origin's height. */
export const Baker = () => (
  <g class="ll-baker" stroke-linecap="round" stroke-linejoin="round">
    <g class="trunk">
      <path fill="#fffdf7" d="M-48 6q-8-64 18-74 30-10 60 0 26 10 18 74z" />
      <path fill="#ff86b4" d="M-26 6q-4-40 4-62h44q8 22 4 62z" />
      <path fill="none" stroke="#e0528a" stroke-width="5" d="M-24-56l-8-14M24-56l8-14" />
      <path fill="#fff" d="M-15-26h30v14q-15 12-30 0z" />
      <path fill="#e23b44" d="M-24-72q24 16 48 0l-4 14q-20 8-40 0z" />
      <g class="arm left">
        <path fill="none" stroke="#fffdf7" stroke-width="19" d="M-42-56q-16 20-14 42" />
        <circle cx="-55" cy="-8" r="11" fill="#4b4d57" />
      </g>
      <g class="arm right">
        <path fill="none" stroke="#fffdf7" stroke-width="19" d="M42-56q16 20 14 42" />
        <circle cx="55" cy="-8" r="11" fill="#4b4d57" />
      </g>
      <g class="head">
        <circle cx="-33" cy="-126" r="12" fill="#2b2b33" />
        <circle cx="33" cy="-126" r="12" fill="#2b2b33" />
        <circle cx="-34" cy="-127" r="6" fill="#f4eee6" />
        <circle cx="34" cy="-127" r="6" fill="#f4eee6" />
        <path fill="#fbf8f1" d="M0-142q44 0 44 36 0 22-22 32-10 12-22 12t-22-12q-22-10-22-32 0-36 44-36z" />
        <path
          fill="#2b2b33"
          d="M-12-141q-24 2-30 24-2 24 16 32 10-6 13-22 3-18 1-34zM12-141q24 2 30 24 2 24-16 32-10-6-13-22-3-18-1-34z"
        />
        <g class="eyes">
          <circle cx="-22" cy="-108" r="6.5" fill="#fff" />
          <circle cx="22" cy="-108" r="6.5" fill="#fff" />
          <circle cx="-21" cy="-107" r="4" fill="#15151b" />
          <circle cx="21" cy="-107" r="4" fill="#15151b" />
        </g>
        <path class="mouth" fill="none" stroke="#6b3b3b" stroke-width="3.5" d="M-9-73q9 8 18 0" />
        <ellipse cy="-84" rx="9" ry="6.5" fill="#1b1b22" />
        <ellipse cx="-3" cy="-86" rx="3" ry="1.6" fill="#ffffffa0" />
        <g class="hat">
          <path fill="#fff" d="M-26-134q-24-6-18-26 8-16 24-10 8-20 26-14 16-4 20 12 20-2 18 18-4 16-20 20z" />
          <path fill="#e8e2da" d="M-27-148q26 8 54 0l-1 16q-26 8-52 0z" />
        </g>
        <g class="flour" fill="#fffdf8">
          <circle cx="-20" cy="-112" r="17" />
          <circle cx="20" cy="-114" r="18" />
          <circle cy="-88" r="17" />
          <circle cx="-27" cy="-92" r="11" />
          <circle cx="28" cy="-94" r="11" />
          <g fill="#15151b">
            <circle cx="-19" cy="-107" r="4.5" />
            <circle cx="19" cy="-107" r="4.5" />
          </g>
        </g>
      </g>
    </g>
  </g>
);
