import { expect, test, vi } from 'vitest';
import { EventChannel, MethodChannel } from '#/platform/channel';
import { notifications } from '#/platform/device/notifications';

test('The link that started the app waits to be asked for, later ones are told', async () => {
  let tap = (_link: string) => {};
  vi.spyOn(notifications, 'onOpen').mockImplementation((listener) => {
    tap = listener;
    return () => {};
  });
  await import('./notices');
  const push = new MethodChannel('com.tesmar.morva/push');
  tap('quelvar://first');
  expect(await push.invoke('getPushLinkData')).toBe('quelvar://first');
  expect(await push.invoke('getPushLinkData')).toBeUndefined();

  const heard = vi.fn();
  const end = new EventChannel('com.tesmar.morva/push_event').listen(heard);
  tap('quelvar://second');
  end();
  expect(heard).toHaveBeenCalledExactlyOnceWith('quelvar://second');
  expect(await push.invoke('getPushLinkData')).toBeUndefined();

  vi.stubGlobal('location', new URL('http://localhost/?os=ios'));
  const opened = vi.fn();
  new MethodChannel('com.tesmar.morva/tesmar_push').setHandler(opened);
  tap('quelvar://third');
  new MethodChannel('com.tesmar.morva/tesmar_push').setHandler(undefined);
  expect(opened).toHaveBeenCalledWith('onOpenNotification', { appData: '{"data":"quelvar://third"}' });
});
