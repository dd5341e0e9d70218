import type { ReactNode } from 'react';
import { View } from 'react-native';
import { dynamicAction } from '#/api/dynamic_action';
import { useRedraw } from '#/base/controller';
import { here, nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { When } from '#/components/when';
import { Act } from '#/control/act';
import type { DynamicInfo } from '#/model/moment';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { RelativeDateFormat } from '#/utils/time_util';
import { likeMomentAloud, momentLikes } from '../likes';

/** The first topic of a moment. A tap opens its page, or calls `open`. */
export function TopicLine({ moment, open = openTopic }: { moment: DynamicInfo; open?: (id: number) => unknown }) {
  const { topicId = 0, topicName } = moment.content?.topic?.[0] ?? {};
  if (!topicName) return null;
  return (
    <Tap role="link" hitSlop={6} onPress={() => void open(topicId)} style={s.topic}>
      <Txt size={16} color={colors.link} lines={1}>{`#${topicName}`}</Txt>
    </Tap>
  );
}

const openTopic = (id: number) => topicOpening.run(id);

const topicOpening = new Act(
  async (id: number) => {
    const isHere = here();
    const topic = await ShowProgressHud.during(dynamicAction.doGetTopicInfo(id));
    if (isHere() && (topic?.id || topic?.name)) void nav.push('/dynamics/topic_detail', { topic_info: topic });
  },
  { to: (id) => id },
);

/** When it was posted, and how many have seen it. */
export const SentLine = ({ moment, end }: { moment: DynamicInfo; end?: ReactNode }) => (
  <View style={s.sent}>
    <Txt size={12} color={colors.faint}>
      <When tell={() => `${RelativeDateFormat.format(moment.createAt)}发布 · ${viewsText(moment.viewNum)}浏览`} />
    </Txt>
    {end}
  </View>
);

/** 9999, 1.2w, 10w+ */
function viewsText(views = 0): string {
  if (views > 100_000) return '10w+';
  return views < 10_000 ? String(views) : `${(views / 10_000).toFixed(1)}w`;
}

interface LikesProps {
  moment: DynamicInfo;
  onLiked: (isLiked: boolean) => void;
}

export function Likes({ moment, onLiked }: LikesProps) {
  useRedraw(momentLikes);
  const isLiked = moment.isLike === 1;
  return (
    <Tap
      role="button"
      aria-label={isLiked ? '取消点赞' : '点赞'}
      onPress={() => likeMomentAloud(moment, onLiked)}
      style={s.count}
    >
      <ActWords act={momentLikes} to={moment.id} color={colors.faint}>
        <Img src={`images/dynamic_${isLiked ? 'like' : 'unlike'}.png`} width={40} height={40} />
      </ActWords>
      <Txt size={14} color={isLiked ? colors.accent : colors.faint}>
        {moment.likeNum ?? 0}
      </Txt>
    </Tap>
  );
}

/** Without `onPress`, a tap is one on the card. */
export const CommentNumber = ({ moment, onPress }: { moment: DynamicInfo; onPress?: () => void }) => (
  <Tap role={onPress && 'button'} aria-label="评论" disabled={!onPress} onPress={onPress} style={s.count}>
    <Img src="images/dynamic_comment.png" width={40} height={40} />
    <Txt size={14} color={colors.faint}>
      {moment.commentNum}
    </Txt>
  </Tap>
);

export const CounterRow = ({ children }: { children: ReactNode }) => <View style={s.counters}>{children}</View>;

const s = sheet({
  topic: { alignSelf: 'flex-start', marginTop: 10, marginHorizontal: 16 },
  sent: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: 10,
    marginHorizontal: 16,
  },
  count: { flexDirection: 'row', alignItems: 'center', width: 84, height: 40 },
  counters: { flexDirection: 'row', alignItems: 'center', height: 48, paddingLeft: 6, paddingRight: 16 },
});
