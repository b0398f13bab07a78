#pragma once

#include "game/ui/framework/NbButton.h"

/// Opens a window of the menu by the name of its layout. As long as the game has no such window, there is no button.
class WindowButton : public NbButton {
public:
    std::string window;
    bool HasWindow() const;

    void OnCreate() override;
    void Describe(engine::Fields& f) override;
};
