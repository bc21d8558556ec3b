// The venue edition's screens and pieces. The home edition never loads them.
import { signal } from '@preact/signals';
import { isHomeEdition } from '../../../common/edition';

export const venue = signal<typeof import('.') | null>(null);

export async function openVenue(): Promise<void> {
  if (!isHomeEdition()) venue.value = await import('.');
}
