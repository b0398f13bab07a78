#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

class VrScrollSnapBehaviour;

/// The latest update notes, a page each, to swipe through.
class UpdateNotesController : public engine::Component {
public:
    int maxShownNotes = 3;

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void PopulateUpdateNotes();
    void MarkPage(int page);

    engine::TemplateName updateNotePrefab, dotPrefab;
    engine::Ref<engine::SceneObject> updateNotesContainer, dots;
    engine::Ref<VrScrollSnapBehaviour> scrollSnap;
};
