// The career's three rivals, each in a square of 400.
import { glow } from './props';
import { at, circle, down, ellipse, line, path, rect, type Shape } from './svg';

/**
 * Paints three head-and-shoulders portraits from one template. Each entry of `RIVALS` hands
 * `portrait` a `Look` of colours and hand-drawn features, and the template adds the backdrop,
 * body, face and eyes that all three share. The portraits are built once, when the module loads.
 */
export const PORTRAIT_SIZE = 400;

interface Look {
  /**
   * Six hex digits, because `glow` appends its own opacity digits.
   */
  light: string;
  shirt: string;
  skin: string;
  /**
   * Colours the neck, the ears and the line of the nose.
   */
  shade: string;
  /**
   * Like the hair, drawn in the face's own coordinates: the origin lies midway between the eyes,
   * just below their centres, and y grows downwards.
   */
  mouth: Shape;
  hair: Shape;
  /**
   * Painted before the shirt and the face, so that it shows only around them. Left out, it adds
   * nothing.
   */
  hairBehind?: Shape;
}

/**
 * The order is the layering: the face covers the inner halves of the ears, and `hair` comes last,
 * over the forehead. The origin at y 190 puts the shirt's lower edge, 210 further down, exactly on
 * the bottom of the square.
 */
const portrait = ({ light, shirt, skin, shade, mouth, hair, hairBehind = '' }: Look): Shape => [
  rect(0, 0, PORTRAIT_SIZE, PORTRAIT_SIZE, down('#16284e', '#060d20')),
  glow(200, 180, 320, light),
  at(
    { x: 200, y: 190 },
    hairBehind,
    path('M-170 210C-160 130-90 116 0 112C90 116 160 130 170 210Z', shirt),
    path('M-38 60H38V120L0 160L-38 120Z', shade),
    path('M-40 104L0 160L-44 172L-72 120ZM40 104L0 160L44 172L72 120Z', '#fff8ea'),
    [-80, 80].map((x) => circle(x, 6, 17, shade)),
    rect(-78, -100, 156, 200, skin, 74),
    [-32, 32].map((x) => [ellipse(x, -2, 8, 10, '#1a1216'), line(`M${x - 15}-26Q${x}-35 ${x + 15}-27`, '#2a1a14', 7)]),
    line('M2 6L10 30H-4', shade, 6),
    mouth,
    hair,
  ),
];

export const RIVALS: Shape[] = [
  portrait({
    light: '#ff8a3a',
    shirt: '#e8283c',
    skin: '#c98a5c',
    shade: '#a0643c',
    mouth: path('M-34 50Q6 58 40 42Q30 80 0 78Q-24 74-34 50Z', '#fff'),
    hair: path(
      'M-80-14C-100-90-60-128-10-130C20-160 80-156 104-134C84-126 100-90 80-14C70-50 62-60 50-66C10-52-40-60-56-68C-68-56-74-40-80-14Z',
      '#1c1214',
    ),
  }),
  portrait({
    light: '#33b4ff',
    shirt: '#14804e',
    skin: '#f2bc96',
    shade: '#d4906c',
    mouth: [
      line('M-18 70Q0 78 18 70', '#a8503c', 6),
      path('M0 38C-30 30-50 50-52 68C-30 62-12 60 0 52C12 60 30 62 52 68C50 50 30 30 0 38Z', '#8a8280'),
    ],
    hair: [path('M-84-46C-96-140 96-140 84-46Z', '#5a5248'), path('M-92-44Q0-84 92-44Q0-30-92-44Z', '#3c362e')],
  }),
  portrait({
    light: '#c46aff',
    shirt: '#5a2ac4',
    skin: '#fad0b0',
    shade: '#dca07e',
    mouth: path('M-24 56Q-8 48 0 53Q8 48 24 56Q0 80-24 56Z', '#d4244a'),
    hair: [
      path('M-86 10C-110-150 110-150 86 10C76-30 60-56 36-68C10-44-40-42-66-40Z', '#c4421e'),
      [-82, 82].map((x) => circle(x, 36, 9, '#f2c14e')),
    ],
    hairBehind: path('M-116 104C-140-190 140-190 116 104Q0 130-116 104Z', '#8c2a14'),
  }),
];
