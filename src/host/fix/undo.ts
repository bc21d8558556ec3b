import { postToGame } from '../frame';
import { route } from '../router/router';

export function undoDart(): void {
  route({ type: 'undo-asked' });
  postToGame({ type: 'plix:undo-request', edit: false });
}
