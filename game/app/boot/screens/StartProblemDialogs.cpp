// The dialogs for the problems that `StartProblems` reports.

#include "engine/scene/Loop.h"
#include "game/core/bundles/StartProblems.h"
#include "game/core/settings/Deployment.h"
#include "game/core/testers/Option.h"
#include "game/core/texts/StartText.h"
#include "game/links/StoreLinks.h"
#include "game/links/SupportMail.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/links/Links.h"

namespace {

using Kind = StartProblem::Kind;

/// The tag of a text, and the English version in case the texts can't be loaded.
struct Words {
    const char *tag, *english;
};
constexpr Words ok = {"txtOk", "OK"}, closeApp = {"CloseApp", "Close App"};
constexpr Words cannotStart = {"CannotStartGameTitle", "Cannot Start Game"};

struct Notice {
    Kind kind;
    Words title, message, button;
};

constexpr Notice notices[] = {
    {Kind::AlreadyRunning,
     {"AlreadyRunningTitle", "Already Running"},
     {"AlreadyRunningMsg", "Korvane is already open in another window. Please keep playing there."},
     closeApp},
    {Kind::NoConnection,
     {"txtConnectionError", "Connection Error"},
     {"txtConnectionErrorCode", "Please connect to the internet and start the game again.\nError Code: {0}"},
     ok},
    {Kind::ForcedUpdate,
     {"txtUpdateRequired", "Update required"},
     {"txtUpdateMessage", "Please visit the store!"},
     {"txtUpdate", "Update"}},
    {Kind::CannotStartGame,
     cannotStart,
     {"CannotStartGameMsg",
      "This game requires services that this device doesn't have. Please update your system and try again."},
     closeApp},
    {Kind::Maintenance,
     {"MaintenanceTitle", "Maintenance"},
     {"MaintenanceMsg", "We are improving the game. Please come back in a little while!"},
     closeApp},
    {Kind::AssetFetchFailed,
     {"AssetFetchFailedTitle", "Asset fetch failed"},
     {"AssetFetchFailedMsg",
      "Some assets failed to load repeatedly. Try reopening the app, or check {0} for an update!"},
     closeApp},
    {Kind::DownloadFailed,
     {"txtDownloadFailTitle", "Failed to download data"},
     {"txtDownloadFailMessage", "Please ensure you're connected to the internet"},
     {"txtRetry", "Retry"}},
    {Kind::OutdatedAssets,
     {"txtOutdatedAssetsTitle", "Outdated Assets"},
     {"txtOutdatedAssetsMessage", "Current assets are outdated and only fallback assets will be available. Please "
                                  "restart with a stable internet connection to download the latest assets."},
     ok},
    {Kind::CriticalAssetMissing,
     {"CriticalErrorTitle", "Critical Error"},
     {"CriticalErrorMsg", "A critical network error has occurred. The app needs to restart to continue."},
     ok},
    {Kind::NotEnoughSpace,
     {"txtNotEnoughSpaceTitle", "Not enough space"},
     {"txtNotEnoughSpaceDesc", "There is not enough space for storing your game data."},
     ok},
    {Kind::LockedFolder,
     cannotStart,
     {"LockedFolderMsg", "The game isn't allowed to save in {0}. Please allow it, then start the game again."},
     closeApp},
    {Kind::LowDiskSpace,
     {"LowDiskSpaceTitle", "Low Disk Space!"},
     {"LowDiskSpaceMsg", "Please clean up your device to avoid bugs!"},
     closeApp},
    {Kind::UnreadableSaves,
     {"DataErrorTitle", "Data Error"},
     {"DataErrorMsg", "An issue occurred loading your data. Please send us an email so we can get this fixed ASAP!"},
     {"EmailSupport", "Email Support"}},
    {Kind::Unexpected,
     cannotStart,
     {"StartFailedMsg", "Something went wrong. Please start the game again. If it happens again, write to us!"},
     closeApp},
};

std::string Message(const Notice& notice, const StartProblem& problem) {
    const std::string value = problem.kind == Kind::AssetFetchFailed ? StoreLinks::GetStoreName() : problem.detail;
    const std::string message = StartText(notice.message.tag, notice.message.english, {value});
    const std::string help = problem.kind == Kind::ForcedUpdate ? Deployment::Text("support/updateHelpPage") : "";
    return help.empty() ? message : message + "\n" + StartText("txtUpdateHelp", "Update help: {0}", {help});
}

std::string UpdatePage() {
    const std::string link = Deployment::Text("store/updateLink"); // the store's own page can't be opened on a desktop
    return link.empty() ? Deployment::Text("support/updateHelpPage") : link;
}

void Show(const StartProblem& problem);

void Answer(const StartProblem& problem) {
    switch (problem.kind) {
    case Kind::ForcedUpdate: {
        const std::string page = UpdatePage();
        if (page.empty()) return engine::Loop::Quit();
        services::Links::Open(page);
        return Show(problem); // for players who return without having updated
    }
    case Kind::UnreadableSaves:
        SupportMail::OpenContactEmail("Korvane Save Error");
        return Show(problem); // there is nothing else that the player can do here
    case Kind::DownloadFailed: return problem.retry();
    case Kind::OutdatedAssets: return;
    default: engine::Loop::Quit();
    }
}

void Show(const StartProblem& problem) {
    for (const Notice& notice : notices) {
        if (notice.kind != problem.kind) continue;
        const bool canOnlyClose = problem.kind == Kind::ForcedUpdate && UpdatePage().empty();
        const Words& button = canOnlyClose ? closeApp : notice.button;
        NativeDialog::OpenDialog(StartText(notice.title.tag, notice.title.english), Message(notice, problem),
                                 StartText(button.tag, button.english), [problem] { Answer(problem); });
    }
}

const engine::PermanentSubscription listening(StartProblems::OnProblem, &Show);

Kind testedProblem = Kind::LowDiskSpace;
const testers::Option testedProblemOption{"Test Start", "StartProblem", &testedProblem};
const testers::Action showProblemAction{"Test Start",
                                        "ShowStartProblem",
                                        [] {
                                            Show({testedProblem, "0", [] {}});
                                        },
                                        {.sort = 1, .closes = true}};

} // namespace
