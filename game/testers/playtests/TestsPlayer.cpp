#include "game/core/testers/Option.h"
#include "game/menu/shell/StandardUIController.h"
#include "game/testers/panel/TestersPanel.h"
#include "game/testers/playtests/Utils.h"
#include "game/testers/playtests/ValidateRecordings.h"

namespace NbPlayTests {

/// Plays the tests one after the other, and ends the program with their result. In a player's game it removes itself.
class TestsPlayer : public engine::Component {
public:
    void OnEnable() override {
        if (testers::enabled) StartRoutine(PlayAll());
        else engine::Destroy(this);
    }

private:
    static engine::Routine PlayAll() {
        using namespace ValidateRecordings;
        co_await Play("ValidateRecordings PvP", Validate(ShelvesOf(MatchType::New)));
        co_await Play("ValidateRecordings Coop", Validate(ShelvesOf(MatchType::Coop)));
        Utils::Complete();
    }

    static engine::Routine Play(const char* name, engine::Routine test) {
        Utils::SetCurrentTest(name);
        try {
            co_await FailOnException(std::move(test));
            Utils::TestPassed();
        } catch (const Utils::Failure&) { // it is counted, and the next one runs
        }
    }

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
static const testers::Action playTestsAction{
    "Recordings",
    "ValidateRecordings",
    [] { TestersPanel::Instance()->object->GetOrAddComponent<TestsPlayer>(); },
    {.sort = 1,
     .needs = [] { return TestersPanel::Available() && StandardUIController::MainMenuActive(); },
     .asks = "Downloads every listed recording, names the missing ones in the log, and quits.",
     .ends = true}};

} // namespace NbPlayTests
