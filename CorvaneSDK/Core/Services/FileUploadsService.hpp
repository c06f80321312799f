#pragma once

#include <string>

#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Async.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Puts pictures into the service's file storage.
class FileUploadsService : public Object {
 public:
    // Takes a JPEG file and gives its address there. Throws APIError.
    Async<std::string> upload(std::string image);

 private:
    Injected<LoggingService> log;
};

}  // namespace corvane
