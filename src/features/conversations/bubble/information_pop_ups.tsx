import { type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import { friendAction } from '#/api/friend_action';
import { toastFailure } from '#/api/request';
import { useModel } from '#/base/controller';
import { emiter } from '#/base/events';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { jumpUtil } from '#/components/open_person';
import { settings } from '#/config/settings';
import { Act } from '#/control/act';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { trackBachelorpopClickAgree, trackNewspopClick, trackNewspopShow } from '#/control/track/track_social';
import { joinGroupChickAvatar } from '#/features/avatar/avatar_check';
import { IntimacyManager } from '#/features/intimacy/intimacy_manager';
import { followLink } from '#/features/links/follow';
import { isAnonymous } from '#/features/match/match_controller';
import { Portrait } from '#/features/match/portraits';
import { RoomAgent } from '#/features/room/room_agent';
import type { UserInfo } from '#/model/user';
import { matchAvatarUtil } from '#/utils/match_avatar_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { ageText, getProvinceWithUnit } from '#/utils/user_texts';
import type { Bubble } from './bubble_of';

/** The server's title for the invitation to a fan group. */
const FAN_GROUP = '邀请加入粉丝团';

const closeAll = () => emiter.emit('click-receive-msg-close-btn');

/** The card of a bubble: who has written, and what. */
export function InformationPopUps({ bubble }: { bubble: Bubble }) {
  const { card, sender, words, isGift, feedImage, link, isApply } = bubble;
  const isOfficial = sender.id === settings.officialAccount;
  const [isMatch] = useState(() => isAnonymous(sender.id));
  const hasRedPacket = useRedPacket(card === 'message' && !isOfficial ? sender.id : 0);
  const type =
    card === 'recommend' ? 'feed' : card === 'message' ? 'common' : words === FAN_GROUP ? 'bachelor' : 'friend';
  const about = { from_uid: String(sender.id), type };
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is shown once
  useEffect(() => trackNewspopShow(about), []);

  const open = () => {
    trackNewspopClick(about);
    if (card === 'recommend') followLink(link);
    else
      void jumpUtil.jumpToImScreenPage(sender, {
        fromPage: RoomAgent.getLatestJoinRoom() ? 'LiveRoom' : '',
        isMatch: isAnonymous(sender.id), // by now
      });
    closeAll();
  };
  return (
    <View style={s.card}>
      <Tap sinks guard role="button" aria-label={`${sender.nick}：${words}`} onPress={open} style={s.message}>
        {isMatch ? (
          <Portrait src={matchAvatarUtil.getUserAvatar(sender)} size={40} isVeiled />
        ) : (
          <Img
            src={isOfficial ? 'images/social_system.png' : sender.portrait}
            width={44}
            height={44}
            radius={22}
            placeholder="images/avatar_default.png"
          />
        )}
        <View style={s.words}>
          <View style={s.line}>
            <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.shrinks}>
              {sender.nick}
            </Txt>
            {!isOfficial && (
              <Txt size={12} color={colors.faint} lines={1}>
                {[ageText(sender.age), sender.location && getProvinceWithUnit(sender.location)]
                  .filter(Boolean)
                  .join(' | ')}
              </Txt>
            )}
          </View>
          <View style={s.line}>
            <Txt size={14} color={isGift ? colors.accent : colors.muted} lines={1} style={s.shrinks}>
              {words}
            </Txt>
            {hasRedPacket && (
              <Txt size={14} color={colors.accent}>
                [红包]
              </Txt>
            )}
          </View>
        </View>
        {!!feedImage && <Img src={feedImage} width={44} height={44} radius={8} />}
      </Tap>
      {isApply && <Agree agree={() => holdHands(sender)} />}
      {card === 'actionable' && words === FAN_GROUP && <Agree agree={() => follow(sender)} />}
      <View style={s.handle} />
    </View>
  );
}

/** Whether the chat with this user still has an intimacy reward. */
function useRedPacket(uid: number): boolean {
  const [hasRedPacket, setHasRedPacket] = useState(false);
  useEffect(() => {
    let isOpen = true;
    if (uid > 0 && !isProfitHidden())
      void IntimacyManager.instance
        .queryIntimacyWithUser(uid)
        .then((intimacy) => isOpen && setHasRedPacket(intimacy?.rewardValid ?? false));
    return () => {
      isOpen = false;
    };
  }, [uid]);
  return hasRedPacket;
}

function Agree({ agree }: { agree: () => Promise<void> }): ReactNode {
  const act = useModel(() => new Act(agree));
  return <JhButton act={act} text="同意" onPressed={() => void act.run()} width={62} size="medium" />;
}

async function holdHands({ id }: UserInfo) {
  const answer = await friendAction.agreeHandApply(id);
  if (answer?.errorCode === 0) showToastWidget('牵手成功');
  else if (answer) toastFailure(answer);
  else showToastWidget('同意牵手失败');
  closeAll();
}

/** Users without a portrait are asked for one first. */
async function follow({ id }: UserInfo) {
  if (!joinGroupChickAvatar()) return;
  if (await friendAction.doPostFollowWithUserId(id)) {
    trackBachelorpopClickAgree({ from_uid: String(id) });
    showToastWidget('关注成功');
  }
  closeAll();
}

const s = sheet({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingRight: 14,
    paddingBottom: 6,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  message: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10, paddingLeft: 14, paddingVertical: 12 },
  words: { flex: 1, gap: 3 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  shrinks: { flexShrink: 1 },
  handle: {
    position: 'absolute',
    left: '50%',
    bottom: 5,
    width: 36,
    height: 4,
    marginLeft: -18,
    borderRadius: 2,
    backgroundColor: colors.line,
  },
});
