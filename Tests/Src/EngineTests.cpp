/*
 * Supplies the three functions through which the engine speaks to the app, each of which adds a
 * line to the list of told(), and tests the engine with small scripts. A test writes its script,
 * plays it to the end and then looks at the variables, the list or the ScriptError that was
 * thrown. Keys and other timed tasks have to be in the main queue before play is called, because
 * it returns only when the game is over.
 */
#include "Tests/Src/EngineTest.hpp"

#include <gmock/gmock.h>

#include "Platform/Device/CrashReporter.hpp"
#include "Src/Host.hpp"
#include "Src/Script.hpp"

using namespace platform;
using testing::ElementsAre;

std::vector<std::string>& told() {
    // One list serves the whole process and is created at the first call. The constructor of
    // EngineTest empties it, so no test sees the events of the one before.
    static std::vector<std::string> all;
    return all;
}

void InitializeOverlay() {
    told().push_back("overlay");
}

void SendKludge2001Event(std::int32_t code, std::int32_t index, std::int32_t arg1, std::int32_t arg2) {
    std::string event = "tell";
    // The numbers follow in the order of the parameters, so 9008, 0, 1, -7 becomes "tell 9008 0 1
    // -7".
    for (std::int32_t number : {code, index, arg1, arg2}) event += " " + std::to_string(number);
    told().push_back(event);
}

void ProcessRoomChange(std::int32_t room) {
    // The engine has to enter the new room before it tells the app, or code that asks for the
    // current room here would get the old one.
    EXPECT_EQ(room, engine().currentRoom);
    told().push_back("room " + std::to_string(room));
}

namespace {

// The opening is a script and not a room, so the list has no "room 100". The tell with 2002 leaves
// no line either; only the one with 2001 arrives. The field comes last because ask gives 0 here.
TEST_F(EngineTest, TheAppHearsOfRoomsAndEventsInOrder) {
    play(R"(
        script opening is 100
            start lobby
        end
        room lobby is 3
            tell 2001, 9008, 0, 1, -7
            tell 2002, 9008, 0, 1, 0
            if ask(2001, 9100) = 0
                start field
            end
        end
        room field is 4
            tell 2001, 9200, 0, 0, 0
        end)");
    EXPECT_THAT(told(), ElementsAre("overlay", "room 3", "tell 9008 0 1 -7", "room 4", "tell 9200 0 0 0"));
}

TEST_F(EngineTest, ScriptsCountChooseAndCallEachOther) {
    // Each case is the body of the opening script and what it leaves in result. The first one
    // shows the order of the operators: 3 * 4 is 12, 10 / 3 is 3 and 3 % 2 is 1, so 2 + 12 - 1
    // makes 13. In the text with braces the choices count from 0, so 1 + 1 picks "three", and the
    // 6 is found again under that name.
    const std::pair<const char*, int> cases[] = {
        {"result = 2 + 3 * 4 - 10 / 3 % 2", 13},
        {"result = (2 + 3) * -4", -20},
        {"result = 1 < 2 and not 3 >= 4 or 0", 1},
        {"result = 10 - 3 - 2", 5},
        {"result = 'a' + ten", 107},
        {"result = random(1)", 0},
        {"if 0 \n result = 1 \n else if 1 = 1 \n result = 2 \n else \n result = 3 \n end", 2},
        {"if 0 \n result = 1 \n else if 1 = 2 \n result = 2 \n else \n result = 3 \n end", 3},
        {"if 1 \n if 0 \n result = 1 \n end \n result = result + 5 \n else \n result = 9 \n end", 5},
        {"run seven \n result = result + 1", 8},
        {"result = four + five", 9},
        {"remember \"{1 + 1: one | two | three}\", \"key\", 6 \n result = remembered(\"three\", \"key\", 0, "
         "9)",
         6},
        {"each frame \n result = result + 1 \n if result = 30 \n quit \n end \n end", 30},
    };
    for (auto [lines, result] : cases) {
        play(
            "constant ten is 10\n constants four, five from 4\n variables other, result from 510\n script "
            "opening is 100\n" +
            std::string(lines) + "\n end\n script seven is 101 \n result = 7 // comes back \n end");
        // The two names are numbered from 510, so result is 511, the highest number a variable may
        // have.
        EXPECT_EQ(QuobbVariables()[511], result) << lines;
    }
}

TEST_F(EngineTest, ActorsDoWhatTheyAreToldOneAfterTheOther) {
    // Each case comes with the time that the runner still has to spend. The orders before it take
    // 60 and 15, together 75, so "actors 40" leaves 35. A put drops the orders that are still
    // waiting and leaves 0. In the last case 90 is more than enough for the old orders, and just
    // the new 20 remain.
    const std::pair<const char*, int> cases[] = {
        {"actors 0", 75},
        {"actors 40", 35},
        {"actors 75", 0},
        {"actors 40 \n put runner, first \n actors 0", 0},
        {"actors 90 \n go runner, plate, 20", 20},
    };
    for (auto [lines, timeLeft] : cases) {
        play(R"(
            spot plate is 0, 0
            spot first is 72, 78
            constants runner, fielder from 4
            variable left is 500
            variable who is 501
            script opening is 100
                put fielder, at(30, 30)
                go runner, first, 60
                wait runner, 15
                )" +
             std::string(lines) + R"(
                left = busy(runner)
                go 0, first, 60
                who = nearest(first, runner, fielder)
            end)");
        EXPECT_EQ(QuobbVariables()[500], timeLeft) << lines;
        // Runner is 4 and fielder is 5. In the last case the runner has reached first but has been
        // sent on to the plate, about 106 from first, while the fielder at 30, 30 is about 64
        // away. So the place an actor is heading for counts, not the one where it stands.
        EXPECT_EQ(QuobbVariables()[501], timeLeft == 20 ? 5 : 4) << lines;
    }
}

TEST_F(EngineTest, AFaultInAScriptNamesItsLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"pace = 1 +", ":3: a number is missing"},
        {"pace = 1 2", ":3: there is too much on this line"},
        {"pace = 99999999999", ":3: \"99999999999\" is no number"},
        {"hover 3", ":3: \"hover\" is neither a command nor a variable"},
        {"text 1, 2, 3, #ffffff, \"{pace\"", ":3: the text has no closing brace"},
        {"text 1, 2, 3, #fffff, \"\"", ":3: a colour has six or eight digits"},
        {"start 7", ":3: there is no room or script 7"},
        {"pace = 5 / (pace - pace)", ":3: division by zero"},
        {"pace = 2000000000 + 2000000000", ":3: the number grows too large"},
        {"run 100", ":3: scripts call each other too deeply"},
        {"\n start 100", "the script never waits for the next frame"},
        {"picture 0, 0, 9, 9, \"../../secret\"", ":3: there is no picture"},
        {"else", ":3: there is no \"if\" for this \"else\""},
        {"if 1", ":4: an \"end\" is missing"},
        {"end \n variable far is 512", ":4: variables have numbers up to 511"},
        {"end \n variable far is #80ff0000", ":4: variables have numbers up to 511"},
        {"end \n room other is 100", ":4: number 100 is taken"},
    };
    for (auto [line, problem] : cases) {
        // Stays as it is when no ScriptError comes, and then neither expectation holds, so a fault
        // that goes unnoticed fails the test.
        std::string message = "nothing was wrong";
        try {
            play("variable pace is 2\n script opening is 100\n" + std::string(line) + "\n end");
        } catch (const ScriptError& error) {
            message = error.what();
        }
        EXPECT_THAT(message, testing::StartsWith("Diamondel.game:")) << line;
        EXPECT_THAT(message, testing::HasSubstr(problem)) << line;
    }
}

TEST_F(EngineTest, AFatalErrorStandsInTheCrashReport) {
    const auto report = folder / "crash-report.txt";
    // The reporter has to be in place before the game runs, and it writes to a file in the folder
    // of the test, where it can be read afterwards.
    container().add<CrashReporter>(Scope::application, [=] { return make<CrashReporter>(report); });
    EXPECT_THROW(play("variable far is 500\n room field is 4\n far = 1 / far\n end"), ScriptError);
    EXPECT_THAT(readFile(report), testing::HasSubstr("QuobbError: Diamondel.game:3: division by zero"));
}

TEST_F(EngineTest, TheLastKeyIsReadFirstAndTheSixtyFifthIsDropped) {
    // All keys are queued within one task, so no frame can take one of them in between.
    mainQueue().post([] {
        for (int key = 1; key <= 65; ++key) PK_QueueKey(key);
    });
    play(R"(
        variable first is 500
        variable count is 501
        script opening is 100
            each frame
                first = key()
                if first
                    run rest
                    quit
                end
            end
        end
        script rest is 101
            count = count + 1
            if key()
                start rest2
            end
        end
        script rest2 is 102
            count = count + 1
            if key()
                start rest2
            end
        end)");
    // The 65th key found no room, so the last to be kept is 64, and it is read first.
    EXPECT_EQ(QuobbVariables()[500], 64);
    // The script rest counts 1 and reads key 63, then rest2 counts 2 and reads key 62, and so on.
    // At a count of 64 nothing is left to read, so no key was lost or read twice.
    EXPECT_EQ(QuobbVariables()[501], 64);
}

// Or a busy machine would show the game in slow motion.
TEST_F(EngineTest, TheTimeOfFramesThatAreLeftOutPassesInTheNextOne) {
    // Keeps the main queue busy from 0.25 to 0.75 seconds with a condition that never comes true,
    // so the frames due in that time are left out.
    mainQueue().after(0.25, [] { mainQueue().runUntil([] { return false; }, 0.5); });
    play(R"(
        variable pace is 2
        variable passed is 96
        variable frames is 500
        variable time is 501
        script opening is 100
            pace = 6
            each frame
                frames = frames + 1
                time = time + passed
                if frames = 20
                    quit
                end
            end
        end)");
    // A pace of 6 means a frame each tenth of a second. Three frames come at 0, 0.1 and 0.2, the
    // fourth at 0.75 when the pause is over, and sixteen more make it 0.75 + 1.6 = 2.35.
    EXPECT_NEAR(mainQueue().now(), 2.35, 0.02);
    // The variable passed counts sixtieths of a second, so the sum has to be near 141. If the
    // pause were not counted, it would fall about half a second short.
    EXPECT_NEAR(QuobbVariables()[501] / 60.0, mainQueue().now(), 0.02);
}

TEST_F(EngineTest, TheMenuHoldsTheGameWhileTheAppGoesOn) {
    const char* game = R"(
        variable quitScript is 40
        variable frames is 500
        script opening is 100
            quitScript = farewell
            each frame
                frames = frames + 1
                if key() = 'm'
                    menu ""
                end
            end
        end
        script farewell is 101
            tell 2001, 1, 0, 0, 0
        end)";
    std::vector<bool> open;
    std::int32_t before = 0, after = 0;
    auto watch = [&](double when, std::int32_t& frames) {
        mainQueue().after(when, [&] {
            open.push_back(IsMobileMenuOpen());
            frames = QuobbVariables()[500];
        });
    };
    // The menu opens at 1 and is looked at twice while it is open, at 2 and 3. Return closes it at
    // 4, the look at 5 finds the game going on, and the keys at 6 and 7 open it again and quit.
    press('m', 1);
    watch(2, before);
    watch(3, after);
    press('\r', 4);
    std::int32_t resumed = 0;
    watch(5, resumed);
    press('m', 6);
    press('q', 7);
    play(game);
    EXPECT_THAT(open, ElementsAre(true, true, false));
    // The looks are a second apart and were taken by tasks of the main queue, so the queue went on
    // while the script stood still.
    EXPECT_EQ(before, after);
    EXPECT_GT(resumed, after);
    EXPECT_FALSE(IsMobileMenuOpen());
    // The script whose number stands in quitScript runs when the player quits from the menu, hence
    // the farewell at the end.
    EXPECT_THAT(told(), ElementsAre("overlay", "tell 1 0 0 0"));

    told().clear();
    press('m', 1);
    press('q', 2);
    play(game);
    // About 60 frames fit into the second before the menu opens. The first run counted for some
    // three seconds, so a count carried over would lie far above 70.
    EXPECT_LT(QuobbVariables()[500], 70) << "the second run begins anew";
}

}  // namespace
