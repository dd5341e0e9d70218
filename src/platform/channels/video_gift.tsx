import { Obs, useObs } from '#/base/observable';
import { useShown } from '#/base/shown';
import { provideEvents, provideMethods } from '#/platform/channel';
import { ClearFilm } from '#/platform/media/clear_film';
import { files } from '#/platform/storage/files';

const END = {
  missing: { code: 1, message: '文件不存在' },
  unreadable: { code: 2, message: '无法播放' },
  complete: { code: 3, message: '' },
  stopped: { code: 6, message: '' },
};

const listeners = new Set<(event: unknown) => void>();
let turns = 0;
const film = new Obs<{ address: string; turn: number } | undefined>(undefined);

function end(how: keyof typeof END) {
  film.value = undefined;
  for (const listener of [...listeners]) listener(END[how]);
}

provideEvents('com.tesmar.morva/videogift_event', (send) => {
  listeners.add(send);
  return () => void listeners.delete(send);
});

provideMethods('com.tesmar.morva/videogift', () => ({
  async start({ filePath }: { filePath: string }) {
    const address = await files.address(filePath).catch(() => undefined);
    if (film.value) end('stopped');
    if (address) film.value = { address, turn: ++turns };
    else end('missing');
    return {};
  },
  stop() {
    if (film.value) end('stopped');
  },
}));

/** Where the film of a gift plays. It rests while its page is covered. */
export function GiftFilm() {
  const play = useObs(film);
  const shown = useShown();
  if (!play) return null;
  const tell = (how: keyof typeof END) => film.value === play && end(how);
  return (
    <ClearFilm
      key={play.turn}
      src={play.address}
      playing={shown}
      onEnd={() => tell('complete')}
      onFail={() => tell('unreadable')}
    />
  );
}
