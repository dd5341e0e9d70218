import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

/** A state of a view under its name. */
export function Case({ name, children }: { name: string; children: ReactNode }) {
  return (
    <View style={s.case}>
      <Txt size={12} color={colors.faint}>
        {name}
      </Txt>
      {children}
    </View>
  );
}

export function Button({ name, run, plain }: { name: string; run: () => void; plain?: boolean }) {
  return (
    <Tap sinks guard="own" onPress={run} style={s.button}>
      <Gradient
        colors={plain ? [colors.ground, colors.ground] : [colors.accentSoft, colors.accent]}
        style={s.buttonFill}
      >
        <Txt size={14} weight={600} color={plain ? colors.soft : '#ffffff'}>
          {name}
        </Txt>
      </Gradient>
    </Tap>
  );
}

const s = sheet({
  case: { gap: 8 },
  button: { borderRadius: 18, overflow: 'hidden' },
  buttonFill: { height: 36, paddingHorizontal: 18, alignItems: 'center', justifyContent: 'center' },
});
