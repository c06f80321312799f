#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

namespace platform {

// Runs the present test again in a program of its own, in a desktop session where a keyring is open. Its bus starts no
// service by itself: who answers there is whom the test has put there, whatever this computer has installed.
inline void withKeyring(void (*test)()) {
    if (std::getenv("INSIDE_SESSION")) return test();
    if (std::system("which dbus-run-session gnome-keyring-daemon >/dev/null") != 0)
        GTEST_SKIP() << "needs dbus-run-session and gnome-keyring-daemon";

    const auto* present = testing::UnitTest::GetInstance()->current_test_info();
    const std::string name = std::string(present->test_suite_name()) + "." + present->name();
    const std::string program = std::filesystem::read_symlink("/proc/self/exe");
    const std::string session =
        "export INSIDE_SESSION=1 HOME=$(mktemp -d); export XDG_RUNTIME_DIR=$HOME\n"
        "export ASAN_OPTIONS=detect_leaks=0\n"  // the bus keeps its last objects until the end
        "unset GTEST_TOTAL_SHARDS GTEST_SHARD_INDEX XDG_DATA_HOME XDG_CACHE_HOME DBUS_SESSION_BUS_ADDRESS\n"
        "cat >$HOME/bus.conf <<'END'\n"
        "<busconfig><type>session</type><listen>unix:tmpdir=/tmp</listen><auth>EXTERNAL</auth>\n"
        "<policy context='default'><allow send_destination='*' eavesdrop='true'/>\n"
        "<allow eavesdrop='true'/><allow own='*'/></policy></busconfig>\n"
        "END\n"
        "dbus-run-session --config-file=$HOME/bus.conf -- sh -c '"
        "printf open | gnome-keyring-daemon --unlock --components=secrets >/dev/null && "
        "gdbus wait --session --timeout 60 org.freedesktop.secrets && "  // it says that it runs before it answers
        "exec \"" +
        program + "\" --gtest_filter=" + name + "'\n" + "result=$?; rm -rf \"$HOME\"; exit $result";
    EXPECT_EQ(std::system(session.c_str()), 0);
}

}  // namespace platform
