/**
 * Answers questions about the browser and page, reading the current state at each call instead of
 * keeping it.
 */
const TV_AGENT = /\bAFT|Android ?TV|GoogleTV|BRAVIA|SMART-?TV/i;

export const isTv = (userAgent = navigator.userAgent): boolean => TV_AGENT.test(userAgent);

export const urlParam = (name: string): string | null => new URLSearchParams(location.search).get(name);

export const prefersReducedMotion = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches;
