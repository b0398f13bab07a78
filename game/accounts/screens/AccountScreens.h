#pragma once

#include "game/accounts/FirebaseAuthenticator.h"

/// Shows the questions and messages of the sign-in as soon as the player can see them.
class AccountScreens : public Singleton<AccountScreens> {
public:
    /// Opens a window in the menu, or above `offer` while that exists. Returns nullptr if there is neither.
    engine::SceneObject* Open(const std::string& layout) const;
    /// The offer to sign in during start-up. While it exists, the start waits.
    engine::Ref<engine::SceneObject> offer;

    void OnCreate() override;
    void OnUpdate() override;

private:
    void OpenSheet(const std::string& layout);
    void Ask();
    void AskAtOnce();
    engine::Routine ShowNotice(FirebaseAuthenticator::Notice notice);

    engine::Ref<engine::SceneObject> sheet, question, progress;
    bool isAskedAtOnce = false; ///< Whether the next question may open above another window.
};
