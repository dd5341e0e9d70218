import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { jumpUtil } from '#/components/open_person';
import { needWashWhite } from '#/control/risk_control_manager';
import { TrackEventIdUploadAvatar } from '#/control/track/track_avatar';
import { uploadUserIcon } from '#/features/avatar/upload_user_icon';
import { UserIconWidget } from '#/features/avatar/user_icon';
import { Dadavav } from '#/model/dadavav';
import { RankBadge } from './rank_badge';
import type { UserCard } from './user_card';

/** The portrait, half above the card, with its frame and the user's rank. */
export function CardAvatar({ card }: { card: UserCard }) {
  const { userInfo: user, isOwn } = card;
  const me = Dadavav.instance.currentLogonUser;
  const frame = user.avatarFrameUrl;
  return (
    <View style={s.box}>
      <View style={[s.ring, !!frame && s.framed]}>
        {isOwn && me ? (
          <UserIconWidget type="userRoleTypeLiveRoom" user={me} onTap={() => tapOwn(card)} />
        ) : (
          <Tap aria-label={`${user.nick}的头像`} onPress={() => openPage(card)}>
            <Img src={user.portrait} width={80} height={80} radius={40} placeholder="images/avatar_default.png" />
          </Tap>
        )}
      </View>
      {!!frame && <Img src={frame} width={100} height={100} style={s.frame} />}
      <View style={s.badge}>
        <RankBadge user={user} />
      </View>
    </View>
  );
}

/** The user's page takes the place of the card. */
function openPage({ route, userInfo, fromPage }: UserCard) {
  if (route.close()) void jumpUtil.jumpToUserDataPage(userInfo, { fromPage, enter: 'room_card' });
}

/** Offers to upload a portrait if the user has none yet. */
function tapOwn(card: UserCard) {
  if (!Dadavav.instance.currentLogonUser?.lacksPortrait) return openPage(card);
  if (needWashWhite()) return;
  TrackEventIdUploadAvatar.trackCardHeadClick();
  void uploadUserIcon();
}

const s = {
  ...sheet({
    box: { width: 84, height: 84, marginTop: -36, marginBottom: 10 },
    ring: { padding: 2, borderRadius: 42, backgroundColor: colors.card },
    framed: { backgroundColor: 'transparent' },
    frame: {
      position: 'absolute',
      left: -8,
      top: -8,
      backgroundColor: 'transparent',
      pointerEvents: 'none',
    },
  }),
  badge: {
    position: 'absolute',
    left: w(-40),
    right: w(-40),
    bottom: w(-4),
    alignItems: 'center',
    pointerEvents: 'none',
  } as const,
};
