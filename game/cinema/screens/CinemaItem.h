#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "game/persistence/record/fields/CinemaFields.h"

/// One of the cinema's small stages: its curtain, and the prize or strike behind it.
class CinemaItem : public engine::Component {
public:
    /// How long the curtain trembles before it opens.
    static constexpr float suspenseSeconds = 0.55f;

    engine::Event<> onTapped;

    /// Shows the entry immediately, unless the curtain is still opening.
    void Display(const CinemaEntry& entry, bool isFree, bool canUnlock);
    /// Opens the curtain after a delay. With `withSuspense`, it first trembles for a moment.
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
