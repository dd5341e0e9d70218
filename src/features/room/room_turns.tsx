import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { fetchImg, Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { opened, showQuestion } from '#/utils/dialog_util';
import { within } from '#/utils/within';

const PICTURE = 'images/convert_loading.gif';
/** Milliseconds for which the cover is shown, and for which it waits for its picture before. */
const STAYS = 1000;

/** Covers a room while it turns into another kind. Resolves when the cover has gone. */
export async function showRoomTurns(text: string) {
  await within(STAYS, fetchImg(PICTURE));
  const { close } = opened(() => showQuestion(<Turning text={text} />, { mustAnswer: true, dim: 0 }));
  await new Promise((done) => setTimeout(done, STAYS));
  close();
}

export const Turning = ({ text }: { text: string }) => (
  <View style={s.box}>
    <Img src={PICTURE} width={130} height={79} style={s.clear} />
    <Txt size={14} color={colors.white}>
      {text}
    </Txt>
  </View>
);

const s = sheet({
  box: {
    width: 140,
    height: 140,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    backgroundColor: colors.dusk,
  },
  clear: { backgroundColor: 'transparent' },
});
