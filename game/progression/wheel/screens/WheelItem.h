#pragma once

#include "engine/scene/Component.h"
#include "game/progression/wheel/RouletteEntry.h"

namespace engine {
class Image;
class Label;
} // namespace engine

/// Shows a prize of the wheel: on one of its wedges, or large beneath it.
class WheelItem : public engine::Component {
public:
    /// A type or colour that it doesn't know leaves that part as it is.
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
