/*
 * Draws the falling confetti of the results sheet from a fixed set of randomly styled pieces.
 */
import './won.css';
import { range } from '../../common/numbers';
import { mulberry32 } from '../../common/random';

const COLOURS = ['var(--pl-gold)', 'var(--pl-text)', 'var(--pl-gold)', 'var(--pl-green)', 'var(--pl-red)'];

// Its own random source: in online play the page's is shared with the other device.
const random = mulberry32(180);
/**
 * Made once when the module loads, so drawing the sheet again does not reshuffle the pieces. Drift
 * runs from -12 to just under 12vw, and a fall lasts 1.8 to 3.2 seconds.
 */
const PIECES = range(0, 47).map((index) => ({
  left: `${100 * random()}%`,
  background: COLOURS[index % COLOURS.length],
  animationDelay: `${0.9 * random()}s`,
  animationDuration: `${1.8 + 1.4 * random()}s`,
  '--drift': `${24 * random() - 12}vw`,
  '--turns': `${1 + 3 * random()}turn`,
}));

export function Confetti() {
  return (
    <div class="won-confetti" aria-hidden="true">
      {PIECES.map((style, index) => (
        <i key={index} style={style} />
      ))}
    </div>
  );
}
