#include "game/accounts/FirebaseAuthenticator.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "game/accounts/AccountReports.h"
#include "game/accounts/CultureBugApologyController.h"
#include "game/core/Session.h"
#include "game/core/diagnostics/SessionInfo.h"
#include "game/core/utilities/CallService.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/social/friends/NbPhotonFriends.h"
#include "game/social/names/NameChoice.h"
#include "game/social/names/NicknameController.h"
#include "services/cloud/CloudApp.h"
#include "services/push/PushMessages.h"

using engine::Routine;
using services::Failure;
using services::GameServices;
using services::SignIn;

namespace {

constexpr float signInTimeoutSeconds = 15, leaveFriendsTimeoutSeconds = 3, lastUploadTimeoutSeconds = 3;
constexpr double secondsUntilNextSignIn = 60;

StorageController& Storage() { return *StorageController::Instance(); }

} // namespace

void FirebaseAuthenticator::OnCreate() {
    Singleton::OnCreate();
    SignIn::Instance().onStateChanged.Subscribe(this, &FirebaseAuthenticator::OnUserChanged);
    Storage().onResult.Subscribe(this, &FirebaseAuthenticator::OnStorageResult);
    NameChoice::OnUsernameSet.Subscribe(this,
                                        [](const std::string&, const std::string&) { Storage().FlagAllUploads(); });
    services::CloudApp::Instance().onConnected.Subscribe(this, [this] {
        if (retryAt) retryAt = 0;
    });
    SavedProgress::mayBeReplaced = [] { return Available() && Instance()->MayReplaceRecord(); };
    SavedProgress::isChoicePending = [] { return Storage().OpenConflict().has_value(); };
    NicknameController::mustWait = [] {
        return Available() && (Instance()->MayReplaceRecord() || Instance()->isLeaving);
    };
}

void FirebaseAuthenticator::Begin() {
    if (AccountPrefs::AutoLogin.Get()) SignInPlayGamesAccount(true);
    OnUpdate();
}

void FirebaseAuthenticator::OnUpdate() {
    if (retryAt && engine::Time::Real() >= *retryAt) SignInPlayGamesAccount(true);
    // Goods that arrive now would be lost if the record is replaced.
    if (holdsMessages != MayReplaceRecord()) services::PushMessages::Instance().Hold(holdsMessages = !holdsMessages);
}

std::string FirebaseAuthenticator::UserName() {
    return UserSignedIn() ? SignIn::Instance().CurrentUser()->displayName : std::string();
}
bool FirebaseAuthenticator::IsNewUser(const SignIn::User& user) {
    return std::abs(user.lastSignInMs - user.createdMs) < 2000;
}
bool FirebaseAuthenticator::UserHasSignedInBefore() { return !AccountPrefs::SocialID.Get().empty(); }
void FirebaseAuthenticator::DisableAutoSignIn() { AccountPrefs::AutoLogin.Set(false); }

bool FirebaseAuthenticator::IsWorking() const {
    return Storage().IsDownloading() || deleting.IsRunning() ||
           (isSignInPending && !isNameChoiceOpen && !Storage().OpenConflict());
}

bool FirebaseAuthenticator::MayReplaceRecord() const {
    return signingIn.IsRunning() || isUnchecked || Storage().IsDownloading() || Storage().OpenConflict();
}

// ---------------------------------------------------------------- signing in

void FirebaseAuthenticator::Start(Routine attempt, bool isAskedFor) {
    signingIn.Stop();
    Forget();
    isSignInPending = isAskedFor;
    signingIn = StartRoutine(std::move(attempt));
}

void FirebaseAuthenticator::SignInPlayGamesAccount(bool autoLogin) {
    if (!autoLogin && !GameServices::Instance().HasToken()) return onLoginNeeded();
    Start(SignInByToken(), !autoLogin);
}

void FirebaseAuthenticator::ContinueWithLogin(const GameServices::Player& player) { Start(SignInByCode(player), true); }

void FirebaseAuthenticator::CreateAccount(const std::string& email, const std::string& password) {
    const auto create = [&](services::Callback<User> done) {
        SignIn::Instance().CreateAccount(std::string(engine::text::Trim(email)), password,
                                         UserData::Instance()->Nickname(), std::move(done));
    };
    Start(Enter(services::Ask<User>(create), Report::emailProvider), true);
}

void FirebaseAuthenticator::SignInAccount(const std::string& email, const std::string& password) {
    const auto signIn = [&](services::Callback<User> done) {
        SignIn::Instance().SignInWithPassword(std::string(engine::text::Trim(email)), password, std::move(done));
    };
    Start(Enter(services::Ask<User>(signIn), Report::emailProvider), true);
}

Routine FirebaseAuthenticator::SignInByToken() {
    const auto player = co_await CallService(GameServices::longestWaitSeconds, &GameServices::SignIn);
    if (player) {
        if (isSignInPending || CheckSocialID(player.value->id)) co_await SignInByCode(*player.value);
    } else if (player.failure != Failure::Missing) {
        Fail(Report::gameServiceProvider, player.failure, player.error);
    } else if (std::exchange(isSignInPending, false)) {
        onLoginNeeded();
    } else {
        onNotice(Notice::LoginEnded);
    }
}

bool FirebaseAuthenticator::CheckSocialID(const std::string& login) {
    if (!UserHasSignedInBefore() || login == AccountPrefs::SocialID.Get()) return true;
    engine::Log::Warning("Auto Login failed: Social ID does not match");
    DisableAutoSignIn();
    GameServices::Instance().SignOut();
    onNotice(Notice::Mismatch);
    return false;
}

Routine FirebaseAuthenticator::SignInByCode(GameServices::Player player) {
    AccountPrefs::SocialID.Set(player.id);
    const auto exchange = [&](services::Callback<User> done) {
        if (!failSignIn) SignIn::Instance().SignInWithCode(player.code, std::move(done));
    };
    const services::PendingAnswer<User> asked = services::Ask<User>(exchange);
    co_await Enter(asked, Report::gameServiceProvider);
    if (!account.empty()) AccountPrefs::AutoLogin.Set(true);
}

Routine FirebaseAuthenticator::Enter(services::PendingAnswer<User> asked, const char* provider) {
    const auto entered = co_await WaitAtMost(signInTimeoutSeconds, asked);
    if (!entered) co_return Fail(provider, entered.failure, entered.error);

    const User& user = *entered.value;
    account = user.id;
    AccountPrefs::AccountExists.Set(true);
    SessionInfo::Set("UID", account);
    isUnchecked = true;
    isNameChoiceOpen = isSignInPending && IsNewUser(user) && user.displayName != UserData::Instance()->Nickname() &&
                       !NameChoice::NameIssue(user.displayName, false);
    if (!isNameChoiceOpen) Storage().Follow(account);
}

void FirebaseAuthenticator::Fail(const char* provider, Failure failure, const std::string& error) {
    engine::Log::Warning("Signing in failed: {}", error);
    if (isSignInPending || failure != Failure::Unreachable)
        Report::AuthFailEvent(provider, std::string(engine::NameOf(failure)), error);
    if (std::exchange(isSignInPending, false)) onNotice(Notice::SignInFailed);
    if (AccountPrefs::AutoLogin.Get()) retryAt = engine::Time::Real() + secondsUntilNextSignIn;
}

void FirebaseAuthenticator::OnStorageResult(StorageController::Result result) {
    using Result = StorageController::Result;
    isUnchecked = false;
    if (result == Result::Conflict) return;
    const bool wasPending = std::exchange(isSignInPending, false);
    if (result == Result::Uploaded || result == Result::Downloaded) {
        CheckNameUpdate();
        CultureBugApologyController::Check();
    }
    if (result == Result::Downloaded) onNotice(Notice::Downloaded);
    else if (result == Result::DownloadFailed) onNotice(Notice::DownloadFailed);
    else if (result == Result::Damaged) onNotice(Notice::Damaged);
    else if (wasPending && result != Result::Postponed)
        onNotice(result == Result::Failed ? Notice::UploadFailed : Notice::SignedIn);
}

// ---------------------------------------------------------------- names

/// Gives the account the player's current name.
void FirebaseAuthenticator::CheckNameUpdate() {
    const std::string& name = UserData::Instance()->Nickname();
    if (!UserSignedIn() || UserName() == name) return;
    SignIn::Instance().SetDisplayName(name, [](const services::Answer<User>& renamed) {
        if (!renamed) engine::Log::Warning("The account keeps its name until the next upload: {}", renamed.error);
    });
}

void FirebaseAuthenticator::ContinueAfterNameSelected(bool usesAccountName) {
    if (!std::exchange(isNameChoiceOpen, false)) return;
    // If the name is taken, the player keeps the current one.
    if (usesAccountName) NameChoice::Apply(UserName(), false, [](const auto&) {});
    Storage().Follow(account);
}

// ---------------------------------------------------------------- starting afresh and signing out

void FirebaseAuthenticator::StartAfresh() {
    if (!Storage().OpenConflict()) return;
    SavedProgress newcomer{{{FileType::Save, engine::ToJson(UserDataInfo::ForNewPlayer())}}};
    newcomer.saveFiles.emplace();
    newcomer.Adopt();
    OnAllUserDataDeleted();
    Storage().KeepLocal();
    StorageController::ReloadMenu();
}

void FirebaseAuthenticator::CancelSignIn() {
    DisableAutoSignIn();
    AccountPrefs::SocialID.Set("");
    SignOut();
}

void FirebaseAuthenticator::SignOut() {
    signingIn.Stop();
    Forget();
    AccountPrefs::AccountExists.Set(false);
    SignIn::Instance().SignOut();
    GameServices::Instance().SignOut();
}

void FirebaseAuthenticator::UploadAndSignOut() {
    GameServices::Instance().SignOut(); // immediately, because the player may close the game
    signingIn = StartRoutine(Leave());  // the next sign-in cancels this
}

Routine FirebaseAuthenticator::Leave() {
    Storage().UploadAtOnce();
    const auto isSent = [] { return Storage().IsIdle(); };
    co_await WaitAtMost(lastUploadTimeoutSeconds, isSent);
    SignOut();
}

void FirebaseAuthenticator::Forget() {
    Storage().Stop();
    account.clear();
    retryAt.reset();
    isSignInPending = isUnchecked = isNameChoiceOpen = false;
}

/// Forgets the account if its user is no longer signed in.
void FirebaseAuthenticator::OnUserChanged() {
    if (account.empty() || UserID() == account) return;
    Forget();
    if (!UserSignedIn() && !deleting.IsRunning()) onNotice(Notice::LoginEnded);
}

void FirebaseAuthenticator::DeleteUserAccount(std::function<void(bool)> done) {
    if (!deleting.IsRunning()) deleting = StartRoutine(Delete(std::move(done)));
}

/// Ends all friendships. The list of friends and the secret that is needed to notify them are only in the record, so
/// this has to happen before the record is erased.
Routine FirebaseAuthenticator::LeaveFriends() {
    NbPhotonFriends::Instance()->DeleteAllFriends();
    isLeaving = true;
    const auto areAllTold = [] {
        const FriendFields& relations = UserData::Instance()->userDataInfo.friends;
        return relations.friendPhotonIDs.empty() && relations.outgoingFriendRequests.empty() &&
               NbPhotonFriends::Instance()->Everybody().empty();
    };
    if (!services::CloudApp::IsLocalOnly()) co_await WaitAtMost(leaveFriendsTimeoutSeconds, areAllTold);
    isLeaving = false;
}

Routine FirebaseAuthenticator::Delete(std::function<void(bool)> done) {
    if (!UserSignedIn()) co_return done(false);
    const std::string deletedAccount = UserID();
    Report::DeleteEvent(deletedAccount);
    const auto deleted = co_await CallService(signInTimeoutSeconds, &SignIn::DeleteUser);
    if (!deleted) co_return done(false);

    CancelSignIn();
    AccountPrefs::UserUID.Set(deletedAccount); // so that only its orders are erased
    co_await LeaveFriends();
    try {
        SavedProgress::Erase();
    } catch (...) { // the account is gone all the same, and another dialog tells the player if the disk is full
        engine::Log::CurrentException("Wiping this machine");
    }
    for (const auto& pref : {AccountPrefs::UserUID, AccountPrefs::UserEmail, AccountPrefs::SaveFingerprint})
        pref.Set("");
    AccountPrefs::SaveUpdated.Set(0);
    Session::ForceNewSession();
    OnAllUserDataDeleted();
    StorageController::ReloadMenu();
    co_await engine::NextFrame(); // show the result in the new menu
    co_await engine::NextFrame();
    done(true);
}
