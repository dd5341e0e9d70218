import { useRedraw } from '#/base/controller';
import { colors } from '#/base/theme';
import { Words } from '#/components/dialog/card';
import { type ConfirmDialogProps, showConfirmDialog } from '#/components/dialog/confirm_dialog';
import type { AuctionController } from './auction_controller';

/** Bids go on while the host thinks: he sells to whoever leads by then. */
export const askToSell = (auction: AuctionController) => isSure({ title: '提示', content: <Deal auction={auction} /> });

export const askToPassIn = () => isSure({ title: '提示', content: '流拍将清除此次的心愿信息，确定要这么做么？' });

export const askToFinish = () =>
  isSure({ title: '提示', content: '结束心愿后将清除此次的所有心愿信息，确定要结束并开始新的心愿吗？' });

export const askToLock = () => isSure({ content: '锁定麦序后，该房间的主持人无法上该位置' });

const isSure = async (question: ConfirmDialogProps) => !!(await showConfirmDialog(question, { mustAnswer: true }));

function Deal({ auction: { infoController: info, rankController: rank } }: { auction: AuctionController }) {
  useRedraw(rank);
  const [bidder, auctioneer] = [rank.bidders[0]?.nick ?? '', info.auctioneer?.nick ?? ''];
  const words = `达成后${bidder}与${auctioneer}成为（${info.goodsName ?? ''}），确定要这么做么？`;
  return (
    <Words size={14} color={colors.muted}>
      {words}
    </Words>
  );
}
