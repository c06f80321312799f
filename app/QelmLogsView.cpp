/*
 * Draws the diary with a search field, a category picker and buttons to close, clear and save it.
 * Three states drive body(): the searched text, the chosen category and the news of the last
 * saving. With each run it reads the logger afresh, filters the entries with matches() and lists
 * them from the newest down. The picker and the buttons write to the states or the logger, and the
 * next run shows what they changed.
 */
#include "app/QelmLogsView.hpp"

#include <ranges>
#include <set>

#include "Platform/UI/Preview.hpp"
#include "Platform/UI/UI.hpp"
#include "Platform/UI/WayBack.hpp"
#include "Platform/Values/Text.hpp"
#include "Src/SrcPSDL/FileUtils.hpp"
#include "app/SystemColors.hpp"

namespace diamondel {

using namespace platform;

namespace {

const std::string everything = "All";
const Color paper = Color::of(Color::white, Color(0x1C1C1E));
const Color selection = Color::of(Color::white, Color(0x636366));

// The set sorts the names and drops duplicates, then "All" goes in front: entries under Room,
// Stats and Room give All, Room, Stats. An empty diary gives All alone.
std::vector<std::string> categories(const QelmLogger& logger) {
    std::set<std::string> found;
    for (const auto& entry : logger.logs()) found.insert(entry.category);
    std::vector<std::string> all{everything};
    all.insert(all.end(), found.begin(), found.end());
    return all;
}

// Both conditions must hold. The search looks at the message alone, not at the category or the
// time.
bool matches(const QelmLogEntry& entry, const std::string& category, const std::string& searched) {
    return (category == everything || category == entry.category) &&
           containsIgnoringCase(entry.message, searched);
}

// A desktop has no share sheet. Says where the file is.
std::string share(const QelmLogger& logger) {
    const std::string file = "Outbox/Qelm Logs.txt";
    // The directory comes first, as the file goes into it. If that fails, the text isn't even put
    // together.
    const bool isWritten =
        FileUtils_CreateDirectory("Outbox") && FileUtils_CreateFile(file, logger.exportText());
    return isWritten ? "Saved as " + GetDocumentsPath(file) : "The logs couldn't be saved.";
}

View categoryPicker(const std::vector<std::string>& categories, const State<std::string>& selected) {
    // Copies what it captures, and so does the button's action: a tap comes after this function
    // has returned, when references to its parameters would dangle.
    auto segment = [=](const std::string& category) {
        const bool isSelected = category == selected();
        return button(text(category)
                          .font(Font::footnote(), isSelected ? Weight::semibold : Weight::regular)
                          .padding(Edge::horizontal, 12)
                          .padding(Edge::vertical, 6)
                          .background(roundedRectangle(7).fill(isSelected ? selection : Color::clear))
                          .contentShape(),
                      [=] { selected = category; });
    };
    return scrollView({.axis = Axis::horizontal, .indicators = false},
                      hstack({.spacing = 0}, {forEach(categories, segment)})
                          .padding(2)
                          .background(roundedRectangle(9).fill(quiet.opacity(0.2))))
        .fixedSize(Axis::vertical);
}

View row(const QelmLogEntry& entry) {
    auto tag = text(entry.category)
                   .font(Font::caption())
                   .padding(Edge::horizontal, 6)
                   .padding(Edge::vertical, 2)
                   .background(roundedRectangle(4).fill(accent.opacity(0.2)));
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 4},
                  {
                      hstack({
                          text(entry.formattedTime()).font(Font::caption()).foregroundColor(quiet),
                          spacer(),
                          tag,
                      }),
                      text(entry.message).font({.size = 15, .monospaced = true}),
                  })
        .padding(Edge::vertical, 6)
        .padding(Edge::horizontal, 16)
        .frame({.maxWidth = infinity, .alignment = Alignment::leading});
}

}  // namespace

View QelmLogsView::body(Context& context) const {
    auto searchText = context.state("");
    auto selectedCategory = context.state(everything);
    auto news = context.state("");

    // The title has a layer of its own, so the buttons beside it can't push it out of the middle.
    // It counts the whole diary: with 40 entries and 3 matches it says 40.
    auto bar = zstack({
        text("Qelm Logs (" + std::to_string(logger->logs().size()) + ")").font(Font::headline()),
        hstack({.spacing = 16},
               {
                   button("Close", onClose).apply(wayBack),
                   spacer(),
                   button("Clear", [logger = logger] { logger->clearLogs(); }),
                   button(symbol("square.and.arrow.up"), [=, logger = logger] { news = share(*logger); })
                       .accessibilityLabel("Share"),
               })
            .foregroundColor(accent),
    });
    auto search = textField("Search logs...", searchText)
                      .padding(8)
                      .background(roundedRectangle(6).strokeBorder(quiet.opacity(0.4)));

    // Takes no text until something was saved or failed to be; then the news stays until the next
    // attempt replaces it.
    View told = news().empty() ? View()
                               : text(news())
                                     .font(Font::footnote())
                                     .foregroundColor(quiet)
                                     .frame({.maxWidth = infinity, .alignment = Alignment::leading});

    // These are copies, since the logger may drop its oldest entries while the rows are still in
    // use.
    std::vector<QelmLogEntry> found;
    for (const auto& entry : std::views::reverse(logger->logs()))
        if (matches(entry, selectedCategory(), searchText())) found.push_back(entry);
    auto nothing =
        text("No logs found").font(Font::title2()).foregroundColor(quiet).frame({.maxHeight = infinity});

    // The rows are told apart by number, not by text or position: the same message may be logged
    // twice, and a new entry moves the others down.
    return vstack({
                      bar.padding(Edge::horizontal, 16),
                      vstack({.spacing = 10},
                             {told, search, categoryPicker(categories(*logger), selectedCategory)})
                          .padding(),
                      found.empty() ? nothing : list({forEach(found, &QelmLogEntry::number, row)}),
                  })
        .background(rectangle().fill(paper).ignoresSafeArea());
}

// The previews use loggers of their own, so the diary in QelmLogger::shared() stays as it is.
static const Preview noLogs("Game, no logs",
                            [] { return QelmLogsView{.onClose = [] {}, .logger = make<QelmLogger>()}; });
static const Preview logs("Game, logs", [] {
    auto logger = make<QelmLogger>();
    logger->log("Start Tournaments Fetch Force:true");
    logger->log("Stat Received HOMERUNS", "Stats");
    logger->log("RoomChange 4", "Room");
    logger->log(
        "Failed to submit score to tournament 66BA551E-BEEE-4CB1-9D1E-B539B9F19200: This tournament is over",
        "Score");
    return QelmLogsView{.onClose = [] {}, .logger = logger};
});

}  // namespace diamondel
