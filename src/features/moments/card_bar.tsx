import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { trackDynamicV2CommentClick } from '#/control/track/track_dynamic';
import { Dadavav, isMe } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';
import { greetAuthor, greetings } from './greet';
import { DynamicCardLikeBtn } from './like_button';
import { looks, type MomentLook } from './looks';
import { offerToTakeDown } from './remove_moment';

interface CardBarProps {
  moment: DynamicInfo;
  /** The card's place in its list. */
  index?: number;
  fromPage?: string;
  look?: MomentLook;
  onComment: () => void;
}

/** The buttons at the bottom of a moment's card. */
export function DynamicCardBottom({ moment, index = 0, fromPage = '', look = looks.page, onComment }: CardBarProps) {
  const comment = () => {
    onComment();
    trackDynamicV2CommentClick(fromPage);
  };
  return (
    <View style={s.bar}>
      <DynamicCardLikeBtn moment={moment} fromPage={fromPage} look={look} />
      <Tap role="button" aria-label="评论" onPress={comment} style={s.comment}>
        <Img src={look.comment} width={40} height={40} />
        <Txt size={12} color={look.soft}>
          {moment.commentNum > 0 ? moment.commentNum : '评论'}
        </Txt>
      </Tap>
      <View style={s.space} />
      <GreetButton moment={moment} index={index} fromPage={fromPage} look={look} />
      {look === looks.page && Dadavav.instance.isAdminUser() && (
        <Tap role="button" onPress={() => void offerToTakeDown(moment)} style={s.tool}>
          <Txt size={12} color={colors.muted}>
            督导工具
          </Txt>
        </Tap>
      )}
    </View>
  );
}

type GreetProps = Required<Omit<CardBarProps, 'onComment'>>;

function GreetButton({ moment: { user }, index, fromPage, look }: GreetProps) {
  useRedraw(greetings);
  if (!user || isMe(user.id)) return null;
  return (
    <JhButton
      text={user.isLike ? '发消息' : '打招呼'}
      kind={user.isLike ? look.write : look.greet}
      size="small"
      width={68}
      act={greetings}
      to={user.id}
      onPressed={() => greetAuthor(user, { fromPage, index, showVideoIcon: look === looks.page })}
    />
  );
}

const s = sheet({
  bar: { flexDirection: 'row', alignItems: 'center', height: 48, paddingLeft: 6, paddingRight: 16 },
  comment: { flexDirection: 'row', alignItems: 'center', width: 80, height: 40 },
  space: { flex: 1 },
  tool: {
    height: 28,
    marginLeft: 8,
    paddingHorizontal: 8,
    borderRadius: 8,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
});
