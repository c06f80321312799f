#pragma once

#include <memory>

#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/UI/Component.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

using namespace platform;

// How a person sees what a view model has Loaded: on its way, failed with a retry, empty, or there. What is
// there stays while it is asked for again; when that fails, the reason stands above it.
//
// A whole screen of rows is a LoadedList. It builds them when they come into sight, asks a LoadedPages for
// more when the last one does, and loads anew when it is pulled down, whatever it shows:
//
//     LoadedList{.of = model->games,
//                .empty = text("No games yet"),
//                .content = [=] { return forEach(model->games(), [](const Game& game) { return Row{game}; }); }}
//
// A part of a screen is a LoadedView. The scroll view around it can be pulled, too: it says
// .apply(pullToRefresh, model->stats).
//
//     LoadedView{.of = model->stats,
//                .empty = text("No statistics yet"),
//                .content = [=] { return StatsCard{.stats = *model->stats()}; }}
struct LoadedView : Component<LoadedView> {
    std::shared_ptr<Loading> of;
    View loading = LoadingPlus{}.padding(Edge::top, 25);  // or a skeleton
    View empty = {};                                      // takes no room then
    bool isEmpty = false;               // says so when a search finds nothing in what is there
    double margin = corvaneHorizontal;  // beside a message: none where all of the screen has one
    Closure<View()> content;

    View body(Context& context) const;
};

struct LoadedList : Component<LoadedList> {
    static constexpr double margin = corvaneHorizontal;
    std::shared_ptr<Loading> of;
    View header = {};  // scrolls with the rows, and stands above each state
    View loading = LoadingPlus{}.padding(Edge::top, 25);
    View empty;
    bool isEmpty = false;
    std::optional<Binding<std::optional<Identifier>>> scrollTo = {};
    Closure<View()> content;

    View body(Context& context) const;
};

View pullToRefresh(const View& view, const std::shared_ptr<Loading>& loading);

}  // namespace corvane
