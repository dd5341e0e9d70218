import { expect, test, vi } from 'vitest';
import { setSoundForRoom } from './media.web';
import { soundDevice } from './sound_device';

test('sound is mixed only while the user is in a room', async () => {
  class Device {
    state = 'running';
    async suspend() {
      this.state = 'suspended';
    }
    async resume() {
      this.state = 'running';
    }
  }
  vi.stubGlobal('AudioContext', Device);
  const device = soundDevice();
  await setSoundForRoom(false);
  expect(device.state).toBe('suspended');
  await setSoundForRoom(true);
  expect(device.state).toBe('running');
});
