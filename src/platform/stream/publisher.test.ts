import { expect, test, vi } from 'vitest';
import { openCamera } from './media';
import { Publisher } from './publisher';
import type { RoomSession } from './room_session';

vi.mock('./media');
vi.mock('./beauty_filter');
vi.mock('./textures');

test('a singer sends his song, and is seen again once he has left', async () => {
  const publisher = new Publisher({} as RoomSession, vi.fn());
  publisher.setVideoSource('player');
  await publisher.enableCamera(true);
  expect(openCamera).not.toHaveBeenCalled();
  publisher.end();
  await publisher.enableCamera(true);
  expect(openCamera).toHaveBeenCalledOnce();
});
