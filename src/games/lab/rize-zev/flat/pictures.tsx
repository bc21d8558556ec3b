import { signal } from '@preact/signals';
import { DrawnIcon } from '../drawn/icons';
import { iconOf } from '../looks';

export const FOLDER = './rize-zev-assets';

/** Set once the patient's picture can't be had: from then on everything is drawn. */
export const pictureFailed = signal(false);
const failedIcons = signal<readonly string[]>([]);

export function PartIcon({ id, size }: { id: string; size: number }) {
  const name = iconOf(id);
  if (!name || pictureFailed.value || failedIcons.value.includes(name)) return <DrawnIcon id={id} size={size} />;
  const fail = () => (failedIcons.value = [...failedIcons.value, name]);
  return <img src={`${FOLDER}/icons/${name}.webp`} width={size} height={size} alt="" onError={fail} />;
}
