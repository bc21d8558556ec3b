import { MINUTE_MS } from '../../../common/calendar';

/** Empty for a time that could not be read. */
export function ago(at: number, now: number): string {
  if (!at) return '';
  const minutes = Math.round((now - at) / MINUTE_MS);
  if (minutes < 2) return 'Just now';
  if (minutes < 60) return `${minutes}m ago`;
  const hours = Math.round(minutes / 60);
  if (hours < 24) return `${hours}h ago`;
  const days = Math.round(hours / 24);
  return days === 1 ? 'Yesterday' : `${days} days ago`;
}
