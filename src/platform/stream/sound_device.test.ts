import { expect, test, vi } from 'vitest';
import { setInRoom } from './media.web';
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
  await setInRoom(false);
  expect(device.state).toBe('suspended');
  await setInRoom(true);
  expect(device.state).toBe('running');
});
