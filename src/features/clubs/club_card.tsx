/*
 * Draws one club of a guild as a card with its picture, title, labels and description, and a badge
 * on those the user belongs to. A tap on the card hands the whole club to goBack, where its join
 * flag decides whether the screen changes. Members are taken back towards a room or a club chat,
 * for everyone else the tap leaves just a log line.
 */
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RoomAgent } from '#/features/room/room_agent';
import { backToRoomPage } from '#/features/room/room_pages';
import { type Group, JoinFlag } from '#/model/group';
import { maxLength } from '#/utils/common_util';
import { BarTagWidget } from './club_labels';

const LONGEST = 6;

/** A club among those of a guild. */
export function CornerItem({ group }: { group: Group }) {
  const { gname, owner, groupDesc, label } = group;
  const isOwn = group.joinFlag === JoinFlag.member;
  // The club's own name wins. Without one the owner's nick is shortened first and the suffix added
  // afterwards, so the suffix stays whole. With neither, the title is empty.
  const title = gname ? maxLength(gname, LONGEST) : owner?.nick ? `${maxLength(owner.nick, LONGEST)}的相亲吧` : '';
  return (
    <Tap guard role="button" onPress={() => goBack(group)} style={s.card}>
      <Img src={group.showPortrait} width={56} height={56} radius={28} placeholder="images/avatar_default.png" />
      <View style={s.about}>
        <View style={s.line}>
          <Txt size={16} weight={600} color={colors.ink} lines={1}>
            {title}
          </Txt>
          {isOwn && (
            <View style={s.own}>
              <Txt size={10} color={colors.white}>
                我的
              </Txt>
            </View>
          )}
        </View>
        {label.length > 0 && <BarTagWidget labelList={label} />}
        <Txt size={14} color={colors.faint} lines={1}>
          {groupDesc}
        </Txt>
      </View>
    </Tap>
  );
}

/** For members: back to the room or the club's chat from which the guild was opened. */
function goBack({ gid, joinFlag }: Group) {
  if (joinFlag === JoinFlag.member) {
    const room = RoomAgent.getLatestJoinRoom();
    // With no latest room, or one that is a club's, backToRoomPage gets the chat's route. With any
    // other room, pages are popped while the top one is a club's page or the guild's: from room,
    // club page, guild page, two pops leave the room on top. A current page without a name ends
    // the loop too.
    if (!room || room.kind.isClub) backToRoomPage(['/corner_screen']);
    else while (['/corner/index', '/guild_page'].includes(nav.current.name ?? '')) nav.pop();
    maidianApi.upload('blindgroup_show', 'click', { gid: String(gid ?? 0) });
  }
  Logger.info(`handle jump to corner screen page, group id: ${gid}, join flag: ${joinFlag}`);
}

const s = sheet({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 14 },
  about: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  own: { height: 16, paddingHorizontal: 6, borderRadius: 8, justifyContent: 'center', backgroundColor: colors.amber },
});
