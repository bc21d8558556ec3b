import type { Page } from '@playwright/test';

type Method = (options: never) => unknown;

declare global {
  interface Window {
    callNative(plugin: string, method: string, options: unknown): Promise<unknown>;
    nativeEvents: EventTarget;
  }
}

/** What a plugin's method throws to be refused with a code: of an Error, only the message reaches the page. */
export const refusal = (reason: { code?: string; message?: string }) => new Error(JSON.stringify(reason));

/** Makes the app, once opened, a native one that carries these plugins. Their methods run in the test. */
export async function goNative(
  page: Page,
  platform: 'ios' | 'android',
  plugins: Record<string, Record<string, Method>>,
) {
  await page.exposeFunction('callNative', (plugin: string, method: string, options: never) =>
    plugins[plugin]?.[method]?.(options),
  );
  const PluginHeaders = Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: [...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })), { name: 'addListener' }],
  }));
  await page.addInitScript(
    (app) => {
      window.nativeEvents = new EventTarget();
      const nativePromise = (...call: [plugin: string, method: string, options: unknown]) =>
        window.callNative(...call).catch(({ message }: Error) => {
          throw message.startsWith('{') ? JSON.parse(message) : new Error(message);
        });
      const nativeCallback = (_: string, __: string, { eventName }: { eventName: string }, listener: Method) =>
        window.nativeEvents.addEventListener(eventName, (event) => listener((event as CustomEvent<never>).detail));
      Object.assign(window, {
        CapacitorCustomPlatform: { name: app.platform },
        Capacitor: { PluginHeaders: app.PluginHeaders, nativePromise, nativeCallback },
      });
    },
    { platform, PluginHeaders },
  );
}

export const nativeEvent = (page: Page, name: string, detail: unknown = {}) =>
  page.evaluate((event) => window.nativeEvents.dispatchEvent(new CustomEvent(event.name, event)), { name, detail });
