import type { ComponentProps } from 'preact';
import { useEffect, useReducer } from 'preact/hooks';
import { SheetButton } from '../../ui/sheet';
import { fromHost } from './host-link';

const LOOK_MS = 400;

/** Begins the next leg or game. Online, one player does so for both, and the other one reads who that is. */
export function GoOnButton({ onClick, ...button }: ComponentProps<typeof SheetButton>) {
  const awaits = fromHost((host) => host.plixGoOnAwaits?.());
  const [, redraw] = useReducer<number, void>((count) => count + 1, 0);
  useEffect(() => {
    const looking = setInterval(redraw, LOOK_MS);
    return () => clearInterval(looking);
  }, []);
  if (awaits) {
    return (
      <p class="pl-hint" role="status">
        {awaits}
      </p>
    );
  }
  return <SheetButton {...button} onClick={() => fromHost((host) => host.plixGoOn?.()) || onClick()} />;
}
