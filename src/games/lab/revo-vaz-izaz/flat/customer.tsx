/**
 * Draws one waiting customer, a mouse-like figure or a rabbit, from a table of colours. The number
 * passed in picks a row of the table, and the same drawing code serves each row, with one flag
 * switching the ears and the tail. The feet are near the origin and the body goes up into negative
 * y, so a caller can place and scale a customer by where it stands.
 */
interface Look {
  /**
   * Used for legs, arms, ears and head alike, so the figure stays one colour under its dress.
   */
  fur: string;
  muzzle: string;
  dress: string;
  /**
   * The band round the hat; the dress has its own colour.
   */
  ribbon: string;
  /**
   * Left out, the figure gets round ears and a tail; true gives long ears and no tail.
   */
  rabbit?: boolean;
}

/**
 * The order here is the order of the queue. A row added here also raises CUSTOMERS, which callers
 * use to wrap their index.
 */
const LOOKS: Look[] = [
  { fur: '#a9a3a6', muzzle: '#efe6e4', dress: '#ff9cc4', ribbon: '#ff4f8b' },
  { fur: '#f2e3cc', muzzle: '#fff8ef', dress: '#86d6b2', ribbon: '#2fa873', rabbit: true },
  { fur: '#b58b6c', muzzle: '#f4e2d0', dress: '#ffb35c', ribbon: '#f07a1a' },
];

/** How many wait, one after another in turn. */
export const CUSTOMERS = LOOKS.length;

/** Stands on the origin. */
export function Customer({ look }: { look: number }) {
  // The cast only quiets the type checker: look must be from 0 to CUSTOMERS - 1, as taking fields
  // from an undefined row throws.
  const { fur, muzzle, dress, ribbon, rabbit } = LOOKS[look] as Look;
  return (
    <g class="ll-customer" stroke-linecap="round" stroke-linejoin="round">
      {!rabbit && <path fill="none" stroke="#f0a3ae" stroke-width="5" d="M26-26q34 0 34-26 0-14 14-14" />}
      <path stroke={fur} stroke-width="12" d="M-12-22V-4M12-22V-4" />
      <path fill={dress} d="M-18-84h36l22 64q-40 14-80 0z" />
      <path
        fill="none"
        stroke="#ffffff90"
        stroke-width="4"
        d="M-30-42q30 10 60 0M-24-62q24 8 48 0M-9-82l-8 66M9-82l8 66"
      />
      <g class="arm left">
        <path stroke={fur} stroke-width="11" fill="none" d="M-18-76q-16 12-18 30" />
      </g>
      <g class="arm right">
        <path stroke={fur} stroke-width="11" fill="none" d="M18-76q16 12 18 30" />
      </g>
      <g class="head">
        {rabbit ? (
          <g class="ears">
            <path stroke={fur} stroke-width="17" d="M-13-134l-9-38M13-134l9-38" />
            <path stroke="#ffb3c2" stroke-width="8" d="M-14-136l-8-34M14-136l8-34" />
          </g>
        ) : (
          <g class="ears">
            <circle cx="-32" cy="-132" r="19" fill={fur} />
            <circle cx="32" cy="-132" r="19" fill={fur} />
            <circle cx="-32" cy="-131" r="12" fill="#ffb3c2" />
            <circle cx="32" cy="-131" r="12" fill="#ffb3c2" />
          </g>
        )}
        <ellipse cy="-108" rx="34" ry="30" fill={fur} />
        <ellipse cy="-97" rx="18" ry="14" fill={muzzle} />
        <ellipse cy="-104" rx="5" ry="4" fill="#e8708c" />
        <circle cx="-14" cy="-114" r="5.5" fill="#1b1212" />
        <circle cx="14" cy="-114" r="5.5" fill="#1b1212" />
        <circle cx="-12" cy="-116" r="2" fill="#fff" />
        <circle cx="16" cy="-116" r="2" fill="#fff" />
        <ellipse cx="-24" cy="-101" rx="6" ry="4" fill="#ff9fb0" />
        <ellipse cx="24" cy="-101" rx="6" ry="4" fill="#ff9fb0" />
        <path class="mouth" fill="#8a2f3f" d="M-6-95q6 3 12 0-1 9-6 9t-6-9z" />
        <ellipse cy="-130" rx="40" ry="9" fill="#f3d27e" />
        <path fill="#f7dd95" d="M-23-132q0-28 23-28t23 28z" />
        <path fill={ribbon} d="M-24-141q24 7 48 0l1 10q-25 7-50 0z" />
      </g>
    </g>
  );
}
