import { expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { router } from '#/features/links/router';
import { type CallBack, provideMethods } from '#/platform/channel';
import { initTesmarPush } from './push';

test('a tapped notice opens its link once, as soon as the home page stands', async () => {
  vi.stubGlobal('location', new URL('http://localhost/?os=ios'));
  let tell: CallBack | undefined;
  provideMethods('com.tesmar.morva/tesmar_push', (callBack) => {
    tell = callBack;
    return {};
  });
  const open = vi.spyOn(router, 'handlePushUri').mockResolvedValue(undefined);
  const tap = (appData: string) => tell?.('onOpenNotification', { appData });
  const link = 'quelvar://com.tesmar.morva/im_screen?target_id=7';
  initTesmarPush();

  await tap(JSON.stringify({ data: link }));
  expect(open).not.toHaveBeenCalled();
  openApp({ '/index': { view: () => null } }, '/index');
  await router.initPushLink();
  await router.initPushLink(); // the next login finds nothing
  expect(open.mock.calls).toEqual([[link]]);

  for (const odd of ['{', '{"data":""}', '{"data":7}']) await tap(odd);
  await tap(JSON.stringify({ data: 'quelvar://com.tesmar.morva/wallet' }));
  expect(open.mock.calls.slice(1)).toEqual([['quelvar://com.tesmar.morva/wallet']]);
  await expect(tell?.('onSomethingElse')).rejects.toThrow('Unrecognized Event');
});
