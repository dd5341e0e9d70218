import { Fragment } from 'react';
import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';
import { applying } from '#/features/clubs/membership';
import { CardActions } from './card_actions';
import type { UserCard } from './user_card';

interface BarButton extends Acting {
  title: string;
  onPress: () => void;
  color?: string;
}

/** The buttons at the card's foot. */
export function CardBar({ card }: { card: UserCard }) {
  const actions = useModel(() => new CardActions(card));
  useRedraw(card.roomController?.chatRoom);
  const buttons = buttonsOf(actions);
  return (
    <View style={s.bar}>
      {buttons.map(({ title, onPress, color = colors.ink, ...acting }, i) => (
        <Fragment key={title}>
          {i > 0 && <View style={s.line} />}
          <Tap role="button" onPress={onPress} style={s.button}>
            <ActWords {...acting} color={colors.faint}>
              <Txt size={16} weight={500} color={color}>
                {title}
              </Txt>
            </ActWords>
          </Tap>
        </Fragment>
      ))}
    </View>
  );
}

function buttonsOf(actions: CardActions): BarButton[] {
  const { card, club } = actions;
  const { roomInfo, isInLiveRoom, isFollow } = card;
  const buttons: (BarButton | false | undefined)[] = [
    !(isInLiveRoom && roomInfo?.kind.isCall) && { title: '@TA', onPress: () => actions.noticeUser() },
    !isInLiveRoom && followButtonOf(actions),
    (isInLiveRoom || isFollow) && actions.canAddFriend && { title: '加密友', onPress: () => actions.addFriends() },
    club && { title: '+相亲吧', onPress: () => void actions.join(club), act: applying, to: club.gid },
    appointmentOf(card),
    actions.canGive && { title: '送礼物', onPress: () => actions.sendGift(), color: colors.accent },
  ];
  return buttons.filter((button) => !!button);
}

/** Once the relation has loaded. Unfollowing is offered for close friends who were followed on this card. */
function followButtonOf({ card, follow, followedHere }: CardActions): BarButton | undefined {
  const { isFollow, isFriend } = card;
  if (isFollow === false) return { title: '关注', onPress: () => void follow.run(true), act: follow };
  if (isFollow && isFriend && followedHere)
    return { title: '已关注', onPress: () => void follow.run(false), act: follow };
}

/** In chat rooms: makes the shown user a manager, or ends that. */
function appointmentOf({ isRoomManager, roomController, userInfo: user }: UserCard): BarButton | undefined {
  const chat = roomController?.chatRoom;
  if (!chat || !isRoomManager) return;
  const { appointing } = chat.managers;
  const title = chat.checkUserIsManager(user.id) ? '取消管理' : '设为管理';
  return { title, onPress: () => void appointing.run(user), act: appointing, to: user.id };
}

const s = sheet({
  bar: {
    alignSelf: 'stretch',
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    borderTopWidth: 0.5,
    borderColor: colors.line,
  },
  button: { flex: 1, height: 50, alignItems: 'center', justifyContent: 'center' },
  line: { width: 0.5, height: 16, backgroundColor: colors.off },
});
