/*
 * Opens a sheet that shows a singer, a song and the gift asked for it, and lets the user pay with
 * a gift on sale or one from the bag. The sheet holds the current order, one list of offers for
 * each tab and a single selected place that both tabs use. A tap on the pay button hands the gift
 * at that place up from the wall to the sheet, which checks the balance where needed, closes
 * itself and passes the order to payForSong. Choosing another song replaces song and gift in
 * place, without closing the sheet.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { type ScrollView, View } from 'react-native';
import { GiftWallType, giftLists } from '#/api/gift_lists';
import { liveRoomRequestMusicAction } from '#/api/live_room_request_music_action';
import { useModel, useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { useObs } from '#/base/observable';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Strip } from '#/base/views/strip';
import { Txt } from '#/base/views/txt';
import { GiftTile } from '#/components/gift_tile';
import { JhButton } from '#/components/jh_button';
import { H_Tab, H_TabBar } from '#/components/tab/tab_bar';
import { H_TabBarView } from '#/components/tab/tab_bar_view';
import { TabController } from '#/components/tab/tab_controller';
import {
  trackSongDiangegedan,
  trackSongDiangelijidiange,
  trackSongDiangepubeibao,
  trackSongDiangeputongliwu,
  trackSongDiangeqa,
  trackSongDiangetanchuangbaoguang,
} from '#/control/track/track_song';
import type { RoomController } from '#/features/room/room_controller';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { canPay } from '#/features/wallet/spend';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { UserInfo } from '#/model/user';
import { HelpTip } from './help_tip';
import { OfferedGifts, Offers } from './offered_gifts';
import { payForSong } from './pay_for_song';
import { LiveRoomChooseSongFrame, showSongSheet } from './song_frame';
import { type SongChoice, showSongsOf } from './song_sheet';

interface Order extends SongChoice {
  singer: UserInfo;
}

/** A song is paid for with a gift to its singer. */
export const showPayment = (room: RoomController, order: Order) =>
  void showSongSheet(<LiveRoomChooseSongPay room={room} {...order} />);

/**
 * Page numbers index this array, so its order must match the names in the tab bar: 0 is the gifts
 * on sale, 1 is the bag.
 */
const TABS = [Tab.normal, Tab.bag] as const;

interface PayProps extends Order {
  room: RoomController;
}

function LiveRoomChooseSongPay({ room, singer, ...order }: PayProps) {
  // Song and gift are one state and are replaced together, so that the gift shown stays the one
  // that belongs to the song.
  const [{ song, songGift }, choose] = useState<SongChoice>(order);
  const [tabs] = useState(() => new TabController());
  // If no gift is asked for, the price counts as 0 and the id is undefined: no tile is then marked
  // as the asked gift.
  const { giftId, giftPrice = 0 } = songGift ?? {};
  // The bag needs the price alone. The gifts on sale also need the id, because the asked gift is
  // moved to the front there.
  const offers = {
    [Tab.normal]: useModel(() => new OfferedGifts(() => giftsOnSale(giftPrice, giftId))),
    [Tab.bag]: useModel(() => new OfferedGifts(() => liveRoomRequestMusicAction.getPackList(giftPrice))),
  };
  // A place and not a gift: the same number holds for both tabs, so 2 means the third gift on sale
  // and also the third in the bag.
  const [selected, select] = useState(0);
  const open = useObs(tabs.index);
  // Taken for closing this very sheet once the payment may go on.
  const route = useRoute();
  // The empty dependencies report the exposure when the sheet mounts and not again at each redraw.
  useEffect(() => trackSongDiangetanchuangbaoguang(), []);
  const changeSong = async () => {
    trackSongDiangegedan();
    const choice = await showSongsOf(room, singer);
    // Without a choice, the order stays as it was.
    if (choice) choose(choice);
  };
  // Only a gift on sale is checked against the balance; one from the bag goes straight on. The
  // gift is undefined if the selected place lies past the end of the list, such as place 5 with
  // three gifts in the bag. It then skips the balance check too, and payForSong answers with a
  // toast.
  const pay = async (tab: Tab, gift?: GiftModel) => {
    // Reported before the checks, so taps that end in the charge dialog count as well.
    trackSongDiangelijidiange();
    // This sheet stays open below the one that sells diamonds, so that the user can pay right after it.
    if (tab === Tab.normal && gift && !(await canPay(gift.price))) return showChargeDialog();
    // Has to come after the balance check, whose early return leaves the sheet open. The singer
    // and the song are held by this closure, so the payment goes on although the sheet is closed.
    route.close();
    await payForSong(room, { singer, song }, tab, gift);
  };
  // The bottom inset is divided by w(1) to bring it to the same scale as the 458 it is added to:
  // if w(1) were 2, an inset of 34 would add 17.
  return (
    <LiveRoomChooseSongFrame hideBack title="点歌" height={458 + screen.bottom / w(1)}>
      <Txt size={14} weight={500} color={colors.ink} style={s.label}>
        点歌礼物
      </Txt>
      <Summary {...{ singer, song, songGift }} onChange={() => void changeSong()} />
      <View style={s.tabs}>
        <H_TabBar
          tabs={['普通礼物', '背包礼物'].map((name) => <H_Tab key={name} text={name} />)}
          controller={tabs}
          labelColor={colors.ink}
          unselectedLabelColor={colors.faint}
          labelStyle={{ size: 14, weight: 500 }}
          unselectedLabelStyle={{ size: 14, weight: 400 }}
          indicator={{ color: colors.accent, width: 3, length: 14 }}
        />
        <View style={s.help}>
          <HelpTip
            label="点歌礼物说明"
            picture="live_room_request_music_tips_icon"
            text="普通礼物和你的背包里的礼物，仅会展示价值比点歌礼物价值高的礼物哦。赠送比点歌礼物价值高的礼物均可点歌成功。"
            ms={5000}
            toggles
            onPress={trackSongDiangeqa}
          />
        </View>
      </View>
      <H_TabBarView
        controller={tabs}
        onPageChanged={(page) => (page ? trackSongDiangepubeibao : trackSongDiangeputongliwu)()}
      >
        {TABS.map((tab, page) => (
          <GiftWall
            key={tab}
            isOpen={page === open}
            hasCounts={tab === Tab.bag}
            offer={offers[tab]}
            payWith={(gift) => void pay(tab, gift)}
            {...{ giftId, selected, select }}
          />
        ))}
      </H_TabBarView>
    </LiveRoomChooseSongFrame>
  );
}

/** The singer's own gift comes first. */
async function giftsOnSale(price: number, first?: number): Promise<readonly GiftModel[] | undefined> {
  const wall = GiftWallType.GiftWallTypeChooseSong;
  const gifts = (await giftLists.getGiftWall([wall], price, true))?.get(wall);
  // Gives -1 both when there is no list and when the asked gift is not in it.
  const at = gifts?.findIndex(({ id }) => id === first) ?? -1;
  // Reading place -1 of an array yields undefined, so a gift that was not found leads to the
  // unchanged list below.
  const [own, other] = [gifts?.[at], gifts?.[0]];
  // Swaps the asked gift with the first one. As `with` copies, the array that came from giftLists
  // is not changed. With [A, B, C] and C asked for, the first step gives [A, B, A] and the second
  // [C, B, A]. If the list is undefined, undefined is returned.
  return own && other ? gifts?.with(at, other).with(0, own) : gifts;
}

/**
 * The price line is left out only if the price is undefined, so a price of 0 still shows. A
 * missing gift name or song title becomes an empty text.
 */
const Summary = ({ singer, song, songGift, onChange }: Order & { onChange: () => void }) => (
  <View style={s.summary}>
    <Img src="images/live_choose_song_order_gift_bg.png" width={343} height={92} style={s.ground} />
    <Img src={songGift?.giftIcon} width={52} height={52} fit="contain" style={s.clear} />
    <View style={s.price}>
      <Txt size={14} weight={500} lines={1} color={colors.ink}>
        {songGift?.giftName ?? ''}
      </Txt>
      {songGift?.giftPrice !== undefined && (
        <Txt size={12} lines={1} color={colors.muted}>
          {songGift.giftPrice}钻
        </Txt>
      )}
    </View>
    <View style={s.divider} />
    <View style={s.about}>
      <View style={s.line}>
        <Txt size={12} color={colors.muted}>
          歌手：
        </Txt>
        <Img src={singer.portrait} width={20} height={20} radius={10} placeholder="images/avatar_default.png" />
        <Txt size={12} lines={1} color={colors.ink} style={s.name}>
          {singer.nick}
        </Txt>
      </View>
      <View style={s.line}>
        <Txt size={12} color={colors.muted}>
          歌曲：
        </Txt>
        <Txt size={12} lines={1} color={colors.ink} style={s.name}>
          {song.song ?? ''}
        </Txt>
      </View>
    </View>
    <JhButton guard text="歌单" width={50} onPressed={onChange} size="small" />
  </View>
);

interface WallProps {
  offer: OfferedGifts;
  isOpen: boolean;
  /** Shows how many of each gift the bag has. */
  hasCounts: boolean;
  /** The gift that the singer wants at least. */
  giftId?: number;
  /**
   * Held by the sheet and shared with the other wall, so it may point past the end of this wall's
   * gifts.
   */
  selected: number;
  select: (place: number) => void;
  /**
   * Called with undefined if no gift stands at the selected place.
   */
  payWith: (gift?: GiftModel) => void;
}

/**
 * Follows its own offer, so one wall can fill while the other still waits. As long as `gifts` is
 * undefined the pay button gets no handler. An empty list does give it one, and a tap then calls
 * payWith with undefined.
 */
function GiftWall({ offer, isOpen, hasCounts, giftId, selected, select, payWith }: WallProps) {
  useRedraw(offer);
  const { gifts } = offer;
  // The key joins id and expiry, so that two tiles of the same gift that expire at different times
  // stay apart. Counts up to 99 are shown as they are, and 100 or more as x99+.
  return (
    <View style={s.page}>
      <Txt size={12} color={colors.faint} style={s.hint}>
        送礼价值超过点歌礼物价值即点歌成功
      </Txt>
      <Offers offer={offer} nothing={<NoGifts />} style={s.nothing}>
        <Choices selected={selected} isOpen={isOpen}>
          {gifts?.map((each, i) => (
            <GiftTile
              key={`${each.id} ${each.giftExpire}`}
              gift={each}
              isChosen={i === selected}
              onPress={() => select(i)}
              style={s.gift}
            >
              {hasCounts && <Badge text={`x${each.giftNum >= 100 ? '99+' : each.giftNum}`} isRight />}
              {!!giftId && each.id === giftId && <Badge text="点歌礼物" />}
            </GiftTile>
          ))}
        </Choices>
      </Offers>
      <JhButton guard text="立即点歌" width={260} onPressed={gifts && (() => payWith(gifts[selected]))} style={s.pay} />
    </View>
  );
}

const NoGifts = () => (
  <>
    <Img src="images/invite_upload_avatar_new.png" width={76} height={76} fit="contain" style={s.clear} />
    <Txt size={12} color={colors.faint}>
      仅展示你背包里高于点歌礼物价值的礼物哦～
    </Txt>
  </>
);

/** Both tabs share the selected place: opening a tab scrolls to it, so that nobody pays with a gift out of sight. */
function Choices({ selected, isOpen, children }: { selected: number; isOpen: boolean; children: ReactNode }) {
  const view = useRef<ScrollView>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a tapped gift is in sight already
  useEffect(() => {
    // Counts 88 units for each place and stops one place early, so that the gift before the
    // selected one shows too: place 3 scrolls to 176, places 0 and 1 to the start. Math.max keeps
    // place 0 from giving -88.
    if (isOpen) view.current?.scrollTo({ x: w(Math.max(0, selected - 1) * 88), animated: false });
  }, [isOpen]);
  return (
    <Strip ref={view} role="radiogroup" style={s.gifts} contentContainerStyle={s.strip}>
      {children}
    </Strip>
  );
}

/**
 * Counts sit in the right corner and the mark of the asked gift in the left one, so a tile can
 * carry both at once.
 */
const Badge = ({ text, isRight }: { text: string; isRight?: boolean }) => (
  <View style={[s.badge, isRight ? s.right : s.left]}>
    <Txt size={10} color={colors.white}>
      {text}
    </Txt>
  </View>
);

/**
 * `gifts` and `nothing` have the same height of 124, so that the pay button below keeps its place
 * whichever of them is shown. `tabs` is raised by its zIndex above the wall that follows it.
 */
const s = sheet({
  label: { marginTop: 12, marginBottom: 8, marginHorizontal: 16 },
  summary: {
    width: 343,
    height: 92,
    marginHorizontal: 16,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  price: { width: 52, gap: 4 },
  divider: { width: 1, height: 40, backgroundColor: colors.line },
  about: { flex: 1, gap: 8 },
  line: { height: 20, flexDirection: 'row', alignItems: 'center' },
  name: { flex: 1, marginLeft: 3 },
  tabs: { marginTop: 6, paddingRight: 16, flexDirection: 'row', alignItems: 'center', zIndex: 1 },
  help: { marginLeft: 'auto' },
  page: { flex: 1 },
  hint: { marginTop: 4, marginHorizontal: 16 },
  gifts: { flexGrow: 0, height: 124 },
  nothing: { height: 124, alignItems: 'center', justifyContent: 'center', gap: 4 },
  strip: { paddingHorizontal: 16, paddingVertical: 6, gap: 8 },
  gift: { height: 112, paddingTop: 8 },
  badge: { position: 'absolute', top: -1, height: 15, paddingHorizontal: 5, justifyContent: 'center' },
  left: { left: -1, borderTopLeftRadius: 12, borderBottomRightRadius: 8, backgroundColor: colors.accent },
  right: { right: -1, borderTopRightRadius: 12, borderBottomLeftRadius: 8, backgroundColor: colors.shade },
  pay: { alignSelf: 'center', marginTop: 6 },
});
