import { type ConfirmDialogProps, showConfirmDialog } from '#/components/dialog/confirm_dialog';
import type { AuctionController } from './auction_controller';

export function askToSell({ infoController: info, rankController: rank }: AuctionController) {
  const [bidder, auctioneer] = [rank.bidders[0]?.nick ?? '', info.auctioneer?.nick ?? ''];
  const content = `达成后${bidder}与${auctioneer}成为（${info.goodsName ?? ''}），确定要这么做么？`;
  return isSure({ title: '提示', content });
}

export const askToPassIn = () => isSure({ title: '提示', content: '流拍将清除此次的心愿信息，确定要这么做么？' });

export const askToFinish = () =>
  isSure({ title: '提示', content: '结束心愿后将清除此次的所有心愿信息，确定要结束并开始新的心愿吗？' });

export const askToLock = () => isSure({ content: '锁定麦序后，该房间的主持人无法上该位置' });

const isSure = async (question: ConfirmDialogProps) => !!(await showConfirmDialog(question, { mustAnswer: true }));
