import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import type { DynamicInfo } from '#/model/moment';
import { showDialogWithAlphaNoSafeArea } from '#/utils/dialog_util';
import { CommentComposer } from './comment_composer';
import { DynamicCommentInput } from './comment_input';

/** An input for the first comment on a moment. The list stays visible above it. */
export const showCardInput = (moment: DynamicInfo) =>
  void showDialogWithAlphaNoSafeArea(<DynamicCardInputDialog moment={moment} />, 0);

function DynamicCardInputDialog({ moment }: { moment: DynamicInfo }) {
  const route = useRoute();
  const composer = useModel(() => new CommentComposer(moment, route));
  const keyboard = useKeyboardHeight();
  const before = useRef(keyboard);
  // Closes together with the keyboard, unless the emoji panel takes its place.
  useEffect(() => {
    if (before.current && !keyboard && composer.panel === 'hidden') route.close();
    before.current = keyboard;
  }, [keyboard, route, composer]);
  return (
    <View style={s.page}>
      <Tap aria-label="关闭" onPress={() => route.close()} style={s.above} />
      <DynamicCommentInput composer={composer} autoFocus />
    </View>
  );
}

const s = sheet({ page: { width: 375, height: '100%' }, above: { flex: 1 } });
