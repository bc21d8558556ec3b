import { Chart } from './chart';
import type { SeaState } from './state';
import { COLOR, NAME, type SeaView, showsOwnShips } from './view';

/** In the 3D view: the thrower's own sea, as the other side has left it. */
export function Inset({ state, view }: { state: SeaState; view: SeaView }) {
  const { side } = state;
  const { seas } = view;
  return (
    <div class="bs-inset" style={{ '--side': COLOR[side] }}>
      <b>{NAME[side]} FLEET</b>
      <Chart sea={seas[side]} fleet={state.fleets[side] ?? []} ships={showsOwnShips(state)} />
    </div>
  );
}
