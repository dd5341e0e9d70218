import { useEffect, useRef } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useModel } from '#/base/controller';
import { useCovered, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ClosePage } from '#/components/close_page';
import { adjustBeauty } from '#/features/beauty/adjust_beauty';
import { CameraPreview } from '#/features/room/camera_preview';
import { StreamView } from '#/platform/stream/stream_view';

/** The user's own camera picture, with the panel for its beauty filters. */
export default function BeautyRoomPage() {
  const page = useRoute();
  const preview = useModel(() => new CameraPreview(page));
  useCovered(
    () => preview.stop(),
    () => preview.start(),
  );
  const isSeen = preview.textureId >= 0;
  const wasOpened = useRef(false);
  useEffect(() => {
    if (!isSeen || wasOpened.current) return;
    wasOpened.current = true;
    adjustBeauty('/beautyRoom');
  }, [isSeen]);
  return (
    <View style={s.page}>
      <StatusBar barStyle="light-content" />
      <StreamView textureId={preview.textureId} style={StyleSheet.absoluteFill} />
      <ClosePage />
      <Tap guard role="button" onPress={() => adjustBeauty('/beautyRoom')} style={s.beauty}>
        <Img src="images/open_room_ic_beauty.png" width={32} height={32} style={s.clear} />
        <Txt size={14} color={colors.white}>
          美颜
        </Txt>
      </Tap>
    </View>
  );
}

const s = {
  ...sheet({ clear: { backgroundColor: 'transparent' } }),
  page: { flex: 1, backgroundColor: colors.night } as const,
  beauty: {
    position: 'absolute',
    alignSelf: 'center',
    bottom: screen.bottom + w(52),
    width: w(72),
    height: w(72),
    borderRadius: w(36),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  } as const,
};
