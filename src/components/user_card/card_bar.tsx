import { Fragment } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import type { Act } from '#/control/act';
import { CardActions } from './card_actions';
import type { UserCard } from './user_card';

interface BarButton {
  title: string;
  onPress: () => void;
  color?: string;
  act?: Act<[boolean]>;
}

/** What one can do about somebody without any right over him. */
export function CardBar({ card }: { card: UserCard }) {
  const actions = useModel(() => new CardActions(card));
  const buttons = buttonsOf(actions);
  return (
    <View style={s.bar}>
      {buttons.map(({ title, onPress, color = colors.ink, act }, i) => (
        <Fragment key={title}>
          {i > 0 && <View style={s.line} />}
          <Tap role="button" onPress={onPress} style={s.button}>
            <ActWords act={act} color={colors.faint}>
              <Txt size={15} weight={500} color={color}>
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
  const { card, follow } = actions;
  const { roomInfo, fromPage, isFollow, isFriend, roomController } = card;
  const isInLiveRoom = fromPage === 'live_room' && !roomInfo?.kind.isKaraoke;
  const buttons: (BarButton | false | undefined)[] = [
    !(isInLiveRoom && roomInfo?.kind.isCall) && { title: '@TA', onPress: () => actions.noticeUser() },
    !isInLiveRoom && isFollow === false && { title: '关注', onPress: () => void follow.run(true), act: follow },
    (isInLiveRoom || isFollow) && actions.canAddFriend && { title: '加密友', onPress: () => actions.addFriends() },
    !isInLiveRoom &&
      isFollow &&
      isFriend &&
      actions.followedHere && { title: '已关注', onPress: () => void follow.run(false), act: follow },
    roomController && { title: '送礼物', onPress: () => actions.sendGift(), color: colors.accent },
  ];
  return buttons.filter((button) => !!button);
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
  line: { width: 0.5, height: 16, backgroundColor: '#dcd7e2' },
});
