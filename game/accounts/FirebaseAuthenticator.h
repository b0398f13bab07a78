#pragma once

#include "game/accounts/cloud/StorageController.h"
#include "services/gameservices/GameServices.h"
#include "services/signin/SignIn.h"

/// Signs the player in to the account that contains the copy of their progress. The game service checks the player's
/// login and provides a code, with which the game signs in to the cloud. From then on, `StorageController` keeps the
/// copy up to date.
class FirebaseAuthenticator : public Singleton<FirebaseAuthenticator> {
public:
    /// Call this once the record is loaded. Signs in if `AccountPrefs::AutoLogin` is set. If the server can't be
    /// reached, it tries again later while the player continues to play.
    void Begin();

    static bool UserSignedIn() { return services::SignIn::Instance().CurrentUser().has_value(); }
    static const std::string& UserID() { return services::SignIn::Instance().UserId(); }
    static std::string UserName();
    static bool UserHasSignedInBefore();
    /// Returns whether this sign-in created the account.
    static bool IsNewUser(const services::SignIn::User& user);

    // ------------------------------------------------ signing in

    /// Signs in with the login that this device remembers. Without one, asks for it unless `autoLogin` is set.
    void SignInPlayGamesAccount(bool autoLogin);
    engine::Event<> onLoginNeeded;
    /// Called when the player has entered their login for the game service.
    void ContinueWithLogin(const services::GameServices::Player& player);
    // These bypass the game service, so the player is only signed in for this run of the game.
    void CreateAccount(const std::string& email, const std::string& password);
    void SignInAccount(const std::string& email, const std::string& password);

    /// Returns whether the player has requested a sign-in that hasn't finished yet.
    bool IsSignInPending() const { return isSignInPending; }
    /// Returns whether the player has to wait for a sign-in, a download or the deletion of the account.
    bool IsWorking() const;
    /// Returns whether the account's progress may be about to replace the record.
    bool MayReplaceRecord() const;

    // ------------------------------------------------ the player's choices

    void ContinueSignIn() { StorageController::Instance()->KeepCloud(); }
    void OverrideSignIn() { StorageController::Instance()->KeepLocal(); }
    /// Replaces the progress with a new player's, also in the new account. The old progress stays on the disk.
    void StartAfresh();
    void CancelSignIn();
    /// Returns whether the player has to choose between their name and the different name of the new account.
    bool IsNameChoiceOpen() const { return isNameChoiceOpen; }
    void ContinueAfterNameSelected(bool usesAccountName);

    // ------------------------------------------------ signing out

    /// Signs out. The progress stays on this device.
    void SignOut();
    /// Signs out, after briefly trying to upload the latest progress, since someone else may sign in next.
    void UploadAndSignOut();
    static void DisableAutoSignIn();
    /// Deletes the account and, once the cloud has confirmed this, the data on this device.
    void DeleteUserAccount(std::function<void(bool isDeleted)> done);
    inline static engine::Event<> OnAllUserDataDeleted;

    enum class Notice {
        SignedIn,
        Downloaded,
        SignInFailed,
        LoginEnded,
        Mismatch,
        UploadFailed,
        DownloadFailed,
        Damaged
    };
    engine::Event<Notice> onNotice;

    inline static bool failSignIn = false; ///< For testers: if true, sign-ins through the game service time out.

    void OnCreate() override;
    void OnUpdate() override;

private:
    using User = services::SignIn::User;

    void Start(engine::Routine attempt, bool isAskedFor);
    engine::Routine Leave();
    engine::Routine SignInByToken();
    bool CheckSocialID(const std::string& login);
    engine::Routine SignInByCode(services::GameServices::Player player);
    engine::Routine Enter(services::PendingAnswer<User> asked, const char* provider);
    void Fail(const char* provider, services::Failure failure, const std::string& error);
    void Forget();
    void OnUserChanged();
    void OnStorageResult(StorageController::Result result);
    static void CheckNameUpdate();
    engine::Routine LeaveFriends();
    engine::Routine Delete(std::function<void(bool)> done);

    engine::RoutineHandle signingIn, deleting;
    std::string account; ///< The account that is signed in.
    bool isSignInPending = false, isUnchecked = false, isNameChoiceOpen = false, holdsMessages = false;
    /// True while friendships are ended after the account was deleted. The cloud has already released the player's
    /// name, and publishing the profile would claim it again.
    bool isLeaving = false;
    std::optional<double> retryAt;
};
