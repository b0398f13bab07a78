#pragma once

#include "engine/scene/Component.h"
#include "game/progression/wheel/RouletteEntry.h"

namespace engine {
class Image;
class Label;
} // namespace engine

/// Shows a prize of the wheel, either on one of its wedges or large below the wheel.
class WheelItem : public engine::Component {
public:
    /// If the type or colour is unknown, that part doesn't change.
    void Display(const RouletteEntry& entry);
    const RouletteEntry& ThisEntry() const { return thisEntry; }
    float GetAlpha() const;
    void SetAlpha(float alpha);

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::Image> spriteContainer, backgroundContainer;
    engine::Ref<engine::Label> amountText;
    RouletteEntry thisEntry;
};
