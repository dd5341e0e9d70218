import type { ReactNode } from 'react';
import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import type { Act } from '#/control/act';

export interface Acting {
  /** What a tap on the button sets going. */
  // biome-ignore lint/suspicious/noExplicitAny: a button doesn't care what its act needs and brings
  act?: Act<any[], any>;
  /** To whom, where the act tells them apart. */
  to?: unknown;
}

interface ActWordsProps extends Acting {
  /** Of the wheel: that of the words. */
  color?: string;
  /** How several parts lie. */
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * What stands on a button. Once the answer takes longer than a moment, a wheel turns in its place:
 *
 *   <Tap onPress={() => claim.run(task)} style={s.button}>
 *     <ActWords act={claim} to={task.id}><Txt color="#ffffff">领取</Txt></ActWords>
 *   </Tap>
 */
export function ActWords({ act, to, color = colors.white, style, children }: ActWordsProps) {
  useRedraw(act);
  const isSlow = !!act?.isSlow(to);
  return (
    <View aria-busy={isSlow} style={s.words}>
      <View style={[s.words, style, isSlow && s.hidden]}>{children}</View>
      {isSlow && (
        <View style={[StyleSheet.absoluteFill, s.words]}>
          <ActivityIndicator color={color} size={w(20)} />
        </View>
      )}
    </View>
  );
}

const s = sheet({
  words: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  hidden: { opacity: 0 },
});
