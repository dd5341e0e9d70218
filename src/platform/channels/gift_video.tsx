import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';

interface GiftVideoProps {
  address: string;
  onEnd: () => void;
  onFail: () => void;
}

/** Plays a video once, over the app. */
export function GiftVideo({ address, onEnd, onFail }: GiftVideoProps) {
  const player = useVideoPlayer(address, (ready) => ready.play());
  useEffect(() => {
    const listening = [
      player.addListener('playToEnd', onEnd),
      player.addListener('statusChange', ({ status }) => status === 'error' && onFail()),
    ];
    return () => {
      for (const each of listening) each.remove();
    };
  }, [player, onEnd, onFail]);
  return <VideoView player={player} contentFit="cover" nativeControls={false} style={styles.video} />;
}

const styles = StyleSheet.create({ video: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
