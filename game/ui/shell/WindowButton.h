#pragma once

#include "game/ui/framework/NbButton.h"

/// Opens a window of the menu by the name of its layout. Hidden if the window isn't available (see `WindowSwitch`).
class WindowButton : public NbButton {
public:
    std::string window;
    bool HasWindow() const;

    void OnCreate() override;
    void Describe(engine::Fields& f) override;
};
