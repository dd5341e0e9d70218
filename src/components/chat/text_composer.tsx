import { useState } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { JhButton } from '#/components/jh_button';
import { ChatFeaturesAt, type ChatViewProps, isFilled } from './feature_views';

/** Where the user writes, with what else he can send below it. */
export function TextComposer({ chat }: ChatViewProps) {
  const { composer } = chat;
  useRedraw(composer);
  const keyboard = useKeyboardHeight();
  const { text, panel, inputType, isFocused } = composer;
  const isVoice = inputType === 'voice' && isFilled('voice');
  const foot = panel === 'hidden' ? Math.max(keyboard, screen.bottom, w(6)) : screen.bottom;
  return (
    <View style={[s.bar, { paddingBottom: foot }]}>
      <ChatFeaturesAt place="aboveInput" chat={chat} />
      {panel !== 'gift' && (
        <View style={s.input}>
          {isFilled('voice') && (
            <Key
              name={isVoice ? 'keyboard-bold' : 'microphone-fill'}
              label={isVoice ? '键盘' : '语音'}
              onPress={() => void composer.switchInput()}
            />
          )}
          {isVoice ? (
            <View style={s.voice}>
              <ChatFeaturesAt place="voice" chat={chat} />
            </View>
          ) : (
            <Field chat={chat} />
          )}
          {isFilled('emoji') && (
            <Key
              name={panel === 'emoji' ? 'keyboard-bold' : 'smiley-bold'}
              label="表情"
              onPress={() => composer.toggle('emoji')}
            />
          )}
          {!isVoice && (isFocused || !!text) && (
            <JhButton
              text="发送"
              onPressed={composer.submit}
              color={colors.accent}
              width={62}
              height={36}
              size={15}
              style={s.send}
            />
          )}
        </View>
      )}
      {panel !== 'gift' && isFilled('action') && (
        <View style={s.actions}>
          <ChatFeaturesAt place="action" chat={chat} />
        </View>
      )}
      {panel === 'emoji' && <ChatFeaturesAt place="emoji" chat={chat} />}
      {panel === 'gift' && <ChatFeaturesAt place="gift" chat={chat} />}
    </View>
  );
}

/** Grows with its lines. */
function Field({ chat: { composer } }: ChatViewProps) {
  const [height, setHeight] = useState(LINE);
  return (
    <View style={s.field}>
      <Input
        ref={composer.input}
        value={composer.text}
        onChangeText={composer.setText}
        size={16}
        multiline
        submitBehavior="submit"
        placeholder="请输入消息..."
        aria-label="消息"
        returnKeyType="send"
        onSubmitEditing={composer.submit}
        onFocus={composer.focused}
        onBlur={composer.blurred}
        onContentSizeChange={({ nativeEvent }) => setHeight(nativeEvent.contentSize.height)}
        style={{ height: composer.text ? Math.min(Math.max(height, LINE), MOST_LINES * LINE) : LINE, lineHeight: LINE }}
      />
    </View>
  );
}

const LINE = w(22);
const MOST_LINES = 5;

const Key = ({ name, label, onPress }: { name: IconName; label: string; onPress: () => void }) => (
  <Tap role="button" aria-label={label} onPress={onPress} style={s.key}>
    <Icon name={name} size={26} color={colors.soft} />
  </Tap>
);

const s = sheet({
  bar: { backgroundColor: colors.paper, boxShadow: '0 -2px 12px rgba(120, 60, 120, 0.05)' },
  input: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 6,
    paddingHorizontal: 12,
    paddingTop: 8,
    paddingBottom: 4,
  },
  field: {
    flex: 1,
    paddingHorizontal: 14,
    paddingVertical: 9,
    borderRadius: 20,
    backgroundColor: colors.ground,
  },
  send: { marginVertical: 2 },
  voice: { flex: 1, height: 40 },
  key: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  actions: { flexDirection: 'row', justifyContent: 'space-around', height: 44, alignItems: 'center' },
});
