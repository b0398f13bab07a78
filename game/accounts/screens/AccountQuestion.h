#pragma once

#include "engine/scene/Component.h"
#include "game/ui/kit/Parts.h"

/// A window of the sign-in in which only a button is an answer. The close button and the back key go to `Dismiss`.
class AccountQuestion : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

protected:
    virtual void Dismiss() = 0;
    /// False when it is closing already: a second tap is no second answer.
    bool Close();

    Parts Content() const { return Parts(*object, "Frame/Content"); }
    /// Fills the two cards of "accounts/Sides" with names and trophies.
    void ShowSides(const std::string& localName, const std::string& remoteName) const;

private:
    void OnClosePressed() { Dismiss(); }

    bool isClosing = false;
};
