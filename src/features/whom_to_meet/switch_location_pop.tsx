import { View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { Card } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { showQuestion } from '#/utils/dialog_util';

/** Asks whether to look for people where the user is now. Undefined if the dialog is closed without an answer. */
export const showSwitchLocationPop = (located: string, current: string) =>
  showQuestion<boolean>(<SwitchLocationPop located={located} current={current} />);

function SwitchLocationPop({ located, current }: { located: string; current: string }) {
  const route = useRoute();
  return (
    <Card>
      <View style={s.content}>
        <Txt size={18} weight={600} color={colors.ink} lines={1}>
          定位显示您在{located}
        </Txt>
        <JhButton text={`切换到${located}`} guard onPressed={() => route.close(true)} width={260} style={s.first} />
        <Tap sinks guard role="button" onPress={() => route.close(false)} style={s.outlined}>
          <Txt size={16} color={colors.accent}>
            继续浏览{current}
          </Txt>
        </Tap>
      </View>
      <Tap guard accessibilityLabel="关闭" onPress={() => route.close()} style={s.close}>
        <CloseMark />
      </Tap>
    </Card>
  );
}

const s = sheet({
  content: { alignItems: 'center', gap: 12, paddingHorizontal: 30, paddingTop: 34, paddingBottom: 26 },
  first: { marginTop: 10 },
  outlined: {
    width: 230,
    height: 44,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: colors.accent,
    alignItems: 'center',
    justifyContent: 'center',
  },
  close: { position: 'absolute', right: 2, top: 2, padding: 8 },
});
