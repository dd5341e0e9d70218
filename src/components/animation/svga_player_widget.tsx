import { useEffect, useMemo, useRef } from 'react';
import { View } from 'react-native';
import { Logger } from '#/base/logger';
import { sheet } from '#/base/screen';
import type { Fit } from '#/base/svga/layers';
import { type LoadedMovie, loadMovie } from '#/base/svga/load';
import { SvgaPlayer } from '#/base/svga/player';
import { SvgaStage } from '#/base/views/svga';

interface SvgaPlayerProps {
  /** Read once, at the start. Give the view another key for another file. */
  assetPath: string;
  playOnce?: boolean;
  fit?: Fit;
  /** Awaited before the movie is shown; may put texts and pictures into its `replace`. */
  onVideoItemLoaded?: (movie: LoadedMovie) => Promise<void>;
  /** At the end of a movie played once. */
  onComplete?: () => void;
  onStart?: () => void;
  /** The movie's first frame is shown while this is awaited. */
  beforePlay?: () => Promise<void>;
}

/** Plays an animation of the app in the box that its parent gives; empty if the file can't be read. */
export function SvgaPlayerWidget(props: SvgaPlayerProps) {
  const player = useMemo(() => new SvgaPlayer(), []);
  const latest = useRef(props);
  latest.current = props;

  useEffect(() => {
    let gone = false;
    const run = async () => {
      const movie = await loadMovie(latest.current.assetPath);
      if (gone) return;
      await latest.current.onVideoItemLoaded?.(movie);
      if (gone) return;
      player.show(movie);
      await latest.current.beforePlay?.();
      if (gone) return;
      const ended = player.play(movie, latest.current.playOnce ?? false);
      latest.current.onStart?.();
      if (await ended) latest.current.onComplete?.();
    };
    run().catch((error) => Logger.warning(`${latest.current.assetPath} is not played: ${error}`));
    return () => {
      gone = true;
      player.stop();
    };
  }, [player]);

  return <SvgaStage player={player} fit={props.fit} style={s.fill} />;
}

export function FaceVerifyGuideAnimation() {
  return (
    <View style={s.guide}>
      <SvgaPlayerWidget assetPath="images/face_verify_guide_animation.svga" />
    </View>
  );
}

const s = sheet({
  fill: { width: '100%', height: '100%' },
  guide: { width: 230, height: 230, borderRadius: 230, overflow: 'hidden' },
});
