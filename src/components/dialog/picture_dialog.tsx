import { View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { CloseMark } from '#/components/close_mark';
import { JhButton } from '#/components/jh_button';
import { type QuestionLook, showQuestion } from '#/utils/dialog_util';
import { Card, Words } from './card';

const WIDTH = 320;

interface PictureDialogProps {
  /** One of the app's pictures. */
  imageAsset: string;
  imageWidth: number;
  title: string;
  /** Smaller lines below the title. */
  text?: string;
  btnText: string;
  btnSubText?: string;
}

/** Explains with a picture what is needed first. True if the button was tapped, false for the cross. */
export const showPictureDialog = (props: PictureDialogProps, look?: QuestionLook) =>
  showQuestion<boolean>(<PictureDialog {...props} />, look);

function PictureDialog({ imageAsset, imageWidth, title, text, btnText, btnSubText }: PictureDialogProps) {
  const route = useRoute();
  return (
    <Card width={WIDTH}>
      <View style={s.content}>
        <Img src={imageAsset} width={imageWidth} style={imageWidth < WIDTH && s.narrow} />
        <Words size={text ? 18 : 16} weight={600} color={colors.ink} style={s.title}>
          {title}
        </Words>
        {!!text && (
          <Words size={14} color={colors.faint} style={s.more}>
            {text}
          </Words>
        )}
        <JhButton
          guard
          width={180}
          text={btnText}
          note={btnSubText}
          onPressed={() => route.close(true)}
          style={s.button}
        />
      </View>
      <Tap guard accessibilityLabel="关闭" onPress={() => route.close(false)} style={s.close}>
        <CloseMark />
      </Tap>
    </Card>
  );
}

const s = sheet({
  content: { alignItems: 'center', paddingBottom: 30 },
  narrow: { marginTop: 16 },
  title: { marginHorizontal: 30 },
  more: { marginTop: 8, marginHorizontal: 24 },
  button: { marginTop: 24 },
  close: { position: 'absolute', right: 4, top: 4, padding: 5 },
});
