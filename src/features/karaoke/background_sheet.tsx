import { ScrollView, StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { ActWords } from '#/components/act_words';
import { SheetHead } from '#/components/sheet_head';
import { argb } from '#/components/tag/argb';
import type { ChatRoomBgModel } from '#/model/karaoke';
import type { ChatViewProps } from './in_karaoke';
import type { ChatRoomController } from './karaoke_feature';

export const showChatRoomBgSelect = (chat: ChatRoomController) =>
  showSheet((route) => <ChatRoomBgSelect chat={chat} route={route} />, { full: true });

/** The backgrounds that managers can give to a room. */
function ChatRoomBgSelect({ chat, route }: ChatViewProps & { route: Route }) {
  useRedraw(chat);
  const { setting } = chat.backgrounds;
  const choose = async (background: ChatRoomBgModel) => {
    if (await chat.backgrounds.handleSelectChatRoomBg(background)) route.close();
  };
  return (
    <Panel style={s.panel}>
      <SheetHead title="房间背景" />
      <ScrollView contentContainerStyle={s.grid}>
        {chat.roomBgList.map((background, at) => (
          <Tap
            key={background.id}
            sinks
            role="button"
            aria-label={`背景${at + 1}`}
            onPress={() => choose(background)}
            style={[s.cell, { backgroundColor: argb(background.color) }]}
          >
            <Img src={background.url} width={CELL.width} height={CELL.height} style={s.clear} />
            <View style={s.wheel}>
              <ActWords act={setting} to={background.id}>
                {null}
              </ActWords>
            </View>
          </Tap>
        ))}
      </ScrollView>
    </Panel>
  );
}

/** In design units. */
const CELL = { width: 113, height: 153 };
const s = {
  ...sheet({
    panel: { height: 341 },
    grid: { paddingHorizontal: 16, paddingBottom: 16, gap: 2, flexDirection: 'row', flexWrap: 'wrap' },
    cell: { ...CELL, borderRadius: 12, overflow: 'hidden' },
    clear: { backgroundColor: 'transparent' },
  }),
  ...StyleSheet.create({ wheel: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' } }),
};
