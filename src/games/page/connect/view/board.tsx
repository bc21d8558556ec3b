import { useEffect, useRef, useState } from 'preact/hooks';
import { othersTurn } from '../../../bridge/host-link';
import { MAY_USE_3D } from '../../../scene/device';
import type { Frame } from '../../frame/frame';
import { clack } from '../look';
import type { BoardScene } from '../scene';
import type { Event, State } from '../state';
import { FlatBoard } from './flat-board';

async function openBoard(frame: Frame<State, Event>, mount: HTMLElement) {
  const { createConnectFour } = await import('../scene');
  const scene = await createConnectFour(mount, { onBounce: (bounce) => frame.sound(clack(bounce)) });
  frame.onShown((event) => event.type === 'pop' && scene.knockOut(event.column));
  frame.screen.subscribe((state) => scene.show(state));
  return scene;
}

/** The 3D view fills the page and keeps its board within the slot, which the style sheet places. */
export function Board({ frame }: { frame: Frame<State, Event> }) {
  const mount = useRef<HTMLDivElement>(null);
  const [scene, setScene] = useState<BoardScene | null>(null);
  const state = frame.screen.value;

  useEffect(() => {
    if (!mount.current || !MAY_USE_3D) return;
    const show = (opened: BoardScene) => {
      setScene(opened);
      opened.lost.then(() => {
        opened.dispose();
        setScene(null);
      });
    };
    openBoard(frame, mount.current).then(show, (error) => console.warn('[ConnectFour] 3D failed to load', error));
  }, []);

  /** For a dart that the scoring board has missed: a press on a column is a single on its number. */
  function press({ clientX, clientY }: PointerEvent): void {
    const column = frame.turn() && !frame.online && !othersTurn() ? scene?.press(clientX, clientY) : undefined;
    if (column !== undefined) frame.handleDart({ segment: state.nums[column], multiplier: 1 });
  }

  return (
    <>
      <div ref={mount} class="c4-scene" onPointerDown={press} />
      <div class="c4-slot scene-room" role="img" aria-label={`Columns ${state.nums.join(' ')}`}>
        {!scene && <FlatBoard state={state} />}
      </div>
    </>
  );
}
