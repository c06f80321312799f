#include "CorvaneSDK/Core/Components/Presentation/OptionSelector.hpp"

#include <gtest/gtest.h>

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

struct Question : ObservableObject {
    Published<bool> asked{this, true};
    std::vector<std::string> answers;
};

TEST_F(ScreenTest, EveryAnswerClosesTheOptions) {
    auto question = make<Question>();
    auto answer = [question](std::string name) {
        return [=] {
            EXPECT_TRUE(question->asked());
            question->answers.push_back(name);
        };
    };
    show(text("Screen").apply(OverlayOptionSelector{
        .options = {{1, "Take a picture", answer("take")}, {2, "Remove it", answer("remove")}},
        .isPresented = question->asked}));
    for (const char* option : {"REMOVE IT", "CANCEL"}) {
        question->asked = true;
        advance(1);
        tap(option);
        EXPECT_FALSE(question->asked()) << option;
    }
    EXPECT_EQ(question->answers, std::vector<std::string>{"remove"});
}

}  // namespace corvane
