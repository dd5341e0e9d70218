import { useMemo } from 'react';
import { type GestureResponderHandlers, PanResponder } from 'react-native';
import { scrollsUnder } from '#/base/scrolled';
import { showHostTaskSheet } from '#/features/host_tasks/host_task_top_sheet';
import type { RoomPageState } from './room_page_state';

/** The shortest swipe, in points. */
const FAR = 100;

/** A swipe to the left shows viewers other rooms; pulling the room down shows its owner the tasks of hosts. */
export function useRoomGestures(page: RoomPageState): GestureResponderHandlers {
  return useMemo(() => {
    const wayTo = (dx: number, dy: number) => {
      if (page.room.gifts.isOpen) return; // there, fingers turn pages
      if (page.room.hostTasks.canPull && dy > Math.abs(dx) * 2) return () => showHostTaskSheet(page.room);
      if (page.offersRooms && -dx > Math.abs(dy) * 2) return () => page.showRecommendedRooms();
    };
    let scrolls = false;
    return PanResponder.create({
      onStartShouldSetPanResponderCapture: (event) => {
        scrolls = scrollsUnder(event); // also once it has reached the end of what it scrolls
        return false;
      },
      onMoveShouldSetPanResponder: (_, { dx, dy }) =>
        Math.hypot(dx, dy) > 10 && !(scrolls && dy > Math.abs(dx)) && !!wayTo(dx, dy),
      onPanResponderRelease: (_, { dx, dy }) => void (Math.hypot(dx, dy) > FAR && wayTo(dx, dy)?.()),
    }).panHandlers;
  }, [page]);
}
