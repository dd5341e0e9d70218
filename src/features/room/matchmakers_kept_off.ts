import { showConfirmDialog } from '#/components/dialog/confirm_dialog';

/** Matchmakers can't be guests in rooms for three. */
export const showMatchmakersKeptOff = () =>
  showConfirmDialog({
    content: '红娘/月老不可在普通三人间上男女嘉宾麦位（专属三人间、交友间不限制）',
    singleButton: true,
    confirmText: '知道了',
  });
