import { Animated, View } from 'react-native';
import { useObs } from '#/base/observable';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { TabController } from './tab_controller';

const WIDTH = 96;

interface FormSwitchProps {
  tabs: TabController;
  names: readonly string[];
}

/** At the bottom of a page that opens rooms: the chosen form's name stands in the middle, the other's beside it. */
export function FormSwitch({ tabs, names }: FormSwitchProps) {
  const chosen = useObs(tabs.index);
  useObs(tabs.leap);
  return (
    <View style={[s.forms, { bottom: screen.bottom + w(10) }]}>
      <Animated.View style={[s.names, { transform: [{ translateX: tabs.along([0, -w(WIDTH)]) }] }]} role="tablist">
        {names.map((name, i) => (
          <Tap key={name} role="tab" aria-selected={i === chosen} onPress={() => tabs.animateTo(i)} style={s.name}>
            <Animated.View
              style={{
                opacity: tabs.along(i ? [0.5, 1] : [1, 0.5]),
                transform: [{ scale: tabs.along(i ? [0.8, 1] : [1, 0.8]) }],
              }}
            >
              <Txt size={20} weight={500} color={colors.white}>
                {name}
              </Txt>
            </Animated.View>
          </Tap>
        ))}
      </Animated.View>
      <Img src="images/open_room_type_indicator.png" width={12} height={6} style={s.clear} />
    </View>
  );
}

const s = sheet({
  forms: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
  names: { width: WIDTH, flexDirection: 'row' },
  name: { width: WIDTH, height: 40, alignItems: 'center', justifyContent: 'center' },
  clear: { backgroundColor: 'transparent' },
});
