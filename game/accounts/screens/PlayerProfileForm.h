#pragma once

#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

#include <array>

namespace engine {
class Button;
class TextInput;
class Toggle;
} // namespace engine
class LocalizedTMPro;
class PriceButton;

/// The player's part of the settings window: his name, his account, sound and power saving.
class PlayerProfileForm : public engine::Component {
public:
    static constexpr const char* layout = "menu/SettingsWindow";

    /// What the account's buttons do. One that nobody has connected isn't shown.
    struct Account {
        std::function<void()> signIn, createAccount, signOut;
        std::function<void(std::function<void(bool isDeleted)>)> deleteUserAccount;
    };
    static Account account;
    /// A lesson puts its answer here. While it waits, the form asks for a name whether or not he has one.
    inline static std::function<bool()> waitingForUsername;
    /// The menu has opened it for a guest. Who says no is left in peace until the next start.
    inline static bool hasAskedForName = false;

    bool asksOnlyForName = false; ///< Without the settings. Set it before the form starts.

    /// Takes the typed name, or says why not.
    void ContinueProfileCreation();
    void SignIn();
    void CreateFirebaseAccount();
    void SignOut();
    void StopAutoSignIn();
    void DeleteButtonPressed();

    /// Players only meet the three in the middle, and the last.
    enum class DebugView {
        EditorFirst,
        EditorAuth,
        EditorNoAuth,
        AndroidFirst,
        AndroidAuth,
        AndroidNoAuth,
        IOSFirst,
        IOSAuth,
        IOSNoAuth,
        NameSelect
    };
    void DebugAuthEnable(DebugView view) { ShowView(view); }
    /// The form as it was before there were accounts.
    void NoAuthEnable();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void SetupToggles();
    void AuthEnable();
    void ShowView(DebugView view);
    void ShowNameSection(bool isNameSelection);
    void AllowOnlyButtonsToClose();
    void SetConfirmEnabled(bool enabled);
    void ShowNameIssue(const LocText& issue);
    void ApplyAudio(bool);
    void PowerSaveToggled(bool on);
    void Close();
    void DeleteConfirm();
    void DeleteAccount();

    bool chargesPrice = false;

    engine::Ref<LocalizedTMPro> popUpTitle, usernameText, nameInstructionsPrompt, addressText;
    engine::Ref<engine::TextInput> setUsernameInputField;
    engine::Ref<engine::Button> confirmButton;
    engine::Ref<PriceButton> premiumConfirmButton;
    engine::Ref<engine::Toggle> musicToggle, sfxToggle, powerToggle;
    engine::Ref<engine::SceneObject> signInButton, createAccountButton, signOutButton, deleteButton, accountRow;
    engine::Ref<engine::SceneObject> audioSettings, gameLinks;
    std::vector<engine::Ref<engine::SceneObject>> besidesName;
    /// What each view shows. One that has no list of its own takes that of its kind in the middle.
    std::array<std::vector<engine::Ref<engine::SceneObject>>, 10> views;
};
