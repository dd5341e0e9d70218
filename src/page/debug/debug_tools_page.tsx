import { View } from 'react-native';
import { nav } from '#/base/navigation';
import { useObs } from '#/base/observable';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Toggle } from '#/base/views/toggle';
import { CommonHeaderWidget } from '#/components/common_header';
import { LinkRow, SettingCard } from '#/components/setting_rows';
import { DebugToolsManager } from './debug_tools_manager';

/** For those who build the app: nothing leads here but the page's name. */
export default function DebugToolsPage() {
  const { codeScannerInRoom } = DebugToolsManager;
  const isOn = useObs(codeScannerInRoom);
  const scan = () => void nav.push('/code_scanner');
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="调试工具箱" />
      <SettingCard>
        <LinkRow title="扫描二维码" icon="images/settings_ic_beauty.png" onPress={scan} />
        <LinkRow
          title="直播间扫码开关"
          icon="images/privacy.png"
          value={
            <Toggle
              aria-label="直播间显示扫码入口"
              value={isOn}
              onValueChange={(value) => {
                codeScannerInRoom.value = value;
              }}
            />
          }
          onPress={scan}
          isLast
        />
      </SettingCard>
    </View>
  );
}

const s = sheet({ page: { flex: 1, gap: 12, backgroundColor: colors.ground } });
