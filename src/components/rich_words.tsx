import { maidianApi } from '#/api/maidian';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { showPhotoView } from '#/components/photo_view/extend_photo_view';
import { inline } from '#/components/tag/inline';
import type { DeltaData } from '#/model/rich_text';
import { hexToColor } from '#/utils/common_util';

const LINK = colors.link;

interface RichWordsProps {
  spans: readonly DeltaData[];
  /** What a tap on a link does. */
  follow: (link: string) => void;
  /** In tips a link can lead to a page instead. They count their taps themselves. */
  followPage?: (uri: string) => void;
}

/** Words and pictures of a rich text from the server, within a line of text. Unknown kinds of spans are left out. */
export function RichWords({ spans, follow, followPage }: RichWordsProps) {
  return spans.map(({ insert, attributes }, i) => {
    const key = `${i} ${insert}`;
    if (!attributes) return <Txt key={key}>{insert}</Txt>;
    const { type, event, jumpUri, fontColor, fontSize, fontWeight, source = '', width = 0, height = 0 } = attributes;
    if (type === 'text') {
      const open = () => {
        if (followPage && jumpUri) return followPage(jumpUri);
        if (!followPage) maidianApi.upload('message_newuser_click', 'click', { word: insert });
        follow(event ?? '');
      };
      const leadsOn = event || (followPage && jumpUri);
      const colour = fontColor === '' ? LINK : hexToColor(fontColor);
      const weight = fontWeight === 1 ? 600 : 500;
      return (
        <Txt key={key} size={fontSize || 14} weight={weight} color={colour} onPress={leadsOn ? open : undefined}>
          {insert}
        </Txt>
      );
    }
    if (type !== 'image' || !source) return null;
    const open = () => (event ? follow(event) : void showPhotoView({ photos: [source], index: 0 }));
    return (
      <Txt key={key} onPress={open}>
        <Img src={source} fit="contain" style={[inline, { width, height }]} />
      </Txt>
    );
  });
}
