import { type ReactNode, type Ref, useEffect, useImperativeHandle, useMemo, useRef } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Logger } from '#/base/logger';
import { useObs } from '#/base/observable';
import type { Fit } from '#/base/svga/layers';
import { type LoadedMovie, loadMovie, type Replacement } from '#/base/svga/load';
import { SvgaPlayer } from '#/base/svga/player';
import { Stage } from '#/base/svga/stage';

export interface SvgaHandle {
  /** Plays from the first frame. True once the movie has ended; false if it was stopped, as repeated movies always are. */
  play(): Promise<boolean>;
}

interface SvgaProps {
  /** A name of the app's ("images/loading.svga"), an address, or the file's bytes. */
  src: string | Uint8Array;
  once?: boolean;
  /** In milliseconds, before it begins: so that several side by side don't move in step. */
  startDelay?: number;
  fit?: Fit;
  /** Called after each run to the end, and if the movie can't be loaded. */
  onDone?: () => void;
  /** Per picture key of the movie: the address of another picture, or what to draw in its place in a frame. */
  replace?: Record<string, Replacement>;
  style?: StyleProp<ViewStyle>;
  /** In its place while nothing plays. */
  children?: ReactNode;
  ref?: Ref<SvgaHandle>;
}

/** Plays an animation as soon as it is loaded. It fills the size that its style or its parent gives. */
export function Svga({ src, once = false, startDelay = 0, fit, onDone, replace, style, children, ref }: SvgaProps) {
  const player = useMemo(() => new SvgaPlayer(), []);
  const movie = useRef<Promise<LoadedMovie>>(undefined);
  const done = useRef(onDone);
  done.current = onDone;

  const handle = useMemo(
    () => ({
      async play() {
        const asked = movie.current;
        const ended = await asked?.then(
          (loaded) => asked === movie.current && player.play(loaded, once),
          (error) => {
            Logger.warning(`An animation could not be played: ${error}`);
            return asked === movie.current;
          },
        );
        if (ended) done.current?.();
        return ended ?? false;
      },
    }),
    [player, once],
  );
  useImperativeHandle(ref, () => handle, [handle]);

  useEffect(() => {
    const loading = loadMovie(src);
    movie.current = startDelay ? loading.then((loaded) => later(startDelay, loaded)) : loading;
    void handle.play();
    return () => {
      movie.current = undefined;
      player.stop();
    };
  }, [src, startDelay, handle, player]);

  return (
    <SvgaStage player={player} fit={fit} replace={replace} style={style}>
      {children}
    </SvgaStage>
  );
}

const later = <T,>(ms: number, value: T) => new Promise<T>((done) => setTimeout(done, ms, value));

/** Shows the movie of a player, or its children while nothing plays. */
export function SvgaStage(props: {
  player: SvgaPlayer;
  fit?: Fit;
  replace?: Record<string, Replacement>;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}) {
  const scene = useObs(props.player.scene);
  return (
    <View style={[s.box, props.style]}>
      {scene ? (
        <Stage scene={scene} fit={props.fit ?? 'contain'} replace={props.replace ?? scene.movie.replace} />
      ) : (
        props.children
      )}
    </View>
  );
}

const s = StyleSheet.create({ box: { pointerEvents: 'none', overflow: 'hidden' } });
