import { useId } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { Tap } from '#/base/views/tap';
import { jumpUtil } from '#/components/open_person';
import { buildHeroImageWidget } from '#/components/photo_view/hero_image';
import { trackFeedClick } from '#/control/track/track_dynamic';
import type { DynamicInfo } from '#/model/moment';
import { PhotoCaption } from './photo_caption';
import { DynamicStatisticsManager } from './visits';

interface PhotoGridProps {
  moment: DynamicInfo;
  /** The card's place in its list. */
  index?: number;
  /** Reports a tap in place of the usual statistics. */
  track?: () => void;
}

/** The photos of a moment. A tap shows one on the whole screen, with a caption. */
export function DynamicCardPhotoList({ moment, index = 0, track }: PhotoGridProps) {
  const className = useId(); // tells these photos from the same ones on another card
  const photos = moment.content?.pictures ?? [];
  if (!photos.length) return null;
  const isSingle = photos.length === 1;
  const open = (photo: number) => {
    const position = isSingle ? index : photo;
    const bottomView = <PhotoCaption moment={moment} />;
    jumpUtil.jumpToExtendedPhotoView({ photos, index: photo, position, className, bottomView, feedId: moment.id });
    if (track) track();
    else trackFeedClick(moment, 'photo', position);
    DynamicStatisticsManager.uploadDynamicInfo(moment, 'picture');
  };
  return (
    <View style={s.grid}>
      {photos.map((_, photo) => (
        <Tap
          // biome-ignore lint/suspicious/noArrayIndexKey: a photo may be there twice
          key={photo}
          role="button"
          aria-label={`照片${photo + 1}`}
          onPress={() => open(photo)}
          style={isSingle ? s.single : s.cell}
        >
          {buildHeroImageWidget(photos, photo, isSingle ? index : photo, className)}
        </Tap>
      ))}
    </View>
  );
}

const s = sheet({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 3, paddingHorizontal: 16, marginTop: 8 },
  single: { width: 180, height: 180, borderRadius: 8, overflow: 'hidden' },
  cell: { width: 112, height: 112, borderRadius: 8, overflow: 'hidden' },
});
