import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import { isMe } from '#/model/dadavav';
import type { ImMessageBase, ImMessageTips } from './messages';

interface TipCapsuleProps {
  /** Runs of text. */
  children: ReactNode;
  onPress?: () => void;
  /** The message whose text it shows: the sender's name stands before it. */
  of?: ImMessageBase;
}

/** A notice between the messages. */
export function TipCapsule({ children, onPress, of }: TipCapsuleProps) {
  const words = (
    <Txt size={12} color={colors.faint} style={s.words}>
      {of && authorOf(of)}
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

/** Notices of other users begin with the sender's name, since anybody could send one in the app's words. */
export function authorOf({ sender, rcMsg }: ImMessageBase): string {
  const from = Number(rcMsg?.senderUserId);
  return !from || isMe(from) || settings.serverAccounts.includes(from) ? '' : `${sender.nick}：`;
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
