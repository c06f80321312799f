/*
 * Keeps secrets in a map in memory and mirrors them to the desktop's secret service through
 * libsecret. The constructor starts a thread that opens the keyring and reads the owner's items,
 * then hands them to arrive() on the main queue. Reading a secret asks the map alone. A change
 * goes into the map first and then to a serial queue, or into a list of early writes until the
 * keyring has been read. A refused write reports back on the main queue and may undo the change in
 * the map.
 */
#include "Platform/Storage/SecretStore.hpp"

#include <fcntl.h>
#include <libsecret/secret.h>
#include <sys/file.h>
#include <unistd.h>

#include <thread>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Services/Log.hpp"

namespace platform {

namespace {

using Secrets = std::map<std::string, std::optional<std::string>>;

constexpr double usualPatience = 5;  // seconds

// Owner and key together find one secret. The entry with a null name ends the list.
const SecretSchema schema = {"platform.Secret",
                             SECRET_SCHEMA_NONE,
                             {{"owner", SECRET_SCHEMA_ATTRIBUTE_STRING},
                              {"key", SECRET_SCHEMA_ATTRIBUTE_STRING},
                              {nullptr, SECRET_SCHEMA_ATTRIBUTE_STRING}}};

// Does nothing without an error, so the same pointer, still null, can serve the next call. The
// exception copies the message before the error is freed.
void check(GError* error) {
    if (!error) return;
    SecretStoreError failure(error->message);
    g_error_free(error);
    throw failure;
}

// Of programs that ask the person at the same time, the desktop answers one only and keeps the others waiting for ever. So
// they go one after the other, and the next one finds the keyring open.
class PlaceInTheQueue {
 public:
    PlaceInTheQueue() { ::flock(file, LOCK_EX); }
    // Closing the file also gives up the lock.
    ~PlaceInTheQueue() { ::close(file); }
    PlaceInTheQueue(const PlaceInTheQueue&) = delete;

 private:
    const std::string path = std::string(g_get_user_runtime_dir()) + "/keyring-question";
    // Declared after path, which it needs. Without O_CLOEXEC a program started meanwhile would
    // inherit the file and go on holding the lock.
    const int file = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
};

// Asks the person once for all that follows; each write would do so again. A keyring that is locked doesn't tell either what
// it holds.
void openKeyring() {
    // Held until the function returns or throws, so that it covers the questions for creating and
    // for unlocking alike.
    const PlaceInTheQueue turn;
    GError* error = nullptr;
    const std::unique_ptr<SecretService, decltype(&g_object_unref)> service(
        secret_service_get_sync(SECRET_SERVICE_NONE, nullptr, &error), g_object_unref);
    check(error);
    auto* found = secret_collection_for_alias_sync(service.get(), SECRET_COLLECTION_DEFAULT,
                                                   SECRET_COLLECTION_NONE, nullptr, &error);
    check(error);
    // Neither an error nor a collection means that no default keyring exists yet.
    if (!found)
        found = secret_collection_create_sync(service.get(), "Default keyring", SECRET_COLLECTION_DEFAULT,
                                              SECRET_COLLECTION_CREATE_NONE, nullptr, &error);
    check(error);
    if (!found) throw SecretStoreError("there is no keyring");
    const std::unique_ptr<SecretCollection, decltype(&g_object_unref)> keyring(found, g_object_unref);
    if (!secret_collection_get_locked(found)) return;
    GList only{.data = found, .next = nullptr, .prev = nullptr};
    // A count of zero without an error is a failure too; otherwise readAll() would go on with a
    // locked keyring.
    const bool isOpen = secret_service_unlock_sync(service.get(), &only, nullptr, nullptr, &error) > 0;
    check(error);
    if (!isOpen) throw SecretStoreError("the keyring stays locked");
}

Secrets readAll(const std::string& owner) {
    GError* error = nullptr;
    // Without SECRET_SEARCH_ALL the search would end at the first match. The key is left out of
    // the query, so all keys of this owner are found.
    auto how = SECRET_SEARCH_ALL | SECRET_SEARCH_UNLOCK | SECRET_SEARCH_LOAD_SECRETS;
    GList* items = secret_password_search_sync(&schema, static_cast<SecretSearchFlags>(how), nullptr, &error,
                                               "owner", owner.c_str(), nullptr);
    check(error);

    Secrets secrets;
    for (GList* item = items; item; item = item->next) {
        auto* found = SECRET_RETRIEVABLE(item->data);
        GHashTable* attributes = secret_retrievable_get_attributes(found);
        auto* key = static_cast<const char*>(g_hash_table_lookup(attributes, "key"));
        // Each item has its own error instead of going through check(): one that is refused is
        // logged, and the others are still read.
        GError* refusal = nullptr;
        if (SecretValue* value = secret_retrievable_retrieve_secret_sync(found, nullptr, &refusal)) {
            if (const char* text = secret_value_get_text(value)) secrets[key] = text;
            secret_value_unref(value);
        } else if (refusal) {
            logError(std::string("The secret service keeps \"") + key + "\" to itself: " + refusal->message,
                     "Keychain");
            g_error_free(refusal);
        }
        // The key's text belongs to this table, so the table goes only after the last use of it.
        g_hash_table_unref(attributes);
    }
    g_list_free_full(items, g_object_unref);
    return secrets;
}

void store(const std::string& owner, const std::string& key, const std::string& value) {
    GError* error = nullptr;
    bool stored = secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, (owner + " " + key).c_str(),
                                             value.c_str(), nullptr, &error, "owner", owner.c_str(), "key",
                                             key.c_str(), nullptr);
    check(error);
    // Must throw even without a GError, or write() would note the value as stored.
    if (!stored) throw SecretStoreError("not a text that can be stored");
}

// Whether anything was removed doesn't matter, so removing an unknown key is no failure.
void clear(const std::string& owner, const std::string& key) {
    GError* error = nullptr;
    secret_password_clear_sync(&schema, nullptr, &error, "owner", owner.c_str(), "key", key.c_str(), nullptr);
    check(error);
}

std::optional<std::string> find(const Secrets& secrets, const std::string& key) {
    auto found = secrets.find(key);
    return found == secrets.end() ? std::nullopt : found->second;
}

}  // namespace

// Nobody waits for the thread: the person may take their time, and the program can end meanwhile.
SecretStore::SecretStore(std::string name) : isRead(false), owner(std::move(name)) {
    impatience = mainQueue().timer(usualPatience, [] {
        logInfo("The desktop hasn't said yet which secrets it keeps. It may be asking for a password.",
                "Keychain");
    });
    // The thread may outlive the store, so it copies the owner and holds the secrets weakly, as a
    // sign of whether the store still lives.
    std::thread([this, owner = owner, alive = std::weak_ptr(secrets)] {
        std::optional<Secrets> kept;
        std::string problem;
        try {
            openKeyring();
            kept = readAll(owner);
        } catch (const SecretStoreError& error) {
            problem = error.what();
        }
        if (alive.expired()) return;
        mainQueue().post([=, this] {
            // Asked again, because the store can go between the post and this turn.
            if (alive.expired()) return;
            if (!kept) logError("Secrets are kept until the program ends: " + problem, "Keychain");
            arrive(kept);
        });
    }).detach();
}

// What has changed meanwhile is newer.
void SecretStore::arrive(const std::optional<Secrets>& kept) {
    impatience.cancel();
    // The map of stored values is filled before the first write is posted. From then on only the
    // writes touch it, one after the other, so it needs no lock.
    if (kept) {
        *stored = *kept;
        // insert() leaves keys alone that are there already, even those with an empty value: a
        // token removed before the keyring opened doesn't come back.
        secrets->insert(kept->begin(), kept->end());
        for (const auto& write : early) write();
    }
    serviceRuns = kept.has_value();
    early.clear();
    // Comes last, so that a follower who sets a secret at once finds serviceRuns decided and its
    // write isn't skipped.
    isRead.send(true);
}

std::optional<std::string> SecretStore::get(const std::string& key) const {
    return find(*secrets, key);
}

void SecretStore::set(const std::string& key, const std::string& value, Failed failed) {
    change(key, value, std::move(failed));
}

// The empty value stays in the map as a mark that the key was removed.
void SecretStore::remove(const std::string& key, Failed failed) {
    change(key, std::nullopt, std::move(failed));
}

void SecretStore::change(const std::string& key, std::optional<std::string> value, Failed failed) {
    (*secrets)[key] = value;
    if (!isRead.value()) return early.push_back([=, this] { write(key, value, failed); });
    if (serviceRuns) write(key, value, failed);
}

void SecretStore::write(const std::string& key, const std::optional<std::string>& value,
                        const Failed& failed) {
    auto takeBack = [=, held = std::weak_ptr(secrets)](const SecretStoreError& error,
                                                       const std::optional<std::string>& old) {
        auto secrets = held.lock();
        // Only the value that was refused is taken back. Say A is stored, and B and C are set in
        // turn: when B is refused, the map holds C and keeps it; when C is refused as well, it
        // returns to A.
        if (value && secrets && find(*secrets, key) == value) (*secrets)[key] = old;
        if (failed)
            failed(error);
        else
            logError("The secret service refused \"" + key + "\": " + error.what(), "Keychain");
    };
    writes.post([owner = owner, stored = stored, key, value, takeBack] {
        try {
            if (value)
                store(owner, key, *value);
            else
                clear(owner, key);
            (*stored)[key] = value;
        } catch (const SecretStoreError& error) {
            // The old value is looked up here, among the writes, and travels as a copy.
            mainQueue().post([takeBack, error, old = find(*stored, key)] { takeBack(error, old); });
        }
    });
}

}  // namespace platform
