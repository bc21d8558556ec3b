import { useEffect, useState } from 'preact/hooks';
import { runeColor, runeOf } from './runes';
import { type Cast, castText } from './view';

const SHOWN_MS = 1300;
const PLAIN = '#57506b';

/** What the last dart was. It stays for its time, and goes at once when its dart is taken back: `thrown` is the newest. */
export function Toast({ cast, thrown }: { cast: Cast | null; thrown: number }) {
  const [shown, show] = useState(cast);
  useEffect(() => {
    if (!cast) return;
    show(cast);
    const timer = setTimeout(() => show(null), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [cast?.id]);
  if (!shown || shown.id > thrown) return null;
  const { id, num, bull } = shown;
  const color = num === null ? PLAIN : runeColor(runeOf(num));
  return (
    <p key={id} class="ru-toast" style={{ '--rune': color }}>
      <b class={num === null ? 'plain' : ''}>{num ?? (bull ? '★' : '–')}</b>
      <span>
        <small>RUNE CAST</small>
        {castText(shown)}
      </span>
    </p>
  );
}
