#pragma once

#include "engine/scene/Component.h"

/// Fills "ui/KitPage", on which testers and artists see every piece of the kit in every state.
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
    /// Each tap shows the next of spotlight, tap, drag and nothing.
    void Coach();

    int lesson = 0;
};
