import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { GrowingInput } from '#/base/views/growing_input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { ImEmojiWrap } from '#/components/emoji/im_emoji_wrap';
import { JhButton } from '#/components/jh_button';
import { ComposerKey } from './composer_key';
import { ChatFeaturesAt, type ChatViewProps, isFilled } from './feature_views';
import { ChatRelation } from './relation/chat_relation';
import { ChatVoices } from './voice/chat_voices';
import { RecorderBar } from './voice/recorder_bar';

/** The text field or the recorder, with buttons for everything else that can be sent. */
export function TextComposer({ chat }: ChatViewProps) {
  const { composer } = chat;
  useRedraw(composer);
  const voices = chat.part(ChatVoices);
  useRedraw(chat.part(ChatRelation)); // it decides who may send voice messages
  const keyboard = useKeyboardHeight();
  const { isBusy, panel, text } = composer;
  const foot = panel === 'hidden' ? Math.max(keyboard, screen.bottom, w(6)) : screen.bottom;
  const isVoice = !!voices?.isInUse;
  const isTyping = !isVoice && (isBusy || !!text);
  const { kind } = chat.about;
  return (
    <View style={[s.bar, panel === 'gift' && s.overEffects, { paddingBottom: foot }]}>
      <ChatFeaturesAt place="aboveInput" chat={chat} />
      {panel !== 'gift' && (
        <View style={s.input}>
          <ChatFeaturesAt place="beforeInput" chat={chat} />
          {voices?.isOn && (
            <ComposerKey
              name={isVoice ? 'keyboard-bold' : 'microphone-fill'}
              label={isVoice ? '键盘' : '语音'}
              onPress={voices.switchInput}
            />
          )}
          {isVoice ? <RecorderBar chat={chat} /> : <Field chat={chat} />}
          <ComposerKey
            name={panel === 'emoji' ? 'keyboard-bold' : 'smiley-bold'}
            label="表情"
            onPress={composer.toggleEmoji}
          />
          {isTyping && <JhButton text="发送" onPressed={composer.submit} width={62} style={s.send} size="medium" />}
          {kind === 'half' && !isTyping && <ChatFeaturesAt place="action" chat={chat} />}
        </View>
      )}
      {chat.isFullOrClub && panel !== 'gift' && isFilled('action') && (
        <View style={s.actions}>
          <ChatFeaturesAt place="action" chat={chat} />
        </View>
      )}
      {panel === 'emoji' && <ImEmojiWrap writing={composer} />}
      {panel === 'gift' && <ChatFeaturesAt place="gift" chat={chat} />}
    </View>
  );
}

const Field = ({ chat: { composer } }: ChatViewProps) => (
  <View style={s.field}>
    <GrowingInput
      lineHeight={22}
      most={5}
      ref={composer.input}
      value={composer.text}
      onChangeText={composer.setText}
      size={16}
      submitBehavior="submit"
      placeholder="请输入消息..."
      aria-label="消息"
      returnKeyType="send"
      onSubmitEditing={composer.submit}
      onFocus={composer.focused}
      onBlur={composer.blurred}
    />
  </View>
);

const s = sheet({
  bar: { backgroundColor: colors.white, boxShadow: shadows.card },
  overEffects: { zIndex: 1 },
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
  actions: { flexDirection: 'row', justifyContent: 'space-around', height: 44, alignItems: 'center' },
});
