/*
 * Keeps JSON documents as text in one SQLite table, keyed by collection and id. Each public
 * operation queues a task on the serial work; the task opens the connection if need be, runs its
 * statements and returns the documents parsed. merge() reads and writes inside one Transaction, so
 * a failure between the two leaves the stored document as it was. Errors of SQLite and unreadable
 * documents both surface as DatabaseError.
 */
#include "Platform/Storage/DocumentDatabase.hpp"

#include <sqlite3.h>

namespace platform {

namespace {

// A prepared statement for one run: bind() fills the question marks from left to right, step()
// moves to the next row, and document() parses the first column of the current row, so it needs a
// step() that returned true.
class Statement {
 public:
    Statement(sqlite3* database, const char* sql) : database(database) {
        // When this throws, the destructor doesn't run, but a failed prepare leaves no statement
        // to finalize.
        if (sqlite3_prepare_v2(database, sql, -1, &statement, nullptr) != SQLITE_OK) fail();
    }
    ~Statement() { sqlite3_finalize(statement); }
    Statement(const Statement&) = delete;

    Statement& bind(const std::string& text) {
        // SQLITE_TRANSIENT makes SQLite copy the text: find() binds temporaries that are gone
        // before step() runs.
        sqlite3_bind_text(statement, ++bound, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
        return *this;
    }
    Statement& bind(int number) {
        sqlite3_bind_int(statement, ++bound, number);
        return *this;
    }

    // True while there is a row.
    bool step() {
        int result = sqlite3_step(statement);
        if (result != SQLITE_ROW && result != SQLITE_DONE) fail();
        return result == SQLITE_ROW;
    }

    JSON document() const {
        auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, 0));
        try {
            return JSON::parse({text, static_cast<size_t>(sqlite3_column_bytes(statement, 0))});
        } catch (const JSONError& error) {
            throw DatabaseError(std::string("A damaged document: ") + error.what());
        }
    }

 private:
    [[noreturn]] void fail() const { throw DatabaseError(sqlite3_errmsg(database)); }

    sqlite3* database;
    sqlite3_stmt* statement = nullptr;
    int bound = 0;
};

// Names come from callers, so they are parameters like any value; quoted, a dot in a name is part of the
// name.
std::string path(const std::string& field) {
    // The field "a.b" becomes $."a.b", a single name, where $.a.b would look for b inside a.
    return "$.\"" + field + "\"";
}

std::optional<JSON> readDocument(sqlite3* database, const std::string& collection, const std::string& id) {
    Statement found(database, "SELECT content FROM documents WHERE collection = ? AND id = ?");
    found.bind(collection).bind(id);
    if (!found.step()) return std::nullopt;
    return found.document();
}

// Takes back everything unless it was committed.
class Transaction {
 public:
    explicit Transaction(sqlite3* database) : database(database) {
        // Takes the write lock before the first read, so no other connection can change the
        // document between reading and replacing it.
        Statement(database, "BEGIN IMMEDIATE").step();
    }
    ~Transaction() {
        if (!committed) sqlite3_exec(database, "ROLLBACK", nullptr, nullptr, nullptr);
    }
    Transaction(const Transaction&) = delete;

    void commit() {
        Statement(database, "COMMIT").step();
        // Set only after COMMIT has succeeded; if that throws, the destructor still rolls back.
        committed = true;
    }

 private:
    sqlite3* database;
    bool committed = false;
};

// The new fields come last, so merge() relies on JSON::object() letting the later of two equal
// names win.
JSON merged(const JSON& stored, const JSON& fields) {
    std::vector<JSON::Field> all;
    for (const auto* part : {&stored, &fields})
        for (const auto& [name, value] : part->members()) all.emplace_back(name.text(), value);
    return JSON::object(std::move(all));
}

}  // namespace

class DocumentDatabase::Connection {
 public:
    explicit Connection(std::filesystem::path file) : file(std::move(file)) {}
    ~Connection() { sqlite3_close(database); }
    Connection(const Connection&) = delete;

    // Opened at the first use, so that a damaged file fails the operation that needs it and not the program's
    // start.
    sqlite3* open() {
        if (ready) return database;
        // A handle without ready means that an earlier call opened the file but failed at the
        // table. Then only the steps after the opening are repeated.
        if (!database && sqlite3_open(file.c_str(), &database) != SQLITE_OK) {
            // The message belongs to the handle, so it is copied before the close. The null that
            // exchange() leaves lets the next call try again and gives the destructor nothing to
            // close.
            DatabaseError error(file.string() + " can't be opened: " + sqlite3_errmsg(database));
            sqlite3_close(std::exchange(database, nullptr));
            throw error;
        }
        std::error_code ignored;  // it may be another user's
        std::filesystem::permissions(file, std::filesystem::perms(0600), ignored);
        // A statement waits up to 5000 milliseconds for another connection's lock before it fails.
        sqlite3_busy_timeout(database, 5000);
        Statement(database,
                  "CREATE TABLE IF NOT EXISTS documents"
                  " (collection TEXT, id TEXT, content TEXT, PRIMARY KEY (collection, id)) WITHOUT ROWID")
            .step();
        ready = true;
        return database;
    }

 private:
    std::filesystem::path file;
    sqlite3* database = nullptr;
    bool ready = false;
};

DocumentDatabase::DocumentDatabase(std::filesystem::path file)
    : connection(std::make_shared<Connection>(std::move(file))) {}

Async<> DocumentDatabase::merge(std::string collection, std::string id, JSON fields) {
    // The task holds its own share of the connection, which therefore lives at least as long as
    // the task.
    return work.run([connection = connection, collection, id, fields] {
        auto* database = connection->open();
        Transaction transaction(database);
        auto stored = readDocument(database, collection, id).value_or(JSON());
        Statement(database, "REPLACE INTO documents (collection, id, content) VALUES (?, ?, ?)")
            .bind(collection)
            .bind(id)
            .bind(merged(stored, fields).toString())
            .step();
        transaction.commit();
    });
}

Async<std::optional<JSON>> DocumentDatabase::read(std::string collection, std::string id) {
    return work.run([connection = connection, collection, id] {
        return readDocument(connection->open(), collection, id);
    });
}

Async<std::vector<JSON>> DocumentDatabase::find(DocumentQuery query) {
    return work.run([connection = connection, query] {
        // A document without the field doesn't match, because json_extract() gives NULL; one
        // without the sorting field comes last. Types count too: a stored number 5 isn't found by
        // the text "5".
        Statement found(connection->open(),
                        "SELECT content FROM documents WHERE collection = ? AND json_extract(content, ?) = ?"
                        " ORDER BY json_extract(content, ?) DESC LIMIT ?");
        found.bind(query.collection)
            .bind(path(query.field))
            .bind(query.equals)
            .bind(path(query.descendingBy))
            .bind(query.limit);
        std::vector<JSON> documents;
        while (found.step()) documents.push_back(found.document());
        return documents;
    });
}

}  // namespace platform
