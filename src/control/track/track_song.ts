import { click, keys, visit } from './event';

// Asking the singers of a room for songs.
export const trackSongDiangebaoguang = visit('song_diangebaoguang');
export const trackSongKaibo = click('song_kaibo');
export const trackSongDiangedianji = click('song_diangedianji');
export const trackSongLiwudiange = click('song_liwudiange');
export const trackSongZiliaokadiange = click('song_ziliaokadiange');
export const trackSongDiangetanchuangbaoguang = click('song_diangetanchuangbaoguang');
export const trackSongDiangeputongliwu = click('song_diangeputongliwu');
export const trackSongDiangepubeibao = click('song_diangepubeibao');
export const trackSongDiangeqa = click('song_diangeqa');
export const trackSongDiangegedan = click('song_diangegedan');
export const trackSongDiangedandiange = click('song_diangedandiange');
export const trackSongDiangebangsuibianchang = click('song_diangebangsuibianchang');
export const trackSongDiangebangqiehuan = click('song_diangebangqiehuan');
export const trackSongDiangelijidiange = click('song_diangelijidiange');
export const trackSongMoshikaiqi = click('song_moshikaiqi');
export const trackSongMoshiguanbi = click('song_moshiguanbi');
export const trackSongMoshikaiqitanchuang = click('song_moshikaiqitanchuang');
export const trackSongNewshangmaibaoguang = visit('song_newshangmaibaoguang');
export const trackSongNewshangmai = click('song_newshangmai');

// The list of songs that wait.
export const trackSongDiangebangbaoguang = visit('song_diangebangbaoguang');
export const trackSongDiangebangqa = click('song_diangebangqa');
export const trackSongDiangebangdiange = click('song_diangebangdiange');
export const trackSongDiangebangdaojishi = click('song_diangebangdaojishi');
export const trackSongDiangebangwancheng = click('song_diangebangwancheng');
export const trackSongDiangebangwanchengtanchuang = click('song_diangebangwanchengtanchuang');
export const trackSongDiangebangdashang = click('song_diangebangdashang');
export const trackSongDiangebangchadui = click('song_diangebangchadui');
export const trackSongDiangebangkaishiqueding = click('song_diangebangkaishiqueding');
export const trackSongDiangebanghuobao = click('song_diangebanghuobao');

// The songs that the user offers to sing, and their gifts.
export const trackSongDiangeshezhi = click('song_diangeshezhi');
export const trackSongGedanshezhitianjia = click('song_gedanshezhitianjia');
export const trackSongGedanshezhixiangshabg = click('song_gedanshezhixiangshabg');
export const trackSongGedanshezhishanchu = click('song_gedanshezhishanchu');
export const trackSongGedanshezhishanchuqueding = click('song_gedanshezhishanchuqueding');
export const trackSongGedanshezhilwubaocun = click('song_gedanshezhilwubaocun');

/** Undefined if the seat is empty. */
const toSinger = (toUid: number | undefined) => ({ toUid });
/** Which of the ways there was taken, by number. */
const from = (entrance: number) => ({ entrance_source: entrance });

// The list of songs in a room for seven, and what it costs to be sung for first.
export const trackChooseSongClick = click('ZuridAvuz_Ktv_chooseSong_click', toSinger);
export const trackQueueJumpClickEvent = click('ZuridAvuz_Ktv_queueJump_click', toSinger);
export const trackAddSongEntranceClickEvent = click('ZuridAvuz_Ktv_addSongEntrance_click');
export const trackEditSetupClick = click('ZuridAvuz_Ktv_editSetup_click');
export const trackSongSheetDeleteClickEvent = click('ZuridAvuz_Ktv_songSheetDelete_click');
export const trackSongSheetEditClickEvent = click(
  'ZuridAvuz_Ktv_songSheetEdit_click',
  keys('recordId', 'newPrice', 'songName'),
);
export const trackQueueJumpSetupClickEvent = click('ZuridAvuz_Ktv_queueJumpSetup_click', from);
export const trackQueueJumpSetupPage = visit('ZuridAvuz_Ktv_queueJumpSetup_page', (source: number) => ({ source }));
export const trackQueueJumpSetupSaveClickEvent = click('ZuridAvuz_Ktv_queueJumpSetupSave_click');
export const trackResetClickEvent = click('ZuridAvuz_Ktv_reset_click', from);
