/*
 * Carries out HTTPS requests with libcurl's multi interface on one thread. A request and its
 * continuation become a Transfer, which waits in a queue under the mutex until the thread moves it
 * into `active` and adds its handle to the multi handle. libcurl fills the response through static
 * callbacks that get the Transfer as a plain pointer, so it must keep its address. When libcurl
 * reports the end, the Transfer resumes or fails the continuation.
 */
#include "Platform/Network/Transfers.hpp"

#include <curl/curl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

#include <deque>
#include <mutex>
#include <stop_token>
#include <string_view>
#include <thread>
#include <unordered_map>

#include "Platform/Network/TrustedRoots.hpp"
#include "Platform/Values/URL.hpp"

namespace platform {

namespace {

constexpr std::size_t atOnce = 100;

// What isn't listed counts as a lost connection, for instance too many redirects. An answer beyond
// its limit would land there too, so end() checks for that first.
NetworkError::Kind kindOf(CURLcode code) {
    using Kind = NetworkError::Kind;
    switch (code) {
        case CURLE_URL_MALFORMAT:
        case CURLE_UNSUPPORTED_PROTOCOL:
            return Kind::badAddress;
        case CURLE_COULDNT_RESOLVE_PROXY:
        case CURLE_COULDNT_RESOLVE_HOST:
        case CURLE_COULDNT_CONNECT:
            return Kind::unreachable;
        case CURLE_PEER_FAILED_VERIFICATION:
        case CURLE_SSL_CONNECT_ERROR:
        case CURLE_SSL_ISSUER_ERROR:
            return Kind::untrustedServer;
        case CURLE_OPERATION_TIMEDOUT:
            return Kind::timedOut;
        default:
            return Kind::connectionLost;
    }
}

class Transfer {
 public:
    // The options are set from the member `request`, not from the parameter: libcurl keeps the
    // bare pointer of CURLOPT_POSTFIELDS, so the body must live as long as the transfer.
    Transfer(HTTPRequest asked, Continuation<HTTPResponse> answer, const TrustedRoots& roots)
        : answer(std::move(answer)), request(std::move(asked)) {
        set(CURLOPT_PRIVATE, this);
        set(CURLOPT_URL, request.url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 10L);
        set(CURLOPT_SSLVERSION, static_cast<long>(CURL_SSLVERSION_TLSv1_2));
        set(CURLOPT_CAINFO, static_cast<const char*>(nullptr));
        set(CURLOPT_CAPATH, static_cast<const char*>(nullptr));
        set(CURLOPT_CA_CACHE_TIMEOUT, 0L);  // a trust store that was used before takes no further roots
        set(CURLOPT_SSL_CTX_FUNCTION, prepareTrust);
        set(CURLOPT_SSL_CTX_DATA, &roots);
        set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeLimit * 1000));
        set(CURLOPT_SOCKOPTFUNCTION, limitSilence);
        set(CURLOPT_SOCKOPTDATA, this);
        set(CURLOPT_TCP_KEEPALIVE, 1L);  // asks for a sign of life also while nothing is sent
        set(CURLOPT_TCP_KEEPIDLE, 5L);
        set(CURLOPT_TCP_KEEPINTVL, 5L);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L);  // nobody waits for the name of a server to be looked up in vain
        set(CURLOPT_ACCEPT_ENCODING, "");
        set(CURLOPT_ERRORBUFFER, errorText);
        set(CURLOPT_WRITEFUNCTION, takeBody);
        set(CURLOPT_WRITEDATA, this);
        set(CURLOPT_HEADERFUNCTION, takeHeader);
        set(CURLOPT_HEADERDATA, this);

        // A server on this machine isn't behind the proxy that the environment may name.
        if (auto url = URL::parse(request.url); url && url->host() == "localhost") set(CURLOPT_PROXY, "");

        // Where a connection dies that another request has used as well, libcurl sends this one again by itself, and the
        // server may see it twice. So it gets one that is new, and that none can join.
        if (!request.mayBeRepeated()) {
            set(CURLOPT_FRESH_CONNECT, 1L);
            set(CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_1));
        }

        // Methods other than HEAD and GET go out as a POST with an explicit size, so the body may
        // be empty or hold zero bytes. For PUT, say, CURLOPT_CUSTOMREQUEST then changes only the
        // word in the request line.
        if (request.method == "HEAD") {
            set(CURLOPT_NOBODY, 1L);
        } else if (request.method != "GET") {
            set(CURLOPT_POST, 1L);
            set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
            set(CURLOPT_POSTFIELDS, request.body.data());
            if (request.method != "POST") set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
            addHeader("Expect:");  // large bodies leave without asking first
        }
        // libcurl reads "Name:" as an order to leave the header out. An empty value is therefore
        // written as "Name;", which sends the header with nothing after its colon.
        for (auto& [name, value] : request.headers)
            addHeader(value.empty() ? name + ";" : name + ": " + value);
        set(CURLOPT_HTTPHEADER, headers);
    }
    Transfer(const Transfer&) = delete;

    ~Transfer() {
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }

    // Moves the response out, so it may run only once. An HTTP status such as 404 is a success
    // here as well: only failures of the transfer itself reach fail().
    void end(CURLcode code) {
        if (code == CURLE_OK) {
            long status = 0;
            curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
            response.status = static_cast<int>(status);
            answer.resume(std::move(response));
        } else {
            answer.fail(NetworkError(tooLarge ? NetworkError::Kind::answerTooLarge : kindOf(code),
                                     *errorText ? errorText : curl_easy_strerror(code)));
        }
    }

    CURL* const handle = curl_easy_init();

 private:
    // curl_easy_setopt is variadic and converts nothing, so numbers must arrive as long or
    // curl_off_t, just as the option asks.
    template <class Value>
    void set(CURLoption option, Value value) {
        curl_easy_setopt(handle, option, value);
    }
    void addHeader(const std::string& line) { headers = curl_slist_append(headers, line.c_str()); }

    // After a change of network nobody says that the old connection is dead, and one request after the other would wait
    // on it. So it ends when the other machine confirms nothing for a quarter of a request's time. That a server is slow
    // to answer doesn't count.
    static int limitSilence(void* transfer, curl_socket_t socket, curlsocktype) {
        // In milliseconds: a time limit of 60 seconds gives 60 * 1000 / 4 = 15000.
        const int limit = static_cast<int>(static_cast<Transfer*>(transfer)->request.timeLimit * 1000 / 4);
        setsockopt(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, &limit, sizeof limit);
        return CURL_SOCKOPT_OK;
    }

    static CURLcode prepareTrust(CURL*, void* context, void* roots) {
        static_cast<const TrustedRoots*>(roots)->prepare(static_cast<ssl_ctx_st*>(context));
        return CURLE_OK;
    }

    // The check comes before the append, so the body never grows beyond answerLimit. With a limit
    // of 1000 and 900 bytes stored, a piece of 200 makes 1100: nothing is added, and the returned
    // error ends the transfer. Compressed answers are counted unpacked.
    static std::size_t takeBody(const char* data, std::size_t, std::size_t size, void* transfer) {
        auto& self = *static_cast<Transfer*>(transfer);
        self.tooLarge = self.response.body.size() + size > self.request.answerLimit;
        if (self.tooLarge) return CURL_WRITEFUNC_ERROR;
        self.response.body.append(data, size);
        return size;
    }

    static std::size_t takeHeader(const char* data, std::size_t, std::size_t size, void* transfer) {
        auto& headers = static_cast<Transfer*>(transfer)->response.headers;
        std::string_view line(data, size);
        while (!line.empty() && (line.back() == '\r' || line.back() == '\n')) line.remove_suffix(1);
        if (line.starts_with("HTTP/")) headers.clear();  // each step of a redirect has its own
        if (auto colon = line.find(':'); colon != line.npos) {
            auto value = line.substr(colon + 1);
            // From " text/html" one blank is cut. A value of blanks alone gives npos, which min()
            // turns into the full length, so it becomes empty.
            value.remove_prefix(std::min(value.find_first_not_of(" \t"), value.size()));
            headers[std::string(line.substr(0, colon))] = value;
        }
        return size;
    }

    Continuation<HTTPResponse> answer;
    HTTPRequest request;
    HTTPResponse response;
    curl_slist* headers = nullptr;
    bool tooLarge = false;
    char errorText[CURL_ERROR_SIZE] = "";
};

}  // namespace

// While the thread runs, `waiting` is the only collection that others touch, hence the mutex.
// curl_multi_wakeup is the one libcurl call they make on the multi handle, and it is allowed
// during a poll.
class Transfers::Thread {
 public:
    Thread() : running([this](std::stop_token ending) { work(ending); }) {}
    // The wakeup spares the join up to a second of polling. Only after the join may this thread
    // touch `active`, whose handles must be gone before the multi handle is. Unfinished transfers
    // are destroyed without end().
    ~Thread() {
        running.request_stop();
        curl_multi_wakeup(multi);
        running.join();
        active.clear();
        curl_multi_cleanup(multi);
    }

    void add(std::unique_ptr<Transfer> transfer) {
        {
            std::lock_guard lock(mutex);
            waiting.push_back(std::move(transfer));
        }
        curl_multi_wakeup(multi);
    }

    const TrustedRoots& roots = trustedRoots();

 private:
    void work(const std::stop_token& ending) {
        while (!ending.stop_requested()) {
            beginWaiting();
            int stillRunning = 0;
            curl_multi_perform(multi, &stillRunning);
            // When something has ended, the poll is skipped, so that the next round fills the free
            // places at once. Otherwise it sleeps until a socket, a timer or a wakeup calls, for
            // one second at most.
            if (!endFinished()) curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
        for (auto& [handle, transfer] : active) curl_multi_remove_handle(multi, handle);
    }

    void beginWaiting() {
        std::lock_guard lock(mutex);
        while (!waiting.empty() && active.size() < atOnce) {
            // Read before the move, which leaves front() null.
            CURL* handle = waiting.front()->handle;
            active.emplace(handle, std::move(waiting.front()));
            waiting.pop_front();
            curl_multi_add_handle(multi, handle);
        }
    }

    bool endFinished() {
        bool any = false;
        int left = 0;
        while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            // Both values are read before the handle is removed, because the message doesn't
            // outlive that.
            CURLcode code = message->data.result;
            CURL* handle = message->easy_handle;
            curl_multi_remove_handle(multi, handle);
            active.extract(handle).mapped()->end(code);
            any = true;
        }
        return any;
    }

    CURLM* const multi = curl_multi_init();
    std::mutex mutex;
    std::deque<std::unique_ptr<Transfer>> waiting;
    std::unordered_map<CURL*, std::unique_ptr<Transfer>> active;  // touched by the thread alone
    // Declared last, so that everything the thread uses exists before it starts.
    std::jthread running;
};

Transfers::Transfers() {
    // Being static, this runs once per process, and before the first curl_multi_init.
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    (void)ready;
    thread = std::make_unique<Thread>();
}
Transfers::~Transfers() = default;

void Transfers::start(HTTPRequest request, Continuation<HTTPResponse> answer) {
    thread->add(std::make_unique<Transfer>(std::move(request), std::move(answer), thread->roots));
}

}  // namespace platform
