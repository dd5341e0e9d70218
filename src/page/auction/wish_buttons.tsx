import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { showBidSheet } from '#/features/auction/bid_sheet';
import { showRankPage } from '#/features/auction/web_pages';
import { Dadavav } from '#/model/dadavav';
import type { StageProps } from './stage_parts';

/** What the user can do about the wish, and the way to the best bidders of all rooms. */
export const WishButtons = ({ room, auction }: StageProps) => (
  <>
    {DorvZTConfigManager.instance.auctionRankUrl !== '' && (
      <Tap guard role="button" aria-label="榜单" hitSlop={8} onPress={() => showRankPage(room)} style={s.rank}>
        <Img src="images/auction_rank_tips.png" width={34} height={34} style={s.clear} />
      </Tap>
    )}
    {auction.checkUserLeads() && <EndButton room={room} auction={auction} />}
    <CentreButton room={room} auction={auction} />
  </>
);

/** Bids for the wish, sets it, or asks for the wish seat. The owner and the host only bid. */
function CentreButton({ room, auction }: StageProps) {
  const { newRequestJoinLiveUsersController: queue, auctionRounds: rounds, auctionInvitations: invitations } = room;
  useRedraw(queue);
  const me = Dadavav.instance.currentLogonUser?.id;
  const { auctioneer, gift, isOnOffer } = auction.infoController;
  if (isOnOffer) {
    const words = auction.getAuctionState() === 1 ? '送礼' : '出价'; // once the wish is sold, gifts are no bids
    return <BidButton words={words} picture={gift?.icon} onPress={() => showBidSheet(room)} />;
  }
  if (auction.checkUserLeads()) return null;
  if (auctioneer)
    return auctioneer.id === me ? <Pill words="设置内容" onPress={() => rounds?.handleSetAuctionInfo()} /> : null;
  if (queue.isInJoinRequestQueue(me)) return <Pill words="申请中" colors={WAITING} />;
  const ask = () => invitations?.handleAuctioneerJoinList();
  return <Pill words="我要上麦" onPress={ask} act={invitations?.asking} />;
}

interface BidButtonProps {
  words: string;
  picture?: string;
  onPress: () => unknown;
}

const BidButton = ({ words, picture, onPress }: BidButtonProps) => (
  <Tap sinks guard role="button" hitSlop={8} onPress={() => void onPress()} style={s.bid}>
    <Gradient colors={gradients.amber} style={s.ground} />
    <Svga src="images/auction_join_auction.svga" style={s.film} />
    <Img src={picture} width={28} height={28} fit="contain" style={s.clear} />
    <Txt size={16} weight={700} color={colors.white}>
      {words}
    </Txt>
  </Tap>
);

interface PillProps extends Acting {
  words: string;
  onPress?: () => unknown;
  colors?: readonly string[];
}

const Pill = ({ words, onPress, colors: ground = gradients.accent, act }: PillProps) => (
  <Tap sinks guard role="button" hitSlop={8} disabled={!onPress} onPress={() => void onPress?.()} style={s.centre}>
    <Gradient colors={ground} style={s.pill}>
      <ActWords act={act}>
        <Txt size={14} weight={600} color={colors.white}>
          {words}
        </Txt>
      </ActWords>
    </Gradient>
  </Tap>
);

/** Sells the wish to the best bidder, passes it in without one, or clears it once it is sold. */
function EndButton({ room: { auctionRounds: rounds }, auction }: StageProps) {
  useRedraw(auction.rankController);
  if (!auction.infoController.gift || !rounds) return null;
  const [words, picture, ask] =
    auction.getAuctionState() === 1
      ? (['结束', 'auction_finish', () => rounds.showClickFinishDialog()] as const)
      : auction.rankController.bidders[0]
        ? (['成交', 'auction_vol_btn', () => rounds.showClickVolDialog()] as const)
        : (['流拍', 'auciton_vol_error_btn', () => rounds.showClickVolErrorDialog()] as const);
  return (
    <Tap sinks guard role="button" onPress={() => void ask()} style={s.end}>
      <ActWords act={rounds.ending} style={s.hammer}>
        <Img src={`images/${picture}.png`} width={44} height={44} style={s.clear} />
        <View style={s.word}>
          <Txt size={12} weight={600} color={colors.white}>
            {words}
          </Txt>
        </View>
      </ActWords>
    </Tap>
  );
}

const WAITING = gradients.dusk;

const s = sheet({
  rank: { position: 'absolute', top: 4, right: 14 },
  centre: { position: 'absolute', top: 115, height: 30, minWidth: 86 },
  bid: {
    position: 'absolute',
    top: 110,
    width: 112,
    height: 38,
    paddingRight: 6,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
  },
  ground: { position: 'absolute', left: 7, top: 4, width: 98, height: 30, borderRadius: 15 },
  film: { position: 'absolute', left: 0, top: 0, width: 112, height: 38 },
  pill: {
    height: 30,
    paddingHorizontal: 14,
    borderRadius: 15,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
  },
  end: { position: 'absolute', top: 62, right: 9 },
  hammer: { flexDirection: 'column' },
  word: { marginTop: -9, paddingHorizontal: 7, borderRadius: 8, backgroundColor: colors.dusk },
  clear: { backgroundColor: 'transparent' },
});
