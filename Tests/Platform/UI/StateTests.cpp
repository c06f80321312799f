/*
 * Checks what a tree of components keeps, drops and builds again when views replace each other on
 * one screen, or when the values they read change. Tests put a view in place with show(), act on
 * it with calls such as tap(), enter() or scroll(), let pending work run, and look for texts with
 * shows(). Handlers write into a log or raise a counter owned by the test, so that calls made
 * twice, left out or out of order are noticed. A second show() meets the state left by the first,
 * unless close() comes between.
 */
#include <algorithm>

#include "Platform/Values/Fields.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace platform {
namespace {

// Counts in a place of its own, so a count that is lost tells of a place that was lost.
struct Counter : Component<Counter> {
    // This comes from the parent while the count is state, so one can change without the other.
    // The names used end in "count", so after one tap the label contains "count 1" whichever name
    // is shown.
    std::string name = "count";

    View body(Context& context) const {
        auto count = context.state(0);
        return button(name + " " + std::to_string(count()), [=] { count = count() + 1; });
    }
};

// Known by a number, whatever its name.
struct Person {
    int number;
    std::string name;
    int id() const { return number; }
    // Two values can be equal here and still have different names to show.
    // ANewNameIsSeenAlsoWhenThePersonIsTheSame depends on that.
    friend bool operator==(const Person& a, const Person& b) { return equalBy(&Person::number, a, b); }
};

struct Case {
    const char* about;
    std::function<View(bool flag)> view;
    // Whether the count made under view(true) is still there under view(false).
    bool keeps;
};

// The Counter becomes a View at this one spot in the source, whichever branch makes the call. The
// cases below treat that as one place, while a Counter written out in each of two branches gives
// two places.
View counterIn(bool) {
    return Counter{};
}

TEST_F(ScreenTest, StateStaysWithItsPlace) {
    std::vector<int> numbers{1, 2, 3};
    std::vector<Case> cases{
        {"new values", [](bool flag) { return Counter{.name = flag ? "count" : "still the same count"}; },
         true},
        {"modifiers that come and go",
         [](bool flag) {
             return Counter{}
                 .when(!flag, [](View v) { return v.padding(5).onTap([] {}).background(Color::red); })
                 .padding(3);
         },
         true},
        {"what a modifier holds, when another like it goes",
         [](bool flag) {
             // The overlay that goes is the outer one, added after the one that holds the counter.
             // The inner one must not lose its state to the mix-up of two modifiers of the same
             // kind.
             return text("x").overlay(Counter{}).when(
                 flag, [](View v) { return v.overlay(View(Color::clear)).padding().background(Color::red); });
         },
         true},
        {"modifiers in another order",
         [](bool flag) {
             return flag ? counterIn(flag).opacity(0.9).padding(1) : counterIn(flag).padding(1).opacity(0.9);
         },
         true},
        {"siblings that come and go",
         [](bool flag) { return vstack({flag ? text("title") : View(), Counter{}}); }, true},
        {"a helper for both branches", [](bool flag) { return flag ? counterIn(flag) : counterIn(flag); },
         true},
        {"another branch",
         [](bool flag) {
             if (flag) return Counter{}.padding();
             return Counter{}.padding();
         },
         false},
        {"the other side of a choice", [](bool flag) -> View { return flag ? Counter{} : Counter{}; }, false},
        {"another id", [](bool flag) { return Counter{}.padding().id(flag); }, false},
        {"the same id",
         [](bool flag) { return Counter{}.when(flag, [](View v) { return v.padding(); }).id("one"); }, true},
        {"an id that comes", [](bool flag) { return flag ? counterIn(flag) : counterIn(flag).id(1); }, false},
        {"rows in another order",
         [=](bool flag) mutable {
             // The lambda has its own copy of the numbers, so other cases aren't affected. The
             // second view has the rows 3, 2, 1: the counter moves from first to last, and its key
             // 1 has to carry the state along.
             if (!flag) std::ranges::reverse(numbers);
             return vstack({forEach(numbers, [](int number) -> View {
                 return number == 1 ? Counter{} : View(text(std::to_string(number)));
             })});
         },
         true},
        {"a row that tells its id by a function, and says something new",
         [](bool flag) {
             // The list is a new one with a new name in it, but id() gives 7 both times.
             return vstack(
                 {forEach(std::vector{Person{7, flag ? "Ann" : "Anna"}}, [](auto&) { return Counter{}; })});
         },
         true},
        {"a row with another key",
         [](bool flag) {
             return vstack({forEach(std::vector{flag ? 1 : 2}, [](int) { return Counter{}; })});
         },
         false},
        {"lazy rows in another order",
         [=](bool flag) mutable {
             if (!flag) std::ranges::reverse(numbers);
             return scrollView(lazyVStack({forEach(numbers, [](int number) -> View {
                 return number == 1 ? Counter{} : View(text(std::to_string(number)));
             })}));
         },
         true},
        {"parts of a stack that becomes another",
         [](bool flag) { return flag ? hstack({Counter{}}) : vstack({Counter{}}); }, false},
    };
    for (const Case& one : cases) {
        // Clears the screen so that each case begins at 0. Otherwise a count kept from the case
        // before could pass for one kept by this case.
        close();
        show(one.view(true));
        tap("count");
        EXPECT_TRUE(shows("count 1")) << one.about << outline();
        show(one.view(false));
        EXPECT_EQ(shows("count 1"), one.keeps) << one.about << "\n" << outline();
    }
}

struct Model : ObservableObject {
    explicit Model(std::string name) : name(this, std::move(name)) { alive++; }
    ~Model() override { alive--; }
    Published<std::string> name;
    Published<int> visits{this, 0};
    PassthroughSubject<int> news;
    // Shared by all tests that make a Model. The test that expects exactly 1 needs every earlier
    // Model to be gone.
    static inline int alive = 0;
};

struct Owner : Component<Owner> {
    std::string name;
    std::vector<std::string>* log;

    View body(Context& context) const {
        // The name serves only to make the model when the place is new. When the place is shown
        // again with "Bob", the model made for "Ann" is returned.
        auto model = context.owned<Model>(name);
        // Written on appearing and read on leaving, so "leaves seen" proves that the state still
        // exists when the last handler runs.
        auto last = context.state("none");
        return vstack({text(model->name()), textField("", model->name).accessibilityIdentifier("name")})
            .onAppear([=, this] {
                log->push_back("appears " + last());
                last = "seen";
            })
            .onDisappear([=, this] { log->push_back("leaves " + last()); })
            .onChange(model->visits(),
                      [=, this](int visits) { log->push_back("visit " + std::to_string(visits)); })
            .onReceive(model->name.publisher(),
                       [=, this](const std::string& name) { log->push_back("is " + name); })
            .onReceive(model->news,
                       [=, this](int news) {
                           log->push_back("news " + std::to_string(news));
                           model->visits = news / 2;
                       })
            .task([=, this]() -> Async<> {
                while (co_await sleepFor(10)) log->push_back("tick " + this->name);
                // Reached when sleepFor() gives false, which ends the loop on cancellation. The
                // task belongs to the component that started it, so it goes on saying "Ann" after
                // "Bob" has been shown.
                log->push_back("cancelled " + this->name);
            })
            .environment(model);
    }
};

struct Below : Component<Below> {
    View body(Context& context) const { return text("below " + context.environment<Model>()->name()); }
};

using Log = std::vector<std::string>;

TEST_F(ScreenTest, AnOwnedModelLivesAsLongAsItsPlace) {
    Log log;
    auto owner = [&](const char* name) { return Owner{.name = name, .log = &log}; };
    show(owner("Ann"));
    // The publisher sends its current value to a new subscriber, so "is Ann" comes without any
    // change. A second subscription would show up as another such line.
    EXPECT_EQ(log, (Log{"appears none", "is Ann"}));
    log.clear();

    // A new value keeps the old model, its subscriptions and its task, but what they do is new.
    show(owner("Bob"));
    EXPECT_TRUE(shows("Ann"));
    EXPECT_EQ(log, Log{}) << "subscribed again";
    // The field is bound to the model's name, so typing changes the model, and one subscription
    // gives one line.
    enter("name", "Cleo");
    EXPECT_EQ(log, (Log{"is Cleo"}));
    EXPECT_EQ(Model::alive, 1);
    log.clear();
    advance(10);
    EXPECT_EQ(log, (Log{"tick Ann"}));
    log.clear();

    close();
    // A task that was still running would tick ten times in this span.
    advance(100);
    EXPECT_EQ(log, (Log{"leaves seen", "cancelled Ann"}));
    EXPECT_EQ(Model::alive, 0);
}

TEST_F(ScreenTest, ASubscriptionFollowsTheObject) {
    Log log;
    auto following = [&](const std::shared_ptr<Model>& model) {
        return text("x").onReceive(model->name, [&](const std::string& name) { log.push_back(name); });
    };
    auto ann = make<Model>("Ann"), bob = make<Model>("Bob");
    // Each model is shown twice in a row, but only a different object leads to a new subscription,
    // which brings one "Ann" and one "Bob".
    for (auto& model : {ann, ann, bob, bob}) show(following(model));
    // The screen follows the other model by now, so this change must not reach the log.
    ann->name = "Anna";
    bob->name = "Bobby";
    EXPECT_EQ(log, (Log{"Ann", "Bob", "Bobby"}));
}

TEST_F(ScreenTest, ATouchMeansWhatIsTrueNow) {
    struct Offer : Component<Offer> {
        std::shared_ptr<Model> model;
        Log* log;
        View body(Context&) const {
            return button("Join", [log = log, name = model->name()] { log->push_back(name); });
        }
    };
    Log log;
    auto model = make<Model>("Friday");
    show(Offer{.model = model, .log = &log});
    Point button = frame("Join").center();
    // The queue isn't settled before the touch, so the button on screen may still hold the action
    // made for "Friday". The touch has to bring the view up to date before it acts.
    model->name = "Saturday";
    scene->pointer({PointerEvent::Phase::down, button});
    scene->pointer({PointerEvent::Phase::up, button});
    EXPECT_EQ(log, Log{"Saturday"});
}

TEST_F(ScreenTest, AChangeIsToldOnceAndOnlyWhenItIsOne) {
    Log log;
    auto watcher = [&](int value) {
        return text("x").onChange(value, [&log](int now) { log.push_back(std::to_string(now)); });
    };
    show(watcher(1));
    show(watcher(1));
    show(watcher(2));
    show(watcher(2));
    // The first value is no change and repeated values are none, so four views give a single call.
    EXPECT_EQ(log, (Log{"2"}));
}

TEST_F(ScreenTest, ChangesAreToldFromTheInsideOutAndSettle) {
    Log log;
    struct Chain : Component<Chain> {
        Log* log;
        View body(Context& context) const {
            auto first = context.state(0);
            auto second = context.state(0);
            auto note = [=, this](const char* who) {
                // Copies the pointer to the log, so the inner lambda doesn't need the component
                // itself.
                return [=, log = log](int now) { log->push_back(who + std::to_string(now)); };
            };
            return vstack({button("Go", [=] { first = first() + 1; }).onChange(first(), note("button "))})
                .onChange(first(),
                          [=](int now) {
                              note("first ")(now);
                              second = now * 10;
                          })
                .onChange(second(), note("second "))
                .onChange(first(), note("outer "));
        }
    };
    show(Chain{.log = &log});
    tap("Go");
    // The tap makes first 1, and its handlers run from the innermost outwards. The one that logs
    // "first 1" sets second to 10, but this pass was built with second at 0, so its handler waits
    // for the next pass and comes after "outer 1". The handlers of first stay silent then.
    EXPECT_EQ(log, (Log{"button 1", "first 1", "outer 1", "second 10"}));
}

TEST_F(ScreenTest, SurroundingsReachWhatIsBelow) {
    auto ann = make<Model>("Ann"), bob = make<Model>("Bob");
    View below = Below{};
    show(vstack({below}).environment(ann));
    EXPECT_TRUE(shows("below Ann"));
    ann->name = "Anna";
    mainQueue().settle();
    EXPECT_TRUE(shows("below Anna"));
    // The view below is the very same value.
    show(vstack({below}).environment(bob));
    // The value is equal to the one shown before, so comparing views alone would leave "Anna" on
    // screen. A view that reads its surroundings has to be built again when they change.
    EXPECT_TRUE(shows("below Bob"));
    show(vstack({below.environment(ann)}).environment(bob));
    EXPECT_TRUE(shows("below Anna")) << "the nearest counts";
}

// Only who reads a value is built again; who says that it is equal isn't built with its parent.
struct Row : Component<Row> {
    std::string title;
    int* built;
    View body(Context&) const { return ++*built, text(title); }
    // Compares the title and the address of the counter, not the count behind it, so counting a
    // build doesn't make two rows differ.
    bool operator==(const Row&) const = default;
};
struct Rowing : Component<Rowing> {
    std::shared_ptr<Model> model;
    int* built;
    View body(Context&) const {
        // Only row 3 reads the name. A new name builds this component again with ten new rows,
        // nine of which equal the old ones, so the count goes from 10 to 11.
        return vstack({forEach(
            10, [=, this](int i) { return Row{.title = i == 3 ? model->name() : "same", .built = built}; })});
    }
};

TEST_F(ScreenTest, OnlyWhatChangedIsBuiltAgain) {
    int built = 0;
    auto model = make<Model>("Ann");
    show(Rowing{.model = model, .built = &built});
    EXPECT_EQ(built, 10);
    model->name = "Bob";
    mainQueue().settle();
    EXPECT_TRUE(shows("Bob"));
    EXPECT_EQ(built, 11);
    model->visits = 1;
    // Neither body reads visits. Whether or not the change gave the queue something to do, no row
    // may be built for it.
    EXPECT_FALSE(mainQueue().drain() && built > 11);
}

TEST_F(ScreenTest, ANewNameIsSeenAlsoWhenThePersonIsTheSame) {
    struct Name : Component<Name> {
        Person person;
        View body(Context&) const { return text("row " + person.name); }
        // This goes by the number of the person, so it calls "Ann" and "Anna" equal, yet the row
        // has to show the new name.
        bool operator==(const Name&) const = default;
    };
    struct Names : Component<Names> {
        Log* log;
        // The copy held here shares its value with the test's own subject: what is sent through
        // one is seen through the other.
        CurrentValueSubject<Person> subject;
        View body(Context& context) const {
            auto kept = context.state(Person{1, "Ann"});
            const Person& now = subject.value();
            return vstack({Name{.person = now}, text("kept " + kept().name), text("subject " + now.name)})
                .onChange(now, [=](const Person& changed) { kept = changed; })
                .onReceive(subject.publisher().removeDuplicates(),
                           [log = log](const Person& sent) { log->push_back(sent.name); });
        }
    };
    Log log;
    CurrentValueSubject<Person> subject({1, "Ann"});
    show(Names{.log = &log, .subject = subject});
    for (const char* name : {"Anna", "Anna"}) {
        subject.send({1, name});
        mainQueue().settle();
    }
    for (const char* seen : {"row Anna", "kept Anna", "subject Anna"}) EXPECT_TRUE(shows(seen)) << outline();
    // "Anna" is sent twice and passes once, so duplicates are dropped, but "Anna" after "Ann"
    // isn't taken for one.
    EXPECT_EQ(log, (Log{"Ann", "Anna"}));
    // Makes sure that the operator does call them equal; otherwise the checks above would prove
    // nothing.
    EXPECT_TRUE((Person{1, "Ann"} == Person{1, "Anna"}));
}

TEST_F(ScreenTest, AFieldPresentsWhatItHolds) {
    struct Model : ObservableObject {
        Published<std::optional<std::string>> covered{this}, asked{this};
    };
    auto model = make<Model>();
    auto named = [](const std::string& name) { return text(name); };
    show(text("Home").fullScreenCover(model->covered, named).sheet(model->asked, named));
    model->covered = "Cover";
    advance(1);
    EXPECT_TRUE(shows("Cover")) << outline();
    // Writing false through isPresent() empties the field itself, as the last check shows. The
    // sheet is asked for at once, before the cover has had time to go.
    isPresent(model->covered) = false;
    model->asked = "Sheet";
    advance(1);
    EXPECT_TRUE(shows("Sheet")) << outline();
    EXPECT_FALSE(model->covered());
}

// The component that held the action has long been replaced when the wait is over.
struct Waiting : Component<Waiting> {
    std::string name;
    std::string* result;
    View body(Context&) const {
        // Only the pointer to the component is captured, and the name is read after the wait.
        // Whoever runs the action must keep this component alive until the coroutine has ended.
        return button("Wait", [this]() -> Async<> {
            co_await sleepFor(5);
            *result += name;
        });
    }
};

TEST_F(ScreenTest, AnActionThatWaitsKeepsWhatItUses) {
    // Too long for the space inside a string object, so it has memory of its own that would be
    // freed with the component.
    std::string result, longName(100, 'x');
    show(Waiting{.name = longName, .result = &result});
    tap("Wait");
    show(Waiting{.name = "other", .result = &result});
    show(text("gone"));
    advance(5);
    EXPECT_EQ(result, longName);
}

TEST_F(ScreenTest, LazyRowsAppearWhenTheyComeIntoSight) {
    int pages = 1;
    auto count = make<Model>("");
    count->visits = 20;
    struct Pages : Component<Pages> {
        std::shared_ptr<Model> model;
        int* pages;
        View body(Context&) const {
            return list({forEach(model->visits(), [=, this](int i) {
                return text("row " + std::to_string(i)).frame(300, 100).onAppear([=, this] {
                    // Only the last row asks for more, judged by the number of rows at that
                    // moment. After the list has grown from 20 to 40, row 19 may come into sight
                    // again without adding a page.
                    if (i != model->visits() - 1) return;
                    model->visits = model->visits() + 20;
                    ++*pages;
                });
            })});
        }
    };
    show(Pages{.model = count, .pages = &pages});
    EXPECT_EQ(pages, 1);
    EXPECT_TRUE(shows("row 7"));
    EXPECT_FALSE(shows("row 9")) << outline();
    // Row 19 lies about 1900 down and comes into sight here, which adds 20 rows. The new last row,
    // 39, is still far below, so just one page is added.
    scroll(1300);
    EXPECT_EQ(pages, 2) << outline();
    EXPECT_FALSE(shows("row 0"));
    // Goes further than the way back, so the list must stop at its top.
    scroll(-5000);
    EXPECT_TRUE(shows("row 0"));
    EXPECT_EQ(pages, 2);
}

// A push message may bring another player's profile while one is open.
struct Profiles : Component<Profiles> {
    Binding<std::optional<std::string>> shown;
    struct Profile : Component<Profile> {
        std::string name;
        View body(Context& context) const {
            auto followed = context.state(false);
            return button((followed() ? "Unfollow " : "Follow ") + name, [=] { followed = true; });
        }
    };
    View body(Context&) const {
        // Every profile is made by this same lambda, so the item itself has to tell one sheet from
        // the next.
        return text("players").sheet(shown, [](const std::string& name) { return Profile{.name = name}; });
    }
};

TEST_F(ScreenTest, ASheetForAnotherItemStartsAfresh) {
    struct Choice : ObservableObject {
        Published<std::optional<std::string>> player{this};
    };
    auto choice = make<Choice>();
    choice->player = "Ann";
    show(Profiles{.shown = choice->player});
    tap("Follow Ann");
    EXPECT_TRUE(shows("Unfollow Ann"));
    // If the sheet kept its state, the button would read "Unfollow Ben" for a player who was never
    // followed.
    choice->player = "Ben";
    mainQueue().settle();
    EXPECT_TRUE(shows("Follow Ben")) << outline();
}

}  // namespace
}  // namespace platform
