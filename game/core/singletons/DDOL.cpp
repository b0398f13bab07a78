/*
 * Decides when the object starts whether it is kept across scenes, left alone because its tag
 * isn't set up, or destroyed as a duplicate.
 */
#include "game/core/singletons/DDOL.h"

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"

using engine::Log::Warning;

static const engine::Registered<DDOL> registeredDDOL;

void DDOL::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("destroyDuplicates", destroyDuplicates)("uniqueTagForThisDDOL", uniqueTagForThisDDOL);
}

void DDOL::OnStart() {
    if (destroyDuplicates) {
        if (uniqueTagForThisDDOL.empty()) {
            Warning("Forgot to define DDOL tag for {}!", object->name);
            return;
        }
        if (object->tag != uniqueTagForThisDDOL) {
            Warning("Forgot to tag {} with {}!", object->name, uniqueTagForThisDDOL);
            return;
        }
        // This object has the tag itself, as checked above, so it takes a count of at least 2 to
        // prove a duplicate.
        if (engine::SceneManager::FindAllWithTag(uniqueTagForThisDDOL).size() > 1) {
            engine::Destroy(object); // the older one stays
            return;
        }
    }
    engine::SceneManager::Keep(*object);
}
