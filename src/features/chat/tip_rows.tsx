import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { ImMessageTips } from './messages';

interface TipCapsuleProps {
  /** Runs of text. */
  children: ReactNode;
  onPress?: () => void;
}

/** A notice between the messages. */
export function TipCapsule({ children, onPress }: TipCapsuleProps) {
  const words = (
    <Txt size={12} color={colors.faint} style={s.words}>
      {children}
    </Txt>
  );
  return (
    <View style={s.row}>
      {onPress ? (
        <Tap guard sinks role="button" hitSlop={8} onPress={onPress} style={s.capsule}>
          {words}
        </Tap>
      ) : (
        <View style={s.capsule}>{words}</View>
      )}
    </View>
  );
}

export const TipsRow = ({ row }: { row: ImMessageTips }) => <TipCapsule>{row.content}</TipCapsule>;

const UNSUPPORTED = '当前版本暂不支持查看此消息，请升级最新版本';
export const UnsupportedRow = () => <TipCapsule>{UNSUPPORTED}</TipCapsule>;

const s = sheet({
  row: { alignItems: 'center', marginBottom: 16 },
  capsule: {
    maxWidth: 300,
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderRadius: 16,
    backgroundColor: colors.line,
  },
  words: { textAlign: 'center', lineHeight: 17 },
});
