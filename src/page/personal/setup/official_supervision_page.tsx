import { ScrollView, View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { CommonHeaderWidget } from '#/components/common_header';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { WechatUtil } from '#/features/wechat/wechat_util';

/** How a matchmaker finds her supervisor in WeChat. */
export default function OfficialSupervisionPage() {
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="官方督导" />
      <Gradient colors={gradients.dawn} direction="down" style={s.page}>
        <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={s.guide}>
          <Img src={DorvZTConfigManager.instance.officialSupervisionPic} width={375} />
        </ScrollView>
        <Tap
          role="button"
          aria-label="添加官方督导"
          onPress={() => void WechatUtil.handleJumpToMiniProgram('host_center')}
          style={s.add}
        >
          <Img src="images/supervise_btn.png" width={375} height={83.5} style={s.clear} />
        </Tap>
      </Gradient>
    </View>
  );
}

const s = {
  ...sheet({ page: { flex: 1 }, clear: { backgroundColor: 'transparent' } }),
  guide: { paddingBottom: screen.bottom + w(84) } as const,
  add: { position: 'absolute', left: 0, bottom: screen.bottom } as const,
};
