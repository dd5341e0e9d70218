package com.tesmar.morva.phone;

import com.facebook.react.ReactPackage;
import com.facebook.react.bridge.NativeModule;
import com.facebook.react.bridge.ReactApplicationContext;
import com.facebook.react.modules.network.OkHttpClientProvider;
import com.facebook.react.uimanager.ViewManager;
import java.util.Arrays;
import java.util.Collections;
import java.util.List;

public class PhonePackage implements ReactPackage {
  /** Is there before any module, and so before the first request. */
  public PhonePackage() {
    OkHttpClientProvider.setOkHttpClientFactory(SentOnce::client);
  }

  @Override
  public List<NativeModule> createNativeModules(ReactApplicationContext context) {
    return Arrays.asList(new PhoneModule(context), new BeautyModule(context));
  }

  @Override
  public List<ViewManager> createViewManagers(ReactApplicationContext context) {
    return Collections.singletonList(new InnerScrollManager());
  }
}
