/*
 * Draws a transaction history as lines of four columns. The header and the items build their line
 * through the same helper, so their columns stand one under another and share font, padding and
 * background. A backend code is capitalized first and has words swapped afterwards, since the
 * words looked for are spelled in capitalized form. The type text carries its two parts with a
 * newline between them, and the item splits it there again. The header sorts nothing itself: it
 * flips a flag that it shares through a binding.
 */
#include "CorvaneSDK/Core/Screens/Funds/TransactionHistory/TransactionRows.hpp"

#include <cctype>

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"

namespace corvane {

namespace {

// The backend's words as people read them: "C2C_Withdrawal".
std::string capitalizedCode(std::string code) {
    // True at the start and after a character that is no letter: in "c2c_withdrawal" the 2 and the
    // underscore both make the next letter a capital.
    bool begins = true;
    for (char& letter : code) {
        letter = char(begins ? std::toupper(letter) : std::tolower(letter));
        begins = !std::isalpha(static_cast<unsigned char>(letter));
    }
    return code;
}

std::string replaced(std::string text, std::string_view old, std::string_view with) {
    // The search goes on behind the inserted text, so a replacement that contains the old words is
    // not replaced again.
    for (std::size_t at = text.find(old); at != text.npos; at = text.find(old, at + with.size()))
        text.replace(at, old.size(), with);
    return text;
}

View column(const View& content, const Alignment& alignment = Alignment::center) {
    return content.frame({.maxWidth = infinity, .alignment = alignment});
}

View line(const View& date, const View& type, const View& amount, const View& status) {
    return hstack({.spacing = 6},
                  {column(date, Alignment::leading), column(type), column(amount), column(status)})
        .font(CorvaneFont::h6)
        .foregroundColor(CorvaneColor::onSurface)
        .padding(12)
        .background(CorvaneColor::surface.opacity(0.6));
}

View fitting(const std::string& words) {
    return text(words).lineLimit(1).minimumScale(0.5);
}

// A code of several words may go on in the next line. No word does: where the column is narrow, it is written smaller.
View code(const std::string& label) {
    std::string breakable;
    for (const char letter : label) {
        breakable += letter;
        if (letter == '_') breakable += "\u200b";
    }
    // The test reads the label without the added break points: "Deposit" gets one line,
    // "C2C_Withdrawal" and "Promo Funds" may take two.
    const bool isOneWord = label.find_first_of("_ ") == label.npos;
    return text(breakable).lineLimit(isOneWord ? 1 : 2).minimumScale(0.5);
}

}  // namespace

// Without a method the text still ends in the newline, so it can be split all the same.
// "contest_entry" becomes "Contest_Entry" and then "Matchup_Entry".
std::string typeLabel(const CorvaneTransaction& transaction) {
    const std::string code = transaction.type + "\n" + transaction.method.value_or("");
    return replaced(replaced(capitalizedCode(code), "Contest", "Matchup"), "Corvane_Bucks", "Promo Funds");
}

View TransactionListHeaderView::body(Context&) const {
    const char* arrow = reverseDateSorting() ? "icon_pointer_down" : "icon_pointer_up";
    const View date = hstack({.spacing = 6}, {text("Date"), image(arrow).tinted()}).contentShape();
    return line(button(date, [this] { reverseDateSorting = !reverseDateSorting(); }), text("Type"),
                text("Amount"), text("Status"));
}

View TransactionListItemView::body(Context&) const {
    const View moment =
        vstack({.alignment = HorizontalAlignment::leading, .spacing = 2},
               {
                   fitting(DateFormatter::monthDayYear(transaction.createdAt)).font(CorvaneFont::h5),
                   fitting(DateFormatter::hourMinuteMeridian(transaction.createdAt)).font(CorvaneFont::h6),
               });
    const std::string label = typeLabel(transaction);
    const std::size_t end = label.find('\n');
    const View type = vstack({.spacing = 5}, {code(label.substr(0, end)), code(label.substr(end + 1))})
                          .textAlignment(TextAlignment::center)
                          .accessibilityLabel(label);
    // A transaction whose amount is zero shows its corvaneBucks in the same column.
    const Decimal& amount = transaction.amount.isZero() ? transaction.corvaneBucks : transaction.amount;
    return line(moment, type, fitting(NumberFormatter::withDollarSymbolAndCents(amount)),
                fitting(capitalizedCode(transaction.status)));
}

}  // namespace corvane
