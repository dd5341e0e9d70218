import { useRef } from 'react';
import { StatusBar, View } from 'react-native';
import { useBack } from '#/base/navigation';
import { h, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import type { WebPageHandle } from '#/base/views/web_page';
import { TopSheet } from '#/components/dialog/top_sheet';
import type { RoomController } from '#/features/room/room_controller';
import { RewardCenter } from './reward_center';

/** The host's tasks and rewards in a sheet that comes down over the room. */
export function showHostTaskSheet(room: RoomController) {
  room.hostTasks.understand();
  void TopSheet.show(<HostTaskTopSheet />);
}

function HostTaskTopSheet() {
  const page = useRef<WebPageHandle>(null);
  useBack((byTouch) => !byTouch && !!page.current?.back());
  return (
    // A tap on the page is the page's, and doesn't close the sheet.
    <View onStartShouldSetResponder={() => true} style={{ height: h(588) }}>
      <StatusBar barStyle="dark-content" />
      <RewardCenter page={page} />
      <View style={s.band}>
        <View style={s.handle} />
      </View>
    </View>
  );
}

const s = sheet({
  band: { height: 20, alignItems: 'center', justifyContent: 'center' },
  handle: { width: 55, height: 5, borderRadius: 2.5, backgroundColor: colors.off },
});
