#pragma once

#include "game/accounts/FirebaseAuthenticator.h"

/// Shows what the sign-in has to ask and to tell, as soon as the player is where he can be asked.
class AccountScreens : public Singleton<AccountScreens> {
public:
    /// Above the menu, or before that above the offer at the first launch. None anywhere else.
    engine::SceneObject* Open(const std::string& layout) const;
    /// While it is there, the start waits.
    engine::Ref<engine::SceneObject> offer;

    void OnCreate() override;
    void OnUpdate() override;

private:
    void OpenSheet(const std::string& layout);
    void Ask();
    void AskAtOnce();
    engine::Routine ShowNotice(FirebaseAuthenticator::Notice notice);

    engine::Ref<engine::SceneObject> sheet, question, progress;
    bool isAskedAtOnce = false; ///< Also above another window.
};
