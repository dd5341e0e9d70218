import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { GrowingInput } from '#/base/views/growing_input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { ImEmojiWrap } from '#/components/emoji/im_emoji_wrap';
import { JhButton } from '#/components/jh_button';
import { trackDynamicV2Xiangqinginput } from '#/control/track/track_dynamic';
import { type CommentComposer, publishing } from './comment_composer';
import { EmojiKey } from './emoji_key';

const MOST_CHARACTERS = 100;

interface CommentInputProps {
  composer: CommentComposer;
  autoFocus?: boolean;
  /** Shown while it is empty and no comment is being answered. */
  placeholder?: string;
  /** The most characters. */
  limit?: number;
}

export function DynamicCommentInput(props: CommentInputProps) {
  const { composer, autoFocus, placeholder = '说点什么吧', limit = MOST_CHARACTERS } = props;
  useRedraw(composer);
  const keyboard = useKeyboardHeight();
  const { blurred, hint, input, isBusy, moment, panel, send, setText, text } = composer;
  const focused = () => {
    composer.focused();
    if (!composer.sheet) trackDynamicV2Xiangqinginput();
  };
  return (
    <View style={[s.ground, { paddingBottom: panel === 'emoji' ? screen.bottom : Math.max(keyboard, screen.bottom) }]}>
      <View style={s.bar}>
        <View style={s.field}>
          <GrowingInput
            lineHeight={21}
            most={3}
            ref={input}
            value={text}
            onChangeText={setText}
            limit={limit}
            autoFocus={autoFocus}
            submitBehavior="submit"
            placeholder={hint ?? placeholder}
            aria-label="评论内容"
            returnKeyType="send"
            onSubmitEditing={send}
            onFocus={focused}
            onBlur={blurred}
          />
        </View>
        <EmojiKey writing={composer} />
        {(isBusy || !!text) && (
          <JhButton
            text="评论"
            act={publishing}
            to={moment.id}
            onPressed={send}
            width={60}
            style={[s.send, !text && s.empty]}
            size="medium"
          />
        )}
      </View>
      {panel === 'emoji' && <ImEmojiWrap writing={composer} />}
    </View>
  );
}

/** Lies over the page while the user writes: a tap puts the keyboard away. */
export function CommentInputCurtain({ composer }: { composer: CommentComposer }) {
  useRedraw(composer);
  return composer.isBusy ? (
    <Tap aria-label="收起键盘" onPress={composer.hiddenOther} style={StyleSheet.absoluteFill} />
  ) : null;
}

const s = sheet({
  ground: { borderTopWidth: 0.5, borderTopColor: colors.line, backgroundColor: colors.card },
  bar: { flexDirection: 'row', alignItems: 'flex-end', gap: 6, paddingLeft: 16, paddingRight: 12, paddingVertical: 8 },
  field: {
    flex: 1,
    paddingHorizontal: 14,
    paddingVertical: 9.5,
    borderRadius: 20,
    backgroundColor: colors.ground,
  },
  send: { marginVertical: 2 },
  empty: { opacity: 0.5 },
});
