import { useReducer } from 'react';
import { View } from 'react-native';
import { overPhoneBar, sheet } from '#/base/screen';
import { gradients } from '#/base/theme';
import { ClampedText } from '#/base/views/clamped_text';
import { Gradient } from '#/base/views/gradient';
import type { DynamicInfo } from '#/model/moment';
import { DynamicCardBottom } from './card_bar';
import { DynamicCardHeaderExtendedPhoto } from './card_header';
import { showCommentSheet } from './comment_sheet';
import { looks } from './looks';

/** The author, text and buttons of a moment, below its photos. */
export function PhotoCaption({ moment }: { moment: DynamicInfo }) {
  const [, redraw] = useReducer((times: number) => times + 1, 0);
  const { ink, link } = looks.photo;
  const text = moment.content?.text;
  return (
    <Gradient colors={gradients.shade} direction="down" style={s.ground}>
      <DynamicCardHeaderExtendedPhoto moment={moment} />
      {!!text && (
        <View style={s.text}>
          <ClampedText text={text} lines={3} more="展开" less="收起" color={ink} linkColor={link} />
        </View>
      )}
      <DynamicCardBottom
        moment={moment}
        look={looks.photo}
        onComment={() => void showCommentSheet(moment).then(redraw)}
      />
    </Gradient>
  );
}

const s = sheet({
  ground: { width: 375, paddingTop: 30, paddingBottom: overPhoneBar(35) },
  text: { marginTop: 8, marginLeft: 16, marginRight: 12 },
});
