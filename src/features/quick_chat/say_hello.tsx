import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useController, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { trackChatGuideClick } from '#/control/track/track_room';
import type { ChatFeatureViews, ChatViewProps } from '#/features/chat/feature_views';
import { useHasWrittenFewerThan } from '#/features/chat/own_words';
import { NotBindWechatController } from '#/features/login/not_bind_wechat_controller';
import { greetingsFor, greetingsIn } from './greetings';
import { showQuickChat } from './quick_chat_wrap';

/** Milliseconds with an empty field after which the hint comes. */
const PAUSE = 300;
/** A tap on the send button takes the focus for less than this (ms). */
const BLINK = 1000;

/** Offers phrases while the field stays empty. */
function PhraseHint({ chat }: ChatViewProps) {
  const { composer } = chat;
  const { isFocused, text } = composer;
  const { user, group } = chat.about;
  const [isStuck, setStuck] = useState(false);
  const leftAt = useRef(0);
  useRedraw(composer);
  useEffect(() => {
    if (!isFocused || Date.now() - leftAt.current < BLINK) return;
    const timer = setTimeout(() => setStuck(!composer.text), PAUSE);
    return () => {
      clearTimeout(timer);
      setStuck(false);
    };
  }, [isFocused, composer]);
  useEffect(() => {
    if (!isFocused) leftAt.current = Date.now();
  }, [isFocused]);
  useEffect(() => {
    if (text) setStuck(false);
  }, [text]);
  const phone = useController(NotBindWechatController)?.phone;
  if (!isStuck || !phone || chat.isOfficial) return null;
  const phrases = group ? greetingsIn(group) : user ? greetingsFor(user) : [];
  if (!phrases.length) return null;

  const say = async (phrase: string) => {
    const isSent = await composer.say(phrase, { sceneType: 2, isProposed: true });
    if (isSent) trackChatGuideClick(phrase, group ? 'group' : 'private');
  };
  const open = () => {
    composer.input.current?.blur();
    void showQuickChat(phrases, say);
  };
  return (
    <Tap role="button" onPress={open} style={s.hint}>
      <Icon name="sparkle-fill" size={14} color={colors.accent} />
      <Txt size={14} weight={500} color={colors.accent}>
        不知道该说什么？
      </Txt>
    </Tap>
  );
}

/** A greeting for a new contact, sent with a tap. */
function ReadyGreeting({ chat }: ChatViewProps) {
  const { composer } = chat;
  const [greeting] = useState(() => RandomCustomMessage.randomMessageContent());
  const isNew = useHasWrittenFewerThan(chat, 1);
  const [isOver, setOver] = useState(false);
  useRedraw(composer);
  if (chat.isOfficial || !isNew || isOver || composer.panel === 'emoji') return null;
  const say = () => {
    setOver(true);
    composer.input.current?.blur();
    void composer.say(greeting);
    maidianApi.upload('hi_half_click_word', 'click');
  };
  return (
    <View pointerEvents="box-none" style={s.greeting}>
      <Tap sinks guard="own" role="button" onPress={say} style={s.bubble}>
        <Icon name="hand-heart-fill" size={18} color={colors.accent} />
        <Txt size={14} color={colors.ink} lines={10} style={s.words}>
          {greeting}
        </Txt>
      </Tap>
    </View>
  );
}

export const sayHelloViews = {
  overMessages: (props) => props.chat.about.kind === 'half' && <ReadyGreeting {...props} />,
  aboveInput: (props) => props.chat.isFullOrClub && <PhraseHint {...props} />,
} satisfies ChatFeatureViews;

const s = sheet({
  hint: { flexDirection: 'row', alignItems: 'center', gap: 5, height: 40, marginBottom: -8, paddingHorizontal: 16 },
  greeting: { position: 'absolute', left: 12, right: 12, bottom: 12, alignItems: 'center' },
  bubble: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 40,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderRadius: 20,
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  words: { flexShrink: 1, lineHeight: 20 },
});
