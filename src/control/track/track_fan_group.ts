import { click, visit } from './event';
import { trackBachelorJoin, trackBachelorListQuit, trackJoinBachelorSuccessful } from './track_social';

const follow = visit('follow_button_click', () => ({ position: 'matchmaker', result: 'success' }));

export const trackFanGroup = {
  open: click('bachelor_click'),
  quit: trackBachelorListQuit,
  offered: visit('follow_button_show', () => ({ position: 'matchmaker' })),
  joined() {
    trackBachelorJoin();
    trackJoinBachelorSuccessful('room');
    follow();
  },
};
