/*
 * Tests the functions through which the game reads, writes, renames, removes and shares files, and
 * those for its ini files. Their paths are taken as relative to the documents, with backslashes as
 * well as slashes, and what leads outside is refused. The tests set up files directly on the disk
 * with write, call the functions and then look at the disk again, so a wrong answer and a wrong
 * deed both show.
 */
#include "Src/Files.hpp"

#include <unistd.h>

#include <fstream>

#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Src/SrcPSDL/FileUtils.hpp"
#include "Tests/Src/EngineTest.hpp"

using namespace platform;
namespace fs = std::filesystem;

namespace {

struct GameFilesTest : EngineTest {
    GameFilesTest() {
        setLogListener([](const LogLine&) {});
    }

    const fs::path documents = appFolders().documents.path();

    void write(const fs::path& file, const std::string& content) {
        // A stream doesn't create folders, so they have to be there first. The stream is a
        // temporary and closes at the end of its statement, so the content is on the disk when
        // write returns.
        fs::create_directories(file.parent_path());
        std::ofstream(file) << content;
    }
};

TEST_F(GameFilesTest, NothingOutsideTheDocumentsCanBeReached) {
    write(folder / "secret", "theirs");
    write(documents / "mine", "mine");
    // The link lies within the documents but leads out of them. Looking for ".." in the text of a
    // path is therefore not enough; links have to be followed as well.
    fs::create_directory_symlink(folder, documents / "link");

    // One path climbs out, one goes through the link, and the last two name no file within the
    // documents.
    for (std::string path : {"../../../secret", "link/secret", "", "."}) {
        EXPECT_FALSE(OpenRWFromDocuments(path, "r")) << path;
        EXPECT_FALSE(OpenRWFromDocuments(path, "w")) << path;
        EXPECT_FALSE(FileUtils_ReadFile(path)) << path;
        EXPECT_FALSE(FileUtils_CreateFile(path, "x")) << path;
        EXPECT_FALSE(PF_Remove(path)) << path;
        EXPECT_FALSE(PF_Rename(path, "stolen")) << path;
        // A rename has two paths, and each has to be checked: the source above, the target here.
        EXPECT_FALSE(PF_Rename("mine", path)) << path;
        EXPECT_FALSE(FileUtils_ShareImage(path)) << path;
    }
    EXPECT_FALSE(PF_Remove("..\\..\\..\\secret"));
    EXPECT_FALSE(PM_MakeDirectory("../../new/file"));
    EXPECT_FALSE(PF_Remove(folder / "secret"));
    // The file is compared too, since opening it with "w" would have emptied it even if the answer
    // had been false.
    EXPECT_EQ(readFile(folder / "secret"), "theirs");
    EXPECT_EQ(readFile(documents / "mine"), "mine");
}

TEST_F(GameFilesTest, EachAnswerTellsWhatHappened) {
    // Only the folders are made, since the last part is the name of a file. The colon after a
    // single letter belongs to a drive and is dropped, which gives c/Saves, while "abc:d" below
    // keeps its colon.
    EXPECT_TRUE(PM_MakeDirectory("c:\\Saves\\first.sav"));
    EXPECT_TRUE(fs::is_directory(documents / "c/Saves"));
    EXPECT_TRUE(PM_MakeDirectory("abc:d/first.sav"));
    EXPECT_TRUE(fs::is_directory(documents / "abc:d"));

    EXPECT_FALSE(FileUtils_WriteFile("a", "none to write to"));
    EXPECT_TRUE(FileUtils_CreateFile("a", "a long first text"));
    // The new text is shorter than the old one, so any rest of the old would show in the next
    // line.
    EXPECT_TRUE(FileUtils_WriteFile("a", "short"));
    EXPECT_EQ(FileUtils_ReadFile("a"), "short");

    EXPECT_TRUE(PF_Rename("a", "c\\Saves\\b"));
    EXPECT_FALSE(PF_Rename("a", "c")) << "it has gone";
    write(documents / "other", "kept");
    // A rename never replaces a file that is there already.
    EXPECT_FALSE(PF_Rename("c/Saves/b", "other"));
    EXPECT_EQ(FileUtils_ReadFile("other"), "kept");

    EXPECT_TRUE(PF_Remove("c\\Saves\\b"));
    EXPECT_FALSE(PF_Remove("c\\Saves\\b"));
    write(appFolders().temporary.path() / "scratch", "");
    EXPECT_TRUE(FileUtils_RemoveFile(appFolders().temporary.path() / "scratch"));
    EXPECT_FALSE(FileUtils_ShareImage("other")) << "no picture";
}

TEST_F(GameFilesTest, ThePlayersFileComesBeforeTheOneOfTheGame) {
    // The folder of the game is searched when the documents have no such file, as is the case
    // until the first write below.
    engine().folder = folder / "game";
    const std::string file = "SaveData/qvgames.ini";
    // The line ends are mixed and the last line has none, and both have to be understood. The key
    // "Run" must not be taken for "Runs", of which it is the beginning.
    write(folder / "game" / file, "[Old]\r\nRuns=4\r\n\r\n[New]\nRuns=1");
    auto value = [&](const char* section, const char* key) {
        return PN_GetPrivateProfileString(section, key, "none", file);
    };
    EXPECT_EQ(value("Old", "Runs"), "4");
    EXPECT_EQ(value("New", "Runs"), "1");
    EXPECT_EQ(value("Old", "Run"), "none");
    EXPECT_FALSE(OpenRWFromDocuments(file, "r+")) << "what came with the game is never written to";

    EXPECT_TRUE(PN_WritePrivateProfileString("Old", "Runs", "5", file));
    EXPECT_TRUE(PN_WritePrivateProfileString("Old", "Outs", "2", file));
    EXPECT_TRUE(PN_WritePrivateProfileString("Third", "Runs", "3", file));
    EXPECT_EQ(value("Old", "Runs"), "5");
    EXPECT_EQ(value("Old", "Outs"), "2");
    // The first write brings the other sections of the game's file along, or this value would be
    // lost as soon as the player has a file.
    EXPECT_EQ(value("New", "Runs"), "1");
    EXPECT_EQ(value("Third", "Runs"), "3");
    EXPECT_EQ(readFile(folder / "game" / file).substr(0, 13), "[Old]\r\nRuns=4");
}

// As after one start as root.
TEST_F(GameFilesTest, RecordsThatCannotBeReadAreNotReplaced) {
    const std::string file = "SaveData/qvgames.ini";
    engine().folder = folder / "game";
    PN_WritePrivateProfileString("Records", "Runs", "12", file);
    // Opens the folders on the way to everybody, so that the write below fails because of the file
    // and not because of a folder.
    for (fs::path path = (documents / file).parent_path(); path != folder.parent_path();
         path = path.parent_path())
        fs::permissions(path, fs::perms::all);
    fs::permissions(documents / file, fs::perms::none);
    constexpr uid_t nobody = 65534;
    const uid_t me = geteuid();
    // Root may read a file whatever its permissions say, so the test goes on as another user for
    // the one call and changes back right after it.
    if (me == 0) ASSERT_EQ(seteuid(nobody), 0);
    EXPECT_FALSE(PN_WritePrivateProfileString("Records", "Outs", "3", file));
    if (me == 0) ASSERT_EQ(seteuid(me), 0);
    fs::permissions(documents / file, fs::perms::owner_read);
    // A file that can't be read must not be taken for an empty one, or the new value would replace
    // the old record.
    EXPECT_EQ(readFile(documents / file), "[Records]\nRuns=12\n");
}

}  // namespace
