import { beforeEach, expect, test, vi } from 'vitest';
import { silentService } from '../../../sandbox/stream/test_line';
import { Engine } from './engine';
import { newPeer, playTrack, watchSize } from './media';
import { Player } from './player';
import { Publisher } from './publisher';

vi.mock('./media');

class Peer extends EventTarget {
  connectionState = 'new';
  close = vi.fn();
  isSilent = false;
  #packets = 0;
  getStats = async () => [{ type: 'inbound-rtp', packetsReceived: this.isSilent ? this.#packets : ++this.#packets }];
  addTransceiver = () => ({ receiver: { track: {}, getStats: this.getStats } });
  getTransceivers = () => [];
  setLocalDescription() {}
  setRemoteDescription() {}

  become(state: string) {
    this.connectionState = state;
    this.dispatchEvent(new Event('connectionstatechange'));
  }
}
const peers: Peer[] = [];

beforeEach(() => {
  peers.length = 0;
  for (const watch of [playTrack, watchSize]) vi.mocked(watch).mockReturnValue(() => {});
  vi.mocked(newPeer).mockImplementation(() => peers[peers.push(new Peer()) - 1] as never);
});

test('whoever has a line again waits for no answer over the old one', async () => {
  vi.useFakeTimers();
  const lines = silentService();
  const { room, player } = new Engine('ws://nowhere');
  const entering = room.login('r1', '', 2);
  await vi.advanceTimersByTimeAsync(100);
  lines[0]?.letIn();
  await entering;
  await player.start('hers');
  await vi.advanceTimersByTimeAsync(100);
  expect(lines[0]?.heard).toContain('play');
  lines[0]?.onclose?.();
  await vi.advanceTimersByTimeAsync(1000);
  lines[1]?.letIn();
  await vi.advanceTimersByTimeAsync(100);
  expect(lines[1]?.heard).toContain('play');
  await room.logout();
});

test('whoever was in a lift is seen and heard again as before, or over a new connection if that comes first', async () => {
  vi.useFakeTimers();
  const session = { roomId: 'r1', published: { streamId: 'his' }, send() {} } as never;
  const emit = vi.fn();
  const player = new Player(session, emit);
  await player.start('hers');
  new Publisher(session, vi.fn()).answer({ streamId: 'his' } as never);
  const [mine, hers] = peers as [Peer, Peer];
  vi.mocked(watchSize).mock.lastCall?.[2]({ width: 9, height: 16 });
  for (const peer of [mine, hers]) peer.become('connected');
  const loseBoth = async () => {
    await vi.advanceTimersByTimeAsync(2000);
    mine.isSilent = true;
    for (const peer of [mine, hers]) peer.become('disconnected');
    await vi.advanceTimersByTimeAsync(4000);
    expect(emit).toHaveBeenLastCalledWith('pictureLost', 'hers');
  };
  await loseBoth();
  mine.isSilent = false;
  await vi.advanceTimersByTimeAsync(1000);
  expect(emit).toHaveBeenLastCalledWith('videoSize', 'hers', 9, 16);
  expect(peers.map(({ close }) => close.mock.calls.length)).toEqual([0, 0, 1]);
  await loseBoth();
  peers[3]?.become('connected');
  hers.become('failed');
  expect(peers.map(({ close }) => close.mock.calls.length)).toEqual([1, 1, 1, 0]);
  player.stop('hers');
});
