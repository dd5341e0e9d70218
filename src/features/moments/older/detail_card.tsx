import { useEffect } from 'react';
import { View } from 'react-native';
import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { useEvent, useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { JhButton } from '#/components/jh_button';
import { AreaTagWithCustomizeWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { Act } from '#/control/act';
import { trackFeedClickDetails } from '#/control/track/track_dynamic';
import { trackFollow } from '#/control/track/track_follow';
import { TheirWords } from '#/features/links/their_words';
import { isOwn } from '#/features/moments/author_tags';
import { DynamicCardPhotoList } from '#/features/moments/photo_grid';
import type { DynamicInfo } from '#/model/moment';
import { showToastWidget } from '#/utils/toast/toast_util';
import { momentLikes } from '../likes';
import { AuthorRow, isWatchable, WatchBadge, watch } from './author_row';
import { CommentNumber, CounterRow, Likes, SentLine, TopicLine } from './card_parts';
import { FavoriteBtnWidget } from './greet_button';
import { LikesStrip } from './likes_strip';

interface DetailCardProps {
  moment: DynamicInfo;
  fromPage: string;
  /** The user didn't follow the author when the page opened. */
  canFollow: boolean;
  onComment: () => void;
}

/** A moment on its own page in the earlier design, with the users who like it. */
export function DynamicDetailCard({ moment, fromPage, canFollow, onComment }: DetailCardProps) {
  useRedraw(follows);
  useRedraw(momentLikes);
  const route = useRoute();
  const { age, gender, location } = moment.user ?? {};
  const isLive = !isOwn(moment) && isWatchable(moment);
  const track = (target: Parameters<typeof trackFeedClickDetails>[1]) => trackFeedClickDetails(moment, target);
  useEvent('feed_click_details', () => track('head')); // back from a profile that a portrait had opened
  useEffect(() => {
    if (canFollow) maidianApi.upload('follow_button_show', 'visit', { position: 'feed' });
  }, [canFollow]);
  const enter = () => {
    watch(moment, 'feed_feature');
    track('blind');
  };
  return (
    <View style={s.card}>
      <AuthorRow
        moment={moment}
        fromPage="dynamic_detail"
        about={
          <>
            <SexAgeTagWidget age={age} gender={gender} height={15} />
            <AreaTagWithCustomizeWidget text={location || '火星'} height={15} />
          </>
        }
        end={isLive ? <WatchBadge /> : canFollow && !moment.followedUser && <Follow moment={moment} />}
        onPress={isLive ? enter : undefined}
      />
      <TopicLine moment={moment} open={fromPage === 'dynamic_topic' ? () => route.close() : undefined} />
      <View style={s.text}>
        <TheirWords text={moment.content?.text} size={16} color={colors.ink} />
      </View>
      <DynamicCardPhotoList moment={moment} track={() => track('photo')} />
      <SentLine moment={moment} />
      <CounterRow>
        <Likes moment={moment} onLiked={(isLiked) => track(isLiked ? 'praise' : 'un_praise')} />
        <CommentNumber moment={moment} onPress={onComment} />
        {!isOwn(moment) && (
          <FavoriteBtnWidget moment={moment} fromPage={fromPage} scene="moving_detail" track={track} />
        )}
      </CounterRow>
      <LikesStrip users={moment.likeList ?? []} />
    </View>
  );
}

const follows = new Act(
  async (moment: DynamicInfo) => {
    const isDone = await friendAction.doPostFollowWithUserId(moment.user?.id);
    trackFollow('feed', isDone);
    if (!isDone) return;
    moment.followedUser = true;
    showToastWidget('关注成功');
  },
  { to: ({ user }) => user?.id },
);

const Follow = ({ moment }: { moment: DynamicInfo }) => (
  <JhButton
    text="关注"
    kind="soft"
    size="small"
    width={56}
    act={follows}
    to={moment.user?.id}
    onPressed={() => void follows.run(moment)}
  />
);

const s = sheet({ card: { paddingTop: 10 }, text: { marginTop: 8, marginHorizontal: 16 } });
