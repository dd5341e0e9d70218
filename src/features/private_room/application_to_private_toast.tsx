import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { showDialog, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Card, Words } from '#/components/dialog/card';
import { IconCard } from '#/components/dialog/icon_card';
import { permissionUtil } from '#/components/permission_util';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { sendRequestToJoinRoomPrivateCtrlMsg } from '#/control/message/sending';
import { TrackConvertPrivate } from '#/features/room/track_convert_private';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { showInsufficientMoney } from '#/features/wallet/recharge/insufficient_money';
import { showToastWidget } from '#/utils/toast/toast_util';
import { hintsFor } from './application_texts';
import type { Application } from './enter_private_room';

/** Tells a man what the mic of a private room costs, and sends his request to the host. True once it was sent. */
export const showApplication = (application: Application): Promise<boolean | undefined> =>
  showDialog<boolean>(<ApplicationToPrivateToast {...application} />);

function ApplicationToPrivateToast(application: Application) {
  const route = useRoute();
  const { title, hint, price, button } = hintsFor(application);
  const asking = useModel(
    () =>
      new Act(async () => {
        TrackConvertPrivate.trackListApplyAppointmentClick();
        const diamonds = await lackingDiamonds(application);
        if (!route.isCurrent) return;
        if (diamonds !== undefined) {
          route.close();
          return showInsufficientMoney(diamonds, () => void showChargeDialog());
        }
        if (!(await permissionUtil.checkPublishPermission()))
          return showToastWidget('未开启相机和麦克风权限，无法申请专属私密约会');
        if (!route.isCurrent) return;
        const { room, jumpSource, sourceParam } = application;
        void sendRequestToJoinRoomPrivateCtrlMsg(room, jumpSource, sourceParam);
        route.close(true);
      }),
  );
  return (
    <Card>
      <IconCard
        icon={application.room.kind.hasPictures ? 'video-camera-fill' : 'microphone-fill'}
        ground={gradients.accent}
        title={title}
        button={button}
        act={asking}
        onPress={() => void asking.run()}
      >
        <View style={s.hints}>
          {hint.split(/(?<=～)/).map((sentence) => (
            <Words key={sentence} size={14} color={colors.faint}>
              {sentence}
            </Words>
          ))}
          {!!price && (
            <Words size={14} weight={500} color={colors.amber}>
              {price}
            </Words>
          )}
        </View>
      </IconCard>
    </Card>
  );
}

/** The user's diamonds if they are too few. Undefined if the user can pay, needn't, or the server doesn't answer. */
async function lackingDiamonds({ room, freeMinutes, linkCardCount }: Application): Promise<number | undefined> {
  const prices = DorvZTConfigManager.instance.privateRoomJoinLiveConfig;
  if (room.kind.hasPictures ? freeMinutes + linkCardCount > 0 : prices.privateVoiceRoomFirstMinuteFree !== 0) return;
  const diamonds = (await payAdapter.getMyBalance())?.diamond.num;
  if (diamonds !== undefined && diamonds < prices.minuteOf(room.kind)) return diamonds;
}

const s = sheet({ hints: { minHeight: 44, gap: 6 } });
