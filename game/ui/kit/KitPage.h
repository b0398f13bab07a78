#pragma once

#include "engine/scene/Component.h"

/// Fills "ui/KitPage", where testers and artists see the elements of the UI kit in different states.
class KitPage : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    engine::SceneObject& Add(const char* layout, const char* place) const;
    void FillRows() const;
    void FillOffers() const;
    void FillTrack(const char* name, int lanes) const;
    void FillFaces() const;
    /// Shows the next example with each click: the spotlight with a hand that taps, the spotlight with a hand that
    /// drags, and nothing.
    void Coach();

    int lesson = 0;
};
