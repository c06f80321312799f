/*
 * Tests two promises of the file functions: a folder resolves no path that leads out of it, and a
 * replaced file has either its old content or its new. The second is tried on a disk that fills up
 * in the middle of a write.
 */
#include "Platform/Storage/Files.hpp"

#include <sys/stat.h>

#include <fstream>

#include "StandIn/FullDisk.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;
namespace fs = std::filesystem;

namespace {

struct FilesTest : FreshProgram {};

TEST_F(FilesTest, AFolderGivesNoPathThatLeadsOutside) {
    Folder documents(folder / "documents");
    auto root = documents.path();
    fs::create_directory(root / "saves");
    fs::create_directory_symlink(root / "saves", root / "linkInside");
    fs::create_directory_symlink(folder, root / "linkOutside");
    // The target does not exist, so a check that only follows existing files would miss that
    // writing here creates one outside.
    fs::create_symlink(folder / "notYetThere", root / "danglingLink");
    // Begins with the same letters as documents, which would fool a comparison of plain text.
    fs::create_directory(folder / "documents2");

    // An absolute path that is already inside stays as it is; any other is taken as relative to
    // the root, so /etc/passwd becomes etc/passwd below it.
    const std::pair<fs::path, fs::path> allowed[] = {
        {"a.txt", root / "a.txt"},
        {"", root},
        {"./saves//new/b", root / "saves/new/b"},
        {"linkInside/c", root / "saves/c"},
        {root / "saves/d", root / "saves/d"},
        {"/etc/passwd", root / "etc/passwd"},
        {folder / "documents2/x", root / (folder / "documents2/x").relative_path()},
    };
    for (const auto& [asked, given] : allowed) EXPECT_EQ(documents.resolve(asked), given) << asked;

    for (fs::path asked : {"..", "../documents2", "saves/../../x", "linkOutside/x", "danglingLink"})
        EXPECT_THROW(documents.resolve(asked), FileError) << asked;
    EXPECT_THROW(documents.resolve(root / "../documents2"), FileError);
    // The length is given so that the zero byte stays in the name. The system would stop reading
    // there and open a different file.
    EXPECT_THROW(documents.resolve(std::string("a\0b", 3)), FileError);
}

TEST_F(FilesTest, AFailedWriteLeavesTheOldContentAndNoDraft) {
    auto file = folder / "settings";
    replaceFile(file, "old");
    struct stat status;
    ASSERT_EQ(stat(file.c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0600u);

    {
        // Has room for 1000 of the 5000 bytes. The block ends the shortage before the checks that
        // follow.
        standin::FullDisk disk(1000);
        EXPECT_THROW(replaceFile(file, std::string(5000, 'x')), FileError);
    }

    EXPECT_EQ(readFile(file), "old");
    // Only the settings file itself is left, so the failed draft has been removed.
    EXPECT_EQ(std::distance(fs::directory_iterator(folder), {}), 1);
    try {
        readFile(folder / "nothing");
        ADD_FAILURE();
    } catch (const FileError& error) {
        EXPECT_EQ(error.reason, FileError::Reason::missing);
    }
}

}  // namespace
