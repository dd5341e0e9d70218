import { ScrollView } from 'react-native';
import { type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { SheetHead } from '#/components/sheet_head';
import { withPhone } from '#/features/login/not_bind_wechat_controller';

/** Ready-made phrases to begin a talk with. A tap closes the sheet and sends one. */
export const showQuickChat = (phrases: readonly string[], say: (phrase: string) => unknown) =>
  showSheet((route) => <QuickChatWrap {...{ phrases, say, route }} />, { full: true });

interface QuickChatProps {
  phrases: readonly string[];
  say: (phrase: string) => unknown;
  route: Route;
}

function QuickChatWrap({ phrases, say, route }: QuickChatProps) {
  const choose = (phrase: string) =>
    withPhone('room_msg', () => {
      route.close();
      say(phrase);
    });
  return (
    <Panel style={s.panel}>
      <Img src="images/im_quick_chat_flag.png" width={79} height={84} style={s.flag} />
      <SheetHead title="快捷打招呼" note="选一句有趣的话给对方打个招呼吧" />
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={s.list}>
        {phrases.map((phrase, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a list may have a sentence twice
          <Tap key={i} sinks guard role="button" onPress={() => choose(phrase)} style={s.phrase}>
            <Txt size={14} weight={500} color={colors.muted} style={s.words}>
              {phrase}
            </Txt>
          </Tap>
        ))}
      </ScrollView>
      <Gradient direction="down" colors={[`${colors.ground}00`, colors.ground]} style={s.fade} />
    </Panel>
  );
}

const s = sheet({
  panel: { height: 375, backgroundColor: colors.ground },
  flag: { position: 'absolute', top: 0, right: 8, backgroundColor: 'transparent' },
  list: { paddingHorizontal: 20, paddingTop: 4, paddingBottom: 54, gap: 12, alignItems: 'flex-start' },
  phrase: {
    minHeight: 40,
    paddingHorizontal: 16,
    paddingVertical: 9,
    borderRadius: 20,
    justifyContent: 'center',
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  words: { lineHeight: 20 },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 54, pointerEvents: 'none' },
});
