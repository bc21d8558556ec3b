import { isTv, urlParam } from '../../common/device';

const WEAK_MEMORY_GB = 3;
const MAX_PIXEL_RATIO = 2;

// Only Chromium tells its memory. Safari's count of cores is made up, so Apple's devices all count as able.
const memoryGb: number = Reflect.get(navigator, 'deviceMemory') ?? Number.POSITIVE_INFINITY;
const slowAndroid = /Android/.test(navigator.userAgent) && navigator.hardwareConcurrency <= 4;

export const WEAK = isTv() || slowAndroid || memoryGb <= WEAK_MEMORY_GB;
const asksFor2D = ['flat', 'lite'].some((name) => urlParam(name) !== null);
export const MAY_USE_3D = !asksFor2D && (!isTv() || urlParam('tv3d') !== null);
export const MAX_DPR = Math.min(window.devicePixelRatio || 1, MAX_PIXEL_RATIO);
