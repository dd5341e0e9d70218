import { useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import type { RoomInfo } from '#/model/room';
import { roomOf } from './message_taps';

/** A die that rolls when it is first seen in a room and then shows what was thrown. */
export function ExpressionDice({ picture, thrown, room }: { picture: string; thrown: string; room: RoomInfo }) {
  const [isRolling, setIsRolling] = useState(() => roomOf(room)?.messageController.isNewThrow(thrown) ?? false);
  if (!picture) return null;
  return (
    <View style={s.die}>
      {isRolling ? (
        <Svga src="images/expression_dice.svga" once onDone={() => setIsRolling(false)} style={s.die} />
      ) : (
        <Img src={picture} width={42} height={42} style={s.face} />
      )}
    </View>
  );
}

const s = sheet({ die: { width: 42, height: 42 }, face: { backgroundColor: 'transparent' } });
