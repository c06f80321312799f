/*
 * Turns the state of a Loading into views. LoadedView and LoadedList both go through seen, which
 * reads the error, the flags and the emptiness on each build and chooses between message, sign,
 * words and content. LoadedView stacks the result. LoadedList puts a header before it, may add a
 * last row that asks for more, and can be pulled to refresh. The previews set these states by hand
 * on a model.
 */
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"

#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneList.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

static View failure(const std::string& message, double margin, const Action& retry) {
    return vstack({.spacing = 15},
                  {
                      ErrorBannerView{.text = message},
                      button("Retry", retry).buttonStyle(CorvaneButtonStyle::secondarySmall),
                  })
        .padding(Edge::horizontal, margin)
        .padding(Edge::vertical, 25);
}

static View centered(const View& view) {
    return view.textAlignment(TextAlignment::center).frame({.maxWidth = infinity});
}

static View nothingHere(const View& words, double margin) {
    // Without words there is no view at all; otherwise the padding below would still take room.
    if (!words) return {};
    return centered(words.font(CorvaneFont::h6).padding(Edge::horizontal, margin))
        .padding(Edge::vertical, 25);
}

// From top to bottom: what went wrong, the content or what stands in its place, and what follows a page.
template <class Component>
static Views seen(const Component& here) {
    const auto& of = here.of;
    const auto error = of->errorMessage();
    const bool extending = of->isExtending();
    // The retry asks for the next page if one was being added when this was built, else for
    // everything anew. Its closure copies the shared pointer, so the loader stays alive as long as
    // the button does.
    View problem =
        error ? failure(*error, here.margin, [=] { extending ? of->loadMore() : of->refresh(); }) : View();
    View waiting = of->isLoading() ? centered(here.loading) : View();

    // With nothing loaded, the words for empty wait until there is neither an error nor a load
    // under way. Before that, nobody knows that there is nothing.
    if (of->isEmpty())
        return {problem, waiting, error || of->isLoading() ? View() : nothingHere(here.empty, here.margin)};
    View content = here.isEmpty ? nothingHere(here.empty, here.margin) : here.content();
    // The content is second in both results, as an empty view takes the problem's place here.
    // Message and sign for a further page go below the rows. A refresh shows no sign here, only
    // the content that is still there.
    if (extending) return {View(), content, problem, waiting};
    return {problem, content};
}

View LoadedView::body(Context&) const {
    return vstack({.spacing = 0}, seen(*this));
}

View LoadedList::body(Context&) const {
    Views rows = seen(*this);
    rows.insert(rows.begin(), header);
    // This last row loads the next page when it appears. After an error it is left out, or it
    // would ask again by itself instead of waiting for Retry; during a load, so that it doesn't
    // ask a second time.
    if (of->hasMore() && !of->isLoading() && !of->errorMessage())
        rows.push_back(View(Color::clear).frame({.height = 1}).onAppear([of = of] { of->loadMore(); }));
    return CorvaneList{.content = rows, .scrollTo = scrollTo}.apply(pullToRefresh, of);
}

View pullToRefresh(const View& view, const std::shared_ptr<Loading>& loading) {
    return view.refreshable([=] { return loading->refreshed(); });
}

// --- Previews ---

namespace {

class Winners : public ObservableObject {
 public:
    LoadedPages<std::string> names{this, [](auto) -> Async<Page<std::string>> { co_return {}; }};
};

View preview(const std::function<void(Loaded<std::vector<std::string>>&)>& arrange) {
    auto model = make<Winners>();
    arrange(model->names.stop());
    View list = LoadedList{
        .of = model->names,
        .header = text("Last winners").font(CorvaneFont::h2).padding(Edge::vertical, 25),
        .empty = text("Nobody has won yet. Be the first!"),
        .content =
            [=] {
                return forEach(model->names(), [](const std::string& name) {
                    return vstack({text(name).padding(), CorvaneDivider{}});
                });
            },
    };
    return previewScreen({list});
}

const std::string reason = "That was an error fetching the data. Please try again later.";
const std::vector<std::string> winners{"Ann", "Ben", "Cleo", "Dan"};

const Preview onItsWay("Loaded list, on its way",
                       [] { return preview([](auto& names) { names.isLoading = true; }); });
const Preview failed("Loaded list, failed",
                     [] { return preview([](auto& names) { names.errorMessage = reason; }); });
const Preview empty("Loaded list, empty", [] { return preview([](auto&) {}); });
const Preview there("Loaded list", [] { return preview([](auto& names) { names = winners; }); });
// Rows and an error together: as long as no page is being added, seen puts the message above the
// rows.
const Preview notRenewed("Loaded list, not renewed", [] {
    return preview([](auto& names) {
        names = winners;
        names.errorMessage = reason;
    });
});

}  // namespace

}  // namespace corvane
