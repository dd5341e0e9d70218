import { zipSync } from 'fflate';
import { DeviceEventEmitter } from 'react-native';
import { beforeEach, expect, test, vi } from 'vitest';
import { Obs } from '#/base/observable';
import { MethodChannel } from '#/platform/channel';
import { files } from '#/platform/storage/files';
import { look, wear } from '#/platform/stream/beauty_filter';
import './beauty';

vi.mock('#/platform/stream/beauty_filter', () => ({
  CHANGES: ['smooth', 'eyeEnlarge', 'faceThin'],
  look: new Obs({ smooth: 0, eyeEnlarge: 0, faceThin: 0 }),
  wear: vi.fn(),
}));

const channel = new MethodChannel('com.tesmar.morva/beauty');
beforeEach(() => void vi.mocked(wear).mockClear());

test('faces keep their shape for as long as the server wants that', async () => {
  await channel.invoke('setFullBeautyParams', { beautyParams: { smooth: 0.6, eyeEnlarge: 0.2, faceThin: 0.3 } });
  await channel.invoke('setFaceReshapeEnable', { enable: false });
  await channel.invoke('setReshapeFaceThin', { value: 0.4 });
  expect(look.value).toEqual({ smooth: 0.6, eyeEnlarge: 0, faceThin: 0 });
  await channel.invoke('setFaceReshapeEnable', { enable: true });
  expect(look.value).toEqual({ smooth: 0.6, eyeEnlarge: 0.2, faceThin: 0.4 });
});

/** As much of a picture as tells its size. */
function png(width: number, height: number) {
  const bytes = new Uint8Array(33);
  const view = new DataView(bytes.buffer);
  view.setUint32(16, width);
  view.setUint32(20, height);
  return bytes;
}

test.each([
  ['a sticker', { 'sticker.png': png(384, 384) }, true],
  ['one that would fill the memory', { 'sticker.png': png(384, 60_000) }, false],
  ['something else', { 'film.mp4': png(1, 1) }, false],
])('a package with %s', async (_, content, isWorn) => {
  vi.spyOn(files, 'read').mockResolvedValue(zipSync(content));
  const loaded = channel.invoke('loadSticker', { stickerZipPath: '/gift' });
  await (isWorn ? loaded : expect(loaded).rejects.toThrow());
  expect(wear).toHaveBeenCalledTimes(isWorn ? 1 : 0);
});

test('the statistics hear how long it took to find a face', () => {
  const hear = vi.fn();
  channel.setHandler(hear);
  DeviceEventEmitter.emit('faceFound', 42);
  expect(hear).toHaveBeenCalledExactlyOnceWith('uploadFaceDetectDuration', { duration_ms: 42 });
});
