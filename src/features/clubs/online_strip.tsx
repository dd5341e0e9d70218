import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients, type Tag, tags } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserAvatar } from '#/features/avatar/user_avatar';
import type { ChatFeatureViews } from '#/features/chat/feature_views';
import { openSocialPage } from '#/features/conversations/social_pages';
import { GroupRole, JoinFlag } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { showModalBottomSheetWithAlpha } from '#/utils/dialog_util';
import { ClubChat } from './club_chat';
import { ClubPeople } from './club_people';
import { EnterCornerEffectWidget } from './entry_banner';
import { ConrnerUserOnlineSheet } from './online_sheet';

export const clubPeopleViews = {
  belowHead: ({ chat }) => {
    const about = chat.part(ClubChat);
    return about ? <CornerNewUserOnlineList about={about} /> : null;
  },
  overMessages: ({ chat }) => (chat.part(ClubChat) ? <EnterCornerEffectWidget /> : null),
} satisfies ChatFeatureViews;

/** The members who are online, and this week's most popular ones. */
function CornerNewUserOnlineList({ about }: { about: ClubChat }) {
  const { club, roles } = about;
  const people = useModel(() => new ClubPeople(club));
  useRedraw(about);
  const hasRanks =
    club.hasRanks && club.joinFlag === JoinFlag.member && !DorvZTConfigManager.instance.cornerFreeGiftOff;
  const openAll = () =>
    void showModalBottomSheetWithAlpha(<ConrnerUserOnlineSheet users={people.onlineUsers} />, { dim: 0.5 });
  return (
    <View style={s.strip}>
      {hasRanks && <Ranks people={people} gid={club.gid ?? 0} />}
      <Strip contentContainerStyle={s.online} style={s.fill}>
        {people.onlineUsers.map((user) => (
          <Member key={user.id} user={user} role={roles.get(user.id)} />
        ))}
      </Strip>
      <Tap guard role="button" aria-label="在线成员" onPress={openAll} style={s.all}>
        <Gradient colors={gradients.fade} style={s.edge} />
        <View style={s.dot} />
        <Txt size={12} color={colors.muted}>
          在线
        </Txt>
      </Tap>
    </View>
  );
}

const BADGES: { readonly [R in GroupRole]?: readonly [text: string, look: Tag] } = {
  [GroupRole.administrator]: ['管理', tags.man],
  [GroupRole.owner]: ['吧主', tags.plain],
};

function Member({ user, role = GroupRole.member }: { user: UserInfo; role?: GroupRole }) {
  const [badge, look] = BADGES[role] ?? [];
  return (
    <View>
      <UserAvatar
        user={user}
        size={38}
        showUserOnlineStatus={false}
        showUserTag={false}
        showOnliveText={false}
        fromPage="blindgroup"
      />
      {look && (
        <View style={[s.badge, { backgroundColor: look.ground }]}>
          <Txt size={10} weight={600} color={look.ink} style={s.words}>
            {badge}
          </Txt>
        </View>
      )}
    </View>
  );
}

function Ranks({ people, gid }: { people: ClubPeople; gid: number }) {
  const [women, men] = people.ranks;
  const ranks = [
    { title: '女神榜', users: women },
    { title: '男神榜', users: men },
  ];
  return (
    <View style={s.ranks}>
      <Carousel vertical loop everyMs={3000} style={s.fill}>
        {ranks.map(({ title, users }, pos) => (
          <Tap
            key={title}
            guard
            role="button"
            onPress={() => openSocialPage('/corner/rank', { pos, gid })}
            style={s.rank}
          >
            <View style={s.top}>
              {[0, 1, 2].map((place) => (
                <View key={place} style={s.face}>
                  <Img
                    src={users[place]?.portrait}
                    width={20}
                    height={20}
                    radius={10}
                    placeholder="images/corner_avatar_default.png"
                  />
                </View>
              ))}
            </View>
            <Txt size={12} weight={600} color={colors.accent}>
              {title}
            </Txt>
          </Tap>
        ))}
      </Carousel>
    </View>
  );
}

const s = sheet({
  strip: { height: 62, flexDirection: 'row', alignItems: 'center', paddingLeft: 10, backgroundColor: colors.card },
  fill: { flex: 1 },
  online: { height: 62, gap: 14, paddingHorizontal: 14, alignItems: 'center' },
  all: { height: 62, paddingHorizontal: 12, flexDirection: 'row', alignItems: 'center', gap: 5 },
  /** Portraits that scroll below the button fade out. */
  edge: { position: 'absolute', top: 0, bottom: 0, left: -24, width: 24, pointerEvents: 'none' },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.good },
  /** Not at the foot, where the avatar says who is live. */
  badge: {
    position: 'absolute',
    top: -8,
    alignSelf: 'center',
    height: 15,
    paddingHorizontal: 5,
    borderRadius: 7.5,
    borderWidth: 1,
    borderColor: colors.white,
    justifyContent: 'center',
  },
  words: { lineHeight: 13 },
  ranks: { width: 104, height: 34, borderRadius: 17, overflow: 'hidden', backgroundColor: colors.blush },
  rank: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 5 },
  top: { flexDirection: 'row', paddingLeft: 8 },
  face: { marginLeft: -8, borderWidth: 1, borderRadius: 12, borderColor: colors.white },
});
