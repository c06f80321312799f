#pragma once

#include <memory>

#include "Platform/Device/System.hpp"
#include "StandIn/World.hpp"

namespace standin {

// Opens the world's pages in a person's own browser, which can't reach it otherwise. Other addresses open as always.
class PageServer : public DesktopBrowser {
 public:
    explicit PageServer(World& world);
    ~PageServer() override;

    bool open(const URL& url) override;
    std::string addressInBrowser(const URL& url) const;

 private:
    class Listener;
    std::unique_ptr<Listener> listener;
};

}  // namespace standin
