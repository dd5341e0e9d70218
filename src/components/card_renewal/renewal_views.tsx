import type { ReactNode } from 'react';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Gradient } from '#/base/views/gradient';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { belowSeats } from '#/components/room/below_seats';
import type { FeatureViews, RoomViewProps } from '#/components/room/feature_views';
import { WebPageDialog } from '#/components/web/web_page_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { TrackRenewMaidian } from '#/control/track/track_room';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** The guest sees how long he may stay, and what it costs to stay longer. */
function LinkCardRechargeWidget({ room }: RoomViewProps) {
  const { cardRenewal } = room;
  useRedraw(cardRenewal);
  const { guest, remaining, renewal } = cardRenewal;
  if (!guest || !remaining || room.isOwner) return null;
  return (
    <Bar colors={ORANGE}>
      <Txt {...words} style={s.words}>
        <Seconds left={remaining} />
        后将下麦，续费后不限时
      </Txt>
      <Tap sinks role="button" hitSlop={6} onPress={() => cardRenewal.renew()} style={s.button}>
        <ActWords act={renewal} to={guest.streamId} color={DARK}>
          <Txt size={13} weight={600} color={DARK}>
            {`${DorvZTConfigManager.instance.renewCost}钻续费 >`}
          </Txt>
        </ActWords>
      </Tap>
    </Bar>
  );
}

/** The host sees what that would bring, and has brought. */
function LinkCardRenewReward({ room }: RoomViewProps) {
  const { cardRenewal } = room;
  useRedraw(cardRenewal);
  if (!room.isOwner) return null;
  const { remaining, isRewarded } = cardRenewal;
  const { rewardAmount } = DorvZTConfigManager.instance;
  const host = Dadavav.instance.currentLogonUser?.gender === Gender.male ? '月老' : '红娘';
  if (isRewarded)
    return (
      <Bar colors={PINK}>
        <Txt {...words} style={[s.words, s.alone]}>{`用户续费成功，${host}获得${rewardAmount}!`}</Txt>
      </Bar>
    );
  if (!remaining) return null;
  return (
    <Bar colors={ORANGE}>
      <Txt {...words} style={s.words}>
        用户在 <Seconds left={remaining} />
        {`内成功续费，\n${host}将获得${rewardAmount}`}
      </Txt>
      <Tap sinks guard role="button" hitSlop={6} onPress={showDetails} style={s.button}>
        <Txt size={13} weight={600} color={DARK}>
          查看
        </Txt>
      </Tap>
    </Bar>
  );
}

function showDetails() {
  void WebPageDialog.show(ConfigUrlTool.serviceUrl('/banner/202007/new-user-recept/index.html'), { height: 600 });
  TrackRenewMaidian.trackRenewRewardClick();
}

export const renewalViews = {
  cardRenewal: belowSeats(LinkCardRechargeWidget),
  renewalReward: belowSeats(LinkCardRenewReward),
} satisfies FeatureViews;

const Bar = ({ colors, children }: { colors: string[]; children: ReactNode }) => (
  <Gradient colors={colors} style={s.bar}>
    {children}
  </Gradient>
);

const words = { size: 12, color: '#ffffff', lines: 2 };
const Seconds = ({ left }: { left: number }) => (
  <Txt size={14} weight={700} color="#ffffff" style={s.seconds}>{`${left}s `}</Txt>
);

const ORANGE = ['#ff9a4d', '#ff6a3c'];
const PINK = ['#ff8fb0', '#ff3f74'];
const DARK = '#8a3d00';
const s = sheet({
  bar: {
    width: 295, // beside it floats the room's web page
    height: 42,
    paddingLeft: 14,
    paddingRight: 6,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 21,
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.5)',
  },
  words: { flex: 1, lineHeight: 17 },
  alone: { textAlign: 'center' },
  seconds: { fontVariant: ['tabular-nums'] },
  button: {
    height: 28,
    marginLeft: 8,
    paddingHorizontal: 12,
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: '#ffe27a',
  },
});
