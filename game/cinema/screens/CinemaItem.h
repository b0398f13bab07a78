#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "game/persistence/record/fields/CinemaFields.h"

/// One little stage of the cinema: its curtain, and the prize or strike behind it.
class CinemaItem : public engine::Component {
public:
    /// From the first tremble of a curtain until what lies behind it is seen.
    static constexpr float suspenseSeconds = 0.55f;

    engine::Event<> onTapped;

    /// At once, unless its curtain is on its way.
    void Display(const CinemaEntry& entry, bool isFree, bool canUnlock);
    /// Opens the curtain after a delay. The one that the player chose keeps him waiting for a moment.
    void Reveal(const CinemaEntry& entry, float delay, bool withSuspense);
    bool IsCurtainClosed() const { return isClosed; }

    void Describe(engine::Fields& f) override;

private:
    void Claim();
    void ShowEntry();
    void ShowPrize();
    void SetCurtain(float openShare);
    void Cheer();

    CinemaEntry thisEntry;
    bool isClosed = true;
    engine::Tween opening;
};
