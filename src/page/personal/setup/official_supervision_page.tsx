import { ScrollView, View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { PageFoot } from '#/components/page_foot';
import { SoftLight } from '#/components/soft_light';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { WechatUtil } from '#/features/chat/relation/wechat_util';

/** Shows matchmakers how to add the official supervisor in WeChat. */
export default function OfficialSupervisionPage() {
  return (
    <View style={s.page}>
      <SoftLight />
      <CommonHeaderWidget title="官方督导" />
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={s.guide}>
        <Img src={DorvZTConfigManager.instance.officialSupervisionPic} width={375} style={s.clear} />
      </ScrollView>
      <PageFoot ground={colors.ground}>
        <JhButton icon="wechat-logo-fill" text="添加官方督导" width={260} onPressed={add} />
      </PageFoot>
    </View>
  );
}

const add = () => void WechatUtil.handleJumpToMiniProgram('host_center');

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  guide: { paddingBottom: 24 },
  clear: { backgroundColor: 'transparent' },
});
