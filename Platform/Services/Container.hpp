#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <utility>
#include <vector>

#include "Platform/Async/Object.hpp"

namespace platform {

enum class Scope {
    application,  // one instance for the life of the process
    signIn,       // one instance until the player logs out
    shared,       // one instance for as long as somebody holds it
};

// Knows how to make every service and keeps those already made. Callers ask by type:
//
//     container().add<AnalyticsService, BaseAnalyticsService>(Scope::application);
//     container().add<GraphQLAPI>(Scope::signIn, [] { return make<BaseGraphQLAPI>(true); });
//     container().add<GraphQLAPI>(Scope::application, "noAuth", [] { return make<BaseGraphQLAPI>(false); });
//
//     Injected<AnalyticsService> analytics;       // as a class member
//     Injected<GraphQLAPI> api{"noAuth"};
//
// Nothing is made before it is first asked for, so the order of registrations doesn't matter.
class Container {
 public:
    // Adding again replaces the factory; an instance that exists already stays until its scope is emptied.
    template <class Service, std::invocable Factory>
    void add(Scope scope, std::string name, Factory factory) {
        Entry& entry = entries[{typeid(Service), std::move(name)}];
        entry.scope = scope;
        entry.make = [factory = std::move(factory)] { return std::shared_ptr<Service>(factory()); };
    }

    template <class Service, std::invocable Factory>
    void add(Scope scope, Factory factory) {
        add<Service>(scope, "", std::move(factory));
    }

    template <class Service, class Implementation = Service>
    void add(Scope scope) {
        add<Service>(scope, [] { return platform::make<Implementation>(); });
    }

    // For what others may bring: a service that was added before stays.
    template <class Service, std::invocable Factory>
    void offer(Scope scope, Factory factory) {
        if (!isRegistered<Service>()) add<Service>(scope, std::move(factory));
    }

    template <class Service, class Implementation = Service>
    void offer(Scope scope) {
        if (!isRegistered<Service>()) add<Service, Implementation>(scope);
    }

    // Stops the process when nobody registered the service: that is a fault of the caller.
    template <class Service>
    std::shared_ptr<Service> resolve(const std::string& name = "") {
        return std::static_pointer_cast<Service>(instance({typeid(Service), name}));
    }

    template <class Service>
    bool isRegistered(const std::string& name = "") const {
        return entries.contains({typeid(Service), name});
    }

    // Gives nothing when nobody registered the service.
    template <class Service>
    std::shared_ptr<Service> resolveIfRegistered(const std::string& name = "") {
        return isRegistered<Service>(name) ? resolve<Service>(name) : nullptr;
    }

    // Lets go of the scope's instances; whoever asks next gets new ones.
    void empty(Scope scope);

 private:
    using Key = std::pair<std::type_index, std::string>;

    struct Entry {
        Scope scope;
        std::function<std::shared_ptr<void>()> make;
        std::weak_ptr<void> instance;
        std::shared_ptr<void> kept;  // empty for a shared service: its users keep it
    };

    std::shared_ptr<void> instance(const Key& key);
    std::shared_ptr<void> make(const Key& key, const Entry& entry) noexcept;

    std::map<Key, Entry> entries;
    std::vector<Key> beingMade;
};

Container& container();

// A service that its owner gets when it is created and keeps.
template <class Service>
class Injected {
 public:
    Injected() : Injected("") {}
    explicit Injected(const std::string& name) : service(container().resolve<Service>(name)) {}

    Service* operator->() const { return service.get(); }
    Service& operator*() const { return *service; }
    operator std::shared_ptr<Service>() const { return service; }

 private:
    std::shared_ptr<Service> service;
};

// A service that its owner gets at the first use and keeps.
template <class Service>
class LazyInjected {
 public:
    LazyInjected() = default;
    explicit LazyInjected(std::string name) : name(std::move(name)) {}

    Service* operator->() const { return get().get(); }
    Service& operator*() const { return *get(); }
    operator std::shared_ptr<Service>() const { return get(); }

 private:
    const std::shared_ptr<Service>& get() const {
        if (!service) service = container().resolve<Service>(name);
        return service;
    }

    std::string name;
    mutable std::shared_ptr<Service> service;
};

// A service asked for anew at each use. For owners that outlive a sign-in, which must not go on with the last
// player's services, and for two services that need each other, which would otherwise keep each other for
// ever. The instance stays alive until the calling expression has ended, also across a co_await.
template <class Service>
class CurrentInjected {
 public:
    CurrentInjected() = default;
    explicit CurrentInjected(std::string name) : name(std::move(name)) {}

    std::shared_ptr<Service> operator->() const { return container().resolve<Service>(name); }
    operator std::shared_ptr<Service>() const { return container().resolve<Service>(name); }

 private:
    std::string name;
};

}  // namespace platform
