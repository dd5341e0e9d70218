import { useState } from 'react';
import { View } from 'react-native';
import { showSheet, useRoute, whileHere } from '#/base/navigation';
import { scaled, screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { night } from '#/components/panel_look';
import { Act } from '#/control/act';
import { trackStickerClick } from '#/control/track/track_room';
import { askForMic } from '#/features/room/mic/ask_for_mic';
import { getPriceTerm } from '#/features/room/mic/join_live_texts';
import type { RoomController } from '#/features/room/room_controller';
import { Dadavav } from '#/model/dadavav';
import type { FacialAnimationModel } from '#/model/facial_animation';
import { splitList } from '#/utils/common_util';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Lets the user choose a sticker. */
export const showEmojiWrap = new Act(
  async (room: RoomController) => {
    const stickers = await whileHere(ShowProgressHud.during(room.stickers.doGetFacialAnimationList()));
    if (!stickers) return;
    if (!stickers.length) return void showToastWidget('表情列表为空!');
    trackStickerClick(room.roomInfo);
    void showSheet(<ExpressionWrap room={room} stickers={stickers} />, { dim: 0 });
  },
  { to: (room) => room },
);

const [IN_A_ROW, ON_A_PAGE] = [6, 18];

function ExpressionWrap({ room, stickers }: { room: RoomController; stickers: readonly FacialAnimationModel[] }) {
  const route = useRoute();
  const [page, setPage] = useState(0);
  const pages = splitList(stickers, ON_A_PAGE);
  const rows = Math.ceil((pages[0]?.length ?? 0) / IN_A_ROW);
  const choose = async (sticker: FacialAnimationModel) => {
    const isOnMic = !!room.checkUserOnLive(Dadavav.instance.currentLogonUser?.id);
    if (!isOnMic && !room.kind.isKaraoke) return offerMic(room);
    route.close();
    await room.stickers.playFacialAnimation(sticker);
  };
  return (
    <Gradient
      role="dialog"
      aria-label="表情"
      direction="down"
      colors={night.ground}
      style={[s.panel, { paddingBottom: screen.bottom }]}
    >
      <Txt size={16} weight={600} color={colors.pale} style={s.title}>
        表情
      </Txt>
      <Carousel loop onPage={setPage} style={scaled({ height: 56 * rows })}>
        {pages.map((shown) => (
          <View key={shown[0]?.id} style={s.page}>
            {shown.map((sticker) => (
              <Tap
                key={sticker.id}
                sinks
                role="button"
                aria-label={`表情${sticker.id}`}
                onPress={() => void choose(sticker)}
                style={s.cell}
              >
                <Img src={sticker.icon} width={40} height={40} style={s.clear} />
              </Tap>
            ))}
          </View>
        ))}
      </Carousel>
      <View style={s.dots}>
        {pages.length > 1 &&
          pages.map((shown, at) => <View key={shown[0]?.id} style={[s.dot, at === page && s.current]} />)}
      </View>
    </Gradient>
  );
}

async function offerMic(room: RoomController) {
  const price = getPriceTerm(room);
  const terms = price ? { content: `上麦${price}`, confirmText: '申请上麦' } : { confirmText: '申请上麦(免费)' };
  const question = { title: '上麦才可以使用表情哦～', ...terms, cancelText: '取消' };
  if (await showConfirmDialog(question)) await askForMic.run(room);
}

const s = sheet({
  panel: { width: 375, borderTopLeftRadius: 16, borderTopRightRadius: 16, overflow: 'hidden' },
  title: { height: 46, lineHeight: 46, textAlign: 'center' },
  page: { paddingHorizontal: 27, flexDirection: 'row', flexWrap: 'wrap' },
  cell: { width: 53.5, height: 56, alignItems: 'center', justifyContent: 'center' },
  clear: { backgroundColor: 'transparent' },
  dots: { height: 24, flexDirection: 'row', justifyContent: 'center', gap: 6 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.glass },
  current: { backgroundColor: colors.white },
});
