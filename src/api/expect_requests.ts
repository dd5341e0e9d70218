import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { UserInfo } from '#/model/user';
import '#/platform/channels/network';
import { Dadavav } from '#/model/dadavav';
import { signatureOf } from '../../sandbox/api/signature';
import { startServices } from '../../sandbox/services';
import { sources } from './fetcher';

/** The user who makes the requests, in the room "r1", whose token is "token of r1". */
export const me = { id: 100021, session: 'my-session' };
/** What the clock says meanwhile, in milliseconds. */
export const now = 1_800_000_000_000;

/**
 * A call, and what arrives at the server for it; `null` where nothing may arrive:
 *
 *   [() => roomAction.getRoomCloseDialogShow(), 'GET /api/crm/popup?sid=my-session'],
 *   [() => roomAction.transformRoom(1, 'l1'), 'POST /api/room/transform_room', { sid: 'my-session', status: 1, live_id: 'l1' }],
 *
 * Keys count with their order, and a query as it is written: `k` for null, `k=` for an empty text. What all requests
 * carry goes without saying, so the session at the end of every body.
 *
 * What a request makes of its answer is seen with an answer of one's own:
 *   vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(new ApiResponse(608, '…'));
 */
type Expected = [call: () => Promise<unknown>, request: string | null, body?: Json];

/** A test for each row. Write the rows from what the server wants, not from the code that asks it. */
export function expectRequests({ loggedIn, loggedOut = [] }: { loggedIn: Expected[]; loggedOut?: Expected[] }) {
  let services: Awaited<ReturnType<typeof startServices>>;
  let arrived: { request: string; body: [string, unknown][] }[] = [];
  const { server } = settings;

  beforeAll(async () => {
    services = await startServices({ port: 0 });
    services.world.recall({ people: [], sessions: [[me.session, me.id]], tokens: [], phones: [] });
    services.server.watch = ({ method, url }, body) =>
      arrived.push({ request: `${method} ${url?.replace(/[?&]cv=.*/, '')}`, body: entriesOf(body) });
    settings.server = settings.hosts.zt = services.address.slice(0, -1);
  });
  afterAll(async () => {
    settings.server = settings.hosts.zt = server;
    await services.server.close();
  });

  beforeEach(() => {
    arrived = [];
    vi.useFakeTimers({ toFake: ['Date'], now });
    vi.spyOn(sources, 'roomActionToken').mockImplementation((id) => (id === 'r1' ? 'token of r1' : undefined));
  });
  afterEach(() => {
    Dadavav.instance.currentLogonUser = undefined;
  });

  const check = (rows: Expected[], user?: UserInfo) =>
    test.each(rows.map((row) => ({ row, name: row[1] ?? `nothing for ${row[0]}` })))('$name', async ({ row }) => {
      const [call, request, body = {}] = row;
      Dadavav.instance.currentLogonUser = user;
      await call();
      const { session } = user ?? {};
      const whole =
        user && !request?.startsWith('GET') ? { ...body, ...missing(body, { session, sid: session }) } : body;
      expect(arrived).toEqual(request ? [{ request, body: Object.entries(whole) }] : []);
    });

  describe('logged in', () => check(loggedIn, new UserInfo(me)));
  if (loggedOut.length) describe('logged out', () => check(loggedOut));
}

const missing = (body: Json, more: Json) => Object.fromEntries(Object.entries(more).filter(([key]) => !(key in body)));

function entriesOf(body: Buffer): [string, unknown][] {
  if (!body.length) return [];
  const { ss_s, ...signed } = JSON.parse(String(body));
  expect(ss_s).toBe(signatureOf(signed));
  return Object.entries(signed);
}
