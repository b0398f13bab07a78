#pragma once

#include "game/accounts/screens/AccountQuestion.h"

/// Where the cloud is the truth, a beginner is offered to sign in once, before his first menu.
class PreloadSignIn : public AccountQuestion {
public:
    /// Ends at once for everybody else.
    static engine::Routine Offer();

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    void SignIn();
    void Dismiss() override;
};
