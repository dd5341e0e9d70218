import { Logger } from '#/base/logger';
import { keptMatch, type MatchData, matchFromKept } from '#/model/match';
import { getMatchList, setMatchList } from '#/utils/prefs/match';

/** The user's matches, kept between starts of the app. */
export const MatchCacheManager = {
  /** Leaves out entries that can't be read. */
  getMatchListCache: (): MatchData[] =>
    getMatchList().flatMap((text) => {
      try {
        const kept: unknown = JSON.parse(text);
        return kept ? matchFromKept(kept) : [];
      } catch (error) {
        Logger.warning(`a stored match can't be read: ${error}`);
        return [];
      }
    }),

  updateMatchListCache: (matches: readonly MatchData[]) =>
    setMatchList(matches.map((match) => JSON.stringify(keptMatch(match)))),
};
