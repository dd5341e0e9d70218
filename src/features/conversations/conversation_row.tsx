import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { UnreadNumberWidget } from '#/components/badge/unread_number';
import { When } from '#/components/when';
import { getSendTime } from '#/utils/time_util';
import type { ImConversationItemController } from './conversation_item';
import { type ConversationLook, looks, type OwnLook } from './looks';
import type { ConversationModel } from './models';

type Look = ConversationLook<ConversationModel> | OwnLook<ConversationModel>;

interface RowProps {
  row: ImConversationItemController;
  /** In a list with looks of its own. */
  look?: Look;
}

/** A row of the list: title, latest message, its time, and the number of unread ones. */
export function ConversationRow({ row, look = looks[row.item.kind] as Look }: RowProps) {
  useRedraw(row);
  const { item } = row;
  if ('Row' in look) return <look.Row item={item} />;
  const { Avatar, Mark, Tags, Digest, open, hold } = look;
  const time = item.showMessageSendTime ? item.messageSendTime : 0;
  return (
    <Tap guard="own" role="button" onPress={() => open(row)} onLongPress={hold && (() => hold(row))} style={s.row}>
      {typeof Avatar === 'string' ? (
        <Img src={`images/${Avatar}.png`} width={52} height={52} style={s.clear} />
      ) : (
        <Avatar item={item} />
      )}
      <View style={s.words}>
        <View style={s.line}>
          {Mark && <Mark item={item} />}
          <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.title}>
            {item.title}
          </Txt>
          {Tags && <Tags item={item} />}
          <View style={s.room} />
          {time > 0 && (
            <Txt size={12} color={colors.faint}>
              <When tell={() => getSendTime(time)} />
            </Txt>
          )}
        </View>
        <View style={s.line}>
          <View style={s.digest}>
            <Digest item={item} />
          </View>
          <Unread item={item} />
        </View>
      </View>
    </Tap>
  );
}

function Unread({ item: { isNotificationBlocked, unreadMessageCount: count } }: { item: ConversationModel }) {
  if (!isNotificationBlocked) return <UnreadNumberWidget count={count} />;
  return (
    <>
      <Icon name="speaker-slash-fill" size={14} color={colors.faint} />
      {count > 0 && <View style={s.dot} />}
    </>
  );
}

const s = sheet({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, height: 76, paddingHorizontal: 16 },
  clear: { backgroundColor: 'transparent' },
  words: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', height: 22 },
  title: { flexShrink: 1 },
  room: { flexGrow: 1, minWidth: 10 },
  digest: { flex: 1, marginRight: 10 },
  dot: { width: 8, height: 8, marginLeft: 4, borderRadius: 4, backgroundColor: colors.accent },
});
