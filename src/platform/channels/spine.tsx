import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Obs, useObs } from '#/base/observable';
import { Svga } from '#/base/views/svga';
import { provideMethods } from '#/platform/channel';
import { files } from '#/platform/storage/files';
import { Hearts } from './hearts';

interface Play {
  path: string;
  sender_avatar?: string | null;
  receive_avatar?: string | null;
}

/** Counts plays, so that the same gift can play twice in a row. */
let turns = 0;

/** What the texture of an id plays, and what hears of the end. */
class Stage {
  readonly play = new Obs<(Play & { turn: number }) | undefined>(undefined);
  constructor(readonly onEnd: (path: string) => void) {}
}

let ids = 0;
const stages = new Map<number, Stage>();

provideMethods('spine.texture', (callBack) => ({
  create() {
    const id = ++ids;
    stages.set(id, new Stage((path) => void callBack('onPlayCompleted', { id, path })));
    return { id };
  },
  play: ({ id, ...play }: Play & { id: number }) => start(id, play),
  stop: ({ id }: { id: number }) => start(id, undefined),
  release: ({ id }: { id: number }) => void stages.delete(id),
}));

function start(id: number, play: Play | undefined) {
  const stage = stages.get(id);
  if (stage) stage.play.value = play && { ...play, turn: ++turns };
}

/** Shows the texture of an id. */
export function SpineTexture({ id }: { id: number }) {
  const stage = stages.get(id);
  return stage ? <Show stage={stage} /> : null;
}

/** The view that iPhones use. It has its own channel, named after the id that `onCreated` gets. */
export function SpineAnimationView({ onCreated }: { onCreated: (id: number) => void }) {
  const id = useRef(0);
  if (!id.current) {
    id.current = ++ids;
    provideMethods(`SpineAnimationView_${id.current}`, (callBack) => {
      stages.set(id.current, new Stage(() => void callBack('animationDidComplete')));
      return {
        start: (play: Play) => start(id.current, play),
        stop: () => start(id.current, undefined),
        dispose: () => start(id.current, undefined),
      };
    });
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: told once
  useEffect(() => {
    onCreated(id.current);
    return () => void stages.delete(id.current);
  }, []);
  return <SpineTexture id={id.current} />;
}

/** Plays the bundle's animation with both portraits in it, or hearts if the bundle has none. */
function Show({ stage }: { stage: Stage }) {
  const play = useObs(stage.play);
  const [movie, setMovie] = useState<{ play: Play; bytes?: Uint8Array }>();
  useEffect(() => {
    if (play)
      movieIn(play.path)
        .catch(() => undefined)
        .then((bytes) => setMovie({ play, bytes }));
  }, [play]);
  if (!play || movie?.play !== play) return null;

  const end = () => {
    if (stage.play.value !== play) return;
    stage.play.value = undefined;
    setMovie(undefined);
    stage.onEnd(play.path);
  };
  const { sender_avatar: sender, receive_avatar: receiver } = play;
  if (!movie.bytes) return <Hearts key={play.turn} couple={[sender, receiver]} onEnd={end} />;
  const replace = { ...(sender && { sender }), ...(receiver && { receiver }) };
  return <Svga key={play.turn} src={movie.bytes} once replace={replace} onDone={end} style={StyleSheet.absoluteFill} />;
}

async function movieIn(folder: string): Promise<Uint8Array | undefined> {
  const name = (await files.list(folder)).find((file) => file.endsWith('.svga'));
  return name ? files.read(`${folder}/${name}`) : undefined;
}
