import { useEffect } from 'react';
import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { RowsView } from '#/components/rows_view';
import { trackExclusiveMembersShow } from '#/control/track/track_vip';
import type { RoomInfo } from '#/model/room';
import { type PartyRoom, PartyRooms } from './party_rooms';

const TITLES: Record<PartyRoom['role'], string> = { owner: '我是房主', host: '我是主持' };

/** The party rooms that the user owns or hosts. */
export default function PartyRoomList() {
  const page = useRoute();
  const list = useModel(() => new PartyRooms(page));
  useRedraw(list.opening);
  useEffect(() => trackExclusiveMembersShow(), []);
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="派对房间" />
      <RowsView
        list={list}
        row={({ room, role }, at) => (
          <View>
            {role !== list.rows[at - 1]?.role && (
              <Txt size={16} weight={600} color={colors.ink} style={s.title}>
                {TITLES[role]}
              </Txt>
            )}
            <Room room={room} isBusy={list.opening.isUnderWay} onEnter={() => list.enter(room)} />
          </View>
        )}
        nobody="暂无主持权限"
        picture="images/sayhi_new_empty.png"
      />
    </View>
  );
}

const Room = ({ room, isBusy, onEnter }: { room: RoomInfo; isBusy: boolean; onEnter: () => unknown }) => (
  <View style={s.room}>
    <Img src={room.showRoomPic} width={56} height={56} radius={12} placeholder="images/avatar_default.png" />
    <View style={s.about}>
      <Txt size={16} weight={500} color={colors.ink} lines={1}>
        {room.roomName || `${room.creator?.nick ?? ''}的直接间`}
      </Txt>
      <Txt size={12} color={colors.faint} lines={1}>
        ID: {room.creator?.id}
      </Txt>
    </View>
    <Tap sinks guard role="button" aria-busy={isBusy} disabled={isBusy} hitSlop={6} onPress={onEnter} style={s.enter}>
      <Txt size={14} weight={500} color={colors.accent}>
        进入房间
      </Txt>
    </Tap>
  </View>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  title: { paddingHorizontal: 16, paddingTop: 14, paddingBottom: 8 },
  room: {
    height: 80,
    marginHorizontal: 12,
    marginBottom: 8,
    paddingHorizontal: 12,
    gap: 12,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.card,
  },
  about: { flex: 1, gap: 5 },
  enter: {
    height: 32,
    paddingHorizontal: 14,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: colors.accentSoft,
    justifyContent: 'center',
  },
});
