import { useState } from 'react';
import { LinkCardType } from '#/api/room/cards';
import { roomAction } from '#/api/room_action';
import { useEvent } from '#/base/controller';
import { here, useRoute } from '#/base/navigation';
import { FREE_MIC, InviteWrap } from '#/components/invite_wrap';
import { permissionUtil } from '#/components/permission_util';
import { type ShownGuide, trackMicGuide } from '#/control/track/track_guides';
import type { RoomController } from '#/features/room/room_controller';
import { offerRecharge } from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { GuideFace } from './guide_face';

/** In diamonds: what a man without a mic card needs to ask for the mic. */
const LEAST = 20;

interface InviteProps {
  room: RoomController;
  /** About the host. */
  guide: ShownGuide;
  text: string;
}

/** Invites a viewer to the mic in the host's name. */
export const showLinkInviteDialog = (room: RoomController, guide: ShownGuide, text: string) =>
  showQuestion(<LinkInviteDialog room={room} guide={guide} text={text} />, { isUnasked: true });

function LinkInviteDialog({ room, guide, text }: InviteProps) {
  const route = useRoute();
  const [linkCards, setLinkCards] = useState(room.roomInfo.linkCard ?? 0);
  const [isFree] = useState(linkCards > 0 && !isWoman());
  useEvent('refresh_link_card', async () => {
    const held = await roomAction.doGetLinkCardCount(room.kind.isPrivate ? LinkCardType.private : LinkCardType.live);
    if (held !== undefined) setLinkCards(held);
  });
  const accept = () => {
    route.close();
    trackMicGuide.accept({ ...guide, linkCards });
    void comeToMic(room, linkCards);
  };
  const refuse = () => {
    trackMicGuide.later(guide);
    route.close();
  };
  return (
    <InviteWrap
      sendUser={guide.user}
      face={<GuideFace user={guide.user} size={72} onTap={() => trackMicGuide.head(guide)} />}
      content={text}
      acceptText={isFree ? FREE_MIC : '接受相亲'}
      onAccept={accept}
      onRefuse={refuse}
    />
  );
}

const isWoman = () => Dadavav.instance.currentLogonUser?.gender === Gender.female;

async function comeToMic(room: RoomController, linkCards: number) {
  if (!room.applying.checkUserCanJoinLiveDirectly(Dadavav.instance.currentLogonUser))
    return showToastWidget('很抱歉，麦上已有其他嘉宾');
  const isFree = linkCards > 0 || isWoman() || room.membership.paysMic;
  const { balance } = payAdapter;
  if (!isFree && balance && balance.diamond.num < LEAST) return offerRecharge({ isHere: here() });
  if (!(await permissionUtil.checkPublishPermission())) return showToastWidget('未开启相机和麦克风权限，无法上麦');
  await room.applying.requestJoinLive({ beInvitedByHost: true, manual: true });
  void payAdapter.getMyBalance();
}
