#pragma once

#include "game/accounts/cloud/StorageController.h"
#include "services/gameservices/GameServices.h"
#include "services/signin/SignIn.h"

/// Signs the player in to the account that holds the copy of his progress: the game service knows his login and gives
/// a code, for which the cloud opens the account. From there on `StorageController` follows it.
class FirebaseAuthenticator : public Singleton<FirebaseAuthenticator> {
public:
    /// Once the record is loaded. Signs in silently if he wants that; without a server it waits, and he plays on.
    void Begin();

    static bool UserSignedIn() { return services::SignIn::Instance().CurrentUser().has_value(); }
    static const std::string& UserID() { return services::SignIn::Instance().UserId(); }
    static std::string UserName();
    static bool UserHasSignedInBefore();
    /// His account was made by this sign-in.
    static bool IsNewUser(const services::SignIn::User& user);

    // ------------------------------------------------ in

    /// By what this device remembers. If that is nothing, only an automatic one does without `onLoginNeeded`.
    void SignInPlayGamesAccount(bool autoLogin);
    engine::Event<> onLoginNeeded;
    /// He has given the game service his login.
    void ContinueWithLogin(const services::GameServices::Player& player);
    // Past the game service, so for this run only.
    void CreateAccount(const std::string& email, const std::string& password);
    void SignInAccount(const std::string& email, const std::string& password);

    /// He has asked for a sign-in that isn't over yet.
    bool IsSignInPending() const { return isSignInPending; }
    /// And there is nothing for him to do but wait.
    bool IsWorking() const;
    /// The record may be about to give way to the account's.
    bool MayReplaceRecord() const;

    // ------------------------------------------------ his answers

    void ContinueSignIn() { StorageController::Instance()->KeepCloud(); }
    void OverrideSignIn() { StorageController::Instance()->KeepLocal(); }
    /// The new account begins as a new player. What he had stays on the disk.
    void StartAfresh();
    void CancelSignIn();
    /// A new account has another name than the player.
    bool IsNameChoiceOpen() const { return isNameChoiceOpen; }
    void ContinueAfterNameSelected(bool usesAccountName);

    // ------------------------------------------------ out

    /// His progress stays.
    void SignOut();
    /// By the player himself. Somebody else may sign in here next, so what he has done goes up first, if it can soon.
    void UploadAndSignOut();
    static void DisableAutoSignIn();
    /// Wipes this machine too, once the cloud has said that the account is gone.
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

    inline static bool failSignIn = false; ///< For testers: the cloud's answer is dropped.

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
    std::string account; ///< The one that this has signed in to.
    bool isSignInPending = false, isUnchecked = false, isNameChoiceOpen = false, holdsMessages = false;
    bool isLeaving = false; ///< The cloud has released his name, and publishing the profile would take it again.
    std::optional<double> retryAt;
};
