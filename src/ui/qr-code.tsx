import { useEffect, useState } from 'preact/hooks';

/** The white margin, in modules, that a scanner needs. */
const QUIET_ZONE = 4;

interface Drawing {
  text: string;
  size: number;
  path: string;
}

async function draw(text: string): Promise<Drawing> {
  const { encode } = await import('uqr');
  const { size, data } = encode(text, { ecc: 'M', border: QUIET_ZONE });
  const modules = data.flatMap((row, y) => row.map((dark, x) => (dark ? `M${x} ${y}h1v1h-1z` : '')));
  return { text, size, path: modules.join('') };
}

/** Fills its box. Draws nothing until the generator has loaded, or when that fails. */
export function QrCode({ text }: { text: string }) {
  const [drawing, setDrawing] = useState<Drawing | null>(null);
  useEffect(() => void draw(text).then(setDrawing, () => setDrawing(null)), [text]);
  if (drawing?.text !== text) return null;
  const { size, path } = drawing;
  return (
    <svg viewBox={`0 0 ${size} ${size}`} width="100%" shape-rendering="crispEdges" role="img" aria-label="QR code">
      <rect width={size} height={size} fill="#fff" />
      <path d={path} />
    </svg>
  );
}
