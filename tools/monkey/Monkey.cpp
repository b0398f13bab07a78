/*
 * Plays the game at random through a GameDriver. Act draws one action by weight, lets it run,
 * waits, and ends the simulated faults once their time is up. Player actions that don't fit the
 * moment fall back to TapSomething, which itself falls back to TapAnywhere, and what was done is
 * noted in a short trail for failure messages. The faults of clock, connection and disk share one
 * deadline, `faultsEnd`, so the latest fault decides when all of them end.
 */
#include "tools/monkey/Monkey.h"

#include "engine/scene/Loop.h"
#include "engine/ui/widgets/TextInput.h"
#include "engine/window/Window.h"
#include "engine/world/Camera.h"
#include "game/battle/board/BoardQueries.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/multiplayer/screens/CanvasFindingOpponent.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/social/referrals/DynamicLinks.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/links/IncomingLinks.h"
#include "services/network/Network.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/NetworkProxy.h"

#include <csignal>
#include <sys/resource.h>

using engine::Window;
using engine::WindowEvent;
using services::Network;
using TDCore::TowerManager;

namespace {

const std::string texts[] = {"Rosalind",
                             "1234",
                             "-1",
                             "99999999999999999999",
                             "<b>{0}</b>%s%n",
                             "名前",
                             "नमस्ते",
                             "مرحبا\u202e",
                             "e\u0301\u200d👩‍👩‍👧",
                             "a@b.example",
                             "'; --\\\"",
                             "../..",
                             " ",
                             std::string(5000, 'W')};

// Limits the size of each file, not the space on the disk. Only the soft limit changes: a process
// may raise it again up to the hard one, which stays unlimited.
void AllowBytes(rlim_t most) {
    const rlimit limit{most, RLIM_INFINITY};
    setrlimit(RLIMIT_FSIZE, &limit);
}

bool IsInMatch() { return TDCore::GameControl::Available(); }
bool IsSearching() { return engine::SceneManager::FindFirst<CanvasFindingOpponent>() != nullptr; }
bool IsAtHome() { return StandardUIController::MainMenuActive() && !NbModal::ModalOpen(); }

} // namespace

struct Monkey::Action {
    int weight;
    void (Monkey::*act)();
};
// The weights add up to 1004, so TapSomething gets about 60% of the draws and FillDisk one in
// 1004. Act computes the sum itself, so they needn't reach a fixed total.
const Monkey::Action Monkey::actions[] = {
    {600, &Monkey::TapSomething}, {50, &Monkey::TapAnywhere},    {80, &Monkey::Drag},    {120, &Monkey::MergeTowers},
    {30, &Monkey::StartMatch},    {20, &Monkey::UseTwoFingers},  {50, &Monkey::GoBack},  {20, &Monkey::Type},
    {8, &Monkey::Resize},         {10, &Monkey::LeaveForAWhile}, {6, &Monkey::PassTime}, {2, &Monkey::ChangeLanguage},
    {2, &Monkey::OpenLink},       {4, &Monkey::LoseConnection},  {1, &Monkey::FillDisk}, {1, &Monkey::SetClockWrong}};

// Seeds take turns in pairs: 0 and 1 never give up, 2 and 3 may, 4 and 5 don't again. Odd and even
// seeds thus get both kinds, which matters because main.cpp counts seeds up and kills every second
// life.
Monkey::Monkey(GameDriver& game, int seed)
    : game(game), chance(seed), neverGivesUp(seed / 2 % 2 == 0),
      server(std::getenv("KORVANE_SERVER") != nullptr ? std::getenv("KORVANE_SERVER") : "") {
    // A write beyond the file size limit raises this signal, which would end the process. When it
    // is ignored, the write just fails, as on a full disk.
    std::signal(SIGXFSZ, SIG_IGN);
    Connect();
    constexpr int startsToAWrongOne = 10;
    if (chance.Range(0, startsToAWrongOne) == 0) SetClockWrong();
}

// Defined here, where NetworkProxy is a complete type, as the `unique_ptr` to it requires.
Monkey::~Monkey() = default;

void Monkey::Note(std::string action) {
    constexpr std::size_t longestTrail = 12;
    trail.push_back(std::move(action));
    if (trail.size() > longestTrail) trail.pop_front();
}

std::string Monkey::Trail() const { return fmt::format("{}", fmt::join(trail, "\n    ")); }

void Monkey::Act() {
    int roll = 0;
    for (const Action& action : actions) roll += action.weight;
    roll = chance.Range(0, roll);
    const Action* action = actions;
    // Takes weights off the roll until the rest falls within one. A roll of 700 loses 600 and then
    // 50, and the remaining 50 is below 80, so Drag runs. The roll is less than the sum, so the
    // loop stops within the table.
    for (; roll >= action->weight; ++action) roll -= action->weight;
    (this->*action->act)();
    game.Wait(chance.Range(0.0f, IsInMatch() ? 3.0f : 1.0f));
    // Without a fault, `faultsEnd` lies in the past, so EndFaults also runs when nothing is wrong.
    // This repeats saves that have failed so far.
    if (engine::Time::Real() > faultsEnd) EndFaults();
}

// Looks before each step, so that Escape isn't pressed at home, where it could end the game. Each
// try waits a second, so giving up takes at least 2000 seconds of play.
bool Monkey::FindHome() {
    constexpr int maxTries = 2000; // a match may have to end first
    for (int tried = 0; tried < maxTries && !engine::Loop::IsQuitting(); ++tried) {
        if (IsAtHome()) return true;
        if (tried % 2 == 0) game.PressKey(engine::Key::Escape);
        else TapSomething();
        game.Wait(1);
    }
    return engine::Loop::IsQuitting();
}

// ---------------------------------------------------------------- the player

glm::vec2 Monkey::Anywhere() {
    return glm::vec2(Window::Size()) * glm::vec2(chance.Range(0.0f, 1.0f), chance.Range(0.0f, 1.0f));
}

/// Usually chooses something in the top window, because most of what is beneath it can't be reached.
const engine::Control* Monkey::Choose() {
    const NbModal* top = chance.Range(0, 10) > 0 ? NbModal::Top() : nullptr;
    std::vector<engine::Control*> controls = top ? top->object->GetComponentsInChildren<engine::Control>()
                                                 : engine::SceneManager::FindAll<engine::Control>();
    // Drops controls that are inactive or outside the window, where a tap can't hit them. A monkey
    // that never gives up also leaves Surrender alone, and Cancel while it is searching for an
    // opponent.
    std::erase_if(controls, [this](const engine::Control* control) {
        const std::string& name = control->object->name;
        if (neverGivesUp && (name == "Surrender" || (name == "Cancel" && IsSearching()))) return true;
        const glm::vec2 place = NbPlayTests::PositionOf(*control->object), size = Window::Size();
        return !control->IsActive() || place.x < 0 || place.y < 0 || place.x > size.x || place.y > size.y;
    });
    return controls.empty() ? nullptr : controls[chance.Range(0, static_cast<int>(controls.size()))];
}

glm::vec2 Monkey::SomePlace() {
    const engine::Control* control = Choose();
    return control != nullptr ? NbPlayTests::PositionOf(*control->object) : Anywhere();
}

void Monkey::TapSomething() {
    const engine::Control* chosen = Choose();
    if (chosen == nullptr) return TapAnywhere();
    // Place, kind and path are read before the first tap, because that tap may remove the control.
    const glm::vec2 place = NbPlayTests::PositionOf(*chosen->object);
    const bool twice = chance.Range(0, 8) == 0, types = dynamic_cast<const engine::TextInput*>(chosen) != nullptr;
    Note(fmt::format("tap{} {}", twice ? " twice" : "", chosen->object->Path()));
    game.Tap(place);
    if (twice) game.Tap(place);
    if (types) Type();
}

void Monkey::TapAnywhere() {
    Note("tap anywhere");
    game.Tap(Anywhere());
}

void Monkey::Drag() {
    Note("drag");
    const glm::vec2 from = chance.Range(0, 2) == 0 ? SomePlace() : Anywhere();
    game.Drag(from, Anywhere());
}

void Monkey::StartMatch() {
    const char* mode = chance.Range(0, 3) > 0 ? "Modes/Battle" : "Modes/Coop";
    if (!IsAtHome()) return TapSomething();
    Note(std::string("tap ") + mode);
    try {
        game.Tap(mode);
    } catch (const std::runtime_error&) { // it is missing or covered
        TapSomething();
    }
}

void Monkey::MergeTowers() {
    if (!IsInMatch() || !TowerManager::ReadyForSpawn() || engine::Camera::Main() == nullptr) return TapSomething();
    const auto options = TDCore::BoardQueries::MergeOptionsAvailable(true);
    if (options.empty()) return TapSomething();
    const auto& [merged, target] = options[chance.Range(0, static_cast<int>(options.size()))];
    Note("merge towers");
    const glm::vec2 from = game.WorldToScreen(TowerManager::GetNodePosition(true, merged->nodeID));
    game.Drag(from, game.WorldToScreen(TowerManager::GetNodePosition(true, target->nodeID)));
}

void Monkey::UseTwoFingers() {
    Note("two fingers");
    for (const int finger : {1, 2}) game.Press(SomePlace(), finger);
    for (const int finger : {2, 1}) game.Move(Anywhere(), finger);
    // In one of four cases the first finger is cancelled instead of released, while the second is
    // still down. The second is released either way, so no finger stays pressed.
    const bool isTakenAway = chance.Range(0, 4) == 0;
    if (isTakenAway) engine::WindowEvents::Post({.kind = WindowEvent::Kind::PointerCancel, .pointer = 1});
    else game.Release(SomePlace(), 1);
    game.Release(SomePlace(), 2);
}

void Monkey::GoBack() {
    // At home this is false in one of fifty cases, so that going back from there is tried too, but
    // seldom.
    const bool wouldEndGame = IsAtHome() && chance.Range(0, 50) > 0;
    if (wouldEndGame || (neverGivesUp && (IsInMatch() || IsSearching()))) return TapSomething();
    Note("back");
    game.PressKey(engine::Key::Escape);
}

void Monkey::Type() {
    const std::string& text = texts[chance.Range(0, static_cast<int>(std::size(texts)))];
    Note("type " + text.substr(0, 40));
    game.Type(text);
    if (chance.Range(0, 2) == 0) game.PressKey(engine::Key::Enter);
}

// ---------------------------------------------------------------- the device and the world

void Monkey::Resize() {
    static const glm::ivec2 sizes[] = {{540, 960}, {320, 480}, {1280, 720}, {768, 1024}};
    Note("resize");
    Window::SetSize(sizes[chance.Range(0, static_cast<int>(std::size(sizes)))]);
}

void Monkey::LeaveForAWhile() {
    // Half of the absences take no time at all, the others 1 to 99 seconds. The clock moves on
    // during the pause, so that the game finds the jump when it resumes.
    const int seconds = chance.Range(0, 2) == 0 ? 0 : chance.Range(1, 100);
    Note(fmt::format("leave for {} seconds", seconds));
    game.Focus(false);
    game.Pause(true);
    engine::Clock::AdvanceForTest(seconds);
    game.Pause(false);
    game.Focus(true);
}

void Monkey::PassTime() {
    const int hours = chance.Range(1, 24 * 9);
    Note(fmt::format("{} hours pass", hours));
    if (server.empty()) return engine::Clock::AdvanceForTest(hours * 3600.0);
    // Use the testers' option for skipping days instead, because the server's clock can't be changed.
    NbGameManager::advancingDays += hours / 24;
    NbPrefs::SetInt("AdvancedDays", NbGameManager::advancingDays);
}

/// Simulates a player who changes the clock, or an empty battery.
void Monkey::SetClockWrong() {
    // Draws the logarithm evenly, so that minutes, days and years all come up: from 0.01 days
    // (14.4 minutes) to ten years, half of them below about 6 days. The last factor is -1 or 1,
    // for a clock that is behind or ahead.
    const double days = std::exp(chance.Range(std::log(0.01f), std::log(3650.0f))) * (chance.Range(0, 2) * 2 - 1);
    const int seconds = chance.Range(1, 60);
    Note(fmt::format("the clock is {:.2f} days off for {} seconds", days, seconds));
    TurnClock(days * 86400);
    faultsEnd = engine::Time::Real() + seconds;
}

void Monkey::TurnClock(double seconds) {
    const double utcTicks = seconds * engine::Clock::ticksPerSecond;
    engine::Clock::SetForTest(engine::Clock::SystemUtcTicks() + static_cast<std::int64_t>(utcTicks),
                              engine::Clock::SteadySeconds());
    // Adds up, because the clock may be turned again before it is repaired. Two days ahead and
    // then half a day back leave 1.5 days, which RepairDevice takes off in one step.
    clockError += seconds;
}

void Monkey::ChangeLanguage() {
    const auto& languages = LocalizationManager::Languages();
    const std::string code = languages[chance.Range(0, static_cast<int>(languages.size()))].languageCode;
    Note("language " + code);
    LocalizationManager::RequestLanguageBundle(code);
}

void Monkey::OpenLink() {
    Note("open a link");
    const std::string& name = texts[chance.Range(0, static_cast<int>(std::size(texts)))];
    services::IncomingLinks::Leave(DynamicLinks::CreateDynamicLink({{DynamicLinks::SocialInvite, name}}));
}

/// Either the device knows that it is offline, or only the server can't be reached.
void Monkey::LoseConnection() {
    const bool isKnown = server.empty() || chance.Range(0, 2) == 0;
    const int seconds = chance.Range(1, 60);
    Note(fmt::format("no {} for {} seconds", isKnown ? "network" : "server", seconds));
    // Cuts the connection in both cases. If the loss isn't known, `Network::kind` stays as it is,
    // so the device doesn't report being offline.
    cable.reset();
    if (isKnown) Network::kind = Network::Kind::None;
    if (isKnown) Network::VerifyWeb();
    faultsEnd = engine::Time::Real() + seconds;
}

void Monkey::Connect() {
    // Leaves an existing cable alone, so that EndFaults can call this again and again. A new proxy
    // may have another address, so the variable is set each time.
    if (server.empty() || cable) return;
    cable = std::make_unique<NetworkProxy>(server, NetworkConditions());
    setenv("KORVANE_SERVER", cable->address.c_str(), 1);
}

void Monkey::FillDisk() {
    const int seconds = chance.Range(1, 60);
    Note(fmt::format("the disk is full for {} seconds", seconds));
    isDiskFull = true;
    AllowBytes(chance.Range(0, 2) == 0 ? 20 : 50'000);
    faultsEnd = engine::Time::Real() + seconds;
}

// Leaves `isDiskFull` set, because freeing the disk doesn't yet store what was held back.
void Monkey::RepairDevice() {
    AllowBytes(RLIM_INFINITY);
    if (clockError != 0) TurnClock(-clockError);
}

void Monkey::EndFaults() {
    Network::kind = Network::Kind::Wifi;
    Connect();
    RepairDevice();
    if (!isDiskFull) return;
    // The limit has to be lifted before this. If something still can't be stored, `isDiskFull`
    // stays true, errors remain excused and a later call tries again.
    const bool isAllStored = PendingSaves::Finish();
    // Check the errors that were logged until now, while the full disk still excuses them.
    if (!engine::Loop::IsQuitting()) game.PlayFrames();
    isDiskFull = !isAllStored;
}
