#pragma once

#include <compare>
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "Platform/Values/JSON.hpp"
#include "Src/Drawings.hpp"

// How somebody on the field looks at a moment of a pose.
struct Look {
    std::string costume, pose;
    int moment = 0;  // of those that a pose has
    bool looksLeft = false;
    int size = 0;  // in steps, so that a few pictures serve whoever runs into the distance

    auto operator<=>(const Look&) const = default;
};

// The folder "Costumes" of a game. A body has drawings with joints, seen from several sides, in which "{shirt}" and
// "{nearArm}" stand for what differs. The file beside them says what it is: a costume's colours; how each joint is bent in
// a pose, moment by moment; and what the hands hold in it, by a word that the body explains.
class Wardrobe {
 public:
    static constexpr int moments = 8;

    explicit Wardrobe(const std::filesystem::path& folder);

    // Throws for what isn't in the wardrobe.
    const std::shared_ptr<const Drawing>& figure(const Look& look);
    // How long a pose takes that goes round and round; 0 when it ends.
    std::int32_t round(const std::string& costume, const std::string& pose) const;

    // A number that a costume has beside its colours; 0 when it has none.
    double trait(const std::string& costume, std::string_view name) const;

    static int sizeOf(double scale);  // of the drawing
    static double scaleOf(int size);

 private:
    const platform::JSON& poseOf(const std::string& costume, const std::string& pose) const;
    std::string drawingOf(const Look& look) const;

    std::map<std::string, platform::JSON, std::less<>> bodies;  // by costume
    std::map<std::string, std::string, std::less<>> drawings;
    std::map<Look, std::shared_ptr<const Drawing>> figures;
};
