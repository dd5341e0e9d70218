import { useEffect, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { Logger } from '#/base/logger';
import { screen } from '#/base/screen';
import { MethodChannel } from '#/platform/channel';
import { SpineAnimationView, SpineTexture } from '#/platform/channels/spine';
import { hostPlatform } from '#/platform/host';

/** Plays bundles of skeletal animations in a `SpinePlayer`. */
export interface ISpineController {
  /** `path`: the unpacked bundle. The portraits are addresses. */
  start(path: string, receiveAvatar: string, senderAvatar: string): Promise<void>;
  stop(): Promise<void>;
}

interface SpinePlayerProps {
  onSpineControllerCreate: (controller: ISpineController) => void;
  /** An animation has come to its end. */
  onSpinePlayCompleted: () => void;
}

const RATIO = 9 / 16;

/** Plays skeletal animations over the whole screen, aligned with its lower edge. */
export function SpinePlayer(props: SpinePlayerProps) {
  const { width, height } = screen;
  const isWide = width / height >= RATIO;
  const box = isWide ? { width, height: width / RATIO } : { width: height * RATIO, height };
  const Player = hostPlatform() === 'ios' ? SpinePlatformPlayer : SpineTexturePlayer;
  return (
    <View style={[place, box, { left: (width - box.width) / 2 }]}>
      <Player {...props} />
    </View>
  );
}

const place: ViewStyle = { position: 'absolute', bottom: 0, pointerEvents: 'none' };

const played = (path: string, receiveAvatar: string, senderAvatar: string) => ({
  path,
  url: null,
  asset: null,
  sender_avatar: senderAvatar,
  receive_avatar: receiveAvatar,
  sender_avatar_byte: null,
  receiver_avatar_byte: null,
});

const textures = new MethodChannel('spine.texture');
/** Called at the end of an animation, by the id of its texture. */
const callBacks = new Map<number, () => void>();

function SpineTexturePlayer(props: SpinePlayerProps) {
  const [shown, setShown] = useState<number>();
  const latest = useRef(props);
  latest.current = props;
  useEffect(() => {
    let release = () => {};
    let isGone = false;
    const create = async () => {
      const { id } = await textures.invoke<{ id: number }>('create');
      release = () => {
        callBacks.delete(id);
        void textures.invoke('release', { id });
      };
      if (isGone) return release();
      callBacks.set(id, () => latest.current.onSpinePlayCompleted());
      textures.setHandler(async (_method, args) => callBacks.get((args as { id: number }).id)?.());
      setShown(id);
      latest.current.onSpineControllerCreate({
        start: (...what) => textures.invoke('play', { id, ...played(...what) }),
        stop: () => textures.invoke('stop', { id }),
      });
    };
    create().catch((error) => Logger.warning(`There is no texture for animations: ${error}`));
    return () => {
      isGone = true;
      release();
    };
  }, []);
  return shown !== undefined && <SpineTexture id={shown} />;
}

/** The view that iPhones use has its own channel. */
function SpinePlatformPlayer(props: SpinePlayerProps) {
  const latest = useRef(props);
  latest.current = props;
  const channel = useRef<MethodChannel>(undefined);
  useEffect(
    () => () => {
      void channel.current?.invoke('dispose');
      channel.current?.setHandler(undefined);
    },
    [],
  );
  const meet = (id: number) => {
    const view = new MethodChannel(`SpineAnimationView_${id}`);
    channel.current = view;
    view.setHandler(async (method) => {
      if (method === 'animationDidComplete') latest.current.onSpinePlayCompleted();
    });
    latest.current.onSpineControllerCreate({
      start: (...what) => view.invoke('start', played(...what)),
      stop: () => view.invoke('stop'),
    });
  };
  return <SpineAnimationView onCreated={meet} />;
}
