package com.tesmar.morva.phone;

import android.content.Context;
import android.location.Location;
import android.location.LocationManager;
import android.os.CancellationSignal;
import androidx.core.content.ContextCompat;
import androidx.core.location.LocationManagerCompat;
import com.facebook.react.bridge.Arguments;
import com.facebook.react.bridge.Promise;
import com.facebook.react.bridge.WritableMap;
import java.util.List;

/** Finds the phone's location by the system's own providers: few phones in China have Google's services. */
final class PlaceSearch {
  private final Context context;
  private final LocationManager manager;
  private final Promise answer;
  private final CancellationSignal over = new CancellationSignal();
  private List<String> sources;
  private int waiting;

  PlaceSearch(Context context, Promise answer) {
    this.context = context;
    this.answer = answer;
    manager = (LocationManager) context.getSystemService(Context.LOCATION_SERVICE);
  }

  void begin() {
    try {
      sources = manager.getProviders(true);
      waiting = sources.size();
      for (String source : sources)
        LocationManagerCompat.getCurrentLocation(
            manager, source, over, ContextCompat.getMainExecutor(context), this::take);
      if (sources.isEmpty()) take(null);
    } catch (SecurityException notPermitted) {
      over.cancel();
      answer.reject(notPermitted);
    }
  }

  /** Takes the first answer. If no provider has one, takes the last known location. */
  private void take(Location found) {
    waiting--;
    if (over.isCanceled() || (found == null && waiting > 0)) return;
    over.cancel();
    Location place = found == null ? last() : found;
    if (place == null) {
      answer.reject("no_place", "The phone doesn't know where it is");
      return;
    }
    WritableMap told = Arguments.createMap();
    told.putDouble("longitude", place.getLongitude());
    told.putDouble("latitude", place.getLatitude());
    answer.resolve(told);
  }

  private Location last() {
    Location last = null;
    for (String source : sources) {
      Location known = manager.getLastKnownLocation(source);
      if (known != null && (last == null || known.getTime() > last.getTime())) last = known;
    }
    return last;
  }
}
