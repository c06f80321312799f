/*
 * Records all traffic that reaches a site and leaves the reactions to two replaceable functions.
 * By default a request gets an empty answer, and a websocket is welcomed but hears nothing back.
 */
#pragma once

#include <functional>
#include <vector>

#include "StandIn/Site.hpp"

namespace standin {

// Remembers what arrived and answers as it is told.
class ScriptedSite : public Site {
 public:
    std::function<Answer(const HTTPRequest&)> answers = [](const HTTPRequest&) { return Answer{}; };
    std::function<void(Line&, const std::string&)> replies = [](Line&, const std::string&) {};

    std::vector<HTTPRequest> requests;
    std::vector<WebSocketRequest> handshakes;
    std::vector<std::shared_ptr<Line>> lines;  // each one that was opened, closed ones too
    std::vector<std::string> texts;
    int linesLeft = 0;

    Answer answer(const HTTPRequest& request) override {
        // Noted before the function runs, so answers already sees the current request as the last
        // one: on the first call, requests.size() is 1.
        requests.push_back(request);
        return answers(request);
    }
    bool welcome(const std::shared_ptr<Line>& line, const WebSocketRequest& request) override {
        handshakes.push_back(request);
        // Sharing ownership keeps the line usable for a test that wants to send, cut or mute
        // later.
        lines.push_back(line);
        return true;
    }
    void receive(Line& line, const std::string& text) override {
        texts.push_back(text);
        replies(line, text);
    }
    void left(Line&) override { linesLeft++; }
};

}  // namespace standin
