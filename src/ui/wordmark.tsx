/*
 * Draws the PLIX GAMES name, styled by its own sheet.
 */
import './wordmark.css';

export function Wordmark() {
  return (
    <span class="m-wordmark">
      <b>PLIX</b>
      <small>GAMES</small>
    </span>
  );
}
