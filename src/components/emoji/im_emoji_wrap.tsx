import { useState } from 'react';
import { View } from 'react-native';
import { useBack } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Pages } from '#/base/views/pages';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { splitList } from '#/utils/common_util';
import type { Writing } from './writing';

const EMOJIS =
  '😀 😁 😂 🤣 😃 😄 😅 😆 😉 😊 😋 😎 😍 😘 😗 😙 ☺️ 🙂 🤗 🤔 😐 🙄 😏 😣 😥 😮 🤐 😯 😪 😫 😴 😌 😛 😜 😝 🤤 😒 😓 😔 😕 🙃 🤑 😲 🙁 😖 😞 😟 😤 😢 😭 😦 😧 😨 😩 😬 😰 😱 😳 😵 😡 😠 😷 🤒 🤕 🤢 🤧 🙏 👍 👎 👌 👆 👇 ❤️ 💔 🌷 🌹 🥀 🌺 🌸 🌼 🌻 👻 👽 🤖 💩 😺 😸 😹 😻 😼 😽 🙀'.split(
    ' ',
  );

/** Three rows of eight, the last place is the delete key's. */
const ON_A_PAGE = 23;
const pages = splitList(EMOJIS, ON_A_PAGE);

/** The emoji panel. The back key closes it. */
export function ImEmojiWrap({ writing }: { writing: Writing }) {
  const [page, setPage] = useState(0);
  useBack(() => {
    writing.setShowBottomFunctionWrap('hidden');
    return true;
  });
  return (
    <View role="group" aria-label="表情面板" style={s.panel}>
      <Pages onPage={setPage} style={s.pages}>
        {pages.map((emojis) => (
          <View key={emojis[0]} style={s.page}>
            {emojis.map((emoji) => (
              <Tap key={emoji} role="button" aria-label={emoji} onPress={() => writing.append(emoji)} style={s.cell}>
                <Txt size={30} style={s.face}>
                  {emoji}
                </Txt>
              </Tap>
            ))}
            <Tap role="button" aria-label="删除" onPress={writing.deleteLast} style={s.cell}>
              <Icon name="backspace-fill" size={28} color={colors.muted} />
            </Tap>
          </View>
        ))}
      </Pages>
      <View style={s.dots}>
        {pages.map((emojis, at) => (
          <View key={emojis[0]} style={[s.dot, at === page && s.current]} />
        ))}
      </View>
    </View>
  );
}

const s = sheet({
  panel: { height: 236, backgroundColor: colors.card },
  pages: { height: 204 },
  page: { flexDirection: 'row', flexWrap: 'wrap', alignContent: 'space-around', height: 204, paddingHorizontal: 7.5 },
  cell: { width: 45, height: 56, alignItems: 'center', justifyContent: 'center' },
  face: { lineHeight: 38 },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 7, paddingTop: 8 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.off },
  current: { backgroundColor: colors.accentSoft },
});
