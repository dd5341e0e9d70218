import { useRef, useState } from 'react';
import { View } from 'react-native';
import { useEvent } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { WebPageHandle } from '#/base/views/web_page';
import { goLive } from '#/components/dialog/invite_become_host';
import { DraggableFloat } from '#/components/draggable_float';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ActivityBtnSwiper, PendantsAt } from '#/features/pendants/activity_btn_swiper';
import { BridgedPage } from '#/features/web/bridged_page';
import { ConfigUrlTool } from '#/model/config_url_tool';

/** A matchmaker's tab of the home page: what she can earn, and the way to it. */
export default function RewardCenterPage() {
  const [url] = useState(() => ConfigUrlTool.serviceUrl(DorvZTConfigManager.instance.rewardCenterUrl));
  const page = useRef<WebPageHandle>(null);
  useEvent('reward-back-to-top', () => page.current?.reload());
  return (
    <View style={s.whole}>
      <View style={[s.head, { paddingTop: screen.top }]}>
        <Txt size={24} weight={600} color={colors.ink}>
          奖励中心
        </Txt>
        <Tap sinks guard role="button" onPress={goLive} style={s.live}>
          <Txt size={12} color={colors.ink}>
            开启直播
          </Txt>
          <Img src="images/open_live_room.png" width={34} height={34} style={s.clear} />
        </Tap>
      </View>
      <View style={s.page}>
        <Img src="images/bg_webview.png" style={s.ground} />
        <BridgedPage url={url} page={page} canCloseWebView={false} />
      </View>
      <DraggableFloat horizontalInset={5} initialTop={462} bottomInset={130} size={{ width: 60, height: 60 }}>
        <ActivityBtnSwiper pos={PendantsAt.rewards} />
      </DraggableFloat>
    </View>
  );
}

const s = {
  ...sheet({
    whole: { flex: 1, backgroundColor: colors.card },
    live: { flexDirection: 'row', alignItems: 'center', gap: 4 },
    clear: { backgroundColor: 'transparent' },
    page: { flex: 1, backgroundColor: colors.card },
    ground: { position: 'absolute', left: 0, right: 0, top: 0, bottom: 0, backgroundColor: 'transparent' },
  }),
  head: {
    height: screen.top + w(52),
    paddingLeft: w(14),
    paddingRight: w(19),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  } as const,
};
