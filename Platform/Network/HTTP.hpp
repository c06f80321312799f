#pragma once

#include <cstddef>
#include <map>
#include <stdexcept>
#include <string>

namespace platform {

struct HeaderNameOrder {  // upper and lower case are the same
    bool operator()(const std::string& a, const std::string& b) const;
};
using HTTPHeaders = std::map<std::string, std::string, HeaderNameOrder>;

struct HTTPRequest {
    std::string url;  // https only
    std::string method = "GET";
    HTTPHeaders headers = {};
    std::string body = {};
    // A POST that only asks may say so. Whatever else isn't a GET reaches the server once at most, also when
    // the connection dies before the answer.
    bool onlyReads = false;
    double timeLimit = 60;
    std::size_t answerLimit = 64 << 20;

    bool mayBeRepeated() const { return onlyReads || method == "GET" || method == "HEAD"; }
};

struct HTTPResponse {
    int status = 200;
    HTTPHeaders headers = {};
    std::string body = {};

    bool succeeded() const { return status >= 200 && status <= 299; }
};

// No answer came. A status of 404 is an answer.
class NetworkError : public std::runtime_error {
 public:
    enum class Kind { badAddress, unreachable, untrustedServer, timedOut, connectionLost, answerTooLarge };

    NetworkError(Kind kind, const std::string& message) : std::runtime_error(message), kind(kind) {}

    Kind kind;
};

}  // namespace platform
