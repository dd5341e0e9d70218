package com.tesmar.morva.phone;

import com.facebook.react.modules.network.OkHttpClientProvider;
import java.io.IOException;
import java.util.Collections;
import java.util.Map;
import java.util.WeakHashMap;
import okhttp3.Connection;
import okhttp3.Interceptor;
import okhttp3.MediaType;
import okhttp3.OkHttpClient;
import okhttp3.Request;
import okhttp3.RequestBody;
import okhttp3.Response;
import okio.BufferedSink;

/**
 * What the app sends goes out once, and what comes back is whole or a failure. By itself OkHttp sends it again where
 * the connection breaks before the answer, and whoever pays by it pays twice. Expo takes half an answer for all of it.
 */
final class SentOnce implements Interceptor {
  /** A connection that brings no answer for so many nanoseconds is dead. */
  private static final long SILENCE = 10_000_000_000L;

  /** When each has brought its last one. */
  private static final Map<Connection, Long> lastAnswers = Collections.synchronizedMap(new WeakHashMap<>());

  static OkHttpClient client() {
    return OkHttpClientProvider.createClientBuilder()
        .addInterceptor(new SentOnce())
        .addNetworkInterceptor(SentOnce::send)
        .build();
  }

  /** Some pay by a GET, and OkHttp repeats those: until it goes out, each poses as a POST, but for that of a socket. */
  @Override
  public Response intercept(Chain chain) throws IOException {
    Request request = chain.request();
    if (request.method().equals("GET") && request.header("Upgrade") == null) {
      Body nothing = new Body(RequestBody.create(null, new byte[0]));
      request = request.newBuilder().post(nothing).tag(SentOnce.class, this).build();
    } else if (request.body() != null)
      request = request.newBuilder().method(request.method(), new Body(request.body())).build();
    Response answer = chain.proceed(request);
    answer.body().source().request(Long.MAX_VALUE);
    return answer;
  }

  /**
   * What the app has given up doesn't reach the server once the line is back: its user may have paid anew. By HTTP/2 all
   * share one connection, and what comes next would wait for a dead one.
   */
  private static Response send(Chain chain) throws IOException {
    Connection connection = chain.connection();
    connection.socket().setSoLinger(true, 0);
    long asked = System.nanoTime();
    try {
      Response answer = ask(chain);
      lastAnswers.put(connection, System.nanoTime());
      return answer;
    } catch (IOException failure) {
      long since = Math.max(asked, lastAnswers.getOrDefault(connection, asked));
      if (chain.call().isCanceled() && System.nanoTime() - since > SILENCE) connection.socket().close();
      throw failure;
    }
  }

  private static Response ask(Chain chain) throws IOException {
    Request request = chain.request();
    if (request.tag(SentOnce.class) == null) return chain.proceed(request);
    Response answer = chain.proceed(request.newBuilder().get().removeHeader("Content-Length").build());
    boolean isElsewhere = answer.code() == 307 || answer.code() == 308; // where OkHttp sends no POST
    return isElsewhere ? answer.newBuilder().code(302).build() : answer;
  }

  private static final class Body extends RequestBody {
    private final RequestBody content;

    Body(RequestBody content) {
      this.content = content;
    }

    @Override
    public boolean isOneShot() {
      return true;
    }

    @Override
    public MediaType contentType() {
      return content.contentType();
    }

    @Override
    public long contentLength() throws IOException {
      return content.contentLength();
    }

    @Override
    public void writeTo(BufferedSink sink) throws IOException {
      content.writeTo(sink);
    }
  }
}
