import { useEffect } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { momentInList, trackFeedClick, trackFeedResidence } from '#/control/track/track_dynamic';
import { isOwn, RelationTag } from '#/features/moments/author_tags';
import { DynamicCardPhotoList } from '#/features/moments/photo_grid';
import { calculationDynamicCard } from '#/features/tasks/publish_hint';
import { Dadavav } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';
import { ageText } from '#/utils/user_texts';
import { offerToDelete, offerToTakeDown } from '../remove_moment';
import { DynamicStatisticsManager } from '../visits';
import { AuthorRow, isWatchable, WatchBadge, watch } from './author_row';
import { CommentNumber, CounterRow, Likes, SentLine, TopicLine } from './card_parts';
import { FoldedText } from './folded_text';
import { FavoriteBtnWidget } from './greet_button';

type ListPage = 'dynamic_recommend' | 'dynamic_friend' | 'dynamic_topic' | 'user_index';

interface CardProps {
  moment: DynamicInfo;
  /** The card's place in its list. */
  position: number;
  fromPage: ListPage;
  /** The list's name in the statistics. */
  tabKey: string;
  showRelation?: boolean;
}

/** A moment in a list of the earlier design. A tap opens its page in today's design. */
export function DynamicCard({ moment, position, fromPage, tabKey, showRelation }: CardProps) {
  const { age, location } = moment.user ?? {};
  const isOnProfile = fromPage === 'user_index';
  const isAdmin = Dadavav.instance.isAdminUser();
  const track = (target: Parameters<typeof trackFeedClick>[1], more = {}) =>
    trackFeedClick(moment, target, position, { tab_key: tabKey, ...more });
  useResidence(moment, position, tabKey);
  // biome-ignore lint/correctness/useExhaustiveDependencies: seen once
  useEffect(() => {
    if (fromPage === 'dynamic_recommend') calculationDynamicCard(moment.id);
  }, []);
  const open = () => {
    jumpUtil.jumpToDynamicDetailPage(moment, { fromPage });
    track('feed', { tag: moment.relation });
    DynamicStatisticsManager.uploadDynamicInfo(moment, 'detail');
  };
  return (
    <Tap unstable_pressDelay={120} onPress={open} style={[s.card, position > 0 && s.line]}>
      <AuthorRow
        moment={moment}
        fromPage={fromPage}
        extraMap={{ ...momentInList(moment, position), tab_key: tabKey }}
        hidesLive={isOnProfile}
        tag={showRelation && <RelationTag moment={moment} />}
        about={
          <Txt size={12} color={colors.faint} lines={1}>
            {[ageText(age), location].filter(Boolean).join('｜')}
          </Txt>
        }
        end={!isOnProfile && <Corner moment={moment} />}
        onPress={() => (isWatchable(moment) ? watch(moment, 'feed') : open())}
      />
      <TopicLine moment={moment} open={fromPage === 'dynamic_topic' ? ignore : undefined} />
      <Words text={moment.content?.text} />
      <DynamicCardPhotoList moment={moment} index={position} track={() => track('photo')} />
      <SentLine moment={moment} end={isAdmin && <OnTop moment={moment} fromPage={fromPage} />} />
      <CounterRow>
        <Likes moment={moment} onLiked={(isLiked) => track(isLiked ? 'praise' : 'un_praise')} />
        <CommentNumber moment={moment} />
        {!isOwn(moment) && <FavoriteBtnWidget moment={moment} fromPage={fromPage} scene="moving" track={track} />}
        <View style={s.space} />
        {isAdmin && (
          <Tap role="button" onPress={() => void offerToTakeDown(moment)} style={s.tool}>
            <Txt size={12} color={colors.muted}>
              督导工具
            </Txt>
          </Tap>
        )}
      </CounterRow>
    </Tap>
  );
}

const ignore = () => {};

const Words = ({ text }: { text?: string }) =>
  !!text && (
    <View style={s.text}>
      <FoldedText
        text={text}
        size={16}
        color={colors.ink}
        link={(isFolded, turn) => (
          <Tap role="button" hitSlop={8} onPress={turn} style={s.link}>
            <Txt size={14} color={colors.faint}>
              {isFolded ? '全文' : '收起'}
            </Txt>
          </Tap>
        )}
      />
    </View>
  );

/** A button to delete one's own moment, or a badge if the author is live. */
function Corner({ moment }: { moment: DynamicInfo }) {
  if (!isOwn(moment)) return isWatchable(moment) && <WatchBadge />;
  return (
    <Tap role="button" aria-label="更多" onPress={() => void offerToDelete(moment)} style={s.more}>
      <Img src="images/dynamic_show_dialog.png" width={40} height={40} />
    </Tap>
  );
}

/** The server's numbers for the lists in which moments can be pinned. */
const PINNED_IN: Partial<Record<ListPage, number>> = { dynamic_recommend: 2, dynamic_topic: 3 };

/** How long the moment stays pinned to the top of its list. */
const OnTop = ({ moment, fromPage }: { moment: DynamicInfo; fromPage: ListPage }) => (
  <Txt size={10} color={colors.faint}>
    {moment.stickTimeLeft(PINNED_IN[fromPage] ?? 0)}
  </Txt>
);

function useResidence(moment: DynamicInfo, position: number, tabKey: string) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: from when the card comes until it goes
  useEffect(() => {
    const start = Date.now();
    return () => {
      const time = Date.now() - start;
      if (time > 100 && time < 600_000) trackFeedResidence(moment, time, position, tabKey);
    };
  }, []);
}

const s = sheet({
  card: { paddingTop: 14, backgroundColor: colors.card },
  line: { borderTopWidth: 0.5, borderTopColor: colors.line },
  text: { marginTop: 8, marginHorizontal: 16 },
  link: { alignSelf: 'flex-start', marginTop: 4 },
  more: { marginRight: -10 },
  space: { flex: 1 },
  tool: {
    height: 30,
    paddingHorizontal: 10,
    borderRadius: 15,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
});
