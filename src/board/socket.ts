import type { ManagerOptions, Socket } from 'socket.io-client';
import { type BoardCommand, boardUrl } from './protocol';

/** A connection of its own, not yet opened. The library loads with the first one: most players never need it. */
export async function makeSocket(ip: string, options: Partial<ManagerOptions>): Promise<Socket> {
  const { io } = await import('socket.io-client');
  return io(boardUrl(ip), { ...options, forceNew: true, autoConnect: false });
}

export function sendCommand(socket: Socket, command: BoardCommand): void {
  socket.emit('message', JSON.stringify({ command }));
}
