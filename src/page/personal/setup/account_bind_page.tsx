import { useEffect } from 'react';
import { View } from 'react-native';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { useController } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { SettingCard } from '#/components/setting_rows';
import { NotBindWechatController, withPhone } from '#/features/login/not_bind_wechat_controller';

/** The phone number that is bound to the account. */
export default function AccountBindPage() {
  const gate = useController(NotBindWechatController);
  useEffect(() => void (gate && refresh(gate)), [gate]);
  /** Opens the page to bind a number. There is nothing to open once one is bound. */
  const bind = () => withPhone('renzheng', () => gate?.bindInfoLoaded || toastNoAnswer());
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="账户绑定" />
      <SettingCard>
        <Tap guard role="button" onPress={bind} style={s.row}>
          <Img src="images/authentication_bind_phone.png" width={16} height={16} style={s.clear} />
          <Txt size={16} color={colors.ink} style={s.title}>
            手机绑定
          </Txt>
          {gate?.phone ? (
            <>
              <Img src="images/authentication_phone_lock.png" width={12} height={12} style={s.clear} />
              <Txt size={14} color={colors.faint}>
                {gate.phone}
              </Txt>
            </>
          ) : !gate?.bindInfoLoaded ? (
            <Txt color={colors.faint}>…</Txt>
          ) : (
            <>
              <View style={s.dot} />
              <Txt size={14} color={colors.accent}>
                未绑定
              </Txt>
              <Img src="images/authentication_right_arrow.png" width={16} height={16} style={s.clear} />
            </>
          )}
        </Tap>
      </SettingCard>
    </View>
  );
}

/** A number may have been bound on another phone. */
async function refresh(gate: NotBindWechatController) {
  const answer = await gate.load();
  if (!answer) toastNoAnswer();
  else if (answer.errorCode !== 0) toastFailure(answer);
}

const s = sheet({
  page: { flex: 1, gap: 12, backgroundColor: colors.ground },
  row: { height: 55, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 5 },
  title: { flex: 1, marginLeft: 6 },
  clear: { backgroundColor: 'transparent' },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.accent },
});
