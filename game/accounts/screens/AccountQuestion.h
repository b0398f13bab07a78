#pragma once

#include "engine/scene/Component.h"
#include "game/ui/kit/Parts.h"

/// Base class for questions about the player's account. The close button and the back key call `Dismiss`.
class AccountQuestion : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

protected:
    virtual void Dismiss() = 0;
    /// Returns false if the window is already closing, so that a second tap isn't a second answer.
    bool Close();

    Parts Content() const { return Parts(*object, "Frame/Content"); }
    /// Fills the two "accounts/Side" cards with names and trophies.
    void ShowSides(const std::string& localName, const std::string& remoteName) const;

private:
    void OnClosePressed() { Dismiss(); }

    bool isClosing = false;
};
