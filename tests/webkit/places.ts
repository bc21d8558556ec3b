// Where everything stands that people read, look at or press.
interface Place {
  what: string;
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** Letters are a little wider in one browser than in the other: lines break elsewhere, and push along what follows. */
const MOST_PX = 24;

/** By their ways through the document, the game's included. To be run in the app's page. */
export type Places = Record<string, Place>;

export function placesShown(): Places {
  const places: Places = {};
  const probe = document.body.appendChild(document.createElement('div'));
  probe.style.cssText = 'position: fixed; width: 1px; zoom: 2';
  // WebKit gives an element's place in the element's own pixels.
  const ownPixels = probe.getBoundingClientRect().width < 2;
  probe.remove();

  function look(element: Element, path: string, dx: number, dy: number, zoomAround = 1): void {
    const { display, opacity, visibility, zoom: own } = getComputedStyle(element);
    // Ducks fly where they like.
    if (display === 'none' || Number(opacity) < 0.1 || element.matches('.dk-bird')) return;
    const zoom = ownPixels ? zoomAround * Number(own) : 1;
    const note = (kind: string, what: string, { left, top, right, bottom }: DOMRect) => {
      if (visibility !== 'visible' || right - left < 1 || bottom - top < 1) return;
      // What lies outside the window is as good as anywhere there.
      const x = (edge: number) => Math.min(Math.max(edge * zoom + dx, 0), innerWidth);
      const y = (edge: number) => Math.min(Math.max(edge * zoom + dy, 0), innerHeight);
      places[path + kind] = { what, left: x(left), top: y(top), right: x(right), bottom: y(bottom) };
    };
    const box = element.getBoundingClientRect();
    const texts = [...element.childNodes].filter(({ nodeType, nodeValue }) => nodeType === 3 && nodeValue?.trim());
    if (texts.length) {
      const range = element.ownerDocument.createRange();
      range.setStartBefore(texts[0] as Node);
      range.setEndAfter(texts.at(-1) as Node);
      note(' text', `“${range}”`, range.getBoundingClientRect());
    }
    if (element.matches('img, svg, canvas, button, input')) {
      note('', [element.localName, ...element.classList].join('.'), box);
    }
    if (element.localName === 'iframe') {
      const game = (element as HTMLIFrameElement).contentDocument?.body;
      if (game) look(game, `${path} > game`, dx + box.left, dy + box.top);
    }
    if (element.localName === 'svg') return;
    for (const [index, child] of [...element.children].entries())
      look(child, `${path} > ${child.localName}:${index}`, dx, dy, zoom);
  }
  look(document.body, '', 0, 0);
  return places;
}

const height = ({ top, bottom }: Place): number => bottom - top;

function standsAlike(a: Place, b: Place): boolean {
  // Nobody could read what is typed there.
  if (a.what === 'input' && height(b) < height(a) / 2) return false;
  const isText = a.what.startsWith('“');
  const off = (one: keyof Omit<Place, 'what'>, other: keyof Omit<Place, 'what'>) =>
    isText
      ? Math.abs(a[one] + a[other] - b[one] - b[other]) / 2
      : Math.max(Math.abs(a[one] - b[one]), Math.abs(a[other] - b[other]));
  return off('left', 'right') < MOST_PX && off('top', 'bottom') < MOST_PX;
}

const told = (place: Place | undefined): string =>
  place ? [place.left, place.top, place.right, place.bottom].map(Math.round).join(' ') : 'nowhere';

/** What stands elsewhere in `found`, or is missing there. */
export function differences(expected: Places, found: Places): string[] {
  return [...new Set([...Object.keys(expected), ...Object.keys(found)])].flatMap((path) => {
    const [there, here] = [expected[path], found[path]];
    if (there && here && standsAlike(there, here)) return [];
    return [`${(there ?? here)?.what}: ${told(there)} → ${told(here)} (${path})`];
  });
}
