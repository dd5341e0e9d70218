import { useEffect, useMemo, useState } from 'react';
import { Animated, PanResponder, StatusBar, StyleSheet, View } from 'react-native';
import { useModel } from '#/base/controller';
import { Logger } from '#/base/logger';
import { nav, useRoute } from '#/base/navigation';
import { overPhoneBar, screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { grown, middleOf, spreadOf } from '#/components/photo_view/photo_fingers';
import { Act } from '#/control/act';
import { crop, type Picture } from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import { showToastWidget } from '#/utils/toast/toast_util';
import { CropPlace } from './crop_place';

const SIDE = screen.width - w(40);
const LARGEST = 4;

interface CropperProps {
  picture: Picture;
  /** Applied to the chosen part before it is given back. */
  finish: (part: Picture) => Promise<Picture>;
}

/** Lets the user choose a square part of a picture. Undefined if cancelled. */
export const cropPicture = (picture: Picture, finish: CropperProps['finish']): Promise<Picture | undefined> =>
  nav.pushView<Picture>(<Cropper picture={picture} finish={finish} />, { transition: 'fade' });

/** Stays open until the part is ready, since the page below doesn't show that one is coming. */
function Cropper({ picture, finish }: CropperProps) {
  const route = useRoute();
  const [place] = useState(() => new CropPlace(picture, SIDE));
  const [address, setAddress] = useState<string>();
  const cutting = useModel(
    () =>
      new Act(async () => {
        try {
          route.close(await finish(await crop(picture, place.rect)));
        } catch (error) {
          Logger.error(`a picture can't be cut: ${error}`);
          showToastWidget('图片压缩出现异常');
        }
      }),
  );
  useEffect(() => void files.address(picture.path).then(setAddress), [picture]);
  return (
    <View style={s.page}>
      <StatusBar barStyle="light-content" />
      <View {...useCropFingers(place)} style={s.stage}>
        <Animated.View style={[place.size, { transform: place.transform }]}>
          <Img src={address} fit="fill" style={s.picture} />
        </Animated.View>
        <View style={s.window} />
      </View>
      <Txt size={18} weight={600} color={colors.white} style={s.title}>
        头像裁剪
      </Txt>
      <View style={s.bar}>
        <Tap role="button" hitSlop={12} onPress={() => route.close()}>
          <Txt size={16} color={colors.white}>
            取消
          </Txt>
        </Tap>
        <JhButton
          text="确定"
          act={cutting}
          onPressed={address ? () => void cutting.run() : undefined}
          width={88}
          size="medium"
        />
      </View>
    </View>
  );
}

/** One finger shifts the picture, two zoom it. */
function useCropFingers(place: CropPlace) {
  return useMemo(() => {
    let hold = { fingers: 0, middle: { x: 0, y: 0 }, spread: 1, at: place.at, scale: 1 };
    const take = (touches: Parameters<typeof middleOf>[0]) => {
      const { at, scale } = place;
      place.set(at, scale);
      hold = { fingers: touches.length, middle: middleOf(touches), spread: spreadOf(touches), at, scale };
    };
    const letGo = () => place.run(place.within(place.at, place.scale), place.scale, 200);
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderGrant: ({ nativeEvent }) => take(nativeEvent.touches),
      onPanResponderMove({ nativeEvent: { touches } }) {
        if (touches.length !== hold.fingers) return take(touches);
        const scale = Math.max(1, Math.min((hold.scale * spreadOf(touches)) / hold.spread, LARGEST));
        place.set(grown(hold, middleOf(touches), scale), scale);
      },
      onPanResponderRelease: letGo,
      onPanResponderTerminate: letGo,
      onPanResponderTerminationRequest: () => false,
    }).panHandlers;
  }, [place]);
}

const s = {
  ...sheet({
    picture: { width: '100%', height: '100%' },
    title: { position: 'absolute', top: 56, alignSelf: 'center' },
    bar: {
      position: 'absolute',
      left: 28,
      right: 20,
      bottom: overPhoneBar(40),
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
    },
  }),
  ...StyleSheet.create({
    page: { flex: 1, backgroundColor: colors.night },
    stage: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
    window: {
      position: 'absolute',
      width: SIDE,
      height: SIDE,
      borderWidth: 1,
      borderColor: colors.pale,
      boxShadow: `0 0 0 ${screen.height / 2}px ${colors.shade}`,
      pointerEvents: 'none',
    },
  }),
};
