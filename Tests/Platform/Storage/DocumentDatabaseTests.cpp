/*
 * Exercises the document database on a file in a fresh folder: merging, reading, querying, and
 * failing on files that cannot be used. The calls are asynchronous, so the tests pass each one
 * through finished, which gives the result or throws the error.
 */
#include "Platform/Storage/DocumentDatabase.hpp"

#include "Platform/Storage/Files.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

namespace {

struct DocumentDatabaseTest : FreshProgram {
    DocumentDatabase database{folder / "documents"};

    void save(const std::string& id, const JSON& fields) { finished(database.merge("games", id, fields)); }

    // Joins the ids in the order found, so one comparison covers both choice and order. A document
    // without a text id throws.
    std::string idsOf(const DocumentQuery& query) {
        std::string ids;
        for (const auto& document : finished(database.find(query)))
            ids += document["id"].string().value() + " ";
        return ids;
    }
};

TEST_F(DocumentDatabaseTest, MergingReplacesTheGivenFieldsAndKeepsTheOthers) {
    save("1", JSON::object({{"score", 1}, {"teams", JSON::object({{"home", "A"}})}, {"kept", "yes"}}));
    // Merging goes one level deep: teams is replaced as a whole, so home disappears, while kept
    // survives. The number keeps its spelling, 12.50 and not 12.5.
    save("1", JSON::object({{"score", JSON::parse("12.50")}, {"teams", JSON::object({{"away", "B"}})}}));
    EXPECT_EQ(finished(database.read("games", "1"))->toString(),
              R"({"kept":"yes","score":12.50,"teams":{"away":"B"}})");
    // A missing document and a collection never written to both read as nothing, not as an error.
    EXPECT_FALSE(finished(database.read("games", "2")));
    EXPECT_FALSE(finished(database.read("players", "1")));
    EXPECT_EQ(std::filesystem::status(folder / "documents").permissions(), std::filesystem::perms(0600))
        << "they are nobody else's business";
}

TEST_F(DocumentDatabaseTest, FindsByFieldWithTheNewestFirst) {
    // Would match every document if it were pasted into a query's text instead of being passed as
    // a value.
    const std::string trickster = "x' OR '1'='1";
    // Counts from 9 to 13, so that the order by text would differ: there "9" comes after "12", and
    // a would lead instead of d.
    int createdAt = 9;
    for (auto [id, user] :
         {std::pair("a", "ann"), {"b", "ann"}, {"c", "bob"}, {"d", "ann"}, {"e", trickster.c_str()}})
        save(id, JSON::object({{"id", id}, {"userId", user}, {"createdAt", createdAt++}}));

    EXPECT_EQ(idsOf({"games", "userId", "ann", "createdAt", 50}), "d b a ") << "by number, not by text";
    EXPECT_EQ(idsOf({"games", "userId", "ann", "createdAt", 2}), "d b ");
    EXPECT_EQ(idsOf({"games", "userId", trickster, "createdAt", 50}), "e ");
    EXPECT_EQ(idsOf({"games", "userId", "nobody", "createdAt", 50}), "");
}

TEST_F(DocumentDatabaseTest, ADamagedFileFailsTheCallAndStaysAsItIs) {
    replaceFile(folder / "damaged", std::string(5000, 'x'));
    DocumentDatabase damaged(folder / "damaged");
    EXPECT_THROW(finished(damaged.merge("games", "1", JSON::object({{"id", "1"}}))), DatabaseError);
    EXPECT_THROW(finished(damaged.read("games", "1")), DatabaseError);
    // The file must not be emptied or made anew, since its content might still be rescued.
    EXPECT_EQ(readFile(folder / "damaged"), std::string(5000, 'x'));
}

TEST_F(DocumentDatabaseTest, AFolderThatComesLaterIsFoundThen) {
    // Making the object does not fail although the folder is absent; only the call does. The
    // failure is not remembered either, so the next call tries again and succeeds.
    DocumentDatabase early(folder / "later/documents");
    EXPECT_THROW(finished(early.read("games", "1")), DatabaseError);
    std::filesystem::create_directory(folder / "later");
    EXPECT_EQ(finished(early.read("games", "1")), std::nullopt);
}

}  // namespace
