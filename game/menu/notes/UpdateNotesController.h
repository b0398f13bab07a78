#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

struct UpdateNote;
class VrScrollSnapBehaviour;

/// The latest update notes, each on a page of its own that the player can swipe to.
class UpdateNotesController : public engine::Component {
public:
    int maxShownNotes = 3;

    void PopulateUpdateNotes(const std::vector<UpdateNote>& notes);

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void MarkPage(int page);

    engine::TemplateName updateNotePrefab, dotPrefab;
    engine::Ref<engine::SceneObject> updateNotesContainer, dots;
    engine::Ref<VrScrollSnapBehaviour> scrollSnap;
};
