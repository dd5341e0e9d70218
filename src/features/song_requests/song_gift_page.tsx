/*
 * Shows a wall of gifts, marks one as chosen and stores its id on the server. The controller gets
 * the list and the stored id separately, so `chosen` is worked out anew at each read from what is
 * there by then and from the user's own pick. The button has a handler only while there is a
 * chosen gift, and a successful save closes the page.
 */
import { ScrollView, View } from 'react-native';
import { GiftWallType, giftLists } from '#/api/gift_lists';
import { toastFailure } from '#/api/request';
import { useModel } from '#/base/controller';
import { type Route, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { GiftTile } from '#/components/gift_tile';
import { JhButton } from '#/components/jh_button';
import { Act } from '#/control/act';
import { trackSongGedanshezhilwubaocun } from '#/control/track/track_song';
import type { GiftModel } from '#/model/gift';
import { LiveRoomMineMusicSongGift } from '#/model/song_request';
import { showToastWidget } from '#/utils/toast/toast_util';
import { HelpTip } from './help_tip';
import { OfferedGifts, Offers } from './offered_gifts';

const { GiftWalletSongSet: WALL } = GiftWallType;

class SongGiftChoice extends OfferedGifts {
  /** The gift that the server has for now. */
  #current?: number;
  /**
   * Set only by `choose`, and kept apart from `#current` so that a stored id that arrives after
   * the user's tap can't replace the pick.
   */
  #picked?: GiftModel;

  constructor() {
    super(async () => (await giftLists.getGiftWall([WALL], 0))?.get(WALL));
  }

  override onInit() {
    super.onInit();
    void this.#askForCurrent();
  }
  async #askForCurrent() {
    // The same request reads and writes: without an id it asks for the stored gift, with one, as
    // in `saving`, it stores that gift.
    const answer = await giftLists.fetchOrSetSelectedGiftData();
    this.#current = answer.read((data) => LiveRoomMineMusicSongGift.fromJson(data).giftId);
    this.update();
  }

  /** Without a choice so far, the second one is proposed. */
  get chosen(): GiftModel | undefined {
    // The user's pick comes first, then the stored gift if the list has it. With the ids 4, 8 and
    // 9, a stored 9 gives the third gift, and a stored 5 gives the second, 8. A list of one gift
    // without a match gives undefined, and the button stays without a handler.
    return this.#picked ?? this.gifts?.find(({ id }) => id === this.#current) ?? this.gifts?.[1];
  }
  choose(gift: GiftModel) {
    this.#picked = gift;
    this.update();
  }

  /**
   * Saves whatever `chosen` gives at that moment, so a mere proposal is stored too if the user
   * confirms without tapping a gift.
   */
  readonly saving = this.own(
    new Act(async (page: Route) => {
      trackSongGedanshezhilwubaocun();
      if (!this.chosen) return;
      const answer = await giftLists.fetchOrSetSelectedGiftData(this.chosen.id);
      // A refusal leaves the page open with the pick in place, so the user can try again. An empty
      // message from the server is replaced by 设置失败.
      if (answer.errorCode !== 0) return toastFailure({ errorMsg: answer.errorMsg || '设置失败' });
      showToastWidget('设置成功');
      page.close();
    }),
  );
}

/** Lets the singer choose the gift that a song costs at least. */
export function LiveRoomRequestMusicGiftSetPage() {
  const choice = useModel(() => new SongGiftChoice());
  const { chosen, saving } = choice;
  // Hooks work only in components, so the route is taken here and handed to `saving.run`, which
  // closes it.
  const route = useRoute();
  return (
    <View style={s.page}>
      <View style={s.title}>
        <Txt size={14} weight={500} color={colors.ink}>
          设置你的点歌底价礼物
        </Txt>
        <HelpTip
          label="点歌礼物说明"
          picture="room_song_question"
          text="点歌礼物设置成功后，嘉宾需要赠送超过【点歌礼物】价值的礼物才能点歌成功"
          ms={3000}
          left={-60}
        />
      </View>
      <Offers offer={choice} nothing={<NoGifts />} style={s.nothing}>
        <ScrollView showsVerticalScrollIndicator={false} role="radiogroup" contentContainerStyle={s.gifts}>
          {choice.gifts?.map((gift) => (
            <GiftTile key={gift.id} gift={gift} isChosen={gift === chosen} onPress={() => choice.choose(gift)} />
          ))}
        </ScrollView>
      </Offers>
      <JhButton
        guard
        text="完成"
        width={260}
        act={saving}
        onPressed={chosen && (() => void saving.run(route))}
        style={s.done}
      />
    </View>
  );
}

const NoGifts = () => (
  <Txt size={14} color={colors.faint}>
    暂无数据
  </Txt>
);

const s = sheet({
  page: { flex: 1 },
  title: {
    marginTop: 16,
    marginBottom: 12,
    marginHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    zIndex: 1,
  },
  gifts: { paddingHorizontal: 16, paddingBottom: 16, flexDirection: 'row', flexWrap: 'wrap', gap: 7.5 },
  nothing: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  done: { marginTop: 8, marginBottom: 28, alignSelf: 'center' },
});
