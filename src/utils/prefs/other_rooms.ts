import { getDaysFromUnixEpoch } from '#/utils/time_util';
import { collected, flag, jsonTexts, marked } from './pref';

// Rooms for seven, singing, auctions, and what all rooms share.

/** The guides to requesting songs that were shown. */
export const [getLiveSevenRoomMusicGuideStatus, saveLiveSevenRoomMusicGuideStatus] = collected(
  jsonTexts('key_live_seven_room_music_guide_tips'),
);

const [searchedSongs, setSearchedSongs] = jsonTexts('{user}_ktv_cache_search_song_history');
/** Searches for songs, the latest first. */
export const getKtvSearchSongHistory = searchedSongs;
export const deleteKtvSearchSongHistory = (word: string) =>
  setSearchedSongs(searchedSongs().filter((other) => other !== word));
export const saveKtvSearchSongHistory = (word: string) =>
  !!word && setSearchedSongs([word, ...searchedSongs().filter((other) => other !== word)]);

/** The user has ticked that an auction's notice shall not open by itself again today. */
export const [getFirstAuctionRoomNotice, setFirstAuctionRoomNotice] = flag(
  'key_first_auction_room_notice_{user}_{day}',
);
/** Whether the warning of fraud was shown today. */
export const [hasShowAntiFraudMsgInRoom, setShowAntiFraudMsgInRoom] = marked('key_last_show_anti_fraud_day__{user}', {
  stored: getDaysFromUnixEpoch,
});
/** The stickers were opened on this phone. */
export const [hasSeenStickers, setSeenStickers] = flag('showEmojiRedCircle');
