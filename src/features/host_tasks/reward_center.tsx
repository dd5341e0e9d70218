import { type RefObject, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import type { WebPageHandle } from '#/base/views/web_page';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { BridgedPage } from '#/features/web/bridged_page';
import { ConfigUrlTool } from '#/model/config_url_tool';

/** The web page with all that a matchmaker can earn. */
export function RewardCenter({ page }: { page: RefObject<WebPageHandle | null> }) {
  const [url] = useState(() => ConfigUrlTool.serviceUrl(DorvZTConfigManager.instance.rewardCenterUrl));
  return (
    <View style={s.page}>
      <Img src="images/bg_webview.png" style={s.ground} />
      <BridgedPage url={url} page={page} canCloseWebView={false} />
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  ground: { position: 'absolute', left: 0, right: 0, top: 0, bottom: 0, backgroundColor: 'transparent' },
});
