/** Whether the server may recommend people and rooms by what it knows of the user. */
export type PrivacyState = 'open' | 'close';

export class PrivacyGlobalManager {
  static readonly instance = new PrivacyGlobalManager();

  privacyState: PrivacyState = 'open';
}
