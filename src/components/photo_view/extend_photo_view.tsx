import { type ReactNode, useLayoutEffect, useState } from 'react';
import { Animated, StatusBar, StyleSheet, View, type ViewStyle } from 'react-native';
import { useModel } from '#/base/controller';
import { nav, useBack, useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Layer } from '#/base/views/layer';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { UserInfo } from '#/model/user';
import { Picture } from '#/platform/picture';
import { type AlbumUserActions, AlbumUserInfoWidget } from './album_user_info';
import { heroTag, smallPhoto } from './hero_image';
import { usePhotoFingers } from './photo_fingers';
import type { PhotoPlace } from './photo_place';
import { PhotoStage, PITCH } from './photo_stage';

export interface PhotoViewProps extends AlbumUserActions {
  photos: readonly string[];
  /** The photo shown first. */
  index: number;
  /** As given to `buildHeroImageWidget`: photos fly from the thumbnails that it made, and back. */
  position?: number;
  className?: string;
  /** The owner of the photos, shown below them with the next step. */
  user?: UserInfo;
  /** Instead of the user. */
  bottomView?: ReactNode;
  /** A finger rests on a photo. */
  onHold?: () => void;
}

/** Opens photos over the page. Resolves when they are closed. */
export const showPhotoView = (props: PhotoViewProps) =>
  nav.pushView(<ExtendPhotoView {...props} />, { transparent: true, transition: 'none' });

/** Photos over the whole screen: swipes turn them, a pull closes the viewer. */
function ExtendPhotoView(props: PhotoViewProps) {
  const { photos, index, position, className, onHold } = props;
  const route = useRoute();
  const stage = useModel(
    () =>
      new PhotoStage({
        count: photos.length,
        start: index,
        tagOf: (page) => heroTag(photos, page, position, className),
        onLeft: () => nav.remove(route),
        onHold,
      }),
  );
  const fingers = usePhotoFingers(stage);
  const { flight } = stage;
  useLayoutEffect(() => stage.enter(), [stage]);
  useLayoutEffect(() => flight?.progress.run(1, 280, flight.land), [flight]);
  useBack(() => {
    stage.leave();
    return true;
  });

  const shift = Animated.multiply(stage.strip.value, -1);
  return (
    // Swipes also work when they begin on the bar below the photos.
    <View {...fingers} style={[s.whole, s.touched]}>
      <StatusBar barStyle="light-content" />
      <Animated.View style={[s.whole, s.dark, { opacity: stage.backdrop.value }]} />
      <Animated.View style={[s.whole, { opacity: stage.opacity.value, transform: [{ translateX: shift }] }]}>
        {photos.map(
          (address, page) =>
            // biome-ignore lint/suspicious/noArrayIndexKey: a photo may be there twice
            Math.abs(page - stage.page) < 2 && <Photo key={page} stage={stage} page={page} address={address} />,
        )}
      </Animated.View>
      <Surroundings {...props} stage={stage} />
    </View>
  );
}

function Photo({ stage, page, address }: { stage: PhotoStage; page: number; address: string }) {
  const [tries, setTries] = useState(1);
  const [hasFailed, setFailed] = useState(false);
  const place = stage.placeOf(page);
  const flight = page === stage.page ? stage.flight : undefined;
  const load = (across: number, down: number) => stage.loaded(page, across / down);
  const fail = () => {
    setFailed(true);
    load(1, 1); // its placeholder is a square
  };
  const retry = () => {
    setFailed(false);
    setTries(tries + 1);
  };
  return (
    <View style={[s.page, { left: page * PITCH }]}>
      <Animated.View style={[s.frame, place.size, { transform: flight?.frame ?? place.transform }]}>
        <Animated.View style={[s.whole, flight && { transform: flight.picture }]}>
          <Picture source={{ uri: smallPhoto(address) }} fit="contain" onLoad={load} onError={ignore} />
          {hasFailed ? (
            <FailedPhoto retry={retry} />
          ) : (
            <View style={sharp(place)}>
              <Picture key={tries} source={{ uri: address }} fit="contain" onLoad={load} onError={fail} />
            </View>
          )}
        </Animated.View>
      </Animated.View>
    </View>
  );
}

const ignore = () => {};

/** Android can't draw a picture of more than 100 MB. */
const SHARPEST = 5;

/** Phones decode a picture for the size of its view. The view is made as large as the picture can be zoomed, and scaled down. */
function sharp({ size: { width, height }, largest }: PhotoPlace): ViewStyle {
  const times = Math.min(largest, SHARPEST);
  const room = { width: width * times, height: height * times };
  const place = { left: (width - room.width) / 2, top: (height - room.height) / 2 };
  return { position: 'absolute', ...room, ...place, transform: [{ scale: 1 / times }] };
}

const FailedPhoto = ({ retry }: { retry: () => void }) => (
  <Tap role="button" onPress={retry} style={s.whole}>
    <Img src="images/avatar_default.png" style={s.whole} />
    <Layer left={0} right={0} bottom={44} untouchable>
      <Txt size={14} color={colors.ink} style={s.words}>
        图片加载失败，点击重试
      </Txt>
    </Layer>
  </Tap>
);

/** The signs over the photos. They fade as soon as a photo is pulled. */
function Surroundings({ stage, photos, user, bottomView, ...actions }: PhotoViewProps & { stage: PhotoStage }) {
  const opacity = stage.backdrop.value.interpolate({ inputRange: [0.8, 1], outputRange: [0, 1], extrapolate: 'clamp' });
  return (
    <Animated.View style={[s.whole, s.open, { opacity }]}>
      <Layer left={0} right={0} top={0} untouchable>
        <Gradient colors={[colors.shade, 'transparent']} direction="down" style={s.shade} />
      </Layer>
      {photos.length > 1 && (
        <Layer left={0} right={0} top={56} untouchable>
          <Txt size={18} color={colors.white} style={s.words}>
            {stage.page + 1}/{photos.length}
          </Txt>
        </Layer>
      )}
      <Layer left={0} bottom={0}>
        {/* Unlike one on the photo, a tap beside the buttons closes nothing. */}
        <View onStartShouldSetResponder={() => true}>
          {bottomView ?? (user && <AlbumUserInfoWidget user={user} {...actions} />)}
        </View>
      </Layer>
      <Layer left={8} top={46}>
        <Tap guard accessibilityLabel="关闭" onPress={() => stage.leave()} style={s.close}>
          <Img src="images/scrawl_close.png" width={25} height={25} />
        </Tap>
      </Layer>
    </Animated.View>
  );
}

const s = {
  ...sheet({
    /** Signs stay readable over a light photo. */
    shade: { height: 140 },
    close: { padding: 10 },
    words: { textAlign: 'center' },
  }),
  ...StyleSheet.create({
    whole: StyleSheet.absoluteFill as ViewStyle,
    dark: { backgroundColor: colors.ink },
    /** A browser leaves the fingers to the photos. */
    touched: { overflow: 'hidden', touchAction: 'none' } as ViewStyle,
    page: {
      position: 'absolute',
      width: screen.width,
      height: screen.height,
      alignItems: 'center',
      justifyContent: 'center',
    },
    frame: { overflow: 'hidden' },
    open: { pointerEvents: 'box-none' },
  }),
};
