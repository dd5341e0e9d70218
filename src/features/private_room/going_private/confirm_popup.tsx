import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { Words } from '#/components/dialog/card';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { LeavingPopup } from '#/features/leaving_together/leaving_popup';
import { Turning } from '#/features/room/room_turns';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import type { PrivateConversion, PrivateRequest } from './private_conversion';

interface PopupProps {
  conversion: PrivateConversion;
  request?: PrivateRequest;
}

/** Without a request it only says that the host is opening the private room. */
export const conversionPopup = (conversion: PrivateConversion, request?: PrivateRequest) => (
  <ConfirmPopupWidget conversion={conversion} request={request} />
);

function ConfirmPopupWidget({ conversion, request }: PopupProps) {
  useRedraw(conversion);
  if (!request || conversion.isConverting) return <ConvertToLoadingWidget />;
  const { price, roomInfo, words } = conversion;
  const isHost = ({ id }: UserInfo) => id === roomInfo.creatorId;
  const placeOf = (user: UserInfo) => (isHost(user) ? 0 : user.gender === Gender.male ? 1 : 2);
  return (
    <LeavingPopup
      leaving={conversion}
      request={request}
      title={words.title}
      tips={tipsOf(conversion, request)}
      people={[...request.people].sort((one, other) => placeOf(one) - placeOf(other))}
      colorOf={(user) => (isHost(user) ? colors.accent : colors.good)}
      price={price}
    >
      {words.hasRemark && <Remark conversion={conversion} />}
    </LeavingPopup>
  );
}

function tipsOf({ roomInfo: { creatorId }, words }: PrivateConversion, { sendUser }: PrivateRequest): string {
  if (isMe(sendUser.id)) return '等待其他用户同意申请';
  if (sendUser.id === creatorId) return words.hostAsks;
  if (isMe(creatorId))
    return `${sendUser.gender === Gender.male ? '男' : '女'}嘉宾 ${sendUser.nick} ${words.guestAsks}`;
  return `聊的不错，嘉宾：${sendUser.nick}，邀请去专属房间聊聊`;
}

/** The price, and a note on the guests' intimacy. */
function Remark({ conversion: { room } }: PopupProps) {
  const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  const note = room.sayLove.transPrivateRoomHeartTips({ isNeedEncircle: true });
  const { privateRoomJoinLiveCost: minute } = DorvZTConfigManager.instance.privateRoomJoinLiveConfig;
  const isCosting = room.isOwner || isMan;
  if (!isCosting && !note) return null;
  return (
    <Words size={12} color={colors.faint} style={s.remark}>
      {room.isOwner && `注：男性用户每分钟消耗${minute}钻石`}
      {room.isOwner && (
        <Txt size={12} color={colors.accent}>
          {room.roomInfo.hostTitle}获利0.8元
        </Txt>
      )}
      {!room.isOwner && isMan && '前30秒免费约会\n房间为私密房间，其他观众无法进入'}
      {isCosting && note ? `\n${note}` : note}
    </Words>
  );
}

const ConvertToLoadingWidget = () => <Turning text="正在转专属相亲..." />;

const s = sheet({ remark: { marginTop: 4, marginHorizontal: -10 } });
