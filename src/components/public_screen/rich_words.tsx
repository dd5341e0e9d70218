import { useContext } from 'react';
import { maidianApi } from '#/api/maidian';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { showPhotoView } from '#/components/photo_view/extend_photo_view';
import { inline } from '#/components/tag/inline';
import type { DeltaData } from '#/model/rich_text';
import type { RoomInfo } from '#/model/room';
import { hexToColor } from '#/utils/common_util';
import { RowRoom } from './message_frame';
import { openLink } from './message_taps';

const LINK = '#2196f3';

/** Words and pictures as the server sets them, within a line of text. Of a kind that isn't known, a span stays away. */
export function RichWords({ spans }: { spans: readonly DeltaData[] }) {
  const room = useContext(RowRoom) as RoomInfo;
  return spans.map(({ insert, attributes }, i) => {
    const key = `${i} ${insert}`;
    if (!attributes) return <Txt key={key}>{insert}</Txt>;
    const { type, event, fontColor, fontSize, fontWeight, source = '', width = 0, height = 0 } = attributes;
    if (type === 'text') {
      const follow = () => {
        maidianApi.upload('message_newuser_click', 'click', { word: insert });
        openLink(event, room);
      };
      const colour = fontColor === '' ? LINK : hexToColor(fontColor);
      const weight = fontWeight === 1 ? 600 : 500;
      return (
        <Txt key={key} size={fontSize || 14} weight={weight} color={colour} onPress={event ? follow : undefined}>
          {insert}
        </Txt>
      );
    }
    if (type !== 'image' || !source) return null;
    const look = () => (event ? openLink(event, room) : void showPhotoView({ photos: [source], index: 0 }));
    return (
      <Txt key={key} onPress={look}>
        <Img src={source} fit="contain" style={[inline, { width, height }]} />
      </Txt>
    );
  });
}
