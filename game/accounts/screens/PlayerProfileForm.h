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

/// The player's part of the settings window: their name, account, sound and power saving.
class PlayerProfileForm : public engine::Component {
public:
    static constexpr const char* layout = "menu/SettingsWindow";

    /// The functions of the account's buttons. A button without a function isn't shown.
    struct Account {
        std::function<void()> signIn, createAccount, signOut;
        std::function<void(std::function<void(bool isDeleted)>)> deleteUserAccount;
    };
    static Account account;
    /// While this returns true, the form asks for a name even if the player already has one.
    inline static std::function<bool()> waitingForUsername;
    /// Whether the menu has already asked for a name. It doesn't ask again until the next start.
    inline static bool hasAskedForName = false;

    bool asksOnlyForName = false; ///< Whether the settings are hidden. Set this before the form starts.

    /// Applies the name that the player has typed, or says what is wrong with it.
    void ContinueProfileCreation();
    void SignIn();
    void CreateFirebaseAccount();
    void SignOut();
    void StopAutoSignIn();
    void DeleteButtonPressed();

    /// Players only see `NameSelect` and the views with "Android" in their names.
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
    /// Shows the form as it was before there were accounts.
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
    /// The objects that each view shows. If an "Editor" or "IOS" list is empty, the matching "Android" list is used.
    std::array<std::vector<engine::Ref<engine::SceneObject>>, 10> views;
};
