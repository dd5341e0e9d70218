/*
 * Draws a pill while the person is seen live, and enters their room on a tap. The type of the room
 * decides both the look and the words. Drawing and entering read the same liveinfo on the page's
 * user, which is loaded again when entering didn't succeed.
 */
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { lookOf } from '#/components/kind_looks';
import { isSeenLive } from '#/components/presence';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { RoomInfo } from '#/model/room';
import { kindOf } from '#/model/room_kind';
import type { UserDataPageState } from './user_data_state';

/** Tells that the person is live, and leads into their room. */
export function LiveButton({ page }: { page: UserDataPageState }) {
  const { userInfo } = page;
  // A person who is live still gets no button while isProfitHidden() holds.
  if (!isSeenLive(userInfo) || isProfitHidden()) return null;
  const roomType = userInfo.liveinfo?.roomType ?? '';
  // A kind without a look of its own for being live borrows that of SEVENROOM. If that is missing
  // too, the pill is drawn with no colours and no animation, but keeps its words.
  const { doing, onlive = lookOf('SEVENROOM').onlive } = lookOf(roomType);
  return (
    <Tap sinks guard role="button" onPress={() => void enter(page)}>
      <Gradient colors={onlive?.colors ?? []} style={s.pill}>
        <Svga src={onlive?.svga ?? ''} style={s.icon} />
        <Txt size={14} weight={600} color={colors.white}>
          {doing?.page ?? '交友中'}
        </Txt>
        <View style={s.end}>
          <Txt size={14} color={colors.white}>
            {kindOf(roomType).isPrivate ? '去相亲' : '去围观'}
          </Txt>
          <Icon name="caret-right-bold" size={11} color={colors.white} />
        </View>
      </Gradient>
    </Tap>
  );
}

/**
 * Reads liveinfo anew at the tap, so what has been loaded since the last drawing counts. If it is
 * gone, the room is made without ids and jumpToRoom has to cope with that.
 */
async function enter(page: UserDataPageState) {
  const { roomId, liveId, roomType } = page.userInfo.liveinfo ?? {};
  const room = new RoomInfo({ roomId, liveId, roomType });
  // A falsy result suggests that the button is out of date, hence the new look at the live state.
  // The click is reported either way, but only after jumpToRoom has finished.
  if (!(await jumpToRoom(room, 'user_data', { actionToken: page.actionToken }))) void page.loadLiveState();
  maidianApi.upload('homepage_click_live_status', 'click');
}

const s = sheet({
  pill: {
    height: 40,
    borderRadius: 20,
    paddingLeft: 10,
    paddingRight: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
  },
  icon: { width: 24, height: 24 },
  end: { flexDirection: 'row', alignItems: 'center', gap: 3, marginLeft: 14 },
});
