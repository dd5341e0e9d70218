import { VideoView } from 'expo-video';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { RTCView } from 'react-native-webrtc';
import { useObs } from '#/base/observable';
import { pictureOf } from './textures';

export interface StreamViewProps {
  textureId: number;
  /** Android's live pictures lie below all views, and don't know by themselves which of them covers another. */
  isOnTop?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Shows the picture that a texture id stands for; below 0 nothing. */
export function StreamView({ textureId, isOnTop, style }: StreamViewProps) {
  const { media, song, whole, mirrored } = useObs(pictureOf(textureId));
  if (textureId < 0) return null;
  const fit = whole ? 'contain' : 'cover';
  return (
    <View style={[{ overflow: 'hidden' }, style]}>
      {song && <VideoView player={song} contentFit={fit} nativeControls={false} style={{ flex: 1 }} />}
      {media && (
        <RTCView
          key={addressOf(media)} // Android goes on drawing the last one into a view that gets another
          streamURL={addressOf(media)}
          objectFit={fit}
          mirror={mirrored}
          zOrder={isOnTop ? 1 : 0}
          style={{ flex: 1 }}
        />
      )}
    </View>
  );
}

/** How react-native-webrtc names a stream to its view. */
const addressOf = (media: MediaStream) => (media as unknown as { toURL(): string }).toURL();
