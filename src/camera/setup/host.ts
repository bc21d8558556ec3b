import { signal } from '@preact/signals';
import type { CamSetupHost } from '../../contract/camera';

/** Empty until the camera's host has introduced itself. */
export const host = signal<Partial<CamSetupHost>>({});
/** Readings and picture come from the demo; nothing goes to the host. */
export const inDemo = signal(false);

/** The picture is a real camera's. */
export const native = (): boolean => !!host.value.native && !inDemo.value;
