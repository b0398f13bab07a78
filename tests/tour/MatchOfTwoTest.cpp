/*
 * Two devices play one match against each other, and both visit the same list of sights. Each has
 * its own Guide, and steps for one side make both wait for each other before that side acts. So
 * both must go through the same steps in the same order, or one would wait in vain.
 */
#include "engine/core/Time.h"
#include "engine/ui/widgets/TextInput.h"
#include "engine/window/Window.h"
#include "game/battle/match/GameControl.h"
#include "game/multiplayer/screens/CustomMatchForm.h"
#include "services/realtime/RoomClient.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/NbPlayTests.h"
#include "tests/tour/Guide.h"

#include <gtest/gtest.h>

namespace {

/// Hanna opens a room and Gustav types its code, but doesn't join yet.
void MeetInARoom(Device& device) {
    CustomMatchForm::Open(MatchType::Multiplayer);
    device.game.Wait(1);
    std::string code;
    if (device.isHost) {
        device.game.Tap("CreateRoom");
        device.game.WaitUntil([] { return services::realtime::RoomClient::Instance().IsInRoom(); });
        code = services::realtime::RoomClient::Instance().CurrentRoom()->name;
    }
    // The host hands over its code. The guest's own is still empty, and it goes on with the one it
    // receives.
    code = device.WaitForOther(code);
    if (device.isHost) return;
    device.game.Tap("CodeInput");
    device.game.Type(code);
}

class TwoPlayerTour : public testing::TestWithParam<int> {};

} // namespace

TEST_P(TwoPlayerTour, FitsAndIsTranslated) {
    Device::PlayBoth({}, [](Device& device) {
        engine::Window::SetSize(Guide::defaultSize);
        Guide guide(device.game);
        guide.SpeakLanguage(GetParam());
        // Goes into the names of the pictures, so that the two devices don't overwrite each
        // other's.
        guide.who = device.isHost ? "-host" : "-guest";
        guide.names.insert({"Hanna", "Gustav"});
        guide.untranslated.insert(guide.untranslated.end(), {"CodeInput", "RoomCode"});
        // Both sides wait here, even the one that then does nothing. This keeps them at the same
        // step.
        const auto hosts = [&](bool host, const std::function<void()>& act) {
            device.WaitForOther();
            if (device.isHost == host) act();
        };
        // A merge keeps steps that exist already, so a new one needs a name that isn't among the
        // common steps.
        guide.steps.merge(std::map<std::string, Guide::Step>{
            {"room", [&](auto&, auto&) { MeetInARoom(device); }},
            {"guest", [&](auto& path, auto&) { hosts(false, [&] { device.game.Tap(path); }); }},
            {"host", [&](auto& path, auto&) { hosts(true, [&] { device.game.Tap(path); }); }},
            {"host-cable", [&](auto& state, auto&) { hosts(true, [&] { device.SetOffline(state == "out"); }); }},
            {"guest-gives-up", [&](auto&, auto&) { hosts(false, &TDCore::GameControl::Surrender); }},
            {"time", [](auto& scale, auto&) { engine::Time::SetScale(std::stof(scale)); }},
            {"boards",
             [&](auto&, auto&) {
                 device.WaitForBoards();
                 // With so many lives, a few losses don't end the match before its sights have
                 // been visited.
                 TDCore::GameControl::Instance()->life = TDCore::GameControl::Instance()->aiLife = 100;
                 device.PlayByItself();
             }},
        });
        guide.Show("match-of-two.txt");
    });
}

INSTANTIATE_TEST_SUITE_P(Languages, TwoPlayerTour, testing::Range(0, 4));
