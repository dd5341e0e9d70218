import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useShown } from '#/base/shown';
import { Video, type VideoProps } from '#/platform/media/video';

type ClipProps = Partial<VideoProps> & { src: string; style?: StyleProp<ViewStyle> };

/** A film that plays while it can be seen. It fills the size that its style or its parent gives. */
export function VideoClip({ playing = true, loop = false, muted = false, fit = 'cover', style, ...film }: ClipProps) {
  const shown = useShown();
  return (
    <View style={[styles.box, style]}>
      <Video key={film.src} {...film} playing={playing && shown} loop={loop} muted={muted} fit={fit} />
    </View>
  );
}

const styles = StyleSheet.create({ box: { overflow: 'hidden' } });
