import { type ReactNode, useState } from 'react';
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
        <Txt size={14} weight={600} color={plain ? colors.muted : colors.white}>
          {name}
        </Txt>
      </Gradient>
    </Tap>
  );
}

/** Buttons that open something, and what it answered. */
export function Answers({ cases }: { cases: Record<string, Record<string, () => unknown>> }) {
  const [answer, setAnswer] = useState<unknown>('还没有');
  return (
    <View style={s.answers}>
      {Object.entries(cases).map(([name, states]) => (
        <Case key={name} name={name}>
          <View style={s.row}>
            {Object.entries(states).map(([state, open]) => (
              <Button key={state} name={state} run={async () => setAnswer(await open())} plain />
            ))}
          </View>
        </Case>
      ))}
      <Txt size={14} color={colors.muted}>{`回答：${answer}`}</Txt>
    </View>
  );
}

const s = sheet({
  answers: { gap: 14 },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  case: { gap: 8 },
  button: { borderRadius: 20, overflow: 'hidden' },
  buttonFill: { height: 36, paddingHorizontal: 18, alignItems: 'center', justifyContent: 'center' },
});
