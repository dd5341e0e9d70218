/*
 * Draws the card that invites the user to a room for many and hands the answer to its caller. The
 * words on the buttons follow from the kind of room, the sender and the user's gender. The same
 * answers are then placed under one of two layouts: the portrait of the inviter, or, if there is a
 * guest, the guest's portrait with the inviter reduced to a comment.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { Animated, View } from 'react-native';
import { glide } from '#/base/motion';
import { sheet, w } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { lookOf } from '#/components/kind_looks';
import { AreaTagWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { kindOf } from '#/model/room_kind';
import type { UserInfo } from '#/model/user';
import { ageText, getProvinceWithUnit } from '#/utils/user_texts';
import { titleOf } from './invitation_texts';
import { InvitePopupTip } from './invite_popup_tip';
import { Popup, PortraitPopup, RelationshipTag } from './popup';

interface LiveRoomInviteProps {
  roomType: string;
  inviter: UserInfo;
  /** A guest on the mic, who then has the larger part of the card. */
  guest?: UserInfo;
  /**
   * Required, because the card has no text of its own to fall back on.
   */
  inviteMsg: string;
  /** Sent automatically. */
  fromBot?: boolean;
  inviterTag?: string;
  guestTag?: string;
  /**
   * The card doesn't close itself on either answer; that is left to the callbacks.
   */
  onConfirm: () => void;
  onRefuse: () => void;
}

/** Invites the user to a room for many. */
export function LiveRoomInvitePopupWidget(props: LiveRoomInviteProps) {
  const { guest, roomType, fromBot, onConfirm, onRefuse } = props;
  const [title, confirm, refuse] = wordsOf(roomType, fromBot);
  // Built once for both layouts, so buttons and tick behave alike with and without a guest.
  const answers = (
    <>
      <View style={s.buttons}>
        <JhButton text={refuse} icon="hand-waving-fill" kind="quiet" size="medium" width={124} onPressed={onRefuse} />
        <JhButton text={confirm} icon="heart-fill" size="medium" width={124} onPressed={onConfirm} />
      </View>
      <InvitePopupTip />
    </>
  );
  if (!guest) return <HostOnly {...props} title={title} answers={answers} />;
  return (
    <Popup style={s.card}>
      <Guest {...props} guest={guest} />
      <View style={s.answers}>{answers}</View>
    </Popup>
  );
}

interface HostOnlyProps extends LiveRoomInviteProps {
  title: string;
  answers: ReactNode;
}

/**
 * The title of the inviter goes before the nick unless the nick already begins with it: a woman
 * called '小美' becomes '红娘小美', and '红娘小美' stays as it is. Age and province are joined only if they
 * have a text, so no separator is left over.
 */
function HostOnly({ inviter, inviterTag, inviteMsg, title, answers }: HostOnlyProps) {
  const { nick, portrait, age, location } = inviter;
  return (
    <PortraitPopup portrait={portrait}>
      <View style={s.line}>
        <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
          {nick.startsWith(titleOf(inviter)) ? nick : titleOf(inviter) + nick}
        </Txt>
        <RelationshipTag url={inviterTag} />
      </View>
      <Txt size={12} color={colors.faint} style={s.info}>
        {[ageText(age), getProvinceWithUnit(location)].filter(Boolean).join(' ㆐ ')}
      </Txt>
      <Txt size={20} weight={700} color={colors.ink} style={s.title}>
        {title}
      </Txt>
      <Txt size={14} color={colors.muted} lines={2} style={s.message}>
        {inviteMsg}
      </Txt>
      {answers}
    </PortraitPopup>
  );
}

/**
 * The background picture is drawn first and lies outside the layout, so portrait and texts appear
 * on top of it.
 */
function Guest({ guest, guestTag, inviter, inviteMsg }: LiveRoomInviteProps & { guest: UserInfo }) {
  const { nick, portrait, age, gender, location } = guest;
  return (
    <Gradient colors={gradients.sky} direction="down" style={s.guest}>
      <Img src="images/invite_pop_bg.png" width={290} height={165.5} fit="fill" style={s.lights} />
      <View style={s.guestPortrait}>
        <Img src={portrait} width={100} height={100} radius={50} placeholder="images/avatar_default.png" />
      </View>
      <Txt size={18} weight={600} color={colors.ink} lines={1} style={s.guestNick}>
        {nick}
      </Txt>
      <View style={s.line}>
        <SexAgeTagWidget age={age} gender={gender} height={16} />
        <AreaTagWidget text={location} height={16} />
        <RelationshipTag url={guestTag} />
      </View>
      <Comment inviter={inviter} text={inviteMsg} />
    </Gradient>
  );
}

/** The host's comment, which appears a moment later. */
function Comment({ inviter, text }: { inviter: UserInfo; text: string }) {
  // Kept in a ref, so that a redraw neither replaces the value nor restarts the movement.
  const shown = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    // Without this setting the value stays 0, and with it the opacity of the comment.
    if (!duvArurConfig.useNewLinkPopWindow) return;
    // After 200 ms of waiting the movement takes 2000 ms, so the comment is complete about 2.2
    // seconds after the card appears. The cleanup stops a timer that is still waiting when the
    // card goes.
    const timer = setTimeout(() => glide(shown, { to: 1, ms: 2000 }), 200);
    return () => clearTimeout(timer);
  }, [shown]);
  // One value drives both effects: at 0.5 the comment is half opaque and has half of its way up
  // left.
  const rise = shown.interpolate({ inputRange: [0, 1], outputRange: [w(10), 0] });
  return (
    <Animated.View style={[s.comment, { opacity: shown, transform: [{ translateY: rise }] }]}>
      <Img src={inviter.portrait} width={28} height={28} radius={14} placeholder="images/avatar_default.png" />
      <Txt size={12} weight={600} color={colors.accent} lines={2} style={s.words}>
        {`${titleOf(inviter)}:  ${text}`}
      </Txt>
    </Animated.View>
  );
}

/**
 * Words that belong to the kind of room win over everything else. Otherwise sender and gender
 * matter only in rooms with a matchmaker, and the sender comes first: a woman reads '免费围观' if the
 * invitation was sent automatically, and '免费相亲' if not.
 */
function wordsOf(roomType: string, fromBot?: boolean): readonly [title: string, confirm: string, refuse: string] {
  const { invitation } = lookOf(roomType);
  if (invitation) return invitation;
  const isWoman = Dadavav.instance.currentLogonUser?.gender === Gender.female;
  const atMatchmaker = fromBot ? '免费围观' : isWoman ? '免费相亲' : '开始脱单';
  return ['邀请您视频相亲', kindOf(roomType).hasMatchmaker ? atMatchmaker : '开始脱单', '暂时不去'];
}

/**
 * Some sizes depend on each other. The frame of the guest's portrait has a radius of 54, which is
 * the picture's 50 plus the border of 4. The comment is 40 high to hold two lines of 15. It is
 * placed from the bottom of the guest's area, whose height is fixed at 284, so the texts above
 * don't move it.
 */
const s = sheet({
  card: {
    width: 290,
    marginBottom: 27,
    borderRadius: 20,
    overflow: 'hidden',
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  answers: { paddingHorizontal: 16, paddingBottom: 20, alignItems: 'center' },
  buttons: { flexDirection: 'row', gap: 10 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%' },
  nick: { flexShrink: 1 },
  info: { marginTop: 4 },
  title: { marginTop: 18 },
  message: { marginTop: 8, marginBottom: 24, textAlign: 'center' },
  guest: { height: 284, paddingTop: 36, alignItems: 'center', backgroundColor: colors.card },
  lights: { position: 'absolute', top: 0, left: 0, backgroundColor: 'transparent' },
  guestPortrait: {
    borderRadius: 54,
    borderWidth: 4,
    borderColor: colors.pale,
    boxShadow: shadows.float,
  },
  guestNick: { marginTop: 10, marginBottom: 6, maxWidth: 230 },
  comment: {
    position: 'absolute',
    left: 15,
    bottom: 15,
    maxWidth: 260,
    height: 40,
    paddingLeft: 6,
    paddingRight: 10,
    borderRadius: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    backgroundColor: colors.blush,
  },
  words: { flexShrink: 1, lineHeight: 15 },
});
