import { expect, test, vi } from 'vitest';
import { streamEngine } from '#/platform/stream/engine';

test('applause sounds on until a sound has ended', async () => {
  let end = () => {};
  vi.spyOn(streamEngine, 'on').mockImplementation((_event, listener) => {
    end = listener as () => void;
    return () => {};
  });
  const play = vi.spyOn(streamEngine.effects, 'play').mockReturnValue();
  const { AudioUtil } = await import('./audio_util');
  AudioUtil.playApplaud();
  AudioUtil.playApplaud();
  expect(play.mock.calls).toEqual([['assets/audios/applaud.mp3', 7, undefined]]);
  end();
  AudioUtil.playApplaud();
  expect(play).toHaveBeenCalledTimes(2);
});
