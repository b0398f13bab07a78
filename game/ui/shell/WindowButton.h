#pragma once

#include "game/ui/framework/NbButton.h"

/// Opens a window of the menu by the name of its layout. A test checks that the layout exists. The button is hidden if
/// the window isn't available, as defined by a `WindowSwitch`.
class WindowButton : public NbButton {
public:
    std::string window;
    bool HasWindow() const;

    void OnCreate() override;
    void Describe(engine::Fields& f) override;
};
