/*
 * Sends web requests through curl's multi interface and hands the replies to their callbacks from
 * within the frame loop. A request becomes a call that owns its curl handle and waits in a map
 * under that handle; polling moves the data, takes out finished calls and answers them. One that
 * cannot start is put aside and answered by the next poll, so a callback does not run inside
 * sendHttp(). The client belongs to the current Runtime and is made by its first request; until
 * then the other entry points do nothing.
 */
#include "engine/platform/http.h"
#include "engine/tree/runtime.h"
#include <algorithm>
#include <chrono>
#include <curl/curl.h>
#include <unordered_map>

namespace engine {

namespace {
// 32 << 20 is 33554432 bytes for the body of one reply.
constexpr std::size_t largestBody = 32 << 20;

class WebClient {  // no thread of our own: polled once a frame
 public:
  WebClient() {
    // Static, because curl is started once for the process, however many clients there are. If
    // that fails, multi_ is null and send() gives each request an error.
    static const bool started = curl_global_init(CURL_GLOBAL_DEFAULT) == 0;
    multi_ = started ? curl_multi_init() : nullptr;
  }
  ~WebClient() {
    // The order matters: handles leave the multi handle first, then the calls free them, and the
    // multi handle goes last.
    for (auto& [handle, call] : calls_) curl_multi_remove_handle(multi_, handle);
    calls_.clear();
    if (multi_) curl_multi_cleanup(multi_);
  }

  void send(HttpRequest request, std::function<void(const HttpReply&)> done, Object* owner) {
    // On the heap, since curl keeps a pointer to reply.body while the call itself moves between
    // the lists.
    auto call = std::make_unique<Call>();
    call->done = std::move(done);
    call->owner = Ref<Object>(owner);
    // Tells a request without an owner, which is answered anyway, from one whose owner is gone.
    call->isOwned = owner != nullptr;
    call->isAwaited = request.isAwaited;
    CURL* h = call->handle = curl_easy_init();
    bool isSecure = lower(request.url).starts_with("https:");
    curl_easy_setopt(h, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(h, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(h, CURLOPT_REDIR_PROTOCOLS_STR, isSecure ? "https" : "http,https");
    curl_easy_setopt(h, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(h, CURLOPT_MAXREDIRS, 5L);
    // At least 1 ms, because curl takes 0 as no limit at all.
    curl_easy_setopt(h, CURLOPT_TIMEOUT_MS, std::max(1L, long(request.timeout * 1000)));
    curl_easy_setopt(h, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(h, CURLOPT_QUICK_EXIT, 1L);  // else whoever gives up waits for the name servers, and the game with him
    if (!isSecure) curl_easy_setopt(h, CURLOPT_NOPROXY, "localhost,127.0.0.1,::1");  // proxies are other machines
    curl_easy_setopt(h, CURLOPT_FRESH_CONNECT, 1L);  // an old one may have ended unseen, and a form be sent twice
    curl_easy_setopt(h, CURLOPT_FORBID_REUSE, 1L);   // so nobody needs it afterwards
    curl_easy_setopt(h, CURLOPT_ACCEPT_ENCODING, "");
    if (!request.form.empty()) {
      std::string body;
      for (auto& [name, value] : request.form) body += (body.empty() ? "" : "&") + urlEncode(name) + "=" + urlEncode(value);
      // The size has to be set before the fields, as curl copies that many bytes in the next call.
      // A copy is needed because body ends with this block.
      curl_easy_setopt(h, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body.size()));
      curl_easy_setopt(h, CURLOPT_COPYPOSTFIELDS, body.c_str());
    }
    for (auto& line : request.headers)
      if (line.find_first_of("\r\n") == line.npos) call->headers = curl_slist_append(call->headers, line.c_str());
    curl_easy_setopt(h, CURLOPT_HTTPHEADER, call->headers);
    curl_easy_setopt(h, CURLOPT_WRITEDATA, &call->reply.body);
    curl_easy_setopt(
        h, CURLOPT_WRITEFUNCTION, +[](char* data, std::size_t size, std::size_t count, void* body) {
          auto& text = *static_cast<std::string*>(body);
          // Taking fewer bytes than offered makes curl fail the transfer; the reply then has an
          // error and the part that came before.
          if (text.size() + size * count > largestBody) return std::size_t(0);  // ends the transfer
          text.append(data, size * count);
          return size * count;
        });
    if (!multi_ || curl_multi_add_handle(multi_, h) != CURLM_OK) {
      call->reply.error = "no connection is possible";
      failed_.push_back(std::move(call));
    } else calls_[h] = std::move(call);
  }

  void carry() {
    int running;
    // Finished transfers stay in curl's message queue until poll() reads them, so nobody is
    // answered here.
    if (!calls_.empty()) curl_multi_perform(multi_, &running);
  }
  void poll() {
    // The list is taken away first: a callback may send again, and what fails then waits for the
    // next poll.
    for (auto& call : std::exchange(failed_, {})) answer(*call);
    if (calls_.empty()) return;
    carry();
    int left;
    while (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      CURL* handle = message->easy_handle;
      CURLcode result = message->data.result;  // the message is gone with its handle
      auto found = calls_.find(handle);
      // Out of the map before the answer, since a callback that sends changes the map. The handle
      // is freed with the call at the end of this round, after it has left multi_.
      auto call = std::move(found->second);
      calls_.erase(found);
      curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &call->reply.status);
      if (result != CURLE_OK) call->reply.error = curl_easy_strerror(result);
      curl_multi_remove_handle(multi_, handle);
      answer(*call);  // may send the next request
    }
  }
  void finish(double seconds) {
    using Time = std::chrono::steady_clock;
    auto isAwaited = [](auto& call) { return call.second->isAwaited; };
    // Each round waits up to 50 ms for traffic and then polls, so replies are still answered here.
    // Requests that are not awaited do not hold it up.
    for (auto end = Time::now() + std::chrono::duration<double>(seconds); Time::now() < end; poll()) {
      if (std::ranges::none_of(calls_, isAwaited)) return;
      curl_multi_poll(multi_, nullptr, 0, 50, nullptr);
    }
  }

 private:
  struct Call {
    CURL* handle = nullptr;
    HttpReply reply;
    std::function<void(const HttpReply&)> done;
    Ref<Object> owner;
    bool isOwned = false, isAwaited = false;
    curl_slist* headers = nullptr;
    // The handle must have left the multi handle by now. The headers are freed after it, as curl
    // does not copy that list.
    ~Call() {
      curl_easy_cleanup(handle);
      curl_slist_free_all(headers);
    }
  };
  static void answer(Call& call) {
    if (call.done && (!call.isOwned || (call.owner && !call.owner->isDying())))
      contained("the answer of a server", [&] { call.done(call.reply); });
  }
  CURLM* multi_;
  std::unordered_map<CURL*, std::unique_ptr<Call>> calls_;
  std::vector<std::unique_ptr<Call>> failed_;
};

struct Web {
  std::unique_ptr<WebClient> client;  // the library is started by the first request
};
}  // namespace

void sendHttp(HttpRequest request, std::function<void(const HttpReply&)> done, Object* owner) {
  auto& web = Runtime::current().state<Web>();
  if (!web.client) web.client = std::make_unique<WebClient>();
  web.client->send(std::move(request), std::move(done), owner);
}
void pollHttp() {
  if (auto& client = Runtime::current().state<Web>().client) client->poll();
}
void carryHttp() {
  if (auto& client = Runtime::current().state<Web>().client) client->carry();
}
void finishHttp(double seconds) {
  if (auto& client = Runtime::current().state<Web>().client) client->finish(seconds);
}

std::string urlEncode(std::string_view text) {
  if (text.empty()) return {};  // no length would tell curl to look for the end itself
  // curl allocates the text, so it must be given back with curl_free; the pointer does this after
  // the copy is made.
  std::unique_ptr<char, decltype(&curl_free)> encoded(curl_easy_escape(nullptr, text.data(), int(text.size())), curl_free);
  return encoded.get();
}

}  // namespace engine
