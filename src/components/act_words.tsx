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
  /** Which of the act's targets this button stands for. */
  to?: unknown;
}

interface ActWordsProps extends Acting {
  /** Of the spinner. */
  color?: string;
  /** How several parts lie. */
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * The content of a button. A spinner takes its place while the answer takes longer than a moment:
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
