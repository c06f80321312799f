#include "StandIn/Backend/Backend.hpp"

namespace standin {

void Backend::answerForConfiguration() {
    on({"PreloadGetConfigurationData", "GetConfigurationData"}, [this](const Call&) {
        return JSON::object({{"configuration", toJSON(configuration)},
                             {"tenant", JSON::array({JSON::object({{"id", "stand-in"}})})}});
    });
}

}  // namespace standin
