import { View } from 'react-native';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { CommonHeaderWidget } from '#/components/common_header';
import { LinkRow, SettingCard } from '#/components/setting_rows';
import { withPhone } from '#/features/login/not_bind_wechat_controller';

/** The way to closing the account, which needs a phone number. */
export default function SafeAreaPage() {
  const open = () => withPhone('logout', () => void nav.push('/safeAreaDetailPage'));
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="安全中心" />
      <SettingCard>
        <LinkRow title="注销账号" icon="images/safeAreaDetail.png" onPress={open} isLast />
      </SettingCard>
    </View>
  );
}

const s = sheet({ page: { flex: 1, gap: 12, backgroundColor: colors.ground } });
