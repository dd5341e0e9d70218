import { useEffect, useRef } from 'react';
import { Obs, useObs } from '#/base/observable';
import { provideMethods } from '#/platform/channel';
import { type Couple, Hearts } from './hearts';

interface Play {
  path: string;
  sender_avatar?: string | null;
  receive_avatar?: string | null;
}

/** Tells one play from the next of the same gift. */
let turns = 0;

/** Where one skeletal animation after the other plays. */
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

/** The view that iPhones embed: it has a channel of its own, named after the id that it tells. */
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

/** Nothing here draws skeletons: hearts and the two who meet take their place. */
function Show({ stage }: { stage: Stage }) {
  const play = useObs(stage.play);
  if (!play) return null;
  const couple: Couple = [play.sender_avatar, play.receive_avatar];
  const end = () => {
    if (stage.play.value !== play) return;
    stage.play.value = undefined;
    stage.onEnd(play.path);
  };
  return <Hearts key={play.turn} couple={couple} onEnd={end} />;
}
