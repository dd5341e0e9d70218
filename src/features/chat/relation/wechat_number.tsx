import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { intimacyAction } from '#/api/intimacy_action';
import { toastFailure } from '#/api/request';
import { useModel } from '#/base/controller';
import { type Route, showDialog } from '#/base/navigation';
import { text } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Txt } from '#/base/views/txt';
import { Card } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { trackWechatExchangePopAgree, trackWechatExchangePopShow } from '#/control/track/track_social';
import type { UserInfo } from '#/model/user';
import { checkWechatNumber } from '#/utils/common_util';
import { showToastWidget } from '#/utils/toast/toast_util';

const LONGEST = 20;
const BAD_NUMBER = '请输入正确的微信号码';

/** Asks for the user's WeChat number, to exchange it with `target`'s. `enter`: what was tapped. */
export function showWechatNumber(target: UserInfo, enter: string) {
  trackWechatExchangePopShow(enter);
  void showDialog((route) => <ApplicationWechatInputWidget {...{ target, enter, route }} />);
}

interface WechatNumberProps {
  target: UserInfo;
  enter: string;
  route: Route;
}

function ApplicationWechatInputWidget({ target, enter, route }: WechatNumberProps) {
  const [number, setNumber] = useState('');
  const keyboard = useKeyboardHeight();
  const isShown = useRef(true);
  const save = useModel(() => new Act((typed: string) => saveNumber(target, typed)));
  useEffect(() => {
    void ownNumber().then((known) => isShown.current && known && setNumber((typed) => typed || known));
    return () => {
      isShown.current = false;
    };
  }, []);
  const confirm = async () => {
    if (number.trim()) {
      await save.run(number);
      route.close();
    } else showToastWidget(BAD_NUMBER);
    trackWechatExchangePopAgree(enter);
  };
  return (
    <View style={{ marginBottom: keyboard }}>
      <Card width={320}>
        <View style={s.card}>
          <Txt size={18} weight={600} color={colors.ink}>
            填写微信号，即可进行交换
          </Txt>
          <View style={s.field}>
            <Input
              autoFocus
              size={16}
              value={number}
              onChangeText={setNumber}
              limit={(typed) => typed.replace(/[^-\w]/g, '').slice(0, LONGEST)}
              placeholder="请输入微信号"
              aria-label="微信号"
              keyboardType="email-address"
              autoCapitalize="none"
              autoCorrect={false}
            />
          </View>
          <JhButton text="确认" act={save} onPressed={confirm} width={260} />
        </View>
      </Card>
    </View>
  );
}

/** The number that the server has stored for the user. */
async function ownNumber(): Promise<string | undefined> {
  const answer = await intimacyAction.doGetWechatNumber();
  return answer?.read(({ wechat }) => text('').read(wechat ?? ''));
}

async function saveNumber(target: UserInfo, number: string) {
  if (!checkWechatNumber(number, DorvZTConfigManager.instance.intimacyWechatRegExpFlag))
    return showToastWidget(BAD_NUMBER);
  const answer = await intimacyAction.doSaveWechatNumber(target, number);
  if (!answer || answer.isUnknown) showToastWidget('服务异常，请稍后重试');
  else if (answer.errorCode !== 0) toastFailure(answer);
}

const s = sheet({
  card: { padding: 24, paddingTop: 28, alignItems: 'center', gap: 20 },
  field: {
    alignSelf: 'stretch',
    height: 48,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 12,
    backgroundColor: colors.ground,
  },
});
