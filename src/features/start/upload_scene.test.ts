import { expect, test, vi } from 'vitest';
import { roomAction } from '#/api/room_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UploadScene } from './upload_scene';

test('the server hears of a page only where it changes who can be reached', () => {
  DorvZTConfigManager.instance.uploadSceneWhiteList = ['/index', '/im_screen'];
  const tell = vi.spyOn(roomAction, 'doUploadScene').mockResolvedValue(null);
  for (const route of ['/', '/index', '/im_screen', undefined, '/live_room', '/', '/index'])
    UploadScene.uploadCurrentScene(route);
  expect(tell.mock.calls).toEqual([
    [1, '/index'],
    [2, ''],
    [1, '/index'],
  ]);
});
