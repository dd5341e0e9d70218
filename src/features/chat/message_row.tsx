/*
 * Draws one row of a chat, from the time above it to the mark beside it. `MessageRow` drops rows
 * that have nothing to show, and `Message` takes the view and its frame from the `rows` table by
 * the row's type. Framed messages get an avatar and a sender line, and beside the content
 * `SentMark` for the user's own or `PacketMark` for those of others. The status is changed in
 * place on `rcMsg`, so a change appears only after something redraws the list, as `again` does.
 */
import { type ComponentType, useEffect, useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { Guarded } from '#/base/navigator/guarded';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { When } from '#/components/when';
import { Dadavav, isMe } from '#/model/dadavav';
import { SentStatus } from '#/platform/im/types';
import { BubbleShape } from './bubble_shape';
import { ChatAvatar } from './chat_avatar';
import type { ChatController } from './chat_controller';
import { copy } from './copy';
import { Deliveries } from './deliveries';
import { PacketMark } from './gifts/packet_rows';
import { ImMessagePartialCopy, type ImMessageRow, ImMessageText, type ImMessageType } from './messages';
import { isVisible, type Look, type RowProps, rows } from './rows';
import { sendAgain } from './send';
import { SenderLine } from './sender_line';
import { getReadableTimestampText } from './time_line';

interface MessageRowProps {
  row: ImMessageRow;
  chat: ChatController;
}

/** A message, with its time above it after a pause. */
export function MessageRow({ row, chat }: MessageRowProps) {
  const isMine = isMe(row.sender.id);
  // This comes before the time is considered, so a hidden row leaves no time behind. The list
  // counts its rows and places its times by the same test.
  if (!isVisible(row)) return null;
  // Cards ask for a time by default, even without a message of the service; their timestamp is
  // then 0, which would read as a date in 1970.
  const hasTime = row.showDateTime && row.sentTimestamp > 0;
  return (
    <>
      {hasTime && (
        <Txt size={12} color={colors.faint} style={s.time}>
          <When tell={() => getReadableTimestampText(row.sentTimestamp)} />
        </Txt>
      )}
      <Guarded instead={null}>
        <Message row={row} chat={chat} isMine={isMine} />
      </Guarded>
    </>
  );
}

function Message({ row, chat, isMine }: MessageRowProps & { isMine: boolean }) {
  // TypeScript can't tell that the entry found by `row.type` fits this very row, hence the two
  // casts. They hold as long as each type is listed with its own view.
  const { as, view, isLine } = rows[row.type] as Look<ImMessageType>;
  const Content = view as ComponentType<RowProps<ImMessageRow>>;
  const of = { row, chat, isMine };
  const content = <Content {...of} />;
  // `isLine` lets a kind decide for each message, with the same props as its view, whether it goes
  // without the frame.
  if (as === 'line' || isLine?.(of)) return content;
  if (as === 'bare') return <View style={[s.row, isMine && s.mine]}>{content}</View>;
  // The order here is that of received messages; `row-reverse` mirrors it for the user's own, with
  // the avatar on the right and the mark to the left of the content.
  return (
    <View style={[s.row, isMine && s.mine]}>
      <ChatAvatar user={row.sender} chat={chat} />
      <View style={[s.column, isMine && s.mineColumn]}>
        <SenderLine user={row.sender} chat={chat} isMine={isMine} />
        <View style={[s.beside, isMine && s.mine]}>
          {as === 'bubble' ? (
            <Bubble row={row} isMine={isMine}>
              {content}
            </Bubble>
          ) : (
            content
          )}
          {isMine ? <SentMark row={row} chat={chat} /> : <PacketMark row={row} />}
        </View>
      </View>
    </View>
  );
}

/** A long press copies the text. */
function Bubble({ row, isMine, children }: { row: ImMessageRow; isMine: boolean; children: React.ReactNode }) {
  // A partial copy yields its full text, and rich text its plain words. Other kinds give false and
  // an empty text gives '', so neither reacts to a long press.
  const words = row instanceof ImMessagePartialCopy ? row.fullContent : row instanceof ImMessageText && row.words;
  return (
    <Tap onLongPress={words ? () => void copy(words) : undefined} style={s.bubblePlace}>
      <BubbleShape isMine={isMine}>{children}</BubbleShape>
    </Tap>
  );
}

/** Whether a message is being sent, has failed or was read. Only SVIP members see the latter. */
function SentMark({ row, chat }: MessageRowProps) {
  // A row without a message has no status and passes both checks below.
  const { sentStatus } = row.rcMsg ?? {};
  if (sentStatus === SentStatus.Sending) return <Underway />;
  if (sentStatus === SentStatus.Failed)
    return (
      <Tap guard="own" role="button" aria-label="重新发送" onPress={() => void again(row, chat)} style={s.failed}>
        <Icon name="warning-circle-fill" size={20} color={colors.danger} />
      </Tap>
    );
  const isMember = Dadavav.instance.currentLogonUser?.vipInfo?.svip?.status === 1;
  // Receipts are sent only in conversations of type 1, so elsewhere a message would stay 未读
  // forever.
  const showsRead = isMember && chat.conversationType === 1 && rows[row.type].tellsRead;
  return (
    showsRead && (
      <Txt size={10} color={colors.faint} style={s.read}>
        {sentStatus === SentStatus.Read ? '已读' : '未读'}
      </Txt>
    )
  );
}

async function again(row: ImMessageRow, chat: ChatController) {
  // A delivery that takes the row over does the whole retry, and sending here as well would repeat
  // it.
  if (chat.part(Deliveries)?.retry(row)) return;
  // The status must change before the redraw: it replaces the warning button with `Underway`, so a
  // second tap can't send the message twice.
  if (row.rcMsg) row.rcMsg.sentStatus = SentStatus.Sending;
  chat.messages.update();
  await sendAgain(row);
}

/** Appears only if sending takes long. */
function Underway() {
  const [isLate, setLate] = useState(false);
  // A message sent after 300 ms unmounts this and clears the timer, so no spinner flashes up. A
  // retry mounts it anew and waits the full 800 ms again.
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), 800);
    return () => clearTimeout(timer);
  }, []);
  return isLate && <ActivityIndicator size={w(14)} color={colors.faint} style={s.underway} />;
}

/**
 * `bubblePlace` may shrink, so a long text leaves room for the mark within the width of `beside`.
 * `failed` gives the icon of 20 a tap area of 40.
 */
const s = sheet({
  time: { marginTop: 4, marginBottom: 14, textAlign: 'center' },
  row: { flexDirection: 'row', gap: 8, marginBottom: 16, marginHorizontal: 12 },
  mine: { flexDirection: 'row-reverse' },
  column: { flex: 1, alignItems: 'flex-start' },
  mineColumn: { alignItems: 'flex-end' },
  beside: { flexDirection: 'row', alignItems: 'flex-end', maxWidth: '100%' },
  bubblePlace: { flexShrink: 1 },
  read: { marginRight: 6, marginBottom: 2 },
  underway: { marginRight: 8, marginBottom: 12 },
  failed: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
});
