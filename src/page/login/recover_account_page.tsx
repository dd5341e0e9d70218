import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { useBack } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { SoftLight } from '#/components/soft_light';
import { NEW, RECOVER, type RecoverAccountArgs, RecoverAccountState, toLogin } from './recover_account_state';

/** Offers the owner of an account that was closed lately to recover it or to open a new one. */
export default function RecoverAccountPage(args: RecoverAccountArgs) {
  const state = useModel(() => new RecoverAccountState(args));
  useRedraw(state.change);
  useBack(() => {
    toLogin();
    return true;
  });
  return (
    <View style={s.page}>
      <SoftLight />
      <CommonHeaderWidget title="账号注册" onBack={toLogin} />
      <Img src="images/account_found.png" width={180} style={s.picture} />
      <Txt size={18} weight={500} color={colors.ink} style={s.question}>
        该手机号在最近30天内绑定过其他账号，您是否选择恢复该账号？
      </Txt>
      <Txt size={12} color={colors.faint} style={s.warning}>
        选择开通新账号，旧账号的全部消息将被清空并不可恢复。
      </Txt>
      <View style={s.gap} />
      <JhButton
        text="恢复旧账号"
        width={260}
        act={state.choice === RECOVER ? state.change : undefined}
        onPressed={() => state.recover()}
      />
      <JhButton
        text="开通新账号"
        kind="quiet"
        width={260}
        act={state.choice === NEW ? state.change : undefined}
        onPressed={() => state.createNew()}
        style={s.other}
      />
    </View>
  );
}

const s = sheet({
  page: { flex: 1, alignItems: 'center', backgroundColor: colors.card },
  picture: { marginTop: 48 },
  question: { marginTop: 28, marginHorizontal: 30, lineHeight: 26, textAlign: 'center' },
  warning: { marginTop: 15, marginHorizontal: 30, lineHeight: 20, textAlign: 'center' },
  gap: { flexGrow: 1, maxHeight: 65 },
  other: { marginTop: 16 },
});
