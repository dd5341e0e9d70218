import { View } from 'react-native';
import { showDialog, showSheet, useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Panel } from '#/base/views/panel';
import { CloseCorner } from '#/components/close_corner';
import { ButtonRow, Card, Words } from '#/components/dialog/card';
import { SheetHead } from '#/components/sheet_head';
import type { RoomViewProps } from '#/features/room/feature_views';
import type { RoomController } from '#/features/room/room_controller';
import { AngelRoomEndHonorList } from './honour_list';

/** The ranking of all guests in the game. */
export const showAngelRanks = (room: RoomController) => void showSheet(<AngelRoomRankListPop room={room} />, LOOK);

/** Shows the owner who would be an angel, and asks whether to end the game now. */
export const askToFinish = (room: RoomController) => void showDialog(<AngelRoomChooseAngelPop room={room} />);

const LOOK = { full: true, dim: 0.3 };

const AngelRoomRankListPop = ({ room }: RoomViewProps) => (
  <Panel style={s.panel}>
    <SheetHead title="天使排名" />
    <AngelRoomEndHonorList room={room} />
  </Panel>
);

function AngelRoomChooseAngelPop({ room }: RoomViewProps) {
  const route = useRoute();
  const finish = () => {
    route.close();
    void room.angels?.finishAngelRoom();
  };
  const buttons = [
    { title: '再等等', onPress: () => route.close() },
    { title: '结束天使', kind: 'destructive' as const, onPress: finish },
  ];
  return (
    <Card width={335} buttons={<ButtonRow buttons={buttons} />}>
      <SheetHead title="天使排名" />
      <Words size={14} color={colors.muted} style={s.question}>
        {QUESTION}
      </Words>
      <View style={s.list}>
        <AngelRoomEndHonorList room={room} />
      </View>
      <CloseCorner />
    </Card>
  );
}

const QUESTION = '选出天使后，将结束本场游戏且清空麦上嘉宾的收礼值，是否结束本场游戏？';

const s = {
  ...sheet({
    question: { marginHorizontal: 22, marginBottom: 10 },
    list: { height: 300 },
  }),
  panel: { height: screen.height * 0.65 },
};
