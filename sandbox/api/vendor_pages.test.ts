/*
 * Runs the vendor pages over real HTTP, with services started and closed anew for each test. The
 * helper agree posts to a page as its button would and returns what the script tells the app, or
 * the whole page if there is no such script.
 */
import { runInNewContext } from 'node:vm';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { startServices } from '../services';

let services: Awaited<ReturnType<typeof startServices>>;
beforeEach(async () => {
  // Port 0 lets the system choose a free port, so the address has to be read from the services.
  services = await startServices({ port: 0 });
});
afterEach(() => services.server.close());

/** What the page tells the app after a tap on its button. */
async function agree(page: string) {
  const answer = await (await fetch(`${services.address}vendor/${page}`, { method: 'POST' })).text();
  const told = /vendor\.postMessage\('(.*)'\)<\/script>/.exec(answer)?.[1];
  return told ? JSON.parse(told) : answer;
}

test('An order is paid once', async () => {
  const deliver = vi.fn();
  const order = services.world.vendors.order('60钻石', 600, deliver);
  const page = await (await fetch(`${services.address}vendor/wechat/pay?order=${order}`)).text();
  expect(page).toContain('¥ 6.00');
  expect(await agree(`wechat/pay?order=${order}`)).toEqual({});
  // The second payment is refused, so agree returns the page with the reason instead of an object.
  expect(await agree(`wechat/pay?order=${order}`)).toContain('已支付');
  expect(deliver).toHaveBeenCalledOnce();
});

test('A code proves an account once', async () => {
  const { code } = await agree('wechat/auth?as=小柚');
  expect(services.world.vendors.accountOf(code)).toBe('wechat/小柚');
  expect(() => services.world.vendors.accountOf(code)).toThrow('授权已失效');
});

test('No part of the address can run as a script in the page', async () => {
  const odd = `'</script><script>alert(1)</script>\\`;
  const page = `vendor/face/check?orderNo=${encodeURIComponent(odd)}`;
  const answer = await (await fetch(services.address + page, { method: 'POST' })).text();
  // The match ends at the first closing tag. If the one in odd got through unescaped, the script
  // would be cut short and could not run.
  const script = /<script>(.*?)<\/script>/.exec(answer)?.[1] ?? '';
  const told = vi.fn();
  // Running the script lets JavaScript undo the escapes, so the value is compared as the app would
  // receive it.
  runInNewContext(script, { vendor: { postMessage: told } });
  expect(JSON.parse(told.mock.lastCall?.[0])).toMatchObject({ orderNo: odd });
});
