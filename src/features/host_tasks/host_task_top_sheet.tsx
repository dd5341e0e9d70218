import { useRef } from 'react';
import { StatusBar, View } from 'react-native';
import { useBack } from '#/base/navigation';
import { h, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import type { WebPageHandle } from '#/base/views/web_page';
import { TopSheet } from '#/components/dialog/top_sheet';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { RoomController } from '#/features/room/room_controller';
import { BridgedPage } from '#/features/web/bridged_page';
import { ConfigUrlTool } from '#/model/config_url_tool';

/** Lets the host's tasks and rewards down over his room. */
export function showHostTaskSheet(room: RoomController) {
  room.hostTasks.understand();
  void TopSheet.show(<HostTaskTopSheet url={ConfigUrlTool.serviceUrl(DorvZTConfigManager.instance.rewardCenterUrl)} />);
}

function HostTaskTopSheet({ url }: { url: string }) {
  const page = useRef<WebPageHandle>(null);
  useBack((byTouch) => !byTouch && !!page.current?.back());
  return (
    // A tap on the page is the page's, and doesn't close the sheet.
    <View onStartShouldSetResponder={() => true} style={{ height: h(588) }}>
      <StatusBar barStyle="dark-content" />
      <View style={s.page}>
        <Img src="images/bg_webview.png" style={s.ground} />
        <BridgedPage url={url} page={page} canCloseWebView={false} />
      </View>
      <View style={s.band}>
        <View style={s.handle} />
      </View>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  ground: { position: 'absolute', left: 0, right: 0, top: 0, bottom: 0, backgroundColor: 'transparent' },
  band: { height: 20, alignItems: 'center', justifyContent: 'center' },
  handle: { width: 55, height: 5, borderRadius: 2.5, backgroundColor: 'rgba(0, 0, 0, 0.2)' },
});
