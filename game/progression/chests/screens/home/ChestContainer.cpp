#include "game/progression/chests/screens/home/ChestContainer.h"

#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/screens/home/ChestSlotPrefab.h"

static const engine::Registered<ChestContainer> registeredChestContainer;

void ChestContainer::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("chestSlotPrefab", chestSlotPrefab);
}

void ChestContainer::OnStart() {
    ChestSaveContainer::Instance()->RetryReading();
    ChestSaveContainer::OnSlotsChanged.Subscribe(this, &ChestContainer::PopulateStandardMenuChests);
    PopulateStandardMenuChests();
}

void ChestContainer::PopulateStandardMenuChests() {
    for (int slotId = 0; slotId < std::ssize(object->Children()); ++slotId) {
        engine::SceneObject* place = object->Child(slotId);
        auto* tile = place->GetComponentInChildren<ChestSlotPrefab>(true);
        if (!ChestSaveContainer::Instance()->ChestInSlot(slotId)) {
            if (tile != nullptr) engine::Destroy(tile->object);
            continue;
        }
        if (tile == nullptr) tile = engine::Instantiate(*chestSlotPrefab, place)->GetComponent<ChestSlotPrefab>();
        tile->Initialize(slotId);
    }
}
