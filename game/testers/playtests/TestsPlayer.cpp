/*
 * Runs a list of play tests inside the program, started from the testers' actions at the end. An
 * action stores the list and adds the component to the panel's object; its OnEnable then starts
 * the routine that plays the tests in order. The list has to be filled before the component is
 * added, because an empty one makes it destroy itself. A failed test doesn't stop the run: its
 * exception ends in Play.
 */
#include "game/core/testers/Option.h"
#include "game/testers/panel/TestersPanel.h"
#include "game/testers/playtests/PlayDuel.h"
#include "game/testers/playtests/Utils.h"
#include "game/testers/playtests/ValidateRecordings.h"
#include "game/ui/shell/StandardUIController.h"

namespace NbPlayTests {

/// Runs the play tests one after another, writes their results into a file, and quits the program. Removes itself if
/// there are none.
class TestsPlayer : public engine::Component {
public:
    struct PlayTest {
        std::string name;
        std::function<engine::Routine()> begin;
    };
    inline static std::vector<PlayTest> tests;

    void OnEnable() override {
        if (testers::enabled && !tests.empty()) StartRoutine(PlayAll());
        else engine::Destroy(this);
    }

private:
    static engine::Routine PlayAll() {
        for (const PlayTest& test : tests) {
            co_await Play(test.name, test.begin());
            // A test may leave the game sped up, even when it fails, so the next one starts at
            // normal speed again.
            Utils::SetTimeScale(1);
        }
        Utils::Complete();
    }

    // Takes both arguments by value, so that the routine owns them while it is suspended.
    static engine::Routine Play(std::string name, engine::Routine test) {
        Utils::SetCurrentTest(std::move(name));
        try {
            co_await FailOnException(std::move(test));
            Utils::TestPassed();
        } catch (const Utils::Failure&) { // already counted; the next test runs
        }
    }

    // Turns other standard exceptions into counted failures. Failure is itself a standard
    // exception, so its handler has to come first; otherwise a failed test would be recorded
    // twice.
    static engine::Routine FailOnException(engine::Routine test) {
        try {
            co_await test;
        } catch (const Utils::Failure&) {
            throw;
        } catch (const std::exception& failure) {
            Utils::NbAssert(false, failure.what());
        }
    }
};

static const engine::Registered<TestsPlayer> registeredTestsPlayer;

namespace {

EventID validatedEvent = EventID::NoEvent;

TestsPlayer::PlayTest ValidationOf(const std::string& mode, MatchType type, EventID event = EventID::NoEvent) {
    using namespace ValidateRecordings;
    // The lambda copies the mode and event, and looks up the shelves only when the test begins.
    return {"ValidateRecordings " + mode, [=] { return Validate(ShelvesOf(type, event)); }};
}

void Begin(std::vector<TestsPlayer::PlayTest> tests) {
    TestsPlayer::tests = std::move(tests);
    TestersPanel::Instance()->object->GetOrAddComponent<TestsPlayer>();
}

void BeginValidation() {
    std::vector tests{ValidationOf("PvP", MatchType::New), ValidationOf("Coop", MatchType::Coop)};
    if (validatedEvent != EventID::NoEvent)
        tests.push_back(ValidationOf(EventIdString(validatedEvent), MatchType::SpecialEvent, validatedEvent));
    Begin(std::move(tests));
}

bool IsInMenu() { return TestersPanel::Available() && StandardUIController::MainMenuActive(); }

const testers::Option validatedEventOption{"Recordings", "ValidatedEvent", &validatedEvent, {.sort = 1}};
const testers::Action playTestActions[] = {
    {"Recordings",
     "ValidateRecordings",
     &BeginValidation,
     {.sort = 2,
      .needs = &IsInMenu,
      .asks = "Downloads every listed recording, names the missing ones in the log, and quits.",
      .ends = true}},
    {"Play Tests",
     "PlayDuel",
     [] {
         Begin({{"PlayDuel", &PlayDuel}});
     },
     {.needs = &IsInMenu,
      .asks = "Loses a duel by itself at high speed, writes the result into a file, and quits.",
      .closes = true,
      .ends = true}},
};

} // namespace
} // namespace NbPlayTests
