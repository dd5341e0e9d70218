import { afterEach, expect, test, vi } from 'vitest';
import { Controller } from '#/base/controller';
import { Dadavav } from '#/model/dadavav';
import '#/platform/channels/notices';
import { notifications } from '#/platform/device/notifications';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { whenBack } from './when_back';

afterEach(() => {
  Dadavav.instance.appLifecycleState = 'resumed';
});

test('whoever is called back reads it beside what the same person writes to him, and both as long as they hold', async () => {
  const bar = new Map<string, string>();
  vi.spyOn(notifications, 'show').mockImplementation(async (id, { title }) => void bar.set(id, title));
  vi.spyOn(notifications, 'remove').mockImplementation(async (id) => void bar.delete(id));
  Dadavav.instance.appLifecycleState = 'paused';
  const end = whenBack(new (class extends Controller {})(), { uid: 5, title: '你还在麦上', desc: '时长继续计费' });
  LocalNotification.sendNotificationWithMain({ uid: 5, title: '小雨', desc: '人呢？' });
  await vi.waitFor(() => expect([...bar.values()]).toEqual(['你还在麦上', '小雨']));
  end();
  await vi.waitFor(() => expect([...bar.values()]).toEqual(['小雨']));
});
