/*
 * Translates a machine identifier such as "iPhone14,2" into the name that the device is sold
 * under. The overload without arguments asks the platform for the identifier and passes it to the
 * other one, which searches a table row by row. In the simulator the identifier is only a
 * processor architecture, so the simulated model is read from the environment and looked up by a
 * second call of the same function.
 */
#include "CorvaneSDK/Core/Models/Values/DeviceModel.hpp"

#include <cstdlib>
#include <string_view>

#include "Platform/Device/System.hpp"

namespace corvane {

// One row for each name. Hardware variants with the same name share a row, their identifiers
// separated by exactly one space, which the search below relies on.
static constexpr struct {
    const char* name;
    std::string_view identifiers;
} models[] = {
    {"iPod touch (5th generation)", "iPod5,1"},
    {"iPod touch (6th generation)", "iPod7,1"},
    {"iPod touch (7th generation)", "iPod9,1"},
    {"iPhone 4", "iPhone3,1 iPhone3,2 iPhone3,3"},
    {"iPhone 4s", "iPhone4,1"},
    {"iPhone 5", "iPhone5,1 iPhone5,2"},
    {"iPhone 5c", "iPhone5,3 iPhone5,4"},
    {"iPhone 5s", "iPhone6,1 iPhone6,2"},
    {"iPhone 6", "iPhone7,2"},
    {"iPhone 6 Plus", "iPhone7,1"},
    {"iPhone 6s", "iPhone8,1"},
    {"iPhone 6s Plus", "iPhone8,2"},
    {"iPhone 7", "iPhone9,1 iPhone9,3"},
    {"iPhone 7 Plus", "iPhone9,2 iPhone9,4"},
    {"iPhone 8", "iPhone10,1 iPhone10,4"},
    {"iPhone 8 Plus", "iPhone10,2 iPhone10,5"},
    {"iPhone X", "iPhone10,3 iPhone10,6"},
    {"iPhone XS", "iPhone11,2"},
    {"iPhone XS Max", "iPhone11,4 iPhone11,6"},
    {"iPhone XR", "iPhone11,8"},
    {"iPhone 11", "iPhone12,1"},
    {"iPhone 11 Pro", "iPhone12,3"},
    {"iPhone 11 Pro Max", "iPhone12,5"},
    {"iPhone 12 mini", "iPhone13,1"},
    {"iPhone 12", "iPhone13,2"},
    {"iPhone 12 Pro", "iPhone13,3"},
    {"iPhone 12 Pro Max", "iPhone13,4"},
    {"iPhone 13 mini", "iPhone14,4"},
    {"iPhone 13", "iPhone14,5"},
    {"iPhone 13 Pro", "iPhone14,2"},
    {"iPhone 13 Pro Max", "iPhone14,3"},
    {"iPhone 14", "iPhone14,7"},
    {"iPhone 14 Plus", "iPhone14,8"},
    {"iPhone 14 Pro", "iPhone15,2"},
    {"iPhone 14 Pro Max", "iPhone15,3"},
    {"iPhone SE", "iPhone8,4"},
    {"iPhone SE (2nd generation)", "iPhone12,8"},
    {"iPhone SE (3rd generation)", "iPhone14,6"},
    {"iPad 2", "iPad2,1 iPad2,2 iPad2,3 iPad2,4"},
    {"iPad (3rd generation)", "iPad3,1 iPad3,2 iPad3,3"},
    {"iPad (4th generation)", "iPad3,4 iPad3,5 iPad3,6"},
    {"iPad (5th generation)", "iPad6,11 iPad6,12"},
    {"iPad (6th generation)", "iPad7,5 iPad7,6"},
    {"iPad (7th generation)", "iPad7,11 iPad7,12"},
    {"iPad (8th generation)", "iPad11,6 iPad11,7"},
    {"iPad (9th generation)", "iPad12,1 iPad12,2"},
    {"iPad Air", "iPad4,1 iPad4,2 iPad4,3"},
    {"iPad Air 2", "iPad5,3 iPad5,4"},
    {"iPad Air (3rd generation)", "iPad11,3 iPad11,4"},
    {"iPad Air (4th generation)", "iPad13,1 iPad13,2"},
    {"iPad Air (5th generation)", "iPad13,16 iPad13,17"},
    {"iPad mini", "iPad2,5 iPad2,6 iPad2,7"},
    {"iPad mini 2", "iPad4,4 iPad4,5 iPad4,6"},
    {"iPad mini 3", "iPad4,7 iPad4,8 iPad4,9"},
    {"iPad mini 4", "iPad5,1 iPad5,2"},
    {"iPad mini (5th generation)", "iPad11,1 iPad11,2"},
    {"iPad mini (6th generation)", "iPad14,1 iPad14,2"},
    {"iPad Pro (9.7-inch)", "iPad6,3 iPad6,4"},
    {"iPad Pro (10.5-inch)", "iPad7,3 iPad7,4"},
    {"iPad Pro (11-inch) (1st generation)", "iPad8,1 iPad8,2 iPad8,3 iPad8,4"},
    {"iPad Pro (11-inch) (2nd generation)", "iPad8,9 iPad8,10"},
    {"iPad Pro (11-inch) (3rd generation)", "iPad13,4 iPad13,5 iPad13,6 iPad13,7"},
    {"iPad Pro (12.9-inch) (1st generation)", "iPad6,7 iPad6,8"},
    {"iPad Pro (12.9-inch) (2nd generation)", "iPad7,1 iPad7,2"},
    {"iPad Pro (12.9-inch) (3rd generation)", "iPad8,5 iPad8,6 iPad8,7 iPad8,8"},
    {"iPad Pro (12.9-inch) (4th generation)", "iPad8,11 iPad8,12"},
    {"iPad Pro (12.9-inch) (5th generation)", "iPad13,8 iPad13,9 iPad13,10 iPad13,11"},
    {"Apple TV", "AppleTV5,3"},
    {"Apple TV 4K", "AppleTV6,2"},
    {"HomePod", "AudioAccessory1,1"},
    {"HomePod mini", "AudioAccessory5,1"},
};

std::string deviceModelName(const std::string& identifier) {
    // These are architectures of the computer that runs the simulator and say nothing about the
    // simulated device.
    if (identifier == "i386" || identifier == "x86_64" || identifier == "arm64") {
        // The simulator sets this variable to the identifier of the simulated model. Without it
        // "iOS" is looked up, which no row has, so the result is "Simulator iOS".
        const char* simulated = std::getenv("SIMULATOR_MODEL_IDENTIFIER");
        return "Simulator " + deviceModelName(std::string(simulated ? simulated : "iOS"));
    }
    // The first row with the identifier wins. The inner loop has no step of its own: start moves
    // on at the end of its body.
    for (const auto& [name, identifiers] : models)
        for (std::size_t start = 0; start < identifiers.size();) {
            // After the last identifier find() gives npos, which the minimum turns into the length
            // of the text. For "iPhone9,1 iPhone9,3" the pieces are 0 to 9 and 10 to 19; then
            // start is 20, past the length of 19, and the loop ends.
            std::size_t end = std::min(identifiers.find(' ', start), identifiers.size());
            // Compares whole identifiers. A search for part of the text would take an unlisted
            // "iPad6,1" for "iPad6,11".
            if (identifiers.substr(start, end - start) == identifier) return name;
            start = end + 1;
        }
    // A model without a row is still told apart by its identifier, and a new row is all it takes
    // to name it.
    return identifier;
}

std::string deviceModelName() {
    return deviceModelName(platform::device().machineIdentifier);
}

}  // namespace corvane
