import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { ClampedText } from '#/base/views/clamped_text';
import { Tap } from '#/base/views/tap';
import { jumpUtil } from '#/components/open_person';
import { trackDynamicV2Xiangqingbaoguang, trackFeedClick } from '#/control/track/track_dynamic';
import type { DynamicInfo } from '#/model/moment';
import { DynamicCardBottom } from './card_bar';
import {
  type CardHeaderProps,
  DetailCardHeader,
  DynamicCardHeader,
  DynamicCardHeaderWithBottomDialog,
} from './card_header';
import { showCardInput } from './card_input_dialog';
import { DynamicCardLocation, DynamicCardNewMember, DynamicCardTopicList } from './card_rows';
import { looks } from './looks';
import { DynamicCardPhotoList } from './photo_grid';
import { DynamicStatisticsManager } from './visits';

interface CardProps extends CardHeaderProps {
  /** The card's place in its list. */
  index?: number;
  isLastDynamic?: boolean;
  /** The header has a button for what can be done about the author. */
  isWithBottomDialogHeader?: boolean;
}

/** A moment in a list. A tap opens its page. */
export function DynamicCard({ index, isLastDynamic, isWithBottomDialogHeader, ...about }: CardProps) {
  const { moment, fromPage = '', headerShowType = 'normal' } = about;
  const Header = isWithBottomDialogHeader ? DynamicCardHeaderWithBottomDialog : DynamicCardHeader;
  const open = () => {
    moment.headerShowType = headerShowType;
    jumpUtil.jumpToDynamicDetailPage(moment, { fromPage });
    trackDynamicV2Xiangqingbaoguang(index);
    trackFeedClick(moment, 'feed', index, { tag: moment.relation });
    DynamicStatisticsManager.uploadDynamicInfo(moment, 'detail');
  };
  const comment = () => {
    if (moment.commentNum > 0) jumpUtil.jumpToDynamicDetailPage(moment);
    else showCardInput(moment);
  };
  return (
    <Tap unstable_pressDelay={120} onPress={open} style={[s.card, !isLastDynamic && s.strip]}>
      <Header {...about} />
      <Content moment={moment} index={index} />
      <DynamicCardBottom moment={moment} index={index} fromPage={fromPage} onComment={comment} />
    </Tap>
  );
}

interface DetailCardProps {
  moment: DynamicInfo;
  /** The button to follow the author. */
  follow: ReactNode;
  onComment: () => void;
}

/** A moment on its own page. */
export const DetailCard = ({ moment, follow, onComment }: DetailCardProps) => (
  <View style={[s.card, s.strip]}>
    <DetailCardHeader moment={moment} headerShowType={moment.headerShowType} end={follow} />
    <Content moment={moment} />
    <DynamicCardBottom moment={moment} onComment={onComment} />
  </View>
);

function Content({ moment, index }: { moment: DynamicInfo; index?: number }) {
  const text = moment.content?.text;
  return (
    <>
      {!!text && (
        <View style={s.text}>
          <ClampedText text={text} lines={3} more="展开" less="收起" color={colors.ink} linkColor={looks.page.link} />
        </View>
      )}
      <DynamicCardPhotoList moment={moment} index={index} />
      {moment.isShowNewMember === 1 && <DynamicCardNewMember moment={moment} />}
      <DynamicCardTopicList moment={moment} />
      <DynamicCardLocation moment={moment} />
    </>
  );
}

const s = sheet({
  card: { backgroundColor: colors.white },
  strip: { borderBottomWidth: 4, borderBottomColor: colors.ground },
  text: { paddingHorizontal: 16, marginTop: 10 },
});
