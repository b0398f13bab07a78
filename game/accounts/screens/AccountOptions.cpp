// Testers' options for accounts, including ways to sign in that players never see.
#include "engine/core/Json.h"
#include "engine/platform/Files.h"
#include "game/accounts/AccountReports.h"
#include "game/accounts/auth/AuthController.h"
#include "game/accounts/auth/PlayGamesCredentialProvider.h"
#include "game/accounts/cloud/MetadataText.h"
#include "game/accounts/cloud/SavesController.h"
#include "game/accounts/screens/AccountScreens.h"
#include "game/core/testers/Option.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/legacy/Legacy.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/persistence/saves/LocalBackend.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "game/persistence/transfer/SaveGrabber.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/storage/FileStorage.h"

namespace {

using services::FileStorage;

// Gives testers values to edit and actions to run on the sign-in, the cloud copy and the save
// files. What they enter in the strings below feeds the actions: a login, a metadata change and an
// import path. Conditions hold actions back until the main menu is active and the login, user,
// copy or path they use is there. Requests to the account or the file storage are answered later,
// through callbacks that show the outcome as a toast. Uploads and downloads aren't run from here:
// the actions set flags, and `StorageController` does the transfer.
constexpr const char* authCategory = "Auth/Storage";
// `accountOptions` binds these by address, so an action sees the latest input when it runs.
// `importPath` has two uses: a file for the imports, a folder for `ReadSaveFilesFromFolder`.
std::string testEmail, testPassword, metadataChange, importPath;

StorageController& Transfers() { return *StorageController::Instance(); }
void TellTester(const std::string& text) { ToasterManager::Toast(LocText::Final(text)); }
template <class T> void TellOutcome(const services::Answer<T>& answer) { TellTester(answer ? "Done" : answer.error); }
// `auto` makes this a template, so a caller that needs a plain function pointer has to name the
// enum, as in `TellSuccess<AuthController::UnlinkFailureReason>`. The reason is read only if
// `success` is false.
void TellSuccess(bool success, auto reason) { TellTester(success ? "Done" : std::string(engine::NameOf(reason))); }

bool HasTestLogin() { return StandardUIController::MainMenuActive() && !testEmail.empty() && !testPassword.empty(); }
bool HasUser() { return StandardUIController::MainMenuActive() && FirebaseAuthenticator::UserSignedIn(); }
bool HasNoUser() { return StandardUIController::MainMenuActive() && !FirebaseAuthenticator::UserSignedIn(); }
// A signed-in user isn't enough, because the controller must also follow an account before its
// flags can lead to a transfer.
bool HasCopy() { return HasUser() && Transfers().IsFollowing(); }
bool HasImport() { return StandardUIController::MainMenuActive() && std::filesystem::is_regular_file(importPath); }

// Built anew from the current user at each call, so call it only while somebody is signed in,
// which `HasCopy` ensures for the actions.
std::string RecordInTheCloud() { return CloudCopy::PathOfFile(FirebaseAuthenticator::UserID(), FileType::Save); }

// Registers a new player with the test login and passes the code from the answer on as if the Play
// Games provider had delivered it. This exercises the normal linking path with a login that no
// account has used yet. If the registration fails, its error is shown and nothing is linked.
void LinkNewLogin() {
    services::GameServices::Instance().Register(testEmail, testPassword, "Tester", [](const auto& player) {
        if (!player) return TellOutcome(player);
        AuthController::Instance()->OnCredentialReceived(
            Credential{PlayGamesCredentialProvider::providerId, player.value->code},
            &TellSuccess<AuthController::AuthFailureReason>);
    });
}

// Starts no download itself. It clears the local `SaveUpdated` and makes a transfer due, and the
// controller then compares the copy with the local progress before it moves anything. Both steps
// are needed: without the flag, the cleared value would wait for the next transfer.
void TreatCopyAsNewer() {
    AccountPrefs::SaveUpdated.Set(0);
    Transfers().FlagAllUploads();
}

void LogMetadata() {
    // The path is captured when the request is sent, so the log names the file that was asked for
    // even if the user has changed before the answer arrives.
    FileStorage::Instance().Describe(RecordInTheCloud(), [path = RecordInTheCloud()](const auto& file) {
        if (file) engine::Log::Info("{}", MetadataText::MetadataToString(path, *file.value, false));
        TellOutcome(file);
    });
}

// If the entered text can't be turned into facts, no request is sent and no toast appears.
void ChangeMetadata() {
    if (const auto facts = MetadataText::StringToMetadataChange(metadataChange))
        FileStorage::Instance().AddFacts(RecordInTheCloud(), *facts, &TellOutcome<services::Nothing>);
}

template <class Read> void Import(Read read) {
    try {
        // Reading comes first: if the file can't be read or parsed, the exception leaves both the
        // sign-in and the current progress as they were.
        const SavedProgress progress = read(engine::ReadFile(importPath).bytes);
        // Otherwise, the imported progress would be uploaded to the tester's account.
        FirebaseAuthenticator::Instance()->CancelSignIn();
        progress.Adopt();
        StorageController::ReloadMenu();
    } catch (const std::exception& failure) {
        TellTester(fmt::format("Nothing was imported: {}", failure.what()));
    }
}

/// Saves files in the format of March 2022, except the record, which wasn't stored as text then.
void SaveInOlderFormat() {
    // The loop reads the files back from storage, so pending saves have to be finished before it
    // starts.
    PendingSaves::Finish();
    // The record gets `nullopt` and is skipped, and so is a file for which `LoadString` returns
    // nothing.
    for (const FileType file : SavedProgress::types)
        if (const auto json = file == FileType::Save ? std::nullopt : FileLoad::LoadString(file))
            Legacy::SaveEncryptedMarch2022(file, *json);
    TellTester("Start the game again to see it read them");
}

void ShowOlderRecord() {
    const std::optional<std::string> json = Legacy::LoadObject();
    if (!json) return TellTester("Here is none");
    // Parsed into a separate object, so the older record is only shown and the current progress
    // stays untouched.
    const auto record = engine::FromJson<UserDataInfo>(*json);
    TellTester(fmt::format("{}, {} trophies", record.identity.nickname, record.TotalTrophies()));
}

// The counterpart of `HasImport`: a path is either a file or a folder, so at most one of the two
// conditions holds.
bool HasFolder() { return StandardUIController::MainMenuActive() && std::filesystem::is_directory(importPath); }

void ReadSaveFilesFromFolder() {
    // The backend must be replaced before `OnUpdate` loads the files, and the menu reloads last so
    // that it shows what was loaded.
    SaveFileManager::UseBackend(std::make_unique<ReadOnlyBackend>(importPath));
    SaveFileManager::Instance()->OnUpdate(); // load the files now, before other code needs them
    StorageController::ReloadMenu();
}

// An option binds a variable, a getter alone, or a getter with a setter. The setter of
// `IdleCheckTime` also restarts the running timer; otherwise the new time would count only after
// the old one had run out.
const testers::Option accountOptions[] = {
    {authCategory, "LastDownload", [] { return Transfers().LastDownload(); }},
    {authCategory, "FailSignIn", &FirebaseAuthenticator::failSignIn},
    {authCategory,
     "IdleCheckTime",
     [] { return Transfers().idleRecheckTime; },
     [](float seconds) { Transfers().idleRecheckTime = Transfers().idleRecheckTimer = seconds; },
     {.step = 60, .min = 0}},
    {authCategory,
     "BGCheckTime",
     [] { return std::nearbyint(static_cast<double>(Transfers().recheckTimeTicks) / engine::Clock::ticksPerSecond); },
     [](double seconds) {
         // The cap keeps the product within 64 bits, as `llround` has no defined result beyond
         // them. At 10 million ticks a second, for example, 1e9 seconds give 1e16, while the limit
         // is about 9.2e18.
         Transfers().recheckTimeTicks = std::llround(std::min(seconds, 1e9) * engine::Clock::ticksPerSecond);
     },
     {.step = 60, .min = 0}},
    {authCategory, "CloudUser", &AuthController::UserId},
    {authCategory, "CurrentProvider", [] { return std::string(Report::gameServiceProvider); }},
    {authCategory, "TestEmail", &testEmail},
    {authCategory, "TestPassword", &testPassword, {.announced = ""}},
    {authCategory, "MetadataChange", &metadataChange},
    {"Saves", "ImportPath", &importPath},
};

// The entries that delete the record, replace the progress or switch the backend have a question
// in `.asks`. Give a new entry one too if its effect can't be undone.
const testers::Action accountActions[] = {
    {authCategory,
     "CreateEmailAccount",
     [] { FirebaseAuthenticator::Instance()->CreateAccount(testEmail, testPassword); },
     {.needs = &HasTestLogin, .closes = true}},
    {authCategory,
     "SignInByEmail",
     [] { FirebaseAuthenticator::Instance()->SignInAccount(testEmail, testPassword); },
     {.needs = &HasTestLogin, .closes = true}},
    {authCategory, "SignInAnonymously", [] { AuthController::Instance()->SignInAnonymously(); }, {.needs = &HasNoUser}},
    {authCategory, "LinkNewLogin", &LinkNewLogin, {.needs = [] { return HasUser() && HasTestLogin(); }}},
    {authCategory,
     "UnlinkLogin",
     [] { AuthController::Instance()->UnlinkGooglePlayGamesSignIn(&TellSuccess<AuthController::UnlinkFailureReason>); },
     {.needs = &HasUser}},
    {authCategory,
     "ShowNameChoice",
     [] { AccountScreens::Instance()->Open("accounts/NameSelectPopup"); },
     {.needs = &StandardUIController::MainMenuActive, .closes = true}},

    {authCategory, "UploadNow", [] { Transfers().FlagAllUploads(); }, {.needs = &HasCopy}},
    {authCategory, "DownloadNow", &TreatCopyAsNewer, {.needs = &HasCopy, .closes = true}},
    {authCategory, "CancelOperation", [] { Transfers().CancelOperation(); }, {.needs = &HasCopy}},
    {authCategory, "ShowDownloadUrl", [] { TellTester("DownloadUrl=" + RecordInTheCloud()); }, {.needs = &HasCopy}},
    {authCategory, "LogMetadata", &LogMetadata, {.needs = &HasCopy}},
    {authCategory, "ChangeMetadata", &ChangeMetadata, {.needs = &HasCopy}},
    {authCategory,
     "DeleteRecordFile",
     [] { FileStorage::Instance().Delete(RecordInTheCloud(), &TellOutcome<services::Nothing>); },
     {.needs = &HasCopy, .asks = "Deletes the record in the cloud's file storage."}},
    {authCategory,
     "ShowCloudTrophies",
     [] {
         // `TellTester` serves as both callbacks, so whichever text the load hands over ends up in
         // a toast.
         SavesController::Instance()->Load(FirebaseAuthenticator::UserID() + "/Metadata/trophies", &TellTester,
                                           &TellTester);
     },
     {.needs = &HasCopy}},

    {"Saves", "SaveInOlderFormat", &SaveInOlderFormat, {.needs = &StandardUIController::MainMenuActive}},
    {"Saves", "ShowOlderRecord", &ShowOlderRecord, {.needs = &StandardUIController::MainMenuActive}},
    {"Saves",
     "ReadSaveFilesFromFolder",
     &ReadSaveFilesFromFolder,
     {.needs = &HasFolder,
      .asks = "Reads the save files in the folder at ImportPath. Until the next start nothing is stored.",
      .closes = true}},
    {"Saves",
     "ImportSupportExport",
     [] { Import(&SaveGrabber::LoadSaveDataDat); },
     {.needs = &HasImport, .asks = "The file at ImportPath replaces this progress.", .closes = true}},
    {"Saves",
     "ImportCloudExport",
     [] { Import(&SaveGrabber::LoadSaveDataFromRTDBExport); },
     {.needs = &HasImport, .asks = "The file at ImportPath replaces this progress.", .closes = true}},
};

} // namespace
