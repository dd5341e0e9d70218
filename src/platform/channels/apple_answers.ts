export interface AppleRequests {
  requests: { requestedScopes: string[] }[];
}

export const authorized = (credential: object) => ({
  status: 'authorized',
  credentialType: 'ASAuthorizationAppleIDCredential',
  credential,
});

/** The app knows it by this text. */
export const cancelled = { status: 'error', code: 1001, domain: '', localizedFailureReason: '用户取消了授权请求' };
