import { useState } from 'react';
import { View } from 'react-native';
import { nav, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { isShowFillInfoTipInVisitorPage, saveShowFillInfoTipInVisitorPage } from '#/utils/prefs/new_user';

/** No tip from this completeness of the profile on, in percent. */
const COMPLETE = 80;

/** Asks users with a sparse profile to complete it. Closing the tip closes the page, and hides it for the day. */
export function VisitorPageFillInfoTip() {
  const route = useRoute();
  const [isDue] = useState(isShowFillInfoTipInVisitorPage);
  const { fillInfoModel } = DorvZTConfigManager.instance;
  if (!isDue || !fillInfoModel?.isOnOff || Dadavav.instance.getDegreeOfCompletion() >= COMPLETE) return null;
  const close = () => {
    if (route.close()) saveShowFillInfoTipInVisitorPage();
  };
  return (
    <View style={s.bar}>
      <Txt size={12} lines={2} color={colors.ink} style={s.words}>
        有90%对你感兴趣的用户，因为你资料过少而离开
      </Txt>
      <Tap sinks guard role="button" onPress={() => void nav.replace(route, '/personal/edit')} style={s.button}>
        <Txt size={14} weight={600} color={colors.accent}>
          去完善
        </Txt>
      </Tap>
      <View style={s.corner}>
        <Tap guard role="button" aria-label="今天不再提示" hitSlop={6} onPress={close}>
          <Img src={fillInfoModel.fillInfoClose} width={20} height={20} fit="contain" style={s.clear} />
        </Tap>
      </View>
    </View>
  );
}

const s = sheet({
  bar: {
    width: 375,
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 12,
    paddingRight: 26,
    backgroundColor: colors.blush,
  },
  words: { flex: 1 },
  button: {
    width: 66,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  corner: { position: 'absolute', top: 0, right: 0 },
  clear: { backgroundColor: 'transparent' },
});
