/*
 * Replaces the account on this device with a ready-made one from the game's assets. An action
 * picks one of the numbered profiles in a trophy folder, ReadFiles loads its texts and fills in
 * the dates, and OverwriteLocalFiles saves them. The order there matters: old saves are finished
 * before new ones are queued, and the new ones before the scene loads again.
 */
#include "game/testers/profiles/TestProfiles.h"

#include "engine/assets/Assets.h"
#include "engine/core/Text.h"
#include "engine/scene/Scene.h"
#include "game/accounts/FirebaseAuthenticator.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/SROptions.h"
#include "game/core/time/Seasons.h"
#include "game/core/utilities/NbRandom.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/testers/profiles/Setup.h"
#include "game/ui/shell/StandardUIController.h"

namespace TestProfiles {
namespace {

/// Fills in the current dates, so that an account is always as fresh as on the day when it was created.
std::string WithDates(std::string text) {
    // The quotes belong to the placeholder, so a number replaces them too: in season 12,
    // `"$season"` becomes 12 and not "12".
    text = engine::text::Replace(std::move(text), "\"$now\"", std::to_string(NbGameManager::GetUtcNowTicks()));
    return engine::text::Replace(std::move(text), "\"$season\"", std::to_string(Seasons::Current()));
}

// `accounts` limits the random profile index. The lambda keeps only the pointer `folder`, so the
// name has to outlive the action, as a literal does.
testers::Action ProfileAction(int sort, const char* name, const char* folder, int accounts = 3) {
    return {"UserProfiles",
            name,
            [=] { OverwriteLocalFiles(folder, NbRandom::Next(accounts)); },
            {.sort = sort,
             .needs = &StandardUIController::MainMenuActive,
             .asks = "Permanently replaces this account.",
             .closes = true}};
}

// Three entries pass their own number of accounts: 1 for "1500", 2 for "4500" and 1 for
// "4500payer". The others use 3.
const testers::Action actions[] = {
    ProfileAction(1, "Random500", "500"),       ProfileAction(2, "Payer500", "500payer"),
    ProfileAction(3, "Random1000", "1000"),     ProfileAction(4, "Payer1000", "1000payer"),
    ProfileAction(5, "Random1500", "1500", 1),  ProfileAction(6, "Payer1500", "1500payer"),
    ProfileAction(7, "Random2000", "2000"),     ProfileAction(8, "Payer2000", "2000payer"),
    ProfileAction(9, "Random2500", "2500"),     ProfileAction(10, "Payer2500", "2500payer"),
    ProfileAction(11, "Random3000", "3000"),    ProfileAction(12, "Payer3000", "3000payer"),
    ProfileAction(13, "Random3500", "3500"),    ProfileAction(14, "Payer3500", "3500payer"),
    ProfileAction(15, "Random4000", "4000"),    ProfileAction(16, "Payer4000", "4000payer"),
    ProfileAction(17, "Random4500", "4500", 2), ProfileAction(18, "Payer4500", "4500payer", 1),
};

} // namespace

std::map<FileType, std::string> ReadFiles(const std::string& trophyFolder, int profileIndex) {
    std::map<FileType, std::string> texts;
    for (const FileType file : FileTypes::all) {
        // For folder "500" and index 0, the path begins with "UserProfiles/500/0/".
        const std::string path =
            fmt::format("UserProfiles/{}/{}/{}", trophyFolder, profileIndex, FileTypes::FileName(file));
        const auto text = engine::Assets::TryRead("resources/" + path);
        if (!text) engine::Log::Error("FILE NOT EXIST: {}", path);
        else if (text->empty()) engine::Log::Error("FILE is empty: {}", path);
        else texts[file] = WithDates(*text);
    }
    return texts;
}

void OverwriteLocalFiles(const std::string& trophyFolder, int profileIndex) {
    // Reads the texts into memory before anything of the current account is changed. A file left
    // out of the map isn't written below.
    const std::map<FileType, std::string> texts = ReadFiles(trophyFolder, profileIndex);
    AccountPrefs::AutoLogin.Set(false);
    SROptions::OnSkippingAhead();
    FirebaseAuthenticator::Instance()->SignOut();
    // Saves of the old account that are still waiting must be done now, or they could land on top
    // of the new files.
    PendingSaves::Finish();

    for (const auto& [file, text] : texts) {
        if (file != FileType::History) FileSave::Save(file, text);
        // The history isn't encrypted.
        else DiskWriter::Add({.path = FileTypes::Path(file), .text = text, .done = [](auto&, auto&) {}});
    }
    // Has to come after the saves and before the lines below, which would otherwise work with the
    // old account's data.
    NbPlayTests::TestBank::Setup::ReloadAllFiles();
    PlayerPrefsHandler::SetGoalTarget(
        UserData::Instance()->userDataInfo.flags.goalTarget); // the prefs still had the old player's target
    Inventory::Instance()->SetSelectedRoster(0);
    Inventory::Instance()->CalculateExperience();
    // Completes the saves queued above before the scene is loaded again.
    PendingSaves::Finish();
    engine::SceneManager::Load(engine::SceneManager::ActiveName());
}

} // namespace TestProfiles
