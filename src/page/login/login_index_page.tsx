import { useModel } from '#/base/controller';
import { type LandingArgs, LandingState } from './landing_state';
import { LoadingPage } from './loading_page';
import { LoginModesView } from './login_modes_view';
import { PrivacyPolicyPop } from './privacy_policy_pop';
import { SplashAdView } from './splash_ad_view';

/** The app's first page: the loading page, and what comes into sight over it. */
export default function LoginIndexPage(args: LandingArgs) {
  const page = useModel(() => new LandingState(args));
  const { splash, showPrivacyConsent, showLoginModes } = page;
  return (
    <>
      <LoadingPage />
      {splash.shown && <SplashAdView splash={splash} ad={splash.shown} />}
      {showPrivacyConsent && <PrivacyPolicyPop callback={() => page.agreeToPrivacy()} />}
      {showLoginModes && <LoginModesView page={page} />}
    </>
  );
}
