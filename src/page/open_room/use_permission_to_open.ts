import { useEffect, useState } from 'react';
import { roomAction } from '#/api/room_action';
import { here, nav, whileHere } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { HOME } from '#/features/room/room_pages';
import { showMatchmakerAgreement } from './matchmaker_agreement';

/** Asks the server whether the user may open a room, and which kinds. Redraws the page with the answer. */
export function usePermissionToOpen() {
  const [, redraw] = useState(false);
  useEffect(() => {
    let isShown = true;
    const check = async () => {
      const isHere = here();
      await DorvZTConfigManager.instance.refresh('live_room_status');
      if (!isShown) return;
      redraw(true);
      if (!isHere() || !DorvZTConfigManager.instance.liveDatingStatus?.isAllClosed) return;
      await showConfirmDialog({ title: '暂时无法开播', singleButton: true }, { mustAnswer: true });
      nav.popUntil(HOME);
    };
    const askToAgree = async () => {
      const answer = await whileHere(roomAction.getAgreementStatus());
      if (answer?.read(({ status }) => status === 0)) showMatchmakerAgreement();
    };
    void check();
    void askToAgree();
    return () => {
      isShown = false;
    };
  }, []);
}
