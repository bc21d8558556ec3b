/** The harbour's skipper, who stands on the origin. */
export const Seal = () => (
  <g class="bb-seal" stroke-linecap="round" stroke-linejoin="round">
    <ellipse cy="0" rx="62" ry="9" fill="#0b0a20" opacity=".45" />
    <g class="trunk">
      <path fill="#4d6178" d="M34-12q34 2 42-22 12 2 8 18-6 16-50 14z" />
      <path fill="#5f7690" d="M-44-2q-14-46 4-82 8-46 40-46t40 46q18 36 4 82-44 10-88 0z" />
      <path fill="#dfe8f0" d="M-26-6q-10-40 2-70 10-12 24-12t24 12q12 30 2 70-26 6-52 0z" />
      <path class="flipper left" fill="#4d6178" d="M-38-70q-26 16-34 44 8 12 20 4 12-14 20-30z" />
      <path class="flipper right" fill="#4d6178" d="M38-70q26 16 34 44-8 12-20 4-12-14-20-30z" />
      <path fill="#e8413c" d="M-34-86q34 18 68 0l2 13q-36 18-72 0z" />
      <path fill="#c42a2a" d="M14-76l16 26-16 2-10-24z" />
      <g class="head">
        <path fill="#68809a" d="M0-158q38 0 38 38 0 30-38 30t-38-30q0-38 38-38z" />
        <ellipse cx="-10" cy="-106" rx="13" ry="10" fill="#e9eff5" />
        <ellipse cx="10" cy="-106" rx="13" ry="10" fill="#e9eff5" />
        <ellipse cy="-115" rx="8" ry="5.5" fill="#1c2130" />
        <path class="mouth" fill="none" stroke="#1c2130" stroke-width="3" d="M-9-99q9 8 18 0" />
        <path
          fill="none"
          stroke="#f5f8fb"
          stroke-width="1.8"
          d="M-20-108l-22-5M-20-103l-22 3M20-108l22-5M20-103l22 3"
        />
        <circle cx="-17" cy="-127" r="7.5" fill="#14161f" />
        <circle cx="17" cy="-127" r="7.5" fill="#14161f" />
        <circle cx="-14.5" cy="-130" r="2.6" fill="#fff" />
        <circle cx="19.5" cy="-130" r="2.6" fill="#fff" />
        <path fill="#fdfaf2" d="M-36-146q-6-22 36-24 42 2 36 24-36-12-72 0z" />
        <path fill="#1d2c57" d="M-35-146q35-12 70 0l-1 8q-34-12-68 0z" />
        <path fill="#14203f" d="M-30-139q30-11 60 0 4 8-30 5-34 3-30-5z" />
        <circle cy="-150" r="5" fill="#ffc93c" />
      </g>
    </g>
  </g>
);
