import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { opened, showQuestion } from '#/utils/dialog_util';

const STAYS = 1000;

/** Covers the moment in which a room gets its other ground. */
export function showBirthdayBegins() {
  const { close } = opened(() => showQuestion(<ConvertToBirthdayLoadingWidget />, { mustAnswer: true, dim: 0 }));
  setTimeout(close, STAYS);
}

const ConvertToBirthdayLoadingWidget = () => (
  <View style={s.box}>
    <Img src="images/convert_loading.gif" width={130} height={79} style={s.clear} />
    <Txt size={14} color="#ffffff">
      正在转生日房...
    </Txt>
  </View>
);

const s = sheet({
  box: {
    width: 140,
    height: 140,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    backgroundColor: 'rgba(0, 0, 0, 0.8)',
  },
  clear: { backgroundColor: 'transparent' },
});
