/*
 * Draws users as pictures, as initials or as the figure for nobody: alone, editable or in an
 * overlapping row. CorvaneUserAvatar looks up the latest state of its user, prepares a placeholder
 * for the size of its frame and leaves the choice between that and the picture to
 * CorvaneAsyncImage. The row builds on it, with a bubble of text for an item that stands for a
 * count. The editable one works apart from this, on pictures that are already in memory.
 */
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Images/Avatars.hpp"
#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Images/CorvaneInteractiveOverlayViewModel.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/SeededGradient.hpp"
#include "Platform/Values/NumberText.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

std::string initials(std::string_view username) {
    // before starts as a space, so the first character counts as the start of a word.
    std::string letters, before = " ";
    int count = 0;
    for (std::string_view character : characters(username)) {
        bool capital = lowercased(character) != character;
        // A character counts at the start of a word or as a capital: "William Wong" gives WW,
        // "ann" gives A, and "Home Run Club" gives HR, since count lets only two through. Spaces
        // are left out, and several in a row do no harm.
        if (character != " " && (before == " " || capital) && count++ < 2) letters += character;
        before = character;
    }
    return uppercased(letters);
}

// What a circle of that width writes in itself. Seeds of a single letter would lie so close together that all who have
// one had the same colours.
static View initialsPlaceholder(const std::string& letters, bool colorful, double width) {
    if (!colorful)
        return InitialsPhotoView{.initials = std::string(firstCharacters(letters, 1)),
                                 .fontSize = initialsSize(width)};
    Font font = width > 75 ? CorvaneFont::largeTitle : CorvaneFont::H2(Weight::medium);
    // Can only lower the font's own size: to 28.6 at most for a width of 44, to 64 at most for
    // 100.
    font.size = std::min(font.size, initialsSize(width));
    // Only the seed of the gradient is doubled, not the text: A is drawn as A, on the colours of
    // AA.
    return text(letters)
        .font(font)
        .lineLimit(1)
        .minimumScale(0.3)
        .padding(Edge::horizontal, width / 6)
        .foregroundColor(seededGradientInk)
        .frame(width, width)
        .background(seededGradient(letters.size() == 1 ? letters + letters : letters));
}

View CorvaneUserAvatar::body(Context& context) const {
    CorvaneUser player = context.owned<CorvaneInteractiveOverlayViewModel>()->latest(user);
    return geometryReader([=, this](const Geometry& room) {
               View placeholder =
                   player.id.empty()
                       ? assetPlaceholder("userAvatar")
                       : initialsPlaceholder(initials(player.username), gradientPlaceholder, room.size.width);
               // Half the height as radius makes a circle of a square frame. The clip at the end
               // comes after the outline, so what reaches beyond the circle is cut off.
               View outline = roundedRectangle(room.size.height / 2).stroke(Color::white, 6);
               return CorvaneAsyncImage{.url = player.avatarURL, .placeholder = placeholder}
                   .frame(room.size.width, room.size.height)
                   .overlay(shouldOutlineImage ? outline : View());
           })
        .clipShape(circle());
}

View CorvaneAvatarEditable::body(Context&) const {
    Picture::Ref chosen = image ? image : placeholder;
    // platform:: is needed, as the member image hides the function of that name in here.
    View picture =
        chosen ? platform::image(chosen).resizable().scaledToFill() : assetPlaceholder("userAvatar");
    View band = text("EDIT")
                    .font(CorvaneFont::h8)
                    .foregroundColor(Color::white)
                    .frame({.width = size, .height = 24})
                    .background(Color(0x6462B8));
    // The clip comes after the stack, so the band is cut to the circle along with the picture.
    return zstack(Alignment::bottom, {picture.frame(size, size), band}).clipShape(circle()).onTap([this] {
        showImagePicker = !showImagePicker();
    });
}

std::string othersText(std::int64_t remainingAmount) {
    return "+" + numberText(remainingAmount, 0, 0);
}

View CorvaneAvatarHorizontalStack::body(Context&) const {
    if (participants.empty())
        return assetPlaceholder("userAvatar").scaledToFit().frame(avatarSize, avatarSize);
    auto participant = [this](int index) {
        const auto& [user, remainingAmount] = participants[std::size_t(index)];
        // 0 marks a player. Any other amount makes a bubble, and the item's user is not looked at.
        if (remainingAmount == 0)
            return CorvaneUserAvatar{.user = user, .gradientPlaceholder = true}
                .frame(avatarSize, avatarSize)
                .overlay(circle().stroke(CorvaneColor::onSurfaceBorder.opacity(0.4), 2));
        return text(othersText(remainingAmount))
            .font(CorvaneFont::bodySmall(Weight::medium))
            .lineLimit(1)
            .minimumScale(0.5)
            .padding(4)
            .foregroundColor(CorvaneColor::onSurface)
            .frame(avatarSize - 2, avatarSize - 2)
            .background(circle().fill(CorvaneColor::surface))
            .overlay(circle().stroke(CorvaneColor::onSurfaceVariant, 1));
    };
    // Neighbours overlap by a quarter of the size: four avatars of 50 take 4 * 50 - 3 * 12.5 =
    // 162.5.
    return hstack({.spacing = avatarSize * -0.25}, {forEach(int(participants.size()), participant)});
}

static const Preview userAvatars("User avatars", [] {
    auto user = [](const std::string& name) { return CorvaneUser{.id = name, .username = name}; };
    auto row = [=](double size, bool colorful, bool outlined) {
        auto avatar = [=](const CorvaneUser& user) {
            return CorvaneUserAvatar{
                .user = user, .shouldOutlineImage = outlined, .gradientPlaceholder = colorful}
                .frame(size, size);
        };
        return hstack({.spacing = 16}, {avatar(user("red fox")), avatar(user("BlueSky")),
                                        avatar(user("William Wong")), avatar(CorvaneUser())});
    };
    auto participants = [=](std::initializer_list<const char*> names, int more) {
        std::vector<ParticipantsCarouselItem> items;
        for (const char* name : names) items.push_back({user(name)});
        // The count needs an item of its own, whose user is never drawn.
        if (more > 0) items.push_back({user("more"), more});
        return CorvaneAvatarHorizontalStack{.avatarSize = 50, .participants = items};
    };
    return previewScreen({
        row(44, true, false),
        row(44, false, false),
        row(70, true, true),
        CorvaneUserAvatar{.user = user("Home Run"), .gradientPlaceholder = true}.frame(100, 100),
        participants({"ann", "Bob", "cleo"}, 0),
        participants({"dana", "Eli", "finn", "Gus"}, 1234),
        participants({}, 0),
        CorvaneAvatarEditable{.showImagePicker = Binding<bool>::constant(false), .size = 110},
    });
});

}  // namespace corvane
