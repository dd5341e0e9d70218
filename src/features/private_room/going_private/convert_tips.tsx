import { View } from 'react-native';
import { showSheet, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { RoomController } from '#/features/room/room_controller';

/** Offers a private room to a man who has been on the mic for long. */
export const offerPrivateRoom = (room: RoomController, linkCards: number, price: number) =>
  void showSheet(<ConvertTipsForMaleWidget room={room} cost={linkCards > 0 ? '前1分钟免费' : `${price}钻/分钟`} />);

function ConvertTipsForMaleWidget({ room, cost }: { room: RoomController; cost: string }) {
  const route = useRoute();
  const isNewer = DorvZTConfigManager.instance.isUseNewTurnPrivate;
  const accept = () => {
    if (isNewer) return void room.convertPrivateController.handleConvertPrivateBtnTap();
    route.close();
    void room.olderPrivateConversion.handleConvertPrivateBtnTap({ isPrompted: true });
  };
  return (
    <View style={[s.bar, { paddingBottom: w(20) + screen.bottom }]}>
      <Icon name="lock-simple-fill" size={26} color={colors.accent} />
      <Txt size={14} color={colors.ink} style={s.words}>
        {`聊的不错，是否${isNewer ? '去专属私密房间' : '转专属房间'}聊些悄悄话？(${cost})`}
      </Txt>
      <JhButton guard text="去专属房间" onPressed={accept} width={100} size="medium" />
    </View>
  );
}

const s = sheet({
  bar: {
    width: 375,
    paddingTop: 20,
    paddingHorizontal: 16,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    backgroundColor: colors.card,
  },
  words: { flex: 1 },
});
