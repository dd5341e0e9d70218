import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { GrowingInput } from '#/base/views/growing_input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { JhButton } from '#/components/jh_button';
import { type CommentComposer, publishing } from '#/control/moments/comment_composer';
import { trackDynamicV2Xiangqinginput } from '#/control/track/track_dynamic';

const MOST_CHARACTERS = 100;

/** Where a comment is written, above the keyboard. */
export function DynamicCommentInput({ composer, autoFocus }: { composer: CommentComposer; autoFocus?: boolean }) {
  useRedraw(composer);
  const keyboard = useKeyboardHeight();
  const { hint, input, isFocused, moment, send, setFocused, setText, text } = composer;
  const focused = () => {
    setFocused(true);
    if (composer.trims) trackDynamicV2Xiangqinginput();
  };
  return (
    <View style={[s.bar, { paddingBottom: Math.max(keyboard, screen.bottom) + w(8) }]}>
      <View style={s.field}>
        <GrowingInput
          lineHeight={21}
          most={3}
          ref={input}
          value={text}
          onChangeText={setText}
          limit={MOST_CHARACTERS}
          autoFocus={autoFocus}
          submitBehavior="submit"
          placeholder={hint}
          aria-label="评论内容"
          returnKeyType="send"
          onSubmitEditing={send}
          onFocus={focused}
          onBlur={() => setFocused(false)}
        />
      </View>
      {(isFocused || !!text) && (
        <JhButton
          text="评论"
          act={publishing}
          to={moment.id}
          onPressed={send}
          color={colors.accent}
          width={60}
          height={36}
          size={14}
          style={[s.send, !text && s.empty]}
        />
      )}
    </View>
  );
}

/** While somebody writes, a tap on the rest of the page only puts the keyboard away. */
export function CommentInputCurtain({ composer }: { composer: CommentComposer }) {
  useRedraw(composer);
  return composer.isFocused ? (
    <Tap aria-label="收起键盘" onPress={composer.rest} style={StyleSheet.absoluteFill} />
  ) : null;
}

const s = sheet({
  bar: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 10,
    paddingHorizontal: 16,
    paddingTop: 8,
    borderTopWidth: 0.5,
    borderTopColor: colors.line,
    backgroundColor: colors.paper,
  },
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
