import { VideoView } from 'expo-video';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { RTCView } from 'react-native-webrtc';
import { useObs } from '#/base/observable';
import { pictureOf } from './textures';

/** Shows the picture that a texture id stands for; below 0 nothing. */
export function StreamView({ textureId, style }: { textureId: number; style?: StyleProp<ViewStyle> }) {
  const { media, song, whole, mirrored } = useObs(pictureOf(textureId));
  if (textureId < 0) return null;
  const fit = whole ? 'contain' : 'cover';
  return (
    <View style={[{ overflow: 'hidden' }, style]}>
      {song && <VideoView player={song} contentFit={fit} nativeControls={false} style={{ flex: 1 }} />}
      {media && <RTCView streamURL={addressOf(media)} objectFit={fit} mirror={mirrored} style={{ flex: 1 }} />}
    </View>
  );
}

/** How react-native-webrtc names a stream to its view. */
const addressOf = (media: MediaStream) => (media as unknown as { toURL(): string }).toURL();
