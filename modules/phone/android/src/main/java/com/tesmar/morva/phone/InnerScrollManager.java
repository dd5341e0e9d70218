package com.tesmar.morva.phone;

import com.facebook.react.uimanager.ThemedReactContext;
import com.facebook.react.uimanager.ViewGroupManager;

public class InnerScrollManager extends ViewGroupManager<InnerScroll> {
  @Override
  public String getName() {
    return "MorvaInnerScroll";
  }

  @Override
  protected InnerScroll createViewInstance(ThemedReactContext context) {
    return new InnerScroll(context);
  }
}
