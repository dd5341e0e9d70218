/*
 * Plays a film through `expo-video`. One effect passes the playback settings on to the player, the
 * other listens for the end and for errors.
 */
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';

export interface VideoProps {
  /** An address or a file. It doesn't take another one: give it a key. */
  src: string;
  playing: boolean;
  loop: boolean;
  muted: boolean;
  fit: 'contain' | 'cover' | 'fill';
  onEnd?: () => void;
  onFail?: (error: Error) => void;
}

/** A film that fills its parent, without controls. */
export function Video({ src, playing, loop, muted, fit, onEnd, onFail }: VideoProps) {
  const player = useVideoPlayer(src);
  // The listeners find the newest callbacks here, so they needn't be added again when a parent
  // renders with new functions.
  const latest = useRef({ onEnd, onFail });
  latest.current = { onEnd, onFail };

  useEffect(() => {
    player.loop = loop;
    player.muted = muted;
    // Runs again when `loop` or `muted` changes too, which repeats the current state.
    if (playing) player.play();
    else player.pause();
  }, [player, loop, muted, playing]);

  useEffect(() => {
    const ended = player.addListener('playToEnd', () => latest.current.onEnd?.());
    const failed = player.addListener('statusChange', ({ status, error }) => {
      if (status === 'error') latest.current.onFail?.(new Error(error?.message));
    });
    // Removes the listeners when the player changes or the view goes, so no callback comes
    // afterwards.
    return () => {
      ended.remove();
      failed.remove();
    };
  }, [player]);

  return <VideoView player={player} contentFit={fit} nativeControls={false} style={StyleSheet.absoluteFill} />;
}
