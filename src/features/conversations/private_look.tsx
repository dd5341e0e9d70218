import { View } from 'react-native';
import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { registry } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { jumpUtil } from '#/components/open_person';
import { CommonMiFriendTag, GeneralTag, SexAgeTagWidget } from '#/components/tag/user_tags';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { CtrlContent, QvLikeMessage } from '#/control/message/contents';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { maySendPrivately } from '#/control/message/private_senders';
import { trackNewsClickMessage } from '#/control/track/track_social';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { contentOfLatest } from '#/features/chat/open_chats';
import { IntimacyManager } from '#/features/intimacy/intimacy_manager';
import { isAnonymous, isUnlocked } from '#/features/match/match_controller';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LikedMeUser } from '#/model/listed_users';
import type { ImConversationItemController } from './conversation_item';
import { digestLook, inOneLine, wordsOf } from './digest';
import { MessageController } from './message_controller';
import type { ImConversationPrivate } from './models';
import { offerToDelete } from './offer_to_delete';

interface Of {
  item: ImConversationPrivate;
}

const Avatar = ({ item }: Of) => <UserAvatar user={item.targetUser} size={52} fromPage="news" showOnliveText={false} />;

/** Marks a former anonymous match. */
const Mark = ({ item }: Of) =>
  isUnlocked(item.targetUser.id) && <Img src="images/match_icon.png" width={22} height={18} style={s.mark} />;

const Tags = ({ item }: Of) => (
  <View style={s.tags}>
    {item.targetUser.age > 0 && (
      <SexAgeTagWidget age={item.targetUser.age} gender={item.targetUser.gender} height={15} />
    )}
    <RelationTag item={item} />
  </View>
);

const GREEN = colors.good;
const ROSE = colors.accent;

/** The closest relation between the two users. */
function RelationTag({ item: { targetUser: user } }: Of) {
  const relation = UserRelationshipManager.instance.relationWith(user.id);
  const me = Dadavav.instance.currentLogonUser;
  const isMaster = !!user.recommendUid && user.recommendUid === me?.id;
  const isApprentice = !!me?.recommendUid && me.recommendUid === user.id;
  if (me?.lover?.uid === user.id) return <GeneralTag text="情侣" color={GREEN} />;
  if (isMaster || isApprentice) return <GeneralTag text="师徒" color={GREEN} />;
  if (relation?.isCloseFriend) return <CommonMiFriendTag />;
  if (relation?.isMutualFriend) return <GeneralTag text="好友" color={GREEN} />;
  if (relation?.isFan) return <GeneralTag text="粉丝" color={GREEN} />;
  if (user.role === 1) return <GeneralTag text={user.gender === Gender.male ? '月老' : '红娘'} color={ROSE} />;
  if (isUnlocked(user.id)) return <GeneralTag text="真心配对" color={colors.amber} />;
  return null;
}

function Digest({ item }: Of) {
  const { hasRedPacket, isHighlighted } = newsOf(item);
  const words = hasRedPacket && !isProfitHidden() ? '[对方发来搭讪红包]' : digestOf(item) || likeOf(item);
  const intimacy = IntimacyManager.instance.getCachedCurrentIntimacyInfoWithTargetUser(item.targetUser.id);
  return (
    <View style={s.digest}>
      <View style={s.words}>
        <Txt {...digestLook}>
          {item.distance}
          {!!item.distance && !!words && ' · '}
          <Txt size={14} color={hasRedPacket || isHighlighted ? colors.accent : colors.faint}>
            {words}
          </Txt>
        </Txt>
      </View>
      {intimacy?.rewardValid && <Img src="images/im_packet_received.png" width={18} height={18} style={s.packet} />}
    </View>
  );
}

/** The latest message in words. Empty for a control message that its sender isn't allowed to send. */
export function digestOf({ conversation }: ImConversationPrivate): string {
  const content = conversation && contentOfLatest(conversation);
  const { senderUserId = '' } = conversation ?? {};
  if (content instanceof CtrlContent && !maySendPrivately(content.ctrl as Kind, { senderUserId })) return '';
  return inOneLine(wordsOf(content));
}

/** The words that came with a like. */
const likeOf = ({ targetUser: user }: ImConversationPrivate) =>
  user instanceof LikedMeUser ? inOneLine(user.likeText) || '我觉得你很赞，让我们开始聊天吧！' : '';

/** What a woman's row points out in a man's latest message: a red packet, or another gift or tip. */
function newsOf({ targetUser, conversation }: ImConversationPrivate) {
  const isHers =
    Dadavav.instance.currentLogonUser?.gender === Gender.female && targetUser.gender === Gender.male && !!conversation;
  if (!isHers) return { hasRedPacket: false, isHighlighted: false };
  const { latestMessageContent: content, objectName, unreadMessageCount } = conversation;
  const ctrl = content instanceof CtrlContent ? content : undefined;
  const isPersisted = objectName === 'QV:PrivateCtrlMsgPC';
  return {
    hasRedPacket:
      (content instanceof QvLikeMessage && unreadMessageCount > 0 && content.hasRedPacketFlag) ||
      (isPersisted && ctrl?.ctrl === Kind.intimacyUpgrade && ctrl.extraMap.level === 0),
    isHighlighted:
      (isPersisted && ctrl?.ctrl === Kind.sendFreeGift) ||
      (objectName === 'QV:PrivateCtrlMsgP' && ctrl?.ctrl === Kind.privateChatTipMessage),
  };
}

/** `list`: the statistics' name of the list in which the row stands. */
async function open(row: ImConversationItemController<ImConversationPrivate>, list = 'news') {
  const { item } = row;
  const fromPage = RoomAgent.getLatestJoinRoom() ? 'LiveRoom' : list;
  trackNewsClickMessage({ obj_id: String(item.targetUser.id), from_page: list });
  const opening = jumpUtil.jumpToImScreenPage(item.targetUser, {
    fromPage,
    isMatch: isAnonymous(item.targetUser.id),
  });
  registry.find(MessageController)?.see(row);
  const newer = await opening;
  if (newer) item.targetUser = newer;
  row.update();
}

const hold = ({ item }: ImConversationItemController<ImConversationPrivate>) =>
  offerToDelete(item, item.targetUser.id, 'user');

export const privateLook = { Avatar, Mark, Tags, Digest, open, hold };

const s = sheet({
  mark: { marginRight: 4, backgroundColor: 'transparent' },
  tags: { flexDirection: 'row', alignItems: 'center', marginLeft: 6 },
  digest: { flexDirection: 'row', alignItems: 'center' },
  words: { flexShrink: 1 },
  packet: { marginLeft: 4, backgroundColor: 'transparent' },
});
