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
 * Sends each request once, and turns incomplete answers into failures. OkHttp alone repeats a request if the connection
 * breaks before the answer, so that a payment could be made twice, and Expo takes half an answer for a whole one.
 */
final class SentOnce implements Interceptor {
  /** After so many nanoseconds without an answer, a connection counts as dead. */
  private static final long SILENCE = 10_000_000_000L;

  /** When the last answer came over each connection. */
  private static final Map<Connection, Long> lastAnswers = Collections.synchronizedMap(new WeakHashMap<>());

  static OkHttpClient client() {
    return OkHttpClientProvider.createClientBuilder()
        .addInterceptor(new SentOnce())
        .addNetworkInterceptor(SentOnce::send)
        .build();
  }

  /** Some payments are GET requests, which OkHttp repeats. So a GET is a POST until it is sent, but for WebSockets. */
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
   * A cancelled request must not reach the server later, since the user may have paid again meanwhile. Dead connections
   * are closed, because with HTTP/2 all further requests would wait on them.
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
    boolean isElsewhere = answer.code() == 307 || answer.code() == 308; // OkHttp doesn't follow these for a POST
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
