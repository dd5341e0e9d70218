import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Gender } from '#/model/gender';
import { UserAvatar } from './user_avatar';

type FramedAvatarProps = Pick<ComponentProps<typeof UserAvatar>, 'user' | 'fromPage' | 'jumpToSpecialFunc'>;

/** A portrait in a list. The colour of its ring tells the gender. */
export const FramedAvatar = (props: FramedAvatarProps) => (
  <View style={s.face}>
    <UserAvatar {...props} size={44} showUserTag={false} showOnliveText={false} />
    <Img
      src={`images/auction_select_${props.user.gender === Gender.female ? 'female' : 'male'}.png`}
      width={50}
      height={50}
      style={s.frame}
    />
  </View>
);

const s = sheet({
  face: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
  frame: { position: 'absolute', backgroundColor: 'transparent', pointerEvents: 'none' },
});
