import { useEffect, useRef } from 'react';
import { PanResponder, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { registry, useController, useEvent, useModel } from '#/base/controller';
import { here, nav, useBack } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RollingText } from '#/components/animation/rolling_text';
import { useBadges } from '#/components/badge/use_badges';
import { CommonHeaderWidget } from '#/components/common_header';
import { Act } from '#/control/act';
import { BadgeManager } from '#/control/badge_manager';
import { MatchController } from '#/features/match/match_controller';
import { MatchJoinPoolManager } from '#/features/match/match_join_pool_manager';
import { showMatchFailure } from '#/features/match/outcome_dialogs';
import { showPortraitDialog } from '#/features/match/portrait_prompts';
import { Dadavav } from '#/model/dadavav';
import { isOnPage } from '#/utils/from_page_manager';
import { showToastWidget } from '#/utils/toast/toast_util';
import { BobbingHeart } from './bobbing_heart';
import { MatchButton } from './match_button';
import { showMatchConversations } from './match_conversations';

/** Where the user searches for a stranger to talk to. */
export default function MatchPage() {
  const matches = useController(MatchController);
  const search = useModel(() => new Act(searchSomebody));
  useEffect(() => {
    maidianApi.upload('anonymous_private_chat_mainpage_present', 'visit');
    if (Dadavav.instance.currentLogonUser?.defaultPortrait === 0) void MatchJoinPoolManager.joinPool();
    const timer = setTimeout(() => BadgeManager.instance.getBadgeCount('match') > 0 && showMatchConversations(), 200);
    return () => clearTimeout(timer);
  }, []);
  useEffect(() => {
    void matches?.getMatchCount();
    void matches?.getMatchData();
  }, [matches]);
  useEvent('match_failed', async () => {
    if (!isOnPage('/match_page')) return;
    maidianApi.upload('anonymous_private_chat_match_failed_popup', 'visit');
    if (await showMatchFailure()) void search.run();
  });
  useBack(() => {
    if (matches?.isMatching) showToastWidget('我们将在匹配成功后通知您!');
    return false;
  });

  return (
    <View style={s.page}>
      <Img src="images/match_online_bg.png" style={s.ground} />
      <CommonHeaderWidget title="真心配对" onBack={() => nav.back()} />
      <View style={s.stage}>
        <Img src="images/match_heart_start.png" fit="contain" style={s.strangers} />
        <BobbingHeart />
      </View>
      <View style={s.waiting}>
        <RollingText number={matches?.matchIn ?? 0} color={colors.accent} fontSize={30} />
        <Txt size={16} weight={500} color={colors.ink}>
          人在等你聊天
        </Txt>
      </View>
      <Carousel vertical loop everyMs={5000} style={s.tips}>
        {matches?.tips.map((tip) => (
          <View key={tip} style={s.tip}>
            <Txt size={14} color={colors.faint} lines={1}>
              {tip}
            </Txt>
          </View>
        ))}
      </Carousel>
      <MatchButton matches={matches} search={search} />
      <Messages />
    </View>
  );
}

/** Needs a portrait, and a place in the pool of people who can be matched. */
async function searchSomebody() {
  const me = Dadavav.instance.currentLogonUser;
  if (me?.isAvatarInReview) return showToastWidget('头像审核通过后就可以开始聊天啦！');
  if (me?.defaultPortrait === 1) return showPortraitDialog();
  const isHere = here();
  if (!MatchJoinPoolManager.isJoinPool) await MatchJoinPoolManager.joinPool();
  maidianApi.upload('start_match_click', 'click');
  await registry.find(MatchController)?.startMatch({ isUser: true, isHere });
}

/** Points by which the bar has to be dragged up. */
const DRAWN = 30;

/** Opens the conversations with matches, by a tap or dragged up. */
function Messages() {
  const unread = useBadges(MATCH);
  const hands = useRef(
    PanResponder.create({
      onMoveShouldSetPanResponder: (_, { dy }) => dy < -6,
      onPanResponderRelease: (_, { dy }) => dy < -DRAWN && showMatchConversations(),
    }).panHandlers,
  ).current;
  return (
    <View {...hands}>
      <Tap guard="own" role="button" onPress={showMatchConversations} style={[s.messages, { paddingBottom: FOOT }]}>
        <View style={s.handle} />
        <View style={s.line}>
          <Icon name="chat-circle-dots-fill" size={20} color={colors.accent} />
          <Txt size={16} weight={500} color={colors.ink}>
            我的消息{unread > 0 && ` (${unread})`}
          </Txt>
        </View>
      </Tap>
    </View>
  );
}

const MATCH = ['match'] as const;
const FOOT = Math.max(screen.bottom, w(8));

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  ground: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  stage: { flex: 1, justifyContent: 'center' },
  strangers: { flex: 1, maxHeight: 340, backgroundColor: 'transparent' },
  waiting: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'center', gap: 6 },
  tips: { flexGrow: 0, height: 26, marginTop: 6, marginBottom: 26 },
  tip: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  messages: {
    marginTop: 34,
    paddingTop: 8,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    alignItems: 'center',
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  handle: { width: 36, height: 4, borderRadius: 2, backgroundColor: colors.line },
  line: { height: 46, flexDirection: 'row', alignItems: 'center', gap: 6 },
});
