#pragma once

#include "game/accounts/screens/AccountQuestion.h"

/// If `cloudSaveSourceOfTruth` is set, asks beginners to sign in, once and before they see the menu.
class PreloadSignIn : public AccountQuestion {
public:
    /// Shows the offer and waits until it is closed. Does nothing for players who don't get an offer.
    static engine::Routine Offer();

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    void SignIn();
    void Dismiss() override;
};
