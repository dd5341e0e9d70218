import { useState } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { trackDynamicV2ZanClick } from '#/control/track/track_dynamic';
import type { DynamicInfo } from '#/model/moment';
import { likeMoment, momentLikes } from './likes';
import type { MomentLook } from './looks';

interface LikeButtonProps {
  moment: DynamicInfo;
  fromPage?: string;
  look: MomentLook;
}

export function DynamicCardLikeBtn({ moment, fromPage, look }: LikeButtonProps) {
  useRedraw(momentLikes);
  const [isPlaying, setPlaying] = useState(false);
  const { isLike, likeNum = 0 } = moment;
  const like = () =>
    likeMoment(moment, () => {
      if (!moment.isLike) return;
      setPlaying(true);
      trackDynamicV2ZanClick(fromPage);
    });
  return (
    <Tap role="button" aria-label={isLike === 1 ? '取消点赞' : '点赞'} onPress={like} style={s.button}>
      <View style={s.sign}>
        {isPlaying ? (
          <Svga src={look.liking} once onDone={() => setPlaying(false)} style={s.sign} />
        ) : (
          <ActWords act={momentLikes} to={moment.id} color={look.soft}>
            <Img src={isLike === 1 ? 'images/dynamic_like.png' : look.unliked} width={40} height={40} />
          </ActWords>
        )}
      </View>
      <Txt size={12} color={isLike === 1 ? colors.accent : look.soft}>
        {likeNum > 0 ? likeNum : '点赞'}
      </Txt>
    </Tap>
  );
}

const s = sheet({
  button: { flexDirection: 'row', alignItems: 'center', width: 80, height: 40 },
  sign: { width: 40, height: 40 },
});
