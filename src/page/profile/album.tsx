/*
 * Stacks the album's layers in a box of fixed height: a coloured figure at the back, the photos
 * and their shades, the row with thumbnails, counter and live button, then the voice signature, a
 * tip and the round edge of the page below. Later siblings lie over earlier ones, so the order of
 * the elements matters. Carousel reports which photo is open, Photos keeps that index, and the
 * thumbnails and the counter follow it.
 */
import { type ReactNode, useState } from 'react';
import { PixelRatio, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { dealWithImage } from '#/base/picture_address';
import { sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showPhotoView } from '#/components/photo_view/extend_photo_view';
import { PersonalVoicePlay } from '#/features/voice_signature/voice_plays';
import { Gender } from '#/model/gender';
import { VOICE_APPROVED } from '#/model/user_details';
import { LiveButton } from './live_button';
import { stripOf } from './profile_texts';
import type { UserDataPageState } from './user_data_state';
import { UserFillInfoTipBar, wantsFillInfoTip } from './user_fill_info_tip_bar';

/** The photos at the top of the page, and over them the live button and the voice signature. */
export function Album({ page }: { page: UserDataPageState }) {
  // The number of photos is the key of Photos below. When it changes, Photos starts anew with the
  // first one open; otherwise a user at the fifth photo would read 5/3 after the list shrank to
  // three. A new list of the same length keeps its place.
  const { photos, userInfo } = page;
  const { gender, voiceInfo } = userInfo;
  // Decided once, when the album mounts: useState doesn't run its initializer again on a redraw.
  // The tip and the raised row that makes room for it therefore stay together, even if
  // wantsFillInfoTip would later answer otherwise. Nobody gets the tip on their own page.
  const [hasTip] = useState(() => !page.isSelf && wantsFillInfoTip());
  return (
    <View style={s.album}>
      <Nobody gender={gender} />
      <Photos key={photos.length} photos={photos} style={hasTip && s.aboveTip}>
        <LiveButton page={page} />
      </Photos>
      {voiceInfo?.voiceAuditStatus === VOICE_APPROVED && (
        <View style={s.voice}>
          <PersonalVoicePlay key={voiceInfo.voiceSignature} voiceInfo={voiceInfo} />
        </View>
      )}
      {hasTip && <UserFillInfoTipBar />}
      <View style={s.edge} />
    </View>
  );
}

interface PhotosProps {
  photos: readonly string[];
  /** Of the row over the photos, at whose right end the children stand. */
  style: StyleProp<ViewStyle>;
  /**
   * Stand under the counter, and are drawn even when there are no photos.
   */
  children: ReactNode;
}

/** Turns by itself. Thumbnails and a counter tell which photo is open. */
function Photos({ photos, style, children }: PhotosProps) {
  // Counts from 0, as the thumbnails need it, while the counter adds one: index 1 of five photos
  // reads 2/5.
  const [at, setAt] = useState(0);
  // A single photo neither loops nor turns by itself, as the carousel then gets no interval.
  const isMany = photos.length > 1;
  return (
    <>
      {photos[0] && (
        <>
          <Photo src={faceOf(photos[0])} />
          <Carousel loop={isMany} everyMs={isMany ? 3000 : undefined} onPage={setAt} style={StyleSheet.absoluteFill}>
            {photos.map((src, index) => (
              <Tap
                // biome-ignore lint/suspicious/noArrayIndexKey: a photo can be there twice
                key={index}
                unstable_pressDelay={200}
                aria-label={`照片${index + 1}`}
                onPress={() => void showPhotoView({ photos, index })}
                style={s.photo}
              >
                <Photo src={src} />
              </Tap>
            ))}
          </Carousel>
          <Gradient colors={[colors.shade, 'transparent']} direction="down" style={s.top} />
          <Gradient colors={gradients.shade} direction="down" style={s.bottom} />
        </>
      )}
      <View style={[s.over, style]}>
        <Strip photos={photos} at={at} />
        <View style={s.end}>
          {photos.length > 0 && <Count words={`${at + 1}/${photos.length}`} />}
          {children}
        </View>
      </View>
    </>
  );
}

/** The portrait in the size that lists use: it is usually cached, and shows at once. */
const faceOf = (portrait = '') => dealWithImage(portrait, { width: Math.round(w(50) * PixelRatio.get()) });

/**
 * The first photo passes through here twice: with the small address from faceOf beneath the
 * carousel, and with its own address inside it. The small one fills the wait until the large one
 * has loaded over it.
 */
const Photo = ({ src }: { src?: string }) => (
  <Img src={src} width={375} height={ALBUM_HEIGHT} style={StyleSheet.absoluteFill} />
);

/** Shown without photos, and until they have loaded. */
const Nobody = ({ gender }: { gender?: Gender }) => (
  <Gradient
    colors={gender === Gender.male ? gradients.blue : gradients.rose}
    direction="diagonal"
    style={[StyleSheet.absoluteFill, s.nobody]}
  >
    <Icon name="user-fill" size={150} color={colors.pale} />
  </Gradient>
);

/** Up to three thumbnails, among them the open photo. */
const Strip = ({ photos, at }: { photos: readonly string[]; at: number }) => (
  <View style={s.strip}>
    {stripOf(photos.length, at).map((place) => (
      <Img key={place} src={photos[place]} width={40} height={40} style={[s.small, place === at && s.shown]} />
    ))}
  </View>
);

const Count = ({ words }: { words: string }) => (
  <View style={s.count}>
    <Txt size={12} weight={500} color={colors.white}>
      {words}
    </Txt>
  </View>
);

/**
 * Sets the height of the box and of each photo alike, so the two can't drift apart.
 */
export const ALBUM_HEIGHT = 345;
/** The round corners of the page below, which lie over the album. */
const EDGE = 18;

/**
 * Shades, thumbnails and counter ignore touches, and the row around them passes on those that miss
 * its children; swipes and taps thus reach the carousel, while the live button still answers. The
 * row stands 18 + 12 = 30 above the bottom, or 18 + 50 = 68 with the tip. The edge is one unit
 * taller than its radius and hangs one unit below the box, which cuts it off, so that no line of
 * the photo shows beneath it.
 */
const s = sheet({
  album: { width: 375, height: ALBUM_HEIGHT, overflow: 'hidden' },
  nobody: { alignItems: 'center', justifyContent: 'center' },
  photo: { flex: 1 },
  top: { position: 'absolute', left: 0, top: 0, right: 0, height: 90, pointerEvents: 'none' },
  bottom: { position: 'absolute', left: 0, bottom: 0, right: 0, height: 110, pointerEvents: 'none' },
  over: {
    position: 'absolute',
    left: 14,
    right: 14,
    bottom: EDGE + 12,
    flexDirection: 'row',
    alignItems: 'flex-end',
    pointerEvents: 'box-none',
  },
  aboveTip: { bottom: EDGE + 50 },
  strip: { flexDirection: 'row', gap: 5, pointerEvents: 'none' },
  end: { flex: 1, alignItems: 'flex-end', gap: 10, pointerEvents: 'box-none' },
  small: { borderRadius: 8, borderWidth: 1, borderColor: colors.dim },
  shown: { borderColor: colors.white, borderWidth: 1.5 },
  count: {
    height: 22,
    paddingHorizontal: 9,
    borderRadius: 11,
    justifyContent: 'center',
    backgroundColor: colors.shade,
    pointerEvents: 'none',
  },
  voice: { position: 'absolute', right: 0, bottom: 150 },
  edge: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: -1,
    height: EDGE + 1,
    borderTopLeftRadius: EDGE,
    borderTopRightRadius: EDGE,
    backgroundColor: colors.card,
    pointerEvents: 'none',
  },
});
