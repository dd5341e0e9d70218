import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { settings } from '#/config/settings';
import { Engine } from '#/platform/stream/engine';
import { newMedia, newPeer, openCamera } from '#/platform/stream/media';
import { StreamView } from '#/platform/stream/stream_view';
import { Voice } from '#/platform/stream/voice';

const SIZE = { width: 360, height: 480 };
const CAMERA = { capture: SIZE, encode: SIZE, fps: 15, bitrate: 600_000 };
const STREAM = 'bench_1';
const SEATS = { flexDirection: 'row', flexWrap: 'wrap' } as const;
const SEAT = { width: 119, height: 148 };

/**
 * For `npm run bench`: how many milliseconds pass until the first picture of somebody else is drawn, with nothing
 * connected beforehand. `lab.engine()` enters a room and plays, `lab.bare()` joins two peer connections directly, or as
 * many pairs at once as it is told. `lab.watch(room)` plays everybody there, and does nothing else.
 */
export default function StreamBench() {
  const [textureId, setTextureId] = useState(-1);
  const [watched, setWatched] = useState<readonly number[]>([]);
  useEffect(() => {
    const sender = new Engine(settings.stream.url);
    const viewer = new Engine(settings.stream.url);
    void sender.setUser('1', 'sender');
    void viewer.setUser('2', 'viewer');
    const published = publish(sender);
    const source = openSource();
    const engine = async () => {
      await published;
      setTextureId(await viewer.player.createRenderer(STREAM));
      const view = await shown('#engine video');
      await anyMoment();
      const begin = performance.now();
      const { streams } = await viewer.room.login('bench', '', 2);
      for (const { streamId } of streams) await viewer.player.start(streamId);
      await firstPicture(view);
      const time = performance.now() - begin;
      await viewer.room.logout();
      return time;
    };
    const bare = async (count = 1) => {
      const tracks = await source;
      const views = Array.from({ length: count }, () =>
        Object.assign(document.createElement('video'), { ...SIZE, muted: true }),
      );
      document.querySelector('#bare')?.replaceChildren(...views);
      await anyMoment();
      const begin = performance.now();
      const peers = await Promise.all(views.map((view) => connect(tracks, view)));
      await Promise.all(views.map(firstPicture));
      const time = performance.now() - begin;
      for (const peer of peers.flat()) peer.close();
      return time;
    };
    const watch = async (room: string) => {
      const { streams } = await viewer.room.login(room, '', 2);
      setWatched(await Promise.all(streams.map(({ streamId }) => viewer.player.createRenderer(streamId))));
      await Promise.all(streams.map(({ streamId }) => viewer.player.start(streamId)));
      return streams.length;
    };
    Object.assign(globalThis, { lab: { engine, bare, watch } });
    return () => {
      void sender.uninit();
      void viewer.uninit();
    };
  }, []);
  return (
    <View>
      <View nativeID="engine">
        <StreamView textureId={textureId} style={SIZE} />
      </View>
      <View nativeID="bare" />
      <View style={SEATS}>
        {watched.map((id) => (
          <StreamView key={id} textureId={id} style={SEAT} />
        ))}
      </View>
    </View>
  );
}

async function publish({ room, publisher }: Engine) {
  await room.login('bench', '', 1);
  publisher.setVideoConfig(CAMERA);
  await publisher.enableCamera(true);
  await publisher.enableMic(true);
  await publisher.start(STREAM, '', '');
}

/** The same kind of picture and sound as the engine sends. */
async function openSource(): Promise<MediaStreamTrack[]> {
  const voice = new Voice();
  await voice.open('1', true);
  const picture = await openCamera(CAMERA, '1');
  return voice.track ? [voice.track, picture] : [picture];
}

/** As short as it goes: one offer, one answer, and the addresses as they are found. */
async function connect(tracks: MediaStreamTrack[], view: HTMLVideoElement) {
  const [from, to] = [newPeer(), newPeer()];
  from.onicecandidate = ({ candidate }) => void to.addIceCandidate(candidate ?? undefined);
  to.onicecandidate = ({ candidate }) => void from.addIceCandidate(candidate ?? undefined);
  to.ontrack = ({ track }) => {
    if (track.kind !== 'video') return;
    view.srcObject = newMedia([track]);
    void view.play();
  };
  for (const track of tracks) from.addTrack(track);
  await from.setLocalDescription();
  await to.setRemoteDescription(from.localDescription as RTCSessionDescription);
  await to.setLocalDescription();
  await from.setRemoteDescription(to.localDescription as RTCSessionDescription);
  return [from, to];
}

/** The camera gives a picture every 67 ms: starting in step with it would favour one or the other. */
const anyMoment = () => new Promise((done) => setTimeout(done, 100 + Math.random() * 67));

const firstPicture = (view: HTMLVideoElement) => new Promise((done) => view.requestVideoFrameCallback(done));

async function shown(selector: string): Promise<HTMLVideoElement> {
  for (;;) {
    const view = document.querySelector<HTMLVideoElement>(selector);
    if (view) return view;
    await new Promise(requestAnimationFrame);
  }
}
