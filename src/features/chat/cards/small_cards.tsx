/*
 * Draws small cards: a medal that was lit, a close friend who was removed, and the other's latest
 * moment. The first two show what the row holds. The moment is drawn from the copy in the message
 * but fetched again on a tap, so the detail page opens with newer data than the card.
 */
import { View } from 'react-native';
import { dynamicAction } from '#/api/dynamic_action';
import { whileHere } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { openSocialPage } from '#/features/conversations/social_pages';
import { asText } from '#/model/extra_json';
import type { DynamicInfo } from '#/model/moment';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { dateTimeText } from '#/utils/time_util';
import type { DeleteCloseFriendMessage, ImMessageActiveMedal, ImMessageDynamicTips } from '../messages';
import type { RowProps } from '../rows';
import { TipCapsule } from '../tip_rows';
import { Card, CardAbout, CardEnd } from './card';

/**
 * The fields of the medal go through `asText` before they are shown. The card has no `onPress`, so
 * it leads nowhere.
 */
export const ActiveMedal = ({ row: { medal }, isMine }: RowProps<ImMessageActiveMedal>) => (
  <Card isMine={isMine}>
    <CardAbout title="我帮你点亮了" words={asText(medal.medal_name)} picture={asText(medal.medal_img)} />
  </Card>
);

export const CloseFriendRemoved = ({ row: { sender, content }, isMine }: RowProps<DeleteCloseFriendMessage>) => (
  <Card isMine={isMine} onPress={() => openSocialPage('/friends_page')}>
    <CardAbout title={content} picture={sender.portrait} />
    <CardEnd text="前去查看" />
  </Card>
);

const POSTED = '发布了动态';

/** The other's latest moment. */
export const MomentTip = ({ row: { dynamicInfo } }: RowProps<ImMessageDynamicTips>) => (
  <>
    <TipCapsule>{POSTED}</TipCapsule>
    {dynamicInfo && (
      <View style={s.middle}>
        <MomentCard moment={dynamicInfo} />
      </View>
    )}
  </>
);

function MomentCard({ moment }: { moment: DynamicInfo }) {
  // `createAt` is in seconds, hence the factor 1000 below. The slice from 5 to 16 drops the year
  // and the seconds: '2024-05-20 13:14:00' would become '05-20 13:14', and the gap is then widened
  // to three spaces.
  const { content, createAt = 0 } = moment;
  // The first picture serves as the cover, and the number in its corner appears from two pictures
  // on. The title prefers the text, then the first topic; an empty text falls through as well,
  // down to the words for a post of mere pictures.
  const pictures = content?.pictures ?? [];
  const open = async () => {
    const newer = await whileHere(ShowProgressHud.during(dynamicAction.doGetDynamicDetail(moment.id)));
    // Without a result there is nothing to show, so the reader stays in the chat.
    if (newer) jumpUtil.jumpToDynamicDetailPage(newer, { fromPage: 'message_dynamiccard' });
  };
  return (
    <Card onPress={open}>
      <CardAbout
        title={content?.text || content?.topic?.[0]?.topicName || '上传了图片'}
        words={dateTimeText(createAt * 1000)
          .slice(5, 16)
          .replace(' ', '   ')}
        picture={pictures[0]}
        mark={
          pictures.length > 1 && (
            <View style={s.count}>
              <Icon name="image-fill" size={10} color={colors.white} />
              <Txt size={10} color={colors.white}>
                {pictures.length}
              </Txt>
            </View>
          )
        }
      />
    </Card>
  );
}

const s = sheet({
  middle: { alignItems: 'center', marginBottom: 16 },
  count: {
    position: 'absolute',
    right: 4,
    bottom: 4,
    height: 16,
    paddingHorizontal: 5,
    borderRadius: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    backgroundColor: colors.shade,
  },
});
