import { expect, test, vi } from 'vitest';
import { Engine } from './engine';
import { hear, newPeer, watchSize } from './media';

vi.mock('./media');

test('whoever has a line again waits for no answer over the old one', async () => {
  for (const watch of [hear, watchSize]) vi.mocked(watch).mockReturnValue(() => {});
  const receiver = { track: {}, getStats: async () => [] };
  const peer = { addTransceiver: () => ({ receiver }), setLocalDescription() {}, addEventListener() {}, close() {} };
  vi.mocked(newPeer).mockReturnValue(peer as never);
  const asked: string[] = [];
  let breakLine = () => {};
  const Line = class {
    onopen?: () => void;
    onmessage?: (event: { data: string }) => void;
    onclose?: () => void;
    readyState = 1;
    constructor() {
      breakLine = () => this.onclose?.();
      setTimeout(() => this.onopen?.());
    }
    send(message: string) {
      const { type } = JSON.parse(message);
      if (type === 'play') asked.push(type);
      const streams = [{ streamId: 'hers', extraInfo: '' }];
      const answer = { type, code: 0, session: 's', users: [], streams };
      if (type === 'login') setTimeout(() => this.onmessage?.({ data: JSON.stringify(answer) }));
    }
    close() {}
  };
  vi.stubGlobal('WebSocket', Line);
  const { room, player } = new Engine('ws://nowhere');
  await room.login('r1', '', 2);
  await player.start('hers');
  await vi.waitFor(() => expect(asked).toHaveLength(1));
  breakLine();
  await vi.waitFor(() => expect(asked).toHaveLength(2), 2000);
  await room.logout();
});
