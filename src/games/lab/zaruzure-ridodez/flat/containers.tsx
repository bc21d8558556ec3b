/*
 * Holds the container drawing for each season in two layers, between which the card paints the
 * treats held. Both layers share one origin, in the middle of the opening, so they fit together
 * without further placing. Outlines are inherited from the group in the card, which is why shadows
 * and patches without an edge set their stroke to none.
 */
import type { JSX } from 'preact';
import type { SkinId } from '../skins/skin';

/** `back` lies behind the treats that look out, `front` before them. The opening's middle is the origin. */
interface Container {
  /**
   * Holds the handle or loop and the dark inside, all of which the treats must cover.
   */
  back: JSX.Element;
  /**
   * Its upper edge sags in the middle, so the dark opening stays visible behind it while the lower
   * parts of the treats are hidden.
   */
  front: JSX.Element;
}

/**
 * Half the opening's width. It should match the upper edge of the front layer: 43 goes with a
 * front that runs from -43 to 43.
 */
const opening = (width: number) => <ellipse rx={width} ry="9" fill="#1a0a10" />;

/**
 * Shapes of class `cloth` have no fill of their own, leaving the colour to the stylesheet. The
 * shading is black at low opacity, so it works over whatever colour the cloth gets.
 */
export const CONTAINERS: Record<SkinId, Container> = {
  christmas: {
    back: (
      <>
        <path fill="none" stroke="#fff7ea" stroke-width="5" d="M-34 4q-14-34-2-34t4 34" />
        {opening(38)}
      </>
    ),
    front: (
      <>
        <path class="cloth" d="M-31 16h62v42q0 10 10 16l16 10q17 12 5 27-8 9-30 6l-41-7q-22-5-22-30z" />
        <path fill="#000" opacity="0.16" stroke="none" d="M10 18h19v42q0 10 11 18l14 9q-24 3-36-12Q8 62 10 18z" />
        <path fill="#fff7ea" d="M46 77l11 7q17 12 5 27-6 7-20 7-11-24 4-41zM-31 86q15 2 21 24-20-6-21-24z" />
        <path fill="#fffdf6" d="M-38-1Q0 12 38-1q6 11 2 22Q0 33-40 21-44 10-38-1z" />
        <path
          fill="none"
          stroke="#d9d3c6"
          stroke-width="3"
          stroke-linecap="round"
          d="M-26 11q4 3 8 2M-5 15h9M18 13q6 0 9-3"
        />
      </>
    ),
  },
  halloween: {
    back: (
      <>
        <path fill="none" stroke="#2a1840" stroke-width="6" d="M-30 0Q0-74 30 0" />
        {opening(40)}
      </>
    ),
    front: (
      <>
        <path class="cloth" d="M-41-2Q0 14 41-2l11 84q2 30-52 30t-52-30z" />
        <path fill="#000" opacity="0.16" stroke="none" d="M24 6l16-6 10 82q1 22-34 27 14-40 8-103z" />
        <path
          fill="#1d1028"
          stroke="none"
          d="M-26 48l12-17 12 17zM4 48l12-17 12 17zM-30 64l11 6 9-6 10 6 10-6 9 6 11-6Q22 96 0 95t-30-31z"
        />
      </>
    ),
  },
  summer: {
    back: (
      <>
        <path fill="none" stroke="#fff8ea" stroke-width="6" d="M-42 4Q-46-58 0-58T42 4" />
        {opening(43)}
      </>
    ),
    front: (
      <>
        <path class="cloth" d="M-43 0Q0 14 43 0L31 100q-31 13-62 0z" />
        <path fill="#000" opacity="0.16" stroke="none" d="M22 10l19-6-12 94q-10 5-20 6 12-46 13-94z" />
        <path fill="#fff8ea" d="M-47-5Q0 11 47-5v12Q0 23-47 7z" />
        <path fill="#fff8ea" stroke="none" d="M0 34l7 16 17 1-13 12 4 17L0 71l-15 9 4-17-13-12 17-1z" />
      </>
    ),
  },
  easter: {
    back: (
      <>
        <path fill="none" stroke="#8a5a2b" stroke-width="12" d="M-42 6Q-44-66 0-66T42 6" />
        <path fill="none" stroke="#e0b870" stroke-width="6" stroke-dasharray="9 6" d="M-42 6Q-44-66 0-66T42 6" />
        {opening(46)}
      </>
    ),
    front: (
      <>
        <path class="cloth" d="M-48 0Q0 16 48 0L36 84q-36 16-72 0z" />
        <path
          fill="none"
          stroke="#fff"
          stroke-width="5"
          opacity="0.45"
          d="M-45 24Q0 40 45 24M-42 44Q0 60 42 44M-39 64Q0 80 39 64"
        />
        <path fill="none" stroke="#000" stroke-width="4" opacity="0.22" d="M-24 10l4 80M0 14v80M24 10l-4 80" />
        <path fill="#e0b870" d="M-52-5Q0 13 52-5v12Q0 25-52 7z" />
        <path fill="#ff8ab5" d="M0 18q-22-16-25-3t25 3q22-16 25-3T0 18z" />
      </>
    ),
  },
};
