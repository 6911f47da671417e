/*
 * Runs transfers with libcurl on one network thread and brings their replies back to the main
 * thread. Http::send() wraps a request in an HttpExchange and queues it; the loop in Network
 * starts it, collects its body and posts it back, where answer() calls the caller. GETs run side
 * by side, while a post stays queued as long as another runs. The mutex guards the queue alone:
 * the running list belongs to the network thread, and progress and cancellation cross threads as
 * atomics.
 */
#include "engine/net/Http.h"

#include "engine/file/Files.h"
#include "engine/net/Address.h"
#include "engine/thread/Background.h"

#include <curl/curl.h>

#include <algorithm>
#include <mutex>
#include <optional>
#include <thread>

namespace engine {
namespace {

constexpr long ConnectSeconds = 30;
// A reply that never ends must not fill memory or disk.
constexpr size_t MostInMemory = 32 << 20, MostInFile = 1 << 30;

// A plain number: send() raises it and answer() lowers it, so both belong on the main thread.
int unansweredPosts = 0;

std::string encode(const std::vector<std::pair<std::string, std::string>>& form) {
    std::string body;
    // Names and values are escaped one by one, so that signs inside them don't split the form: the
    // field a with "x&y" becomes a=x%26y.
    const auto append = [&](const std::string& text) {
        char* escaped = curl_easy_escape(nullptr, text.data(), int(text.size()));
        body += escaped;
        curl_free(escaped);
    };
    for (const auto& [name, value] : form) {
        if (!body.empty()) body += '&';
        append(name);
        body += '=';
        append(value);
    }
    return body;
}

} // namespace

// One request on the network thread, and its reply on the way back.
struct HttpExchange {
    HttpRequest request;
    std::shared_ptr<HttpTransfer> transfer;
    HttpReply reply;
    // libcurl doesn't copy the body that it sends, so it must live as long as the transfer.
    std::string formBody;
    std::optional<Files::Incoming> file;
    size_t received = 0;
    Background::Busy busy;
    CURL* curl = nullptr;
    curl_slist* headers = nullptr;

    // The handle must have left the multi handle before this, which end() and ~Network() see to.
    // Both pointers are still null for a request that was never started.
    ~HttpExchange() {
        curl_easy_cleanup(curl);
        curl_slist_free_all(headers);
    }

    bool isPost() const { return !request.form.empty(); }
    void prepare();
    void finish(CURLcode code);
    void answer();

    static size_t receive(const char* data, size_t, size_t size, HttpExchange* self);
    static int moved(HttpExchange* self, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t);
};

void HttpExchange::prepare() {
    curl = curl_easy_init();
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };
    set(CURLOPT_URL, request.url.c_str());
    if (Address::isHere(request.url)) set(CURLOPT_PROXY, ""); // a proxy would look on its own machine
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L); // else the end of a transfer waits for a name server that doesn't answer
    set(CURLOPT_CONNECTTIMEOUT, ConnectSeconds);
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, request.patience);
    set(CURLOPT_WRITEFUNCTION, &receive);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFOFUNCTION, &moved);
    set(CURLOPT_XFERINFODATA, this);
    // Without a form it stays a GET, libcurl's default.
    if (!isPost()) return;
    formBody = encode(request.form);
    headers = curl_slist_append(nullptr, "Expect:"); // else large forms wait a second to be sent
    set(CURLOPT_HTTPHEADER, headers);
    set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(formBody.size()));
    set(CURLOPT_POSTFIELDS, formBody.c_str());
}

// Called for each piece of the body. Any result other than the size makes libcurl end the transfer
// with CURLE_WRITE_ERROR.
size_t HttpExchange::receive(const char* data, size_t, size_t size, HttpExchange* self) {
    long status = 0;
    curl_easy_getinfo(self->curl, CURLINFO_RESPONSE_CODE, &status);
    // The body of a failure goes into the reply even when a file was asked for, so an error page
    // doesn't replace the old file.
    const bool isKept = self->request.file.empty() || status != 200;
    self->received += size;
    // Counts all pieces so far, before this one is stored: 33554432 bytes may go to memory,
    // 1073741824 to a file.
    if (self->received > (isKept ? MostInMemory : MostInFile)) {
        self->reply.error = "it is too large";
        return 0;
    }
    if (isKept) {
        self->reply.body.append(data, size);
        return size;
    }
    if (!self->file) self->file.emplace(self->request.file);
    return self->file->add({data, size}) ? size : 0;
}

int HttpExchange::moved(HttpExchange* self, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
    // The total is 0 while the length is unknown. 50 of 200 bytes give 0.25.
    if (total > 0) self->transfer->progress_ = std::min(1.f, float(double(now) / double(total)));
    return self->transfer->cancelled_; // ends the transfer
}

void HttpExchange::finish(CURLcode code) {
    if (code != CURLE_OK) {
        // A reason that receive() has set is more exact than libcurl's code, so it stays. The
        // status remains 0.
        if (reply.error.empty())
            reply.error = code == CURLE_WRITE_ERROR ? "the file cannot be stored" : curl_easy_strerror(code);
        return;
    }
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    // Cancelled after its last byte, a transfer still leaves no file: the Incoming is dropped
    // unfinished and deletes its part.
    if (status == 200 && !request.file.empty() && !transfer->cancelled_) {
        if (!file) file.emplace(request.file); // an empty body is a file too
        if (!file->complete()) {
            reply.error = "the file cannot be stored";
            return;
        }
    }
    // Set only after the file is in place, so isOk() also means that it was stored.
    reply.status = int(status);
    transfer->progress_ = 1;
}

void HttpExchange::answer() {
    // Counted down even for a cancelled post, or isPosting() would stay true.
    unansweredPosts -= isPost();
    transfer->done_ = true;
    // Taken out of the transfer, so that what the callback holds is released after this call, even
    // if somebody keeps the transfer.
    const auto call = std::exchange(transfer->answer_, {});
    if (!transfer->cancelled_) call(reply);
}

namespace {

// The network thread, with all transfers. Every request that it takes goes back to the main thread, with a
// reply or without.
class Network {
public:
    static Network& get() {
        static Network network;
        return network;
    }

    void add(std::shared_ptr<HttpExchange> exchange) {
        {
            const std::lock_guard lock(mutex_);
            waiting_.push_back(std::move(exchange));
        }
        // Ends the wait in curl_multi_poll(), which could otherwise last up to a second.
        curl_multi_wakeup(multi_);
    }

    ~Network() {
        thread_.request_stop();
        curl_multi_wakeup(multi_);
        // Only after this may the running list and the multi handle be touched from here.
        thread_.join();
        for (const auto& exchange : running_) curl_multi_remove_handle(multi_, exchange->curl);
        curl_multi_cleanup(multi_);
    }

private:
    using Exchange = std::shared_ptr<HttpExchange>;

    void run(std::stop_token stop) {
        while (!stop.stop_requested()) {
            begin();
            int running = 0;
            curl_multi_perform(multi_, &running);
            end();
            curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
        }
    }

    void begin() {
        const std::lock_guard lock(mutex_);
        // The queue is emptied first, so posts that must wait can go back into it in their order.
        // With posts A and B and a GET queued, A and the GET start and B returns.
        for (auto& exchange : std::exchange(waiting_, {})) {
            if (exchange->isPost() && std::ranges::any_of(running_, &HttpExchange::isPost)) {
                waiting_.push_back(std::move(exchange));
                continue;
            }
            exchange->prepare();
            curl_multi_add_handle(multi_, exchange->curl);
            running_.push_back(std::move(exchange));
        }
    }

    void end() {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            const auto it = std::ranges::find(running_, message->easy_handle, &HttpExchange::curl);
            // Copied now, because the message is no longer valid once the handle is removed.
            const CURLcode code = message->data.result;
            curl_multi_remove_handle(multi_, (*it)->curl);
            // Worked out before the exchange is moved away in the next line.
            const bool isSilent = (*it)->isPost() && code == CURLE_OPERATION_TIMEDOUT;
            finish(std::move(*it), code);
            running_.erase(it);
            if (isSilent) failWaitingPosts(code); // else each would take its minute
            curl_multi_wakeup(multi_);            // the next post may wait for this one
        }
    }

    // Goes on to the main thread, and ends there.
    static void finish(Exchange exchange, CURLcode code) {
        // The last use on the network thread; from here on the exchange belongs to the main
        // thread.
        exchange->finish(code);
        Background::post([exchange = std::move(exchange)] { exchange->answer(); });
    }

    void failWaitingPosts(CURLcode code) {
        const std::lock_guard lock(mutex_);
        // Requests without a form return to the queue and keep their order.
        for (Exchange& exchange : std::exchange(waiting_, {})) {
            if (exchange->isPost())
                finish(std::move(exchange), code);
            else
                waiting_.push_back(std::move(exchange));
        }
    }

    // The comma makes the global setup run before the first handle is created.
    CURLM* multi_ = (curl_global_init(CURL_GLOBAL_ALL), curl_multi_init());
    std::mutex mutex_;
    std::vector<Exchange> waiting_, running_;
    // Declared last, so that all members the thread uses exist before it starts.
    std::jthread thread_{[this](std::stop_token stop) { run(stop); }};
};

} // namespace

std::shared_ptr<HttpTransfer> Http::send(HttpRequest request, Callback<void(const HttpReply&)> answer) {
    auto transfer = std::make_shared<HttpTransfer>();
    transfer->answer_ = std::move(answer);
    const auto exchange = std::make_shared<HttpExchange>();
    exchange->request = std::move(request);
    exchange->transfer = transfer;
    // Counted before it is queued, so isPosting() is true as soon as send() returns.
    unansweredPosts += exchange->isPost();
    if (Address::isSafe(exchange->request.url)) {
        Network::get().add(exchange);
    } else {
        exchange->reply.error = "not an https address: " + exchange->request.url;
        // A refused address takes the same way back as a real reply, so callers handle both alike.
        Background::post([exchange] { exchange->answer(); });
    }
    return transfer;
}

bool Http::isPosting() {
    return unansweredPosts > 0;
}

} // namespace engine
