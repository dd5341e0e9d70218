import { action, click, visit } from './event';

const join = click('bachelor_join');
const joined = action('join_bachelor_successful', () => ({ scene: 'room' }));
const follow = visit('follow_button_click', () => ({ position: 'matchmaker', result: 'success' }));

export const trackFanGroup = {
  open: click('bachelor_click'),
  quit: click('bachelor_list_quit'),
  offered: visit('follow_button_show', () => ({ position: 'matchmaker' })),
  joined() {
    join();
    joined();
    follow();
  },
};
