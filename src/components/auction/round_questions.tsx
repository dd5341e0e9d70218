import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Words } from '#/components/dialog/card';
import { type PopAlterProps, showPopAlter } from '#/components/dialog/pop_alter';
import type { AuctionController } from './auction_controller';

/** Bids go on while the host thinks: he sells to whoever leads by then. */
export const askToSell = (auction: AuctionController) =>
  isSure({ title: '提示', contentWidget: <Deal auction={auction} /> });

export const askToPassIn = () => isSure({ title: '提示', content: '流拍将清除此次的心愿信息，确定要这么做么？' });

export const askToFinish = () =>
  isSure({ title: '提示', content: '结束心愿后将清除此次的所有心愿信息，确定要结束并开始新的心愿吗？' });

export const askToLock = () => isSure({ content: '锁定麦序后，该房间的主持人无法上该位置' });

async function isSure(question: Omit<PopAlterProps, 'buttonList'>): Promise<boolean> {
  const buttonList = [{ title: '取消' }, { title: '确定', textStyle: { color: colors.accent } }];
  return (await showPopAlter({ ...question, buttonList }, { mustAnswer: true })) === '确定';
}

function Deal({ auction: { infoController: info, rankController: rank } }: { auction: AuctionController }) {
  useRedraw(rank);
  const [bidder, auctioneer] = [rank.bidders[0]?.nick ?? '', info.auctioneer?.nick ?? ''];
  const words = `达成后${bidder}与${auctioneer}成为（${info.goodsName ?? ''}），确定要这么做么？`;
  return (
    <Words color="#2a2a2a" style={s.deal}>
      {words}
    </Words>
  );
}

const s = sheet({ deal: { marginHorizontal: 16, marginBottom: 32.5 } });
