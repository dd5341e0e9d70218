import { expect, test, vi } from 'vitest';
import { newPeer, openCamera } from './media';
import { Publisher } from './publisher';
import type { RoomSession } from './room_session';
import { Voice } from './voice';

vi.mock('./media');
vi.mock('./beauty_filter');
vi.mock('./textures');
vi.mock('./voice');

test('a singer sends his song, and is seen again once he has left', async () => {
  const publisher = new Publisher({} as RoomSession, vi.fn());
  publisher.setVideoSource('player');
  await publisher.enableCamera(true);
  expect(openCamera).not.toHaveBeenCalled();
  publisher.end();
  await publisher.enableCamera(true);
  expect(openCamera).toHaveBeenCalledOnce();
});

test('a camera that takes its time keeps nobody from being heard', async () => {
  vi.mocked(openCamera).mockReturnValueOnce(new Promise(() => {}));
  const publisher = new Publisher({} as RoomSession, vi.fn());
  void publisher.enableCamera(true);
  void publisher.enableMic(true);
  await vi.waitFor(() => expect(vi.mocked(Voice).prototype.open).toHaveBeenCalledOnce());
});

test('a phone sends what it can encode for many', async () => {
  const peer = { setRemoteDescription: vi.fn(), getTransceivers: () => [], addEventListener() {}, close() {} };
  vi.mocked(newPeer).mockReturnValue(peer as never);
  const session = { published: { streamId: 'hers' }, send: vi.fn() };
  const codecs = ['a=rtpmap:98 H264/90000', 'a=rtpmap:96 VP8/90000', 'a=rtpmap:97 rtx/90000', ''];
  const sdp = ['m=video 9 UDP/TLS/RTP/SAVPF 98 96 97', ...codecs].join('\r\n');
  new Publisher(session as never, vi.fn()).answer({ link: '1', streamId: 'hers', sdp } as never);
  await vi.waitFor(() => expect(peer.setRemoteDescription).toHaveBeenCalled());
  const [asked] = peer.setRemoteDescription.mock.calls[0] ?? [];
  expect(asked.sdp).toMatch(
    /^m=video 9 UDP\/TLS\/RTP\/SAVPF 96 98 97\r\n[\s\S]*a=fmtp:96 x-google-start-bitrate=\d+\r\n/,
  );
});
