/*
 * Puts the endpoints behind a real HTTP server, so that a browser can call them as it would a live
 * service. A request is either a preflight, a page from disk or a call, which is noted and then
 * answered by the inherited endpoints. The origin is empty until listening has finished, so the
 * addresses built from it may be read only after that.
 */
import { readFile } from 'node:fs/promises';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { json } from 'node:stream/consumers';
import { recordOf } from '../../src/common/fields';
import { type Call, Endpoints, Refusal } from './endpoints';

const API = '/api';
const CORS_HEADERS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Headers': 'Authorization, Content-Type',
};
/** The makers' site. */
const PAGES = new Map([
  ['/join', { file: 'join.html', type: 'text/html' }],
  ['/app-news.json', { file: 'news.json', type: 'application/json' }],
]);

/** The service's endpoints over HTTP, beside the site's join page and news. */
export class TestService extends Endpoints {
  /** Every call that reached an endpoint, oldest first. */
  readonly calls: Call[] = [];
  /** Also the value for the PLIX_SITE setting. */
  origin = '';
  /**
   * The promise is dropped on purpose: errors in reading or answering a call are caught inside and
   * become a response.
   */
  readonly #server = createServer((request, response) => void this.#serve(request, response));

  /** The value for the PLIX_API setting. */
  get api(): string {
    return this.origin + API;
  }

  /** `address` is the one by which browsers will reach it. */
  async listen(address = '127.0.0.1'): Promise<this> {
    // Port 0 lets the system pick a free one, so the origin can be put together only once the
    // server is listening.
    await new Promise<void>((resolve) => this.#server.listen(0, address, resolve));
    this.origin = `http://${address}:${(this.#server.address() as AddressInfo).port}`;
    return this;
  }

  close(): Promise<void> {
    // Browsers hold connections open for reuse, and the server's close waits for them. Cutting
    // them off lets the promise settle at once.
    return new Promise((resolve) => this.#server.close(() => resolve()).closeAllConnections());
  }

  async #serve(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const send = (status: number, body: string | Buffer, type = 'application/json') =>
      void response.writeHead(status, { ...CORS_HEADERS, 'Content-Type': type }).end(body);
    const { method = 'GET', headers } = request;
    // Browsers send this preflight before a cross-origin call with an Authorization header. It is
    // answered before anything is noted, so tests don't find it among the calls.
    if (method === 'OPTIONS') return send(204, '');
    try {
      const url = new URL(request.url ?? '/', this.origin);
      const page = PAGES.get(url.pathname);
      if (page) return send(200, await readFile(new URL(page.file, import.meta.url)), page.type);
      const call = {
        method,
        path: url.pathname.replace(API, ''),
        fields: method === 'POST' ? recordOf(await json(request)) : Object.fromEntries(url.searchParams),
        token: headers.authorization?.replace('Bearer ', '') ?? '',
      };
      // Noted before it is answered, so a refused call is on the list too. A POST whose body can't
      // be parsed as JSON has already thrown and is not.
      this.calls.push(call);
      send(200, JSON.stringify(this.answer(call, this.origin)));
    } catch (error) {
      // A refusal keeps its own status and message; any other error becomes a bare 400.
      if (error instanceof Refusal) send(error.status, JSON.stringify({ error: error.message }));
      else send(400, '{}');
    }
  }
}
