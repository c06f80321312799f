/*
 * Reads a folder of drawings and body descriptions once and makes pictures from them on demand.
 * figure() keeps what it has made; for a new look, drawingOf() takes the drawing of the pose's
 * view and fills its gaps with bent joints, words and colours. Sizes are whole steps, so that
 * looks repeat and the kept pictures serve again.
 */
#include "Src/Costumes.hpp"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>
#include <stdexcept>

#include "Platform/Storage/Files.hpp"

using namespace platform;

namespace {

constexpr double step = 1.12;      // from one size to the next
constexpr std::size_t most = 500;  // pictures, some 30 MB in a large window

// "{shirt}" stands for what the function says about it.
template <class ValueOf>
std::string filled(std::string_view text, ValueOf valueOf) {
    std::string whole;
    // Every brace in a drawing is taken for a gap, so it can't hold a style block. What is filled
    // in isn't searched again.
    for (std::size_t open; (open = text.find('{')) != text.npos;) {
        const std::size_t close = text.find('}', open);
        whole += text.substr(0, open);
        whole += valueOf(text.substr(open + 1, close - open - 1));
        text.remove_prefix(close + 1);
    }
    return whole.append(text);
}

}  // namespace

Wardrobe::Wardrobe(const std::filesystem::path& folder) {
    if (!std::filesystem::is_directory(folder)) return;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        const std::string name = file.path().stem();
        if (file.path().extension() == ".svg") drawings[name] = readFile(file);
        if (file.path().extension() != ".json") continue;
        const JSON body = JSON::parse(readFile(file));
        // Each costume leads to its whole body. If two files have the same costume, the one read
        // later wins, and the folder's order isn't fixed.
        for (const auto& costume : body["costumes"].members())
            bodies[std::string(costume.name.text())] = body;
    }
}

int Wardrobe::sizeOf(double scale) {
    // Scale 1 is size 0, and 0.5 is size -6, which scaleOf() turns into about 0.507. The scale has
    // to be above 0.
    return int(std::lround(std::log(scale) / std::log(step)));
}
double Wardrobe::scaleOf(int size) {
    return std::pow(step, size);
}

const JSON& Wardrobe::poseOf(const std::string& costume, const std::string& pose) const {
    const auto body = bodies.find(costume);
    if (body == bodies.end()) throw std::invalid_argument("there is no costume \"" + costume + "\"");
    const JSON& found = body->second["poses"][pose];
    if (found.isNull()) throw std::invalid_argument(costume + " has no pose \"" + pose + "\"");
    return found;
}

double Wardrobe::trait(const std::string& costume, std::string_view name) const {
    const auto body = bodies.find(costume);
    return body == bodies.end() ? 0 : body->second["costumes"][costume][name].number().value_or(0);
}

std::int32_t Wardrobe::round(const std::string& costume, const std::string& pose) const {
    return std::int32_t(poseOf(costume, pose)["round"].integer().value_or(0));
}

const std::shared_ptr<const Drawing>& Wardrobe::figure(const Look& look) {
    // Emptied before the new look goes in, so the reference given back holds at least until the
    // next call.
    if (figures.size() == most) figures.clear();
    auto [known, isNew] = figures.try_emplace(look);
    if (isNew) known->second = std::make_shared<Drawing>(drawingOf(look), look.looksLeft);
    return known->second;
}

std::string Wardrobe::drawingOf(const Look& look) const {
    const JSON& body = bodies.at(look.costume);
    const JSON& pose = poseOf(look.costume, look.pose);
    const auto joints = body["joints"].elements(), bent = pose["moments"].elements();
    // Between two of the moments that are written down everybody is on their way.
    const bool goesRound = !pose["round"].isNull();
    // With 4 written moments, a round pose at moment 7 is at 3.5, halfway from the last back to
    // the first. One that ends is at 3 then, exactly on the last.
    const double at = goesRound ? double(look.moment * std::ssize(bent)) / moments
                                : double(look.moment * (std::ssize(bent) - 1)) / (moments - 1);
    const auto before = std::size_t(at), after = (before + 1) % bent.size();
    const double part = at - double(before);

    return filled(drawings.at(std::string(pose["view"].text())), [&](std::string_view name) -> std::string {
        const auto joint = std::ranges::find(joints, name, &JSON::text);
        if (joint == joints.end()) {
            // A word of the pose goes before the costume's own entry of that name.
            const JSON& word = pose[name];
            return std::string(word.isNull() ? body["costumes"][look.costume][name].text()
                                             : body["words"][word.text()].text());
        }
        const auto index = std::size_t(joint - joints.begin());
        const double from = bent[before][index].number().value_or(0),
                     to = bent[after][index].number().value_or(0);
        // to_chars writes a point in any locale, as SVG needs it: halfway from 10 to 20 is
        // "15.00".
        char text[20];
        return {
            text,
            std::to_chars(text, std::end(text), from + (to - from) * part, std::chars_format::fixed, 2).ptr};
    });
}
