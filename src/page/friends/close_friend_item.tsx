import { StyleSheet, View } from 'react-native';
import type { CloseFriend } from '#/api/friend_action';
import { countCharacters } from '#/base/characters';
import { sheet, w } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { doingOf } from '#/components/presence';
import { NobleTagWidget, SexAgeTagWidget, UserLevelTagWidget } from '#/components/tag/user_tags';
import { click } from '#/control/track/event';
import { trackMaillistDatingCloseFriendListClick } from '#/control/track/track_social';
import { UserAvatar } from '#/features/avatar/user_avatar';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { getKnownAge } from '#/utils/user_texts';
import type { CloseFriendRows } from './friend_rows';
import { talkTo } from './talk';

interface CloseFriendProps {
  user: CloseFriend;
  list: CloseFriendRows;
  onDelete: () => void;
}

const trackTalk = click('friend_myself_click', () => ({ position: 'news' }));

/** The card of a close friend. The user's partner can't be removed here. */
export function CloseFriendItem({ user, list, onDelete }: CloseFriendProps) {
  const couple = COUPLES[coupleLevel(user)];
  const isFollowed = user.isFollow === 1;
  const act = () => {
    if (!isFollowed) return void list.following.run(user);
    list.closeMenu();
    talkTo(user);
    trackTalk();
    trackMaillistDatingCloseFriendListClick();
  };
  return (
    <View style={s.cell}>
      <Gradient colors={gradients.dawn} direction="down" style={s.card}>
        <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
          {user.nick}
        </Txt>
        <Tags user={user} />
        <Txt size={10} color={colors.faint} lines={1}>
          {doingOf(user)?.friend || user.lastLoginTimeTag}
        </Txt>
        <JhButton
          guard
          text={isFollowed ? '对话' : '关注'}
          kind={isFollowed ? 'quiet' : 'soft'}
          size="small"
          act={list.following}
          to={user.id}
          onPressed={act}
          style={s.button}
        />
      </Gradient>
      <View style={s.avatar}>
        <UserAvatar
          user={user}
          size={48}
          fromPage="closeFriendPage"
          showOnliveText={false}
          showFaceVerifiedTag={false}
        />
      </View>
      {!!list.menuOf && <Tap tabIndex={-1} onPress={() => list.closeMenu()} style={StyleSheet.absoluteFill} />}
      {couple ? (
        <View style={s.couple}>
          <Txt size={10} weight={600} color={colors.white}>
            {couple}
          </Txt>
        </View>
      ) : (
        <Tap
          role="button"
          aria-label="更多"
          aria-expanded={list.menuOf === user.id}
          onPress={() => list.toggleMenu(user.id)}
          style={s.menu}
        >
          <Icon name="dots-three-bold" size={20} color={colors.faint} />
        </Tap>
      )}
      {user.newMark === 1 && <Img src="images/contact_new_add_person.png" width={16} height={16} style={s.mark} />}
      {!couple && list.menuOf === user.id && (
        <Tap guard role="button" onPress={onDelete} style={s.delete}>
          <Txt size={16} color={colors.white}>
            删除
          </Txt>
        </Tap>
      )}
    </View>
  );
}

/** By the level of the user and this friend as a couple, 0 for none. */
const COUPLES = ['', '情侣', '白金情侣'];

function coupleLevel({ lover }: UserInfo): number {
  if (!lover || !isMe(lover.uid)) return 0;
  return lover.level === 1 || lover.level === undefined ? 1 : 2;
}

/** As many as fit on the card. The name of the friend's partner is left out first. */
function Tags({ user }: { user: UserInfo }) {
  const age = getKnownAge(user);
  const [level, noble] = [user.levelInfo?.level ?? 0, user.nobleInfo?.noble ?? 0];
  const nick = user.lover?.nick ?? '';
  // Widths of the tags, in design units.
  const taken = (age ? 50 : 0) + (noble > 0 ? 70 : 0) + (level > 0 ? 50 : 0);
  const width = countCharacters(nick) < 3 ? 36 : 60;
  return (
    <View style={s.tags}>
      {!!age && <SexAgeTagWidget age={age} gender={user.gender} height={16} />}
      {noble > 0 && <NobleTagWidget noble={user.nobleInfo} />}
      {level > 0 && <UserLevelTagWidget level={level} height={16} />}
      {!!nick && taken + width < CARD && (
        <View style={[s.lover, { width: w(width) }]}>
          <Txt size={12} color={colors.white} lines={1}>
            {nick}
          </Txt>
        </View>
      )}
    </View>
  );
}

/** Width of the card. */
const CARD = 173;

const s = sheet({
  cell: { height: 180 },
  card: {
    marginTop: 16,
    height: 164,
    paddingTop: 39,
    borderRadius: 16,
    alignItems: 'center',
    gap: 5,
    boxShadow: shadows.card,
  },
  avatar: { position: 'absolute', top: 0, alignSelf: 'center' },
  nick: { maxWidth: 130 },
  tags: { height: 18, flexDirection: 'row', alignItems: 'center' },
  lover: {
    height: 16,
    marginLeft: 4,
    paddingHorizontal: 5,
    borderRadius: 8,
    alignItems: 'center',
    backgroundColor: colors.accentSoft,
  },
  button: { position: 'absolute', left: 18, right: 18, bottom: 12 },
  couple: {
    position: 'absolute',
    left: 0,
    top: 16,
    height: 18,
    paddingHorizontal: 7,
    borderTopLeftRadius: 12,
    borderBottomRightRadius: 12,
    justifyContent: 'center',
    backgroundColor: colors.accentSoft,
  },
  menu: {
    position: 'absolute',
    right: 0,
    top: 14,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
  mark: { position: 'absolute', left: 10, top: 38, backgroundColor: 'transparent' },
  delete: {
    position: 'absolute',
    right: 8,
    top: 52,
    width: 64,
    height: 40,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.dusk,
  },
});
