#pragma once

#include "game/ui/framework/NbButton.h"

/// Opens a window of the menu by the name of its layout. While that isn't on offer (`WindowSwitch`), there is no
/// button. A test checks the name.
class WindowButton : public NbButton {
public:
    std::string window;
    bool HasWindow() const;

    void OnCreate() override;
    void Describe(engine::Fields& f) override;
};
