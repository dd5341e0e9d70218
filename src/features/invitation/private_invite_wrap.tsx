/*
 * Draws two cards for private rooms: the invitation of a host, and the news that a friend is live
 * in one. Both pass their words, content and answers to PrivateCard, which picks its colors and
 * icon by whether the room has pictures. Prices come from the remote configuration while
 * rendering, so it has to be loaded before a card is drawn. Only the free minutes with the host
 * are asked for by the card itself.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivateVipManager } from '#/features/private_vip/private_vip_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { kindOf } from '#/model/room_kind';
import type { UserInfo } from '#/model/user';
import { getUserBasicInfoText } from '#/utils/user_texts';
import { InvitePopupTip } from './invite_popup_tip';
import { Popup, RelationshipTag } from './popup';

/**
 * A tap only calls one of these. The cards don't close themselves, so whoever renders them has to
 * do it.
 */
interface Answers {
  onConfirm: () => void;
  onRefuse: () => void;
}

interface PrivateInviteProps extends Answers {
  /** As the server calls it: one with pictures or without. */
  roomKind: string;
  inviter: UserInfo;
  /** How many cards the user has that pay for a first minute with pictures. */
  linkCards?: number;
}

/** Invites the user to a private room, where the mic costs by the minute. */
export function PrivateInviteWrap({ roomKind, inviter, linkCards = 0, ...answers }: PrivateInviteProps) {
  // Until the answer is there this counts as 0, so the button may first name a price and then turn
  // to the free words.
  const [vipMinutes = 0, setVipMinutes] = useState<number>();
  // `void` keeps the promise from being returned, as React would take it for a cleanup function.
  // The effect depends on the object, so another one for the same user asks again.
  useEffect(() => void PrivateVipManager.instance.freeMinutesWith(inviter.id).then(setVipMinutes), [inviter]);
  const isVideo = kindOf(roomKind).hasPictures;
  const date = DorvZTConfigManager.instance.isUseNewTurnPrivate ? '邀请你进入专属私密房约会' : '邀请你进入专属相亲';
  const accept = getAcceptBtnText(roomKind, linkCards, vipMinutes);
  return (
    <PrivateCard roomKind={roomKind} user={inviter} refuse="拒绝" accept={accept} {...answers}>
      <Txt size={18} weight={600} color={colors.ink}>
        {isVideo ? date : '邀请你进入专属语音'}
      </Txt>
    </PrivateCard>
  );
}

interface SocialPrivateProps extends Answers {
  roomKind: string;
  activeUser: UserInfo;
  title: string;
  /**
   * The url of the small picture beside the nick. Without it none is drawn.
   */
  tag?: string;
}

/** Tells that a friend is live in a private room, and offers to join. */
export function SocialPrivateAlertPopupWidget({ roomKind, activeUser, title, tag, ...answers }: SocialPrivateProps) {
  // The accepting button has fixed words here, so the price stands below the title instead, and
  // women don't see it.
  return (
    <PrivateCard roomKind={roomKind} user={activeUser} tag={tag} refuse="现在没空" accept="申请加入" {...answers}>
      <Txt size={18} weight={600} color={colors.ink} style={s.title}>
        {title}
      </Txt>
      {!isWoman() && (
        <Txt size={12} color={colors.ink}>
          （{costOf(roomKind)}钻/分钟）
        </Txt>
      )}
    </PrivateCard>
  );
}

/**
 * Without a user, or with an unknown gender, this is false, and the cards name a price.
 */
const isWoman = () => Dadavav.instance.currentLogonUser?.gender === Gender.female;

/**
 * The price of one minute on the mic, as configured for this kind of room.
 */
export function costOf(roomKind: string): number {
  return DorvZTConfigManager.instance.privateRoomJoinLiveConfig.minuteOf(kindOf(roomKind));
}

/**
 * The first offer that applies wins, from the best one down. A man with 3 cards and 30 free
 * minutes, invited to a room with pictures, reads that the mic is free. With 3 cards and 0 minutes
 * only his first minute is free, and with neither he reads the full price.
 */
function getAcceptBtnText(roomKind: string, linkCards: number, vipMinutes: number): string {
  if (isWoman()) return '接受(免费)';
  const isVideo = kindOf(roomKind).hasPictures;
  if (isVideo && vipMinutes > 0) return '接受(免费上麦)';
  const { privateVoiceRoomFirstMinuteFree } = DorvZTConfigManager.instance.privateRoomJoinLiveConfig;
  // Cards pay only for rooms with pictures. For the others the setting decides, and any value but
  // 1 means that the first minute is paid, however many cards there are.
  const isFirstFree = isVideo ? linkCards > 0 : privateVoiceRoomFirstMinuteFree === 1;
  return isFirstFree ? '接收(前1分钟免费)' : `接收(${costOf(roomKind)}钻/分钟)`;
}

interface PrivateCardProps extends Answers {
  roomKind: string;
  user: UserInfo;
  tag?: string;
  refuse: string;
  accept: string;
  children: ReactNode;
}

/**
 * The label with the kind of room is placed absolutely in the upper left corner. It comes after
 * the head, so it is painted over the head's gradient.
 */
function PrivateCard({ roomKind, user, tag, refuse, accept, children, onConfirm, onRefuse }: PrivateCardProps) {
  const isVideo = kindOf(roomKind).hasPictures;
  return (
    <Popup style={s.card}>
      <Gradient colors={gradients.dawn} direction="down" style={s.head}>
        <View style={s.portrait}>
          <Img src={user.portrait} width={80} height={80} radius={40} placeholder="images/avatar_default.png" />
        </View>
        <View style={s.line}>
          <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
            {user.nick}
          </Txt>
          <RelationshipTag url={tag} height={14.5} />
        </View>
        <Txt size={12} color={colors.faint}>
          {getUserBasicInfoText(user)}
        </Txt>
      </Gradient>
      <Gradient colors={isVideo ? gradients.accent : gradients.violet} direction="diagonal" style={s.kind}>
        <Img
          src={`images/private_${isVideo ? '' : 'voice_'}room_tag_gray_icon.png`}
          width={20}
          height={20}
          style={s.clear}
        />
        <Txt size={12} weight={600} color={colors.white}>
          {isVideo ? '专属相亲' : '专属语音'}
        </Txt>
      </Gradient>
      <View style={[s.line, s.invitation]}>{children}</View>
      <View style={s.buttons}>
        <RoundButton text={refuse} onPress={onRefuse}>
          <Img src="images/private_invite_cancel.png" width={56} height={56} style={s.clear} />
        </RoundButton>
        <RoundButton text={accept} onPress={onConfirm}>
          <View style={s.accept}>
            <Svga src="images/invite_confirm.svga" style={s.ringing} />
          </View>
        </RoundButton>
      </View>
      <InvitePopupTip />
    </Popup>
  );
}

/**
 * The same words are the visible text and the accessible name, so a change of the price reaches
 * both.
 */
function RoundButton({ text, onPress, children }: { text: string; onPress: () => void; children: ReactNode }) {
  return (
    <Tap sinks role="button" aria-label={text} onPress={onPress} style={s.answer}>
      {children}
      <Txt size={12} color={colors.faint} lines={2} style={s.title}>
        {text}
      </Txt>
    </Tap>
  );
}

/**
 * `overflow: 'hidden'` cuts the head and the corner label to the round corners of the card. The
 * portrait measures 86 with its borders, hence the radius of 43. `nick` may shrink, so that a long
 * one leaves room for the tag. Between the two buttons remain 320 - 2 * 34 - 2 * 110 = 32.
 */
const s = sheet({
  card: {
    width: 320,
    paddingBottom: 22,
    borderRadius: 20,
    overflow: 'hidden',
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  head: { alignItems: 'center', paddingTop: 30, gap: 4 },
  portrait: {
    marginBottom: 8,
    borderRadius: 43,
    borderWidth: 3,
    borderColor: colors.white,
    boxShadow: shadows.card,
  },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 3, paddingHorizontal: 20 },
  nick: { flexShrink: 1 },
  title: { flexShrink: 1, textAlign: 'center' },
  kind: {
    position: 'absolute',
    top: 0,
    left: 0,
    height: 34,
    paddingLeft: 10,
    paddingRight: 14,
    borderBottomRightRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
  },
  clear: { backgroundColor: 'transparent' },
  invitation: { marginTop: 20 },
  buttons: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 26, marginHorizontal: 34 },
  answer: { width: 110, alignItems: 'center', gap: 8 },
  accept: { width: 56, height: 56, borderRadius: 28, overflow: 'hidden', backgroundColor: colors.good },
  ringing: { width: 56, height: 56 },
});
