import { useEffect } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useEvent, useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { AreaTagWithCustomizeWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { trackFeedClickDetails } from '#/control/track/track_dynamic';
import { trackFollow } from '#/control/track/track_follow';
import { TheirWords } from '#/features/links/their_words';
import { authorFollows } from '#/features/moments/author_acts';
import { isOwn } from '#/features/moments/author_tags';
import { FollowPill } from '#/features/moments/follow_pill';
import { DynamicCardPhotoList } from '#/features/moments/photo_grid';
import type { DynamicInfo } from '#/model/moment';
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
  useRedraw(authorFollows);
  useRedraw(momentLikes);
  const route = useRoute();
  const { age, gender, location } = moment.user ?? {};
  const isLive = !isOwn(moment) && isWatchable(moment);
  const track = (target: Parameters<typeof trackFeedClickDetails>[1]) => trackFeedClickDetails(moment, target);
  useEvent('feed_click_details', () => track('head'));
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
        end={
          isLive ? <WatchBadge /> : canFollow && !moment.followedUser && <Follow moment={moment} fromPage={fromPage} />
        }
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
        {!isOwn(moment) && <FavoriteBtnWidget about={[moment, fromPage, 'moving_detail', track]} />}
      </CounterRow>
      <LikesStrip users={moment.likeList ?? []} />
    </View>
  );
}

const Follow = ({ moment, fromPage }: { moment: DynamicInfo; fromPage: string }) => (
  <FollowPill moment={moment} from={fromPage} onAnswer={() => trackFollow('feed', !!moment.followedUser)} />
);

const s = sheet({ card: { paddingTop: 10 }, text: { marginTop: 8, marginHorizontal: 16 } });
