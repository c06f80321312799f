/*
 * Keeps questions under random paths, shows them as HTML forms and passes the pressed button to
 * whoever asked. A page lives from open() until a POST with a valid choice; other requests for it
 * just show the form again. PayingVisitor takes the browser's part and sends the same POST by
 * itself after a delay, so both ways end in PaymentPages::answer.
 */
#include "StandIn/PaymentPages.hpp"

#include "Platform/Async/Async.hpp"
#include "Platform/Values/UUID.hpp"

namespace standin {

namespace {

// These names tie three places together: the buttons' values, the body that answer() compares, and
// the body that PayingVisitor sends. Agreeing, for instance, travels as "choice=agree".
constexpr std::pair<const char*, PaymentPages::Choice> choices[] = {
    {"agree", PaymentPages::Choice::agree},
    {"decline", PaymentPages::Choice::decline},
    {"cancel", PaymentPages::Choice::cancel},
};

constexpr auto look =
    "<!doctype html><html lang=en><meta charset=utf-8><meta name=viewport content='width=device-width'>"
    "<style>body{font:18px/1.5 system-ui,sans-serif;max-width:26em;margin:12vh auto;padding:0 1em;color:#223;"
    "background:#f4f5fa}main{background:#fff;border-radius:16px;padding:2em;box-shadow:0 4px 24px #0002}"
    "h1{font-size:1.1em;color:#667;margin:0}p{margin:.4em "
    "0}.question{font-size:1.5em;font-weight:700;margin:1em 0}"
    "button{font:inherit;width:100%;padding:.7em;margin-top:.7em;border-radius:12px;border:1px solid #ccd;"
    "background:#fff;cursor:pointer}button:first-of-type{background:#3a4bd8;border:0;color:#fff;font-weight:"
    "600}"
    "</style><main>";

// Enough for text between tags, which is where it is used. Quotes pass unchanged, so the result
// doesn't suit an attribute value.
std::string escaped(const std::string& text) {
    std::string html;
    for (const char c : text) html += c == '<' ? "&lt;" : c == '&' ? "&amp;" : std::string(1, c);
    return html;
}

std::string button(const char* choice, const std::string& title) {
    return std::string("<button name=choice value=") + choice + ">" + escaped(title) + "</button>";
}

}  // namespace

HTTPResponse page(const std::string& content) {
    return {.headers = {{"Content-Type", "text/html; charset=utf-8"}}, .body = look + content + "</main>"};
}

std::string PaymentPages::open(Page page) {
    std::string path = "/pay/" + UUID::random().toString();
    pages[path] = std::move(page);
    return path;
}

HTTPResponse PaymentPages::answer(const HTTPRequest& request) {
    const std::string path = URL::parse(request.url).value().path();
    const auto open = pages.find(path);
    if (open == pages.end()) return page("<p>This page is closed. You can go back to the game.</p>");
    for (const auto& [name, choice] : choices) {
        // The whole body must match, which holds for a form whose only named field is the pressed
        // button. A GET matches no choice and falls through to the form.
        if (request.method != "POST" || request.body != std::string("choice=") + name) continue;
        // The page leaves the map before its handler runs, so a second POST finds it closed and
        // the handler can open further pages. The local copy keeps the handler and the company's
        // name alive until the return. The handler must be set, as calling an empty one throws.
        const Page answered = std::move(pages.extract(open).mapped());
        answered.answered(choice);
        return page("<h1>" + escaped(answered.company) + "</h1><p class=question>That's all here</p>" +
                    "<p>You can close this page. The game tells you what became of it.</p>");
    }
    const Page& asked = open->second;
    std::string content = "<h1>" + escaped(asked.company) + ", as a stand-in</h1><p class=question>" +
                          escaped(asked.question) + "</p>";
    for (const std::string& detail : asked.details) content += "<p>" + escaped(detail) + "</p>";
    return page(content + "<form method=post>" + button("agree", asked.agreement) +
                button("decline", "Simulate a refusal") + button("cancel", "Cancel") + "</form>");
}

bool PayingVisitor::open(const URL& url) {
    opened.push_back(url);
    // Without a choice the visit is still noted and counts as opened, but the question stays
    // unanswered.
    if (!choice || !url.path().starts_with("/pay/")) return true;
    // Delay and choice are copied now, so changing them later affects only pages opened
    // afterwards.
    Task([this, url, seconds = after, choice = *choice]() -> Async<> {
        co_await sleepFor(seconds);
        for (const auto& [name, meaning] : choices)
            if (meaning == choice)
                world.answer(
                    {.url = url.toString(), .method = "POST", .body = std::string("choice=") + name});
    });
    return true;
}

}  // namespace standin
